// What happens to a sound between the instruments and the file.
#pragma once

#include <cstddef>
#include <vector>

#include "content/art/sounds/Synth.h"

namespace art {

// The sound as it comes back from the walls of a room, without the sound itself. `seconds` is how long the
// room rings.
Sound Echo(const Sound& sound, float seconds);

// Plays the sound through a guitar amplifier.
void Amplify(Sound& sound, float drive);

// Makes a loop of the given length: what rings on after its end sounds at its start.
void Loop(Sound& sound, float seconds);

// Cuts off the end from where nobody hears it any more.
void TrimEnd(Sound& sound);

// How loud people hear the loud parts, in decibels below full scale.
float Loudness(const Sound& sound);

// Brings the sound to the loudness. Peaks that would be too high are bent, not cut.
void Level(Sound& sound, float loudness);

// An OGG Vorbis file. Quality runs from 0 to 1.
std::vector<std::byte> EncodeOgg(const Sound& sound, float quality);

}  // namespace art
