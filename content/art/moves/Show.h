// What makes a show of the dances: camera rigs, the list of moves that players choose from, and a small
// figure for each move.
#pragma once

#include <filesystem>

namespace art {

void MakeShow(const std::filesystem::path& resources);

}  // namespace art
