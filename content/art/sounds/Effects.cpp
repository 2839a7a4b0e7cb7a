#include <algorithm>
#include <array>
#include <random>

#include "content/art/sounds/Instruments.h"
#include "content/art/sounds/Repertoire.h"

// Melodic effects keep to the notes C D E G A, which fit the songs of the menus and most of the stage.

namespace art {
namespace {

using Strokes = std::vector<Stroke>;

const Instrument kBubble = {
    {.attack = 0.003f, .decay = 0.05f, .release = 0.08f, .bend = -10, .bendTime = 0.025f},
    {.level = 0.25f, .interval = 12, .attack = 0.002f, .decay = 0.025f, .bend = -10, .bendTime = 0.025f},
};

const Instrument kDrop = {{.attack = 0.002f, .decay = 0.03f, .release = 0.04f}};

const Instrument kTick = {
    {.shape = Shape::Triangle, .attack = 0.001f, .decay = 0.01f},
    {.shape = Shape::Noise, .level = 0.6f, .attack = 0.001f, .decay = 0.004f},
};

const Instrument kBeep = {
    {.attack = 0.005f, .decay = 0.5f, .sustain = 0.7f, .release = 0.03f},
    {.level = 0.15f, .interval = 12, .attack = 0.005f, .decay = 0.3f, .sustain = 0.4f, .release = 0.03f},
};

const Instrument kThump = {
    {.attack = 0.002f, .decay = 0.09f, .release = 0.12f, .bend = 14, .bendTime = 0.025f},
    {.level = 0.5f, .interval = 27, .attack = 0.001f, .decay = 0.02f},  // all that phones play of it
    {.shape = Shape::Noise, .level = 0.35f, .interval = 24, .attack = 0.001f, .decay = 0.02f},
};

const Instrument kRattle = {{.shape = Shape::Noise, .attack = 0.001f, .decay = 0.012f, .resonance = 2.5f}};

Strokes operator+(Strokes first, const Strokes& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

Strokes Later(float seconds, Strokes strokes) {
  for (Stroke& stroke : strokes) stroke.note.time += seconds;
  return strokes;
}

Strokes Softer(float level, Strokes strokes) {
  for (Stroke& stroke : strokes) stroke.note.level *= level;
  return strokes;
}

// Moves every pitch down to the nearest note that fits the songs.
Strokes InTune(Strokes strokes) {
  constexpr std::array<int, 12> kScale = {0, 0, 2, 2, 4, 4, 4, 7, 7, 9, 9, 9};
  for (Stroke& stroke : strokes) {
    const int pitch = static_cast<int>(stroke.note.pitch), octave = pitch / 12;
    stroke.note.pitch = static_cast<float>(octave * 12 + kScale[static_cast<std::size_t>(pitch % 12)]);
  }
  return strokes;
}

class Dice {
 public:
  explicit Dice(unsigned seed) : random_(seed) {}

  float From(float low, float high) {
    return low + (high - low) * static_cast<float>(random_() - 1) / static_cast<float>(random_.max());
  }

 private:
  std::minstd_rand random_;
};

// One note, which may slide to another pitch on its way.
Strokes Hit(const Instrument& instrument, float pitch, float length = 0.1f, float slide = 0) {
  return {{instrument, {.length = length, .pitch = pitch, .slide = slide}}};
}

// A little tune in the notation of the songs.
Strokes Play(const Instrument& instrument, std::string_view notes, float secondsPerStep = 0.05f) {
  Strokes strokes;
  int steps = 0;
  for (const Tone& tone : ReadTune(notes, steps)) {
    const Note note = {.time = static_cast<float>(tone.step) * secondsPerStep,
                       .length = static_cast<float>(tone.steps) * secondsPerStep,
                       .pitch = static_cast<float>(tone.pitch)};
    strokes.push_back({instrument, note});
  }
  return strokes;
}

Strokes Repeat(int times, float every, const Strokes& strokes) {
  Strokes all;
  for (int i = 0; i < times; ++i) all = all + Later(every * static_cast<float>(i), strokes);
  return all;
}

// Air that swells and fades while its pitch moves.
Strokes Whoosh(float seconds, float from, float to, float peak = 0.6f) {
  const Voice air = {.shape = Shape::Noise,
                     .attack = seconds * peak,
                     .sustain = 1,
                     .release = seconds * (1 - peak),
                     .resonance = 1.6f,
                     .players = 2,
                     .detune = 3};
  return {{{air}, {.length = seconds * peak, .pitch = from, .slide = to - from}}};
}

// Steady air, water or current. It overlaps with itself where the loop closes.
Strokes Stream(float seconds, float pitch, float resonance) {
  const Voice voice = {.shape = Shape::Noise,
                       .attack = 0.2f,
                       .sustain = 1,
                       .release = 0.2f,
                       .resonance = resonance,
                       .players = 2,
                       .detune = 2};
  return {{{voice}, {.length = seconds, .pitch = pitch}}};
}

// A soft thing that moves to and fro.
Strokes Rub(float seconds, int times, float pitch) {
  Strokes strokes;
  const float each = seconds / static_cast<float>(times);
  for (int i = 0; i < times; ++i) {
    const float turn = i % 2 == 0 ? 0.0f : 4.0f;
    strokes = strokes +
              Later(each * static_cast<float>(i), Whoosh(each * 0.95f, pitch + turn, pitch + 5 - turn, 0.4f));
  }
  return strokes;
}

// Drops, crumbs or sparks: short sounds of one kind, strewn over the time.
Strokes Strew(const Instrument& instrument, float seconds, int count, float low, float high,
              float slide = 0) {
  Strokes strokes;
  Dice dice(static_cast<unsigned>(count) + 7);
  for (int i = 0; i < count; ++i) {
    Note note = {
        .time = dice.From(0, seconds), .length = dice.From(0.02f, 0.06f), .pitch = dice.From(low, high)};
    note.level = dice.From(0.2f, 1), note.slide = slide, note.pan = dice.From(-0.8f, 0.8f);
    strokes.push_back({instrument, note});
  }
  return strokes;
}

// An audience that claps. Everybody has a pace, a place and a pair of hands, and stops when it suits.
Strokes Applause(float seconds, int people) {
  Strokes strokes;
  Dice dice(static_cast<unsigned>(people));
  for (int i = 0; i < people; ++i) {
    const float pace = dice.From(0.19f, 0.3f), end = seconds * dice.From(0.6f, 1),
                pan = dice.From(-0.9f, 0.9f);
    const float hands = dice.From(80, 94), near = dice.From(0.25f, 1);
    const Instrument clap = {
        {.shape = Shape::Noise, .attack = 0.001f, .decay = dice.From(0.006f, 0.016f), .resonance = 1.3f}};
    for (float time = dice.From(0, 0.35f); time < end; time += pace * dice.From(0.92f, 1.08f)) {
      const float tired = std::min(1.0f, 3 * (1 - time / seconds));
      strokes.push_back(
          {clap, {.time = time, .length = 0.05f, .pitch = hands, .level = near * tired, .pan = pan}});
    }
  }
  return strokes;
}

// The audience calls out: every voice leaps up and sinks again.
Strokes Cheer(float seconds, int people) {
  Strokes strokes;
  Dice dice(static_cast<unsigned>(people) + 99);
  for (int i = 0; i < people; ++i) {
    const float length = seconds * dice.From(0.2f, 0.5f), fade = length * dice.From(0.6f, 1);
    // Some call "yeah", others "woo", which is higher and rises.
    const bool woo = i % 3 == 0;
    const Voice tone = {.shape = Shape::Saw,
                        .attack = 0.12f,
                        .sustain = 1,
                        .release = fade,
                        .bend = woo ? -9.0f : -5.0f,
                        .bendTime = dice.From(0.1f, 0.25f),
                        .vibrato = dice.From(0.15f, 0.5f),
                        .mouth = woo ? 0.12f : dice.From(0.7f, 1),
                        .smile = woo ? 0.0f : 1.0f};
    const Voice breath = {.shape = Shape::Noise,
                          .level = 0.5f,
                          .interval = 17,
                          .attack = 0.12f,
                          .sustain = 1,
                          .release = fade,
                          .bend = -5,
                          .bendTime = 0.15f,
                          .resonance = 2};
    const Note note = {.time = dice.From(0, seconds * 0.2f),
                       .length = length,
                       .pitch = woo ? dice.From(74, 83) : dice.From(64, 76),
                       .level = dice.From(0.3f, 1) * (woo ? 0.7f : 1.0f),
                       .slide = woo ? dice.From(0, 3) : dice.From(-5, 0),
                       .pan = dice.From(-0.9f, 0.9f)};
    strokes.push_back({{tone, breath}, note});
  }
  return strokes;
}

// One child, who says without words how it feels. Much above the A of 440 Hz the ear no longer hears which
// vowel.
Strokes Say(float pitch, float seconds, float slide, float mouth, float smile = 0) {
  const Voice voice = {.shape = Shape::Saw,
                       .attack = 0.05f,
                       .sustain = 1,
                       .release = 0.12f,
                       .vibrato = 0.15f,
                       .mouth = mouth,
                       .smile = smile};
  return {{{voice}, {.length = seconds, .pitch = pitch, .slide = slide}}};
}

// A giggle: breath before every "hee", each lower and softer than the last.
Strokes Laugh(float pitch, int times) {
  const Voice breath = {
      .shape = Shape::Noise, .attack = 0.04f, .sustain = 1, .release = 0.05f, .resonance = 1.5f};
  const Voice voice = {.shape = Shape::Saw,
                       .attack = 0.02f,
                       .sustain = 1,
                       .release = 0.05f,
                       .bend = 2,
                       .mouth = 0.5f,
                       .smile = 0.8f};
  Strokes strokes;
  float level = 1;
  for (int i = 0; i < times; ++i, level *= 0.85f) {
    const float start = 0.19f * static_cast<float>(i), tone = pitch - static_cast<float>(i);
    strokes.push_back({{breath}, {.time = start, .length = 0.05f, .pitch = 96, .level = 0.25f * level}});
    strokes.push_back(
        {{voice}, {.time = start + 0.06f, .length = 0.07f, .pitch = tone, .level = level, .slide = -2}});
  }
  return strokes;
}

// A duck's beak closes on each word.
Strokes Quack(float pitch, float seconds) {
  const Voice voice = {
      .shape = Shape::Saw, .attack = 0.008f, .sustain = 1, .release = 0.05f, .vibrato = 0, .mouth = 0.9f};
  return {{{voice}, {.length = seconds, .pitch = pitch, .slide = -5}}};
}

// A rocket, its burst and the sparks.
Strokes Firework() {
  return Softer(0.35f, Hit(kWhistle, 76, 0.45f, 16)) + Later(0.5f, Hit(kThump, 40, 0.3f)) +
         Later(0.5f, Softer(0.7f, Hit(kCymbal, 95, 0.4f))) + Later(0.6f, Strew(kRattle, 1.1f, 90, 94, 108));
}

}  // namespace

std::vector<Effect> Effects() {
  constexpr float kClick = -14, kQuiet = -17, kLong = -20, kPiece = -23;
  constexpr float kCrowd = -21, kMurmur = -19.5f;  // several of them sound at once, above the music
  constexpr float kTwice = -22;                    // both sides of the score sound at once
  return {
      // Buttons and popups
      {"general_button", Hit(kBubble, 76), kClick},
      {"menu_slide_in", Whoosh(0.35f, 74, 90), kQuiet},
      {"menu_slide_out", Whoosh(0.35f, 90, 74, 0.3f), kQuiet},
      {"match_start", Play(kBrass, "G4+C5 G4+C5 6C5+E5+G5")},
      {"showPopupAudio",
       Hit(kBubble, 67) + Later(0.07f, Hit(kBubble, 74)) + Later(0.14f, Hit(kGlockenspiel, 88)), kClick},
      // Its pieces, one after the other.
      {"sound_effect/piece_1", Hit(kBubble, 72) + Softer(0.4f, Hit(kGlockenspiel, 84)), kPiece},
      {"sound_effect/piece_2", Hit(kBubble, 74) + Softer(0.4f, Hit(kGlockenspiel, 86)), kPiece},
      {"sound_effect/piece_3", Hit(kBubble, 76) + Softer(0.4f, Hit(kGlockenspiel, 88)), kPiece},
      {"sound_effect/piece_4", Hit(kBubble, 79) + Softer(0.4f, Hit(kGlockenspiel, 91)), kPiece},
      {"sound_effect/piece_5", Hit(kBubble, 81) + Softer(0.4f, Hit(kGlockenspiel, 93)), kPiece},
      {"Go", Play(kMarimba, "3G5 3C6"), kQuiet, 2},
      {"sound_effect/button_click_01", Hit(kBubble, 79), kClick},
      {"sound_effect/button_click_02", Hit(kBubble, 74), kClick},
      {"sound_effect/button_click_03", Play(kGlockenspiel, "1G5 4C6"), kClick},
      {"sound_effect/button_click_04",
       Play(kMarimba, "C5 D5 E5 G5 A5 C6 D6 E6") + Later(0.8f, Hit(kGlockenspiel, 91)), kQuiet},
      {"sound_effect/button_click_05", Hit(kBubble, 84) + Later(0.04f, Hit(kGlockenspiel, 93)), kClick},
      {"sound_effect/button_click_06",
       Whoosh(0.4f, 78, 98) + Softer(0.5f, Play(kGlockenspiel, "1C6 1E6 1G6 4C7")), kClick},
      {"sound_effect/button_click_07", Play(kGlockenspiel, "1E6 4G6+C7") + Hit(kBubble, 72), kClick},
      {"sound_effect/button_click_10", Repeat(6, 0.16f, Play(kMarimba, "C6 D6", 0.04f)), kTwice, 0.96f},
      {"sound_effect/button_click_11",
       Whoosh(0.5f, 80, 100) + Softer(0.4f, InTune(Strew(kGlockenspiel, 0.5f, 8, 84, 98))), kQuiet},
      {"sound_effect/button_click_15",
       Play(kToyPiano, "C5 E5 G5 6C6+E6+G6") +
           Later(0.3f, Softer(0.3f, InTune(Strew(kDrop, 0.8f, 30, 98, 110))))},
      {"sound_effect/button_click_16",
       Hit(kBubble, 67) + Later(0.1f, Hit(kBubble, 72)) + Later(0.17f, Hit(kBubble, 79)), kClick},
      {"sound_effect/button_click_19", Play(kGlockenspiel, "1G5 1C6 1E6 1G6 4C7"), kClick},
      {"sound_effect/button_click_20", Hit(kMarimba, 72), kClick},
      {"sound_effect/button_click_21", Hit(kMarimba, 79), kClick},
      {"sound_effect/click_back", Hit(kBubble, 74) + Later(0.08f, Hit(kBubble, 67)), kClick},
      {"sound_effect/machinery", Hit(kTick, 84), kClick},

      // Prizes
      // It comes with all that a popup brings.
      {"sound_effect/achieve_one_achievement",
       Play(kBrass, "G4+C5 1- 1G4+C5 G4+C5 8C5+E5+G5") + Play(kGlockenspiel, "8- E6 G6 6C7"), kQuiet},
      {"sound_effect/firework", Firework(), kCrowd},
      // A star lands every 0.3 seconds.
      {"sound_effect/gym_04_star_a", Play(kToyPiano, "3C5 3E5 6G5"), kClick},
      {"sound_effect/gym_05_star_b", Play(kToyPiano, "3C5 3E5 3G5 3E5 6C6") + Play(kGlockenspiel, "12- 6C7"),
       -13},
      {"sound_effect/gym_06_star_c",
       Play(kToyPiano, "3C5 3E5 3G5 3E5 3C6 3G5 8E6+G6+C7") + Play(kBrass, "18- 8C5+E5+G5"), -12},

      // The dance studio
      {"sound_effect/studio_01_hand", Hit(kClap, 89) + Softer(0.6f, Hit(kMarimba, 76)), kClick},
      {"sound_effect/studio_02_foot", Softer(0.7f, Hit(kThump, 45)) + Hit(kMarimba, 72), kClick},
      {"sound_effect/studio_03_jump", Hit(kBeep, 67, 0.16f, 12) + Softer(0.4f, Whoosh(0.25f, 80, 96)),
       kClick},
      {"sound_effect/studio_04_rotate",
       Whoosh(0.35f, 84, 96) + Softer(0.5f, Play(kMarimba, "1G5 1A5 1C6 1A5 1G5")), kClick},
      {"sound_effect/studio_05_go", Play(kBrass, "G4+C5 5C5+E5+G5") + Hit(kClap, 89)},
      {"sound_effect/studio_07_miss", Play(kMarimba, "E5 4C5") + Hit(kBubble, 67), kClick},
      {"sound_effect/contest_miss", Play(kToyPiano, "3E4 5C4"), kClick},

      // Trying clothes on: a pose, and a friend or two who like it
      {"voice/player@du_pose01", Play(kMarimba, "1G5 4C6") + Later(0.15f, Softer(0.3f, Cheer(0.9f, 3))),
       kClick},
      {"voice/player@du_pose02", Play(kMarimba, "1E5 1G5 4E6") + Later(0.2f, Softer(0.3f, Cheer(0.9f, 4))),
       kClick},
      {"voice/player@du_pose03", Play(kMarimba, "1C6 1A5 4G6") + Later(0.2f, Softer(0.3f, Cheer(1, 5))),
       kClick},

      // The contest
      {"sound_effect/1.321_counter", Hit(kMarimba, 72) + Hit(kGlockenspiel, 84, 0.2f) + Hit(kThump, 48)},
      {"sound_effect/2.pop_up_close_woosh_man_go_down",
       Hit(kBeep, 79, 0.35f, -19) + Later(0.9f, Whoosh(0.6f, 92, 72, 0.4f)), kClick},
      {"sound_effect/3.screen_goes_up",
       Whoosh(1.5f, 70, 94, 0.8f) +
           Softer(0.4f, Play(kGlockenspiel, "C5 D5 E5 G5 A5 C6 D6 E6 G6 A6 C7", 0.065f)),
       kQuiet},
      {"sound_effect/4.score_counter_loop", Repeat(12, 0.32f, Play(kMarimba, "G5 A5 C6 A5", 0.04f)), kTwice,
       3.84f},
      {"sound_effect/screen_goes_down", Whoosh(0.6f, 92, 74, 0.7f), kClick},
      {"sound_effect/heads_of_boys_and_girls_colliding",
       Whoosh(0.75f, 72, 96, 0.78f) + Later(0.6f, Hit(kThump, 43) + Hit(kBubble, 67))},
      // Two letters fall and bounce: the times are those of their landings.
      {"sound_effect/vs", Later(0.22f, Hit(kThump, 40) + Play(kBrass, "10C4+G4+C5")) +
                              Later(0.44f, Softer(0.6f, Hit(kThump, 45))) +
                              Later(0.55f, Softer(0.4f, Hit(kThump, 48))) +
                              Later(0.6f, Softer(0.4f, Hit(kCymbal, 108)))},
      {"sound_effect/all_sequence_video_26",
       Play(kGlockenspiel, "1G5 1A5 1C6 1D6 1E6 5G6") + Softer(0.5f, Whoosh(0.5f, 80, 98)), kTwice},
      {"sound_effect/celabrate_sfx_1",
       Play(kBrass, "4G4+C5 G4+C5 G4+C5 4A4+C5 4C5+E5 12C5+E5+G5", 0.0625f) +
           Later(0.9f, Softer(0.4f, InTune(Strew(kDrop, 1.6f, 70, 96, 110)))) + Softer(0.12f, Cheer(3, 24)),
       kQuiet},
      {"sound_effect/lose_regret_2",
       // A stumble, a pan that lands, and up again with a laugh.
       Play(kMarimba, "3G5 3E5 4C5", 0.0625f) +
           Later(0.62f, Hit(kThump, 45) + Softer(0.4f, Hit(kBubble, 67))) +
           Later(0.85f, Play(kMarimba, "2E5 2G5 6C6", 0.0625f)) + Later(0.95f, Softer(0.3f, Cheer(1.2f, 5))),
       kClick},
      {"sound_effect/small_cheer", Cheer(2, 14), kCrowd},
      {"sound_effect/cheer_loop", Softer(0.3f, Cheer(6.5f, 50)) + Applause(6.5f, 40), kCrowd},
      {"sound_effect/contest_murmur",
       Cheer(4, 20) + Later(1.5f, Cheer(4, 23)) + Later(3, Cheer(4, 21)) + Later(4.5f, Cheer(4, 22)), kMurmur,
       6},
      {"sound_effect/contest_07_handclap", Applause(3, 24), kCrowd},
      {"sound_effect/contest_08_applauded", Applause(4.5f, 60) + Softer(0.12f, Cheer(3, 24)), kCrowd},
      {"sound_effect/contest_13_handclap", Applause(2.2f, 14), kCrowd},
      {"sound_effect/contest_17_small_jump", Hit(kThump, 50), kClick},
      {"sound_effect/contest_16_medium_jump", Hit(kThump, 46) + Softer(0.4f, Hit(kSnare, 50)), kClick},
      {"sound_effect/contest_15_big_jump",
       Hit(kThump, 41) + Softer(0.6f, Hit(kSnare, 47)) + Softer(0.5f, Whoosh(0.5f, 74, 64, 0.05f))},

      // A camera that prints at once
      {"sound_effect/photo_shutter",
       Hit(kTick, 84) + Later(0.07f, Hit(kTick, 79)) + Later(0.15f, Softer(0.4f, Whoosh(0.4f, 74, 88))) +
           Later(0.45f, Softer(0.6f, Play(kGlockenspiel, "1G5 4C6"))),
       kClick},

      // Hair, nails and the spa
      {"sound_effect/hair_02_water", Stream(3, 92, 0.6f) + Softer(0.6f, Strew(kDrop, 3, 150, 76, 96, 5)),
       kLong, 3},
      {"sound_effect/nail_01", Rub(0.6f, 4, 91), kQuiet},
      {"sound_effect/nail_02", Rub(0.5f, 2, 86) + Later(0.5f, Softer(0.4f, Hit(kGlockenspiel, 91))), kQuiet},
      {"sound_effect/spa_01_cleanser", Rub(2, 8, 82) + Softer(0.2f, Strew(kDrop, 2, 60, 84, 100, 7)), kLong,
       2},
      {"sound_effect/spa_03_acne", Hit(kBubble, 86), kClick},
      {"sound_effect/spa_04_cottonswabs", Whoosh(0.16f, 84, 80, 0.3f), kQuiet},
      {"sound_effect/spa_05_nosepaste_up", Whoosh(0.25f, 78, 90) + Later(0.2f, Hit(kThump, 55)), kQuiet},
      {"sound_effect/spa_06_nosepaste_down", Strew(kRattle, 0.3f, 50, 88, 98) + Later(0.3f, Hit(kBubble, 79)),
       kQuiet},
      {"sound_effect/spa_08_eyebags", Stream(2, 52, 8) + Softer(0.3f, Rub(2, 4, 76)), kLong, 2},
      {"sound_effect/spa_09_concealer", Rub(2, 6, 90), kLong, 2},
      {"sound_effect/spa_10_perfume",
       Whoosh(0.35f, 104, 98, 0.1f) + Later(0.6f, Whoosh(0.35f, 104, 98, 0.1f)), kLong, 1.2f},
      {"sound_effect/spa_11_cucumber", Hit(kBubble, 72) + Softer(0.5f, Hit(kThump, 55)), kClick},
      {"sound_effect/spa_12_well",
       Play(kGlockenspiel, "1G5 1C6 1E6 4G6") + Later(0.15f, Softer(0.5f, Say(67, 0.45f, -4, 0.9f))), kQuiet},
      {"sound_effect/spa_13_duck", Quack(62, 0.1f) + Later(0.17f, Quack(60, 0.14f)), kQuiet},
      {"sound_effect/spa_14_duckling", Quack(76, 0.07f), kQuiet},

      // The clinic
      {"sound_effect/hospital_01_syringes",
       Hit(kBeep, 60, 1.8f, 12) + Softer(0.5f, Strew(kDrop, 1.8f, 40, 79, 91, 6)), kQuiet},
      {"sound_effect/hospital_02_thermometer", Play(kBeep, "1C5 5- 1D5 5- 1E5 5- 1G5 5- 1A5 5- 1C6 3- 3C6"),
       kQuiet},
      {"sound_effect/hospital_03_move", Whoosh(0.45f, 72, 84, 0.7f) + Later(0.4f, Hit(kTick, 72)), kQuiet},
      {"sound_effect/hospital_04_heart",
       Hit(kThump, 43) + Later(0.16f, Softer(0.7f, Hit(kThump, 40))) + Softer(0.4f, Hit(kBeep, 84)), kClick},
      {"sound_effect/hospital_05_spray", Stream(1.5f, 102, 0.8f), kLong, 1.5f},
      {"sound_effect/hospital_06_xray", Hit(kBeep, 48, 2) + Stream(2, 79, 12) + Play(kBeep, "4G5 16- 4G5"),
       kLong, 2},
      {"sound_effect/hospital_07_alarm", Play(kBeep, "3A5 3E5"), kQuiet},
      {"sound_effect/hospital_13_bone", Hit(kMarimba, 72) + Hit(kRim, 86), kClick},
      {"sound_effect/hospital_14_bone", Hit(kMarimba, 76) + Hit(kRim, 88), kClick},
      {"sound_effect/hospital_15_bone", Hit(kMarimba, 79) + Hit(kRim, 90), kClick},
      {"sound_effect/hospital_16_icebag",
       Strew(kRattle, 0.5f, 30, 84, 96) + Softer(0.3f, InTune(Strew(kGlockenspiel, 0.4f, 6, 88, 98))),
       kQuiet},
      // The patient: "oh", a giggle, "yeah" with friends
      {"voice/clinic_standby02", Say(65, 0.45f, -3, 0.3f) + Later(0.7f, Say(63, 0.7f, -5, 0.35f)), kQuiet},
      {"voice/clinic_smile", Later(0.9f, Softer(0.4f, Play(kGlockenspiel, "1G5 1C6 4E6")) + Laugh(71, 5)),
       kQuiet},
      {"voice/clinic_shengli",
       Play(kToyPiano, "C5 E5 G5 C6 8E6+G6+C7") + Later(0.3f, Say(65, 0.6f, 5, 1, 1)) +
           Later(0.5f, Softer(0.4f, Cheer(1.6f, 6))),
       kClick},
  };
}

}  // namespace art
