#include "content/art/moves/Pictogram.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <numeric>
#include <string>

#include "content/art/moves/Limb.h"
#include "content/art/pictures/ButtonBody.h"

namespace art {
namespace {

struct Figure {
  std::vector<Limb> limbs;
  SkillIndex skill = kBody;
  bool spins = false;
};

// The order of the limbs; of some there is one on each side.
constexpr std::size_t kTrunk = 0, kForearms[] = {2, 7}, kShins[] = {4, 9}, kFeet[] = {5, 10}, kHead = 11;

bool IsOneOf(std::size_t limb, const std::size_t (&pair)[2]) {
  return limb == pair[0] || limb == pair[1];
}

// Seen from `aside` degrees beside the front.
std::vector<Limb> Draw(const Rig& rig, const Pose& pose, float aside) {
  Stature stature = rig.Take(pose, 0);
  stature.reach[0] = stature.reach[1] = 1.15f;  // hands need not get past a doll's large head here
  const std::vector<Joint> joints = rig.Joints(stature);
  const float sine = std::sin(glm::radians(aside)), cosine = std::cos(glm::radians(aside));
  auto at = [&](const std::string& name) {
    const glm::vec3 p = joints[static_cast<std::size_t>(rig.Bones().Find(name))].place;
    return glm::vec3(p.x * cosine - p.z * sine, p.y, p.x * sine + p.z * cosine);
  };
  std::vector<Limb> limbs;
  auto add = [&](const glm::vec3& from, const glm::vec3& to, float fromRadius, float toRadius) {
    limbs.push_back({glm::vec2(from), glm::vec2(to), fromRadius, toRadius, (from.z + to.z) / 2});
  };
  add(at("Pelvis"), at("Neck") - glm::vec3(0, 0.08f, 0), 0.090f, 0.100f);
  for (const std::string side : {"L ", "R "}) {
    add(at(side + "UpperArm"), at(side + "Forearm"), 0.056f, 0.052f);
    add(at(side + "Forearm"), at(side + "Hand"), 0.052f, 0.060f);
    add(at(side + "Thigh"), at(side + "Calf"), 0.076f, 0.066f);
    add(at(side + "Calf"), at(side + "Foot"), 0.066f, 0.058f);
    add(at(side + "Foot") - glm::vec3(0, 0.02f, 0), at(side + "Toe0"), 0.058f, 0.058f);
  }
  const glm::vec3 up = glm::normalize(at("Head") - at("Neck"));
  const glm::vec3 head = at("Head") + up * 0.12f;
  limbs.push_back({glm::vec2(head), glm::vec2(head), 0.135f, 0.135f, head.z + 0.1f});
  return limbs;
}

// What one sees first.
SkillIndex FindSkill(const Pose& pose) {
  const auto isShown = [](const Foot& foot) { return foot.up > 70 || foot.heel < -20; };
  const auto isFarOut = [](const Arm& arm) {
    return arm.hand.y > 0.3f || (arm.hand.x > 0.6f && arm.hand.y > -0.1f);
  };
  if (pose.hips.jump > 20) return kJump;
  if (std::ranges::any_of(pose.feet, isShown)) return kLegs;
  return std::ranges::any_of(pose.arms, isFarOut) ? kHands : kBody;
}

// How well hands and feet can be seen. Those before the body or the face cannot.
float Clearness(const std::vector<Limb>& limbs) {
  float sum = 0;
  for (const std::size_t end : {kForearms[0], kForearms[1], kFeet[0], kFeet[1]}) {
    const glm::vec2& place = limbs[end].to;
    const float free = std::min(limbs[kTrunk].Distance(place), limbs[kHead].Distance(place));
    sum += std::clamp(free, -0.1f, 0.35f);
  }
  return sum;
}

// From the front, unless more can be seen from a little aside.
Figure Look(const Rig& rig, const Motion& motion) {
  const float beat = motion.IconBeat();
  const Pose pose = motion.At(beat);
  Figure figure;
  figure.spins = pose.hips.spin != motion.At(beat - 1).hips.spin;
  figure.skill = figure.spins ? kBody : FindSkill(pose);
  float best = -1;
  for (const float aside : {0.0f, -38.0f, 38.0f}) {
    std::vector<Limb> limbs = Draw(rig, pose, aside);
    const float clearness = Clearness(limbs) + (aside == 0 ? 0.15f : 0);
    if (clearness > best) best = clearness, figure.limbs = std::move(limbs);
  }
  return figure;
}

// ---- Painting

constexpr int kSize = 96;

struct Round {
  glm::vec2 centre{0};
  float radius = 0;
};

// About the smallest circle round them all.
Round Enclose(const std::vector<Limb>& limbs) {
  Round round{(limbs[kTrunk].from + limbs[kTrunk].to) / 2.0f};
  for (float step = 0.05f; step > 0.0001f; step *= 0.97f) {
    round.radius = 0;
    glm::vec2 farthest(0);
    for (const Limb& limb : limbs) {
      for (const auto& [place, radius] : {std::pair(limb.from, limb.fromRadius), {limb.to, limb.toRadius}}) {
        const float reach = glm::distance(round.centre, place) + radius;
        if (reach > round.radius) round.radius = reach, farthest = place;
      }
    }
    round.centre += (farthest - round.centre) * step;
  }
  return round;
}

Shape ShapeOf(const Limb& limb) {
  const float reach = std::max(limb.fromRadius, limb.toRadius);
  return {{glm::min(limb.from, limb.to) - reach, glm::max(limb.from, limb.to) + reach},
          [limb](Point p) { return limb.Distance(p); }};
}

// A forearm or a shin that lies before something else stands apart by a narrow gap, but not where hands
// meet: of the one behind only a splinter would be left.
constexpr float kGap = 2.6f;

void PaintLimbs(Canvas& canvas, const std::vector<Limb>& limbs) {
  const auto joint = [](const glm::vec2& place, float radius) {
    return Circle(place.x, place.y, radius + 1.5f * kGap);
  };
  const Limb &left = limbs[kForearms[0]], &right = limbs[kForearms[1]];
  const bool handsMeet = glm::distance(left.to, right.to) < left.toRadius;
  std::vector<std::size_t> order(limbs.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](std::size_t i) { return limbs[i].depth; });
  for (const std::size_t i : order) {
    const Limb& limb = limbs[i];
    const bool isShin = IsOneOf(i, kShins);
    if (isShin || (IsOneOf(i, kForearms) && !handsMeet)) {
      Shape joints = joint(limb.from, limb.fromRadius);
      if (isShin) joints = joints | joint(limb.to, limb.toRadius);
      canvas.Erase(ShapeOf(limb).Grown(kGap) - joints);
    }
    canvas.Paint(ShapeOf(limb), kWhite);
  }
}

// The floor below a jump.
void PaintFloor(Canvas& canvas, Point middle) {
  canvas.Paint(Rectangle(middle.x - 18, middle.y + 29, 36, 5, 2.5f), kWhite);
}

// An arrow round the waist.
void PaintTurn(Canvas& canvas, Point waist) {
  const Shape arrow = Line("M-30,-5 C-26,9 14,11 26,1", 5.5f) | Path("M18,-9 L35,-9 L30,9 Z", 2);
  canvas.Erase(arrow.Moved(waist.x, waist.y).Grown(kGap));
  canvas.Paint(arrow.Moved(waist.x, waist.y), kWhite);
}

Picture PaintButton(const Figure& figure) {
  Canvas canvas(kSize, kSize, kButtonMargin, kButtonMargin, 2);
  const Paint& paint = kScenes[kSkills[figure.skill].colour].paint;
  const Point middle = DrawBody(canvas, {kSize, kSize, true}, paint, false);

  const bool isJump = figure.skill == kJump;
  const Round round = Enclose(figure.limbs);
  const float scale = (isJump ? 33.0f : 37.5f) / round.radius;
  const Point centre = middle - Point(0, isJump ? 5 : 0);
  std::vector<Limb> limbs = figure.limbs;
  for (Limb& limb : limbs) {
    for (glm::vec2* place : {&limb.from, &limb.to}) {
      const glm::vec2 way = (*place - round.centre) * scale;
      *place = centre + Point(way.x, -way.y);
    }
    limb.fromRadius *= scale, limb.toRadius *= scale;
  }
  Canvas dancer = canvas.Blank();
  PaintLimbs(dancer, limbs);
  if (isJump) PaintFloor(dancer, middle);
  if (figure.spins) PaintTurn(dancer, limbs[kTrunk].from);
  canvas.Lay(dancer);
  return canvas.Finish();
}

}  // namespace

Picture DrawPictogram(const Rig& rig, const Motion& motion) {
  return PaintButton(Look(rig, motion));
}

}  // namespace art
