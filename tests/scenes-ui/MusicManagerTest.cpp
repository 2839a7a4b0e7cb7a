#include "scenes-ui/MusicManager.h"

#include "tests/scenes-ui/ScenesUiTest.h"
#include "tests/support/SignalNotes.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class MusicManagerTest : public ScenesUiTest {
 protected:
  MusicManagerTest() {
    Start();
    Binder& binder = Context::First()->Binder();
    BindShared<MusicManager, MusicReceivedMusicStatusSignal, MusicPickedSongSignal,
               MusicUserDidCancelPickingSignal, MusicSongPlayingFinishSignal, MusicSongIsPreparedToPlaySignal,
               MusicGetCountryCodeFinishedSignal, MusicCheckAppleMusicsubscriptionFinishedSignal>(binder);
    Get<MusicManager>();
  }
  // As the phone's own player does.
  void Send(const char* message, const std::string& text) {
    EXPECT_TRUE(Find("iOSMusic")->Call(message, text)) << message;
  }
};

TEST_F(MusicManagerTest, TakesOnlyNumbersForAStatus) {
  const auto told = NoteValues<MusicStatus>(Get<MusicReceivedMusicStatusSignal>());
  for (const char* text : {"3", "", "denied", "99999999999", "1"}) Send("OnReceivedLocalMusicStatus", text);
  EXPECT_THAT(*told, ElementsAre(MusicStatus::Authorized, MusicStatus::Denied));
  EXPECT_EQ(Count(LogKind::Error), 3);
  EXPECT_EQ(GameTest::Logged().back().tag, "MusicManagerEvents");
}

}  // namespace
}  // namespace Orvane
