// Runs posted actions some frames later.
#pragma once

#include <deque>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "foundation/Foundation.h"

namespace Orvane {

class IDispatcher {
 public:
  virtual ~IDispatcher() = default;
  // 1 runs the action in the next pass of the loop; so does anything below.
  virtual void Post(Callback<> action, int minFrameDelay) = 0;
  // Runs it now.
  virtual void Send(const Callback<>& action) = 0;
};

class FrameDispatcher : public Component, public IDispatcher {
 public:
  // How many new actions one pass takes in, so that a burst is spread over frames; -1 is all.
  int actionsPerIteration = -1;

  void Post(Callback<> action, int minFrameDelay) override;
  void Send(const Callback<>& action) override { action(); }

  // A dispatcher starts its loop itself. Classes below it do not, unless they call this.
  virtual void StartLoop();

  void OnCreated() override { StartLoop(); }
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  struct Entry {
    Callback<> action;
    int delay;
  };

  Routine Loop();
  void RunDue();

  std::vector<Entry> post_;
  std::deque<Entry> news_;
};

}  // namespace Orvane
