// The player's language: the one saved, else the phone's.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "studio/Studio.h"
#include "studio/values/MivoOptionalProperty.h"

namespace Tamsel {

// Each has a row in MivoLanguage.cpp and a column in GameLocalization.csv.
BOOST_DEFINE_ENUM_CLASS(MivoLanguage, English, ChineseSimplified, Japanese, Korean, ChineseTraditional,
                        Russia, French, Italien, German, Spanish, Portuguese)

using MivoOptionalLanguage = MivoOptionalProperty<MivoLanguage>;

class MivoLanguageSetting {
 public:
  static MivoLanguage Language();
  // Saves it and shows its texts from now on.
  static void SetLanguage(MivoLanguage language);
  // Decides the language, once. It tries again as long as there are no texts.
  static void LoadLanguage();

  // The name of its column in the table of texts.
  static std::string GetLanguageName(MivoLanguage language);
  static MivoLanguage GetDeviceLanguage();

  // For tests: as it was at the program's start.
  static void Reset();
};

}  // namespace Tamsel
