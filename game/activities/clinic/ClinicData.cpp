#include "game/activities/clinic/ClinicData.h"

#include <utility>

#include "characters/AnimationConfig.h"
#include "game/activities/ActivityRules.h"

namespace Game {
namespace {

using A = AnimationConfig;

// Girls and boys sound alike.
KvAnimation WithVoice(const KvAnimation& clip) {
  auto voiced = std::make_shared<KvAnimationData>(*clip);
  voiced->Audio = "voice/" + clip->AnimName;
  return voiced;
}

}  // namespace

void ClinicData::SetClinicItemState(GameClinicItemId id) {
  SetHelped(id);
  if (completed_.insert(id).second) generateStarSignal_->Dispatch(kStepCoins, kStepPoints);
}

bool ClinicData::TakeWinWait() {
  return IsAllComplete() && !std::exchange(hasWaited_, true);
}

Ref<SceneObject> ClinicData::GetTreatItem(GameClinicItemId id) const {
  const auto found = treatItems_.find(id);
  return found == treatItems_.end() ? nullptr : found->second;
}

KvAnimation ClinicData::GetItemAnim(GameClinicItemId id, bool isGirl) {
  switch (id) {
    case GameClinicItemId::Injector:
      return isGirl ? A::CLINIC_DAZHEN : A::CLINIC_DAZHEN_B;
    case GameClinicItemId::Cotton:
    case GameClinicItemId::Spray:
      return isGirl ? A::CLINIC_PENWU : A::CLINIC_PENWU_B;
    case GameClinicItemId::IceBag:
      return isGirl ? A::CLINIC_ICEBAG : A::CLINIC_ICEBAG_B;
    case GameClinicItemId::Thermometer:
      return isGirl ? A::CLINIC_THERMOMETER : A::CLINIC_THERMOMETER_B;
    case GameClinicItemId::Pill:
      return isGirl ? A::CLINIC_CHIYAO : A::CLINIC_CHIYAO_B;
    case GameClinicItemId::Stethoscope:
      return isGirl ? A::CLINIC_ECHOMETER : A::CLINIC_ECHOMETER_B;
    case GameClinicItemId::Perspective:
    case GameClinicItemId::None:
      return nullptr;
  }
  return nullptr;
}

KvAnimation ClinicData::GetWinAnim(bool isGirl) {
  return WithVoice(isGirl ? A::CLINIC_SHENGLI : A::CLINIC_SHENGLI_B);
}

KvAnimation ClinicData::GetWellAnim(bool isGirl) {
  return isGirl ? A::CLINIC_OK_STAND : A::CLINIC_OK_STAND_B;
}

void ClinicData::Clean() {
  for (const auto& [id, tool] : treatItems_) {
    if (tool) Destroy(tool);
  }
  treatItems_.clear();
  helped_.clear();
  completed_.clear();
}

ClinicAnimationData::ClinicAnimationData(bool isGirl)
    : PoseAnimationData(isGirl ? A::CLINIC_STANDBY01 : A::CLINIC_STANDBY01_B,
                        {WithVoice(isGirl ? A::CLINIC_STANDBY02 : A::CLINIC_STANDBY02_B),
                         WithVoice(isGirl ? A::CLINIC_SMILE : A::CLINIC_SMILE_B)},
                        kIdlesBetweenPoses),
      betterData_(isGirl ? A::CLINIC_BETTER : A::CLINIC_BETTER_B) {
  BeginWithPose();
}

KvAnimation ClinicAnimationData::GetNextAnimData() {
  const KvAnimation next = PoseAnimationData::GetNextAnimData();
  if (next == StandbyData()) return RestData();
  if (isHalfWell_) return SmileData();
  return isBetter_ ? next : PoseData().front();
}

}  // namespace Game
