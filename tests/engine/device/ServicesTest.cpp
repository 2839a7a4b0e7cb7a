#include <algorithm>
#include <filesystem>

#include "engine/core/Files.h"
#include "engine/device/Device.h"
#include "engine/device/PhoneRun.h"
#include "engine/input/Input.h"
#include "engine/view/Camera.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "tests/engine/device/DeviceTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

class ServicesTest : public DeviceTest {
 protected:
  ServicesTest() {
    Device::AlertClicked().Add([](const std::string& caption) { told.push_back("clicked " + caption); });
    Device::AlertCancelled().Add([] { told.push_back("cancelled"); });
    Device::PicturePicked().Add([](const std::string& file) {
      told.push_back("picked " + std::filesystem::path(file).filename().string());
    });
    Device::PickCancelled().Add([] { told.push_back("not picked"); });
  }

  std::filesystem::path MakePicture(const std::filesystem::path& file, int width = 8) {
    Files::Write(file, Texture(width, 4).EncodePng());
    return file;
  }

  Phone phone_;
};

TEST_F(ServicesTest, AlertsWaitForEachOtherAndForThePlayer) {
  Device::ShowAlert("First", "A question", "Yes", "No");
  Device::ShowAlert("", "Second", "OK");
  Frames(100);
  EXPECT_EQ(Phone::Shown(), "First");
  EXPECT_TRUE(told.empty());
  Phone::Press("No");
  EXPECT_EQ(Phone::Shown(), "Second");
  Phone::PressBack();
  Device::ShowAlert("Third", "", "OK");
  Phone::Press("OK");
  Frames();
  EXPECT_THAT(told, ElementsAre("clicked No", "cancelled", "clicked OK"));
}

// Behind an alert nothing may be pressed, and the back key must not end the game.
TEST_F(ServicesTest, TheGameGetsNoTouchesBehindACard) {
  static int touches, keys;
  touches = keys = 0;
  struct Game : Component {
    void OnFrame() override {
      touches += static_cast<int>(Input::Touches().size()) + Input::MouseHeld();
      keys += Input::KeyDown(Key::Escape) + Input::KeyUp(Key::Escape);
    }
  };
  SceneObject::Create("game")->Add<Game>();
  const auto play = [this] {
    Input::Simulate({{0, {5, 5}, TouchPhase::Began}}, {Key::Escape});
    Frames(2);
    Input::Simulate({{0, {5, 5}, TouchPhase::Ended}});
    Frames(2);
  };
  Device::ShowAlert("Alert", "", "OK");
  play();
  EXPECT_EQ(touches + keys, 0);
  EXPECT_EQ(Phone::Shown(), "");
  play();
  EXPECT_GT(touches, 0);
  EXPECT_EQ(keys, 2);
}

TEST_F(ServicesTest, ACardDimsTheWholeGame) {
  RegisterViewTypes();
  Screen::Open("Test");
  SceneObject::Create("camera")->Add<Camera>()->SetClearColour({1, 1, 1});
  const auto corner = [] {
    Texture pixel(1, 1);
    RenderTarget::SetActive(nullptr);
    pixel.ReadActive({0, 0, 1, 1});
    return pixel.Pixel(0, 0).g;
  };
  Frames();
  EXPECT_FLOAT_EQ(corner(), 1);
  Device::ShowAlert("Title", "A message", "OK", "Cancel");
  Device::ShowToast("Saved");
  Frames(30);
  EXPECT_NEAR(corner(), 0.5, 0.05);
  Phone::Press("OK");
  EXPECT_FLOAT_EQ(corner(), 1);
}

TEST_F(ServicesTest, AButtonCountsWhereTheFingerLifts) {
  Device::ShowAlert("Alert", "", "OK");
  Frames(2);
  Input::Simulate({{0, {640, 300}, TouchPhase::Began}});
  Frames();
  Input::Simulate({{0, {5, 5}, TouchPhase::Ended}});
  Frames(2);
  EXPECT_EQ(Phone::Shown(), "Alert");
}

TEST_F(ServicesTest, AHandOnTheGlassBlocksNoButton) {
  Device::ShowAlert("Alert", "", "OK");
  Frames(2);
  const PhoneCard& card = *PhoneRun::Now().Card();
  const Vector2 button = card.ToScreen(card.items.back().place.Centre());
  Input::Simulate({{0, {5, 5}, TouchPhase::Began}});
  Frames();
  Input::Simulate({{0, {6, 5}, TouchPhase::Moved}, {1, button, TouchPhase::Began}});
  Frames();
  Input::Simulate({{0, {5, 5}, TouchPhase::Moved}, {1, button, TouchPhase::Ended}});
  Frames(2);
  EXPECT_EQ(Phone::Shown(), "");
  Input::Simulate({{0, {5, 5}, TouchPhase::Ended}});
  Frames();
}

TEST_F(ServicesTest, ToastsGoByThemselves) {
  Device::ShowToast("Saved");
  Frames();
  EXPECT_EQ(Phone::Toast(), "Saved");
  RunFor(4);
  EXPECT_EQ(Phone::Toast(), "");
}

TEST_F(ServicesTest, AToastStaysUntilAChildHasReadIt) {
  Device::ShowToast("The photo could not be saved.");
  RunFor(4);
  EXPECT_NE(Phone::Toast(), "");
  RunFor(1);
  EXPECT_EQ(Phone::Toast(), "");
  Device::ShowToast(std::string(200, 'm'));
  RunFor(9);
  EXPECT_EQ(Phone::Toast(), "");
}

TEST_F(ServicesTest, WhoeverGoesOnSendsAToastAway) {
  Device::ShowToast("Saved");
  RunFor(1);
  EXPECT_EQ(Phone::Toast(), "Saved");
  Input::Simulate({{0, {640, 300}, TouchPhase::Began}});
  Frames();
  Input::Simulate({{0, {640, 300}, TouchPhase::Ended}});
  RunFor(0.5);
  EXPECT_EQ(Phone::Toast(), "");
}

TEST_F(ServicesTest, PicturesLieWhereThePlayerKeepsThem) {
  Files::Write(
      Folder() / ".config/user-dirs.dirs",
      "# XDG_PICTURES_DIR=\"$HOME/Wrong\"\nXDG_DESKTOP_DIR=\"$HOME/Desk\"\nXDG_PICTURES_DIR=\"$HOME/My "
      "photos\"\n");
  const auto source = MakePicture(Folder() / "source.png");
  EXPECT_TRUE(Device::SaveToGallery(source, "Girl"));
  EXPECT_TRUE(Device::SaveToGallery(source, "Girl"));
  EXPECT_TRUE(Device::SaveToGallery(source, "../../a"));
  EXPECT_TRUE(Device::SaveToGallery(source, ""));
  EXPECT_THAT(Files::List(Folder() / "My photos"),
              UnorderedElementsAre("Girl.png", "Girl (2).png", "_.._a.png", "Picture.png"));
  EXPECT_EQ(Files::Read(Folder() / "My photos/Girl.png"), Files::Read(source));

  EXPECT_FALSE(Device::SaveToGallery(Folder() / "missing.png", "Boy"));
  Phone::Refuse(PhoneNames::kWritePermission);
  EXPECT_FALSE(Device::SaveToGallery(source, "Boy"));
  EXPECT_EQ(Files::List(Folder() / "My photos").size(), 4u);
}

TEST_F(ServicesTest, ThePlayerPicksAPicture) {
  const auto pictures = Folder() / "Pictures";
  const auto now = std::filesystem::file_time_type::clock::now();
  for (int i = 0; i < 10; ++i) {
    const auto file = MakePicture(pictures / (std::to_string(i) + ".png"), 8 + 400 * i);
    std::filesystem::last_write_time(file, now - std::chrono::hours(i));
  }
  Files::Write(pictures / "damaged.png", "no picture");
  Files::Write(pictures / "letter.txt", "no picture either");

  Device::PickPicture();
  Phone::PressPicture(2);
  Device::PickPicture();
  Phone::PressBack();
  Phone::Refuse(PhoneNames::kReadPermission);
  Device::PickPicture();
  Frames(2);
  EXPECT_THAT(told, ElementsAre("picked 2.png", "not picked", "not picked"));
}

TEST_F(ServicesTest, APageOfDamagedPicturesGivesWayToTheOneBefore) {
  const auto pictures = Folder() / "Pictures";
  const auto now = std::filesystem::file_time_type::clock::now();
  for (int i = 0; i < 8; ++i) MakePicture(pictures / (std::to_string(i) + ".png"));
  Files::Write(pictures / "damaged.png", "no picture");
  std::filesystem::last_write_time(pictures / "damaged.png", now - std::chrono::hours(1));

  Device::PickPicture();
  Frames(2);
  auto& items = PhoneRun::Now().Card()->items;
  const auto next = std::ranges::find(items, "ui/buttons/sun-104-next", &PhoneCard::Item::picture);
  ASSERT_NE(next, items.end());
  PhoneRun::Now().Press(*next);
  Phone::PressPicture(0);
  Frames();
  EXPECT_EQ(told.size(), 1u);
}

}  // namespace
}  // namespace engine
