#include "game/map/RankPopupControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/DebugItem.h"
#include "game/progress/GameVideoData.h"
#include "studio/KvTool.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLoad.h"
#include "studio/MivoMainController.h"
#include "studio/MivoSprite.h"

namespace Game {
namespace {

constexpr int kRowsAFrame = 10;

}  // namespace

// ---- RankItemButton

void RankItemButton::Members(MemberList& list) {
  RankRow::Members(list);
  list("head", headIcon);
  list("avatar", headBg);
  list("name", nameText);
  list("score", scoreText);
  list("videoButton", videoButton);
  list("videoNew", videoNew);
}

void RankItemButton::AddListeners() {
  RankRow::AddListeners();
  videoButton->OnClickEvent().Add(this, &RankItemButton::OnVideoButtonClick);
}

void RankItemButton::RemoveListeners() {
  videoButton->OnClickEvent().Remove(this, &RankItemButton::OnVideoButtonClick);
  RankRow::RemoveListeners();
}

Ref<RankItemButton> RankItemButton::Create(const Ref<Transform>& parent, const RankCharacterData& data) {
  const Ref<RankItemButton> row = MivoLoad::Instantiate<RankItemButton>("RankItem", parent);
  if (row) row->SetData(data);
  return row;
}

void RankItemButton::SetData(const RankCharacterData& data) {
  nameText->SetText(data.Name);
  scoreText->SetText(std::to_string(data.fansNum));
  mine_->SetActive(data.isMy);
  const auto portrait = data.isMy ? CharacterImageGraber::Instance()->GrabSprite() : nullptr;
  headIcon->Host().SetActive(portrait != nullptr);
  headBg->Host().SetActive(!portrait);
  if (portrait) {
    headIcon->SetSprite(portrait);
  } else {
    MivoSprite::SetSprite(*headBg, data.avatarImage);
  }
  if (data.isMy) SetVideo(recordModel->MyNewestVideo());
}

void RankItemButton::SetVideo(const std::string& record) {
  m_SelfVideoData = record.empty() ? nullptr : FromJson<GameVideoData>(record).record;
  videoButton->Host().SetActive(m_SelfVideoData != nullptr);
  videoNew->SetActive(m_SelfVideoData && m_SelfVideoData->m_NewVideo);
}

void RankItemButton::OnVideoButtonClick(Ref<MivoUINormalButton> /*button*/) {
  m_SelfVideoData->m_NewVideo = false;
  videoNew->SetActive(false);
  recordModel->SetMyNewestVideo(ToJson(*m_SelfVideoData));
}

std::string RankItemButton::MedalOf(int place) const {
  return "ranking_" + std::to_string(place) + "st";
}

// ---- CountryItemButtton

void CountryItemButtton::Members(MemberList& list) {
  RankRow::Members(list);
  list("up", m_UpScore);
  list("flag", m_FlagImage);
  list("country", m_CountryText);
  list("score", m_ScoreText);
}

Ref<CountryItemButtton> CountryItemButtton::Create(const Ref<Transform>& parent, const CountryData& data) {
  const Ref<CountryItemButtton> row = MivoLoad::Instantiate<CountryItemButtton>("RankContryItem", parent);
  if (row) row->SetData(data);
  return row;
}

void CountryItemButtton::SetData(const CountryData& data) {
  m_CountryText->SetText(data.countryName);
  m_ScoreText->SetText(std::to_string(data.score));
  MivoSprite::SetSprite(*m_FlagImage, data.countrySimpleName);
  mine_->SetActive(data.isMy);
}

void CountryItemButtton::ShowUp() {
  m_UpScore->SetActive(true);
  KvTool::SetImageOpacity(*m_UpScore->Get<Image>(), 0);
  Tween::Alpha(m_UpScore, 1, 0.5f).PingPong(5);
  MivoLoad::Instantiate("CountryUpParicle", Host().Transform());
}

std::string CountryItemButtton::MedalOf(int place) const {
  return "ico_top" + std::to_string(place);
}

// ---- RankRecordTimeView

void RankRecordTimeView::OnStarted() {
  GameView::OnStarted();
  Run(StartRecordTime());
}

Routine RankRecordTimeView::StartRecordTime() {
  for (;;) {
    recordStateModel->SetRecordTime(DateTime::Now());
    co_await Seconds(300);
  }
}

// ---- RankPopupControl

void RankPopupControl::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("scaleParent", m_ScaleParent);
  list("origin", m_Origin);
  list("time", m_AnimDuration);
  list("fans", fans_);
  list("countries", countries_);
  list("fansTab", fansTab_);
  list("countriesTab", countriesTab_);
  list("storyFlag", m_ftueFlag);
  list("hand", handTip);
  list("debugButton", debugButton_);
  list("debugPanel", m_DebugModePanel);
  list("debugRows", debugRows_);
}

void RankPopupControl::AddListeners() {
  BackButtonView::AddListeners();
  buttonClickSignal->AddListener(this, &RankPopupControl::OnUIButtonClick);
  SubscribeToBackButtonEvent();
}

void RankPopupControl::RemoveListeners() {
  buttonClickSignal->RemoveListener(this, &RankPopupControl::OnUIButtonClick);
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void RankPopupControl::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (!m_enableClose || !button) return;
  const std::string key = button->ButtonKey();
  if (key == "CloseRank") CloseBtnClick();
  if (key == "OpenDebug" || key == "CloseDebug") m_DebugModePanel->SetActive(key == "OpenDebug");
  if (button == fansTab_ || button == countriesTab_) ShowPage(button == countriesTab_);
}

bool RankPopupControl::OnBackButtonPress() {
  if (m_enableClose && MivoMainController::Instance()->TouchEnable()) CloseBtnClick();
  return true;
}

// ---- Opening

void RankPopupControl::OnStarted() {
  BackButtonView::OnStarted();
  InitDebugModeItems();
  ShowRankStory();
  Run(Show());
}

void RankPopupControl::ShowRankStory() {
  const int battles = recordStateModel->ShowCompleteTimes();
  const std::string key = battles == 1   ? "RankStoryFirst"
                          : battles == 3 ? "RankStoryThree"
                          : battles == 4 ? "RankStoryFour"
                                         : "";
  if (!key.empty() && !recordStateModel->HasKey(key)) recordStateModel->SetData(key, 1);
}

void RankPopupControl::InitDebugModeItems() {
  const auto& points = rankView->TestModeList();
  debugButton_->SetActive(!points.empty());
  for (const DebugDataClass& country : points) {
    const auto row = MivoLoad::Instantiate<DebugItem>("DebugItem", debugRows_->Transform());
    row->SetData(country.flagName, country.extraScore, country.countryClass);
  }
}

Routine RankPopupControl::Show() {
  const Vector3 place = m_ScaleParent->Transform().Position();
  m_ScaleParent->Transform().SetPosition(m_Origin->Transform().Position());
  m_ScaleParent->Transform().SetLocalScale(Vector3(0));
  int last = 0;
  co_await LoadRankItems(&last);
  Tween::Move(m_ScaleParent, place, m_AnimDuration).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(m_ScaleParent, Vector3(1), m_AnimDuration).Ease(Ease::SineInOut).RealTime();
  co_await RealSeconds(m_AnimDuration);

  const int cur = recordStateModel->PlaceOfFans();
  if (rankView->IsLevelup()) Celebrate();
  if (last != cur) co_await fans_->Climb(last, cur);
  co_await DoHandTips();
}

Routine RankPopupControl::LoadRankItems(int* own) {
  for (const RankCharacterData& data : recordStateModel->RankItemDataList()) {
    fans_->Add(RankItemButton::Create(fans_->Content(), data));
    if (data.isMy) *own = data.Level;
    if (data.Level % kRowsAFrame == 0) co_await EndOfFrame();
  }
  fans_->Arrange(*own);
}

void RankPopupControl::Celebrate() {
  MivoLoad::Instantiate("effects/ui-stars", m_ScaleParent->Transform());
  MivoAudio::PlaySound("sound_effect/firework");
}

Routine RankPopupControl::DoHandTips() {
  recordStateModel->SetCharacterLastIndex(recordStateModel->PlaceOfFans());
  recordStateModel->SetLastCharacterFans(recordStateModel->CharacterFans());
  m_enableClose = true;
  co_await Seconds(0.5f);
  if (!m_ftueFlag) co_return;
  m_ftueFlag->SetActive(false);
  // Only a story that has waited for it makes it active again, once it is told.
  while (!m_ftueFlag->Active()) co_await EndOfFrame();
  handTip->SetActive(true);
}

// ---- The countries

void RankPopupControl::ShowPage(bool hasCountries) {
  fansTab_->SetIsSelected(!hasCountries);
  countriesTab_->SetIsSelected(hasCountries);
  fans_->Host().SetActive(!hasCountries);
  countries_->Host().SetActive(hasCountries);
  if (hasCountries && countries_->IsEmpty()) Run(ShowCountries());
}

Routine RankPopupControl::ShowCountries() {
  const int count = static_cast<int>(countryScores->CountryDataList().size());
  const int last = std::clamp(recordStateModel->CountryLastIndex(), 1, count);
  const int cur = countryScores->CurCountryIndex();
  co_await LoadCountryItems(last);
  if (last == cur) co_return;
  co_await countries_->Climb(last, cur);
  recordStateModel->SetCountryLastIndex(cur);
}

// The own country stands where it stood when the player looked last.
Routine RankPopupControl::LoadCountryItems(int last) {
  ListOf<CountryData> list = countryScores->CountryDataList();
  const auto own = std::ranges::find_if(list, [](const auto& country) { return country->isMy; });
  const auto place = list.begin() + (last - 1);
  if (own < place) {
    std::rotate(own, own + 1, place + 1);
  } else if (own != list.end()) {
    std::rotate(place, own, own + 1);
  }
  int count = 0;
  for (const auto& country : list) {
    countries_->Add(CountryItemButtton::Create(countries_->Content(), *country));
    if (++count % kRowsAFrame == 0) co_await EndOfFrame();
  }
  countries_->Arrange(last);
}

// ---- Closing

void RankPopupControl::CloseBtnClick() {
  if (isClosing_) return;
  isClosing_ = true;
  handTip->SetActive(false);
  Tween::Move(m_ScaleParent, m_Origin->Transform().Position(), m_AnimDuration)
      .Ease(Ease::SineInOut)
      .RealTime();
  Tween::Scale(m_ScaleParent, Vector3(0), m_AnimDuration)
      .Ease(Ease::SineInOut)
      .RealTime()
      .OnEnd(this, &RankPopupControl::ClosePopup);
}

void RankPopupControl::ClosePopup() {
  rankCloseSignal->Dispatch();
  SceneObject* root = &Host();
  while (root->Parent()) root = root->Parent().Get();
  Destroy(Ref<SceneObject>(root));
}

// ---- RankPopup

void RankPopup::Members(MemberList& list) {
  CommonGenericPopup::Members(list);
  list("list", list_);
}

void RankPopup::OnStarted() {
  CommonGenericPopup::OnStarted();
  Run(LoadItems());
}

Routine RankPopup::LoadItems() {
  auto rows = recordStateModuel->RankItemDataList();
  std::swap(rows.front().Name, std::ranges::find_if(rows, &RankCharacterData::isMy)->Name);
  for (RankCharacterData& data : rows) {
    data.isMy = data.Level == 1;
    data.fansNum = 5'000'000 - 100'000 * data.Level;
    list_->Add(RankItemButton::Create(list_->Content(), data));
    if (data.Level % kRowsAFrame == 0) co_await EndOfFrame();
  }
  list_->Arrange(1);
}

}  // namespace Game
