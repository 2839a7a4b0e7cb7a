#include "scenes-ui/SoundManager.h"

#include <filesystem>
#include <set>

#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundSource.h"
#include "scenes-ui/SoundManagerPlayer.h"
#include "scenes-ui/SoundMapping.h"
#include "tests/scenes-ui/ScenesUiTest.h"

namespace Orvane {
namespace {

constexpr SoundLayer kMain = SoundLayer::Main, kMusic = SoundLayer::Music;

class SoundManagerTest : public ScenesUiTest {
 protected:
  SoundManagerTest() {
    for (const auto& [name, seconds] : {std::pair("click", 0.1), {"cheer", 3.0}, {"song", 5.0}}) {
      WriteResource("Sounds/" + std::string(name) + ".wav", SilentWav(seconds));
    }
    WriteResource("QvMasterMixer.mixer.json", R"({ "groups": ["Main", "Music"] })");
    WriteResource("SoundMapping.settings.json", R"({ "GeneralButtonClick": ["click"] })");
    Start();
    sounds = &Get<SoundManager>();
  }

  void Play(const char* name, SoundLayer layer = kMain) { sounds->PlaySound({name}, layer, false); }
  bool IsPlaying(const std::string& name, SoundLayer layer = kMain) {
    return sounds->IsClipPlaying("Sounds/" + name, layer);
  }
  std::vector<Ref<SoundSource>> Sources() { return Find("SoundManagerPlayer")->GetAll<SoundSource>(); }
  // A new run of the program, as far as the sound manager can tell.
  void Restart() {
    Preferences::Reload();
    Destroy(Find("SoundManagerPlayer"));
    Frames(1);
    restarted_ = Make<SoundManager>();
    Context::First()->Binder().Inject(*restarted_);
    sounds = restarted_.get();
  }

  SoundManager* sounds;

 private:
  std::shared_ptr<SoundManager> restarted_;
};

TEST_F(SoundManagerTest, ClicksLeaveOtherSoundsAlone) {
  Play("cheer");
  for (int i = 0; i < 5; ++i) {
    Play("click");
    RunFor(0.05);  // sooner than the last one has ended
    EXPECT_TRUE(IsPlaying("click"));
  }
  EXPECT_EQ(Sources().size(), 2u) << "a sound that starts again needs no source of its own";
  RunFor(0.2);
  // Takes over one of the places of the clicks.
  Play("song");
  sounds->StopSound(SoundMapping::Map()->GeneralButtonClick, kMain);
  Play("click");
  EXPECT_TRUE(IsPlaying("song"));
  EXPECT_TRUE(IsPlaying("cheer"));
  EXPECT_FALSE(sounds->IsClipPlaying("song", kMain)) << "not the full path";
  RunFor(3);
  EXPECT_FALSE(IsPlaying("cheer"));
}

TEST_F(SoundManagerTest, ASoundThatStartsAgainStaysInItsPlace) {
  const auto player = Find("SoundManagerPlayer")->Get<SoundManagerPlayer>();
  const auto* place = &player->PlaySound("Sounds/cheer", kMain, false);
  RunFor(2);
  EXPECT_EQ(&player->PlaySound("Sounds/cheer", kMain, false), place) << "each tap would take one more";
  RunFor(2);
  EXPECT_TRUE(IsPlaying("cheer")) << "it went on from where it was";
}

TEST_F(SoundManagerTest, KeepsWhatThePlayerHasMuted) {
  EXPECT_FALSE(sounds->IsLayerMuted(kMain));
  sounds->MuteSoundLayer(kMain);
  Preferences::Set("soundMute/Music", 2);  // neither on nor off
  Preferences::Save();
  Restart();
  EXPECT_TRUE(sounds->IsLayerMuted(kMain));
  EXPECT_FALSE(sounds->IsLayerMuted(kMusic));
  Play("cheer");
  Play("song", kMusic);
  EXPECT_TRUE(Sources()[0]->Mute());
  EXPECT_EQ(Sources()[0]->Group()->Name(), "Main");
  EXPECT_FALSE(Sources()[1]->Mute());
  EXPECT_EQ(Sources()[1]->Group()->Name(), "Music");
  sounds->UnMuteAllLayers(false);
  EXPECT_FALSE(Sources()[0]->Mute());
  EXPECT_TRUE(IsPlaying("cheer")) << "it went on unheard";
  Restart();
  EXPECT_FALSE(sounds->IsLayerMuted(kMain));
}

TEST_F(SoundManagerTest, AFullDiskKeepsNoLayerFromFallingSilent) {
  const auto file = Files::PersistentFolder() / "preferences.json";
  std::filesystem::create_directory(file);  // which cannot be replaced
  sounds->MuteAllLayers();
  EXPECT_TRUE(sounds->IsLayerMuted(kMain));
  EXPECT_TRUE(sounds->IsLayerMuted(kMusic));
  std::filesystem::remove(file);
}

TEST_F(SoundManagerTest, APausedLayerWaits) {
  Play("song", kMusic);
  sounds->PauseSoundLayer(kMusic);
  Play("cheer", kMusic);
  EXPECT_FALSE(IsPlaying("song", kMusic));
  EXPECT_FALSE(IsPlaying("cheer", kMusic));
  Play("click");
  EXPECT_TRUE(IsPlaying("click")) << "the other layer goes on";
  RunFor(6);
  sounds->UnPauseSoundLayer(kMusic);
  EXPECT_TRUE(IsPlaying("song", kMusic));
  EXPECT_TRUE(IsPlaying("cheer", kMusic));
  sounds->StopSoundLayer(kMusic);
  EXPECT_FALSE(IsPlaying("song", kMusic));
  sounds->StartSoundLayer(kMusic);
  EXPECT_TRUE(IsPlaying("song", kMusic));
}

TEST_F(SoundManagerTest, ATimedSoundRepeatsUntilItsTimeIsOver) {
  sounds->PlayTimedSound({"click"}, kMain, 1);
  RunFor(0.8);
  EXPECT_TRUE(IsPlaying("click"));
  sounds->PlayTimedSound({"click"}, kMain, 1);
  RunFor(0.8);
  EXPECT_TRUE(IsPlaying("click"));
  // Ended early, its place is free at once, and its time means nothing to the next sound there.
  sounds->StopSound({"click"}, kMain);
  Play("cheer");
  EXPECT_EQ(Sources().size(), 1u);
  RunFor(1);
  EXPECT_TRUE(IsPlaying("cheer"));

  sounds->PlayTimedSound({"click"}, kMain, 0.5f);
  RunFor(0.6);
  EXPECT_FALSE(IsPlaying("click"));

  // A pause does not make it endless, wherever its time runs out.
  for (const double pause : {0.2, 0.8}) {
    sounds->PauseSoundLayer(kMusic);
    sounds->PlayTimedSound({"click"}, kMusic, 0.5f);
    RunFor(pause);
    sounds->UnPauseSoundLayer(kMusic);
    EXPECT_EQ(IsPlaying("click", kMusic), pause < 0.5);
    RunFor(0.5);
    EXPECT_FALSE(IsPlaying("click", kMusic));
  }
}

TEST_F(SoundManagerTest, TakesWhatItIsGiven) {
  Play("missing");
  sounds->PlaySound({}, kMain, false);
  sounds->PlayTimedSound({}, kMain, 1);
  Frames(1);
  EXPECT_FALSE(IsPlaying("missing"));
  std::set<std::string> heard;
  const SoundMapping::SoundList list{"click", "cheer"};
  for (int i = 0; i < 50; ++i) heard.insert(SoundMapping::GetSoundClipPathForEventType(list));
  EXPECT_EQ(heard, (std::set<std::string>{"Sounds/click", "Sounds/cheer"}));
  EXPECT_THAT(SoundMapping::Map()->MenuSlideIn, testing::ElementsAre("menu_slide_in"))
      << "not in the settings";
}

}  // namespace
}  // namespace Orvane
