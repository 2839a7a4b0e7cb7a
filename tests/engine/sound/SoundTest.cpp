#include "engine/sound/Sound.h"

#include <fcntl.h>
#include <SDL.h>
#include <sys/stat.h>
#include <unistd.h>
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <numbers>
#include <thread>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundData.h"
#include "engine/sound/SoundOutput.h"
#include "engine/sound/SoundSource.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

constexpr int kRate = SoundStream::kRate;

// A WAV file; each sample tells its own place.
std::string Wav(int count, std::uint32_t channels = 1, std::uint32_t rate = kRate) {
  const auto number = [](std::uint32_t value, std::size_t size) {
    return std::string(reinterpret_cast<const char*>(&value), size);
  };
  std::string samples;
  for (int i = 0; i < count; ++i) samples += number(static_cast<std::uint32_t>(i + 1), 2);
  const auto size = static_cast<std::uint32_t>(samples.size());
  return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(channels, 2) +
         number(rate, 4) + number(rate * 2 * channels, 4) + number(2 * channels, 2) + number(16, 2) + "data" +
         number(size, 4) + samples;
}

// An OGG Vorbis file with a tone that fits exactly into it.
std::string Ogg(int count, int waves) {
  vorbis_info info;
  vorbis_info_init(&info);
  vorbis_encode_init_vbr(&info, 1, kRate, 0.6f);
  vorbis_comment comment;
  vorbis_comment_init(&comment);
  vorbis_dsp_state state;
  vorbis_analysis_init(&state, &info);
  vorbis_block block;
  vorbis_block_init(&state, &block);
  ogg_stream_state stream;
  ogg_stream_init(&stream, 1);
  std::string file;
  ogg_page page;
  const auto take = [&](bool isLast) {
    while (isLast ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page)) {
      file.append(reinterpret_cast<char*>(page.header), static_cast<std::size_t>(page.header_len));
      file.append(reinterpret_cast<char*>(page.body), static_cast<std::size_t>(page.body_len));
    }
  };
  ogg_packet head[3], packet;
  vorbis_analysis_headerout(&state, &comment, &head[0], &head[1], &head[2]);
  for (ogg_packet& part : head) ogg_stream_packetin(&stream, &part);
  take(true);
  float* samples = vorbis_analysis_buffer(&state, count)[0];
  for (int i = 0; i < count; ++i) {
    samples[i] = 0.5f * std::sin(2 * std::numbers::pi_v<float> * static_cast<float>(i * waves) /
                                 static_cast<float>(count));
  }
  vorbis_analysis_wrote(&state, count);
  vorbis_analysis_wrote(&state, 0);
  while (vorbis_analysis_blockout(&state, &block) == 1) {
    vorbis_analysis(&block, nullptr);
    vorbis_bitrate_addblock(&block);
    while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet);
  }
  take(true);
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return file;
}

class SoundTest : public GameTest {
 protected:
  SoundTest() {
    RegisterSoundTypes();
    Files::SetPackagedFolder(Folder() / "package");
    Add("second.wav", Wav(kRate));
    Add("short.wav", Wav(1000));
    source = SceneObject::Create("source")->Add<SoundSource>();
  }
  ~SoundTest() override {
    SoundOutput::OpenWithoutDevice(false);
    Files::SetPackagedFolder({});
  }
  void Add(const std::string& name, const std::string& content) {
    Files::Write(Folder() / ("package/resources/Sounds/" + name), std::string_view(content));
    Resources::Reset();
  }
  static std::shared_ptr<SoundClip> Load(const std::string& name) {
    return Resources::Load<SoundClip>("Sounds/" + name);
  }
  // What is heard at the left, as places in the file.
  static std::vector<int> Hear(std::size_t count) {
    std::vector<float> samples(count * 2);
    SoundOutput::Mix(samples);
    std::vector<int> heard;
    for (std::size_t i = 0; i < samples.size(); i += 2) {
      EXPECT_EQ(samples[i], samples[i + 1]);
      heard.push_back(static_cast<int>(std::lround(samples[i] * 32768)));
    }
    return heard;
  }
  static std::vector<int> Count(int first, int last) {
    std::vector<int> places;
    for (int i = first; i <= last; ++i) places.push_back(i);
    return places;
  }

  Ref<SoundSource> source;
};

TEST_F(SoundTest, StatesRunByTheRealClockInSilence) {
  source->Play();
  EXPECT_FALSE(source->Playing()) << "without a clip";
  source->SetClip(Load("second"));
  EXPECT_EQ(source->Clip()->Name(), "second");
  EXPECT_EQ(source->Clip()->Length(), 1);
  Time::SetScale(0);
  source->Play();
  source->SetMute(true);
  RunFor(0.5);
  EXPECT_TRUE(source->Playing()) << "a muted source goes on";
  source->Pause();
  EXPECT_FALSE(source->Playing());
  RunFor(5);
  source->Play();
  RunFor(0.4);
  EXPECT_TRUE(source->Playing()) << "it goes on where it was";
  RunFor(0.1);
  EXPECT_FALSE(source->Playing());
  source->Resume();
  EXPECT_FALSE(source->Playing()) << "it was not paused";

  source->Play();
  RunFor(0.9);
  source->Play();
  RunFor(0.9);
  EXPECT_TRUE(source->Playing()) << "it started anew";
  source->SetLoop(true);
  RunFor(7.5);
  EXPECT_TRUE(source->Playing());
  source->SetLoop(false);
  RunFor(0.5);
  EXPECT_TRUE(source->Playing()) << "it ends with this round";
  RunFor(0.2);
  EXPECT_FALSE(source->Playing());
}

TEST_F(SoundTest, IsSilentWhenSwitchedOffAndInAPausedProgram) {
  source->SetClip(Load("second"));
  source->SetPlayOnActivation(true);
  source->SetEnabled(false);
  source->Play();
  EXPECT_FALSE(source->Playing());
  source->SetEnabled(true);
  EXPECT_TRUE(source->Playing());
  RunFor(0.5);
  FrameLoop::SetPaused(true);
  Time::Skip(60);
  FrameLoop::SetPaused(false);
  RunFor(0.4);
  EXPECT_TRUE(source->Playing());
  source->Host().SetActive(false);
  EXPECT_FALSE(source->Playing());
}

TEST_F(SoundTest, PausesResumesAndLoopsWithoutLosingASample) {
  SoundOutput::OpenWithoutDevice(true);
  source->SetClip(Load("short"));
  source->Play();
  EXPECT_EQ(Hear(300), Count(1, 300));
  source->Pause();
  const std::vector<int> fading = Hear(100);
  EXPECT_EQ(fading.front(), 300) << "no jump";
  EXPECT_LT(fading.back(), 10);
  EXPECT_EQ(Hear(100), std::vector<int>(100));
  source->Resume();
  source->SetLoop(true);
  EXPECT_LT(Hear(100).front(), 10) << "no jump here either";
  EXPECT_EQ(Hear(600), Count(401, 1000));
  EXPECT_EQ(Hear(600), Count(1, 600));
  source->SetLoop(false);
  EXPECT_EQ(Hear(400), Count(601, 1000));
  EXPECT_EQ(Hear(10), std::vector<int>(10));
  source->Play();
  EXPECT_EQ(Hear(300), Count(1, 300));
  source->Pause();
  source->Stop();
  EXPECT_EQ(Hear(100).front(), 300) << "nor when it ends at once";
  EXPECT_EQ(Hear(10), std::vector<int>(10));
}

// The device is always a little behind the clock by which a source is free again.
TEST_F(SoundTest, ANewSoundLeavesTheOldOneItsEnd) {
  SoundOutput::OpenWithoutDevice(true);
  source->SetClip(Load("short"));
  source->Play();
  EXPECT_EQ(Hear(900), Count(1, 900));
  RunFor(0.1);
  source->SetClip(Load("second"));
  source->Play();
  EXPECT_EQ(Hear(100)[99], 1000 + 100);
}

TEST_F(SoundTest, SourcesAddUpWithTheirVolumes) {
  SoundOutput::OpenWithoutDevice(true);
  auto other = source->Host().Add<SoundSource>();
  for (const auto& each : {source, other}) each->SetClip(Load("second"));
  source->Play();
  EXPECT_EQ(Hear(10), Count(1, 10));
  other->SetVolume(0.5f);
  other->Play();
  const std::vector<int> both = Hear(1000);
  EXPECT_EQ(both[9], 20 + 5);
  EXPECT_EQ(both[999], 1010 + 500);
  source->SetMute(true);
  const std::vector<int> fading = Hear(1000);
  EXPECT_GT(fading[0], 1400) << "no jump";
  EXPECT_EQ(Hear(1)[0], 2001 / 2 + 1);
  source->SetMute(false);
  Hear(1);
  EXPECT_NEAR(Hear(1)[0], 2013 + 1001, 2) << "it went on unheard";
  other->Stop();
  DestroyNow(source->Host());
  const std::vector<int> last = Hear(1000);
  EXPECT_GT(last[0], 2900) << "no jump here either";
  EXPECT_LT(last[999], 10);
  EXPECT_EQ(Hear(10), std::vector<int>(10));
}

TEST_F(SoundTest, TooManySoundsAreNotCutOff) {
  SoundOutput::OpenWithoutDevice(true);
  for (int i = 0; i < 35; ++i) {
    const auto each = source->Host().Add<SoundSource>();
    each->SetClip(Load("second"));
    each->Play();
  }
  const std::vector<int> loud = Hear(1400);
  EXPECT_LT(loud.back(), 32767);
  EXPECT_TRUE(std::ranges::is_sorted(loud)) << "what rises is still heard to rise";
  EXPECT_GT(loud.back(), loud[loud.size() - 200]);
}

TEST_F(SoundTest, MusicLoopsWithoutAGap) {
  constexpr int kCount = 30000, kWaves = 300;
  Add("song.ogg", Ogg(kCount, kWaves));
  const auto song = Load("song");
  ASSERT_TRUE(song);
  EXPECT_FLOAT_EQ(song->Length(), static_cast<float>(kCount) / kRate);
  SoundStream stream(song->Data());
  std::vector<float> heard(kCount * 2 * 3);
  ASSERT_EQ(stream.Read(heard, true), heard.size());
  float largest = 0;
  for (std::size_t i = 0; i < heard.size(); i += 2) {
    const float tone = 0.5f * std::sin(2 * std::numbers::pi_v<float> *
                                       static_cast<float>(i / 2 % (kCount / kWaves)) / (kCount / kWaves));
    largest = std::max(largest, std::abs(heard[i] - tone));
  }
  EXPECT_LT(largest, 0.05f);
}

TEST_F(SoundTest, ManyChannelsBecomeTwo) {
  Add("surround.wav", Wav(6 * 3000, 6));
  const auto surround = Load("surround");
  EXPECT_FLOAT_EQ(surround->Length(), 3000.0f / kRate);
  SoundStream stream(surround->Data());
  std::vector<float> heard(2 * 7000);
  EXPECT_EQ(stream.Read(heard, true), heard.size());
  EXPECT_GT(heard.back(), 0);
}

// The desktop's sound was started anew, or the headphones are plugged in again.
TEST_F(SoundTest, ADeviceThatIsBackIsHeardAgain) {
  const auto file = Folder() / "heard";
  const auto size = [&] { return std::filesystem::exists(file) ? std::filesystem::file_size(file) : 0; };
  // A device that writes into a pipe is gone when nobody reads that any more.
  const auto pipe = Folder() / "pipe";
  ASSERT_EQ(::mkfifo(pipe.c_str(), 0600), 0);
  const int reader = ::open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
  ASSERT_GE(reader, 0);
  const auto onBrokenPipe = std::signal(SIGPIPE, SIG_IGN);
  ::setenv("SDL_AUDIODRIVER", "disk", 1);
  ::setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
  Time::Simulate(0);
  SoundOutput::Open();
  EXPECT_TRUE(SoundOutput::IsOpen());
  ::close(reader);
  const auto wait = [&](int tenths) {
    for (int i = 0; i < tenths && size() < 50'000; ++i) {
      SoundOutput::KeepOpen();
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
  };
  ::setenv("SDL_DISKAUDIOFILE", (Folder() / "missing/file").c_str(), 1);
  Add("long.wav", Wav(kRate * 3 / 2));
  const auto music = source->Host().Add<SoundSource>();
  music->SetClip(Load("short"));
  music->SetLoop(true);
  music->Play();
  source->SetClip(Load("long"));
  source->Play();
  wait(25);
  ::setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
  wait(100);
  const std::string heard = Files::ReadText(file).value_or("");
  std::vector<float> samples(heard.size() / sizeof(float));
  std::memcpy(samples.data(), heard.data(), samples.size() * sizeof(float));
  float loudest = 0;
  for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
  EXPECT_GT(loudest, 0) << "music plays on";
  EXPECT_LE(loudest, 1000 / 32768.0f) << "what has ended meanwhile is not heard later";
  SoundOutput::OpenWithoutDevice(false);
  std::signal(SIGPIPE, onBrokenPipe);
  ::unsetenv("SDL_AUDIODRIVER");
  ::unsetenv("SDL_DISKAUDIOFILE");
}

TEST_F(SoundTest, DamagedFilesAreReported) {
  const std::string song = Ogg(30000, 300);
  for (const std::string& content : {std::string(), std::string("no sound"), song.substr(0, 100), Wav(0),
                                     Wav(1000, 1, 1), Wav(1000, 1, 50'000'000)}) {
    Add("bad.ogg", content);
    ForgetLog();
    EXPECT_FALSE(Load("bad"));
    EXPECT_TRUE(HasLogged("resources/Sounds/bad.ogg is no OGG Vorbis or WAV sound"));
  }
}

TEST_F(SoundTest, MixersFindGroupsByAPartOfTheirNames) {
  Add("master.mixer.json", R"({"groups": ["Main", "Music", "Music/Quiet"]})");
  const auto mixer = Resources::Load<Mixer>("Sounds/master");
  ASSERT_TRUE(mixer);
  EXPECT_EQ(mixer->Find("Music").size(), 2u);
  EXPECT_EQ(mixer->Find("Ma").at(0)->Name(), "Main");
  EXPECT_TRUE(mixer->Find("none").empty());
  EXPECT_EQ(Resources::Load<MixerGroup>("Sounds/master/music")->Name(), "Music");
}

}  // namespace
}  // namespace engine
