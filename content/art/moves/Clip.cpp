#include "content/art/moves/Clip.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/quaternion.hpp>
#include <string_view>

namespace art {
namespace {

constexpr float kFrame = 1 / 30.0f;
constexpr float kHidden = 0.001f;  // a scale of 0 would make normals of nothing

struct Frame {
  Pose pose;
  Stature stature;
};

glm::vec4 Vector(const glm::quat& q) {
  return {q.x, q.y, q.z, q.w};
}

// The same motion always blinks at the same moments, but no two motions blink together.
class Chance {
 public:
  explicit Chance(std::string_view seed) {
    for (const char c : seed) state_ = (state_ ^ static_cast<unsigned char>(c)) * 16777619u;
  }
  float Between(float low, float high) {
    state_ = state_ * 1664525u + 1013904223u;
    return low + (high - low) * static_cast<float>(state_ >> 8) / 16777216.0f;
  }

 private:
  std::uint32_t state_ = 2166136261u;
};

class Film {
 public:
  Film(const Rig& rig, const Motion& motion, const std::string& name, bool loop)
      : rig_(rig), chance_(name), loop_(loop) {
    const float seconds = motion.Beats() * kSecondsPerBeat;
    const int count = static_cast<int>(std::ceil(seconds / kFrame - 0.01f));
    for (int i = 0; i <= count; ++i) {
      const float time = std::min(static_cast<float>(i) * kFrame, seconds);
      times_.push_back(time);
      frames_.push_back({motion.At(time / kSecondsPerBeat), {}});
    }
    for (int i = 0; i <= count; ++i) frames_[i].stature = rig.Take(frames_[i].pose, Flare(i));
    clip_.name = name;
    clip_.loop = loop;
  }

  Glb::Animation Develop() {
    SmoothSkirt();
    SwingHair();
    MoveBones();
    StretchArms();
    MoveHands();
    MoveFace();
    return std::move(clip_);
  }

 private:
  template <class Value>
  void Add(std::string_view bone, Glb::Path path, float tolerance, Value value) {
    std::vector<glm::vec4> values;
    for (const Frame& frame : frames_) {
      values.push_back(value(frame));
      const bool turned = path == Glb::Path::Rotation && values.size() > 1;
      if (turned && glm::dot(values.back(), values[values.size() - 2]) < 0) values.back() = -values.back();
    }
    AddTrack(bone, path, values, tolerance);
  }

  void AddTrack(std::string_view bone, Glb::Path path, const std::vector<glm::vec4>& values, float tolerance);
  void AddSwitches(std::string_view bone, Glb::Path path, const std::vector<glm::vec4>& values);
  float Flare(int frame) const;
  void SmoothSkirt();
  void SwingHair();
  void MoveBones();
  void StretchArms();
  void MoveHands();
  void MoveFace();
  std::vector<bool> Blinks();

  const Rig& rig_;
  Chance chance_;
  bool loop_;
  std::vector<float> times_;
  std::vector<Frame> frames_;
  Glb::Animation clip_;
};

// Keeps only the keys without which a straight line between its neighbours would miss a frame by more than
// the tolerance.
void Film::AddTrack(std::string_view bone, Glb::Path path, const std::vector<glm::vec4>& values,
                    float tolerance) {
  Glb::Track track;
  track.node = rig_.Bones().Find(bone);
  track.path = path;
  auto straight = [&](std::size_t from, std::size_t to) {
    for (std::size_t i = from + 1; i < to; ++i) {
      const float share = (times_[i] - times_[from]) / (times_[to] - times_[from]);
      if (glm::length(glm::mix(values[from], values[to], share) - values[i]) > tolerance) return false;
    }
    return true;
  };
  auto keep = [&](std::size_t i) { track.times.push_back(times_[i]), track.values.push_back(values[i]); };
  keep(0);
  // The last key tells how long the clip is, so the first track always goes to the end.
  const bool still =
      !clip_.tracks.empty() && std::all_of(values.begin(), values.end(), [&](const glm::vec4& value) {
        return glm::length(value - values[0]) <= tolerance / 2;
      });
  for (std::size_t from = 0; !still && from + 1 < values.size();) {
    std::size_t to = from + 1;
    while (to + 1 < values.size() && straight(from, to + 1)) ++to;
    keep(to);
    from = to;
  }
  clip_.tracks.push_back(std::move(track));
}

void Film::AddSwitches(std::string_view bone, Glb::Path path, const std::vector<glm::vec4>& values) {
  Glb::Track track;
  track.node = rig_.Bones().Find(bone);
  track.path = path;
  track.step = true;
  for (std::size_t i = 0; i < values.size(); ++i) {
    if (i > 0 && values[i] == values[i - 1]) continue;
    track.times.push_back(times_[i]);
    track.values.push_back(values[i]);
  }
  clip_.tracks.push_back(std::move(track));
}

// A skirt flies when its dancer spins or comes down from a jump.
float Film::Flare(int frame) const {
  if (frame == 0) return 0;
  const Hips &before = frames_[frame - 1].pose.hips, &now = frames_[frame].pose.hips;
  const float spin = std::abs(now.spin - before.spin) / kFrame, fall = (before.jump - now.jump) / kFrame;
  return std::min(0.045f * spin, 30.0f) + std::clamp(0.02f * fall, 0.0f, 20.0f);
}

// Cloth has no corners in its movement.
void Film::SmoothSkirt() {
  const int count = static_cast<int>(frames_.size());
  for (int i = 0; i < kSkirtBones; ++i) {
    const int bone = rig_.Bones().Find("Skirt " + std::to_string(i));
    std::vector<glm::quat> smooth;
    for (int frame = 0; frame < count; ++frame) {
      glm::quat sum(0, 0, 0, 0);
      for (int near = -3; near <= 3; ++near) {
        sum += frames_[std::clamp(frame + near, 0, count - 1)].stature.turns[bone] * (4.0f - std::abs(near));
      }
      smooth.push_back(glm::normalize(sum));
    }
    for (int frame = 0; frame < count; ++frame) frames_[frame].stature.turns[bone] = smooth[frame];
  }
}

// Pigtails are weights on soft springs: they stay behind when the head starts, and go on when it stops.
void Film::SwingHair() {
  const Skeleton& bones = rig_.Bones();
  for (const char* name : {"L Hair", "R Hair"}) {
    const int hair = bones.Find(name);
    const float out = bones.bones[hair].position.x > 0 ? 1.0f : -1.0f;
    const glm::vec3 rest = glm::normalize(glm::vec3(0.45f * out, -1, 0)) * 0.1f;
    glm::vec3 weight(0), speed(0), before(0);
    // The first round only finds out how the hair moves when a loop begins.
    for (int round = loop_ ? 0 : 1; round < 2; ++round) {
      for (std::size_t i = 0; i < frames_.size(); ++i) {
        glm::vec3 place(0);
        glm::quat turn(1, 0, 0, 0);
        for (int bone = bones.bones[hair].parent; bone >= 0; bone = bones.bones[bone].parent) {
          const glm::quat own = frames_[i].stature.turns[bone];
          const glm::vec3 moved = bones.bones[bone].name == "Bip001" ? frames_[i].stature.way : glm::vec3(0);
          place = bones.LocalPosition(bone) + moved +
                  own * (bone == bones.bones[hair].parent ? bones.LocalPosition(hair) : place);
          turn = own * turn;
        }
        // A hanging weight follows the head's lean only in part.
        const glm::vec3 ahead = turn * glm::vec3(0, 0, 1);
        const glm::quat upright = glm::angleAxis(std::atan2(ahead.x, ahead.z), glm::vec3(0, 1, 0));
        const glm::vec3 goal = place + glm::normalize(turn * rest + upright * rest * 0.8f) * 0.1f;
        const bool first = i == 0 && (round == 0 || !loop_);
        if (first) weight = goal, speed = glm::vec3(0), before = goal;
        if (i == 0) before = goal;
        constexpr int kSteps = 8;
        for (int step = 1; step <= kSteps; ++step) {
          const glm::vec3 pull = glm::mix(before, goal, static_cast<float>(step) / kSteps) - weight;
          speed += (pull * 190.0f - speed * 8.0f) * (kFrame / kSteps);
          weight += speed * (kFrame / kSteps);
        }
        before = goal;
        // Motions that do not loop end with the hair at rest, as the next one begins.
        const float settle = loop_ ? 0 : glm::smoothstep(times_.back() - 0.35f, times_.back(), times_[i]);
        const glm::vec3 hanging = glm::inverse(turn) * (glm::mix(weight, goal, settle) - place);
        const glm::vec3 from = glm::normalize(rest), to = glm::normalize(hanging);
        const float angle = std::acos(std::clamp(glm::dot(from, to), -1.0f, 1.0f));
        const glm::vec3 axis = glm::cross(from, to);
        const float most = glm::radians(24.0f), bounded = most * std::tanh(angle / most);
        frames_[i].stature.turns[hair] =
            angle < 0.001f ? glm::quat(1, 0, 0, 0) : glm::angleAxis(bounded, glm::normalize(axis));
      }
    }
  }
}

void Film::MoveBones() {
  const Skeleton& bones = rig_.Bones();
  Add("Bip001", Glb::Path::Position, 0.0006f,
      [](const Frame& frame) { return glm::vec4(frame.stature.way, 0); });
  for (const char* name :
       {"Bip001",     "Pelvis",    "Spine",   "Spine1",  "Neck",    "Head",    "L Clavicle", "L UpperArm",
        "L Forearm",  "L Hand",    "L Thigh", "L Calf",  "L Foot",  "L Toe0",  "L Hair",     "R Clavicle",
        "R UpperArm", "R Forearm", "R Hand",  "R Thigh", "R Calf",  "R Foot",  "R Toe0",     "R Hair",
        "Skirt 0",    "Skirt 1",   "Skirt 2", "Skirt 3", "Skirt 4", "Skirt 5", "Skirt 6",    "Skirt 7"}) {
    // Errors add up along a leg, and a foot that trembles is seen at once. Nobody looks closely at hair.
    const std::string_view view = name;
    const bool leg =
        view == "Bip001" || view == "Pelvis" || view.ends_with("Thigh") || view.ends_with("Calf");
    const float tolerance = leg                                                   ? 0.0007f
                            : view.ends_with("Hair") || view.starts_with("Skirt") ? 0.016f
                                                                                  : 0.007f;
    const int bone = bones.Find(name);
    Add(name, Glb::Path::Rotation, tolerance,
        [&](const Frame& frame) { return Vector(frame.stature.turns[bone]); });
  }
}

// Of the shapes of a hand one is shown. A fist's thumb lies over its fingers until it goes up.
void Film::MoveHands() {
  const glm::vec4 shown(1, 1, 1, 0), hidden(kHidden, kHidden, kHidden, 0);
  for (std::size_t side = 0; side < 2; ++side) {
    const std::string name = side == 0 ? "L " : "R ";
    const Skeleton& bones = rig_.Bones();
    const glm::vec3 out = glm::normalize(bones.LocalPosition(bones.Find(name + "Hand"))), front(0, 0, 1),
                    up = glm::normalize(glm::cross(front, out)) * (side == 0 ? 1.0f : -1.0f);
    const glm::quat folded = glm::rotation(front, glm::normalize(out * 0.80f - up * 0.56f - front * 0.22f));
    std::vector<glm::vec4> open, fist, finger, thumb;
    for (const Frame& frame : frames_) {
      const Grip grip = frame.pose.arms[side].grip;
      open.push_back(grip == Grip::Open ? shown : hidden);
      fist.push_back(grip == Grip::Open ? hidden : shown);
      finger.push_back(grip == Grip::Point ? shown : hidden);
      thumb.push_back(grip == Grip::Thumb ? glm::vec4(0, 0, 0, 1) : Vector(folded));
    }
    AddSwitches(name + "Open", Glb::Path::Scale, open);
    AddSwitches(name + "Fist", Glb::Path::Scale, fist);
    AddSwitches(name + "Finger", Glb::Path::Scale, finger);
    AddSwitches(name + "Thumb", Glb::Path::Rotation, thumb);
  }
}

void Film::StretchArms() {
  for (int side = 0; side < 2; ++side) {
    for (const char* name : {"Forearm", "Hand"}) {
      const std::string bone = (side == 0 ? "L " : "R ") + std::string(name);
      const glm::vec3 rest = rig_.Bones().LocalPosition(rig_.Bones().Find(bone));
      Add(bone, Glb::Path::Position, 0.002f,
          [&](const Frame& frame) { return glm::vec4(rest * frame.stature.reach[side], 0); });
    }
  }
}

std::vector<bool> Film::Blinks() {
  std::vector<bool> blinks(frames_.size());
  for (float time = chance_.Between(0.6f, 2.2f); time < times_.back() - 0.3f;
       time += chance_.Between(1.8f, 3.8f)) {
    for (std::size_t i = 0; i < frames_.size(); ++i)
      blinks[i] = blinks[i] || (times_[i] >= time && times_[i] < time + 0.1f);
  }
  return blinks;
}

// Eyes, lashes and mouths are pictures that are shown or hidden as wholes.
void Film::MoveFace() {
  const std::vector<bool> blinks = Blinks();
  const glm::vec4 shown(1, 1, 1, 0), hidden(kHidden, kHidden, kHidden, 0);
  const std::size_t count = frames_.size();

  for (int side = 0; side < 2; ++side) {
    const std::string name = side == 0 ? "L " : "R ";
    std::vector<glm::vec4> eye, lash, closed;
    for (std::size_t i = 0; i < count; ++i) {
      const Eye look = blinks[i] ? Eye::Closed : frames_[i].pose.face.eyes[side];
      const bool shut = look == Eye::Closed;
      eye.push_back(shut ? hidden : glm::vec4(1, look == Eye::Wide ? 1.1f : 1.0f, 1, 0));
      lash.push_back(shut ? hidden : shown);
      closed.push_back(shut ? shown : hidden);
    }
    AddSwitches(name + "Eye", Glb::Path::Scale, eye);
    AddSwitches(name + "Lash", Glb::Path::Scale, lash);
    AddSwitches(name + "Closed", Glb::Path::Scale, closed);

    const std::string brow = name + "Brow";
    const glm::vec3 place = rig_.Bones().LocalPosition(rig_.Bones().Find(brow));
    const float out = side == 0 ? 1.0f : -1.0f;
    Add(brow, Glb::Path::Position, 0.0008f, [&](const Frame& frame) {
      return glm::vec4(place + glm::vec3(0, frame.pose.face.brows / 1000, 0), 0);
    });
    Add(brow, Glb::Path::Rotation, 0.004f, [&](const Frame& frame) {
      return Vector(glm::angleAxis(glm::radians(-out * frame.pose.face.worry), glm::vec3(0, 0, 1)));
    });
  }

  std::vector<glm::vec4> smile, frown, lift, laugh, oh;
  const glm::vec3 lips = rig_.Bones().LocalPosition(rig_.Bones().Find("Mouth Smile"));
  Mouth said = Mouth::Laugh;
  float until = 0;
  for (std::size_t i = 0; i < count; ++i) {
    Mouth mouth = frames_[i].pose.face.mouth;
    if (mouth == Mouth::Talk) {
      if (times_[i] >= until) {
        constexpr Mouth kSounds[] = {Mouth::Laugh, Mouth::Smile, Mouth::Oh};
        const Mouth before = said;
        while (said == before) said = kSounds[static_cast<int>(chance_.Between(0, 2.999f))];
        until = times_[i] + chance_.Between(0.09f, 0.2f);
      }
      mouth = said;
    }
    const bool line = mouth == Mouth::Smile || mouth == Mouth::Frown;
    smile.push_back(line ? shown : hidden);
    // A frown is a smile upside down, a little further out, as the face is not as round the other way up.
    const bool sad = mouth == Mouth::Frown;
    frown.push_back(sad ? glm::vec4(0, 0, 1, 0) : glm::vec4(0, 0, 0, 1));
    lift.emplace_back(lips + glm::vec3(0, 0, sad ? 0.005f : 0.0f), 0);
    laugh.push_back(mouth == Mouth::Laugh ? shown : hidden);
    oh.push_back(mouth == Mouth::Oh ? shown : hidden);
  }
  AddSwitches("Mouth Smile", Glb::Path::Scale, smile);
  AddSwitches("Mouth Smile", Glb::Path::Rotation, frown);
  AddSwitches("Mouth Smile", Glb::Path::Position, lift);
  AddSwitches("Mouth Laugh", Glb::Path::Scale, laugh);
  AddSwitches("Mouth Oh", Glb::Path::Scale, oh);
}

}  // namespace

void AddClip(Glb& file, const Rig& rig, const Motion& motion, const std::string& name, bool loop) {
  if (file.nodes.empty()) {
    for (const Bone& bone : rig.Bones().bones) {
      Glb::Node node;  // tracks find bones by their names alone
      node.name = bone.name;
      file.nodes.push_back(std::move(node));
    }
  }
  file.animations.push_back(Film(rig, motion, name, loop).Develop());
}

}  // namespace art
