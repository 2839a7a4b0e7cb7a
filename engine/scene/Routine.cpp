#include "engine/scene/Routine.h"

#include <algorithm>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace engine {

// ---- Routines

bool Routine::Step() {
  if (Ended()) return false;
  promise_type& promise = handle_.promise();
  promise.own_.wait = Wait();
  promise.own_.innermost.resume();
  if (!handle_.done()) return true;
  if (promise.exception_) std::rethrow_exception(std::exchange(promise.exception_, nullptr));
  return false;
}

const Wait& Routine::Current() const {
  static const Wait nothing;
  return handle_ ? handle_.promise().own_.wait : nothing;
}

void Routine::promise_type::Rethrow() {
  if (!exception_) return;
  const Stack& top = Top();
  if (!top.isGuarded) std::rethrow_exception(std::exchange(exception_, nullptr));
  Guard(top.guard, [this] { std::rethrow_exception(std::exchange(exception_, nullptr)); });
}

bool RoutineHandle::Ended() const {
  return !record_ || record_->hasEnded;
}

// ---- Components

RoutineHandle Component::Run(Routine routine, std::string name) {
  if (host_->isGoing_ || isDoomed_ || isGone_) return {};
  if (!host_->ActiveInHierarchy()) {
    // Whoever waits for the work goes on as if it were done, or waits for ever: the log must tell why.
    Log::Warning("The routine" + (name.empty() ? "" : " \"" + name + "\"") + " of " + Describe() +
                 " does not run: its object is switched off.");
    return {};
  }
  return RoutineRunner::Get().Start(*this, std::move(routine), std::move(name));
}

void Component::Stop(const RoutineHandle& handle) {
  if (!handle.Ended()) RoutineRunner::Get().Stop(*handle.Record());
}

void Component::Stop(std::string_view name) {
  for (const auto& record : RoutineRunner::Of(*this)) {
    if (record->name == name) RoutineRunner::Get().Stop(*record);
  }
}

void Component::StopAll() {
  if (!routines_) return;
  for (const auto& record : RoutineRunner::Of(*this)) RoutineRunner::Get().Stop(*record);
}

// ---- RoutineRunner

RoutineRunner& RoutineRunner::Get() {
  static RoutineRunner runner;
  return runner;
}

RoutineHandle RoutineRunner::Start(Component& owner, Routine routine, std::string name) {
  auto record = std::make_shared<RoutineRecord>();
  if (routine.Ended()) {
    record->hasEnded = true;
    return RoutineHandle(record);
  }
  record->owner = &owner;
  record->name = std::move(name);
  record->routine = std::move(routine);
  record->self = record;
  auto& stack = record->routine.handle_.promise().own_;
  stack.isGuarded = true;
  stack.guard = &owner;
  Enter(*record, owner.routines_);
  Step(*record);
  return RoutineHandle(record);
}

// Last in the component's list. The first record's "previous" is the last one.
void RoutineRunner::Enter(RoutineRecord& record, RoutineRecord*& first) {
  if (!first) {
    first = record.previous = &record;
    return;
  }
  record.previous = first->previous;
  record.previous->next = &record;
  first->previous = &record;
}

void RoutineRunner::Leave(RoutineRecord& record, RoutineRecord*& first) {
  if (record.next) {
    record.next->previous = record.previous;
  } else {
    first->previous = record.previous;
  }
  if (first == &record) {
    first = record.next;
  } else {
    record.previous->next = record.next;
  }
  record.next = record.previous = nullptr;
}

std::vector<std::shared_ptr<RoutineRecord>> RoutineRunner::Of(const Component& owner) {
  std::vector<std::shared_ptr<RoutineRecord>> all;
  for (RoutineRecord* record = owner.routines_; record; record = record->next) all.push_back(record->self);
  return all;
}

void RoutineRunner::Step(RoutineRecord& record) {
  const std::shared_ptr<RoutineRecord> hold = record.self;
  ++record.ticket;
  record.isRunning = true;
  bool hasMore = false;
  Guard(record.owner, [&] { hasMore = record.routine.Step(); });
  record.isRunning = false;
  if (!hasMore || record.isStopped) {
    End(record);
  } else {
    WaitFor(record, record.routine.Current());
  }
}

void RoutineRunner::WaitFor(RoutineRecord& record, const Wait& wait) {
  Entry entry{kNoTime, ++waits_, Time::Frame(), record.ticket, record.self};
  switch (wait.until) {
    case Wait::Until::NextFrame:
      nextFrame_.push_back(std::move(entry));
      break;
    case Wait::Until::EndOfFrame:
      endOfFrame_.push_back(std::move(entry));
      break;
    case Wait::Until::GameTime:
      entry.due = Time::Clock() + wait.seconds;
      gameTime_.Add(std::move(entry));
      break;
    case Wait::Until::RealTime:
      entry.due = Time::Real() + wait.seconds;
      realTime_.Add(std::move(entry));
      break;
    case Wait::Until::RoutineEnd:
      if (wait.routine.Ended()) {
        nextFrame_.push_back(std::move(entry));
      } else {
        auto& waiting = wait.routine.Record()->waiting;
        std::erase_if(waiting, [](const auto& other) { return other->hasEnded; });
        waiting.push_back(record.self);
      }
      break;
    case Wait::Until::Condition:
      conditions_.push_back(std::move(entry));
      break;
  }
}

void RoutineRunner::Stop(RoutineRecord& record) {
  if (record.hasEnded) return;
  if (record.isRunning) {
    record.isStopped = true;
  } else {
    End(record);
  }
}

void RoutineRunner::End(RoutineRecord& record) {
  if (record.hasEnded) return;
  record.hasEnded = true;
  const std::shared_ptr<RoutineRecord> hold = std::move(record.self);
  Leave(record, std::exchange(record.owner, nullptr)->routines_);
  // What the routine leaves behind is undone here, by its destructors.
  record.routine = Routine();
  for (auto& waiting : std::exchange(record.waiting, {})) woken_.push_back(std::move(waiting));
}

void RoutineRunner::Timers::Add(Entry entry) {
  heap.push_back(std::move(entry));
  std::push_heap(heap.begin(), heap.end());
  if (heap.size() < clean) return;
  std::erase_if(heap, [](const Entry& old) { return !old.IsCurrent(); });
  std::make_heap(heap.begin(), heap.end());
  clean = std::max<std::size_t>(64, heap.size() * 2);
}

void RoutineRunner::Timers::TakeDue(double now, std::int32_t frame, std::vector<Entry>& into) {
  std::vector<Entry> tooYoung;
  while (!heap.empty() && Time::Reached(now, heap.front().due)) {
    std::pop_heap(heap.begin(), heap.end());
    (heap.back().frame == frame ? tooYoung : into).push_back(std::move(heap.back()));
    heap.pop_back();
  }
  for (Entry& entry : tooYoung) Add(std::move(entry));
}

// All that is due in this frame, in the order in which it goes on.
std::vector<RoutineRunner::Entry> RoutineRunner::TakeDue() {
  const std::int32_t frame = Time::Frame();
  std::vector<Entry> due = std::exchange(due_, {});
  // Those that began in this frame stand last.
  const auto rest = std::ranges::find(nextFrame_, frame, &Entry::frame);
  std::move(nextFrame_.begin(), rest, std::back_inserter(due));
  nextFrame_.erase(nextFrame_.begin(), rest);
  // Whoever is asked may start routines that wait for something, too.
  const std::size_t asked = conditions_.size();
  for (std::size_t i = 0; i < asked; ++i) {
    Entry entry = std::move(conditions_[i]);
    bool isDone = true;  // what cannot be asked will not tell later either
    if (entry.IsCurrent())
      Guard(entry.record->owner, [&] { isDone = entry.record->routine.Current().condition(); });
    (isDone ? due : conditions_).push_back(std::move(entry));
  }
  conditions_.erase(conditions_.begin(), conditions_.begin() + static_cast<std::ptrdiff_t>(asked));
  const double now = Time::Clock(), real = Time::FrameReal();
  const std::size_t untimed = due.size();
  realTime_.TakeDue(real, frame, due);
  for (std::size_t i = untimed; i < due.size(); ++i) due[i].due += now - real;
  gameTime_.TakeDue(now, frame, due);
  // Waits without a time are due now, and so are those that differ from it by rounding only.
  for (Entry& entry : due) {
    if (Time::Reached(entry.due, now)) entry.due = now;
  }
  // Entries with the earliest due time come last in this order.
  if (!std::is_sorted(due.rbegin(), due.rend())) std::sort(due.rbegin(), due.rend());
  return due;
}

// Those that have waited for a routine that has ended.
void RoutineRunner::RunWoken() {
  while (!woken_.empty()) {
    for (const auto& record : std::exchange(woken_, {})) {
      if (!record->hasEnded) Step(*record);
    }
  }
}

void RoutineRunner::RunDue() {
  std::vector<Entry> due = TakeDue();
  RunWoken();
  for (const Entry& entry : due) {
    if (entry.IsCurrent()) Step(*entry.record);
    RunWoken();
  }
  due.clear();
  due_ = std::move(due);
}

void RoutineRunner::RunEndOfFrame() {
  for (const Entry& entry : std::exchange(endOfFrame_, {})) {
    if (entry.IsCurrent()) Step(*entry.record);
  }
}

}  // namespace engine
