#include "game/contest/ResultViews.h"

#include <algorithm>
#include <numeric>

#include "characters/KvCharacterAnimation.h"
#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/view/Camera.h"
#include "game/common/PopUp.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

// In the plane of the object's parent.
Vector3 UnderFinger(const SceneObject& object, const PointerEvent& event) {
  const Ref<Camera> camera = MivoMainController::UICamera();
  const float depth = camera->WorldToScreen(object.Transform().Position()).z;
  return camera->ScreenToWorld(Vector3(event.position, depth));
}

}  // namespace

// ---- ScoreProgress

void ScoreProgress::Members(MemberList& list) {
  Component::Members(list);
  list("type", type_);
  list("text", text_);
  list("bar", bar_);
}

void ScoreProgress::Show(float score) {
  text_->SetText(std::to_string(static_cast<int>(score)));
  bar_->SetFill(score / 100);
}

void ScoreProgress::ShowScore(int score, bool anim) {
  Tween::CancelAll(text_->Host());
  const float whole = static_cast<float>(score), time = whole / 100;
  const auto rest = [self = Ref(this), whole] {
    self->Show(whole);
    self->text_->Host().Transform().SetLocalScale(Vector3(1));
  };
  if (!anim) return rest();
  Tween::Value(text_->Host(), 0, whole, time, {this, &ScoreProgress::Show}).OnEnd(rest);
  Tween::Scale(text_->Host(), Vector3(1.2f), 0.1f).PingPong(static_cast<int>(time / 0.2f) + 1);
}

// ---- ShowNpcMedal

void ShowNpcMedal::Members(MemberList& list) {
  Component::Members(list);
  list("scoreText", scoreText_);
  list("perfectTip", perfectTip_);
}

void ShowNpcMedal::OnCreated() {
  Host().Transform().SetLocalScale(Vector3(0));
  if (perfectTip_) perfectTip_->SetActive(false);
}

void ShowNpcMedal::ShowMedal(float score) {
  const float mark = std::clamp(score, 0.0f, 10.0f);
  scoreText_->SetText(Format("{0:F1}", mark));
  if (perfectTip_) perfectTip_->SetActive(mark >= 10);
  PopUp(Host(), 0.6f, Ease::ElasticOut);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_03);
  const auto effect = MivoLoad::Instantiate("particle/medalShowEffect", Host().Transform());
  if (effect) effect->Transform().SetLocalPosition({0, 55, 0});
}

// ---- FinalScorePopup

void FinalScorePopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("bars", bars_);
  list("medals", medals_);
  list("fansText", fansText_);
  list("fireworks", fireworks_);
  list("closeButton", closeButton_);
}

void FinalScorePopup::SetScore(std::array<int, 3> scores, int fans) {
  scores_ = scores;
  fans_ = fans > 0 ? fans : Random::Int(500, 1000);
}

void FinalScorePopup::Init() {
  MivoGenericPopupBase::Init();
  if (fans_ == 0) SetScore(scores_);
  if (closeButton_) closeButton_->SetActive(false);
  ShowFans(0);
}

// The better the whole was, the more likely are high marks; only the best can get a 10.
float FinalScorePopup::JudgeScore() const {
  struct Marks {
    float low, high;
  };
  constexpr Marks kMarks[] = {{5, 6.9f}, {7, 7.9f}, {8, 8.9f}, {9, 9.4f}, {9.5f, 9.9f}};
  constexpr int kBands[] = {150, 175, 200, 225, 250, 275};
  constexpr int kWeights[][5] = {{70, 30, 0, 0, 0},  {40, 45, 15, 0, 0}, {10, 45, 40, 5, 0},
                                 {0, 20, 55, 20, 5}, {0, 5, 40, 40, 15}, {0, 0, 15, 50, 35},
                                 {0, 0, 0, 35, 65}};
  const int total = std::accumulate(scores_.begin(), scores_.end(), 0);
  if (total >= 300) return 10;
  const auto band = static_cast<std::size_t>(std::ranges::upper_bound(kBands, total) - std::begin(kBands));
  int draw = Random::Int(0, 100);
  std::size_t range = 0;
  while (draw >= kWeights[band][range]) draw -= kWeights[band][range++];
  return Random::Float(kMarks[range].low, kMarks[range].high);
}

void FinalScorePopup::OnShowFinished() {
  for (std::size_t i = 0; i < medals_.size(); ++i) marks_.push_back(JudgeScore());
  Run(ShowAll());
}

Routine FinalScorePopup::ShowAll() {
  for (std::size_t i = 0; i < bars_.size(); ++i) {
    const int score = scores_[std::min(i, scores_.size() - 1)];
    bars_[i]->ShowScore(score, true);
    co_await Seconds(static_cast<float>(score) / 100);
    if (i < medals_.size()) medals_[i]->ShowMedal(marks_[i]);
    co_await Seconds(0.6f);
  }
  Tween::Value(fansText_->Host(), 0, static_cast<float>(fans_), 2, {this, &FinalScorePopup::ShowFans});
  co_await Seconds(2);
  Finish();
}

void FinalScorePopup::ShowFans(float fans) {
  fansText_->SetText(Format("+{0}", static_cast<int>(fans)));
}

void FinalScorePopup::Finish() {
  if (std::exchange(isFinished_, true)) return;
  Tween::CancelAll(fansText_->Host());
  ShowFans(static_cast<float>(fans_));
  if (std::ranges::any_of(marks_, [](float mark) { return mark >= 10; })) {
    if (fireworks_) fireworks_->Play();
    MivoAudio::PlaySound("sound_effect/contest_08_applauded");
  }
  if (closeButton_) PopUp(closeButton_, 0.6f, Ease::ElasticOut);
}

void FinalScorePopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName != "scorePanel" || isFinished_) return;
  StopAll();
  for (std::size_t i = 0; i < bars_.size(); ++i)
    bars_[i]->ShowScore(scores_[std::min(i, scores_.size() - 1)], false);
  for (std::size_t i = 0; i < std::min(medals_.size(), marks_.size()); ++i) medals_[i]->ShowMedal(marks_[i]);
  Finish();
}

bool FinalScorePopup::OnBackButtonPress() {
  if (isFinished_) return MivoGenericPopupBase::OnBackButtonPress();
  OnButtonClickWithButtonName("scorePanel");
  return true;
}

// ---- Popups that go by themselves

void ResultPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("maskButton", maskButton_);
  list("delay", delay_);
}

void ResultPopup::OnShowFinished() {
  if (maskButton_) Tween::After(Host(), 0.8f, [button = maskButton_] { button->SetActive(true); });
  Tween::After(Host(), delay_, {this, &ResultPopup::CloseBtnClick});
}

void TournamentWinPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("winParticles", winParticles_);
}

void TournamentWinPopup::OnShowFinished() {
  for (const auto& particles : winParticles_) particles->Play();
  MivoAudio::PlaySound("sound_effect/firework");
  Tween::After(Host(), 2.5f, {this, &TournamentWinPopup::CloseBtnClick});
}

void TournamentWinPopup::ClosePopup() {
  for (const auto& particles : winParticles_) particles->Stop();
  MivoGenericPopupBase::ClosePopup();
}

// ---- ShowDragMedalUIView

void ShowDragMedalUIView::Members(MemberList& list) {
  Component::Members(list);
  list("hand", hand_);
}

void ShowDragMedalUIView::Begin(const Ref<Transform>& target) {
  target_ = target;
  home_ = UiRect::Of(Host())->Offset();
  isReady_ = true;
  if (hand_) Run(ShowHand());
}

// Three times, and again after a while.
Routine ShowDragMedalUIView::ShowHand() {
  while (!isTouched_) {
    for (int i = 0; i < 3 && !isTouched_; ++i) {
      hand_->SetActive(true);
      hand_->Transform().SetPosition(Host().Transform().Position());
      Tween::Move(hand_, target_->Position(), 0.8f);
      co_await Seconds(1.3f);
    }
    hand_->SetActive(false);
    co_await Seconds(3);
  }
}

void ShowDragMedalUIView::OnPointerDown(const PointerEvent& /*event*/) {
  if (!isReady_) return;
  isTouched_ = true;
  if (hand_) hand_->SetActive(false);
}

// It lies above the finger, so that one sees it.
void ShowDragMedalUIView::OnDrag(const PointerEvent& event) {
  if (!isReady_) return;
  constexpr float kNear = 50;
  Transform& own = Host().Transform();
  own.SetLocalScale(Vector3(0.4f));
  own.SetPosition(UnderFinger(Host(), event));
  own.SetLocalPosition(own.LocalPosition() + Vector3(-50, 50, 0));
  const Vector3 way = glm::abs(target_->ToLocal(own.Position()));
  if (way.x > kNear || way.y > kNear) return;
  isReady_ = false;
  Host().SetActive(false);
  if (onPlaced) onPlaced();
}

void ShowDragMedalUIView::OnEndDrag(const PointerEvent& /*event*/) {
  if (!isReady_) return;
  Host().Transform().SetLocalScale(Vector3(0.3f));
  UiRect::Of(Host())->SetOffset(home_);
}

// ---- PrizePanelControl

void PrizePanelControl::Members(MemberList& list) {
  Component::Members(list);
  list("medal", medal_);
  list("panel", panel_);
  list("target", target_);
  list("effect", effect_);
}

void PrizePanelControl::ShowMedal(Callback<> action) {
  constexpr float kPanelX = 30;
  action_ = std::move(action);
  medal_->onPlaced = {this, &PrizePanelControl::OnPlaced};
  const Ref<SceneObject> medal = medal_->Host();
  medal->Transform().SetLocalScale(Vector3(5));
  Tween::Scale(medal, Vector3(1), 0.6f).OnEnd([self = Ref(this), medal] {
    const Transform& panel = *self->panel_;
    Tween::MoveLocalX(panel.Host(), kPanelX, 0.8f);
    Tween::Scale(medal, Vector3(0.4f), 0.8f);
    const Vector3 inPanel = panel.Parent()->ToWorld({kPanelX, panel.LocalPosition().y, 0});
    Tween::Move(medal, inPanel, 0.8f).OnEnd([self, medal] {
      UiRect::Of(*medal)->HangOn({0, 0.5f});  // as the panel
      self->medal_->Begin(self->target_);
    });
  });
}

void PrizePanelControl::OnPlaced() {
  Tween::MoveLocalX(panel_->Host(), -350, 0.3f);
  if (effect_) effect_->Play();
  if (action_) action_();
}

// ---- ScoreProgressControl

void ScoreProgressControl::Members(MemberList& list) {
  Component::Members(list);
  list("bar", bar_);
  list("text", text_);
  list("icon", icon_);
  list("target", target_);
  list("burst", burst_);
}

void ScoreProgressControl::SetProgress(float score) {
  bar_->SetFill(score / 100);
  text_->SetText(Format("{0}/100", static_cast<int>(score)));
}

Routine ScoreProgressControl::PlayProgress(int score) {
  constexpr float kFill = 0.8f, kFly = 0.5f;
  MivoAudio::PlayOnTarget(Host(), "sound_effect/4.score_counter_loop", true);
  Tween::Value(Host(), 0, static_cast<float>(score), kFill, {this, &ScoreProgressControl::SetProgress});
  co_await Seconds(kFill);
  MivoAudio::StopOnTarget(Host());
  if (!icon_ || !target_) co_return;
  Tween::Move(icon_, target_->Position(), kFly);
  co_await Seconds(kFly);
  icon_->SetActive(false);
  if (burst_) burst_->Play();
}

void SkillPanelControl::Members(MemberList& list) {
  Component::Members(list);
  list("progressArray", progressArray_);
}

// ---- WinnerAnimControl

void WinnerAnimControl::Members(MemberList& list) {
  Component::Members(list);
  list("character", character_);
  list("prize", prize_);
}

Routine WinnerAnimControl::Play() {
  struct Act {
    const char *clip, *prize;
  };
  constexpr Act kActs[] = {
      {"com_standby", "standby"}, {"match_win_pose01", "pose"}, {"match_win_pose02", "winning"}};
  for (const Act* act = kActs;; act = &kActs[Random::Int(0, 3)]) {
    character_->Play(act->clip);
    if (prize_) prize_->Play(act->prize);
    co_await Seconds(act == kActs ? static_cast<float>(Random::Int(2, 5)) + 1
                                  : character_->GetCurAnimationClipLength() + 1);
  }
}

}  // namespace Game
