// A move in the list. A tap or a drag puts it into the routine, and the crew shows it.
#pragma once

#include <memory>

#include "characters/MivoDressStateModel.h"
#include "game/common/GameButtonStateControl.h"
#include "game/contest/ContestSignals.h"
#include "game/progress/GameVideoData.h"
#include "studio/widgets/MivoScrollDragButton.h"

namespace Game {

class GameDanceSelectDanceUIControl;

class GameDanceSkillListItemButton : public MivoScrollDragButton {
 public:
  // None when there is no template.
  static Ref<GameDanceSkillListItemButton> Create(const Ref<GameDanceSelectDanceUIControl>& uiControl,
                                                  const std::shared_ptr<GameSkillsData>& skillData,
                                                  const Ref<Transform>& parent);
  // For one that stands in a scene already.
  void InitInfo(const Ref<GameDanceSelectDanceUIControl>& uiControl,
                const std::shared_ptr<GameSkillsData>& skillData);

  std::shared_ptr<GameSkillsData> m_DanceSkillData;
  // Flies to its place in the routine.
  Ref<Image> m_DragImage;

  // It opens with a video.
  bool IsLocked() const;

  // A hand that points the move out.
  void ShowTip();
  void HideTip();
  bool HasTip() const { return tip_->Active(); }
  // Shows how much of the move is still to come while the crew shows it.
  void StartFillTip();
  void StopFillTip();

  void OnClick() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void OnStartDarg() override;
  void OnKvDragEnd(const PointerEvent& eventData) override;
  void OnMoveBackFinish() override;
  void AbandonDrag() override;

 private:
  // Asks for a video when the move is locked.
  bool MayUse();
  // The crew shows it, and its bonus counts. It goes to the place, if there is one.
  void Use(const Ref<GameDanceSelectSkillItemButton>& place);
  void OnMoveUsed(Ref<GameDanceSkillListItemButton> button, Ref<GameDanceSelectSkillItemButton> place);

  Inject<GameDanceSkillItemBtnClickSignal> danceSkillItemBtnClick_{this};
  Inject<MivoDressStateModel> dressStateModel_{this};

  Ref<Image> icon_, dragIcon_, iconTip_;
  Ref<SceneObject> tip_;
  Ref<GameDanceSelectDanceUIControl> danceSelectUIControl_;
  Ref<GameButtonStateControl> buttonState_;
  int fillUniqueId_ = 0;
  bool isPulledOut_ = false;
  double useTime_ = -1;  // when it last got a place by a tap
};

}  // namespace Game
