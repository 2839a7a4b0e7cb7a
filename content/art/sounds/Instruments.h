// The instruments that the music and the game's effects are played on.
#pragma once

#include "content/art/sounds/Synth.h"

namespace art {

// Melody
extern const Instrument kWhistle, kFlute, kToyPiano, kLead, kBrass, kSaxophone, kTwang;
// Voices that sing "la" and shout "hey"
extern const Instrument kChildren, kShout;
// Bells and bars
extern const Instrument kGlockenspiel, kVibraphone, kMarimba, kSteelDrum;
// Chords
extern const Instrument kUkulele, kGuitar, kStringSection, kClavinet, kPiano, kOrgan, kSuperSaw, kSparks;
// Bass
extern const Instrument kPopBass, kUprightBass, kSlapBass;
// Drums
extern const Instrument kKick, kSnare, kClap, kTom, kConga, kRim, kHat, kOpenHat, kShaker, kTambourine,
    kCymbal, kCowbell;
// Air that rises through a whole bar
extern const Instrument kRiser;

}  // namespace art
