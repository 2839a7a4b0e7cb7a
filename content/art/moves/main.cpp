// Makes the motions of all characters and the controller that plays them.
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <functional>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/quaternion.hpp>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "content/art/common/Files.h"
#include "content/art/moves/Clip.h"
#include "content/art/moves/Crowd.h"
#include "content/art/moves/Repertoire.h"
#include "content/art/moves/Show.h"
#include "content/art/moves/Xray.h"

namespace art {
namespace {

bool IsForBoth(const Piece& piece) {
  return piece.cast == Cast::Both || piece.cast == Cast::Alike;
}

std::string FileName(Cast cast, const Piece& piece) {
  const std::string_view name = piece.file.empty() ? piece.name : piece.file;
  if (name.find('@') != std::string_view::npos) return std::string(name);
  switch (cast) {
    case Cast::Boy:
      return fmt::format("player01@{}", name);
    case Cast::Crowd:
      return fmt::format("viewer@{}", name);
    case Cast::Camera:
      return fmt::format("camera@{}", name);
    default:
      return fmt::format("player@{}", name);
  }
}

const Rig& RigOf(Cast cast) {
  static const Rig girl(Doll::Girl), boy(Doll::Boy);
  return cast == Cast::Boy ? boy : girl;
}

Motion MotionOf(Cast cast, const Piece& piece) {
  std::vector<Count> counts = ReadScore(piece.score);
  if (cast == Cast::Boy) {
    // His easy stand is always hers in a mirror.
    const bool isStanding = !piece.score.starts_with("from");
    const std::size_t mirrored = piece.cast != Cast::Alike ? counts.size() : isStanding ? 1 : 0;
    for (std::size_t i = 0; i < mirrored; ++i) counts[i].pose = Mirrored(counts[i].pose);
  }
  for (std::size_t i = 1; piece.feel.merry && i + 1 < counts.size(); ++i) {
    Face& face = counts[i].pose.face;
    const bool isPlain = face.mouth == Mouth::Smile && face.eyes == std::array<Eye, 2>{};
    if (isPlain) face.mouth = Mouth::Laugh, face.brows = 2;
  }
  return Motion(std::move(counts), piece.feel);
}

const Piece& PieceNamed(std::string_view name) {
  const auto pieces = Repertoire();
  return *std::find_if(pieces.begin(), pieces.end(), [&](const Piece& piece) { return piece.name == name; });
}

// Things that somebody carries are models of their own. Their one node, "Held", goes where `follow` says.
using Follow = std::function<Joint(const std::vector<Joint>&, float beat)>;
Glb::Animation Carry(Cast cast, const Piece& piece, std::string_view name, const Follow& follow) {
  const Rig& rig = RigOf(cast);
  const Motion motion = MotionOf(cast, piece);
  Glb::Track way, turn;
  turn.path = Glb::Path::Rotation;
  const int keys = static_cast<int>(motion.Beats() * 8);
  for (int i = 0; i <= keys; ++i) {
    const float beat = static_cast<float>(i) / 8;
    const Joint held = follow(rig.Joints(rig.Take(motion.At(beat), 0)), beat);
    for (Glb::Track* track : {&way, &turn}) track->times.push_back(beat * kSecondsPerBeat);
    way.values.emplace_back(held.place, 0);
    turn.values.emplace_back(held.turn.x, held.turn.y, held.turn.z, held.turn.w);
  }
  return {std::string(name), piece.loop, {way, turn}};
}

// The referee's microphone goes where his fist goes.
void MakeMicrophoneWays(const std::filesystem::path& folder) {
  const Skeleton& bones = RigOf(Cast::Boy).Bones();
  const auto hand = static_cast<std::size_t>(bones.Find("L Hand"));
  const glm::vec3 up(0, 1, 0), thumb(0, 0, 1),
      out = glm::normalize(bones.LocalPosition(static_cast<int>(hand)));
  const Follow follow = [&](const std::vector<Joint>& joints, float) {
    const Joint& joint = joints[hand];
    return Joint{joint.place + joint.turn * (out * 0.046f - glm::cross(thumb, out) * 0.012f),
                 joint.turn * glm::rotation(up, thumb)};
  };
  Glb file;
  file.nodes.push_back({.name = "Held"});
  for (const std::string_view name : {"show_standby", "show_pose"})
    file.animations.push_back(Carry(Cast::Boy, PieceNamed(name), name, follow));
  WriteGlb(folder / "mic_way.glb", file);
}

// The towel on a patient's lap goes where the thighs go, from where they are at the start.
void MakeTowelWays(const std::filesystem::path& folder) {
  for (const Cast cast : {Cast::Girl, Cast::Boy}) {
    const std::string who = cast == Cast::Girl ? "" : "boy_";
    const Skeleton& bones = RigOf(cast).Bones();
    std::optional<glm::vec3> start;
    const Follow follow = [&](const std::vector<Joint>& joints, float) {
      glm::vec3 lap(0);
      for (const char* joint : {"L Thigh", "R Thigh", "L Calf", "R Calf"})
        lap += joints[static_cast<std::size_t>(bones.Find(joint))].place / 4.0f;
      if (!start) start = lap;
      return Joint{lap - *start, glm::quat(1, 0, 0, 0)};
    };
    Glb file;
    file.nodes.push_back({.name = "Held"});
    std::string states;
    for (const auto& [name, piece] : {std::pair("prop_maojin", "clinic_standby01"),
                                      {"prop_maojin_standby02", "clinic_standby02"},
                                      {"prop_maojin_shengli", "clinic_shengli"}}) {
      file.animations.push_back(Carry(cast, PieceNamed(piece), who + name, follow));
      states += fmt::format("{0}\n    \"{1}{2}\": {{ \"clip\": \"Clinic/{1}lap_way/{1}{2}\" }}",
                            states.empty() ? "" : ",", who, name);
    }
    WriteGlb(folder / fmt::format("Clinic/{}lap_way.glb", who), file);
    WriteFile(folder / fmt::format("Animator/{}lap.animator.json", who),
              fmt::format("{{ \"start\": \"{}prop_maojin\",\n  \"states\": {{{} }} }}\n", who, states));
  }
}

// What a patient gets for the head comes to the face, keeps to it however it moves, and goes again.
struct Care {
  struct Stop {
    float beat;
    glm::vec3 place;  // from the mouth
    float tilt = 0;   // towards the face
  };
  std::string_view name, piece;
  std::vector<Stop> stops;
};

Joint PlaceAt(const Care& care, float beat) {
  std::size_t next = 1;
  while (next + 1 < care.stops.size() && care.stops[next].beat < beat) ++next;
  const Care::Stop &from = care.stops[next - 1], &to = care.stops[next];
  const float share = std::clamp((beat - from.beat) / (to.beat - from.beat), 0.0f, 1.0f),
              eased = share * share * (3 - 2 * share);
  return {glm::mix(from.place, to.place, eased),
          glm::angleAxis(-glm::radians(glm::mix(from.tilt, to.tilt, eased)), glm::vec3(1, 0, 0))};
}

void MakeCareWays(const std::filesystem::path& folder) {
  const Care all[] = {
      {"ice_bag",
       "clinic_icebag",
       {{0, {0, 0.8f, 0.2f}}, {1, {0, 0.15f, 0.12f}}, {6, {0, 0.15f, 0.12f}}, {7.5f, {0, 0.9f, 0.2f}}}},
      {"pill", "clinic_chiyao", {{0, {0.1f, -0.1f, 0.2f}}, {1, {0, 0, 0.08f}}, {1.5f, {0, 0, -0.1f}}}},
      {"cup",
       "clinic_chiyao",
       {{0, {1.6f, -0.3f, 0.2f}},
        {2, {0, -0.09f, 0.09f}},
        {2.5f, {0, -0.065f, 0.08f}, 24},
        {3.5f, {0, -0.06f, 0.08f}, 34},
        {4, {0, -0.09f, 0.09f}},
        {6, {1.6f, -0.3f, 0.2f}}}},
  };
  for (const Cast cast : {Cast::Girl, Cast::Boy}) {
    const std::string who = cast == Cast::Girl ? "" : "boy_";
    const Skeleton& bones = RigOf(cast).Bones();
    const auto head = static_cast<std::size_t>(bones.Find("Head")),
               mouth = static_cast<std::size_t>(bones.Find("Mouth Oh"));
    Glb file;
    file.nodes.push_back({.name = "Held"});
    for (const Care& care : all) {
      const Follow follow = [&](const std::vector<Joint>& joints, float beat) {
        const Joint way = PlaceAt(care, beat);
        return Joint{joints[mouth].place + joints[head].turn * way.place, joints[head].turn * way.turn};
      };
      file.animations.push_back(Carry(cast, PieceNamed(care.piece), who + std::string(care.name), follow));
    }
    WriteGlb(folder / fmt::format("Clinic/{}care_way.glb", who), file);
  }
}

// Patients sit as they wait.
void MakeXrays(const std::filesystem::path& folder) {
  for (const Cast cast : {Cast::Girl, Cast::Boy}) {
    const Pose pose = MotionOf(cast, PieceNamed("clinic_standby01")).At(0);
    WritePng(folder / fmt::format("Clinic/bones-{}.png", cast == Cast::Girl ? "girl" : "boy"),
             DrawXray(RigOf(cast), pose), Colours::Few);
  }
}

// A crane shot: from high above the stage down to the dancers' eyes.
void AddCamera(Glb& file, const Piece& piece) {
  Glb::Node camera;
  camera.name = "Camera";
  file.nodes.push_back(camera);
  Glb::Animation clip;
  clip.name = piece.name;
  Glb::Track way, view;
  view.path = Glb::Path::Rotation;
  constexpr int kKeys = 24;
  for (int i = 0; i <= kKeys; ++i) {
    const float share = static_cast<float>(i) / kKeys, eased = share * share * (3 - 2 * share);
    const glm::vec3 place = glm::mix(glm::vec3(-1.6f, 2.8f, 6.4f), glm::vec3(0, 1.05f, 3.9f), eased);
    const glm::vec3 ahead = glm::normalize(glm::vec3(0, 0.75f, 0) - place);
    const float yaw = std::atan2(ahead.x, ahead.z), pitch = -std::asin(ahead.y);
    const glm::quat turn =
        glm::angleAxis(yaw, glm::vec3(0, 1, 0)) * glm::angleAxis(pitch, glm::vec3(1, 0, 0));
    for (Glb::Track* track : {&way, &view}) track->times.push_back(share * 8 * kSecondsPerBeat);
    way.values.emplace_back(place, 0);
    view.values.emplace_back(turn.x, turn.y, turn.z, turn.w);
  }
  clip.tracks = {way, view};
  file.animations.push_back(std::move(clip));
}

// Pieces by the file they belong to, with the one who performs them.
using Programme = std::map<std::string, std::vector<std::pair<Cast, const Piece*>>>;

Programme MakeProgramme() {
  Programme files;
  for (const Piece& piece : Repertoire()) {
    const bool both = IsForBoth(piece);
    const Cast first = both ? Cast::Girl : piece.cast;
    files[FileName(first, piece)].emplace_back(first, &piece);
    if (both) files[FileName(Cast::Boy, piece)].emplace_back(Cast::Boy, &piece);
  }
  return files;
}

// The controller has a state for every motion of the stage. Where both have a version of their own, this is
// the one of `doll`, whose controller it is; hers also fits him, and the other way round. "play" takes clips
// from elsewhere.
std::string Controller(Cast doll, std::string_view start = "com_standby") {
  std::map<std::string_view, std::string> clips;
  std::vector<std::string_view> names;
  for (const Piece& piece : Repertoire()) {
    if (piece.cast == Cast::Crowd || piece.cast == Cast::Camera) continue;
    const bool both = IsForBoth(piece);
    std::string clip = FileName(both ? doll : piece.cast, piece);
    if (!piece.file.empty() && piece.file.find('@') == std::string_view::npos)
      clip += fmt::format("/{}", piece.name);
    const auto [known, added] = clips.try_emplace(piece.name, clip);
    if (added) names.push_back(piece.name);
    if (piece.cast == doll) known->second = clip;
  }
  std::string states = fmt::format(R"(    "play": {{ "clip": "{0}" }},
    "standby": {{ "clip": "{0}" }})",
                                   clips.at(doll == Cast::Girl ? "com_standby" : "du_standby"));
  for (const std::string_view name : names)
    states += fmt::format(",\n    \"{}\": {{ \"clip\": \"{}\" }}", name, clips.at(name));
  return fmt::format("{{\n  \"start\": \"{}\",\n  \"replaceable\": true,\n  \"states\": {{\n{}\n  }}\n}}\n",
                     start, states);
}

// Two pieces of one name in a file would hide each other.
void Check(const Programme::value_type& file) {
  std::set<std::string_view> names;
  for (const auto& [cast, piece] : file.second) {
    if (names.insert(piece->name).second) continue;
    std::fprintf(stderr, "%s has two pieces called %s\n", file.first.c_str(), piece->name.data());
    std::exit(1);
  }
}

void MakeMoves(const std::filesystem::path& folder) {
  const Programme files = MakeProgramme();
  std::vector<const Programme::value_type*> list;
  for (const auto& file : files) Check(file), list.push_back(&file);
  Parallel(static_cast<int>(list.size()), [&](int i) {
    const auto& [name, pieces] = *list[static_cast<std::size_t>(i)];
    Glb file;
    for (const auto& [cast, piece] : pieces) {
      if (cast == Cast::Camera) {
        AddCamera(file, *piece);
      } else {
        AddClip(file, RigOf(cast), MotionOf(cast, *piece), std::string(piece->name), piece->loop);
      }
    }
    WriteGlb(folder / (name + ".glb"), file);
  });
  MakeMicrophoneWays(folder);
  MakeTowelWays(folder);
  MakeCareWays(folder);
  MakeXrays(folder);
  WriteFile(folder / "Animator/character_base.animator.json", Controller(Cast::Girl));
  WriteFile(folder / "Animator/character_base_boy.animator.json", Controller(Cast::Boy));
  // Coaches, judge and speakers, each under the name by which its scene asks.
  WriteFile(folder / "Studio_girl.animator.json", Controller(Cast::Girl));
  WriteFile(folder / "Studio_boy.animator.json", Controller(Cast::Boy, "du_standby"));
  WriteFile(folder / "Judgment.animator.json", Controller(Cast::Boy, "show_standby"));
  WriteFile(folder / "StoryAnimator.animator.json", Controller(Cast::Girl, "intro_say"));
}

}  // namespace
}  // namespace art

int main(int count, char** arguments) {
  if (count != 2 || *arguments[1] == '-') {
    std::fprintf(stderr, "usage: art-moves <folder>\n");
    return 1;
  }
  const std::filesystem::path resources = std::filesystem::path(arguments[1]) / "resources";
  art::MakeMoves(resources);
  art::MakeShow(resources);
  art::MakeCrowd(resources);
}
