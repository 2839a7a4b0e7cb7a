#include <string>

#include "content/art/sounds/Instruments.h"
#include "content/art/sounds/Repertoire.h"

// Every song has the form A A B C A, each part eight bars long with a fill in the last. These play for
// minutes on end, so the tune rests for two of them. The players and the texts of a song are static because
// its parts point to them.

namespace art {
namespace {

constexpr std::string_view kFirstBar = "X............... | ................ *7";

// Bright pop in C. The verse circles the chords' upper notes, the middle climbs with the bass.
Song MapSong() {
  static const Player
      whistle = {.instrument = kWhistle, .level = 0.34f, .echo = 0.3f},
      toyPiano = {.instrument = kToyPiano, .level = 0.3f, .echo = 0.25f},
      bells = {.instrument = kGlockenspiel, .level = 0.15f, .pitch = 76, .pan = 0.6f, .echo = 0.4f},
      ukulele = {.instrument = kUkulele, .level = 0.33f, .pitch = 60, .pan = -0.5f, .strum = 0.009f},
      strings = {.instrument = kStringSection, .level = 0.11f, .pitch = 55, .pump = 0.7f},
      bass = {.instrument = kPopBass, .level = 0.36f, .pitch = 33, .echo = 0, .pump = 0.5f},
      kick = {.instrument = kKick, .level = 0.65f, .pitch = 36, .echo = 0},
      clap = {.instrument = kClap, .level = 0.9f, .pitch = 89, .echo = 0.3f},
      hat = {.instrument = kHat, .level = 0.32f, .pitch = 118, .pan = 0.3f, .echo = 0.05f},
      shaker = {.instrument = kShaker, .level = 0.62f, .pitch = 113, .pan = -0.4f, .echo = 0.1f},
      tambourine = {.instrument = kTambourine, .level = 0.33f, .pitch = 114, .pan = -0.4f},
      cymbal = {.instrument = kCymbal, .level = 0.09f, .pitch = 112, .pan = 0.3f},
      highTom = {.instrument = kTom, .level = 0.4f, .pitch = 52, .pan = -0.3f},
      lowTom = {.instrument = kTom, .level = 0.45f, .pitch = 45, .pan = 0.3f};

  static const std::string hook =
      "G5 E5 G5 4A5 G5 E5 - | D5 D5 E5 4D5 B4 4- | C5 D5 E5 4G5 E5 4D5 | C5 C5 A4 6C5 4- |"
      "G5 E5 G5 4A5 G5 E5 - | D5 D5 E5 4G5 E5 4B4 |";
  static const std::string question = hook + "A5 A5 G5 4F5 E5 D5 - | 4C5 4D5 6B4 -";
  static const std::string answer = hook + "F5 F5 E5 4D5 B4 4D5 | 8C5 8-";
  const Part asking = {Role::Tune, &whistle, question};
  const Part answering = {Role::Tune, &toyPiano, answer};
  const Part together = {Role::Tune, &whistle, answer};
  const Part climbing = {Role::Tune, &whistle,
                         "6A5 G5 4A5 4C6 | 6B5 A5 4G5 4- | 6G5 E5 4G5 4B5 | 6A5 G5 4E5 4- |"
                         "D5 F5 4A5 G5 F5 4- | E5 G5 4B5 A5 G5 4- | F5 A5 4C6 A5 C6 4- | D6 D6 D6 4B5 G5 4-"};

  const Part skipping = {Role::Tune, &toyPiano,
                         "E5 E5 4C5 E5 E5 4A5 | 6A5 G5 8F5 | E5 E5 4C5 E5 E5 4G5 | 6G5 F5 8D5 |"
                         "E5 E5 4C5 E5 E5 4A5 | 6A5 B5 8C6 | 4C6 4A5 4F5 4D5 | 8C5 4D5 4B4"};

  const Part four = {Role::Beat, &kick, "X...X...X...X... *7 | X...X...X......."};
  const Part heart = {Role::Beat, &kick, "X.......X....... *4 | X...X...X...X... *3 | X...X...X......."};
  const Part claps = {Role::Beat, &clap, "....X.......X... *7 | ....X.......X.xx"};
  const Part ticks = {Role::Beat, &hat, "..X...X...X...X."};
  const Part shakes = {Role::Beat, &shaker, "x.oox.oox.oox.oo"};
  const Part jingle = {Role::Beat, &tambourine, "x.oxX.oxx.oxX.ox"};
  const Part crash = {Role::Beat, &cymbal, kFirstBar};
  const Part high = {Role::Beat, &highTom, "................ *7 | ........x.xx...."};
  const Part low = {Role::Beat, &lowTom, "................ *7 | ............x.x."};
  const Part strums = {Role::Strum, &ukulele, "X___x_o_..o_x_o_"};
  const Part carpet = {Role::Strum, &strings, "x_______x_______"};
  const Part steady = {Role::Walk, &bass, "1__...1_1_..5_8_"};
  const Part slow = {Role::Walk, &bass, "1_______5_____8_"};
  const Part octaves = {Role::Walk, &bass, "1_8_1_8_1_8_1_8_"};
  const Part sparkle = {Role::Walk, &bells, "..1...5...8...5."};
  const Part ripple = {Role::Walk, &bells, "1.3.5.8.5.3.1.3."};

  return {.name = "bgm/groove_rivals_2_map_music",
          .sections = {{"C | G/B | Am | F | C | Em7 | F | Gsus G",
                        {asking, four, claps, ticks, shakes, crash, strums, steady}},
                       {"C | G/B | Am | F | C | Em7 | Dm7 G | C",
                        {answering, four, claps, ticks, shakes, high, low, strums, steady, sparkle}},
                       {"F | G | Em7 | Am7 | Dm7 | Em7 | F | G",
                        {climbing, four, claps, ticks, shakes, jingle, crash, high, low, strums, carpet,
                         octaves, ripple}},
                       {"Am | F | C | G | Am | F | Dm7 | Gsus G",
                        {skipping, heart, claps, shakes, crash, high, low, carpet, slow, sparkle}},
                       {"C | G/B | Am | F | C | Em7 | Dm7 G | C G",
                        {together, answering, four, claps, ticks, shakes, jingle, crash, high, low, strums,
                         carpet, steady, sparkle}}}};
}

// A bossa nova in F for quiet hours. The middle sinks step by step from the fourth's minor chord.
Song DressingSong() {
  static const Player
      flute = {.instrument = kFlute, .level = 0.24f, .echo = 0.35f},
      vibraphone = {.instrument = kVibraphone, .level = 0.27f, .pan = 0.2f, .echo = 0.4f},
      shimmer = {.instrument = kVibraphone, .level = 0.08f, .pitch = 65, .pan = 0.6f, .echo = 0.5f},
      guitar = {.instrument = kGuitar, .level = 0.36f, .pitch = 52, .pan = -0.45f, .strum = 0.006f},
      strings = {.instrument = kStringSection, .level = 0.075f, .pitch = 60, .echo = 0.4f},
      bass = {.instrument = kUprightBass, .level = 0.42f, .pitch = 31, .echo = 0.05f},
      kick = {.instrument = kKick, .level = 0.4f, .pitch = 31, .echo = 0.05f},
      rim = {.instrument = kRim, .level = 0.7f, .pitch = 89, .pan = 0.45f, .echo = 0.3f},
      shaker = {.instrument = kShaker, .level = 0.55f, .pitch = 113, .pan = -0.3f, .echo = 0.1f},
      tom = {.instrument = kTom, .level = 0.25f, .pitch = 50, .pan = 0.3f};

  static const std::string theme =
      "6A4 C5 4E5 4D5 | 4E5 4C5 6A4 C5 | 6Bb4 D5 4F5 4E5 | 6D5 E5 6C5 - |"
      "6A4 C5 4G5 4E5 | 6D5 F5 4A5 4G5 |";
  static const std::string question = theme + "4F5 4D5 4Bb4 4D5 | 8E5 4- C5 Bb4";
  static const std::string answer = theme + "4F5 4D5 E5 D5 4E5 | 8F5 8-";
  const Part asking = {Role::Tune, &flute, question};
  const Part answering = {Role::Tune, &vibraphone, answer};
  const Part closing = {Role::Tune, &flute, answer};
  const Part sinking = {Role::Tune, &flute,
                        "6D5 F5 8A5 | 6G5 F5 8Db5 | 6C5 E5 8G5 | 6F#5 E5 8C5 |"
                        "6Bb4 D5 8F5 | 6F5 D5 8B4 | 6C5 D5 4F5 4G5 | 4E5 4G5 4- C5 Bb4"};

  const Part dreaming = {Role::Tune, &vibraphone,
                         "4- 4F5 4A5 4G5 | 6F5 D5 8B4 | 4- 4E5 4G5 4E5 | 6C5 E5 8A4 |"
                         "4- 4D5 4F5 4A5 | 6G5 E5 8C#5 | 4D5 4F5 4A5 4F5 | 6D5 Bb4 4C5 4E5"};

  const Part heart = {Role::Beat, &kick, "X.....x.x.....x."};
  const Part clave = {Role::Beat, &rim, "x.....x.....x... | ....x.....x....."};
  const Part shakes = {Role::Beat, &shaker, "x.o.X.o.x.o.X.oo"};
  const Part fill = {Role::Beat, &tom, "................ *7 | ..........x.x.o."};
  const Part comping = {Role::Strum, &guitar, "x__.x_____x_____ | ..x___x_____x__."};
  const Part carpet = {Role::Strum, &strings, "x_______x_______"};
  const Part drops = {Role::Strum, &shimmer, "................ | ........x_______"};
  const Part walk = {Role::Walk, &bass, "1_____1_5_____5_"};

  return {.name = "bgm/step_academy_music_dressup_and_spa",
          .sections = {{"Fmaj7 | Am7 D7 | Gm7 | C7 | Fmaj7 | Dm7 | Gm7 | C7",
                        {asking, heart, clave, shakes, comping, walk}},
                       {"Fmaj7 | Am7 D7 | Gm7 | C7 | Fmaj7 | Dm7 | Gm7 C7 | F6",
                        {answering, heart, clave, shakes, fill, comping, carpet, walk}},
                       {"Bbmaj7 | Bbm6 | Am7 | D7 | Gm7 | G7 | C9sus | C7",
                        {sinking, heart, clave, shakes, fill, comping, carpet, drops, walk}},
                       {"Dm7 | G7 | Cmaj7 | Fmaj7 | Bbmaj7 | A7 | Dm7 | Gm7 C7",
                        {dreaming, heart, clave, shakes, comping, walk}},
                       {"Fmaj7 | Am7 D7 | Gm7 | C7 | Fmaj7 | Dm7 | Gm7 C7 | F6 C7",
                        {closing, heart, clave, shakes, fill, comping, carpet, drops, walk}}}};
}

// Electric funk in A minor with a bright sixth. The middle goes to C major for everybody to sing along.
Song BattleSong() {
  static const Player
      lead = {.instrument = kLead, .level = 0.37f, .echo = 0.25f},
      brass = {.instrument = kBrass, .level = 0.14f, .pitch = 60, .pan = 0.25f, .echo = 0.25f},
      horns = {.instrument = kBrass, .level = 0.32f, .pan = 0.15f, .echo = 0.25f},
      clavinet = {.instrument = kClavinet, .level = 0.17f, .pitch = 57, .pan = -0.5f, .echo = 0.1f},
      bells = {.instrument = kToyPiano, .level = 0.1f, .pitch = 72, .pan = 0.6f, .echo = 0.3f},
      strings = {.instrument = kStringSection, .level = 0.11f, .pitch = 57, .pump = 0.75f},
      bass = {.instrument = kSlapBass, .level = 0.38f, .pitch = 33, .echo = 0, .pump = 0.35f},
      kick = {.instrument = kKick, .level = 0.65f, .pitch = 36, .echo = 0},
      snare = {.instrument = kSnare, .level = 0.38f, .pitch = 55, .echo = 0.15f},
      clap = {.instrument = kClap, .level = 0.45f, .pitch = 88, .echo = 0.25f},
      hat = {.instrument = kHat, .level = 0.27f, .pitch = 118, .pan = 0.3f, .echo = 0.03f},
      openHat = {.instrument = kOpenHat, .level = 0.14f, .pitch = 117, .pan = 0.3f, .echo = 0.05f},
      cowbell = {.instrument = kCowbell, .level = 0.16f, .pitch = 77, .pan = -0.35f},
      cymbal = {.instrument = kCymbal, .level = 0.09f, .pitch = 112, .pan = -0.3f},
      tambourine = {.instrument = kTambourine, .level = 0.33f, .pitch = 114, .pan = -0.4f},
      tom = {.instrument = kTom, .level = 0.4f, .pitch = 47, .pan = 0.3f};

  static const std::string riff =
      "3E5 3D5 C5 A4 6- | 4- A4 C5 3D5 3E5 D5 | 3E5 3D5 C5 A4 6- | 3F#5 3E5 D5 A4 6- |"
      "3A5 3G5 E5 C5 6- | 3B5 3A5 G5 D5 6- | C6 C6 B5 A5 G5 E5 D5 C5 |";
  static const std::string question = riff + "3E5 3D5 E5 8-";
  static const std::string answer = riff + "3A4 3G4 A4 8-";
  const Part asking = {Role::Tune, &lead, question};
  const Part answering = {Role::Tune, &lead, answer};
  const Part joining = {Role::Tune, &brass, answer};
  const Part singing = {Role::Tune, &lead,
                        "6E5 6G5 4C6 | 6B5 A5 4G5 4D5 | 6C6 6B5 4A5 | 6A5 G5 4F5 4C5 |"
                        "6E5 6G5 4C6 | 6D6 C6 4B5 4G5 | 6C6 6A5 4F5 | 4E5 4G#5 4B5 4-"};

  const Part calling = {Role::Tune, &horns,
                        "A5 A5 - G5 A5 - 4E5 | 16- | A5 A5 - F#5 A5 - 4D5 | 16- |"
                        "A5 A5 - G5 A5 - 4C5 | B5 B5 - A5 B5 - 4D5 | 3C6 3B5 A5 3G5 3E5 D5 | 16-"};
  const Part agreeing = {Role::Tune, &lead,
                         "16- | 4- 4C5 D5 E5 4G5 | 16- | 4- 4C5 D5 F#5 4A5 | 16- *3 | 4E5 4G#5 4B5 4-"};

  const Part funk = {Role::Beat, &kick, "X..x..x.X.x..... *7 | X..x..x.X......."};
  const Part four = {Role::Beat, &kick, "X...X...X...X..."};
  const Part backbeat = {Role::Beat, &snare, "....X..o.o..X... *7 | ....X..o..xxXxXX"};
  const Part claps = {Role::Beat, &clap, "....X.......X..."};
  const Part ticks = {Role::Beat, &hat, "xoXoxoXoxoXoxo.."};
  const Part breath = {Role::Beat, &openHat, "..............X."};
  const Part disco = {Role::Beat, &openHat, "..X...X...X...X."};
  const Part jingle = {Role::Beat, &tambourine, "x.oxX.oxx.oxX.ox"};
  const Part bell = {Role::Beat, &cowbell, "x...x...x.x.x..."};
  const Part crash = {Role::Beat, &cymbal, kFirstBar};
  const Part toms = {Role::Beat, &tom, "................ *7 | ..........x..x.."};
  const Part scratch = {Role::Strum, &clavinet, "x.xo..x..ox.x.o."};
  const Part replies = {Role::Strum, &brass, "..........X_x_.. | ................"};
  const Part hits = {Role::Strum, &brass, "X__x__X_........"};
  const Part carpet = {Role::Strum, &strings, "x_______x_______"};
  const Part slap = {Role::Walk, &bass, "1_.8.1..1_.7_5_8"};
  const Part octaves = {Role::Walk, &bass, "1_8_1_8_1_8_1_8a"};
  const Part ripple = {Role::Walk, &bells, "1.35.81.35.81.35"};

  return {.name = "bgm/groove_rivals_2_activities_music",
          .swing = 0.16f,
          .sections = {
              {"Am7 | D7 | Am7 | D7 | Fmaj7 | G | Am7 | Em7",
               {asking, funk, backbeat, ticks, breath, crash, scratch, slap}},
              {"Am7 | D7 | Am7 | D7 | Fmaj7 | G | Am7 | Am7",
               {answering, funk, backbeat, claps, ticks, breath, bell, toms, scratch, replies, slap}},
              {"C | G/B | Am7 | F | C | G/B | F | E7",
               {singing, four, backbeat, claps, disco, jingle, crash, toms, hits, carpet, octaves, ripple}},
              {"Am7 | Am7 | D7 | D7 | Fmaj7 | G | Am7 | E7",
               {calling, agreeing, funk, backbeat, ticks, breath, bell, crash, scratch, slap}},
              {"Am7 | D7 | Am7 | D7 | Fmaj7 | G | Am7 | Am7 Em7",
               {answering, joining, funk, backbeat, claps, ticks, breath, bell, crash, toms, scratch, carpet,
                slap}}}};
}

}  // namespace

std::vector<Song> Songs() {
  return {MapSong(), DressingSong(), BattleSong()};
}

}  // namespace art
