// What players see of a song for the stage: its record, in a sleeve that shows its kind of music.
#pragma once

#include <filesystem>
#include <string_view>

namespace art {

// Songs are numbered from 1. With the sleeve comes what plays the song on the stage.
void WriteSleeve(const std::filesystem::path& resources, int number, std::string_view song);

}  // namespace art
