/*
 * Holds posted actions in two lists and runs them from a routine that makes one pass a frame. Post
 * adds to news_; a pass moves entries from there into post_, counts down the delays and runs what
 * has reached 0. A delay therefore counts from the pass that takes the entry in, not from the call
 * of Post.
 */
#include "foundation/FrameDispatcher.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "foundation/CaughtError.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

void FrameDispatcher::Post(Callback<> action, int minFrameDelay) {
  news_.push_back({std::move(action), std::max(minFrameDelay, 1)});
}

void FrameDispatcher::StartLoop() {
  Run(Loop());
}

Routine FrameDispatcher::Loop() {
  CoreLogger::LogDebug(LoggerModules::Tasks(), Format("dispatcher {0} starting up!", Host().Name()));
  for (;;) {
    RunDue();
    co_await NextFrame();
  }
}

void FrameDispatcher::RunDue() {
  // With a limit of 2, five waiting actions come in over three passes, as 2, 2 and 1.
  const int most = actionsPerIteration < 0 ? static_cast<int>(news_.size()) : actionsPerIteration;
  for (int i = 0; i < most && !news_.empty(); ++i) {
    post_.push_back(std::move(news_.front()));
    news_.pop_front();
  }
  // Taken out before they run: an action may start another pass.
  std::vector<Entry> due;
  for (Entry& entry : post_) {
    if (--entry.delay <= 0) due.push_back(std::move(entry));
  }
  // Entries moved out above still hold their delay of 0 or less, so the same test finds them.
  std::erase_if(post_, [](const Entry& entry) { return entry.delay <= 0; });
  for (const Entry& entry : due) {
    try {
      entry.action();
    } catch (...) {
      const auto error = CaughtError::Now();
      CoreLogger::LogError(LoggerModules::Tasks(), Format("Error in Dispatcher Action: {0}\n Stack Trace:{1}",
                                                          error.message, error.stack));
    }
  }
}

void FrameDispatcher::OnDestroyed() {
  CoreLogger::LogDebug(LoggerModules::Tasks(), Format("dispatcher {0} going down", Host().Name()));
}

void FrameDispatcher::Members(MemberList& list) {
  Component::Members(list);
  list("actionsPerIteration", actionsPerIteration);
}

}  // namespace Orvane
