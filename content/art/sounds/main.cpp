// Makes the game's music and its sound effects.
#include <cstdio>
#include <filesystem>
#include <string>

#include "content/art/common/Files.h"
#include "content/art/sounds/Mix.h"
#include "content/art/sounds/Repertoire.h"

namespace art {
namespace {

constexpr float kMusicLoudness = -17, kQuality = 0.3f, kMusicQuality = 0.04f;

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

void MakeSounds(const std::filesystem::path& folder) {
  std::vector<Song> songs = Songs();
  for (Song& song : StageSongs()) songs.push_back(std::move(song));
  const std::vector<Effect> effects = Effects();
  const int music = static_cast<int>(songs.size());
  // The songs take longest and so begin first.
  Parallel(music + static_cast<int>(effects.size()), [&](int i) {
    std::string_view name;
    Sound sound;
    if (i < music) {
      const Song& song = songs[static_cast<std::size_t>(i)];
      name = song.name;
      sound = Perform(song);
      Level(sound, kMusicLoudness);
    } else {
      const Effect& effect = effects[static_cast<std::size_t>(i - music)];
      name = effect.name;
      sound = Perform(effect);
    }
    WriteFile(folder / (std::string(name) + ".ogg"), EncodeOgg(sound, i < music ? kMusicQuality : kQuality));
  });
}

}  // namespace
}  // namespace art

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "usage: art-sounds <folder>\n");
    return 1;
  }
  art::MakeSounds(std::filesystem::path(arguments[1]) / "resources/Sounds");
}
