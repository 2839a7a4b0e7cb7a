// Ends the game in the middle of its work, as a phone does that needs the memory.
#pragma once

#include <functional>

namespace engine {

// Does the work in a copy of this program, which is killed before its n-th call of the system that settles,
// renames or deletes a file. True when the work came through. Here only the disk tells of it.
bool SurvivesCalls(int calls, const std::function<void()>& work);

}  // namespace engine
