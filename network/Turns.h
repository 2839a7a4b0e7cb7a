#pragma once

#include <deque>
#include <memory>

#include "foundation/Foundation.h"

namespace Orvane {

// Lets routines through one at a time, in the order in which they came:
//
//   const Turns::Turn turn = self->turns_.Take();
//   co_await turn;
//
// The next one follows when the turn ends, also when its routine is stopped.
class Turns {
  using Line = std::deque<std::weak_ptr<int>>;

 public:
  class Turn {
   public:
    bool Done() const {
      while (line_->front().expired()) line_->pop_front();
      return line_->front().lock() == place_;
    }

   private:
    friend class Turns;
    explicit Turn(std::shared_ptr<Line> line) : line_(std::move(line)) { line_->push_back(place_); }

    std::shared_ptr<Line> line_;
    std::shared_ptr<int> place_ = std::make_shared<int>();
  };

  Turn Take() { return Turn(line_); }

 private:
  std::shared_ptr<Line> line_ = std::make_shared<Line>();
};

}  // namespace Orvane
