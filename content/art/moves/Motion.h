// The way from count to count. Poses arrive on the beat; on the way there the hips lead, chest, arms and head
// follow, a foot that changes its place is lifted and the other one stays where it is.
#pragma once

#include <vector>

#include "content/art/moves/Score.h"

namespace art {

// How a family of motions feels.
struct Feel {
  float move = 1;      // beats that a change of pose takes at most; the pose before is held until then
  float bounce = 0;    // how far the knees give on each beat
  float breath = 1;    // how much one sees the dancer breathe
  float wide = 0;      // from 0 to 1: how far the arms swing out between poses
  bool merry = false;  // laughs unless the score says otherwise
  bool sits = false;   // only the head moves
};

class Motion {
 public:
  Motion(std::vector<Count> counts, const Feel& feel) : counts_(std::move(counts)), feel_(feel) {}

  float Beats() const { return counts_.back().beat; }
  Pose At(float beat) const;

 private:
  void MoveFeet(const Count& from, const Count& to, float share, Pose& pose) const;
  void Jump(const Count& from, const Count& to, float beat, Pose& pose) const;
  void KeepTime(float beat, Pose& pose) const;
  void Sit(Pose& pose) const;

  std::vector<Count> counts_;
  Feel feel_;
};

}  // namespace art
