// Finds by itself whatever a child could tap on the screen, and what a finger would miss of it.
//
//   EXPECT_THAT(EveryButton::DeadParts(), IsEmpty());
#pragma once

#include <string>
#include <vector>

namespace engine {

struct EveryButton {
  // A line for each button that does not answer everywhere where it is seen: who takes the finger instead,
  // and where.
  static std::vector<std::string> DeadParts();
  // A line for each button that leaves a finger on a phone less room than it needs.
  static std::vector<std::string> SmallParts();
  // A line for each button that does not keep clear of the screen's notch.
  static std::vector<std::string> HiddenByNotch();
  // A line for each list whose last item does not stay in sight when fingers have dragged it there, or cannot
  // be tapped then. The lists are left at their ends.
  static std::vector<std::string> LostItems();
};

}  // namespace engine
