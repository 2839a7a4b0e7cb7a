#include "game/map/RankPopupControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/UiRect.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/DebugItem.h"
#include "game/common/OneLine.h"
#include "game/progress/GameVideoData.h"
#include "studio/objects/KvTool.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

// The player's row goes to this place; those between move by one.
template <class Row>
void MoveOwn(std::vector<Row>& rows, int place, bool (*isMine)(const Row&)) {
  const auto own = std::ranges::find_if(rows, isMine), target = rows.begin() + (place - 1);
  if (own < target) {
    std::rotate(own, own + 1, target + 1);
  } else if (own != rows.end()) {
    std::rotate(target, own, own + 1);
  }
}

}  // namespace

// ---- RankItemButton

void RankItemButton::Members(MemberList& list) {
  RankRow::Members(list);
  list("head", headIcon_);
  list("avatar", headBg_);
  list("name", nameText_);
  list("score", scoreText_);
  list("videoButton", videoButton_);
  list("videoNew", videoNew_);
}

void RankItemButton::AddListeners() {
  RankRow::AddListeners();
  videoButton_->OnClickEvent().Add(this, &RankItemButton::OnVideoButtonClick);
}

Ref<RankItemButton> RankItemButton::Create(const Ref<Transform>& parent, const RankCharacterData& data) {
  const Ref<RankItemButton> row = MivoLoad::Instantiate<RankItemButton>("RankItem", parent);
  if (row) row->SetData(data);
  return row;
}

void RankItemButton::SetData(const RankCharacterData& data) {
  UpdateName(data.isMy ? data.Name : MivoLocalization::Get(data.Name));
  WriteInOneLine(*scoreText_, MivoLocalization::Number(data.fansNum), 34);
  mine_->SetActive(data.isMy);
  const auto portrait = data.isMy ? CharacterImageGraber::Instance()->GrabSprite() : nullptr;
  headIcon_->Host().SetActive(portrait != nullptr);
  headBg_->Host().SetActive(!portrait);
  if (portrait) {
    headIcon_->SetSprite(portrait);
  } else {
    MivoSprite::SetSprite(*headBg_, data.avatarImage);
  }
  if (data.isMy) SetVideo(recordModel_->MyNewestVideo());
}

void RankItemButton::UpdateName(const std::string& name) {
  WriteInOneLine(*nameText_, name, 34);
}

void RankItemButton::SetVideo(const std::string& record) {
  selfVideoData_ = record.empty() ? nullptr : FromJson<GameVideoData>(record).record;
  videoButton_->Host().SetActive(selfVideoData_ != nullptr);
  videoNew_->SetActive(selfVideoData_ && selfVideoData_->m_NewVideo);
}

void RankItemButton::OnVideoButtonClick(Ref<MivoUINormalButton> /*button*/) {
  selfVideoData_->m_NewVideo = false;
  videoNew_->SetActive(false);
  recordModel_->SetMyNewestVideo(ToJson(*selfVideoData_));
}

std::string RankItemButton::MedalOf(int place) const {
  return "ranking_" + std::to_string(place) + "st";
}

// ---- CountryItemButtton

void CountryItemButtton::Members(MemberList& list) {
  RankRow::Members(list);
  list("up", upScore_);
  list("flag", flagImage_);
  list("country", countryText_);
  list("score", scoreText_);
}

Ref<CountryItemButtton> CountryItemButtton::Create(const Ref<Transform>& parent, const CountryData& data) {
  const Ref<CountryItemButtton> row = MivoLoad::Instantiate<CountryItemButtton>("RankContryItem", parent);
  if (row) row->SetData(data);
  return row;
}

void CountryItemButtton::SetData(const CountryData& data) {
  const std::string key = "txt_country_" + data.Code();
  countryText_->SetText(MivoLocalization::Exists(key) ? MivoLocalization::Get(key) : data.countryName);
  // Long names get smaller before they need a second line.
  constexpr float kLongNameSize = 25;
  if (countryText_->PreferredWidth() > UiRect::Of(countryText_->Host())->Width())
    countryText_->SetFontSize(kLongNameSize);
  scoreText_->SetText(MivoLocalization::Number(data.score));
  MivoSprite::SetSprite(*flagImage_, data.countrySimpleName);
  mine_->SetActive(data.isMy);
}

void CountryItemButtton::ShowUp() {
  upScore_->SetActive(true);
  KvTool::SetImageOpacity(*upScore_->Get<Image>(), 0);
  Tween::Alpha(upScore_, 1, 0.5f).PingPong(5);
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
    recordStateModel_->SetRecordTime(DateTime::Now());
    co_await Seconds(300);
  }
}

// ---- RankPopupControl

void RankPopupControl::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("scaleParent", scaleParent_);
  list("origin", origin_);
  list("time", animDuration_);
  list("fans", fans_);
  list("countries", countries_);
  list("fansTab", fansTab_);
  list("countriesTab", countriesTab_);
  list("storyFlag", ftueFlag_);
  list("hand", handTip_);
  list("debugButton", debugButton_);
  list("debugPanel", debugModePanel_);
  list("debugRows", debugRows_);
}

void RankPopupControl::AddListeners() {
  BackButtonView::AddListeners();
  Listen(buttonClickSignal_, &RankPopupControl::OnUIButtonClick);
  SubscribeToBackButtonEvent();
}

void RankPopupControl::RemoveListeners() {
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void RankPopupControl::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (!enableClose_ || isClosing_) return;
  const std::string key = button->ButtonKey();
  if (key == "CloseRank") CloseBtnClick();
  if (key == "OpenDebug" || key == "CloseDebug") debugModePanel_->SetActive(key == "OpenDebug");
  if (button == fansTab_ || button == countriesTab_) ShowPage(button == countriesTab_);
}

bool RankPopupControl::OnBackButtonPress() {
  if (enableClose_ && MivoMainController::Instance()->TouchEnable()) CloseBtnClick();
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
  const int battles = recordStateModel_->ShowCompleteTimes();
  const std::string key = battles == 1   ? "RankStoryFirst"
                          : battles == 3 ? "RankStoryThree"
                          : battles == 4 ? "RankStoryFour"
                                         : "";
  if (!key.empty() && !recordStateModel_->HasKey(key)) recordStateModel_->SetData(key, 1);
}

void RankPopupControl::InitDebugModeItems() {
  const auto& points = rankView_->TestModeList();
  debugButton_->SetActive(!points.empty());
  for (const DebugDataClass& country : points) {
    const auto row = MivoLoad::Instantiate<DebugItem>("DebugItem", debugRows_->Transform());
    row->SetData(country.flagName, country.extraScore, country.countryClass);
  }
}

Routine RankPopupControl::Show() {
  const Vector3 place = scaleParent_->Transform().Position();
  scaleParent_->Transform().SetPosition(origin_->Transform().Position());
  scaleParent_->Transform().SetLocalScale(Vector3(0));
  const int last = std::clamp(recordStateModel_->CharacterLastIndex(), 1, GameRecordStateModel::kPlaces);
  co_await LoadRankItems(last);
  Tween::Move(scaleParent_, place, animDuration_).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(scaleParent_, Vector3(1), animDuration_).Ease(Ease::SineInOut).RealTime();
  co_await RealSeconds(animDuration_);

  const int cur = recordStateModel_->PlaceOfFans();
  if (rankView_->IsLevelup()) Celebrate();
  if (last != cur) co_await fans_->Climb(last, cur);
  co_await DoHandTips();
}

// The player stands where the last look has left them, however many battles ago.
Routine RankPopupControl::LoadRankItems(int last) {
  auto rows = recordStateModel_->RankItemDataList();
  MoveOwn<RankCharacterData>(rows, last, [](const auto& row) { return row.isMy; });
  co_await fans_->Fill(static_cast<int>(rows.size()), last, [this, &rows](int place) {
    return RankItemButton::Create(fans_->Content(), rows[static_cast<std::size_t>(place - 1)]);
  });
}

void RankPopupControl::Celebrate() {
  MivoLoad::Instantiate("effects/ui-stars", scaleParent_->Transform());
  MivoAudio::PlaySound("sound_effect/firework");
}

Routine RankPopupControl::DoHandTips() {
  recordStateModel_->SetCharacterLastIndex(recordStateModel_->PlaceOfFans());
  recordStateModel_->SetLastCharacterFans(recordStateModel_->CharacterFans());
  enableClose_ = true;
  co_await Seconds(0.5f);
  if (!ftueFlag_) co_return;
  ftueFlag_->SetActive(false);
  // Only a story that has waited for it makes it active again, once it is told.
  while (!ftueFlag_->Active()) co_await EndOfFrame();
  handTip_->SetActive(true);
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
  const int count = static_cast<int>(countryScores_->CountryDataList().size());
  const int last = std::clamp(recordStateModel_->CountryLastIndex(), 1, count);
  const int cur = std::min(countryScores_->CurCountryIndex(), count);
  co_await LoadCountryItems(last);
  if (last == cur) co_return;
  co_await countries_->Climb(last, cur);
  recordStateModel_->SetCountryLastIndex(cur);
}

// The own country stands where it stood when the player looked last.
Routine RankPopupControl::LoadCountryItems(int last) {
  ListOf<CountryData> list = countryScores_->CountryDataList();
  MoveOwn<std::shared_ptr<CountryData>>(list, last, [](const auto& country) { return country->isMy; });
  co_await countries_->Fill(static_cast<int>(list.size()), last, [this, &list](int place) {
    return CountryItemButtton::Create(countries_->Content(), *list[static_cast<std::size_t>(place - 1)]);
  });
}

// ---- Closing

void RankPopupControl::CloseBtnClick() {
  if (isClosing_) return;
  isClosing_ = true;
  Pointers::LetFingerRest();  // the map comes to where the cross was
  handTip_->SetActive(false);
  Tween::Move(scaleParent_, origin_->Transform().Position(), animDuration_).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(scaleParent_, Vector3(0), animDuration_)
      .Ease(Ease::SineInOut)
      .RealTime()
      .OnEnd(this, &RankPopupControl::ClosePopup);
}

void RankPopupControl::ClosePopup() {
  rankCloseSignal_->Dispatch();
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
  auto rows = recordStateModuel_->RankItemDataList();
  std::swap(rows.front().Name, std::ranges::find_if(rows, &RankCharacterData::isMy)->Name);
  for (RankCharacterData& data : rows) {
    data.isMy = data.Level == 1;
    data.fansNum = 5'000'000 - 100'000 * data.Level;
  }
  co_await list_->Fill(static_cast<int>(rows.size()), 1, [this, &rows](int place) {
    return RankItemButton::Create(list_->Content(), rows[static_cast<std::size_t>(place - 1)]);
  });
}

}  // namespace Game
