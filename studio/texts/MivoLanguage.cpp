#include "studio/texts/MivoLanguage.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <string_view>

#include "engine/device/Application.h"
#include "engine/device/PhoneWords.h"
#include "engine/view/Text.h"
#include "foundation/QvPlayerPrefs.h"
#include "studio/device/MivoCommonAndroid.h"
#include "studio/texts/MivoLocalization.h"

namespace Tamsel {
namespace {

constexpr char kSaveKey[] = "MivoLanguageSetting_SAVEKEY";

MivoLanguage language = MivoLanguage::English;
bool isLoaded = false;

// A phone speaks the first language whose locale its own begins with.
struct Row {
  MivoLanguage language;
  const char* column;  // of GameLocalization.csv
  std::string_view locale;
};
constexpr Row kLanguages[] = {
    {MivoLanguage::English, "language_en", "en"},
    {MivoLanguage::ChineseSimplified, "language_zh_hans", "zh_CN"},
    {MivoLanguage::ChineseTraditional, "language_zh_hant", "zh_TW"},
    {MivoLanguage::ChineseTraditional, "language_zh_hant", "zh_HK"},
    {MivoLanguage::Japanese, "language_ja", "ja"},
    {MivoLanguage::Korean, "language_ko", "ko"},
    {MivoLanguage::Russia, "language_ru", "ru"},
    {MivoLanguage::French, "language_fr", "fr"},
    {MivoLanguage::Italien, "language_it", "it"},
    {MivoLanguage::German, "language_de", "de"},
    {MivoLanguage::Spanish, "language_es", "es"},
    {MivoLanguage::Portuguese, "language_pt", "pt"},
};
static_assert(std::ranges::all_of(kEnumEntries<MivoLanguage>,
                                  [](const EnumEntry& entry) {
                                    const auto language = static_cast<MivoLanguage>(entry.value);
                                    return std::ranges::count(kLanguages, language, &Row::language) > 0;
                                  }),
              "a language has no row in kLanguages");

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
  SetPhoneWords(&MivoLocalization::Get);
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
  const auto row = std::ranges::find(kLanguages, language, &Row::language);
  return row == std::end(kLanguages) ? kLanguages[0].column : row->column;
}

MivoLanguage MivoLanguageSetting::GetDeviceLanguage() {
  const bool isAndroid = Application::Platform() == RuntimePlatform::Android;
  const std::string locale = isAndroid ? MivoCommonAndroid::GetCurrentLanguage() : Application::Locale();
  for (const Row& row : kLanguages) {
    if (locale.starts_with(row.locale)) return row.language;
  }
  return MivoLanguage::English;
}

void MivoLanguageSetting::Reset() {
  language = MivoLanguage::English;
  isLoaded = false;
}

}  // namespace Tamsel
