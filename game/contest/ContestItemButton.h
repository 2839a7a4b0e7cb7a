// A thing for the stage, in the list of its kind.
#pragma once

#include "characters/MivoDressStateModel.h"
#include "game/common/GameButtonStateControl.h"
#include "game/progress/ContestCategory.h"
#include "studio/widgets/MivoScrollDragButton.h"

namespace Game {

class ContestItemButton : public MivoScrollDragButton {
 public:
  // None when there is no template.
  static Ref<ContestItemButton> Create(ContestCategory category, int index, const Ref<Transform>& parent);

  // One with a lock has to be opened before it can be picked, and is picked as soon as it is.
  void SetLockState(MivoLockType lockType);
  void SetSelected(bool isSelected) { selected_->SetActive(isSelected); }
  ContestCategory category() const { return category_; }
  int index() const { return index_; }
  Callback<Ref<ContestItemButton>> onItemClick;

  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  void InitInfo(ContestCategory category, int index);

  Inject<MivoDressStateModel> dressStateModel_{this};

  Ref<Image> icon_;
  Ref<SceneObject> selected_;
  ContestCategory category_ = ContestCategory::None;
  int index_ = 0;
  Ref<GameButtonStateControl> stateControl_;
};

}  // namespace Game
