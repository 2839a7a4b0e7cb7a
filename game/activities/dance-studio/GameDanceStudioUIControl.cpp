#include "game/activities/dance-studio/GameDanceStudioUIControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/MivoLocalization.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kLightTime = 0.5f;
constexpr float kMarkTime = 0.3f;
constexpr float kIconsTime = 0.5f;
constexpr float kTipTime = 0.4f;
constexpr float kTalkTime = 0.3f;
constexpr float kStarTime = 1;
constexpr float kBarWidth = 500;
constexpr float kLastStarInside = 15;  // so that it does not hang over the end

constexpr int kStarRounds[] = {GameDanceStudioData::m_FirstStarRounds,
                               GameDanceStudioData::m_SecondStarRounds,
                               GameDanceStudioData::m_ThirdStarRounds};
constexpr float kFullBarRounds = GameDanceStudioData::m_ThirdStarRounds;

void SetAlpha(const Ref<SceneObject>& object, float alpha) {
  const auto image = object->Get<Image>();
  if (image) image->SetColour(Colour(1, 1, 1, alpha));
}

}  // namespace

// ---- GameDanceStudioSkillIconButton

void GameDanceStudioSkillIconButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("skillIcon", m_SkillIcon);
  list("normalIcon", m_NormalIcon);
  list("selectIcon", m_SelectIcon);
  list("iconImage", m_IconImage);
  list("selectObj", m_SelectObj);
  list("buttonEffect", m_ButtonEffect);
  list("right", m_V);
  list("wrong", m_X);
}

bool GameDanceStudioSkillIconButton::CanBeTapped() const {
  const SkillIcon guided = studioData->m_CurGuidSkillIcon;
  return studioData->m_SkillIconCanTouch && (guided == SkillIcon::SkillIcon_None || guided == m_SkillIcon);
}

void GameDanceStudioSkillIconButton::OnClick() {
  if (!CanBeTapped()) return;
  clickSignal->Dispatch(this);
  Run(ShowIcon());
}

// A finger that lifts is always heard: the button must come to rest.
void GameDanceStudioSkillIconButton::OnButtonPress(bool press) {
  if (!press || CanBeTapped()) MivoUINormalButton::OnButtonPress(press);
}

void GameDanceStudioSkillIconButton::ChangeButtonStatus(bool select) {
  if (m_IconImage && m_SelectIcon) m_IconImage->SetSprite(select ? m_SelectIcon : m_NormalIcon);
  if (m_SelectObj) {
    m_SelectObj->SetActive(select);
    m_SelectObj->Transform().SetLocalScale(Vector3(1));
    Tween::CancelAll(m_SelectObj);
    if (select) Tween::Scale(m_SelectObj, Vector3(1.1f), kLightTime);
  }
  if (select && m_ButtonEffect) m_ButtonEffect->Play();
  // It may have been asked for again meanwhile.
  if (!select && isPointedAt_) SetPointedAt(true);
}

Routine GameDanceStudioSkillIconButton::ShowIcon() {
  ChangeButtonStatus(true);
  co_await Seconds(kLightTime);
  ChangeButtonStatus(false);
}

void GameDanceStudioSkillIconButton::SetPointedAt(bool isOn) {
  isPointedAt_ = isOn;
  if (!m_SelectObj) return;
  Tween::CancelAll(m_SelectObj);
  m_SelectObj->SetActive(isOn);
  m_SelectObj->Transform().SetLocalScale(Vector3(1));
  if (isOn) Tween::Scale(m_SelectObj, Vector3(1.1f), kLightTime).Ease(Ease::SineInOut).PingPong();
}

void GameDanceStudioSkillIconButton::ShowResult(bool right) {
  Stop(result_);
  for (const auto& mark : {m_V, m_X}) {
    if (!mark) continue;
    Tween::CancelAll(mark);
    mark->SetActive(false);
    SetAlpha(mark, 1);
  }
  if (const auto& mark = right ? m_V : m_X) result_ = Run(showResultEffect(mark));
}

Routine GameDanceStudioSkillIconButton::showResultEffect(Ref<SceneObject> mark) {
  mark->Transform().SetLocalScale(Vector3(0));
  mark->SetActive(true);
  Tween::Scale(mark, Vector3(1), kMarkTime).Ease(Ease::BackOut);
  co_await Seconds(kMarkTime);
  Tween::Alpha(mark, 0, kMarkTime);
  co_await Seconds(kMarkTime);
  mark->SetActive(false);
  SetAlpha(mark, 1);
}

// ---- GameRoundText

void GameRoundText::OnStarted() {
  GameView::OnStarted();
  text_ = Host().Get<Label>();
}

void GameRoundText::OnFrame() {
  if (text_) text_->SetText(std::to_string(studioData->m_CurRounds));
}

// ---- GameDanceStudioUIControl

void GameDanceStudioUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("skillIconParent", m_SkillIconParent);
  list("skillIconButtons", m_SkillIconButtons);
  list("roundTip", m_RoundTip);
  list("roundTxt", m_RoundTxt);
  list("teacherTalk", m_TeacherTalkObj);
  list("talkText", m_talkText);
  list("hand", m_hand);
  list("mask", m_mask);
  list("star", m_DanceStudioStar);
  list("starTrans", m_StarTrans);
}

void GameDanceStudioUIControl::OnStarted() {
  GameView::OnStarted();
  m_SkillIconParent->Transform().SetLocalScale(Vector3(0));
  m_TeacherTalkObj->Transform().SetLocalScale(Vector3(0));
  InitDanceStudioStarBar();
  FTUEHandCircleEvent::GuideHandToButton = {this, &GameDanceStudioUIControl::SetHandOnTheTarget};
  FTUEHandRectEvent::GuideHandToButton = {this, &GameDanceStudioUIControl::SetHandRectOnTheTarget};
}

float GameDanceStudioUIControl::ScaleIcons(float size) {
  Tween::CancelAll(m_SkillIconParent);
  // They go slowly at first: a wrong tap has just got its cross.
  Tween::Scale(m_SkillIconParent, Vector3(size), kIconsTime).Ease(size > 0 ? Ease::BackOut : Ease::BackIn);
  return kIconsTime;
}

float GameDanceStudioUIControl::ShowRoundTip(int roundIndex) {
  Tween::CancelAll(m_RoundTip);
  m_RoundTip->Transform().SetLocalScale(Vector3(0));
  m_RoundTip->SetActive(true);
  m_RoundTxt->SetText(Replace(MivoLocalization::Get("txt_studio_learn"), "XXX", std::to_string(roundIndex)));
  Tween::Scale(m_RoundTip, Vector3(1), kTipTime).Ease(Ease::BackOut);
  return kTipTime;
}

float GameDanceStudioUIControl::HideRoundTip() {
  const Ref<SceneObject> tip = m_RoundTip;
  Tween::CancelAll(tip);
  Tween::Scale(tip, Vector3(0), kTipTime).Ease(Ease::BackIn).OnEnd([tip] { tip->SetActive(false); });
  return kTipTime;
}

Routine GameDanceStudioUIControl::ShowTeacherTalk(std::string key, float seconds) {
  if (m_talkText) m_talkText->SetText(MivoLocalization::Get(key));
  Tween::CancelAll(m_TeacherTalkObj);
  m_TeacherTalkObj->Transform().SetLocalScale(Vector3(0));
  m_TeacherTalkObj->SetActive(true);
  Tween::Scale(m_TeacherTalkObj, Vector3(1), kTalkTime).Ease(Ease::BackOut);
  co_await Seconds(seconds);
  Tween::CancelAll(m_TeacherTalkObj);
  Tween::Scale(m_TeacherTalkObj, Vector3(0), kTalkTime).Ease(Ease::BackIn);
  co_await Seconds(kTalkTime);
}

// ---- Moves

Ref<GameDanceStudioSkillIconButton> GameDanceStudioUIControl::GetSkillIconButton(SkillIcon icon) const {
  const auto found =
      std::ranges::find(m_SkillIconButtons, icon, [](const auto& button) { return button->Icon(); });
  return found == m_SkillIconButtons.end() ? nullptr : *found;
}

void GameDanceStudioUIControl::ShowSkillIconSelect(SkillIcon icon) {
  if (const auto button = GetSkillIconButton(icon)) button->Run(button->ShowIcon());
}

void GameDanceStudioUIControl::PointAt(SkillIcon icon) {
  for (const auto& button : m_SkillIconButtons) button->SetPointedAt(button->Icon() == icon);
}

Vector3 GameDanceStudioUIControl::GetShowGuidPos(SkillIcon icon) const {
  const auto button = GetSkillIconButton(icon);
  return button ? button->Host().Transform().Position() : Vector3(0);
}

// ---- Stars

void GameDanceStudioUIControl::InitDanceStudioStarBar() {
  for (std::size_t i = 0; i < m_StarTrans.size() && i < std::size(kStarRounds); ++i) {
    const float inside = i + 1 == std::size(kStarRounds) ? kLastStarInside : 0;
    const float x = static_cast<float>(kStarRounds[i]) / kFullBarRounds * kBarWidth - kBarWidth / 2;
    MivoTransformExtensions::SetLocal_X(m_StarTrans[i]->Transform(), x - inside);
  }
  if (!m_DanceStudioStar) return;
  m_DanceStudioStar->SetFill(0);
  ShowStars(0);
}

void GameDanceStudioUIControl::SetDanceStudioStarBar() {
  if (!m_DanceStudioStar) return;
  Tween::Cancel(starTween_);
  if (m_DanceStudioStar->Fill() >= 1) return;
  const float fill = std::min(static_cast<float>(studioData->m_CurStep - 1) / kFullBarRounds, 1.0f);
  starTween_ = Tween::Value(m_DanceStudioStar->Host(), m_DanceStudioStar->Fill(), fill, kStarTime,
                            {this, &GameDanceStudioUIControl::ShowStars})
                   .Id();
}

// A marker's first child is the star that was reached.
void GameDanceStudioUIControl::ShowStars(float fill) {
  m_DanceStudioStar->SetFill(fill);
  for (std::size_t i = 0; i < m_StarTrans.size() && i < std::size(kStarRounds); ++i) {
    const Ref<SceneObject> reached = m_StarTrans[i]->Child(0);
    if (reached) reached->SetActive(fill >= static_cast<float>(kStarRounds[i]) / kFullBarRounds - 0.001f);
  }
}

// ---- The tutorial's hand

void GameDanceStudioUIControl::ShowHand(const SceneObject& target, Vector2 offset) {
  if (!m_hand) return;
  m_hand->SetActive(true);
  m_hand->Transform().SetPosition(target.Transform().Position());
  m_hand->Transform().SetLocalPosition(m_hand->Transform().LocalPosition() + Vector3(offset, 0));
}

void GameDanceStudioUIControl::SetHandOnTheTarget(std::string path, Vector2 /*offset*/, bool /*showMask*/) {
  const Ref<SceneObject> target = Scenes::Find(path);
  if (!target) return;
  target->SetActive(true);
  ShowHand(*target, Vector2(0));
  if (m_mask) m_mask->SetActive(false);
}

void GameDanceStudioUIControl::SetHandRectOnTheTarget(std::string path, Vector2 offset, Vector4 /*rect*/,
                                                      bool showMask, float alpha) {
  const Ref<SceneObject> target = Scenes::Find(path);
  if (!target || !target->Active()) return;
  ShowHand(*target, offset);
  if (!m_mask) return;
  m_mask->SetActive(showMask);
  if (const auto image = m_mask->Get<Image>()) image->SetColour(Colour(0, 0, 0, std::max(alpha, 0.0f)));
}

}  // namespace Game
