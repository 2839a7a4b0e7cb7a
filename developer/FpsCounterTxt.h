#pragma once

#include "engine/ui/Label.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Shows the frame rate in the label on its object.
class FpsCounterTxt : public Component {
 public:
  float fpsUpdateInterval = 0.5f;  // seconds

  void OnCreated() override;
  void OnStarted() override { timeLeft_ = fpsUpdateInterval; }
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Label> text_;
  float sum_ = 0;  // of the frames' rates
  int frames_ = 0;
  float timeLeft_ = 0;
};

}  // namespace Orvane
