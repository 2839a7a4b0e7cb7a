#include <sys/wait.h>
#include <unistd.h>

#include "engine/assets/Packed.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundData.h"
#include "engine/view/ModelFile.h"
#include "engine/view/Texture.h"
#include "tests/content/ContentTest.h"

namespace engine {
namespace {

class MakingTest : public ContentTest {
 protected:
  static constexpr std::size_t kBar = 2 * SoundStream::kRate;  // four beats at 120 a minute

  // Left and right in turn.
  static std::vector<float> SamplesOf(const SoundClip& song, std::size_t bars) {
    SoundStream stream(song.Data());
    std::vector<float> samples(2 * bars * kBar);
    samples.resize(stream.Read(samples, false));
    return samples;
  }

  // By an artist's own file, which stands in content/package.
  static bool IsReplaced(const std::string& path) {
    const auto own = std::filesystem::path(__FILE__).parent_path() / "../../content/package/resources" / path;
    return std::ranges::any_of(std::array{"", ".png", "@2.png"},
                               [&](const char* end) { return std::filesystem::exists(own.string() + end); });
  }
};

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

// People with a small phone and a slow line play, too. A song takes 0.4 MB, a garment 0.04.
TEST_F(MakingTest, FitsThroughASlowLine) {
  std::uintmax_t size = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("package"))
    if (file.is_regular_file()) size += file.file_size();
  EXPECT_GT(size, 10'000'000u);
  EXPECT_LE(size, 40u << 20) << "du -a build/play/package | sort -n shows what takes most";
}

// On their way into the package pictures are made smaller. Nobody must see it.
TEST_F(MakingTest, PicturesLookAsTheyWerePainted) {
  struct Case {
    const char *painted, *path;
    double mostDifference;  // of a pixel's parts, on average; 255 is all
  };
  for (const Case& test : {Case{"pictures/resources/ui/icons/star@2.png", "ui/icons/star", 0},
                           {"pictures/resources/ui/backgrounds/cover.png", "ui/backgrounds/cover", 1.5}}) {
    if (IsReplaced(test.path)) continue;
    Texture painted;
    ASSERT_TRUE(painted.Decode(Files::Read(std::filesystem::path("generated") / test.painted).value()))
        << test.path;
    const auto packed = Resources::Load<Texture>(test.path);
    ASSERT_TRUE(packed) << test.path;
    const auto before = painted.Pixels(), after = packed->Pixels();
    ASSERT_EQ(before.size(), after.size()) << test.path;
    double difference = 0;
    for (std::size_t i = 0; i < before.size(); ++i) {
      for (const auto part : {&Colour32::r, &Colour32::g, &Colour32::b, &Colour32::a})
        difference += std::abs(before[i].*part - after[i].*part);
    }
    EXPECT_LE(difference / static_cast<double>(before.size() * 4), test.mostDifference) << test.path;
  }
}

// On their way into the package lists of triangles are written anew. Each triangle stays the same in its
// place, though it may begin with another corner: clothes count the triangles that they cover.
TEST_F(MakingTest, ModelsKeepTheirTriangles) {
  const auto shapes = [](const std::filesystem::path& file, std::vector<std::byte> bytes) {
    const auto model =
        ModelFile::Read({"role/girl/" + file.stem().string(), ".glb", file.string(), [&] { return bytes; }});
    using Place = std::array<float, 3>;
    std::vector<std::array<Place, 3>> triangles;
    for (const ModelFile::MeshEntry& entry : model ? model->meshes : std::vector<ModelFile::MeshEntry>()) {
      const auto& corners = entry.mesh->Triangles();
      for (std::size_t i = 0; i < corners.size(); i += 3) {
        std::array<Place, 3> triangle;
        for (std::size_t k = 0; k < 3; ++k) {
          const Vector3 place = entry.mesh->Positions()[corners[i + k]];
          triangle[k] = {place.x, place.y, place.z};
        }
        // Some have two equal corners, and no single first one.
        const auto& [a, b, c] = triangle;
        triangle = std::min({triangle, {b, c, a}, {c, a, b}});
        triangles.push_back(triangle);
      }
    }
    return triangles;
  };
  const std::filesystem::path made = "generated/dolls/resources/role/girl";
  int count = 0;
  for (const auto& file : std::filesystem::directory_iterator(made)) {
    if (file.path().extension() != ".glb" || IsReplaced("role/girl/" + file.path().filename().string()))
      continue;
    const auto packed = "package/resources/role/girl" / file.path().filename();
    const auto before = shapes(file, Files::Read(file.path()).value());
    EXPECT_TRUE(shapes(packed, ReadPacked(packed.string() + ".zst")) == before) << file;
    count += !before.empty();  // one holds nothing but bones
  }
  EXPECT_GT(count, 50);
}

// Dances run on in time only when a song's loop is whole bars long, to the sample, and its seam is not heard.
TEST_F(MakingTest, LetsSongsLoopToTheSample) {
  auto songs = Resources::LoadAll<SoundClip>("Sounds/bgm");
  const auto stage = Resources::LoadAll<SoundClip>("Sounds/stage");
  EXPECT_GE(songs.size(), 3u);
  EXPECT_GE(stage.size(), 10u);
  songs.insert(songs.end(), stage.begin(), stage.end());
  for (const auto& song : songs) {
    const auto seconds = static_cast<std::size_t>(song->Length());
    const std::vector<float> samples = SamplesOf(*song, seconds * SoundStream::kRate / kBar + 1);
    const std::size_t frames = samples.size() / 2;
    EXPECT_GT(frames, 8 * kBar) << song->Name() << " is shorter than a turn of the battle";
    EXPECT_EQ(frames % kBar, 0u) << song->Name()
                                 << " needs whole bars of two seconds, and 44,100 samples in each second";
    // The step over the seam is no larger than steps just before and after it: songs may begin with a stroke.
    float usual = 0, seam = 0;
    for (std::size_t i = samples.size() - 2000; i < samples.size(); ++i)
      usual = std::max(usual, std::abs(samples[i] - samples[i - 2]));
    for (std::size_t i = 2; i < 2000; ++i) usual = std::max(usual, std::abs(samples[i] - samples[i - 2]));
    for (std::size_t side = 0; side < 2; ++side)
      seam = std::max(seam, std::abs(samples[side] - samples[samples.size() - 2 + side]));
    EXPECT_LT(seam, 2 * usual + 0.01f) << song->Name() << " clicks where it begins again";
  }
}

// A phone plays nearly nothing below 400 Hz. What it does play must still tell the feet when to step, in the
// eight bars that a turn of the battle mostly lasts.
TEST_F(MakingTest, LetsPhonesCarryTheBeat) {
  constexpr std::size_t kBeat = kBar / 4, kStroke = kBeat / 10;
  constexpr float kDeep = 0.055f;  // how fast the filter follows, for 400 Hz
  for (const auto& song : Resources::LoadAll<SoundClip>("Sounds/stage")) {
    const std::vector<float> samples = SamplesOf(*song, 8);
    float first = 0, second = 0, highest = 0;
    double strokes = 0, all = 0;
    for (std::size_t i = 0; i < samples.size() / 2; ++i) {
      float heard = (samples[2 * i] + samples[2 * i + 1]) / 2;
      highest = std::max({highest, std::abs(samples[2 * i]), std::abs(samples[2 * i + 1])});
      first += kDeep * (heard - first), heard -= first;
      second += kDeep * (heard - second), heard -= second;
      all += heard * heard;
      if (i % kBeat < kStroke) strokes += heard * heard;
    }
    const double above = 10 * std::log10(strokes / all * kBeat / kStroke);
    EXPECT_GT(above, 3) << song->Name() << " has no beat that phones can play";
    EXPECT_LT(highest, 0.95f) << song->Name() << " is too loud: the audience has to be heard above it";
  }
}

}  // namespace
}  // namespace engine
