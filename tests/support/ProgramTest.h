// The base of tests that play the whole game: the program with all its types, the package and the database as
// they ship, a phone that is recorded, fingers and keys (Play.h).
//
//   TEST_F(ShopTest, SellsHats) {
//     Open("Shop");
//     Play::Tap(Find("Interface/Hats"));
//     EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
//   }
//
// The player's pictures are in "Pictures" in the test's folder. Test folders that use this link
// "test-program".
#pragma once

#include <string>

#include "tests/support/Phone.h"
#include "tests/support/Play.h"

namespace Game {
class GameGlobalData;
class GameRecordStateModel;
}  // namespace Game

namespace engine {

class ProgramTest : public PlayTest {
 protected:
  ProgramTest();
  ~ProgramTest() override;

  // Goes to a scene and lets it start. When the program does not run yet it starts first, as for its player,
  // and opens this scene in place of its first one; without a name, that one.
  void Open(std::string scene = "", std::source_location place = std::source_location::current());
  // Until the game has gone there by itself and its curtain is open.
  void WaitForScene(const std::string& name, std::source_location place = std::source_location::current());

  // Keeps what the disk holds now, and starts the game from it: as after an end without notice.
  void Remember(const std::string& moment) const;
  void StartFrom(const std::string& moment);

  // The player's progress, and what the game knows of the moment.
  static Game::GameRecordStateModel& Record();
  static Game::GameGlobalData& Global();

  // Saves what the screen shows now as NAME.png, for whoever names a folder in the variable PICTURES. SCREEN
  // and SPEAK show it on another screen and in another language: 1024x768, 1200x540-50 with a notch, de_DE.
  // With FILM=0.5 a folder of the test's name holds each half second of it, too.
  static void Picture(const std::string& name);
  // Whatever SCREEN says: for tests that touch or look at fixed points.
  static void UseUsualScreen();

  // Three taps a second, as of small children who have not seen yet that the first one has helped. With an
  // even number, what only goes to and fro would end as it began.
  void TapOnAndOn(Vector2 point, int taps = 7);

  // To the end of the one that has begun.
  void WatchVideo(std::source_location place = std::source_location::current());

  Phone phone;

 private:
  const EnvironmentVariable settings_{"XDG_CONFIG_HOME", Folder().string()};
};

}  // namespace engine
