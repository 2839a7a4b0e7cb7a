#include "studio/texts/MivoLanguage.h"

#include <optional>
#include <string_view>
#include <utility>

#include "engine/device/Application.h"
#include "engine/view/Text.h"
#include "foundation/QvPlayerPrefs.h"
#include "studio/device/MivoCommonAndroid.h"
#include "studio/texts/MivoLocalization.h"

namespace Tamsel {
namespace {

constexpr char kSaveKey[] = "MivoLanguageSetting_SAVEKEY";

MivoLanguage language = MivoLanguage::English;
bool isLoaded = false;

using Names = std::pair<std::string_view, MivoLanguage>;

constexpr Names kLocales[] = {
    {"zh_CN", MivoLanguage::ChineseSimplified},
    {"ja", MivoLanguage::Japanese},
    {"ko", MivoLanguage::Korean},
    {"zh_TW", MivoLanguage::ChineseTraditional},
    {"zh_HK", MivoLanguage::ChineseTraditional},
    {"ru", MivoLanguage::Russia},
    {"fr", MivoLanguage::French},
    {"it", MivoLanguage::Italien},
    {"de", MivoLanguage::German},
    {"es", MivoLanguage::Spanish},
    {"pt", MivoLanguage::Portuguese},
};
constexpr Names kSystemLanguages[] = {
    {"Chinese", MivoLanguage::ChineseSimplified},
    {"French", MivoLanguage::French},
    {"German", MivoLanguage::German},
    {"Italian", MivoLanguage::Italien},
    {"Japanese", MivoLanguage::Japanese},
    {"Korean", MivoLanguage::Korean},
    {"Portuguese", MivoLanguage::Portuguese},
    {"Russian", MivoLanguage::Russia},
    {"Spanish", MivoLanguage::Spanish},
};

std::optional<MivoLanguage> SavedLanguage() {
  const std::string name = QvPlayerPrefs::GetValue(kSaveKey, "");
  for (const std::string& known : EnumNames<MivoLanguage>()) {
    if (known == name) return ParseEnum<MivoLanguage>(known);
  }
  return std::nullopt;
}

void Use(MivoLanguage chosen) {
  language = chosen;
  SetTextLanguage(chosen == MivoLanguage::Japanese             ? "ja"
                  : chosen == MivoLanguage::ChineseTraditional ? "zh-Hant"
                                                               : "zh-Hans");
  MivoLocalization::SetLanguage(MivoLanguageSetting::GetLanguageName(chosen));
}

}  // namespace

MivoLanguage MivoLanguageSetting::Language() {
  return language;
}

void MivoLanguageSetting::SetLanguage(MivoLanguage chosen) {
  QvPlayerPrefs::SetValue(kSaveKey, EnumName(chosen));
  Use(chosen);
}

void MivoLanguageSetting::LoadLanguage() {
  if (isLoaded) return;
  const auto saved = SavedLanguage();
  Use(saved ? *saved : GetDeviceLanguage());
  isLoaded = MivoLocalization::IsDictionaryLoaded();
}

std::string MivoLanguageSetting::GetLanguageName(MivoLanguage language) {
  switch (language) {
    case MivoLanguage::ChineseSimplified:
      return "language_zh_hans";
    case MivoLanguage::Japanese:
      return "language_ja";
    case MivoLanguage::Korean:
      return "language_ko";
    case MivoLanguage::ChineseTraditional:
      return "language_zh_hant";
    case MivoLanguage::Russia:
      return "language_ru";
    case MivoLanguage::French:
      return "language_fr";
    case MivoLanguage::Italien:
      return "language_it";
    case MivoLanguage::German:
      return "language_de";
    case MivoLanguage::Spanish:
      return "language_es";
    case MivoLanguage::Portuguese:
      return "language_pt";
    case MivoLanguage::English:
      break;
  }
  return "language_en";
}

MivoLanguage MivoLanguageSetting::GetDeviceLanguage() {
  const bool isAndroid = Application::Platform() == RuntimePlatform::Android;
  const std::string name = isAndroid ? MivoCommonAndroid::GetCurrentLanguage() : Application::Language();
  const std::span<const Names> names =
      isAndroid ? std::span(kLocales) : std::span<const Names>(kSystemLanguages);
  for (const auto& [start, found] : names) {
    if (name.starts_with(start)) return found;
  }
  return MivoLanguage::English;
}

void MivoLanguageSetting::Reset() {
  language = MivoLanguage::English;
  isLoaded = false;
}

}  // namespace Tamsel
