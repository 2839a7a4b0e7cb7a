// The instruments that the music and the game's effects are played on.
#pragma once

#include "content/art/sounds/Synth.h"

namespace art {

// Melody
extern const Instrument kWhistle, kFlute, kToyPiano, kLead, kBrass;
// Bells and bars
extern const Instrument kGlockenspiel, kVibraphone, kMarimba;
// Chords
extern const Instrument kUkulele, kGuitar, kStringSection, kClavinet;
// Bass
extern const Instrument kPopBass, kUprightBass, kSlapBass;
// Drums
extern const Instrument kKick, kSnare, kClap, kTom, kRim, kHat, kOpenHat, kShaker, kCymbal, kCowbell;

}  // namespace art
