// A package that lacks a file, as after a download that ended early.
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"

namespace engine {

// From now on the game reads a copy of its package, which is made in the folder. Later calls take more from
// it.
inline void LoseFile(const std::filesystem::path& folder, const std::string& file) {
  const auto package = folder / "package";
  const std::string shipped = std::filesystem::absolute("package").string();
  if (!std::filesystem::exists(package))
    ASSERT_EQ(std::system(("cp -rs '" + shipped + "/.' '" + package.string() + "'").c_str()), 0);
  ASSERT_TRUE(std::filesystem::remove(package / file));
  Files::SetPackagedFolder(package);
  Resources::Reset();
}

}  // namespace engine
