#include "game/shell/CoverPage.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"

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
