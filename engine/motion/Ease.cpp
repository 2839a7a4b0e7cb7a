/*
 * Turns a share of a tween's time into a share of its way. At settles the ends itself, computes
 * the curves that have a single form, and leads the others back to the In form of their family by
 * their place in the enum, so the order of the enum is part of the arithmetic.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <initializer_list>
#include <numbers>

namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float BounceOut(float t) {
  struct Hop {
    float end, middle, lowest;
  };
  constexpr float kSteepness = 7.5625f, kWidth = 2.75f;
  // Each hop is a parabola that meets the next one at 1. At 0.5 the second hop holds: 7.5625 *
  // (0.5 - 0.5455)^2 + 0.75 is about 0.766.
  for (const Hop& hop :
       {Hop{1, 0, 0}, Hop{2, 1.5f, 0.75f}, Hop{2.5f, 2.25f, 0.9375f}, Hop{3, 2.625f, 0.984375f}}) {
    const float away = t - hop.middle / kWidth;
    if (t < hop.end / kWidth) return kSteepness * away * away + hop.lowest;
  }
  return 1;
}

// The "In" form of a family; the others are mirrored from it. "isHalf" when it fills the half of an InOut
// curve, for which some families take a stronger swing.
float In(Ease family, float t, bool isHalf) {
  switch (family) {
    case Ease::QuadIn:
      return t * t;
    case Ease::CubicIn:
      return t * t * t;
    case Ease::QuartIn:
      return t * t * t * t;
    case Ease::QuintIn:
      return t * t * t * t * t;
    case Ease::SineIn:
      return 1 - std::cos(t * kPi / 2);
    case Ease::ExpoIn:
      return std::exp2(10 * (t - 1));
    case Ease::CircIn:
      return 1 - std::sqrt(1 - t * t);
    case Ease::BounceIn:
      return 1 - BounceOut(1 - t);
    case Ease::BackIn: {
      const float swing = isHalf ? 1.70158f * 1.525f : 1.70158f;
      return t * t * ((swing + 1) * t - swing);
    }
    case Ease::ElasticIn: {
      const float period = isHalf ? 0.45f : 0.3f;
      return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * kPi / period);
    }
    default:
      return t;
  }
}

}  // namespace

float At(Ease curve, float time) {
  const bool comesBack = curve == Ease::Shake || curve == Ease::Punch;
  // The formulas alone would miss the ends: ExpoIn at 0 gives 2^-10, not 0.
  if (time <= 0) return 0;
  if (time >= 1) return comesBack ? 0 : 1;
  const float rest = 1 - time;
  switch (curve) {
    case Ease::Linear:
      return time;
    case Ease::Spring:
      return 1 - std::exp(-5 * time) * std::cos(4.5f * kPi * time) * rest;
    case Ease::Shake:
      return std::sin(8 * kPi * time) * rest;
    case Ease::Punch:
      // The factor lifts the first and highest swing to about 1, near time 0.083.
      return 1.466f * std::sin(5 * kPi * time) * rest * rest * rest * rest;
    default:
      break;
  }
  // From here on each family has three forms, in this order.
  const int place = static_cast<int>(curve) - static_cast<int>(Ease::QuadIn);
  // CubicOut has place 4: 4 % 3 is 1, so the family is CubicIn, and time 0.25 gives 1 - 0.75^3,
  // about 0.578.
  const auto family = static_cast<Ease>(static_cast<int>(curve) - place % 3);
  if (place % 3 == 0) return In(family, time, false);
  if (place % 3 == 1) return 1 - In(family, rest, false);
  return time < 0.5f ? In(family, 2 * time, true) / 2 : 1 - In(family, 2 * rest, true) / 2;
}

}  // namespace engine
