// The lists of the makeup scene: the categories, and the items of the chosen one, with marks on what
// the character wears. It stands beside the scene's manager.
#pragma once

#include <vector>

#include "characters/MivoRoleControl.h"
#include "game/activities/makeup/MakeupButtons.h"
#include "game/activities/makeup/MakeupRoleData.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Game {

class MakeupNewControl;

class GameMakeupUIControl : public GameView {
 public:
  // Makes the row for the present character and opens the first category.
  void Init();

  // None when the list does not show it now.
  Ref<MakeupItemButton> GetItemButton(MivoMakeupCategory category, int index) const;
  // The accessories have changed.
  void SetAccessaryEnable();

  const std::vector<Ref<MakeupItemButton>>& ButtonList() const { return buttonList_; }
  const std::vector<Ref<MakeupCategoryButton>>& CategoryButtonList() const { return categoryButtonList_; }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void InitCategories();
  void PlaceCategories();
  void OnCategoryClick(Ref<MakeupCategoryButton> button);
  void InitCategoryItems();
  Colour SkinColour() const;
  // What is worn of a category.
  std::vector<int> GetItemIndexs(MivoMakeupCategory category) const;

  Inject<MakeupCategoryClickSignal> categoryClickSignal_{this};
  Inject<IMivoMakeupData> makeupData_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoRoleControl> roleControl_{this};
  Inject<MakeupRoleData> makeupRoleData_{this};

  Ref<MakeupNewControl> makeupControl_;
  Ref<SceneObject> categoryGrid_;
  Ref<MivoScrollControl> itemScroll_;
  Ref<MakeupCategoryButton> curCategoryButton_;
  std::vector<Ref<MakeupCategoryButton>> categoryButtonList_;
  float categoryRoom_ = 0;  // for which they are placed
  std::vector<Ref<MakeupItemButton>> buttonList_;
};

}  // namespace Game
