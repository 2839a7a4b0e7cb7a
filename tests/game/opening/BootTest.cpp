#include "engine/device/PhoneNames.h"
#include "engine/ui/Label.h"
#include "foundation/CoreLogger.h"
#include "game/opening/ExpansionFileDownloader.h"
#include "game/opening/GameStartup.h"
#include "publishing/AndroidPermissionsWrapper.h"
#include "tests/support/ProgramTest.h"

namespace engine {
namespace {

// The program's first scene, on phones that are not all ready for the game.
class BootTest : public ProgramTest {
 protected:
  BootTest() {
    AndroidPermissionsWrapper::Reset();
    Game::ExpansionFileDownloader::Reset();
  }
  void Boot() {
    Scenes::Load(0);
    Frames(2);
    ASSERT_EQ(Scenes::Name(), "Boot");
  }
  // An older phone, which asks while the game runs, and a player who has said no.
  void BootRefused() {
    phone.Answer("SDK_INT", 23);
    Phone::Refuse(PhoneNames::kWritePermission);
    Boot();
  }
  static std::string Text(const std::string& name) {
    return Scenes::Find("Page/Panel/" + name)->Get<Label>()->Text();
  }
  static bool HasStarted() { return Scenes::Name() != "Boot"; }
};

TEST_F(BootTest, OpensTheGameAfterASecond) {
  Orvane::CoreLogger::SetEnabled(true);
  Boot();
  EXPECT_EQ(Text("Progress") + Text("State"), "") << "there is nothing to tell a child";
  RunFor(0.9);
  EXPECT_FALSE(HasStarted());
  RunFor(0.2);
  EXPECT_TRUE(HasStarted());
  EXPECT_EQ(phone.Count("requestPermissions"), 0);
  EXPECT_FALSE(HasLogged("early access")) << "no view that it loads ahead needs the application";
  Orvane::CoreLogger::SetEnabled(false);
}

TEST_F(BootTest, DownloadsWhatIsMissing) {
  std::filesystem::remove(Phone::ExpansionFile());
  phone.Answer("Check", {});
  phone.Answer("resumeDownload", {});
  phone.Answer("getDownloadState", 9);
  phone.Answer("getIsFinish", false);
  Boot();
  RunFor(1);
  EXPECT_EQ(Text("State"), "Download paused because wifi is unavailable");
  ASSERT_GT(phone.Count("resumeDownload"), 0);
  EXPECT_EQ(phone.Calls("resumeDownload").front().arguments, NativeArguments{true});

  phone.Answer("getDownloadState", 4);
  phone.Answer("mOverallTotal", std::int64_t{2'500'000});
  phone.Answer("mOverallProgress", std::int64_t{1'500'000});
  RunFor(0.3);
  EXPECT_EQ(Text("Progress"), "Downloading assets : 2MB / 2MB");
  EXPECT_NEAR(Find("Page/Panel/Bar/Fill")->Get<Image>()->Fill(), 0.6f, 0.001f);

  // Not before the client is done with the file.
  Files::Write(Phone::ExpansionFile(), "");
  RunFor(2);
  EXPECT_FALSE(HasStarted());
  phone.Answer("getIsFinish", true);
  RunFor(0.3);
  EXPECT_EQ(Text("Progress"), "Extracting files...");
  WaitFor(HasStarted, 2);
}

// The game would start without its pictures.
TEST_F(BootTest, AsksAgainWhenThePhoneGivesNoAnswer) {
  std::filesystem::remove(Phone::ExpansionFile());
  phone.Answer("Check", {});
  phone.Answer("mOverallProgress", std::int64_t{1});
  Boot();
  for (const char* question : {"mOverallTotal", "getExternalStorageState"}) {
    phone.Answer(question, std::string("?"));
    RunFor(2);
    EXPECT_FALSE(HasStarted()) << question;
    phone.StopAnswering(question);
  }
  Files::Write(Phone::ExpansionFile(), "");
  phone.Answer("getIsFinish", true);
  WaitFor(HasStarted, 2);
}

TEST_F(BootTest, AsksUntilThePlayerAllowsIt) {
  BootRefused();
  // The phone is asked first. Only then is there a word about it, and the way to the settings.
  RunFor(0.5);
  EXPECT_EQ(phone.Count("requestPermissions"), 1);
  EXPECT_EQ(Phone::Shown(), "Message");
  Phone::Press("Settings");
  Frames(2);
  EXPECT_EQ(phone.Count("startActivity"), 1);
  Phone::Allow(PhoneNames::kWritePermission);
  Phone::PressBack();
  WaitFor(HasStarted, 3);
}

TEST_F(BootTest, LeavesWhenThePlayerDoesNotWantTo) {
  BootRefused();
  RunFor(0.5);
  Phone::Press("Cancel");
  WaitFor([] { return FrameLoop::Quitting(); }, 1);
  EXPECT_EQ(phone.Count("startActivity"), 0);
}

TEST_F(BootTest, ExplainsWhenThePhoneWantsIt) {
  phone.Answer("shouldShowRequestPermissionRationale", true);
  BootRefused();
  EXPECT_EQ(phone.Count("requestPermissions"), 0);
  EXPECT_TRUE(HasLogged("Dress & Dance requires access to external storage"));
  Phone::Allow(PhoneNames::kWritePermission);
  Phone::Press("OK");
  WaitFor(HasStarted, 3);
}

TEST_F(BootTest, StaysWithoutADownloader) {
  std::filesystem::remove(Phone::ExpansionFile());
  phone.RemoveClass("android.os.Build");
  Boot();
  RunFor(3);
  EXPECT_EQ(Text("Progress"), "Connecting server failed...");
}

TEST(FileSize, IsReadable) {
  EXPECT_EQ(Game::GameStartup::HumanReadableFilesize(999), "999B");
  EXPECT_EQ(Game::GameStartup::HumanReadableFilesize(1500), "2KB");
  EXPECT_EQ(Game::GameStartup::HumanReadableFilesize(2500), "2KB");
  EXPECT_EQ(Game::GameStartup::HumanReadableFilesize(2'500'000), "2MB");
}

}  // namespace
}  // namespace engine
