// What one visit to the clinic knows: which tools have helped, and how the patient takes each of them.
#pragma once

#include <map>
#include <set>

#include "engine/scene/SceneObject.h"
#include "game/activities/clinic/ClinicSignals.h"
#include "game/common/PoseAnimationData.h"
#include "game/progress/ProgressSignals.h"

namespace Game {

class ClinicData : public Injectable {
 public:
  static constexpr int kTools = 8;

  bool GetClinicItemState(GameClinicItemId id) const { return completed_.contains(id); }
  // The tool has done all that it can. The first time it earns its points; there is no way back.
  void SetClinicItemState(GameClinicItemId id);
  bool IsAllComplete() const { return completed_.size() == kTools; }
  // A tool helps as soon as it is where it belongs, however long the patient takes over it.
  void SetHelped(GameClinicItemId id) { helped_.insert(id); }
  bool HaveAllHelped() const { return helped_.size() == kTools; }
  // From then on the patient looks forward to the rest.
  bool IsHalfComplete() const { return completed_.size() >= kTools / 2; }
  // True once, after the last tool: the player is to see the patient cheer before anything else moves.
  bool TakeWinWait();

  // Where the tool lies. The first object that is named for it stays.
  void AddTreatItems(GameClinicItemId id, const Ref<SceneObject>& target) { treatItems_.emplace(id, target); }
  Ref<SceneObject> GetTreatItem(GameClinicItemId id) const;

  // None for the X-ray, which nobody feels.
  static KvAnimation GetItemAnim(GameClinicItemId id, bool isGirl);

  // The patient cheers, and goes on being well.
  static KvAnimation GetWinAnim(bool isGirl);
  static KvAnimation GetWellAnim(bool isGirl);

  // Takes the tools away.
  void Clean();

 private:
  Inject<GenerateStarSingal> generateStarSignal_{this};
  std::set<GameClinicItemId> helped_, completed_;
  std::map<GameClinicItemId, Ref<SceneObject>> treatItems_;
  bool hasWaited_ = false;
};

// How patients wait: a pose, and then they keep still for a while. Nobody smiles before something has helped,
// and nobody suffers once half of it is over.
class ClinicAnimationData final : public PoseAnimationData {
 public:
  explicit ClinicAnimationData(bool isGirl);
  KvAnimation GetNextAnimData() override;
  void SetIsBetter() { isBetter_ = true; }
  void SetIsHalfWell() { isHalfWell_ = true; }
  void SetPoseEnable(bool isOn) { SetEnableSwitch(isOn); }
  const KvAnimation& RestData() const { return isHalfWell_ ? betterData_ : StandbyData(); }
  const KvAnimation& SmileData() const { return PoseData().back(); }

 private:
  KvAnimation betterData_;
  bool isBetter_ = false, isHalfWell_ = false;
};

}  // namespace Game
