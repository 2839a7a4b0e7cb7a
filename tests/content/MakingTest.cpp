#include <sys/wait.h>
#include <unistd.h>

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundData.h"
#include "tests/content/ContentTest.h"

namespace engine {
namespace {

class MakingTest : public ContentTest {};

// The build has used all cores. Two must come to the same bytes, or players' packages would differ from
// build to build.
TEST_F(MakingTest, GivesTheSameBytesOnTwoThreads) {
  const std::string kinds[] = {"dolls", "moves", "pictures", "sounds"};
  std::vector<pid_t> programs;
  for (const std::string& kind : kinds) {
    const std::string program = "content/art/" + kind + "/art-" + kind, folder = Folder() / kind;
    const pid_t child = fork();
    if (child == 0) {
      setenv("ART_THREADS", "2", 1);
      execl(program.c_str(), program.c_str(), folder.c_str(), nullptr);
      _exit(127);
    }
    programs.push_back(child);
  }
  for (const pid_t program : programs) {
    int status = 0;
    waitpid(program, &status, 0);
    ASSERT_EQ(status, 0);
  }
  for (const std::string& kind : kinds) {
    int count = 0;
    const auto built = std::filesystem::absolute("generated/" + kind);
    for (const auto& file : std::filesystem::recursive_directory_iterator(built)) {
      if (!file.is_regular_file()) continue;
      const auto path = std::filesystem::relative(file.path(), built);
      EXPECT_TRUE(engine::Files::Read(file.path()) == engine::Files::Read(Folder() / kind / path)) << path;
      ++count;
    }
    EXPECT_GT(count, 10) << kind;
  }
}

// People with a small phone and a slow line play, too.
TEST_F(MakingTest, FitsIntoSixtyMegabytes) {
  std::uintmax_t size = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("package"))
    if (file.is_regular_file()) size += file.file_size();
  EXPECT_GT(size, 10'000'000u);
  EXPECT_LT(size, 60'000'000u);
}

// Dances run on in time only when a song's loop is whole bars long, to the sample, and its seam is not heard.
TEST_F(MakingTest, LetsSongsLoopToTheSample) {
  auto songs = Resources::LoadAll<SoundClip>("Sounds/bgm");
  const auto stage = Resources::LoadAll<SoundClip>("Sounds/stage");
  EXPECT_GE(songs.size(), 3u);
  EXPECT_EQ(stage.size(), 10u);
  songs.insert(songs.end(), stage.begin(), stage.end());
  constexpr std::size_t kBar = 2 * SoundStream::kRate;  // four beats at 120 a minute
  for (const auto& song : songs) {
    SoundStream stream(song->Data());
    std::vector<float> samples(2 * 200 * kBar);
    samples.resize(stream.Read(samples, false));
    const std::size_t frames = samples.size() / 2;
    EXPECT_GT(frames, 8 * kBar) << song->Name();
    EXPECT_EQ(frames % kBar, 0u) << song->Name() << " is " << frames << " samples long";
    // The step over the seam is no larger than steps just before it.
    float usual = 0, seam = 0;
    for (std::size_t i = samples.size() - 2000; i < samples.size(); ++i)
      usual = std::max(usual, std::abs(samples[i] - samples[i - 2]));
    for (std::size_t side = 0; side < 2; ++side)
      seam = std::max(seam, std::abs(samples[side] - samples[samples.size() - 2 + side]));
    EXPECT_LT(seam, 2 * usual + 0.01f) << song->Name();
  }
}

}  // namespace
}  // namespace engine
