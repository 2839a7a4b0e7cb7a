// A place in the player's routine. A move goes in, and comes out again when it is dragged away or crossed
// out.
#pragma once

#include <memory>

#include "game/progress/GameRecordStateModel.h"
#include "game/progress/GameVideoData.h"
#include "game/progress/ProgressSignals.h"
#include "studio/widgets/MivoUIDragButton.h"

namespace Game {

class GameDanceSelectDanceUIControl;

// A bonus place may stay empty.
enum class SkillItemType { Normal, Bonus };
BOOST_DESCRIBE_ENUM(SkillItemType, Normal, Bonus)

class GameDanceSelectSkillItemButton : public MivoUIDragButton {
 public:
  void AddSkill(const std::shared_ptr<GameSkillsData>& skillData, std::shared_ptr<Sprite> sprite);
  void RemoveSkill();
  // From now on it only shows its move: nothing takes it out.
  void InitDanceSkillUI();

  bool IsFill() const { return skillData_ != nullptr; }
  SkillItemType Type() const { return itemType_; }
  // None while it is empty.
  const std::shared_ptr<GameSkillsData>& SkillData() const { return skillData_; }
  // In the world.
  Vector3 GetIconPos() const { return icon_->Host().Transform().Position(); }

  // Marks the place that was filled last.
  void SetTipActive(bool isActive) { tip_->SetActive(isActive); }
  // Shows how much of its move is over while the routine is rehearsed.
  void StartFillTip();
  void StopFillTip();

  // A click does nothing.
  void OnClick() override {}
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnKvDragStart(const PointerEvent& eventData) override;
  void OnKvDragEnd(const PointerEvent& eventData) override;
  void OnMoveBackFinish() override;
  void AbandonDrag() override;

  virtual void OnFillStateChange(bool isFilled);

 private:
  void ReturnToPlace();
  void ShowMarks();

  Ref<Image> icon_, fillImage_;
  Ref<SceneObject> tip_, deleteBtn_;
  Ref<GameDanceSelectDanceUIControl> selectDanceUIControl_;
  SkillItemType itemType_ = SkillItemType::Normal;
  Ref<SceneObject> dragParent_;  // above all places
  std::shared_ptr<GameSkillsData> skillData_;
  Ref<SceneObject> place_;  // of the part that is dragged
  Vector3 rest_{0};         // of that part, in the world
  int fillUniqueId_ = 0;
  bool tipStatus_ = false;  // before the drag
  bool isOnlyShown_ = false;
};

// Sends a bonus to the counter when it is filled. The next one is there after a battle.
class SelectSkillBonusButton : public GameDanceSelectSkillItemButton {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void OnFillStateChange(bool isFilled) override;

 private:
  void ShowEffect() {
    if (bounsObj_->Active()) effect_->SetActive(true);
  }
  void UseBonus();

  Inject<IGameDB> gameDB_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GenerateBounsSingal> generateBounsSingal_{this};
  Inject<FTUEShowEffectSignal> showEffectSignal_{this};

  Ref<SceneObject> bonusTip_, effect_, bounsObj_;
};

// Takes the move out of its place.
class GameDanceDeleteSkillButton : public MivoUINormalButton {
 public:
  void OnClick() override;
};

}  // namespace Game
