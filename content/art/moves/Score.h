// The written form of a dance. A score is a row of counts with "/" between them, and each count is a pose
// made of words: one for legs and hips, some for arms, head and face, for example
//
//   "stepL highL hipR laugh / closeL clap / jump high joy"
//
// A word that ends in L or R is meant for that side. A count takes one beat; "3 slump" takes three, "0.5
// squat" half a beat. Words with a number move the dancer: "x:200 z:-100" is 200 to the left of the start and
// 100 behind it, "spin:360" a whole turn to the left. What a count leaves out is as in the easy stand, except
// for the place.
#pragma once

#include <string_view>
#include <vector>

#include "content/art/moves/Pose.h"

namespace art {

struct Count {
  float beat = 0;  // when the pose is reached
  Pose pose;
};

// The first count is the easy stand at beat 0, unless the score begins with "from" and the pose to start
// with.
std::vector<Count> ReadScore(std::string_view score);

}  // namespace art
