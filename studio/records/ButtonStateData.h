#pragma once

#include <string>
#include <vector>

#include "studio/Studio.h"

namespace Tamsel {

// Buttons that a video has opened for now. Never saved.
class ButtonStateData {
 public:
  static ButtonStateData& Instance();

  void AddRelease(const std::string& key);
  bool IsReleased(const std::string& key) const;
  void RemoveRelease(const std::string& key);
  void Clear() { releaseItems_.clear(); }

 private:
  std::vector<std::string> releaseItems_;
};

}  // namespace Tamsel
