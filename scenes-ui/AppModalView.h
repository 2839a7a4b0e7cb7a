// AppModalView opens and closes the popup that carries it, and hides it while a newer popup covers it. A
// plain one does both at once. For a popup that takes its time, override OnOpen and OnClose, and call
// OnOpenComplete and OnCloseComplete at the end.
//
//   Closed -> Opening -> Open -> Closing -> Closed
//
// Closed while it is still opening, a popup is gone at once.
#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Foundation.h"

namespace engine {
class Animator;
}

namespace Orvane {

class AppModalView : public Component {
 public:
  enum class States { Closed, Opening, Open, Closing };

  Event<>& CloseCompleteEvent() { return closeCompleteEvent_; }
  Event<>& OpenCompleteEvent() { return openCompleteEvent_; }
  Event<>& OpenEvent() { return openEvent_; }

  States State() const { return state_; }
  void SetState(States state) { state_ = state; }
  bool IsOpen() const { return state_ != States::Closed; }

  void Open();
  void Close();

  virtual void OnOpen() { OnOpenComplete(); }
  virtual void OnOpenComplete();
  virtual void OnClose() { OnCloseComplete(); }
  // Also switches the object off.
  virtual void OnCloseComplete();
  virtual void RetunToForeground();
  // Ends a close that is under way.
  virtual void MoveToBackground();

  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  Event<> closeCompleteEvent_, openCompleteEvent_, openEvent_;
  States state_ = States::Closed;
  bool isInBackground_ = false;
};

// Opens and closes with the animator on its object. The two animations call OnOpenAnimationComplete and
// OnCloseAnimationComplete at their ends.
class AnimatorModalView : public AppModalView {
 public:
  using AppModalView::Close;
  using AppModalView::Open;
  // Later calls without a trigger use the same one.
  void Open(std::string trigger);
  void Close(std::string trigger);

  void OnOpen() override;
  void OnClose() override;
  void OnOpenAnimationComplete() { OnOpenComplete(); }
  void OnCloseAnimationComplete() { OnCloseComplete(); }

  void OnCreated() override;
  void OnActivated() override;
  void Members(MemberList& list) override;

 private:
  Ref<Animator> animator_;
  std::string openTrigger_ = "open", closeTrigger_ = "close";
};

}  // namespace Orvane
