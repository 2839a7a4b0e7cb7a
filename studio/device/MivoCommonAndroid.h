#pragma once

#include <string>

#include "studio/Studio.h"

// What the phone tells of itself.
class MivoCommonAndroid {
 public:
  // Such as "de_DE".
  static std::string GetCurrentLanguage();
  static bool IsAppInstalled(const std::string& packageName);
};
