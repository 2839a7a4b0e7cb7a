// The interface of the dress-up scene: tabs, the list of clothes, the panel with the tasks and the tutorial's
// hand. It stands beside the scene's manager.
#pragma once

#include <string>
#include <vector>

#include "characters/MivoRoleControl.h"
#include "game/activities/dressup/MivoDressupButtons.h"
#include "game/progress/ProgressSignals.h"
#include "game/tutorial/StoryHand.h"
#include "studio/screens/SceneSignals.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Game {

class MivoDressupUIControl : public GameView {
 public:
  // Makes the tabs and opens the first one.
  void Init(const std::vector<GameDressCategory>& categories);

  // Nothing happens without a panel.
  void HideDrag();

  // What the list shows now.
  const std::vector<Ref<MivoDressupItemButton>>& ItemButtons() const { return itemButtons_; }

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void InitCategories(const std::vector<GameDressCategory>& categories);
  void OnDressupCategoryBtnClick(Ref<MivoDressupCategoryButton> button);
  void UpdateItemList();
  void InitCategoryItems();
  RoleItems ItemsOf(EDressupCategory category) const;
  // On the rails behind the character hangs what it could wear.
  void HangClothes();
  void OnLoadingFinished();
  // Clothes with a bonus glow, in each list that opens from now on.
  void OnShowEffect() { showsBonuses_ = true; }

  // The tutorial has one thing to point at here; its place is the scene's.
  void ShowHand(std::string path, Vector2 offset, bool showMask);
  void ShowHandRect(std::string path, Vector2 offset, Vector4 rect, bool showMask, float alpha);

  Inject<MivoDressupCategoryBtnClickSignal> dressupCategoryBtnClickSignal_{this};
  Inject<MivoDressupItemBtnClickSignal> dressupItemBtnClickSignal_{this};
  Inject<MivoRoleControl> roleControl_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoDressupData> dressupData_{this};
  Inject<GameCenterRecordModel> gamecenterRecordModel_{this};
  Inject<MivoSceneLoadingFinishSignal> loadFinishedSignal_{this};
  Inject<FTUEShowEffectSignal> showEffectSignal_{this};

  Ref<SceneObject> categoryScroll_;
  Ref<MivoScrollControl> itemScroll_;
  Ref<SceneObject> rails_;
  Ref<SceneObject> drag_;  // shows that the character can be turned
  Ref<StoryHand> hand_;
  std::vector<Ref<MivoDressupCategoryButton>> categoryButtons_;
  GameDressCategory category_;
  bool showsBonuses_ = false;
  std::vector<Ref<MivoDressupItemButton>> itemButtons_;
};

}  // namespace Game
