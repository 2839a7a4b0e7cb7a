// The steps of a spa visit, in their order, and the signals that tell of them.
#pragma once

#include <string>

#include "engine/core/Enum.h"
#include "engine/injection/Signal.h"
#include "game/Game.h"

namespace Game {

enum class SpaCategory {
  None,
  Cleanser,
  Mask,
  Pimple,
  Nosestrip,
  Steam,
  Pouch,
  Concealer,
  Perfume,
  PimpleSwab = 20  // a tool of the step Pimple, no step of its own
};
BOOST_DESCRIBE_ENUM(SpaCategory, None, Cleanser, Mask, Pimple, Nosestrip, Steam, Pouch, Concealer, Perfume,
                    PimpleSwab)

// A tool has done its step.
struct SpaNextSignal : Signal<SpaCategory> {};
// Another step has begun.
struct SpaCategorySignal : Signal<SpaCategory> {};

struct SpaCategoryExtensions {
  // Its icon. With "_xz" at its end it is that of the chosen step.
  static std::string GetSpriteName_Normal(SpaCategory category);
  // The template of its tools, for a girl; empty for none.
  static std::string GetPlantName(SpaCategory category);
  // The picture of what it heals all over the face; empty for none.
  static std::string GetMaskName(SpaCategory category, bool isGirl);
  // The layer of the face on which that lies.
  static int GetPaintLayer(SpaCategory category) { return static_cast<int>(category) + 300; }
  // None after the last one.
  static SpaCategory GetNext(SpaCategory category);
};

}  // namespace Game
