#include "studio/sound/MivoAudio.h"

#include <set>

#include "engine/core/Random.h"
#include "engine/sound/SoundSource.h"
#include "publishing/IHalvoEventSystem.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/SoundManager.h"
#include "studio/sound/MivoAudioData.h"
#include "tests/studio/StudioTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;

class Hub : public Object, public IHalvoEventSystem {
 public:
  void PauseGameMusicEventNotification(std::int64_t, bool pause, const std::string& caller) override {
    trace.push_back(caller + (pause ? " pauses" : " plays"));
  }
  Event<>& onHalvoReady() override { return ready_; }

 private:
  Event<> ready_;
};

class AudioTest : public StudioTest {
 protected:
  AudioTest() {
    // A second of silence.
    std::string wave(
        "RIFF\x24\x3e\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x80\x3e\0\0\x02\0\x10\0data\x80\x3e\0\0",
        44);
    AddResource("Sounds/hum.wav", wave + std::string(16000, '\0'));
    AddResource("Sounds/buzz.wav", wave + std::string(16000, '\0'));
    GameContext().Binder().Bind<IHalvoEventSystem>().ToValue(hub);
    StartController();
  }

  bool IsMuted(SoundLayer layer) { return Get<SoundManager>().IsLayerMuted(layer); }

  const std::shared_ptr<Hub> hub = std::make_shared<Hub>();
};

TEST_F(AudioTest, ALayerSoundsWhileBothSwitchesAreOn) {
  EXPECT_THAT(trace, ElementsAre("inGameplay plays"));
  MivoAudio::SetIsOn(true);
  EXPECT_EQ(trace.size(), 1) << "nothing has changed";

  MivoAudio::SetIsOn(false);
  MivoAudio::SetLayerEnable(SoundLayer::Music, true);
  EXPECT_TRUE(IsMuted(SoundLayer::Music));
  MivoAudio::SetLayerEnable(SoundLayer::Main, false);
  MivoAudio::SetIsOn(true);
  EXPECT_FALSE(IsMuted(SoundLayer::Music));
  EXPECT_TRUE(IsMuted(SoundLayer::Main));
  EXPECT_FALSE(MivoAudio::GetLayerEnable(SoundLayer::Main));
}

TEST_F(AudioTest, IsSilentWhileThePublisherPlaysMusic) {
  Get<PauseGameMusicSignal>().Dispatch(true);
  EXPECT_TRUE(IsMuted(SoundLayer::Music));
  MivoAudio::SetIsOn(false);
  Get<PauseGameMusicSignal>().Dispatch(false);
  EXPECT_TRUE(IsMuted(SoundLayer::Music)) << "the player has switched it off";
  MivoAudio::SetIsOn(true);
  Get<PauseGameMusicSignal>().Dispatch(true);
  Get<PauseGameMusicSignal>().Dispatch(false);
  EXPECT_FALSE(IsMuted(SoundLayer::Music));
}

TEST_F(AudioTest, ALoopOnAnObjectEndsAlsoWhileTheSoundIsOff) {
  const auto object = SceneObject::Create("machine");
  MivoAudio::PlayOnTarget(object, "hum", true);
  const auto source = object->Get<SoundSource>();
  ASSERT_TRUE(source);
  EXPECT_TRUE(source->Playing());
  const auto clip = source->Clip();
  MivoAudio::PlayOnTarget(object, "hum", true);
  EXPECT_EQ(source->Clip(), clip);
  MivoAudio::PlayOnTarget(object, "buzz", true);
  EXPECT_NE(source->Clip(), clip);

  MivoAudio::SetIsOn(false);
  EXPECT_TRUE(source->Mute());
  MivoAudio::StopOnTarget(object);
  MivoAudio::PlayOnTarget(object, "hum", true);
  MivoAudio::SetIsOn(true);
  RunFor(0.1);
  EXPECT_FALSE(source->Playing()) << "it must not come back";
  MivoAudio::PlayOnTarget(object, "hum");
  EXPECT_FALSE(source->Mute());
}

TEST_F(AudioTest, AllObjectsCanBeStoppedAtOnce) {
  std::vector<Ref<SceneObject>> objects;
  for (int i = 0; i < 3; ++i) {
    objects.push_back(SceneObject::Create("machine"));
    MivoAudio::PlayOnTarget(objects.back(), "hum", true);
  }
  DestroyNow(objects[1]);
  MivoAudio::PauseOnAllTargets(true);
  EXPECT_FALSE(objects[0]->Get<SoundSource>()->Playing());
  MivoAudio::PauseOnAllTargets(false);
  EXPECT_TRUE(objects[2]->Get<SoundSource>()->Playing());
  MivoAudio::StopAll();
  EXPECT_FALSE(objects[0]->Get<SoundSource>()->Playing());
  EXPECT_FALSE(objects[2]->Get<SoundSource>()->Playing());
}

TEST_F(AudioTest, AllIsHeardAgainAfterAPause) {
  MivoAudio::PlayBgMusic("hum");
  MivoAudio::PlaySound("buzz", true);
  const auto heard = [this] {
    const auto& sounds = Get<SoundManager>();
    return std::pair(sounds.IsClipPlaying("Sounds/hum", SoundLayer::Music),
                     sounds.IsClipPlaying("Sounds/buzz", SoundLayer::Main));
  };
  EXPECT_EQ(heard(), std::pair(true, true));
  MivoAudio::PauseAll(true);
  EXPECT_EQ(heard(), std::pair(false, false));
  MivoAudio::PauseAll(false);
  EXPECT_EQ(heard(), std::pair(true, true));
}

class Table : public MivoAudioBaseData {
 public:
  void InitAudioDatas() override {
    AddAudioData(MivoAudioID::Nail_01, {"a", "b", "c"});
    AddAudioData(MivoAudioID::Nail_01, {"d"});
    AddAudioData(MivoAudioID::Nail_02, {"hum", "buzz"});
  }
};

TEST_F(AudioTest, ASoundHasVariants) {
  const auto table = Make<Table>();
  std::set<std::string> names;
  for (int i = 0; i < 50; ++i) names.insert(table->GetAudioName(MivoAudioID::Nail_01));
  EXPECT_THAT(names, ElementsAre("a", "b", "c"));
  EXPECT_EQ(table->GetAudioName(MivoAudioID::None), "");
}

TEST_F(AudioTest, ASoundIsStoppedWhicheverVariantPlays) {
  MivoRoot::BindType<IMivoAudioData, Table>();
  const auto isPlaying = [this](const char* clip) {
    return Get<SoundManager>().IsClipPlaying(clip, SoundLayer::Main);
  };
  MivoAudio::PlaySound("hum", true);
  MivoAudio::PlaySound("buzz", true);
  EXPECT_TRUE(isPlaying("Sounds/hum") && isPlaying("Sounds/buzz"));
  MivoAudio::StopSound(MivoAudioID::Nail_02);
  EXPECT_FALSE(isPlaying("Sounds/hum") || isPlaying("Sounds/buzz"));
}

}  // namespace
}  // namespace Tamsel
