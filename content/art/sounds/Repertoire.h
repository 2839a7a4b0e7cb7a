// Everything that the game plays: songs, and short sounds for what happens on the screen.
#pragma once

#include <string_view>
#include <vector>

#include "content/art/sounds/Song.h"
#include "content/art/sounds/Synth.h"

namespace art {

struct Stroke {
  Instrument instrument;
  Note note;
};

struct Effect {
  std::string_view name;
  std::vector<Stroke> strokes;
  float loudness = -11;  // decibels below full scale
  float loop = 0;        // seconds, for a sound that goes on without end
  float echo = 0.15f;    // how much of it the room gives back
};

std::vector<Song> Songs();
std::vector<Song> StageSongs();  // among which players choose for a battle
std::vector<Effect> Effects();

}  // namespace art
