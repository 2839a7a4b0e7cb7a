// Waits some seconds of game time, then some frames.
#pragma once

#include "foundation/CoroutineFactory.h"

namespace Orvane {

class WaitTask : public BaseTask {
 public:
  WaitTask(const Ref<ICoroutineFactory>& runner, float time, int frames)
      : runner_(runner), time_(time), frames_(frames) {}

  using BaseTask::Cancel;
  void Cancel() override;
  // Done at once.
  TaskEnding Handle() override;
  float Progress() const override;

 protected:
  // It has no time-out.
  void Begin(float timeout) override;

 private:
  Routine Pass(std::shared_ptr<ITask> self);

  Ref<ICoroutineFactory> runner_;
  float time_;
  int frames_;
};

}  // namespace Orvane
