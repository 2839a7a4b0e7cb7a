// A thing for the stage, in the list of its kind.
#pragma once

#include "characters/MivoDressStateModel.h"
#include "game/common/GameButtonStateControl.h"
#include "game/progress/ContestCategory.h"
#include "studio/MivoScrollDragButton.h"

namespace Game {

class ContestItemButton : public MivoScrollDragButton {
 public:
  // None when there is no template.
  static Ref<ContestItemButton> Create(ContestCategory category, int index, const Ref<Transform>& parent);

  // One with a lock has to be opened before it can be picked, and is picked as soon as it is.
  void SetLockState(MivoLockType lockType);
  void SetSelected(bool isSelected) { m_Selected->SetActive(isSelected); }
  ContestCategory category() const { return m_Category; }
  int index() const { return m_index; }
  Callback<Ref<ContestItemButton>> onItemClick;

  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  void InitInfo(ContestCategory category, int index);

  Inject<MivoDressStateModel> dressStateModel{this};

  Ref<Image> m_Icon;
  Ref<SceneObject> m_Selected;
  ContestCategory m_Category = ContestCategory::None;
  int m_index = 0;
  Ref<GameButtonStateControl> m_StateControl;
};

}  // namespace Game
