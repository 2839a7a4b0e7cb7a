#include "game/shell/RankPopupControl.h"

#include <algorithm>
#include <cstdlib>
#include <string>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "game/shell/CharacterImageGraber.h"
#include "scenes-ui/BackButtonService.h"
#include "studio/MivoLoad.h"
#include "studio/MivoMainController.h"
#include "studio/MivoSprite.h"
#include "studio/MivoUINormalButton.h"
#include "studio/TouchLock.h"

namespace Game {
namespace {

constexpr float kRowHeight = 84;  // with the gap below it
constexpr float kLiftTime = 0.3f;

// Long ways go quicker.
float TimeFor(int places) {
  return static_cast<float>(places) * (places > 50 ? 0.02f : places > 20 ? 0.05f : 0.1f);
}

}  // namespace

// ---- RankItemButton

void RankItemButton::Members(MemberList& list) {
  GameView::Members(list);
  list("mine", bgImage1);
  list("rankIcon", rankIcon);
  list("head", headIcon);
  list("avatar", headBg);
  list("rank", rankText);
  list("name", nameText);
  list("score", scoreText);
}

Ref<RankItemButton> RankItemButton::Create(const Ref<Transform>& parent, const RankCharacterData& data) {
  const Ref<RankItemButton> row = MivoLoad::Instantiate<RankItemButton>("RankItem", parent);
  if (row) row->SetData(data);
  return row;
}

void RankItemButton::SetData(const RankCharacterData& data) {
  nameText->SetText(data.Name);
  scoreText->SetText(std::to_string(data.fansNum));
  SetNumber(data.Level);
  bgImage1->SetActive(data.isMy);
  headIcon->Host().SetActive(data.isMy);
  headBg->Host().SetActive(!data.isMy);
  if (!data.isMy) {
    MivoSprite::SetSprite(*headBg, data.avatarImage);
  } else if (auto portrait = CharacterImageGraber::Instance()->GrabSprite()) {
    headIcon->SetSprite(std::move(portrait));
  }
}

void RankItemButton::SetNumber(int place) {
  static constexpr const char* kMedals[] = {"ranking_1st", "ranking_2st", "ranking_3st"};
  const bool hasMedal = place <= 3;
  rankIcon->Host().SetActive(hasMedal);
  rankText->Host().SetActive(!hasMedal);
  if (hasMedal) {
    MivoSprite::SetSprite(*rankIcon, kMedals[place - 1]);
  } else {
    rankText->SetText(std::to_string(place));
  }
}

// ---- RankPopupControl

void RankPopupControl::Members(MemberList& list) {
  GameView::Members(list);
  list("scaleParent", m_ScaleParent);
  list("origin", m_Origin);
  list("time", m_AnimDuration);
  list("scrollView", m_ScrollRect);
  list("content", content);
  list("storyFlag", m_ftueFlag);
}

void RankPopupControl::AddListeners() {
  GameView::AddListeners();
  buttonClickSignal->AddListener(this, &RankPopupControl::OnUIButtonClick);
  SubscribeToBackButtonEvent();
}

void RankPopupControl::RemoveListeners() {
  buttonClickSignal->RemoveListener(this, &RankPopupControl::OnUIButtonClick);
  UnSubscribeFromBackButtonEvent();
  GameView::RemoveListeners();
}

void RankPopupControl::SubscribeToBackButtonEvent() {
  if (backButtonService) backButtonService->AddListener(this);
}

void RankPopupControl::UnSubscribeFromBackButtonEvent() {
  if (backButtonService) backButtonService->RemoveListener(this);
}

void RankPopupControl::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (m_enableClose && button && button->ButtonKey() == "CloseRank") CloseBtnClick();
}

bool RankPopupControl::OnBackButtonPress() {
  if (m_enableClose && MivoMainController::Instance()->TouchEnable()) CloseBtnClick();
  return true;
}

// ---- Opening

void RankPopupControl::OnStarted() {
  GameView::OnStarted();
  Run(Show());
}

Routine RankPopupControl::Show() {
  const Vector3 place = m_ScaleParent->Transform().Position();
  m_ScaleParent->Transform().SetPosition(m_Origin->Transform().Position());
  m_ScaleParent->Transform().SetLocalScale(Vector3(0));
  co_await LoadRankItems();
  Tween::Move(m_ScaleParent, place, m_AnimDuration).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(m_ScaleParent, Vector3(1), m_AnimDuration).Ease(Ease::SineInOut).RealTime();
  co_await RealSeconds(m_AnimDuration);

  const int last = recordStateModel->CharacterLastIndex(), cur = recordStateModel->PlaceOfFans();
  if (last != cur) co_await ShowRankAnim(last, cur);
  co_await DoHandTips();
}

Routine RankPopupControl::LoadRankItems() {
  m_ScrollRect->SetEnabled(false);
  const auto list = recordStateModel->RankItemDataList();
  content->SetHeight(kRowHeight * static_cast<float>(list.size()));
  for (const RankCharacterData& data : list) {
    rows_.push_back(RankItemButton::Create(content, data));
    if (data.Level % 10 == 0) co_await EndOfFrame();
  }
  const Ref<Layout> layout = content->Host().Get<Layout>();
  layout->Arrange();
  layout->SetEnabled(false);
  content->SetOffset({0, HeightOf(recordStateModel->CharacterLastIndex()), 0});
  m_ScrollRect->SetEnabled(true);
}

float RankPopupControl::HeightOf(int place) const {
  const float window = UiRect::Of(m_ScrollRect->Host())->Height();
  const float middle = kRowHeight * (static_cast<float>(place) - 0.5f);
  return std::clamp(middle - window / 2, 0.0f, std::max(content->Height() - window, 0.0f));
}

// ---- The way to the new place

Routine RankPopupControl::ShowRankAnim(int last, int cur) {
  const TouchLock lock;
  m_ScrollRect->SetEnabled(false);
  const auto at = [this](int place) -> Ref<RankItemButton>& { return rows_[static_cast<std::size_t>(place - 1)]; };
  const Ref<RankItemButton> own = at(last);
  const float time = TimeFor(std::abs(last - cur));
  Tween::Scale(own->Host(), Vector3(1.05f), kLiftTime);
  own->Host().SetSiblingIndex(content->Host().ChildCount());
  co_await Seconds(kLiftTime);

  const auto move = [time](const RankItemButton& row, int places) {
    const float y = row.Host().Transform().LocalPosition().y - kRowHeight * static_cast<float>(places);
    return Tween::MoveLocalY(row.Host(), y, time);
  };
  move(*own, cur - last).Ease(Ease::QuartInOut);
  Tween::MoveOffset(content->Host(), {0, HeightOf(cur), 0}, time).Ease(Ease::QuartInOut);
  const int step = cur < last ? 1 : -1;
  for (int place = last - step; place != cur - step; place -= step) {
    move(*at(place), step);
    at(place + step) = at(place);
  }
  at(cur) = own;
  co_await Seconds(time);
  Tween::Scale(own->Host(), Vector3(1), 0.06f);
  for (int place = std::min(last, cur); place <= std::max(last, cur); ++place) at(place)->SetNumber(place);
  m_ScrollRect->SetEnabled(true);
}

Routine RankPopupControl::DoHandTips() {
  recordStateModel->SetCharacterLastIndex(recordStateModel->PlaceOfFans());
  recordStateModel->SetLastCharacterFans(recordStateModel->CharacterFans());
  m_enableClose = true;
  co_await Seconds(0.5f);
  if (m_ftueFlag) m_ftueFlag->SetActive(false);
}

// ---- Closing

void RankPopupControl::CloseBtnClick() {
  if (isClosing_) return;
  isClosing_ = true;
  Tween::Move(m_ScaleParent, m_Origin->Transform().Position(), m_AnimDuration).Ease(Ease::SineInOut).RealTime();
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

}  // namespace Game
