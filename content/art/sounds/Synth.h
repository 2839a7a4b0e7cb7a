// A small synthesiser. An instrument is a few voices that sound together, and a note plays it. The same notes
// always give the same samples.
#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace art {

inline constexpr int kSampleRate = 44100;

using Sound = std::vector<glm::vec2>;  // left and right

enum class Shape {
  Sine,
  Triangle,
  Saw,
  Pulse,
  Noise,  // hiss around the note's pitch
  Pluck,  // a string
};

// Pitches and intervals are in semitones, 69 being the A of 440 Hz; times are in seconds.
struct Voice {
  Shape shape = Shape::Sine;
  float level = 1;
  float interval = 0;  // above the note
  float delay = 0;     // after the note

  // Loudness: rises, falls from one towards `sustain`, and fades when the note ends.
  float attack = 0.002f;
  float decay = 0.2f;
  float sustain = 0;
  float release = 0.06f;

  // Pitch: starts `bend` away and settles.
  float bend = 0;
  float bendTime = 0.03f;
  float vibrato = 0;

  // Colour: `bright` is the highest overtone that passes (0 for all), `flash` the octaves more at the start.
  float bright = 0;
  float flash = 0;
  float flashTime = 0.1f;
  float resonance = 0.7f;  // for noise, how closely it keeps to its pitch
  float width = 0.5f;      // of a pulse
  float mouth = 0;         // for a voice, how far it opens its mouth: near 0 for "oo", 1 for "ah"
  float smile = 0;         // with 1, "oo" turns to "ee" and "ah" to "eh"
  bool closes = false;     // the mouth ends nearly shut, as in "hey"

  // Bells: a second tone at `ratio` shakes the first, most at the start.
  float metal = 0;
  float ratio = 3.5f;
  float metalTime = 0.15f;

  // An ensemble of players, out of tune by up to `detune` and spread from left to right.
  int players = 1;
  float detune = 0.1f;
};

using Instrument = std::vector<Voice>;

struct Note {
  float time = 0;
  float length = 0.1f;
  float pitch = 69;
  float level = 1;
  float force = 1;  // how hard it is played: soft notes are dull
  float slide = 0;  // semitones gained by the note's end
  float pan = 0;    // -1 left, 1 right
};

// Adds the note to the sound, which grows as needed.
void Play(Sound& sound, const Instrument& instrument, const Note& note);

}  // namespace art
