#include "content/art/moves/Motion.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <numbers>

namespace art {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// The part of a move between two of its moments, starting and ending softly.
float Ease(float share, float start, float end) {
  const float x = std::clamp((share - start) / (end - start), 0.0f, 1.0f);
  return x * x * (3 - 2 * x);
}

bool Moves(const Foot& a, const Foot& b) {
  return std::hypot(a.out - b.out, a.forward - b.forward) > 3 || std::abs(a.yaw - b.yaw) > 12;
}

// Takes the foot somewhere else without dragging it over the floor: up first and then away, or there first
// and then down.
Foot Step(const Foot& a, const Foot& b, float share, float start, float end) {
  const float edge = 0.16f * (end - start);
  const bool lands = a.up > b.up, lifts = b.up > a.up;
  const float away = Ease(share, lands ? start : start + edge, lifts ? end : end - edge);
  const float height = Ease(share, lands ? start + edge : start, lifts ? end - edge : end);
  Foot foot = Mix(a, b, away);
  foot.up = glm::mix(a.up, b.up, height);
  foot.heel = glm::mix(a.heel, b.heel, height);
  if (!Moves(a, b)) return foot;
  const float distance = std::hypot(a.out - b.out, a.forward - b.forward);
  const float lift = std::min(50.0f, 14 + distance * 0.3f) * std::max(0.0f, 1 - std::max(a.up, b.up) / 50);
  foot.up += lift * std::sin(kPi * height);
  return foot;
}

// Hands swing on arcs round the shoulder: in a dance wide and outside, past the face and not across it, else
// close in front of the body with a bent elbow.
Arm Swing(const Arm& a, const Arm& b, float share, float wide) {
  Arm arm = Mix(a, b, share);
  const float from = glm::length(a.hand), to = glm::length(b.hand);
  const float angle = std::acos(std::clamp(glm::dot(a.hand, b.hand) / (from * to), -1.0f, 1.0f));
  if (angle < 0.01f) return arm;
  glm::vec3 way = (a.hand / from * std::sin((1 - share) * angle) + b.hand / to * std::sin(share * angle)) /
                  std::sin(angle);
  const float bow = angle / kPi * std::sin(kPi * share);
  // A hand that comes from the other side of the body passes below the chin.
  const float across = std::clamp(-2 * std::min(a.hand.x, b.hand.x), 0.0f, 1.0f);
  way += glm::mix(glm::vec3(0, 0, 1.2f), glm::vec3(0.9f, -1.1f * across, 0), wide) * bow;
  arm.hand = glm::normalize(way) * glm::mix(from, to, share) * (1 - 0.45f * (1 - wide) * bow);
  return arm;
}

// Beats from the floor to the highest point.
float RiseTime(float jump) {
  return 0.32f * std::sqrt(jump / 85);
}

}  // namespace

Pose Motion::At(float beat) const {
  beat = std::clamp(beat, 0.0f, Beats());
  std::size_t next = 1;
  while (next + 1 < counts_.size() && counts_[next].beat <= beat) ++next;
  const Count &from = counts_[next - 1], &to = counts_[next];
  const Pose &a = from.pose, &b = to.pose;

  // A spin takes all the time there is.
  const float span = to.beat - from.beat;
  const float move = a.hips.spin == b.hips.spin ? std::min(feel_.move, span) : span;
  const float share = std::clamp(1 - (to.beat - beat) / move, 0.0f, 1.0f);
  const float hips = Ease(share, 0, 0.8f);
  // Wide arms arrive with a little too much swing.
  const float swing = std::sin(kPi * std::clamp((share - 0.7f) / 0.3f, 0.0f, 1.0f));
  const float arms = Ease(share, 0.06f, 1 - 0.14f * feel_.wide) + 0.06f * feel_.wide * swing * swing;

  Pose pose = share < 0.5f ? a : b;
  pose.hips.place = glm::mix(a.hips.place, b.hips.place, hips);
  pose.hips.turn = Mix(a.hips.turn, b.hips.turn, hips);
  pose.hips.spin = glm::mix(a.hips.spin, b.hips.spin, Ease(share, 0.05f, 0.95f));
  pose.chest = Mix(a.chest, b.chest, Ease(share, 0.05f, 0.9f));
  pose.head = Mix(a.head, b.head, Ease(share, 0.1f, 1));
  for (int side = 0; side < 2; ++side) pose.arms[side] = Swing(a.arms[side], b.arms[side], arms, feel_.wide);
  pose.face.brows = glm::mix(a.face.brows, b.face.brows, Ease(share, 0.3f, 0.7f));
  pose.face.worry = glm::mix(a.face.worry, b.face.worry, Ease(share, 0.3f, 0.7f));
  MoveFeet(from, to, share, pose);
  if (a.hips.jump > 0 || b.hips.jump > 0) Jump(from, to, beat, pose);
  KeepTime(beat, pose);
  if (feel_.sits) Sit(pose);
  return pose;
}

void Motion::MoveFeet(const Count& from, const Count& to, float share, Pose& pose) const {
  const Pose &a = from.pose, &b = to.pose;
  const bool both = Moves(a.feet[0], b.feet[0]) && Moves(a.feet[1], b.feet[1]);
  // One foot after the other: first the one that comes down, else the one that carries less.
  int first = a.hips.place.x > a.hips.centre.x ? 1 : 0;
  for (int side = 0; side < 2; ++side) {
    if (a.feet[side].up > b.feet[side].up) first = side;
  }
  for (int side = 0; side < 2; ++side) {
    const bool raised = a.feet[side].up > 0 || b.feet[side].up > 0;
    float start = 0, end = raised ? 0.95f : 0.75f;
    if (both) start = side == first ? 0 : 0.45f, end = side == first ? 0.5f : 0.95f;
    pose.feet[side] = Step(a.feet[side], b.feet[side], share, start, end);
  }
}

// The highest point of a jump is on its beat. Knees bend before and after, and feet change place only in the
// air.
void Motion::Jump(const Count& from, const Count& to, float beat, Pose& pose) const {
  auto fly = [&](const Pose& top, float beats) {
    const float rise = RiseTime(top.hips.jump), bent = std::clamp((beats - rise) / 0.42f, 0.0f, 1.0f);
    pose.hips.jump = std::max(0.0f, top.hips.jump * (1 - beats * beats / (rise * rise)));
    pose.hips.place.y -= 34 * std::sin(kPi * bent);
    return std::min(beats / rise, 1.0f);
  };
  const bool up = to.pose.hips.jump > 0;
  const float way = up ? 1 - fly(to.pose, to.beat - beat) : fly(from.pose, beat - from.beat);
  for (int side = 0; side < 2; ++side) pose.feet[side] = Mix(from.pose.feet[side], to.pose.feet[side], way);
}

// What goes on all the time: the bounce of the beat and the breath. Both are at rest when a motion begins and
// ends, so that motions can follow each other without a jerk.
void Motion::KeepTime(float beat, Pose& pose) const {
  const float inside = Ease(beat, 0, 1) * Ease(Beats() - beat, 0, 1);
  const float down = (0.5f + 0.5f * std::cos(2 * kPi * beat)) * inside * (pose.hips.jump > 0 ? 0.0f : 1.0f);
  pose.hips.place.y -= feel_.bounce * down;
  pose.chest.nod += feel_.bounce * 0.12f * down;
  pose.head.nod += feel_.bounce * 0.25f * down;
  // On the way from beat to beat hips and shoulders rock against each other.
  const float rock = feel_.bounce * inside * std::sin(kPi * beat) * (pose.hips.jump > 0 ? 0.0f : 1.0f);
  pose.hips.place.x += 0.7f * rock;
  pose.hips.turn.lean -= 0.4f * rock;
  pose.chest.lean += 0.6f * rock;
  pose.head.lean -= 0.5f * rock;

  const float breaths = std::max(1.0f, std::round(Beats() / 6));
  const float breath = feel_.breath * std::sin(2 * kPi * breaths * beat / Beats());
  // Nobody stands quite still.
  const float drift = feel_.breath * std::sin(4 * kPi * breaths * beat / Beats());
  pose.hips.place.x += 1.5f * drift;
  pose.head.lean += 1.4f * drift;
  pose.hips.place.y += 1.2f * breath;
  pose.chest.nod -= 1.1f * breath;
  pose.head.nod += 0.8f * breath;
  for (Arm& arm : pose.arms) {
    arm.hand.x += 0.014f * breath;
    arm.hand.y += 0.010f * breath;
    const float swing = arm.wave * std::sin(2 * kPi * beat);
    arm.hand += glm::vec3(swing, -0.35f * std::abs(swing), 0);
  }
}

// The body stays as it began, and the head is held as it would be.
void Motion::Sit(Pose& pose) const {
  const Pose& start = counts_.front().pose;
  pose.head.nod += pose.chest.nod - start.chest.nod;
  pose.head.yaw += pose.chest.yaw - start.chest.yaw;
  pose.head.lean += pose.chest.lean - start.chest.lean;
  pose.hips = start.hips;
  pose.chest = start.chest;
  pose.feet = start.feet;
  pose.arms = start.arms;
}

}  // namespace art
