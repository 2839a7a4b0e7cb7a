#include "publishing/SocialService.h"

#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"
#include "publishing/QvPCore.h"

namespace Orvane {
namespace {

template <class Contract>
Ref<Contract> Service(Ref<Contract> (HalvoMgr::*get)()) {
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  return manager ? ((*manager).*get)() : nullptr;
}

Ref<IHalvoSocial> Social() {
  return Service(&HalvoMgr::GetSocial);
}
Ref<IHalvoRateUs> RateUs() {
  return Service(&HalvoMgr::GetRateUs);
}

}  // namespace

// ---- SocialService

void SocialService::OnInjected() {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  hub.onSocialAuthenticate.Add(this, &SocialService::OnAuthenticate);
  hub.onSocialSignOut.Add(this, &SocialService::OnSignOut);
}

void SocialService::Init() {
  if (const auto social = Social()) social->Init();
}
void SocialService::Authenticate() {
  if (const auto social = Social()) social->Authenticate();
}
void SocialService::SignOut() {
  if (const auto social = Social()) social->SignOut();
}
void SocialService::ReportProgress(const std::string& achievementID, double progress) {
  if (const auto social = Social()) social->ReportProgress(achievementID, progress);
}
void SocialService::ResetAllAchievements() {
  if (const auto social = Social()) social->ResetAllAchievements();
}
void SocialService::SetPlayerScore(const std::string& leaderboardId, std::int64_t score) {
  if (const auto social = Social()) social->SetPlayerScore(leaderboardId, score);
}
void SocialService::ShowLeaderboard() {
  if (const auto social = Social()) social->ShowLeaderboard();
}
void SocialService::ShowAchievements() {
  if (const auto social = Social()) social->ShowAchievements();
}
bool SocialService::IsAuthenticated() const {
  const auto social = Social();
  return social && social->IsAuthenticated();
}
std::string SocialService::SocialId() const {
  const auto social = Social();
  return social ? social->SocialId() : "";
}

// ---- ShareService

void ShareService::Init() {
  Log::Info("ShareService : Init");
}

// ---- RateUsService

void RateUsService::OnInjected() {
  isActive_ = QvPCore::Instance()->IsIncluded(&QvPIncludedServicesScriptableObject::rateUs, true);
}

bool RateUsService::SmallSatisfactionPointReached() {
  const auto rateUs = RateUs();
  return rateUs && rateUs->SmallSatisfactionPointReached();
}

bool RateUsService::LargeSatisfactionPointReached() {
  const auto rateUs = RateUs();
  return rateUs && rateUs->LargeSatisfactionPointReached();
}

bool RateUsService::ShouldShowRateUs() {
  const auto rateUs = isActive_ ? RateUs() : nullptr;
  return rateUs && rateUs->ShouldShowRateUs();
}

void RateUsService::Show(bool userAction) {
  if (const auto rateUs = RateUs()) rateUs->Show(userAction);
}

void RateUsService::DialogResultEvent(RateUsDialogResult result, bool never, bool userAction) {
  const auto rateUs = RateUs();
  if (!rateUs) return;
  if (result == RateUsDialogResult::Rate) rateUs->Show(userAction);
  if (never) rateUs->NeverShow();
}

}  // namespace Orvane
