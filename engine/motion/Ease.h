// How a tween spreads its way over its time.
#pragma once

#include <boost/describe/enum.hpp>

namespace engine {

// "In" begins slowly, "Out" ends slowly, "InOut" does both. Shake and Punch end where they began.
enum class Ease {
  Linear,
  QuadIn,
  QuadOut,
  QuadInOut,
  CubicIn,
  CubicOut,
  CubicInOut,
  QuartIn,
  QuartOut,
  QuartInOut,
  QuintIn,
  QuintOut,
  QuintInOut,
  SineIn,
  SineOut,
  SineInOut,
  ExpoIn,
  ExpoOut,
  ExpoInOut,
  CircIn,
  CircOut,
  CircInOut,
  BounceIn,
  BounceOut,
  BounceInOut,
  BackIn,
  BackOut,
  BackInOut,
  ElasticIn,
  ElasticOut,
  ElasticInOut,
  Spring,
  Shake,
  Punch
};
BOOST_DESCRIBE_ENUM(Ease, Linear, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn,
                    QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut, SineIn, SineOut, SineInOut, ExpoIn,
                    ExpoOut, ExpoInOut, CircIn, CircOut, CircInOut, BounceIn, BounceOut, BounceInOut, BackIn,
                    BackOut, BackInOut, ElasticIn, ElasticOut, ElasticInOut, Spring, Shake, Punch)

// The share of the way after a share of the time. 0 and 1 give exactly the curve's ends.
float At(Ease curve, float time);

}  // namespace engine
