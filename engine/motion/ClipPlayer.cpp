#include "engine/motion/ClipPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void ClipState::SetEnabled(bool enabled) {
  if (enabled && !isEnabled_) head_.Hold();
  isEnabled_ = enabled;
}

bool ClipState::IsAtEnd() const {
  return speed_ >= 0 ? engine::Time::Reached(head_.Time(), Length()) : engine::Time::Reached(0, head_.Time());
}

void ClipState::Advance() {
  head_.Advance(speed_);
  if (!IsAtEnd()) return;
  const double length = Length(), time = head_.Time();
  if (clip_->Loops() && length > 0) {
    head_.Set(time - std::floor(time / length) * length);
    return;
  }
  head_.Set(speed_ >= 0 ? length : 0);
  isEnabled_ = false;
}

void ClipPlayer::Members(MemberList& list) {
  Animated::Members(list);
  list("clips", clips_);
  list("clip", clip_);
}

void ClipPlayer::OnActivated() {
  for (const auto& state : states_) state->head_.Hold();
  if (!states_.empty()) Enlist();
}

std::shared_ptr<Clip> ClipPlayer::Find(std::string_view name) const {
  if (clip_ && (name.empty() || clip_->Name() == name)) return clip_;
  for (const auto& clip : clips_) {
    if (clip && clip->Name() == name) return clip;
  }
  return nullptr;
}

void ClipPlayer::Add(const std::shared_ptr<engine::Clip>& clip, std::string name) {
  if (!clip) return;
  std::erase_if(clips_, [&](const auto& old) { return old && old->Name() == name; });
  clips_.push_back(clip->Copy());
  clips_.back()->SetName(std::move(name));
}

Ref<ClipState> ClipPlayer::State(std::string_view name) {
  const auto clip = Find(name);
  if (!clip) return nullptr;
  for (const auto& state : states_) {
    if (state->Clip() == clip) return *state;
  }
  // Those of clips that were replaced go, once they have stopped.
  std::erase_if(states_, [this](const auto& state) {
    return !state->Enabled() && Find(state->Name()) != state->Clip();
  });
  states_.push_back(std::make_unique<ClipState>(clip));
  Enlist();
  return *states_.back();
}

bool ClipPlayer::Play(std::string_view name) {
  const Ref<ClipState> state = State(name);
  if (!state) return false;
  for (const auto& other : states_) {
    if (state != other.get()) other->SetEnabled(false);
  }
  if (state->IsAtEnd()) state->SetTime(state->Speed() >= 0 ? 0 : state->Length());
  state->SetEnabled(true);
  return true;
}

void ClipPlayer::Stop() {
  for (const auto& state : states_) state->SetEnabled(false);
}

bool ClipPlayer::Playing() const {
  return std::any_of(states_.begin(), states_.end(), [](const auto& state) { return state->Enabled(); });
}

void ClipPlayer::Sample() {
  for (const auto& state : states_) {
    if (state->Enabled()) state->pose_.Write(Host(), *state->Clip(), state->Time());
  }
}

void ClipPlayer::Animate() {
  for (const auto& state : states_) {
    if (!state->Enabled()) continue;
    state->Advance();
    state->pose_.Write(Host(), *state->Clip(), state->Time());
  }
}

}  // namespace engine
