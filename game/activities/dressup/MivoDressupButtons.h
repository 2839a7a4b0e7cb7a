// The two kinds of buttons of the dress-up scene: tabs, and the clothes in their list.
#pragma once

#include <memory>
#include <string>

#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/ui/Image.h"
#include "game/activities/dressup/MivoDressupData.h"
#include "game/activities/dressup/MivoDressupSceneModule.h"
#include "game/common/GameButtonStateControl.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/SmallStateModels.h"
#include "studio/MivoScrollDragButton.h"

namespace Game {

class MivoDressupCategoryButton : public MivoUINormalButton {
 public:
  static constexpr char DefaultDressupCategoryPath[] = "prefabs/Dressup_Category";

  static Ref<MivoDressupCategoryButton> Create(GameRoleID roleID, const GameDressCategory& category,
                                               const Ref<Transform>& parent);
  void InitInfo(GameRoleID roleID, const GameDressCategory& category);
  // Whether the whole tab opens with a video.
  void InitLockState(bool needRV);

  const GameDressCategory& Category() const { return dressupCategoryData_; }
  // A chosen tab is no button.
  bool IsTouchEnabled() const override { return !isSelect_ && MivoUINormalButton::IsTouchEnabled(); }
  void OnClick() override;

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void ChangeStatus();
  void InitTipStatus();
  void OnCategoryClick(Ref<MivoDressupCategoryButton> button);

  Inject<MivoDressupCategoryBtnClickSignal> dressupCategoryBtnClick_{this};
  Inject<GameCenterRecordModel> gamecenterRecordModel_{this};
  Inject<CategoryRVStateModel> rvStateModel_{this};

  GameDressCategory dressupCategoryData_;
  bool isSelect_ = false;
  Ref<Image> categoryIcon_, categoryBG_, categoryActive_;
  Ref<SceneObject> rewardTip_;  // how many new clothes were won
  Ref<GameButtonStateControl> buttonState_;
  Colour selectedColour_{1, 1, 1, 1};  // of the icon, on the open tab
};

class MivoDressupItemButton : public MivoScrollDragButton {
 public:
  using Item = std::shared_ptr<MivoRoleDressItemHolder>;

  static Ref<MivoDressupItemButton> Create(const std::string& path, const Item& item,
                                           const Ref<Transform>& parent);
  void InitInfo(const Item& item);
  void SetSpriteSize(float x, float y);

  const Item& DressItemData() const { return dressItemData_; }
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
  void MarkAsRead();
  void ChangeClothes();
  void OnAdded(std::shared_ptr<MivoDressItemModelSet> item);
  void OnChanged();
  void OnItemClick(Ref<MivoDressupItemButton> /*button*/) { ChangeStatus(); }

  Inject<GameCenterRecordModel> recordModel_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoRoleControl> roleControl_{this};
  Inject<MivoDressupItemBtnClickSignal> dressupItemBtnClickSignal_{this};
  Inject<MivoDressStateModel> dressStateModel_{this};

  Ref<Image> icon_, select_;
  Ref<SceneObject> achievementLock_, rewardEffect_;
  Item dressItemData_;
  Ref<GameButtonStateControl> buttonState_;
};

}  // namespace Game
