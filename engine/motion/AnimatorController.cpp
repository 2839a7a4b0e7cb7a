#include "engine/motion/AnimatorController.h"

#include <optional>

#include "engine/assets/AssetJson.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

struct StateEntry {
  std::shared_ptr<Clip> clip;
  std::optional<bool> loop;
  std::string atEnd;

  void Members(MemberList& list) {
    list("clip", clip);
    list("loop", loop);
    list("atEnd", atEnd);
  }
};

struct ControllerFile {
  std::string start;
  bool replaceable = false;
  TextMap<StateEntry> states;
  TextMap<std::string> triggers;

  void Members(MemberList& list) {
    list("start", start);
    list("replaceable", replaceable);
    list("states", states);
    list("triggers", triggers);
  }
};

}  // namespace

std::shared_ptr<AnimatorController> AnimatorController::Read(const AssetFile& file) {
  ControllerFile entries;
  if (!ReadAssetJson(file, entries)) return nullptr;
  auto controller = std::make_shared<AnimatorController>();
  for (auto& [name, entry] : entries.states) {
    // The clip itself may be played by others, under its own name.
    auto clip = entry.clip ? entry.clip->Copy() : std::make_shared<Clip>();
    clip->SetName(name);
    if (entry.loop) clip->SetLoops(*entry.loop);
    controller->states_.push_back({name, std::move(clip), nullptr, entry.atEnd});
  }
  const auto find = [&](const std::string& state) {
    const int place = controller->Find(state);
    if (place < 0) Log::Error(file.location + ": there is no state \"" + state + "\"");
    return place;
  };
  for (const auto& [trigger, state] : entries.triggers) find(state);
  if (!entries.start.empty()) controller->start_ = find(entries.start);
  controller->triggers_ = std::move(entries.triggers);
  controller->isReplaceable_ = entries.replaceable;
  return controller;
}

int AnimatorController::Find(std::string_view state) const {
  for (std::size_t i = 0; i < states_.size(); ++i) {
    if (states_[i].name == state) return static_cast<int>(i);
  }
  return -1;
}

int AnimatorController::Trigger(std::string_view name) const {
  const std::string* state = triggers_.Find(std::string(name));
  return state ? Find(*state) : -1;
}

std::vector<std::shared_ptr<Clip>> AnimatorController::Clips() const {
  std::vector<std::shared_ptr<Clip>> clips;
  for (const State& state : states_) clips.push_back(state.Clip());
  return clips;
}

std::vector<std::pair<std::shared_ptr<Clip>, std::shared_ptr<Clip>>> AnimatorController::Pairs() const {
  std::vector<std::pair<std::shared_ptr<Clip>, std::shared_ptr<Clip>>> pairs;
  if (!isReplaceable_) return pairs;
  for (const State& state : states_) pairs.emplace_back(state.first, state.replacement);
  return pairs;
}

void AnimatorController::Replace(std::string_view name, std::shared_ptr<Clip> clip) {
  const int place = Find(name);
  if (isReplaceable_ && place >= 0) states_[static_cast<std::size_t>(place)].replacement = std::move(clip);
}

std::shared_ptr<AnimatorController> AnimatorController::Copy() const {
  auto copy = std::make_shared<AnimatorController>(*this);
  copy->SetAssetPath("");
  return copy;
}

}  // namespace engine
