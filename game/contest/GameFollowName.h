// A name of the interface that floats above a character of the scene.
#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "game/Game.h"

namespace Game {

class GameFollowName : public Component {
 public:
  // Looks for the node that the label follows below the character. An empty name leaves the text.
  void InitFollowParent(const Ref<Transform>& character, const std::string& name);

  Vector3 OffsetPos() const { return offsetPos_; }
  void SetOffsetPos(Vector3 offset) { offsetPos_ = offset; }

  void OnLateFrame() override;
  void Members(MemberList& list) override;

 protected:
  void UpdatePos();

  bool isFollowPlayer_ = true;

 private:
  std::string targetFollowName_;
  Ref<Transform> followParent_;
  Vector3 offsetPos_{0};
};

// The winner's label. It drops onto its place.
class WinnerFollowName : public GameFollowName {
 public:
  void InitFollowParent(const Ref<Transform>& character);
  // It drops once more.
  void ShowWinner() { Run(Drop()); }

  void OnCreated() override;

 private:
  Routine Drop();
};

// Makes the names of a scene; one a scene.
class FollowNameControl : public Component {
 public:
  static const Ref<FollowNameControl>& Instance() { return instance_; }

  Ref<GameFollowName> CreateGameFollowName() const;

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  static inline Ref<FollowNameControl> instance_;
  Ref<Transform> nameParent_;
};

}  // namespace Game
