#include <utility>

#include "content/art/sounds/Instruments.h"
#include "content/art/sounds/Repertoire.h"

// The songs of the stage. Four moves of a battle mostly last eight bars, and the dancers hold their last
// pose in the two bars after them. So each song opens with the tune that people shall remember, all eight
// bars of it, and comes home with a hit on the ninth. The verse that follows makes room and builds up again,
// and the tune returns with everybody.
//
// Players are static because the songs' parts point to them. Scores are read in lines, as music is, so they
// are laid out by hand.

namespace art {
namespace {

using enum Role;

// clang-format off
constexpr Player
    kKicks = {.instrument = kKick, .level = 0.65f, .pitch = 36, .echo = 0},
    kSnares = {.instrument = kSnare, .level = 0.42f, .pitch = 55, .echo = 0.15f},
    kClaps = {.instrument = kClap, .level = 0.95f, .pitch = 89, .echo = 0.25f},
    kHats = {.instrument = kHat, .level = 0.37f, .pitch = 118, .pan = 0.3f, .echo = 0.04f},
    kOpenHats = {.instrument = kOpenHat, .level = 0.2f, .pitch = 117, .pan = 0.3f, .echo = 0.05f},
    kShakers = {.instrument = kShaker, .level = 0.62f, .pitch = 113, .pan = -0.45f, .echo = 0.1f},
    kTambourines = {.instrument = kTambourine, .level = 0.36f, .pitch = 114, .pan = -0.45f},
    kCymbals = {.instrument = kCymbal, .level = 0.12f, .pitch = 112, .pan = 0.2f},
    kRims = {.instrument = kRim, .level = 0.6f, .pitch = 89, .pan = 0.35f, .echo = 0.3f},
    kBells = {.instrument = kCowbell, .level = 0.28f, .pitch = 78, .pan = -0.35f},
    kToms = {.instrument = kTom, .level = 0.45f, .pitch = 47, .pan = 0.3f},
    kAir = {.instrument = kRiser, .level = 0.25f, .pitch = 108, .echo = 0.3f},
    kCrowd = {.instrument = kShout, .level = 0.8f, .pitch = 69, .echo = 0.35f},
    kSingers = {.instrument = kChildren, .level = 0.21f, .pan = -0.15f, .echo = 0.4f},
    kOthers = {.instrument = kChildren, .level = 0.2f, .pan = 0.3f, .echo = 0.4f},
    kStrings = {.instrument = kStringSection, .level = 0.11f, .pitch = 57, .echo = 0.3f, .pump = 0.6f};

constexpr Part
    kFour = {Beat, &kKicks, "X...X...X...X..."},
    kHalf = {Beat, &kKicks, "X.......X......."},
    kBackbeat = {Beat, &kClaps, "....X.......X..."},
    kOffbeat = {Beat, &kOpenHats, "..X...X...X...X."},
    kTicks = {Beat, &kHats, "x.o.X.o.x.o.X.oo"},
    kShuffle = {Beat, &kHats, "X.xoX.xoX.xoX.xo"},
    kShakes = {Beat, &kShakers, "x.oox.oox.oox.oo"},
    kJingle = {Beat, &kTambourines, "x.oxx.oxx.oxx.ox"},
    kCrash = {Beat, &kCymbals, "X............... | ................ *7"},
    kFill = {Beat, &kSnares, "................ *7 | ........x.xxXxXX"},
    kTumble = {Beat, &kToms, "................ *7 | ........x.xxX.XX"},
    kBuild = {Beat, &kSnares, "................ *6 | o...o...x...x... | x.x.x.x.xxxxXXXX"},
    kRise = {Beat, &kAir, "................ *7 | X_______________"},
    kCarpet = {Strum, &kStrings, "x_______x_______"};

// Disco. Its chords fall from fifth to fifth, and the violins rush up where the tune takes a breath.
Song Disco() {
  static const Player
      lead = {.instrument = kLead, .level = 0.36f, .echo = 0.25f, .repeat = 0.2f},
      piano = {.instrument = kPiano, .level = 0.34f, .pan = 0.25f, .echo = 0.2f},
      guitar = {.instrument = kClavinet, .level = 0.2f, .pitch = 57, .pan = -0.55f, .echo = 0.1f},
      violins = {.instrument = kStringSection, .level = 0.16f, .pan = 0.2f, .echo = 0.4f},
      brass = {.instrument = kBrass, .level = 0.15f, .pitch = 60, .pan = 0.4f, .echo = 0.25f},
      bass = {.instrument = kPopBass, .level = 0.38f, .pitch = 33, .echo = 0, .pump = 0.4f};
  constexpr std::string_view
      chords = "Am7 | Dm7 | G7 | Cmaj7 | Fmaj7 | Dm7 | E7 | E7",
      hook = "3E5 3E5 E5 D5 C5 4A4 | 3F5 3F5 F5 E5 D5 4A4 | 3D5 3D5 D5 C5 B4 4G4 | 4E5 4G5 8- |"
             "3A5 3A5 A5 G5 F5 4C5 | 3F5 3F5 F5 E5 D5 4A4 | 4B4 4E5 4G#5 4E5 | 8G#5 4F#5 4G#5",
      verse = "16- | - E5 E5 D5 C5 D5 4E5 | - F5 F5 E5 C5 4A4 - | - D5 D5 E5 D5 4B4 - |"
             "- C5 C5 D5 E5 D5 4E5 | 4G5 4E5 8- | 4F5 4A5 4G5 4B5 | 8B5 4G#5 4-",
      rush = "16- *3 | 8- 1G5 1A5 1B5 1C6 1D6 1E6 1F6 1G6 | 16- *3 | 8- 1E5 1F#5 1G#5 1A5 1B5 1C6 1D6 1E6",
      soar = "8G5 8A5 | 8F5 8A5 | 8F5 8G5 | 4E5 4G5 1G5 1A5 1B5 1C6 1D6 1E6 1F6 1G6 |"
             "8C6 8A5 | 8A5 8F5 | 8G#5 8E5 | 8D5 1E5 1F#5 1G#5 1A5 1B5 1C6 1D6 1E6";
  const Part octaves = {Walk, &bass, "1_8_1_8_1_8_1_8a"}, scratch = {Strum, &guitar, "x.xo..x..ox.x.o."},
             snare = {Beat, &kSnares, "....X.......X... *7 | ....X...x.xxXxXX"};
  return {.name = "stage/song_01", .sections = {
      {chords,
       {{Tune, &lead, hook}, {Tune, &violins, rush}, octaves, scratch,
        kFour, snare, kBackbeat, kOffbeat, kTicks, kCrash}},
      {"Am | Am | F | G | Am | Em7 | F G | E7",
       {{Tune, &lead, "4A5 12- | 16- *7"}, {Tune, &piano, verse},
        {Strum, &brass, "X............... | ............x.x. | ................ | ............x.x."},
        {Walk, &bass, "1__1..8_..1_5_8_"}, scratch,
        {Beat, &kKicks, "X...X...X...X... *7 | X...X...X......."}, kBackbeat, kTicks, kCrash, kBuild, kRise}},
      {chords,
       {{Tune, &lead, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook}, {Tune, &violins, soar},
        {Strum, &brass, "..........X.X_.."}, kCarpet, octaves, scratch,
        kFour, snare, kBackbeat, kOffbeat, kTicks, kJingle, kCrash}}}};
}

// Reggae in the sun. The guitar has the second and fourth beat to itself, the organ all that lies between.
Song Reggae() {
  static const Player
      horns = {.instrument = kBrass, .level = 0.38f, .echo = 0.3f, .repeat = 0.25f},
      whistle = {.instrument = kWhistle, .level = 0.26f, .pan = 0.15f, .echo = 0.35f, .repeat = 0.3f},
      guitar = {.instrument = kGuitar, .level = 0.24f, .pitch = 57, .pan = -0.5f, .strum = 0.006f},
      organ = {.instrument = kOrgan, .level = 0.09f, .pitch = 57, .pan = 0.5f},
      bass = {.instrument = kPopBass, .level = 0.44f, .pitch = 31, .echo = 0};
  constexpr std::string_view
      chords = "G | Bm7 | C | D | G | Bm7 | Am7 | D7",
      hook = "- B4 4D5 4D5 4B4 | - B4 4D5 4F#5 4D5 | - C5 4E5 E5 D5 4C5 | 4D5 4A4 8- |"
             "- B4 4D5 4D5 4G5 | - G5 4F#5 4D5 4B4 | - C5 4E5 4G5 4E5 | 4F#5 4A5 4F#5 4D5",
      verse = "16- | 6E5 D5 4C5 4E5 | 6D5 B4 8G4 | 6E5 D5 4C5 4E5 |"
             "6G5 F#5 4E5 4G5 | 6F#5 D5 8B4 | 4C5 4E5 4A5 4G5 | 8F#5 4A5 4-";
  const Part reply = {Tune, &whistle, "16- *3 | 8- D5 F#5 4A5 | 16- *4"},
             bubble = {Strum, &organ, "..x..ox...x..ox."}, skank = {Strum, &guitar, "....X.......X..."},
             roots = {Walk, &bass, "1__..3_5_..1_3_."},
             drop = {Beat, &kRims, "........X....... | ........X.....x."},
             steps = {Beat, &kKicks, "x...X...x...X..."};
  return {.name = "stage/song_02", .swing = 0.14f, .sections = {
      {chords,
       {{Tune, &horns, hook}, reply, skank, bubble, roots, drop, steps, kTicks, kShakes, kCrash, kTumble}},
      {"G | C | G | C | Em7 | Bm7 | Am7 | D7",
       {{Tune, &horns, "8G5 8- | 16- *7"}, {Tune, &whistle, verse}, skank, bubble,
        {Walk, &bass, "1_1_..5_8_..5_3_"}, drop, {Beat, &kKicks, "........X......."}, kShakes, kCrash,
        kFill}},
      {chords,
       {{Tune, &horns, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook}, reply,
        {Strum, &guitar, "..x.X.x...x.X.x."}, bubble, roots, drop, steps, kBackbeat, kTicks, kShakes, kCrash,
        kTumble}}}};
}

// Funk for a street corner: a drum break, a bass that slaps, and horns that answer.
Song Street() {
  static const Player
      lead = {.instrument = kLead, .level = 0.34f},
      toy = {.instrument = kToyPiano, .level = 0.28f, .pan = 0.25f, .repeat = 0.3f},
      clavinet = {.instrument = kClavinet, .level = 0.2f, .pitch = 55, .pan = -0.5f, .echo = 0.1f},
      brass = {.instrument = kBrass, .level = 0.2f, .pitch = 62, .pan = 0.4f, .echo = 0.25f},
      bass = {.instrument = kSlapBass, .level = 0.42f, .pitch = 31, .echo = 0, .pump = 0.2f};
  constexpr std::string_view
      chords = "Dm7 | G7 | Dm7 | G7 | Bbmaj7 | C | Dm7 | A7",
      hook = "D5 D5 - F5 1G5 1F5 D5 C5 D5 | 4- 3D5 3F5 G5 4- |"
             "D5 D5 - F5 1G5 1F5 D5 C5 D5 | 3A5 3G5 F5 G5 6- |"
             "D5 D5 - F5 1G5 1F5 D5 C5 D5 | E5 E5 - G5 1A5 1G5 E5 D5 E5 | F5 F5 - A5 1C6 1A5 G5 F5 G5 |"
             "3A5 3G5 E5 4C#5 4-",
      verse = "16- | 8- D5 F5 4G5 | 3Bb5 3A5 G5 F5 D5 4- | 8- D5 F5 4G5 |"
             "3A5 3G5 F5 D5 C5 4- | 8- A4 C5 4D5 | 3F5 3D5 Bb4 4D5 4F5 | 4A5 4G5 4E5 4-";
  const Part drums = {Beat, &kKicks, "X.X.......X..x.. | X.X...x...X....."},
             snare = {Beat, &kSnares, "....X..o.o..X..o"}, ticks = {Beat, &kHats, "X.x.X.x.X.x.X.xo"},
             stabs = {Strum, &brass, "................ | ............x.X."},
             hey = {Beat, &kCrowd, "................ *3 | ............X..."},
             scratch = {Strum, &clavinet, "..x...x...xo..x."}, slap = {Walk, &bass, "1_.8.1..1_.7_5_8"};
  return {.name = "stage/song_03", .swing = 0.18f, .sections = {
      {chords,
       {{Tune, &lead, hook}, stabs, hey, scratch, slap, drums, snare, ticks, kCrash}},
      {"Dm7 | Dm7 | Gm7 | Gm7 | Dm7 | Dm7 | Bbmaj7 | A7",
       {{Tune, &lead, "4D5 12- | 16- *7"}, {Tune, &toy, verse},
        {Strum, &brass, "X............... | ................ *7"},
        {Walk, &bass, "1_..8.1..7_.5_8."}, drums, ticks, {Beat, &kBells, "x...x...x.x.x..."}, kBackbeat,
        kCrash, kBuild}},
      {chords,
       {{Tune, &lead, hook}, {Tune, &toy, hook}, stabs, hey, kCarpet, scratch, slap, drums, snare, ticks,
        kBackbeat, kJingle, kCrash}}}};
}

// A cha-cha-cha that says so itself: three short notes end every second bar.
Song ChaChaCha() {
  static const Player
      flute = {.instrument = kFlute, .level = 0.27f, .pan = -0.1f, .echo = 0.3f},
      marimba = {.instrument = kMarimba, .level = 0.4f, .pan = 0.2f, .echo = 0.25f},
      trumpets = {.instrument = kBrass, .level = 0.3f, .pitch = 62, .pan = 0.35f, .echo = 0.25f},
      piano = {.instrument = kPiano, .level = 0.32f, .pitch = 64, .pan = -0.45f, .echo = 0.15f},
      bass = {.instrument = kUprightBass, .level = 0.5f, .pitch = 33, .echo = 0.05f},
      high = {.instrument = kConga, .level = 0.5f, .pitch = 62, .pan = 0.4f, .echo = 0.15f},
      low = {.instrument = kConga, .level = 0.55f, .pitch = 53, .pan = 0.3f, .echo = 0.15f};
  constexpr std::string_view
      chords = "Em | Em | Am | Am | B7 | Em | Am Em | B7",
      hook = "4B4 4E5 4G5 4F#5 | 4E5 4- B5 B5 4B5 | 4C5 4E5 4A5 4G5 | 4E5 4- A5 A5 4A5 |"
             "4D#5 4F#5 4A5 4F#5 | 4G5 4- B5 B5 4B5 | 4C6 4A5 4G5 4E5 | 4F#5 4- B4 B4 4B4",
      verse = "16- | - C#5 E5 C#5 4E5 4G5 | - B4 E5 B4 4E5 4G5 | - C#5 E5 G5 8E5 |"
             "- E5 G5 E5 4G5 4C6 | - F#5 A5 F#5 4A5 4D6 | 4C6 4A5 4G5 4E5 | 4D#5 4F#5 4B5 4-";
  const Part three = {Strum, &trumpets, "................ | ........X.X.X..."},
             montuno = {Walk, &piano, "8.53.8.5.35.8.5."}, walk = {Walk, &bass, "1___..5_8___5_a_"},
             slaps = {Beat, &high, "x.o.X.o.x.o....."}, tones = {Beat, &low, "............X.X."},
             scrape = {Beat, &kShakers, "X...x.x.X...x.x."}, bell = {Beat, &kBells, "X...X...X...X..."},
             clave = {Beat, &kRims, "x.....x.....x... | ....x...x......."};
  return {.name = "stage/song_04", .sections = {
      {chords,
       {{Tune, &flute, hook}, three, montuno, walk, slaps, tones, scrape, bell, clave, kHalf, kTicks, kCrash,
        kTumble}},
      {"Em | A7 | Em | A7 | C | D | Am7 | B7",
       {{Tune, &flute, "8E5 8- | 16- *7"}, {Tune, &marimba, verse}, montuno, walk, slaps, tones, scrape,
        kHalf, kTicks, kCrash, kTumble}},
      {chords,
       {{Tune, &flute, hook}, {Tune, &marimba, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook},
        three, montuno, walk, slaps, tones, scrape, bell, clave, kFour, kBackbeat, kTicks, kCrash,
        kTumble}}}};
}

// Electric dance music: a tune in threes against the beat, and a verse that holds its breath before the drop.
Song Electric() {
  static const Player
      lead = {.instrument = kSuperSaw, .level = 0.27f, .echo = 0.3f, .repeat = 0.2f},
      chorus = {.instrument = kSuperSaw, .level = 0.15f, .pitch = 55, .echo = 0.25f, .pump = 0.75f},
      sparks = {.instrument = kSparks, .level = 0.42f, .pan = 0.2f, .echo = 0.3f, .repeat = 0.4f},
      bass = {.instrument = kSlapBass, .level = 0.4f, .pitch = 33, .echo = 0, .pump = 0.5f};
  constexpr std::string_view
      chords = "Cm | Ab | Eb | Bb | Cm | Ab | Eb | G7",
      hook = "3G5 3G5 G5 3Eb5 3F5 G5 | 3Ab5 3Ab5 Ab5 3Eb5 3F5 Ab5 | 3G5 3G5 G5 3Bb5 3Ab5 G5 |"
             "3F5 3F5 F5 3D5 3Eb5 F5 | 3G5 3G5 G5 3Eb5 3F5 G5 | 3Ab5 3Ab5 Ab5 3C6 3Bb5 Ab5 |"
             "3Bb5 3Bb5 Bb5 3G5 3F5 Eb5 | 4D5 4F5 4G5 4B5",
      verse = "16- | 4- 4G4 4C5 4Eb5 | 8Eb5 8C5 | 4- 4Ab4 4C5 4Eb5 |"
             "8G5 8Eb5 | 4- 4Bb4 4Eb5 4G5 | 8F5 8D5 | 4D5 4G5 4B5 4-";
  const Part threes = {Strum, &chorus, "X__X__X_X__X__X_"},
             snare = {Beat, &kSnares, "....X.......X... *7 | ....X...x.xxXxXX"};
  return {.name = "stage/song_05", .sections = {
      {chords,
       {{Tune, &lead, hook}, threes, {Walk, &bass, "..1_..1_..1_..8_"}, kFour, snare, kBackbeat, kOffbeat,
        kCrash}},
      {"Cm | Cm | Ab | Ab | Eb | Eb | Bb | G7",
       {{Tune, &lead, "4C6 12- | 16- *7"}, {Tune, &sparks, verse}, {Strum, &chorus, "X_______X_______"},
        {Walk, &bass, "1_______........"},
        {Beat, &kKicks, "X.......X....... *4 | X...X...X...X... *3 | X..............."},
        kBackbeat, kTicks, kCrash, kBuild, kRise}},
      {chords,
       {{Tune, &lead, hook}, threes, {Walk, &sparks, "1358135813581358"}, kCarpet,
        {Walk, &bass, "1.1.8.1.1.1.8.5."}, kFour, snare, kBackbeat, kOffbeat, kTicks, kCrash}}}};
}

// Rock and roll on eight bars of blues. In the verse the band stops and lets the guitar tell.
Song RockAndRoll() {
  static const Player
      saxophone = {.instrument = kSaxophone, .level = 0.35f},
      solo = {.instrument = kGuitar, .level = 0.36f, .pan = -0.2f, .echo = 0.25f, .drive = 5},
      guitar = {.instrument = kGuitar, .level = 0.2f, .pitch = 52, .pan = -0.5f, .drive = 2.5f},
      piano = {.instrument = kPiano, .level = 0.22f, .pitch = 64, .pan = 0.45f, .echo = 0.15f},
      bass = {.instrument = kUprightBass, .level = 0.52f, .pitch = 33, .echo = 0.05f};
  constexpr std::string_view
      chords = "A | A | D7 | A | E7 | D7 | A | E7",
      hook = "4E5 C#5 E5 F#5 E5 4- | 4E5 C#5 E5 4A5 4- | 4F#5 D5 F#5 A5 F#5 4- | 4E5 C#5 E5 4A4 4- |"
             "4G#5 4G#5 B5 G#5 4E5 | 4F#5 4F#5 A5 F#5 4D5 | E5 F#5 E5 C#5 4A4 4- | 4B4 4D5 4G#5 4B5",
      verse = "16- | - E5 E5 E5 F#5 E5 4C#5 | - F#5 F#5 F#5 A5 F#5 4D5 | 4- A5 F#5 A5 F#5 4D5 |"
             "- E5 E5 E5 F#5 E5 4C#5 | - F#5 F#5 F#5 A5 F#5 4C#5 | 4D5 4F#5 4B5 4A5 | 4G#5 4G#5 4B5 4-";
  const Part boogie = {Walk, &bass, "1_3_5_6_8_6_5_3_"}, strums = {Strum, &guitar, "x...X.x.x...X.x."},
             kick = {Beat, &kKicks, "X...x...X.x.x..."}, snare = {Beat, &kSnares, "....X.......X.o."},
             ride = {Beat, &kHats, "X...X.x.X...X.x."},
             roll = {Beat, &kToms, "................ *7 | ........x.x.X.X."};
  return {.name = "stage/song_06", .shuffle = 0.66f, .sections = {
      {chords,
       {{Tune, &saxophone, hook}, boogie, strums, kick, snare, kBackbeat, ride, kCrash, roll}},
      {"A | A | D7 | D7 | A | F#m | Bm7 | E7",
       {{Tune, &saxophone, "4A5 12- | 16- *7"}, {Tune, &solo, verse},
        {Strum, &piano, "X............... *4 | x.x.x.x.x.x.x.x. *4"},
        {Strum, &guitar, "X_______........ *4 | x...X.x.x...X.x. *4"},
        {Walk, &bass, "1_______........ *4 | 1_3_5_6_8_6_5_3_ *4"},
        {Beat, &kKicks, "X...o...x...o... *4 | X...x...X.x.x... *4"}, kBackbeat, ride, kCrash, roll}},
      {chords,
       {{Tune, &saxophone, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook}, boogie, strums,
        {Strum, &piano, "x.x.x.x.x.x.x.x."}, kick, snare, kBackbeat, ride,
        {Beat, &kTambourines, "..X...X...X...X."}, kCrash, roll}}}};
}

// Pop as bright as a star, with claps for everybody and a tune that climbs by a step in each bar.
Song Star() {
  static const Player
      lead = {.instrument = kToyPiano, .level = 0.37f, .echo = 0.25f},
      whistle = {.instrument = kWhistle, .level = 0.18f, .echo = 0.3f},
      bells = {.instrument = kGlockenspiel, .level = 0.14f, .pitch = 76, .pan = 0.6f, .echo = 0.4f},
      piano = {.instrument = kPiano, .level = 0.22f, .pitch = 57, .pan = 0.35f, .echo = 0.15f},
      ukulele = {.instrument = kUkulele, .level = 0.4f, .pitch = 60, .pan = -0.55f, .strum = 0.008f},
      bass = {.instrument = kPopBass, .level = 0.38f, .pitch = 33, .echo = 0, .pump = 0.4f};
  constexpr std::string_view
      chords = "Bb | C | Am7 | Dm7 | Bb | C | Gm7 | C7",
      hook = "4D5 4F5 F5 G5 4F5 | 4E5 4G5 G5 A5 4G5 | 6C6 A5 8G5 | F5 G5 4A5 8- |"
             "4D5 4F5 F5 G5 4F5 | 4E5 4G5 G5 A5 4C6 | 4Bb5 A5 G5 4D5 4G5 | 4G5 G5 A5 4G5 4E5",
      verse = "16- | 3G5 3G5 E5 8C5 | 3F5 3F5 D5 8A4 | 3D5 3F5 D5 4Bb4 4D5 |"
             "3A5 3A5 F5 8C5 | 3G5 3G5 E5 8C5 | 4D5 4F5 4G5 4Bb5 | 8C6 4G5 4-";
  const Part push = {Strum, &piano, "X__X__X_..X_X___"}, strums = {Strum, &ukulele, "X.xox.xoX.xox.xo"},
             steady = {Walk, &bass, "1__1..1_1_..5_n_"}, kick = {Beat, &kKicks, "X...X...X...X.x."},
             claps = {Beat, &kClaps, "....X.......X... *3 | ....X.......X.XX"};
  return {.name = "stage/song_07", .sections = {
      {chords,
       {{Tune, &lead, hook}, {Tune, &whistle, hook}, push, steady, kick, claps, kShakes, kOffbeat, kCrash}},
      {"F | C/E | Dm | Bb | F | C/E | Gm7 | C7",
       {{Tune, &lead, "8F5 8- | 16- *7"}, {Tune, &whistle, verse}, strums, {Walk, &bells, "..1...5...8...5."},
        {Walk, &bass, "1_______5_______"}, kHalf, claps, kShakes, kCrash, kBuild, kRise}},
      {chords,
       {{Tune, &lead, hook}, {Tune, &whistle, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook}, push,
        strums, kCarpet, {Walk, &bells, "1.3.5.8.5.3.1.3."}, steady, kick, claps, kShakes, kOffbeat, kCrash,
        kFill}}}};
}

// A village feast with a wall of speakers: barrel drums, one wire to play on, and a scale with a wide step.
Song Feast() {
  static const Player
      wire = {.instrument = kTwang, .level = 1},
      lead = {.instrument = kLead, .level = 0.36f, .echo = 0.25f},
      flute = {.instrument = kFlute, .level = 0.24f, .pan = 0.2f, .echo = 0.4f, .repeat = 0.3f},
      drone = {.instrument = kStringSection, .level = 0.09f, .pitch = 50, .echo = 0.3f, .pump = 0.5f},
      bass = {.instrument = kSlapBass, .level = 0.42f, .pitch = 31, .echo = 0, .pump = 0.3f},
      skin = {.instrument = kConga, .level = 0.55f, .pitch = 67, .pan = 0.3f, .echo = 0.15f},
      barrel = {.instrument = kTom, .level = 0.5f, .pitch = 43, .pan = -0.2f, .echo = 0.1f};
  constexpr std::string_view
      chords = "D | D | D | Eb D | Gm | D | Eb Cm | D",
      hook = "D5 F#5 G5 F#5 4A5 G5 F#5 | G5 F#5 Eb5 F#5 4D5 4- |"
             "D5 F#5 G5 F#5 4A5 G5 F#5 | G5 Bb5 4G5 6F#5 - |"
             "Bb5 A5 G5 A5 4Bb5 A5 G5 | A5 G5 F#5 G5 4A5 4- | G5 Bb5 4G5 Eb5 G5 4Eb5 | F#5 Eb5 4D5 8-",
      verse = "16- | 4- 4D5 F#5 G5 4A5 | 6Bb5 A5 8G5 | G5 A5 4F#5 8D5 |"
             "4- 4D5 F#5 G5 4A5 | 6C6 Bb5 8G5 | 4Bb5 4G5 4Eb5 4G5 | 8F#5 4A5 4-";
  const Part hands = {Beat, &skin, "x..ox.x.x.xox.x."}, drum = {Beat, &barrel, "X.x.......x.X..."},
             jumps = {Walk, &bass, "1_.1..8_..1_5_8_"}, hum = {Strum, &drone, "x_______x_______"},
             hey = {Beat, &kCrowd, "................ *3 | ............X... | ................ *3 |"
                                  "........X...X..."};
  return {.name = "stage/song_08", .swing = 0.25f, .sections = {
      {chords,
       {{Tune, &wire, hook}, {Tune, &lead, hook}, hey, jumps, hands, drum, kFour, kBackbeat, kShuffle,
        kCrash}},
      {"D | D | Gm | D | D | Cm | Eb | D",
       {{Tune, &wire, "4D5 12- | 16- *7"}, {Tune, &flute, verse}, hum, {Walk, &bass, "1_______....5_8_"},
        hands, drum, kHalf, kShuffle, kCrash, kBuild, kRise}},
      {chords,
       {{Tune, &wire, hook}, {Tune, &lead, hook}, {Tune, &flute, hook}, hey, hum, jumps, hands, drum, kFour,
        kBackbeat, kShuffle, kJingle, kCrash}}}};
}

// Synthesiser pop that glitters: a slow tune high above quick notes.
Song Glitter() {
  static const Player
      lead = {.instrument = kSuperSaw, .level = 0.29f, .echo = 0.35f, .repeat = 0.25f},
      vibraphone = {.instrument = kVibraphone, .level = 0.22f, .echo = 0.4f, .repeat = 0.3f},
      sparks = {.instrument = kSparks, .level = 0.24f, .pitch = 67, .pan = -0.3f, .repeat = 0.35f},
      organ = {.instrument = kOrgan, .level = 0.07f, .pitch = 58, .pan = 0.35f, .echo = 0.3f, .pump = 0.5f},
      bass = {.instrument = kPopBass, .level = 0.38f, .pitch = 31, .echo = 0, .pump = 0.4f},
      snares = {.instrument = kSnare, .level = 0.44f, .pitch = 53, .echo = 0.5f};
  constexpr std::string_view
      chords = "Eb | F | Gm | Bb | Eb | F | Bb | D7",
      hook = "6G5 6Bb5 4G5 | 6A5 6C6 4A5 | 8Bb5 4D6 4Bb5 | 8F5 8- |"
             "6G5 6Bb5 4G5 | 6A5 6C6 4A5 | 4D6 4C6 4Bb5 4F5 | 8A5 8F#5",
      verse = "16- | D5 D5 G5 G5 F5 F5 4D5 | Eb5 Eb5 G5 G5 F5 F5 4Eb5 | 8- Bb4 Eb5 4G5 |"
             "F5 F5 Bb5 Bb5 A5 A5 4F5 | F5 F5 A5 A5 G5 G5 4F5 | 4Eb5 4G5 4Bb5 4G5 | 4F#5 4A5 4D6 4-";
  const Part rush = {Walk, &sparks, "1358538513585385"}, eighths = {Walk, &bass, "1.1.1.1.1.1.1.8."},
             pad = {Strum, &organ, "x_______x_______"}, kick = {Beat, &kKicks, "X...X..xX...X..."},
             snare = {Beat, &snares, "....X.......X..."},
             toms = {Beat, &kToms, "................ *3 | ..........X.X.X."};
  return {.name = "stage/song_09", .sections = {
      {chords,
       {{Tune, &lead, hook}, {Tune, &vibraphone, hook}, rush, pad, eighths, kick, snare, toms, kTicks,
        kCrash}},
      {"Gm | Gm | Eb | Eb | Bb | F | Cm7 | D7",
       {{Tune, &lead, "8G5 8- | 16- *7"}, {Tune, &vibraphone, verse}, pad, {Walk, &bass, "1___..1_1___..5_"},
        {Beat, &kKicks, "X.......X.X....."}, kBackbeat, kTicks, kCrash, kBuild, kRise}},
      {chords,
       {{Tune, &lead, hook}, {Tune, &vibraphone, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook},
        rush, pad, kCarpet, eighths, kick, snare, toms, kTicks, kOffbeat, kCrash}}}};
}

// Carnival on an island: steel drums, and an accent wherever nobody expects one.
Song Carnival() {
  static const Player
      pans = {.instrument = kSteelDrum, .level = 0.42f, .echo = 0.25f},
      second = {.instrument = kSteelDrum, .level = 0.2f, .pitch = 64, .pan = 0.45f, .echo = 0.25f},
      whistle = {.instrument = kWhistle, .level = 0.3f, .pan = -0.1f, .echo = 0.3f},
      ukulele = {.instrument = kUkulele, .level = 0.38f, .pitch = 60, .pan = -0.55f, .strum = 0.007f},
      brass = {.instrument = kBrass, .level = 0.17f, .pitch = 60, .pan = 0.3f, .echo = 0.25f},
      bass = {.instrument = kPopBass, .level = 0.42f, .pitch = 33, .echo = 0, .pump = 0.2f};
  constexpr std::string_view
      chords = "C | F | G7 | C | C | F | Dm7 | G7",
      hook = "3G5 3E5 G5 4A5 4G5 | 3A5 3F5 A5 4C6 4A5 | 3G5 3F5 D5 4B4 4D5 | 3E5 3G5 E5 8C5 |"
             "3G5 3E5 G5 4A5 4G5 | 3A5 3F5 A5 4C6 4A5 | 3F5 3A5 F5 4C6 4A5 | 4G5 4F5 4D5 4B4",
      verse = "16- | - E5 E5 C5 4A4 4C5 | - F5 F5 D5 4A4 4D5 | - G5 F5 D5 8B4 |"
             "- G5 G5 E5 4C5 4E5 | - A5 A5 E5 4C5 4E5 | 4F5 4A5 4C6 4A5 | 4G5 4B5 4D6 4-";
  const Part strums = {Strum, &ukulele, "x.oX.oX.x.oX.oX."}, rolls = {Strum, &second, "...x..x....x..x."},
             jumps = {Walk, &bass, "1__5__8_1__5__3_"}, snare = {Beat, &kSnares, "...x..X....x..X."},
             iron = {Beat, &kBells, "x.xxx.xxx.xxx.xx"};
  return {.name = "stage/song_10", .sections = {
      {chords,
       {{Tune, &pans, hook}, strums, jumps, kFour, snare, iron, kShakes, kCrash, kTumble}},
      {"C | Am | Dm | G7 | C | Am | F | G7",
       {{Tune, &pans, "8C5 8- | 16- *7"}, {Tune, &whistle, verse}, rolls, jumps, kFour,
        {Beat, &kClaps, "...x..x....x..x."}, kShakes, kTicks, kCrash, kFill}},
      {chords,
       {{Tune, &pans, hook}, {Tune, &kSingers, hook}, {Second, &kOthers, hook},
        {Strum, &brass, "X__X__X_........ | ..........x.X_.."}, strums, rolls, jumps, kFour, snare, kBackbeat,
        iron, kShakes, kCrash, kTumble}}}};
}
// clang-format on

}  // namespace

std::vector<Song> StageSongs() {
  std::vector<Song> songs = {Disco(),       Reggae(), Street(), ChaChaCha(), Electric(),
                             RockAndRoll(), Star(),   Feast(),  Glitter(),   Carnival()};
  // Battles play ten or twelve bars, so the first ones belong to the whole band and its singers. These are
  // louder than the rest, and cheers and steps have to be heard above them.
  for (Song& song : songs) {
    std::swap(song.sections.front(), song.sections.back());
    song.loudness = -18;
  }
  return songs;
}

}  // namespace art
