// Runs the routines of all components. For the engine's own use.
#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"

namespace engine {

class Component;

// One routine that a component runs.
struct RoutineRecord {
  Component* owner = nullptr;
  std::string name;
  Routine routine;
  bool isRunning = false;  // a step of it is on the call stack
  bool isStopped = false;  // ends at its next wait
  bool hasEnded = false;
  std::uint32_t ticket = 0;  // rises with every step, so that outdated waits are told apart
  std::vector<std::shared_ptr<RoutineRecord>> waiting;  // routines that wait for the end of this one
  RoutineRecord* previous = nullptr;                    // of the same component
  RoutineRecord* next = nullptr;
  std::shared_ptr<RoutineRecord> self;  // kept alive by itself until it ends
};

class RoutineRunner {
 public:
  static RoutineRunner& Get();

  RoutineHandle Start(Component& owner, Routine routine, std::string name);
  void Stop(RoutineRecord& record);
  // In the order of their start.
  static std::vector<std::shared_ptr<RoutineRecord>> Of(const Component& owner);

  // Goes on with all routines that are due: by due time, then by start of the wait. What waits for no time is
  // due in the frame in which it ends.
  void RunDue();
  void RunEndOfFrame();

 private:
  static constexpr double kNoTime = std::numeric_limits<double>::infinity();
  struct Entry {
    double due;
    std::uint64_t number;
    std::int32_t frame;  // in which the wait began: it never ends in the same one
    std::uint32_t ticket;
    std::shared_ptr<RoutineRecord> record;

    bool IsCurrent() const { return !record->hasEnded && record->ticket == ticket; }
    // For heaps with the earliest entry on top.
    bool operator<(const Entry& other) const {
      return due != other.due ? due > other.due : number > other.number;
    }
  };
  // Timed waits by due time. Waits of stopped routines stay until their time, but never make up more than
  // half.
  struct Timers {
    std::vector<Entry> heap;
    std::size_t clean = 64;
    void Add(Entry entry);
    void TakeDue(double now, std::int32_t frame, std::vector<Entry>& into);
  };

  std::vector<Entry> TakeDue();
  void RunWoken();
  static void Enter(RoutineRecord& record, RoutineRecord*& first);
  static void Leave(RoutineRecord& record, RoutineRecord*& first);
  void Step(RoutineRecord& record);
  void WaitFor(RoutineRecord& record, const Wait& wait);
  void End(RoutineRecord& record);

  std::vector<Entry> nextFrame_, endOfFrame_, conditions_;
  std::vector<Entry> due_;  // empty between frames, and kept for its memory
  Timers gameTime_, realTime_;
  std::vector<std::shared_ptr<RoutineRecord>> woken_;
  std::uint64_t waits_ = 0;
};

}  // namespace engine
