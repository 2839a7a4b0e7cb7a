// Files of the package that are stored smaller than they are: "coat.glb" as "coat.glb.zst". Whoever reads
// them does not notice.
#pragma once

#include <cstddef>
#include <filesystem>
#include <string_view>
#include <vector>

namespace engine {

constexpr std::string_view kPackedEnding = ".zst";

// The file as it was before, whether it is packed or not. Empty when it is missing, and after an error line
// when it is damaged.
std::vector<std::byte> ReadPacked(const std::filesystem::path& file);

}  // namespace engine
