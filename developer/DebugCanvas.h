// The canvas over the running game, and the button that opens what lies on it.
#pragma once

#include <string>

#include "engine/scene/SceneObject.h"
#include "engine/ui/TextInput.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class DebugCanvas : public MainView {
 public:
  void OnStarted() override;
  void ToggleDebugPanel();
  void SelectPlayerId();
  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> debugPanel_;
  Ref<TextInput> playerIdInput_;
};

// A game may bring a canvas of its own, the template "Debug/GameDebugCanvas". Then the button shows that one
// first, the panel next, and nothing after that.
class DebugButton : public MainView {
 public:
  void ToggleOnClick();
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;

 private:
  Ref<SceneObject> debugPanel_;
  Ref<SceneObject> gameDebugCanvas_;
};

}  // namespace Orvane
