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

  const GameDressCategory& Category() const { return m_DressupCategoryData; }
  // A chosen tab is no button.
  bool IsTouchEnabled() const override { return !m_IsSelect && MivoUINormalButton::IsTouchEnabled(); }
  void OnClick() override;

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  void ChangeStatus();
  void InitTipStatus();
  void OnCategoryClick(Ref<MivoDressupCategoryButton> button);

  Inject<MivoDressupCategoryBtnClickSignal> dressupCategoryBtnClick{this};
  Inject<GameCenterRecordModel> gamecenterRecordModel{this};
  Inject<CategoryRVStateModel> RvStateModel{this};

  GameDressCategory m_DressupCategoryData;
  bool m_IsSelect = false;
  Ref<Image> m_CategoryIcon, m_CategoryBG, m_CategoryActive;
  Ref<SceneObject> m_RewardTip;  // how many new clothes were won
  Ref<GameButtonStateControl> m_ButtonState;
  Colour selectedColour_{1, 1, 1, 1};  // of the icon, on the open tab
};

class MivoDressupItemButton : public MivoScrollDragButton {
 public:
  using Item = std::shared_ptr<MivoRoleDressItemHolder>;

  static Ref<MivoDressupItemButton> Create(const std::string& path, const Item& item,
                                           const Ref<Transform>& parent);
  void InitInfo(const Item& item);
  void SetSpriteSize(float x, float y);

  const Item& DressItemData() const { return m_DressItemData; }
  void OnClick() override;

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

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

  Inject<GameCenterRecordModel> recordModel{this};
  Inject<GameGlobalData> gameGlobalData{this};
  Inject<MivoRoleControl> roleControl{this};
  Inject<MivoDressupItemBtnClickSignal> dressupItemBtnClickSignal{this};
  Inject<MivoDressStateModel> dressStateModel{this};

  Ref<Image> m_Icon, m_Select;
  Ref<SceneObject> m_AchievementLock, m_RewardEffect;
  Item m_DressItemData;
  Ref<GameButtonStateControl> m_ButtonState;
};

}  // namespace Game
