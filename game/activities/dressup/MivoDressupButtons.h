// The two kinds of buttons of the dress-up scene: tabs, and the clothes in their list.
#pragma once

#include <memory>
#include <string>

#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "game/activities/CategoryButton.h"
#include "game/activities/dressup/MivoDressupData.h"
#include "game/activities/dressup/MivoDressupSceneModule.h"
#include "game/progress/GameCenterData.h"
#include "studio/widgets/MivoScrollDragButton.h"

namespace Game {

class MivoDressupCategoryButton : public CategoryButton {
 public:
  static constexpr char DefaultDressupCategoryPath[] = "prefabs/Dressup_Category";

  static Ref<MivoDressupCategoryButton> Create(GameRoleID roleID, const GameDressCategory& category,
                                               const Ref<Transform>& parent);
  void InitInfo(GameRoleID roleID, const GameDressCategory& category);

  const GameDressCategory& Category() const { return dressupCategoryData_; }

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  std::string CategoryName() const override { return EnumName(dressupCategoryData_.m_category); }
  void OnChosen() override { dressupCategoryBtnClick_->Dispatch(this); }

 private:
  void InitTipStatus();
  void OnCategoryClick(Ref<MivoDressupCategoryButton> button);
  void OnItemClick(Ref<MivoDressupItemButton> /*button*/) { InitTipStatus(); }

  Inject<MivoDressupCategoryBtnClickSignal> dressupCategoryBtnClick_{this};
  Inject<MivoDressupItemBtnClickSignal> dressupItemBtnClick_{this};
  Inject<GameCenterRecordModel> gamecenterRecordModel_{this};

  GameDressCategory dressupCategoryData_;
  Ref<SceneObject> rewardTip_;  // how many new clothes were won
};

class MivoDressupItemButton : public MivoScrollDragButton {
 public:
  using Item = std::shared_ptr<MivoRoleDressItemHolder>;

  // In which tab's list it stands, and where there, from 0.
  struct Place {
    EDressupCategory tab = EDressupCategory::None;
    int index = 0;
  };

  static Ref<MivoDressupItemButton> Create(const std::string& path, const Item& item, Place place,
                                           const Ref<Transform>& parent);
  void InitInfo(const Item& item, Place place);
  void SetSpriteSize(float x, float y);

  const Item& DressItemData() const { return dressItemData_; }
  // What opened it, or still has to.
  MivoLockType Lock() const { return GameDressupData::LockOf(place_.tab, place_.index); }
  // Nothing but an achievement opens it.
  bool HasToBeWon() const { return achievementLock_ && achievementLock_->Active(); }
  void OnClick() override;

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  // Ticked while the character wears it.
  void ChangeStatus();
  // Clothes that can only be won.
  void InitAcievementLock();
  void InitStateControl();
  void OnReleased();
  void MarkAsRead();
  // In a popup that says how to win it.
  void ShowPrize() const;
  void ChangeClothes();
  void OnAdded(std::shared_ptr<MivoDressItemModelSet> item);
  void OnChanged();
  void OnItemClick(Ref<MivoDressupItemButton> /*button*/) { ChangeStatus(); }

  Inject<GameCenterRecordModel> recordModel_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoRoleControl> roleControl_{this};
  Inject<MivoDressupItemBtnClickSignal> dressupItemBtnClickSignal_{this};
  Inject<MivoDressStateModel> dressStateModel_{this};
  Inject<IGameDB> gameDB_{this};

  Ref<Image> icon_, select_;
  Ref<SceneObject> achievementLock_, rewardEffect_;
  Item dressItemData_;
  Place place_;
  Ref<GameButtonStateControl> buttonState_;
};

}  // namespace Game
