// A place in the player's routine. A move goes in, and comes out again when it is dragged away or crossed
// out.
#pragma once

#include <memory>

#include "game/progress/GameVideoData.h"
#include "game/progress/ProgressSignals.h"
#include "studio/MivoUIDragButton.h"

namespace Game {

class GameDanceSelectDanceUIControl;

// A bonus place may stay empty.
enum class SkillItemType { Normal, Bonus };
BOOST_DESCRIBE_ENUM(SkillItemType, Normal, Bonus)

class GameDanceSelectSkillItemButton : public MivoUIDragButton {
 public:
  void AddSkill(const std::shared_ptr<GameSkillsData>& skillData, std::shared_ptr<Sprite> sprite);
  void RemoveSkill();

  bool IsFill() const { return m_SkillData != nullptr; }
  SkillItemType Type() const { return _type; }
  // None while it is empty.
  const std::shared_ptr<GameSkillsData>& SkillData() const { return m_SkillData; }
  // In the world.
  Vector3 GetIconPos() const { return m_Icon->Host().Transform().Position(); }

  // Marks the place that was filled last.
  void SetTipActive(bool isActive) { m_Tip->SetActive(isActive); }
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

  Ref<Image> m_Icon, m_FillImage;
  Ref<SceneObject> m_Tip, m_DeleteBtn;
  Ref<GameDanceSelectDanceUIControl> m_SelectDanceUIControl;
  SkillItemType _type = SkillItemType::Normal;
  Ref<SceneObject> m_DragParent;  // above all places
  std::shared_ptr<GameSkillsData> m_SkillData;
  Ref<SceneObject> place_;  // of the part that is dragged
  Vector3 rest_{0};         // of that part, in the world
  int m_FillUniqueId = 0;
  bool m_TipStatus = false;  // before the drag
};

// Sends a bonus to the counter when it is filled, once a battle.
class SelectSkillBonusButton : public GameDanceSelectSkillItemButton {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  void OnFillStateChange(bool isFilled) override;

 private:
  void ShowEffect() { _effect->SetActive(true); }

  Inject<GenerateBounsSingal> generateBounsSingal{this};
  Inject<FTUEShowEffectSignal> ShowEffectSignal{this};

  Ref<SceneObject> _bonusTip, _effect, m_BounsObj;
};

// Takes the move out of its place.
class GameDanceDeleteSkillButton : public MivoUINormalButton {
 public:
  void OnClick() override;
};

}  // namespace Game
