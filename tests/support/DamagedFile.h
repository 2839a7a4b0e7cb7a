// A damaged file in the game's package, as on a full disk or after a download that ended early.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"

namespace engine {

// The game reads a copy of its package, which is made in the folder. There the file has another text, or is
// missing when that is empty, until this object goes.
class DamagedFile {
 public:
  DamagedFile(const std::filesystem::path& folder, const std::string& file, const std::string& text = "") {
    const auto package = folder / "package";
    const std::string shipped = std::filesystem::absolute("package").string();
    if (!std::filesystem::exists(package) &&
        std::system(("cp -rs '" + shipped + "' '" + package.string() + "'").c_str()) != 0)
      throw std::runtime_error("cannot copy " + shipped);
    file_ = package / file;
    whole_ = std::filesystem::read_symlink(file_);
    std::filesystem::remove(file_);
    if (!text.empty()) Files::Write(file_, text);
    Files::SetPackagedFolder(package);
    Resources::Reset();
  }
  ~DamagedFile() {
    std::filesystem::remove(file_);
    std::filesystem::create_symlink(whole_, file_);
  }
  DamagedFile(const DamagedFile&) = delete;

 private:
  std::filesystem::path file_, whole_;
};

}  // namespace engine
