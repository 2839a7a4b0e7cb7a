#include "data/GameElementData.h"
#include "foundation/QvPlayerPrefs.h"
#include "studio/records/MivoLockableStateModel.h"
#include "studio/screens/MivoAdsControl.h"
#include "studio/widgets/MivoLockableStateControl.h"
#include "tests/studio/WidgetTest.h"

namespace Tamsel {
namespace {

using State = MivoLockableStateControl::LabelState;
using testing::ElementsAre;

class WardrobeState : public StoredLockableState<WardrobeState> {
 public:
  std::string GetStateName() const override { return "CategoryRVData"; }
};

class WardrobeModel : public MivoLockableStateModel<WardrobeState> {
 public:
  std::string Saved() { return gameDB_->LoadState<WardrobeState>()->ToLogString(); }
};

class LocksTest : public WidgetTest {
 protected:
  LocksTest() {
    GameContext().Binder().Bind<WardrobeModel>().Singleton();
    model = GameContext().Binder().Get<WardrobeModel>();
  }

  Ref<MivoLockableStateControl> ShowItem(const MivoLockableItemData& data) {
    const auto badge = Show<MivoLockableStateControl>("ui/ItemTile");
    badge->InitState(data, model);
    return badge;
  }
  void SetVideoReady(bool isReady) { Get<RewardedAdReadySignal>().Dispatch(isReady); }
  void EndVideo(const std::string& key, bool isWatched = true) {
    Get<RewardedAdResultSignal>().Dispatch(isWatched, GameElementData::CreateState(key, 0));
  }

  // The badges that can be seen, with what is written on them.
  static std::string Shown(const MivoLockableStateControl& badge) {
    std::string shown;
    for (const auto& label :
         {badge.GetFreeLabel(), badge.LockLabel(), badge.PriceLabel(), badge.LevelLabel()}) {
      if (!label->Active()) continue;
      shown += label->Name();
      if (const auto text = label->Find<Label>()) shown += " " + text->Text();
    }
    return shown;
  }

  std::shared_ptr<WardrobeModel> model;
};

TEST_F(LocksTest, ShowsWhatOpensTheItem) {
  using Type = MivoLockType;
  struct Case {
    MivoLockableItemData item;
    bool isVideoReady, isTempUnlocked;
    State state;
    std::string shown;
  };
  const std::vector<Case> cases = {
      {{"a", 0, 0, Type::Non}, false, false, State::None, ""},
      {{"a", 5, 0, Type::Non}, false, false, State::Price, "Price 5"},
      {{"a", 0, 0, Type::IAP}, false, false, State::None, ""},
      {{"a", 50, 0, Type::Gold}, false, true, State::Price, "Price 50"},
      {{"a", 0, 0, Type::RV}, true, false, State::GetFree, "Video"},
      {{"a", 0, 0, Type::RV}, false, false, State::Lock, "Lock"},
      {{"a", 0, 0, Type::RV}, true, true, State::None, ""},
      {{"a", 10, 0, Type::RV}, true, true, State::None, ""},
      {{"a", 10, 0, Type::RV, false}, true, true, State::Price, "Price 10"},
      {{"a", 0, 1, Type::Level}, false, false, State::None, ""},
      {{"a", 0, 3, Type::Level}, false, false, State::Level, "Level 3"},
      {{"a", 0, 0, static_cast<Type>(9)}, true, false, State::Lock, "Lock"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(EnumName(c.item.lockType) + ", price " + std::to_string(c.item.price));
    SetVideoReady(c.isVideoReady);
    model->ClearTempUnlockFlags();
    if (c.isTempUnlocked) model->TempUnlockItem("a");
    const auto badge = ShowItem(c.item);
    EXPECT_EQ(badge->State(), c.state);
    EXPECT_EQ(Shown(*badge), c.shown);
    EXPECT_EQ(badge->IsPurchased(), c.state == State::None);
    EXPECT_EQ(badge->IsLocked(), c.state != State::None && c.state != State::Price);
  }
}

TEST_F(LocksTest, BoughtItemsStayOpenAfterASync) {
  const auto badge = ShowItem({"hat", 5});
  EXPECT_TRUE(badge->Purchase());
  EXPECT_FALSE(badge->Purchase());
  EXPECT_EQ(Shown(*badge), "");
  EXPECT_THAT(model->Saved(), testing::HasSubstr("purchasedItemIds [1]"));

  // The server sends the record back: whoever is asked to buy it again pays twice.
  Get<SyncStatesSignal>().Dispatch({"CategoryRVData"});
  EXPECT_TRUE(model->IsItemPurchased("hat"));
  badge->UpdateState();
  EXPECT_EQ(Shown(*badge), "");
  // A copy knows it too.
  EXPECT_TRUE(model->GetState()->IsItemPurchased("hat"));

  model->PurchaseItems({"hat", "coat", "coat"}, true);
  model->RemovePurchaseItem("hat");
  EXPECT_FALSE(model->IsItemPurchased("hat"));
  EXPECT_THAT(model->Saved(), testing::HasSubstr("purchasedItemIds [2]"));
  model->PurchaseItems({}, true);
  EXPECT_THAT(model->Saved(), testing::HasSubstr("purchasedItemIds [1]"));
}

// The server brings the record at any moment: at the first login, again, and for another player.
TEST_F(LocksTest, WhatAVideoOpenedStaysOpenForThatPlayerOnly) {
  model->PurchaseItem("coat");
  model->TempUnlockItem("hat");
  for (const auto& [player, isOpen] : {std::pair("7", true), std::pair("7", true), std::pair("8", false)}) {
    QvPlayerPrefs::SetValue("playerId", player);
    Get<SyncStatesSignal>().Dispatch({"CategoryRVData"});
    EXPECT_EQ(model->IsTempUnlocked("hat"), isOpen) << player;
  }
}

TEST_F(LocksTest, AVideoOpensTheItemThatAskedForIt) {
  SetVideoReady(true);
  const auto hat = ShowItem({"hat", 0, 0, MivoLockType::RV}),
             coat = ShowItem({"coat", 0, 0, MivoLockType::RV});
  int opened = 0;
  hat->onTempUnlocked.Add([&] { ++opened; });
  hat->TryUnlock();
  coat->TryUnlock();  // one at a time
  EndVideo("coat");
  EXPECT_TRUE(hat->IsLocked());
  EndVideo("hat", false);
  EXPECT_TRUE(hat->IsLocked());
  Frames(1);
  hat->TryUnlock();
  EndVideo("hat");
  EXPECT_FALSE(hat->IsLocked());
  EXPECT_TRUE(coat->IsLocked());
  EXPECT_EQ(opened, 1);

  model->ClearTempUnlockFlags();
  SetVideoReady(false);
  EXPECT_EQ(Shown(*hat), "Lock");
}

// The list is filled anew while the video plays.
TEST_F(LocksTest, AVideoOpensItsItemAfterTheBadgeHasGone) {
  SetVideoReady(true);
  const auto badge = ShowItem({"hat", 0, 0, MivoLockType::RV}),
             other = ShowItem({"coat", 0, 0, MivoLockType::RV});
  badge->TryUnlock();
  Destroy(badge->Host());
  Frames(1);
  EndVideo("hat");
  EXPECT_TRUE(model->IsTempUnlocked("hat"));
  EXPECT_TRUE(ShowItem({"hat", 0, 0, MivoLockType::RV})->IsPurchased());
  EXPECT_TRUE(other->IsLocked());
}

}  // namespace
}  // namespace Tamsel
