// Makes the game's music and its sound effects, or a single one by its name. For a song it then also prints
// how loud each player is.
#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "content/art/common/Files.h"
#include "content/art/pictures/Sleeves.h"
#include "content/art/sounds/Mix.h"
#include "content/art/sounds/Repertoire.h"

namespace art {
namespace {

constexpr float kQuality = 0.3f, kMusicQuality = 0.04f;

Sound Perform(const Effect& effect) {
  Sound sound;
  for (const Stroke& stroke : effect.strokes) Play(sound, stroke.instrument, stroke.note);
  Sound echo = Echo(sound, 0.5f);
  sound.resize(echo.size());
  for (std::size_t i = 0; i < echo.size(); ++i) sound[i] += echo[i] * effect.echo;
  if (effect.loop > 0) {
    Loop(sound, effect.loop);
  } else {
    TrimEnd(sound);
  }
  Level(sound, effect.loudness);
  return sound;
}

// Players have no names, so each is shown by the first notes that he has in the score.
void PrintBalance(const Song& song) {
  const float band = Loudness(Perform(song));
  std::vector<const Player*> heard;
  for (const Section& section : song.sections) {
    for (const Part& part : section.parts) {
      if (std::find(heard.begin(), heard.end(), part.player) != heard.end()) continue;
      heard.push_back(part.player);
      Song solo = song;
      for (Section& own : solo.sections) {
        std::erase_if(own.parts, [&](const Part& other) { return other.player != part.player; });
      }
      fmt::print("{:6.1f} dB  {}\n", Loudness(Perform(solo)) - band, part.bars.substr(0, 60));
    }
  }
}

// An empty name means all. Returns whether there was anything to make.
bool MakeSounds(const std::filesystem::path& folder, std::string_view only) {
  std::vector<Song> songs = Songs();
  int number = 0;
  for (Song& song : StageSongs()) {
    ++number;
    if (only.empty() || song.name == only) WriteSleeve(folder.parent_path(), number, song.name);
    songs.push_back(std::move(song));
  }
  std::vector<Effect> effects = Effects();
  if (!only.empty()) {
    std::erase_if(songs, [only](const Song& song) { return song.name != only; });
    std::erase_if(effects, [only](const Effect& effect) { return effect.name != only; });
    for (const Song& song : songs) PrintBalance(song);
  }
  const int music = static_cast<int>(songs.size());
  // The songs take longest and so begin first.
  Parallel(music + static_cast<int>(effects.size()), [&](int i) {
    std::string_view name;
    Sound sound;
    if (i < music) {
      const Song& song = songs[static_cast<std::size_t>(i)];
      name = song.name;
      sound = Perform(song);
      Level(sound, song.loudness);
    } else {
      const Effect& effect = effects[static_cast<std::size_t>(i - music)];
      name = effect.name;
      sound = Perform(effect);
    }
    WriteFile(folder / (std::string(name) + ".ogg"), EncodeOgg(sound, i < music ? kMusicQuality : kQuality));
  });
  return !songs.empty() || !effects.empty();
}

}  // namespace
}  // namespace art

int main(int count, char** arguments) {
  if ((count != 2 && count != 3) || *arguments[1] == '-') {
    std::fprintf(stderr, "usage: art-sounds <folder> [name]\n");
    return 1;
  }
  const std::string_view only = count == 3 ? arguments[2] : "";
  if (art::MakeSounds(std::filesystem::path(arguments[1]) / "resources/Sounds", only)) return 0;
  fmt::print(stderr, "art-sounds: no sound is called \"{}\"\n", only);
  return 1;
}
