// The written form of music, and its way into sound. All music runs at exactly 120 beats a minute, so that
// every dance fits every song. A bar has 16 steps of an eighth of a second.
//
// Bars are divided by "|", and "*3" behind a bar plays it three times. A part shorter than its section starts
// again. Blanks inside a bar only help the eye.
//
//   chords   one or two to a bar:  "Am7 | F G | C/E"
//   Tune     notes with their steps (2 when left out), "-" for a rest, "+" for together:  "4E5 G5 6C5+A5 4-"
//   Second   a second voice to a tune, written as the tune: it sings the chord's next note below
//   Strum    the chord, "X" loud, "x" plain, "o" soft, "_" held on:  "x_.x x_.. X__. x_.."
//   Walk     one note of the chord: 1 3 5 6 7, 8 for the octave, "n" for the next chord's bass,
//            "a" for a step below it
//   Beat     a drum, written as for Strum
#pragma once

#include <string_view>
#include <vector>

#include "content/art/sounds/Synth.h"

namespace art {

enum class Role { Tune, Second, Strum, Walk, Beat };

// An instrument with its place in the band.
struct Player {
  const Instrument& instrument;
  float level = 1;
  float pitch = 60;   // a drum's own; otherwise the lowest note of chords and walks
  float pan = 0;      // -1 left, 1 right
  float echo = 0.2f;  // how much of it the room gives back
  float pump = 0;     // how far the kick pushes it back on every beat, up to 1
  float strum = 0;    // seconds from string to string
  float drive = 0;    // how far its amplifier is turned up: 1 growls, 5 roars
  float repeat = 0;   // how loud every note comes back three steps later, from the other side
};

struct Part {
  Role role;
  const Player* player;
  std::string_view bars;
};

struct Section {
  std::string_view chords;
  std::vector<Part> parts;
};

struct Song {
  std::string_view name;
  float swing = 0;       // how late every second step comes, in steps
  float shuffle = 0;     // how late the middle of each beat comes, in steps: two thirds make it hop in threes
  float loudness = -17;  // decibels below full scale
  std::vector<Section> sections;
};

struct Tone {
  int step, steps, pitch;
};

// The notes of one bar of a tune, however long it is. `steps` is set to its length.
std::vector<Tone> ReadTune(std::string_view bar, int& steps);

// The whole song as an endless loop.
Sound Perform(const Song& song);

}  // namespace art
