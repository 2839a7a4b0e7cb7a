// ClipPlayer: plays clips by name, on camera rigs and props. It never starts by itself.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Animated.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPose.h"

namespace engine {

// Where one clip of a player stands.
class ClipState : public Object {
 public:
  explicit ClipState(std::shared_ptr<engine::Clip> clip) : clip_(std::move(clip)) {}

  const std::shared_ptr<engine::Clip>& Clip() const { return clip_; }
  const std::string& Name() const { return clip_->Name(); }
  float Length() const { return clip_->Length(); }
  float Time() const { return static_cast<float>(head_.Time()); }
  void SetTime(float time) { head_.Set(time); }
  // Time / length.
  float Part() const { return Length() > 0 ? Time() / Length() : 0; }
  void SetPart(float part) { SetTime(part * Length()); }
  // Below 0 it plays backwards.
  float Speed() const { return speed_; }
  void SetSpeed(float speed) { speed_ = speed; }
  // It plays, and shows in samples.
  bool Enabled() const { return isEnabled_; }
  void SetEnabled(bool enabled);

 private:
  friend class ClipPlayer;
  bool IsAtEnd() const;
  void Advance();

  std::shared_ptr<engine::Clip> clip_;
  Playhead head_;
  float speed_ = 1;
  bool isEnabled_ = false;
  ClipPose pose_;
};

class ClipPlayer : public Animated {
 public:
  using ClipList = std::vector<std::shared_ptr<engine::Clip>>;

  const ClipList& Clips() const { return clips_; }
  void SetClips(ClipList clips) { clips_ = std::move(clips); }
  // In place of one that already has this name.
  void Add(const std::shared_ptr<engine::Clip>& clip, std::string name);
  // The default one, which needs no place in the list.
  const std::shared_ptr<engine::Clip>& Clip() const { return clip_; }
  void SetClip(std::shared_ptr<engine::Clip> clip) { clip_ = std::move(clip); }

  // Plays on from where the clip's state stands; the other clips stop. One that has ended starts anew,
  // backwards from its last frame. Without a name it is the default clip. False when there is none.
  bool Play(std::string_view name = "");
  // The states keep their times.
  void Stop();
  // False as soon as the end was shown: from then on others may move the objects.
  bool Playing() const;

  // None when no clip has that name.
  Ref<ClipState> State(std::string_view name);
  // Writes the pose of the enabled states now.
  void Sample();

  void OnActivated() override;
  void Members(MemberList& list) override;

 protected:
  void Animate() override;

 private:
  std::shared_ptr<engine::Clip> Find(std::string_view name) const;

  ClipList clips_;
  std::shared_ptr<engine::Clip> clip_;
  std::vector<std::unique_ptr<ClipState>> states_;  // of clips that were asked for
};

}  // namespace engine
