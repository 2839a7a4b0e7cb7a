#include "game/common/CommonWidgets.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Screen.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameGlobalData.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/values/MivoData.h"

namespace Game {
namespace {

// Of a hint's bubble: from the middle of a button to its lower edge, and where its tail is.
constexpr float kOverButton = 92, kTailAside = 146, kTailOut = 4;

}  // namespace

// ---- Buttons

void GameUINormalButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("handleEvents", handleEvents_);
  list("targetEvent", targetEvent_);
}

void GameUINormalButton::OnClick() {
  MivoUINormalButton::OnClick();
  if (handleEvents_) targetEvent_.Raise();
}

void GameSoundButton::AddListeners() {
  MivoScoundButton::AddListeners();
  Listen(sceneLoadingFinish_, &GameSoundButton::UpdateSprite);
}

void GameShowInterstitialButton::OnRegister() {
  MivoUINormalButton::OnRegister();
  nameText_ = Host().Find<Label>(Scope::All);
  if (!MivoDebugSettingsData::Instance().IsGodModeEnabled()) Host().SetActive(false);
  ShowState();
}

void GameShowInterstitialButton::OnClick() {
  MivoUINormalButton::OnClick();
  MivoDebugSettingsData& settings = MivoDebugSettingsData::Instance();
  if (!settings.IsGodModeEnabled()) return;
  settings.SetIsSkipInterstitialEnabled(!settings.IsSkipInterstitialEnabled());
  ShowState();
}

void GameShowInterstitialButton::ShowState() {
  const bool isSkipping = MivoDebugSettingsData::Instance().IsSkipInterstitialEnabled();
  if (nameText_) nameText_->SetText(isSkipping ? "Show Interstitial:false" : "Show Interstitial:true");
}

// ---- SpriteAnimation

void SpriteAnimation::Members(MemberList& list) {
  Component::Members(list);
  list("sprites", sprites_);
  list("timeDuration", timeDuration_);
  list("startFrame", startFarme_);
  list("autoPlayOnActive", autoPlayOnActive_);
  list("loop", loop_);
  list("playCount", playCount_);
}

void SpriteAnimation::OnActivated() {
  if (autoPlayOnActive_) Play();
}

void SpriteAnimation::OnDeactivated() {
  Stop();
}

void SpriteAnimation::Play() {
  if (Host().ActiveInHierarchy()) Run(Show());
}

void SpriteAnimation::Stop() {
  StopAll();
  const auto image = Host().Get<Image>();
  if (image && !sprites_.empty()) image->SetSprite(sprites_.front());
}

Routine SpriteAnimation::Show() {
  const auto image = Host().Get<Image>();
  const std::size_t count = sprites_.size();
  if (!image) co_return;
  for (auto i = static_cast<std::size_t>(std::max(startFarme_, 0)); i < count;) {
    image->SetSprite(sprites_[i++]);
    co_await Seconds(timeDuration_);
    if (i < count || (!loop_ && playCount_ <= 0)) continue;
    i = 0;
    --playCount_;
  }
  if (m_endAction) m_endAction();
}

// ---- Places and sizes

void GameSetUISize::Members(MemberList& list) {
  Component::Members(list);
  list("width", width_);
  list("height", height_);
  list("canvas", canvas_);
}

void GameSetUISize::OnCreated() {
  UiRect* rect = UiRect::Of(Host());
  if (!rect || !canvas_) return;
  if (width_) rect->SetWidth(canvas_->Size().x);
  if (height_) rect->SetHeight(canvas_->Size().y);
}

// ---- CanvasBounds

void CanvasBounds::Members(MemberList& list) {
  Component::Members(list);
  list("panel", panel_);
}

Rect CanvasBounds::GetSafeArea() const {
  return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

void CanvasBounds::ApplySafeArea(const Rect& rect) {
  const Vector2 screen = GetSafeArea().High();
  panel_->SetAnchorLow(rect.Low() / screen);
  panel_->SetAnchorHigh(rect.High() / screen);
  lastSafeArea_ = rect;
}

void CommonTransform::SetTransformZero(Transform& transform) {
  SetPositionZero(transform);
  SetRotationZero(transform);
  SetScaleZero(transform);
}

Ref<SceneObject> CommonTransform::GetChild(const SceneObject& object, std::string_view name) {
  for (const auto& child : object.Children()) {
    if (const Ref<SceneObject> found = child->FindNamed(name)) return found;
  }
  return nullptr;
}

void ShakeLock(const Ref<SceneObject>& lock) {
  constexpr float kAngle = 14, kSize = 1.3f, kTime = 0.08f;
  constexpr int kTimes = 3;
  lock->Transform().SetLocalAngles({0, 0, -kAngle});
  lock->Transform().SetLocalScale(Vector3(1));
  Tween::RotateLocal(lock, {0, 0, kAngle}, kTime).PingPong(kTimes).OnEnd([lock] {
    lock->Transform().SetLocalAngles(Vector3(0));
  });
  Tween::Scale(lock, Vector3(kSize), kTime * kTimes).PingPong(1);
}

void AutoDestroy::Members(MemberList& list) {
  Component::Members(list);
  list("time", time_);
}

// ---- TextUnderLine

void TextUnderLine::Members(MemberList& list) {
  Component::Members(list);
  list("underline", underlineText_);
}

void TextUnderLine::OnStarted() {
  const auto text = Host().Get<Label>();
  if (!text || !underlineText_) return;
  text->SetText(GameLocalization::Get("txt_skip"));

  UiRect* rect = UiRect::Of(underlineText_->Host());
  rect->SetAnchorLow(Vector2(0));
  rect->SetAnchorHigh(Vector2(1));
  rect->SetExtraSize(Vector2(0));
  rect->SetOffset({0, -8, 0});
  underlineText_->SetText("_");
  const long count = std::lrint(text->PreferredWidth() / std::max(underlineText_->PreferredWidth(), 1.0f));
  underlineText_->SetText(std::string(static_cast<std::size_t>(std::max(count, 1L)), '_'));
}

// ---- TaskDialog

void TaskDialog::Members(MemberList& list) {
  Component::Members(list);
  list("content", contentText_);
  list("tail", tail_);
  list("position", position_);
}

bool TaskDialog::ShowDialog(bool enable, const std::string& objName) {
  if (storyTalks() || Showing() == enable) return false;
  if (!enable && objName != showButtonName_) return false;
  shown_ = enable ? this : nullptr;
  showButtonName_ = enable ? objName : "";
  place_ = MivoSceneID::None;
  if (!enable) {
    Move(home_, 0);
    return true;
  }
  ComeFrom(Vector3(0));
  Move(position_, size_);
  const auto [hint, place] = AnyHint();
  place_ = place;
  if (contentText_) contentText_->SetText(GameLocalization::Get(hint));
  if (tail_) TurnTail();
  return true;
}

void TaskDialog::Move(Vector3 position, float size) {
  Tween::CancelAll(Host());
  Tween::Scale(Host(), Vector3(size), 0.4f);
  Tween::MoveLocal(Host(), position, 0.4f);
}

void TaskDialog::ComeFrom(Vector3 home) {
  home_ = home;
  Host().Transform().SetLocalPosition(home);
}

void TaskDialog::HangOver(const SceneObject& button) {
  if (!shown_) return;
  const UiRect& bubble = *UiRect::Of(shown_->Host());
  const Ref<Canvas> canvas = Canvas::Above(shown_->Host());
  const Transform& screen = canvas->Host().Transform();
  const Vector3 place = screen.ToLocal(button.Transform().Position());
  const float reach = canvas->Size().x / 2 - bubble.Width() / 2;
  const float x = std::clamp(place.x, -reach, reach), aside = place.x - x;
  const Vector3 over = screen.ToWorld({x, place.y + kOverButton + bubble.Height() / 2, 0});
  const Transform& speaker = shown_->Host().Parent()->Transform();
  shown_->ComeFrom(speaker.ToLocal(button.Transform().Position()));
  shown_->Move(speaker.ToLocal(over), 1);
  if (const auto& tail = shown_->tail_) {
    tail->Transform().SetLocalPosition({aside, -bubble.Height() / 2 - kTailOut, 0});
    tail->Transform().SetLocalAngles(Vector3(0));
    tail->Transform().SetLocalScale({aside < 0 ? -1 : 1, 1, 1});
  }
}

// Towards whoever speaks, above or below.
void TaskDialog::TurnTail() {
  const float side = position_.x < 0 ? 1.0f : -1.0f, above = position_.y < 0 ? 1.0f : -1.0f;
  tail_->Transform().SetLocalPosition(
      {side * kTailAside, above * (UiRect::Of(Host())->Size().y / 2 + kTailOut), 0});
  tail_->Transform().SetLocalAngles({0, 0, above > 0 ? 180.0f : 0.0f});
  tail_->Transform().SetLocalScale({-side * above, 1, 1});
}

std::pair<std::string, MivoSceneID> TaskDialog::AnyHint() {
  // Where each of them sends the player. None is given for a place that the game does not have.
  using enum MivoSceneID;
  constexpr MivoSceneID kPlaces[] = {None, None, DanceStudio, DressUp, TeamClub, Spa};
  // Nobody is sent away from their tasks.
  const bool hasTasks = GameChallengeControl::HasOpenTask();
  // A battle, which may be another one than that of the tasks.
  const bool isReady = std::ranges::any_of(GameChallengeControl::Instance()->ChallengeDatas(),
                                           [](const auto& item) { return item->CheckTaskComplete(); });
  std::vector<std::pair<std::string, MivoSceneID>> toTasks, others;
  for (std::size_t i = 0; i < std::size(kPlaces); ++i) {
    const MivoSceneID place = kPlaces[i];
    const bool isTask = place != None && GameChallengeControl::HasOpenTask(place);
    if (place != None && !isTask && (hasTasks || !GameGlobalData::HasScene(place))) continue;
    if (i == 0 && isReady) continue;  // it sends the player to tasks before that
    (isTask ? toTasks : others).emplace_back("txt_maptask_text" + std::to_string(i + 1), place);
  }
  return MivoData::GetRandomItem(toTasks.empty() ? others : toTasks);
}

// The next scene's bubbles begin anew.
void TaskDialog::OnDestroyed() {
  if (shown_ != this) return;
  shown_ = nullptr;
  showButtonName_.clear();
  place_ = MivoSceneID::None;
}

}  // namespace Game
