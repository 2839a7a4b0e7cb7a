#include "content/art/moves/Pictogram.h"

#include <algorithm>
#include <array>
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
  glm::vec2 gaze{0};  // where the face looks, aside and up
  bool jumps = false, spins = false;
};

// The order of the limbs; of some there is one on each side.
constexpr std::size_t kTrunk = 0, kForearms[] = {2, 7}, kShins[] = {4, 9}, kFeet[] = {5, 10}, kHead = 11;

bool IsOneOf(std::size_t limb, const std::size_t (&pair)[2]) {
  return limb == pair[0] || limb == pair[1];
}

// As one sees it from `aside` degrees beside the front.
glm::vec3 Seen(const glm::vec3& p, float aside) {
  const float sine = std::sin(glm::radians(aside)), cosine = std::cos(glm::radians(aside));
  return {p.x * cosine - p.z * sine, p.y, p.x * sine + p.z * cosine};
}

std::vector<Limb> Draw(const Rig& rig, const Pose& pose, float aside) {
  Stature stature = rig.Take(pose, 0);
  stature.reach[0] = stature.reach[1] = 1.3f;  // hands need not get past a doll's large head here
  const std::vector<Joint> joints = rig.Joints(stature);
  auto at = [&](const std::string& name) {
    return Seen(joints[static_cast<std::size_t>(rig.Bones().Find(name))].place, aside);
  };
  std::vector<Limb> limbs;
  auto add = [&](const glm::vec3& from, const glm::vec3& to, float fromRadius, float toRadius) {
    limbs.push_back({glm::vec2(from), glm::vec2(to), fromRadius, toRadius, (from.z + to.z) / 2});
  };
  add(at("Pelvis"), at("Neck") - glm::vec3(0, 0.08f, 0), 0.090f, 0.100f);
  for (const std::string side : {"L ", "R "}) {
    add(at(side + "UpperArm"), at(side + "Forearm"), 0.066f, 0.062f);
    add(at(side + "Forearm"), at(side + "Hand"), 0.062f, 0.070f);
    add(at(side + "Thigh"), at(side + "Calf"), 0.076f, 0.066f);
    add(at(side + "Calf"), at(side + "Foot"), 0.066f, 0.058f);
    add(at(side + "Foot") - glm::vec3(0, 0.02f, 0), at(side + "Toe0"), 0.058f, 0.058f);
  }
  const glm::vec3 up = glm::normalize(at("Head") - at("Neck"));
  const glm::vec3 head = at("Head") + up * 0.15f;
  limbs.push_back({glm::vec2(head), glm::vec2(head), 0.165f, 0.165f, head.z + 0.1f});
  return limbs;
}

// On a small button a dancer has to step and lean farther than on the stage.
Pose Bolder(Pose pose) {
  const float aside = pose.hips.centre.x;
  for (int side = 0; side < 2; ++side) {
    Foot& foot = pose.feet[side];
    const float place = side == 0 ? aside : -aside;
    foot.out = place + (foot.out - place) * 1.7f;
    foot.up *= 1.8f;
    foot.forward *= 1.5f;
  }
  pose.hips.place.x = aside + (pose.hips.place.x - aside) * 1.4f;
  pose.hips.place.y *= 2;
  for (Turn* turn : {&pose.hips.turn, &pose.chest}) turn->lean *= 1.4f;
  return pose;
}

constexpr std::size_t kEnds[] = {kForearms[0], kForearms[1], kFeet[0], kFeet[1]};

constexpr float kApart = 6;  // what it counts that a figure differs from the others

// How well hands and feet can be seen. Those before the body or the face cannot.
float Clearness(const std::vector<Limb>& limbs) {
  float sum = 0;
  for (const std::size_t end : kEnds) {
    const glm::vec2& place = limbs[end].to;
    const float free = std::min(limbs[kTrunk].Distance(place), limbs[kHead].Distance(place));
    sum += std::clamp(free, -0.1f, 0.2f);
  }
  // Legs that only stand say little.
  const glm::vec2 step = glm::abs(limbs[kFeet[0]].to - limbs[kFeet[1]].to);
  return sum + 0.6f * step.x + 1.8f * step.y;
}

// Where the face looks.
glm::vec3 Gaze(const Rig& rig, const Pose& pose, float aside) {
  const std::vector<Joint> joints = rig.Joints(rig.Take(pose, 0));
  return Seen(joints[static_cast<std::size_t>(rig.Bones().Find("Head"))].turn * glm::vec3(0, 0, 1), aside);
}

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

// What of the button the figure covers, in rows from below.
constexpr int kRaster = 20;
using Outline = std::array<float, kRaster * kRaster>;

Outline OutlineOf(const std::vector<Limb>& limbs) {
  const Round round = Enclose(limbs);
  Outline outline;
  for (int i = 0; i < kRaster * kRaster; ++i) {
    const glm::vec2 cell(i % kRaster, i / kRaster);
    const glm::vec2 place = round.centre + ((cell + 0.5f) * (2.0f / kRaster) - 1.0f) * round.radius;
    float distance = 1;
    for (const Limb& limb : limbs) distance = std::min(distance, limb.Distance(place));
    outline[static_cast<std::size_t>(i)] = std::clamp(0.5f - distance * 8, 0.0f, 1.0f);
  }
  return outline;
}

// The share of the two figures that they do not have in common. A figure in a mirror looks much the same.
float Difference(const Outline& a, const Outline& b) {
  float all = 0, same = 0, mirrored = 0;
  for (std::size_t i = 0; i < a.size(); ++i) {
    const std::size_t across = i / kRaster * kRaster + (kRaster - 1 - i % kRaster);
    all += a[i] + b[i];
    same += std::abs(a[i] - b[i]);
    mirrored += std::abs(a[i] - b[across]);
  }
  return std::min(same, mirrored) / all;
}

// A moment of a move, seen from one side.
struct Candidate {
  Figure figure;
  Outline outline;
  float clear;  // how well it shows the move by itself
};

// A spin is what one knows a move by.
std::vector<Candidate> Candidates(const Rig& rig, const Motion& motion) {
  constexpr float kAsides[] = {0, -38, 38, -60, 60};
  std::vector<Candidate> candidates;
  for (float beat = 1; beat < motion.Beats(); ++beat) {
    const Pose pose = Bolder(motion.At(beat));
    const bool jumps = pose.hips.jump > 20, spins = pose.hips.spin != motion.At(beat - 1).hips.spin;
    for (const float aside : kAsides) {
      std::vector<Limb> limbs = Draw(rig, pose, aside);
      const glm::vec3 gaze = Gaze(rig, pose, aside);
      if (gaze.z < 0 && !spins) continue;
      const float clear = Clearness(limbs) + 0.25f * std::cos(glm::radians(1.5f * aside)) +
                          (spins   ? 2
                           : jumps ? 0.4f
                                   : 0);
      const Outline outline = OutlineOf(limbs);
      candidates.push_back(
          {{std::move(limbs), spins ? glm::vec2(0) : glm::vec2(gaze), jumps, spins}, outline, clear});
    }
  }
  return candidates;
}

// For each move the moment and the side that show it best and unlike all others. Each choice changes what is
// best for the others, so they choose in turn until nobody wants to change.
std::vector<Figure> Choose(const Rig& rig, const std::vector<Motion>& motions) {
  constexpr int kRounds = 12;
  constexpr std::size_t kSeenTogether = 8;
  std::vector<std::vector<Candidate>> all;
  for (const Motion& motion : motions) all.push_back(Candidates(rig, motion));
  const Outline standing = OutlineOf(Draw(rig, motions.front().At(0), 0));
  std::vector<const Candidate*> chosen(all.size());
  for (int round = 0; round < kRounds; ++round) {
    for (std::size_t i = 0; i < all.size(); ++i) {
      float best = -1;
      const Candidate* choice = nullptr;
      for (const Candidate& candidate : all[i]) {
        float apart = Difference(candidate.outline, standing);
        for (std::size_t other = 0; other < all.size(); ++other) {
          if (other == i || !chosen[other]) continue;
          const std::size_t between = std::max(i, other) - std::min(i, other);
          // Two jumps of one colour are taken for the same one.
          const bool isTwin =
              between % std::size(kScenes) == 0 && candidate.figure.jumps && chosen[other]->figure.jumps;
          const float weight = between >= kSeenTogether ? 1.4f : isTwin ? 0 : 1;
          apart = std::min(apart, weight * Difference(candidate.outline, chosen[other]->outline));
        }
        const float value = candidate.clear + kApart * apart;
        if (value > best) best = value, choice = &candidate;
      }
      chosen[i] = choice;
    }
  }
  std::vector<Figure> figures;
  for (const Candidate* candidate : chosen) figures.push_back(candidate->figure);
  return figures;
}

// ---- Painting

constexpr int kSize = 96;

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

// Eyes and a smile, cut out of the head.
void PaintFace(Canvas& canvas, const Limb& head, const glm::vec2& gaze) {
  const float size = head.fromRadius;
  const Point middle = Point(head.from) + Point(gaze.x, -gaze.y) * size * 0.55f;
  for (const float side : {-0.3f, 0.3f})
    canvas.Erase(Circle(middle.x + side * size, middle.y - 0.08f * size, 0.13f * size));
  const Shape smile = Circle(middle.x, middle.y + 0.22f * size, 0.3f * size) -
                      Rectangle(middle.x - size, middle.y - size, 2 * size, 1.22f * size);
  canvas.Erase(smile);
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

Picture PaintButton(const Figure& figure, const Paint& paint) {
  Canvas canvas(kSize, kSize, kButtonMargin, kButtonMargin, 2);
  const Point middle = DrawBody(canvas, {kSize, kSize, true}, paint, false);

  const Round round = Enclose(figure.limbs);
  const float scale = (figure.jumps ? 33.5f : 38.0f) / round.radius;
  const Point centre = middle - Point(0, figure.jumps ? 5 : 0);
  const auto place = [&](const glm::vec2& point) {
    const glm::vec2 way = (point - round.centre) * scale;
    return centre + Point(way.x, -way.y);
  };
  std::vector<Limb> limbs = figure.limbs;
  for (Limb& limb : limbs) {
    limb.from = place(limb.from), limb.to = place(limb.to);
    limb.fromRadius *= scale, limb.toRadius *= scale;
  }
  Canvas dancer = canvas.Blank();
  PaintLimbs(dancer, limbs);
  PaintFace(dancer, limbs[kHead], figure.gaze);
  if (figure.jumps) PaintFloor(dancer, middle);
  if (figure.spins) PaintTurn(dancer, limbs[kTrunk].from);
  canvas.Lay(dancer);
  return canvas.Finish();
}

}  // namespace

std::vector<Picture> DrawPictograms(const Rig& rig, const std::vector<Motion>& motions) {
  std::vector<Picture> pictures;
  for (const Figure& figure : Choose(rig, motions)) {
    const Scene& scene = kScenes[pictures.size() % std::size(kScenes)];
    pictures.push_back(PaintButton(figure, scene.paint));
  }
  return pictures;
}

}  // namespace art
