#include "game/shell/CoverPage.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Screen.h"

// ---- PressFeedback

void PressFeedback::Members(MemberList& list) {
  Component::Members(list);
  list("image", image_);
  list("pressed", pressed_);
  list("sound", sound_);
}

void PressFeedback::OnCreated() {
  if (!image_) image_ = Host().Find<Image>(Scope::All);
  if (image_) rest_ = image_->Sprite();
}

void PressFeedback::SetPictures(std::shared_ptr<Sprite> rest, std::shared_ptr<Sprite> pressed) {
  rest_ = std::move(rest);
  pressed_ = std::move(pressed);
  if (image_) image_->SetSprite(rest_);
}

void PressFeedback::OnPointerDown(const PointerEvent&) {
  Show(true);
  if (sound_) sound_->Play();
}

void PressFeedback::OnPointerUp(const PointerEvent&) {
  Show(false);
}

void PressFeedback::Show(bool isPressed) {
  if (!image_) return;
  if (isPressed && pressed_) image_->SetSprite(pressed_);
  if (!isPressed) image_->SetSprite(rest_);
  Tween::Cancel(tween_);
  tween_ = Tween::Scale(image_->Host(), Vector3(isPressed ? 1.1f : 1), 0.15f).RealTime().Id();
}

// ---- StartButtonShow

void StartButtonShow::OnStarted() {
  Run(Show());
}

Routine StartButtonShow::Show() {
  Host().Transform().SetLocalScale(Vector3(0));
  co_await Seconds(0.2f);
  Tween::Scale(Host(), Vector3(1), 0.8f).Ease(Ease::ElasticOut);
  co_await Seconds(0.8f);
  Tween::Scale(Host(), Vector3(1.1f), 1).Ease(Ease::SineInOut).PingPong();
}

// ---- Sway

void Sway::OnStarted() {
  float time = 1;
  for (const auto& piece : Host().Children()) {
    const Transform& own = piece->Transform();
    Tween::MoveLocalY(*piece, own.LocalPosition().y + 16, time).Ease(Ease::SineInOut).PingPong();
    Tween::RotateLocal(*piece, own.LocalAngles() + Vector3(0, 0, 24), 2 * time)
        .Ease(Ease::SineInOut)
        .PingPong();
    time = time < 2 ? time + 0.25f : 1;
  }
}

// ---- CoverStage

void CoverStage::Members(MemberList& list) {
  Component::Members(list);
  list("camera", camera_);
  list("left", left_);
  list("right", right_);
  list("title", title_);
  list("picture", picture_);
  list("buttons", buttons_);
  list("width", width_);
}

void CoverStage::OnFrame() {
  if (screen_ != Vector2(Screen::Width(), Screen::Height()) || safeArea_ != Screen::SafeArea()) Arrange();
}

void CoverStage::Arrange() {
  if (!camera_ || !left_ || !right_ || !title_ || !picture_ || !buttons_) return;
  screen_ = {Screen::Width(), Screen::Height()};
  safeArea_ = Screen::SafeArea();

  // A narrow screen shows the dancers smaller, rather than without their arms. Their feet stay where they
  // are.
  Transform& eye = camera_->Host().Transform();
  Vector3 view = eye.Position();
  if (fieldOfView_ == 0) fieldOfView_ = camera_->FieldOfView(), eyeHeight_ = view.y;
  const float distance = std::abs(view.z), aspect = screen_.x / screen_.y;
  const float usual = std::tan(glm::radians(fieldOfView_ / 2)) * distance * aspect;
  const float half = std::max(usual, width_ / 2);
  camera_->SetFieldOfView(glm::degrees(2 * std::atan(half / aspect / distance)));
  view.y = eyeHeight_ * half / usual;
  eye.SetPosition(view);

  const float aside = std::min(0.685f * half, 1.3f);
  for (const auto& [dancer, side] : {std::pair(left_, 1.0f), std::pair(right_, -1.0f)}) {
    Vector3 place = dancer->Transform().Position();
    place.x = side * aside;  // the camera looks back at them
    dancer->Transform().SetPosition(place);
  }

  const float canvas = Canvas::kHeight * aspect;
  constexpr float kHead = 0.3f;  // half as wide as hair gets
  const float room = (aside - kHead) / half * canvas;
  title_->Transform().SetLocalScale(Vector3(std::min(room / UiRect::Of(*title_)->Width(), 1.0f)));
  picture_->Transform().SetLocalScale(Vector3(std::max(canvas / UiRect::Of(*picture_)->Width(), 1.0f)));

  UiRect* buttons = UiRect::Of(*buttons_);
  buttons->SetAnchorLow(safeArea_.Low() / screen_);
  buttons->SetAnchorHigh(safeArea_.High() / screen_);
}

// ---- MusicSwitch

void MusicSwitch::Members(MemberList& list) {
  Component::Members(list);
  list("music", music_);
  list("on", on_);
  list("onPressed", onPressed_);
  list("off", off_);
  list("offPressed", offPressed_);
  list.Operation("OnClick", &MusicSwitch::OnClick);
}

void MusicSwitch::OnClick() {
  if (!music_) return;
  const bool isMuted = !music_->Mute();
  music_->SetMute(isMuted);
  if (const auto feedback = Host().Get<PressFeedback>()) {
    feedback->SetPictures(isMuted ? off_ : on_, isMuted ? offPressed_ : onPressed_);
  }
}
