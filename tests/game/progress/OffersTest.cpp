// What players are offered needs pictures and texts that stand elsewhere. Whoever adds something reads here
// what it lacks.
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/view/Sprite.h"
#include "game/contest/ContestResult.h"
#include "game/progress/ContestCategory.h"
#include "game/progress/TeamData.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/support/ProgramTest.h"

namespace Game {
namespace {

class OffersTest : public ProgramTest {
 protected:
  template <class Asset>
  static void Expect(const std::string& path) {
    EXPECT_TRUE(Resources::Load<Asset>(path)) << "the package has no " << path;
  }
};

// The package may have more than what ships, but nothing that stands only by day or has no picture in its
// list.
TEST_F(OffersTest, PartsOfTheStage) {
  using P = PartyCategoryExtensions;
  using enum ContestCategory;
  struct Row {
    ContestCategory category;
    int shipped;
  };
  for (const auto& [category, shipped] : {Row{Wall, 4},
                                          {Decorate, 4},
                                          {Floor, 4},
                                          {Music, 10},
                                          {BodyEffect, 3},
                                          {SceneEffect, 4},
                                          {SceneLight, 3},
                                          {Interactive, 2}}) {
    const int count = P::GetCount(category);
    EXPECT_GE(count, shipped) << EnumName(category);
    for (int i = 1; i <= count; ++i) {
      Expect<Template>(P::GetItemScenePrefabsName(category, i, EChallengeLocationType::Subway));
      if (category <= Music) Expect<Sprite>(P::GetItemSpritePath(category, i));
    }
  }
}

TEST_F(OffersTest, Friends) {
  Open("CoverPage");
  const auto scene = Files::Read(Files::PackagedFolder() / "scenes/TeamClub.scene.json").value();
  const std::string_view club(reinterpret_cast<const char*>(scene.data()), scene.size());
  for (const std::string who : {"girl", "boy"}) {
    const std::size_t count = GameTeamClubRolesData().GetRoleDatas(who == "girl").size();
    for (std::size_t i = 1; i <= count; ++i) {
      const std::string text = Format("txt_crews_{0}{1}", who, i), card = Format("\"Card {0}\"", i);
      EXPECT_TRUE(MivoLocalization::Exists(text)) << text << " has no text";
      EXPECT_NE(club.find(card), club.npos) << "the team club's scene has no " << card;
      Expect<Sprite>(Format("teamui/talent_{0}_0{1}", who, i));
    }
  }
}

TEST_F(OffersTest, Trophies) {
  const std::string profile =
      Files::ReadText(Files::PackagedFolder() / "resources/Prefab/ProfilePopup.template.json").value();
  for (const int wins : ContestResult::kTrophies) {
    Expect<Sprite>(Format("Trophy_{0:D2}", wins));
    EXPECT_NE(profile.find("{\"count\": " + std::to_string(wins) + "}"), profile.npos)
        << "the profile has no trophy for " << wins << " wins";
  }
}

}  // namespace
}  // namespace Game
