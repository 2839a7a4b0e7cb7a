#include <map>

#include "characters/MivoAssetConfigHolder.h"
#include "characters/MivoRoleDressData.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "tests/support/GameTest.h"

namespace Tamsel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Ids = std::vector<std::string>;

// A small wardrobe of its own.
class WardrobeTest : public GameTest {
 protected:
  WardrobeTest() {
    RegisterAssetTypes();
    Files::SetPackagedFolder(Folder());
    Write("root", R"({"categoryConfigHolders": [{"assetPath": "top.json"}, {"assetPath": "bottom.json"},
                        {"assetPath": "gown.json"}, {"assetPath": "extra.json"}, {"assetPath": "missing.json"}],
                      "roleDressConfigHolders": [{"assetPath": "dress.json"}],
                      "roleConfigHolders": [{"assetPath": "role.json"}]})");
    Write("top", R"({"id": "top", "coverLayerId": "Top_Underwear", "isMain": true,
                     "itemHolders": [{"id": "top1"}, {"id": "top2"}, {"id": "top2"}]})");
    Write("bottom", R"({"id": "bottom", "coverLayerId": "Bottom_Pants", "isMain": true,
                        "itemHolders": [{"id": "bottom1"}, {"id": "bottom2"}]})");
    Write("gown", R"({"id": "gown", "coverLayerId": "Top_Underwear, Bottom_Pants",
                      "itemHolders": [{"id": "gown1"}, {"id": "top1"}]})");
    Write("extra", R"({"id": "extra", "coverLayerId": "head_hair",
                       "itemHolders": [{"id": "scarf"}, {"id": "cap", "coverLayerId": "Head_Hat"}]})");
    Write("dress", R"({"id": "common", "sceneHolders": [{"id": "common", "itemHolders":
                       [{"id": "scarf"}, {"id": "top1"}, {"id": "nothing"}, {"id": "top2"}]},
                       {"id": "common"}]})");
    Write("role", R"({"id": "common"})");
    Resources::Reset();
    root = FromJson<MivoAssetConfigHolder>(Resources::Load<TextAsset>("root")->Text()).record;
    root->LoadAsset();
    root->LinkParent(nullptr);
    data = std::make_unique<MivoRoleDressData>(root, Ids{"top1", "bottom1", "lost"});
  }
  ~WardrobeTest() override {
    Files::SetPackagedFolder({});
    Resources::Reset();
  }

  void Write(const std::string& name, std::string_view text) const {
    Files::Write(Folder() / "resources" / (name + ".json"), text);
  }
  void Wear(const Ids& ids) {
    for (const std::string& id : ids)
      data->AddDress(std::make_shared<MivoDressItemModelSet>(root->GetItemHolder(id)));
  }
  void Apply(const MivoRoleDressData::Plan& plan) {
    for (const std::string& id : plan.removed) data->RemoveDress(id);
    Wear(plan.added);
  }

  std::shared_ptr<MivoAssetConfigHolder> root;
  std::unique_ptr<MivoRoleDressData> data;
};

TEST_F(WardrobeTest, LinksWhatBelongsTogether) {
  EXPECT_EQ(root->GetItemHolder("cap")->CoverLayer(), MivoDressCoverLayer::Head_Hat);
  EXPECT_EQ(root->GetItemHolder("top2")->CoverLayer(), MivoDressCoverLayer::Top_Underwear);
  // Names are taken exactly.
  EXPECT_EQ(root->GetItemHolder("scarf")->CoverLayer(), MivoDressCoverLayer::None);
  EXPECT_TRUE(HasLogged("phase cover layer id [head_hair] for [extra] failed"));
  // Of two things with one id the first one counts.
  EXPECT_EQ(root->GetItemHolder("top1")->Category().id, "top");
  EXPECT_TRUE(root->GetItemHolder("gown", "top1"));
  EXPECT_TRUE(HasLogged("top: there is another one of the id top2"));
  EXPECT_TRUE(HasLogged("common: there is another one of the id common"));

  const auto role = root->GetRoleHolder("stranger");
  ASSERT_TRUE(role);
  EXPECT_EQ(role->boneItemId, "player");
  const auto scene = role->DressHolder->GetSceneHolder("common");
  EXPECT_EQ(scene->itemHolders.size(), 4u);
  EXPECT_EQ(scene->GetItemHolders("top").size(), 2u);
  EXPECT_FALSE(scene->GetItemHolder("nothing"));
}

TEST_F(WardrobeTest, ToolsWriteItsFilesAndReadThemAgain) {
  const auto files = Folder() / "tools";
  EXPECT_FALSE(root->SaveSubConfigs(files, true)) << "one of them was never there";
  EXPECT_TRUE(HasLogged("asset [missing.json] NOT loaded"));

  const auto again = FromJson<MivoAssetConfigHolder>(Resources::Load<TextAsset>("root")->Text()).record;
  again->LoadSubConfigs(files);
  EXPECT_TRUE(HasLogged("->LoadFromFile: asset [missing.json] load failed"));
  again->LinkParent(nullptr);
  EXPECT_EQ(again->GetItemHolder("cap")->CoverLayer(), MivoDressCoverLayer::Head_Hat);
  EXPECT_EQ(again->GetRoleHolder("common")->DressHolder->GetSceneHolder("common")->itemHolders.size(), 4u);
}

TEST_F(WardrobeTest, PrintsWhatItHolds) {
  EXPECT_EQ(root->GetCategoryHolder("bottom")->ItemHolderDic().begin()->second->Print("\t"),
            "\t[MivoDressItemHolder: id=bottom1 order=-1 assetPath=, AssetIsLoaded=False\n"
            "\t[modelHolders<List(MivoAssetModelHolder)>], count=[0]: {\n\t}\n"
            "\t[spriteHolders<List(MivoAssetSpriteHolder)>], count=[0]: {\n\t}\n\t]\n");
  const std::string all = root->Print();
  EXPECT_THAT(all, testing::HasSubstr("[CategoryHolderDic<Dictionary(string, MivoDressCategoryHolder)>], "
                                      "count=[4]: {\n\ttop:\n\t[MivoDressCategoryHolder: id=top "));
  EXPECT_THAT(all, testing::HasSubstr(
                       "\t\t\t[MivoRoleDressItemHolder: id=scarf order=-1 , price=0, lockType=Non]\n"));
}

TEST_F(WardrobeTest, PlansWhatGoesOn) {
  struct Row {
    Ids asked, added, removed;
  };
  const Row rows[] = {
      {{"scarf"}, {"scarf"}, {}},
      {{"top2", "scarf"}, {"scarf", "top2"}, {"top1"}},
      {{"top2", "gown1"}, {"gown1"}, {"top1", "bottom1"}},  // the later one wins
      {{"gown1", "top2"}, {"top2", "bottom1"}, {"top1", "bottom1"}},
      {{"no such thing"}, {}, {}},
  };
  Wear({"top1", "bottom1"});
  for (const Row& row : rows) {
    const auto plan = data->PrepareAddDressItems(row.asked);
    EXPECT_EQ(plan.added, row.added) << row.asked.front();
    EXPECT_EQ(plan.removed, row.removed) << row.asked.front();
  }
  EXPECT_TRUE(HasLogged("item [no such thing] NOT exists in asset config"));
  EXPECT_FALSE(HasLogged("[lost]"));  // nobody asked for it
}

TEST_F(WardrobeTest, NeverLeavesTheBodyBare) {
  Wear({"top2", "bottom2", "scarf"});
  Apply(data->PrepareAddDressItems({"gown1"}));
  EXPECT_THAT(data->GetAllDressIds(), ElementsAre("scarf", "gown1"));
  // Trousers go with the top that was worn before the gown.
  const auto plan = data->PrepareAddDressItems({"bottom1"});
  EXPECT_THAT(plan.added, ElementsAre("bottom1", "top2"));
  EXPECT_THAT(plan.removed, ElementsAre("gown1"));

  Apply(data->PrepareRemoveDressItems({"gown1", "scarf"}));
  EXPECT_THAT(data->GetAllDressIds(), ElementsAre("bottom2", "top2"));
  Apply(data->PrepareRemoveDressItems({"top2"}));
  EXPECT_THAT(data->GetAllDressIds(), ElementsAre("bottom2", "top1"));
}

TEST_F(WardrobeTest, KeepsOnWhatNothingCanReplace) {
  data = std::make_unique<MivoRoleDressData>(root, Ids{});
  Wear({"top1"});
  const auto plan = data->PrepareRemoveDressItems({"top1"});
  EXPECT_THAT(plan.added, IsEmpty());
  EXPECT_THAT(plan.removed, IsEmpty());
}

TEST_F(WardrobeTest, DrawsSuitsByChance) {
  const auto dress = root->GetRoleDressHolder("common");
  std::map<std::string, int> drawn;
  for (int i = 0; i < 400; ++i) {
    for (const auto& item : dress->GetRandomSuitItemHolders({}, {}, false)) {
      ++drawn[item->LinkedDressItemHolder->Category().id];
    }
  }
  EXPECT_EQ(drawn["top"], 400);
  EXPECT_NEAR(drawn["extra"], 200, 60);
}

TEST_F(WardrobeTest, AnswersForOneScene) {
  const auto dress = root->GetRoleDressHolder("common");
  const auto scene = dress->GetSceneHolder("common");
  // One thing of each category that it has, in this order.
  const Ids suit = scene->GetRandomSuitItemIds(Ids{"extra", "bottom", "top"}, false);
  ASSERT_EQ(suit.size(), 2u);
  EXPECT_EQ(suit[0], "scarf");
  EXPECT_EQ(root->GetItemHolder(suit[1])->Category().id, "top");
  const Ids drawn = scene->GetRandomSuitItemIds(false);
  EXPECT_TRUE(drawn.size() == 1 || drawn.size() == 2);

  EXPECT_EQ(dress->GetSceneHoldersContainItem("top", "top1").size(), 1u);
  EXPECT_TRUE(dress->GetSceneHoldersContainItem("extra", "top1").empty());
  scene->GetItemHolder("top2")->price = 5;
  scene->GetItemHolder("scarf")->price = 5;
  EXPECT_EQ(dress->GetUnOwnedItemHolders(true).size(), 2u);
  EXPECT_THAT(IdsOf(dress->GetUnOwnedItemHolders("common", Ids{"top"}, true)), ElementsAre("top2"));
  EXPECT_TRUE(dress->GetUnOwnedItemHolders("elsewhere", Ids{"top"}, true).empty());
  EXPECT_EQ(root->GetRoleRandomItemHolder("stranger", "extra", false)->id, "scarf");
}

}  // namespace
}  // namespace Tamsel
