#include <deque>
#include <string>

#include "content/art/sounds/Instruments.h"
#include "content/art/sounds/Repertoire.h"

// The ten songs of the stage. Each is one row: four bars of chords and tune for the verse, four for the
// chorus. The fourth bar of a tune comes in two versions, one that goes on and one that ends. Which band
// plays it says how it sounds.

namespace art {
namespace {

struct Melody {
  std::string_view chords;
  std::string_view bars;  // three of them
  std::string_view goesOn, ends;
};

// Who plays what. Verses are A, choruses B.
struct Band {
  float swing;
  Player lead, answer, chords, carpet, bass, sparkle;
  Player kick, snare, clap, hat, extra;
  std::string_view kickA, kickB, snareBars, clapBars, hatBars, extraBars;
  std::string_view strumA, strumB, walkA, walkB, sparkleBars;
};

constexpr std::string_view kBackbeat = "....X.......X... *3 | ....X.......X.xx";
constexpr std::string_view kClaps = "....X.......X...";

const Player kKicks = {.instrument = kKick, .level = 0.65f, .pitch = 36, .echo = 0};
const Player kSnares = {.instrument = kSnare, .level = 0.36f, .pitch = 55, .echo = 0.15f};
const Player kClappers = {.instrument = kClap, .level = 0.42f, .pitch = 89, .echo = 0.25f};
const Player kHats = {.instrument = kHat, .level = 0.28f, .pitch = 118, .pan = 0.3f, .echo = 0.04f};
const Player kOpenHats = {.instrument = kOpenHat, .level = 0.16f, .pitch = 117, .pan = 0.3f, .echo = 0.05f};
const Player kStringPlayers = {.instrument = kStringSection, .level = 0.11f, .pitch = 57, .pump = 0.7f};
const Player kBells = {.instrument = kGlockenspiel, .level = 0.13f, .pitch = 76, .pan = 0.6f, .echo = 0.4f};
const Player kPopBassist = {.instrument = kPopBass, .level = 0.38f, .pitch = 33, .echo = 0, .pump = 0.5f};

const Band kDisco = {
    .swing = 0,
    .lead = {.instrument = kLead, .level = 0.34f, .echo = 0.25f},
    .answer = {.instrument = kBrass, .level = 0.15f, .echo = 0.25f},
    .chords = {.instrument = kClavinet, .level = 0.19f, .pitch = 57, .pan = -0.5f, .echo = 0.1f},
    .carpet = kStringPlayers,
    .bass = kPopBassist,
    .sparkle = kBells,
    .kick = kKicks,
    .snare = kSnares,
    .clap = kClappers,
    .hat = kHats,
    .extra = kOpenHats,
    .kickA = "X...X...X...X...",
    .kickB = "X...X...X...X... *3 | X...X...X.X.X.X.",
    .snareBars = "................ *7 | ........x.xxXxXX",
    .clapBars = kClaps,
    .hatBars = "x.o.x.o.x.o.x.oo",
    .extraBars = "..X...X...X...X.",
    .strumA = "x.xo..x..ox.x.o.",
    .strumB = "X__.X__.x_x_X__.",
    .walkA = "1_8_1_8_1_8_5_8_",
    .walkB = "1_8_1_8_1_8_1_8a",
    .sparkleBars = "1.3.5.8.5.3.1.3."};

const Band kReggae = {
    .swing = 0.12f,
    .lead = {.instrument = kBrass, .level = 0.2f, .echo = 0.3f},
    .answer = {.instrument = kWhistle, .level = 0.3f, .echo = 0.35f},
    .chords =
        {.instrument = kGuitar, .level = 0.42f, .pitch = 57, .pan = -0.4f, .echo = 0.2f, .strum = 0.006f},
    .carpet = {.instrument = kVibraphone, .level = 0.14f, .pitch = 60, .pan = 0.5f, .echo = 0.4f},
    .bass = {.instrument = kPopBass, .level = 0.44f, .pitch = 33, .echo = 0},
    .sparkle = kBells,
    .kick = kKicks,
    .snare = {.instrument = kRim, .level = 0.4f, .pitch = 89, .pan = 0.3f, .echo = 0.3f},
    .clap = kClappers,
    .hat = kHats,
    .extra = {.instrument = kShaker, .level = 0.4f, .pitch = 113, .pan = -0.4f, .echo = 0.1f},
    .kickA = "........X.......",
    .kickB = "X...X...X...X...",
    .snareBars = "x.....x.....x... | ....x.....x.x...",
    .clapBars = "........X.......",
    .hatBars = "x.x.X.x.x.x.X.x.",
    .extraBars = "x.oox.oox.oox.oo",
    .strumA = "....X.......X...",
    .strumB = "..x.X.x...x.X.x.",
    .walkA = "1__..3_5_..1_3_.",
    .walkB = "1_1_..5_8_..5_3_",
    .sparkleBars = "..1...5...8...5."};

const Band kStreet = {
    .swing = 0.2f,
    .lead = {.instrument = kToyPiano, .level = 0.36f, .echo = 0.25f},
    .answer = {.instrument = kLead, .level = 0.26f, .echo = 0.25f},
    .chords = {.instrument = kClavinet, .level = 0.2f, .pitch = 55, .pan = -0.4f, .echo = 0.1f},
    .carpet = kStringPlayers,
    .bass = {.instrument = kSlapBass, .level = 0.42f, .pitch = 31, .echo = 0, .pump = 0.3f},
    .sparkle = kBells,
    .kick = kKicks,
    .snare = kSnares,
    .clap = kClappers,
    .hat = kHats,
    .extra = {.instrument = kCowbell, .level = 0.13f, .pitch = 77, .pan = -0.35f},
    .kickA = "X..x..x...X.x...",
    .kickB = "X..x..X.X.x...x.",
    .snareBars = "....X..o....X..o *3 | ....X..o..o.XxXx",
    .clapBars = kClaps,
    .hatBars = "xoXoxoXoxoXoxoXx",
    .extraBars = "x...x...x.x.x...",
    .strumA = "..x...x...xo..x.",
    .strumB = "X__x__X_..x.X_x.",
    .walkA = "1_..8.1..7_.5_8.",
    .walkB = "1_.8.1..1_.7_5_8",
    .sparkleBars = "1..5..8...5.3..."};

const Band kLatin = {
    .swing = 0,
    .lead = {.instrument = kMarimba, .level = 0.46f, .echo = 0.25f},
    .answer = {.instrument = kBrass, .level = 0.17f, .echo = 0.25f},
    .chords = {.instrument = kToyPiano, .level = 0.17f, .pitch = 60, .pan = -0.4f, .echo = 0.2f},
    .carpet = {.instrument = kBrass, .level = 0.09f, .pitch = 57, .pan = 0.4f, .echo = 0.3f},
    .bass = {.instrument = kUprightBass, .level = 0.5f, .pitch = 33, .echo = 0.05f},
    .sparkle = {.instrument = kFlute, .level = 0.1f, .pitch = 76, .pan = 0.5f, .echo = 0.4f},
    .kick = kKicks,
    .snare = {.instrument = kRim, .level = 0.46f, .pitch = 89, .pan = 0.4f, .echo = 0.3f},
    .clap = kClappers,
    .hat = {.instrument = kShaker, .level = 0.5f, .pitch = 113, .pan = -0.3f, .echo = 0.1f},
    .extra = {.instrument = kCowbell, .level = 0.15f, .pitch = 79, .pan = -0.3f},
    .kickA = "X.....x.X.....x.",
    .kickB = "X...X...X...X...",
    .snareBars = "x..x..x...x.x...",
    .clapBars = "............X...",
    .hatBars = "x.ooX.oox.ooX.oo",
    .extraBars = "X...x.x.X...x.xx",
    .strumA = "x.xx.xx.x.xx.xx.",
    .strumB = "X_.X_.X_.X_.X_x.",
    .walkA = "1_....5_....8_5_",
    .walkB = "1_..5_..8_..5_a.",
    .sparkleBars = "8.5.3.5.8.5.3.5."};

const Band kElectric = {
    .swing = 0,
    .lead = {.instrument = kLead, .level = 0.32f, .echo = 0.3f},
    .answer = {.instrument = kToyPiano, .level = 0.34f, .echo = 0.35f},
    .chords =
        {.instrument = kToyPiano, .level = 0.2f, .pitch = 60, .pan = -0.35f, .echo = 0.2f, .pump = 0.4f},
    .carpet = kStringPlayers,
    .bass = {.instrument = kSlapBass, .level = 0.36f, .pitch = 33, .echo = 0, .pump = 0.6f},
    .sparkle = {.instrument = kClavinet, .level = 0.09f, .pitch = 72, .pan = 0.5f, .echo = 0.3f},
    .kick = kKicks,
    .snare = kSnares,
    .clap = kClappers,
    .hat = kHats,
    .extra = kOpenHats,
    .kickA = "X...X...X...X...",
    .kickB = "X...X...X...X... *3 | X...X...XxX.XxXx",
    .snareBars = "................ *3 | ............x.xx",
    .clapBars = kClaps,
    .hatBars = "xoxoxoxoxoxoxoxo",
    .extraBars = "..X...X...X...X.",
    .strumA = "x..x..x...x..x..",
    .strumB = "X__X__X_..X__X__",
    .walkA = "..1_..1_..1_..8_",
    .walkB = "1.1.8.1.1.1.8.5.",
    .sparkleBars = "1358135813581358"};

const Band kRock = {
    .swing = 0.33f,
    .lead = {.instrument = kWhistle, .level = 0.36f, .echo = 0.25f},
    .answer = {.instrument = kBrass, .level = 0.16f, .echo = 0.25f},
    .chords = {.instrument = kGuitar, .level = 0.4f, .pitch = 52, .pan = -0.4f, .strum = 0.005f},
    .carpet = {.instrument = kUkulele, .level = 0.25f, .pitch = 64, .pan = 0.5f, .strum = 0.008f},
    .bass = {.instrument = kUprightBass, .level = 0.52f, .pitch = 33, .echo = 0.05f},
    .sparkle = kBells,
    .kick = kKicks,
    .snare = kSnares,
    .clap = kClappers,
    .hat = kHats,
    .extra = {.instrument = kShaker, .level = 0.4f, .pitch = 113, .pan = -0.4f, .echo = 0.1f},
    .kickA = "X...x...X...x...",
    .kickB = "X...X.x.X...X.x.",
    .snareBars = kBackbeat,
    .clapBars = kClaps,
    .hatBars = "X.xoX.xoX.xoX.xo",
    .extraBars = "x.oox.oox.oox.oo",
    .strumA = "x...X.x.x...X.x.",
    .strumB = "X.x.X.x.X.x.X.x.",
    .walkA = "1_3_5_3_8_5_3_5_",
    .walkB = "1_3_5_8_5_3_1_a_",
    .sparkleBars = "..5...8...5...3."};

struct StageSong {
  const Band& band;
  Melody verse, chorus;
};

// clang-format off
const StageSong kSongs[] = {
    {kDisco,
     {"Am | F | C | G", "E5 E5 D5 C5 4A4 C5 D5 | 4C5 A4 C5 4F5 E5 D5 | E5 E5 G5 E5 4C5 D5 E5", "6D5 4B4 G4 A4 -", "4D5 E5 D5 8B4"},
     {"F | G | Em7 | Am", "6A5 6C6 4A5 | 6B5 6G5 4D5 | 6G5 6B5 4G5", "4A5 4G5 4E5 4C5", "4A5 E5 G5 8A5"}},
    {kReggae,
     {"G | Em7 | C | D", "- B4 D5 B4 4G4 A4 B4 | - B4 E5 D5 4B4 4G4 | - C5 E5 C5 4G5 E5 C5", "4D5 F#5 A5 4F#5 4D5", "4D5 C5 B4 8A4"},
     {"C | G/B | Am7 | D7", "4E5 4G5 4E5 C5 - | 4D5 4G5 4D5 B4 - | 4C5 4E5 4A5 G5 -", "4F#5 4E5 4D5 C5 -", "4F#5 4A5 8D5"}},
    {kStreet,
     {"Dm7 | Dm7 | Gm7 | A7", "3D5 3F5 D5 8- | 3D5 3F5 G5 A5 F5 4D5 | 3G5 3Bb5 G5 F5 D5 4-", "3A5 3G5 F5 E5 C#5 4A4", "3A5 3G5 E5 8C#5"},
     {"Bbmaj7 | C | Am7 | Dm", "6D5 6F5 4A5 | 6G5 6E5 4C5 | 6E5 6G5 4C6", "4A5 4F5 8D5", "A5 G5 F5 E5 8D5"}},
    {kLatin,
     {"Em | Am | B7 | Em", "E5 - G5 4B5 G5 E5 - | C5 - E5 4A5 E5 C5 - | D#5 - F#5 4A5 F#5 D#5 -", "E5 - G5 4B5 4E5 -", "G5 F#5 E5 - 8E5"},
     {"C | D | G | B7", "4G5 E5 G5 4C6 4G5 | 4A5 F#5 A5 4D6 4A5 | 4B5 G5 B5 4D6 4B5", "4A5 F#5 A5 4B5 4F#5", "B5 A5 G5 F#5 8B4"}},
    {kElectric,
     {"Cm | Ab | Eb | Bb", "G5 G5 - Eb5 G5 - C6 Bb5 | Ab5 Ab5 - Eb5 Ab5 - C6 Bb5 | G5 G5 - Eb5 G5 - Bb5 G5", "F5 F5 - D5 F5 - G5 F5", "F5 G5 F5 D5 8Bb4"},
     {"Ab | Bb | Cm | Cm", "6C6 6Eb6 4C6 | 6D6 6Bb5 4F5 | 6Eb6 6C6 4G5", "4G5 4Bb5 8C6", "G5 F5 Eb5 D5 8C5"}},
    {kRock,
     {"A | A | D | E7", "A4 C#5 E5 F#5 4E5 C#5 - | A5 F#5 E5 C#5 8E5 | D5 F#5 A5 B5 4A5 F#5 -", "E5 G#5 B5 G#5 4E5 4D5", "E5 D5 C#5 D5 8B4"},
     {"D | A/C# | Bm7 | E7", "6F#5 6A5 4F#5 | 6E5 6A5 4E5 | 6D5 6F#5 4B5", "4G#5 4B5 8E5", "G#5 A5 B5 G#5 8E5"}},
    {kDisco,
     {"F | C/E | Dm | Bb", "A5 A5 G5 F5 4C5 F5 G5 | G5 G5 F5 E5 4C5 E5 G5 | F5 F5 E5 D5 4A4 D5 F5", "4F5 4D5 F5 G5 4A5", "4F5 4G5 8F5"},
     {"Gm7 | C | Am7 | Dm7", "4Bb5 A5 G5 4D5 4G5 | 4C6 Bb5 G5 4E5 4G5 | 4C6 A5 G5 4E5 4A5", "6F5 6A5 4D6", "4F5 4E5 8F5"}},
    {kStreet,
     {"D | Eb | D | Cm", "D5 Eb5 F#5 G5 4A5 G5 F#5 | G5 Bb5 4G5 Eb5 G5 4Eb5 | A5 G5 F#5 Eb5 4D5 4F#5", "4G5 Eb5 D5 8C5", "Eb5 D5 C5 Eb5 8G5"},
     {"Gm | D | Eb | D", "6G5 6Bb5 4D6 | 6A5 6F#5 4D5 | 6Bb5 6G5 4Eb5", "4F#5 4A5 8D6", "A5 G5 F#5 Eb5 8D5"}},
    {kElectric,
     {"Gm | Eb | Bb | F", "3D5 3G5 D5 3Bb5 3A5 G5 | 3Eb5 3G5 Eb5 3Bb5 3A5 G5 | 3D5 3F5 D5 3Bb5 3A5 F5", "3C5 3F5 C5 3A5 3G5 F5", "3C5 3F5 A5 8C6"},
     {"Eb | F | Gm | Dm7", "8G5 8Bb5 | 8A5 8F5 | 8Bb5 8D6", "4C6 4A5 8F5", "A5 F5 D5 C5 8D5"}},
    {kLatin,
     {"C | A7 | Dm7 | G7", "G5 - E5 G5 - E5 4G5 | G5 - E5 C#5 - E5 4A5 | F5 - D5 F5 - A5 4F5", "F5 - D5 B4 - D5 4G5", "B4 D5 F5 D5 8B4"},
     {"F | Fm6 | Em7 | A7", "6A5 6C6 4A5 | 6Ab5 6C6 4Ab5 | 6G5 6B5 4G5", "4E5 4G5 4C#6 4A5", "G5 E5 C#5 E5 8A5"}},
};
// clang-format on

// Songs point to their texts, which therefore stay.
std::string_view Keep(std::string text) {
  static std::deque<std::string> texts;
  return texts.emplace_back(std::move(text));
}

std::string_view Twice(const Melody& melody) {
  const std::string bars(melody.bars);
  return Keep(bars + " | " + std::string(melody.goesOn) + " | " + bars + " | " + std::string(melody.ends));
}

std::string_view ChordsTwice(const Melody& melody) {
  return Keep(std::string(melody.chords) + " | " + std::string(melody.chords));
}

Song Arrange(const StageSong& song, int number) {
  const Band& band = song.band;
  const std::string_view verse = Twice(song.verse), chorus = Twice(song.chorus);
  const std::vector<Part> rhythm = {{Role::Beat, &band.snare, band.snareBars},
                                    {Role::Beat, &band.hat, band.hatBars}};
  auto with = [&](std::vector<Part> parts) {
    parts.insert(parts.end(), rhythm.begin(), rhythm.end());
    return parts;
  };
  const Part lead = {Role::Tune, &band.lead, verse}, beat = {Role::Beat, &band.kick, band.kickA},
             claps = {Role::Beat, &band.clap, band.clapBars},
             extra = {Role::Beat, &band.extra, band.extraBars},
             strums = {Role::Strum, &band.chords, band.strumA}, walk = {Role::Walk, &band.bass, band.walkA},
             sparkle = {Role::Walk, &band.sparkle, band.sparkleBars};
  return {.name = Keep("stage/song_" + std::string(number < 10 ? "0" : "") + std::to_string(number)),
          .swing = band.swing,
          .sections = {
              {ChordsTwice(song.verse), with({lead, beat, claps, strums, walk})},
              {ChordsTwice(song.verse),
               with({lead, {Role::Tune, &band.answer, verse}, beat, claps, extra, strums, walk, sparkle})},
              {ChordsTwice(song.chorus), with({{Role::Tune, &band.lead, chorus},
                                               {Role::Tune, &band.answer, chorus},
                                               {Role::Beat, &band.kick, band.kickB},
                                               claps,
                                               extra,
                                               {Role::Strum, &band.chords, band.strumB},
                                               {Role::Strum, &band.carpet, "x_______x_______"},
                                               {Role::Walk, &band.bass, band.walkB}})}}};
}

}  // namespace

std::vector<Song> StageSongs() {
  std::vector<Song> songs;
  for (const StageSong& song : kSongs) songs.push_back(Arrange(song, static_cast<int>(songs.size()) + 1));
  return songs;
}

}  // namespace art
