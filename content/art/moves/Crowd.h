// The audience of the contest's stages: simple figures, many in one mesh, as a stage has little time left for
// them.
#pragma once

#include <filesystem>

namespace art {

void MakeCrowd(const std::filesystem::path& resources);

}  // namespace art
