#include "game/progress/MivoGcGpgsService.h"

#include "data/StoreConfigModels.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "scenes-ui/AppModalHandle.h"

namespace Game {
namespace {

constexpr char kAgeKey[] = "GameAgeGateAgeKey";

}  // namespace

Ref<MivoGcGpgsService> MivoGcGpgsService::Instance() {
  if (!instance_) {
    const Ref<SceneObject> object = SceneObject::Create("MivoGcGpgsService");
    Scenes::KeepAlive(object);
    instance_ = object->Add<MivoGcGpgsService>();
  }
  return instance_;
}

// ---- Age

bool MivoGcGpgsService::AgeGateAgeSelected() const {
  return recordStateModel_->HasKey(kAgeKey);
}

void MivoGcGpgsService::SetAgeGateAge(int age) {
  recordStateModel_->SetData(kAgeKey, age);
}

bool MivoGcGpgsService::IsGcGpgsAllowed() const {
  return recordStateModel_->GetInt(kAgeKey) > 12;
}

void MivoGcGpgsService::ShowAgeGatePopup() {
  if (AgeGateAgeSelected()) {
    AuthenticateGcGpgs();
    return;
  }
  if (processingAgeGate_) return;
  processingAgeGate_ = true;
  const auto handle = std::make_shared<AppModalHandle>("GameAgeGatePopup", IModalMaskType::NonMasked);
  handle->CloseCompleteEvent().Add(this, &MivoGcGpgsService::OnAgeGatePopupClose);
  modalityManager_->Add(handle, true, false);
}

void MivoGcGpgsService::OnAgeGatePopupClose(Ref<IModalHandle> /*handle*/) {
  processingAgeGate_ = false;
  AuthenticateGcGpgs();
}

// ---- Sign-in

void MivoGcGpgsService::AuthenticateGcGpgs() {
  if (!IsGcGpgsAllowed()) return;
  Log::Info("Initialize social service");
  auto& answered = socialService_->onAuthenticateEvent();
  answered.Remove(this, &MivoGcGpgsService::onAuthenticateEvent);
  answered.Add(this, &MivoGcGpgsService::onAuthenticateEvent);
  Log::Info("SocialService.Init");
  socialService_->Init();
}

void MivoGcGpgsService::onAuthenticateEvent(bool success) {
  Log::Info(success ? "onAuthenticateEvent True" : "onAuthenticateEvent False");
}

// ---- What is reported

void MivoGcGpgsService::SetLeaderboardScoreByName(const std::string& name, int score) {
  SetLeaderboardScoreById(leaderboardConfigModel_->GetLeaderboardId(name), score);
}

void MivoGcGpgsService::SetAchievementProgressByName(const std::string& name, int progress) {
  SetAchievementProgressById(achieveConfigModel_->GetAchievementId(name), progress);
}

}  // namespace Game
