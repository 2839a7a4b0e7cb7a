#include "game/activities/dance-studio/GameDanceStudioUIControl.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "game/common/PopUp.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kSelectTime = 0.5f;
constexpr float kPale = 0.4f, kPaleTime = 0.3f;
constexpr float kInviteTime = 0.14f, kUntilNextMove = 0.07f, kInviteSize = 1.18f;
constexpr float kMarkTime = 0.3f;
constexpr float kIconsTime = 0.5f;
constexpr float kTrayTime = 0.3f;
constexpr float kTipTime = 0.4f;
constexpr float kTalkTime = 0.3f;
constexpr float kStarFillTime = 1;
constexpr float kCountTime = 1;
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
  list("skillIcon", skillIcon_);
  list("normalIcon", normalIcon_);
  list("selectIcon", selectIcon_);
  list("iconImage", iconImage_);
  list("selectObj", selectObj_);
  list("buttonEffect", buttonEffect_);
  list("right", v_);
  list("wrong", x_);
}

bool GameDanceStudioSkillIconButton::CanBeTapped() const {
  const SkillIcon guided = studioData_->m_CurGuidSkillIcon;
  return studioData_->m_SkillIconCanTouch && (guided == SkillIcon::SkillIcon_None || guided == skillIcon_);
}

void GameDanceStudioSkillIconButton::OnClick() {
  if (!CanBeTapped()) return;
  clickSignal_->Dispatch(this);
  Run(ShowIcon());
}

// A finger that lifts is always heard: the button must come to rest.
void GameDanceStudioSkillIconButton::OnButtonPress(bool press) {
  if (!press) liftTime_ = Time::Real();
  if (!press || CanBeTapped()) MivoUINormalButton::OnButtonPress(press);
}

void GameDanceStudioSkillIconButton::OnPointerDown(const PointerEvent& event) {
  MivoUINormalButton::OnPointerDown(event);
  OnButtonClick();
}

bool GameDanceStudioSkillIconButton::TapsOn() const {
  constexpr double kBetweenTaps = 0.5;
  return Input::Since() - liftTime_ < kBetweenTaps;
}

// Only what can be tapped, or is danced just now, has its full colour.
void GameDanceStudioSkillIconButton::OnFrame() {
  MivoUINormalButton::OnFrame();
  if (!iconImage_) return;
  const float target = isLit_ || isPointedAt_ || CanBeTapped() ? 1 : kPale, step = Time::Delta() / kPaleTime;
  Colour colour = iconImage_->Colour();
  // The full colour comes at once: the frame would shine through a pale one.
  colour.a = std::max(target, colour.a - step);
  iconImage_->SetColour(colour);
}

void GameDanceStudioSkillIconButton::ChangeButtonStatus(bool select) {
  isLit_ = select;
  if (iconImage_ && selectIcon_) iconImage_->SetSprite(select ? selectIcon_ : normalIcon_);
  if (selectObj_) {
    selectObj_->SetActive(select);
    selectObj_->Transform().SetLocalScale(Vector3(1));
    Tween::CancelAll(selectObj_);
    if (select) Tween::Scale(selectObj_, Vector3(1.1f), kSelectTime);
  }
  if (select && buttonEffect_) buttonEffect_->Play();
  // It may have been asked for again meanwhile.
  if (!select && isPointedAt_) SetPointedAt(true);
}

Routine GameDanceStudioSkillIconButton::ShowIcon() {
  ChangeButtonStatus(true);
  co_await Seconds(kSelectTime);
  ChangeButtonStatus(false);
}

void GameDanceStudioSkillIconButton::SetPointedAt(bool isOn) {
  isPointedAt_ = isOn;
  if (!selectObj_) return;
  Tween::CancelAll(selectObj_);
  selectObj_->SetActive(isOn);
  selectObj_->Transform().SetLocalScale(Vector3(1));
  if (isOn) Tween::Scale(selectObj_, Vector3(1.1f), kSelectTime).Ease(Ease::SineInOut).PingPong();
}

void GameDanceStudioSkillIconButton::ShowResult(bool right) {
  Stop(result_);
  for (const auto& mark : {v_, x_}) {
    if (!mark) continue;
    Tween::CancelAll(mark);
    mark->SetActive(false);
    SetAlpha(mark, 1);
  }
  if (const auto& mark = right ? v_ : x_) result_ = Run(showResultEffect(mark));
}

Routine GameDanceStudioSkillIconButton::showResultEffect(Ref<SceneObject> mark) {
  PopUp(mark, kMarkTime);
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
  if (text_) text_->SetText(std::to_string(studioData_->m_CurRounds));
}

// ---- GameDanceStudioUIControl

void GameDanceStudioUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("skillIconParent", skillIconParent_);
  list("skillIconButtons", skillIconButtons_);
  list("roundTip", roundTip_);
  list("roundTxt", roundTxt_);
  list("teacherTalk", teacherTalkObj_);
  list("talkText", talkText_);
  list("hand", hand_);
  list("star", danceStudioStar_);
  list("starTrans", starTrans_);
  list("countDown", countDown_);
  list("num", num_);
  list("numbers", numbers_);
  list("start", start_);
}

void GameDanceStudioUIControl::OnStarted() {
  GameView::OnStarted();
  skillIconParent_->Transform().SetLocalScale(Vector3(0));
  teacherTalkObj_->Transform().SetLocalScale(Vector3(0));
  trayHeight_ = UiRect::Of(*skillIconParent_)->Offset().y;
  talkWidth_ = UiRect::Of(*teacherTalkObj_)->Width();
  if (countDown_) countDown_->SetActive(false);
  InitDanceStudioStarBar();
  FTUEHandCircleEvent::GuideHandToButton = {this, &GameDanceStudioUIControl::SetHandOnTheTarget};
  FTUEHandRectEvent::GuideHandToButton = {this, &GameDanceStudioUIControl::SetHandRectOnTheTarget};
}

float GameDanceStudioUIControl::ScaleIcons(float size) {
  Tween::CancelAll(skillIconParent_);
  // They go slowly at first: a wrong tap has just got its cross.
  Tween::Scale(skillIconParent_, Vector3(size), kIconsTime).Ease(size > 0 ? Ease::BackOut : Ease::BackIn);
  return kIconsTime;
}

bool GameDanceStudioUIControl::MoveTray(bool areTasksShown) {
  UiRect& tray = *UiRect::Of(*skillIconParent_);
  const float target = areTasksShown ? -trayHeight_ * 2 : trayHeight_;
  const float step = trayHeight_ * 3 / kTrayTime * Time::Delta();
  Vector3 place = tray.Offset();
  place.y += std::clamp(target - place.y, -step, step);
  tray.SetOffset(place);
  return std::abs(place.y - trayHeight_) < 1;
}

float GameDanceStudioUIControl::ShowRoundTip(int roundIndex) {
  roundTxt_->SetText(Replace(MivoLocalization::Get("txt_studio_learn"), "XXX", std::to_string(roundIndex)));
  teacherTalkObj_->SetActive(false);  // on a slow phone his praise is still there
  PopUp(roundTip_, kTipTime);
  return kTipTime;
}

float GameDanceStudioUIControl::HideRoundTip() {
  const Ref<SceneObject> tip = roundTip_;
  Tween::CancelAll(tip);
  Tween::Scale(tip, Vector3(0), kTipTime).Ease(Ease::BackIn).OnEnd([tip] { tip->SetActive(false); });
  return kTipTime;
}

Routine GameDanceStudioUIControl::ShowTeacherTalk(std::string key, float seconds) {
  if (talkText_) {
    talkText_->SetText(MivoLocalization::Get(key));
    // As wide as its lines need.
    UiRect& bubble = *UiRect::Of(*teacherTalkObj_);
    const float margin = bubble.Width() - UiRect::Of(talkText_->Host())->Width();
    bubble.SetWidth(talkWidth_);
    bubble.SetWidth(std::ceil(talkText_->Lines().Size().x) + margin);
  }
  PopUp(teacherTalkObj_, kTalkTime);
  co_await Seconds(seconds);
  Tween::CancelAll(teacherTalkObj_);
  Tween::Scale(teacherTalkObj_, Vector3(0), kTalkTime).Ease(Ease::BackIn);
  co_await Seconds(kTalkTime);
}

Routine GameDanceStudioUIControl::ShowCountDownIEnumerator() {
  roundTip_->SetActive(false);
  if (countDown_) countDown_->SetActive(true);
  if (start_) start_->SetActive(false);
  for (const auto& number : numbers_) {
    if (num_) {
      num_->SetSprite(number);
      PopUp(num_->Host(), kTipTime);
    }
    co_await Seconds(kCountTime);
  }
  if (num_) num_->Host().SetActive(false);
  if (start_) PopUp(start_, kTipTime);
  co_await Seconds(kCountTime);
  if (countDown_) countDown_->SetActive(false);
}

// ---- Moves

void GameDanceStudioUIControl::InviteToTap() {
  float delay = 0;
  for (const auto& button : skillIconButtons_) {
    Tween::Scale(button->Host(), Vector3(kInviteSize), kInviteTime)
        .Delay(delay)
        .Ease(Ease::SineInOut)
        .PingPong(1);
    delay += kUntilNextMove;
  }
}

Ref<GameDanceStudioSkillIconButton> GameDanceStudioUIControl::GetSkillIconButton(SkillIcon icon) const {
  return FirstWhere(skillIconButtons_, [icon](const auto& button) { return button.Icon() == icon; });
}

void GameDanceStudioUIControl::ShowSkillIconSelect(SkillIcon icon) {
  if (const auto button = GetSkillIconButton(icon)) button->Run(button->ShowIcon());
}

void GameDanceStudioUIControl::PointAt(SkillIcon icon) {
  for (const auto& button : skillIconButtons_) button->SetPointedAt(button->Icon() == icon);
}

Vector3 GameDanceStudioUIControl::GetShowGuidPos(SkillIcon icon) const {
  const auto button = GetSkillIconButton(icon);
  return button ? button->Host().Transform().Position() : Vector3(0);
}

// ---- Stars

void GameDanceStudioUIControl::InitDanceStudioStarBar() {
  for (std::size_t i = 0; i < starTrans_.size() && i < std::size(kStarRounds); ++i) {
    const float inside = i + 1 == std::size(kStarRounds) ? kLastStarInside : 0;
    const float x = static_cast<float>(kStarRounds[i]) / kFullBarRounds * kBarWidth - kBarWidth / 2;
    MivoTransformExtensions::SetLocal_X(starTrans_[i]->Transform(), x - inside);
  }
  if (!danceStudioStar_) return;
  danceStudioStar_->SetFill(0);
  ShowStars(0);
}

void GameDanceStudioUIControl::SetDanceStudioStarBar() {
  if (!danceStudioStar_) return;
  Tween::Cancel(starTween_);
  if (danceStudioStar_->Fill() >= 1) return;
  const float fill = std::min(static_cast<float>(studioData_->m_CurStep - 1) / kFullBarRounds, 1.0f);
  starTween_ = Tween::Value(danceStudioStar_->Host(), danceStudioStar_->Fill(), fill, kStarFillTime,
                            {this, &GameDanceStudioUIControl::ShowStars})
                   .Id();
}

// A marker's first child is the star that was reached.
void GameDanceStudioUIControl::ShowStars(float fill) {
  danceStudioStar_->SetFill(fill);
  for (std::size_t i = 0; i < starTrans_.size() && i < std::size(kStarRounds); ++i) {
    const Ref<SceneObject> reached = starTrans_[i]->Child(0);
    if (reached) reached->SetActive(fill >= static_cast<float>(kStarRounds[i]) / kFullBarRounds - 0.001f);
  }
}

// ---- The tutorial's hand

void GameDanceStudioUIControl::SetHandOnTheTarget(std::string path, Vector2 /*offset*/, bool /*showMask*/) {
  const Ref<SceneObject> target = Scenes::Find(path);
  if (!target) return;
  target->SetActive(true);
  hand_->PointAt(*target, Vector2(0), false, 0);
}

void GameDanceStudioUIControl::SetHandRectOnTheTarget(std::string path, Vector2 offset, Vector4 /*rect*/,
                                                      bool showMask, float alpha) {
  const Ref<SceneObject> target = Scenes::Find(path);
  if (target && target->Active()) hand_->PointAt(*target, offset, showMask, alpha);
}

}  // namespace Game
