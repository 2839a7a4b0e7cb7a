// All that the game says, in the eleven languages that it speaks.
#include <algorithm>
#include <array>
#include <filesystem>
#include <regex>
#include <set>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "engine/view/Glyphs.h"
#include "studio/MivoLanguage.h"
#include "studio/MivoLocalization.h"
#include "tests/support/GameTest.h"

namespace Tamsel {
namespace {

// Every text in quotes that is named like a key, in the code and in what ships.
std::set<std::string> NamedKeys() {
  const std::filesystem::path root =
      std::filesystem::path(__FILE__).parent_path().parent_path().parent_path();
  const std::regex key(R"re("(txt_\w*[A-Za-z0-9])")re");
  std::set<std::string> keys;
  for (const char* folder : {"characters", "content/package", "devtools", "game", "kernel", "studio"}) {
    if (!std::filesystem::exists(root / folder)) continue;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
      const std::string ending = entry.path().extension();
      if (ending != ".cpp" && ending != ".h" && ending != ".json") continue;
      const std::string text = *Files::ReadText(entry.path());
      for (std::sregex_iterator match(text.begin(), text.end(), key), end; match != end; ++match)
        keys.insert((*match)[1]);
    }
  }
  return keys;
}

class GameTextsTest : public GameTest {
 protected:
  GameTextsTest() {
    RegisterAssetTypes();
    Files::SetPackagedFolder("package");
    MivoLocalization::Reset();
  }
  ~GameTextsTest() override {
    MivoLocalization::Reset();
    Files::SetPackagedFolder({});
  }
};

TEST_F(GameTextsTest, EveryKeyHasATextInEachLanguage) {
  const auto& table = MivoLocalization::GetDictionary();
  const auto& languages = table.at("KEY");
  EXPECT_EQ(languages.size(), EnumNames<MivoLanguage>().size());
  for (int i = 0; i < 11; ++i) {
    const std::string name = MivoLanguageSetting::GetLanguageName(static_cast<MivoLanguage>(i));
    EXPECT_THAT(languages, testing::Contains(name));
  }
  for (const auto& [key, texts] : table) {
    EXPECT_EQ(texts.size(), languages.size()) << key;
    for (const std::string& text : texts) EXPECT_FALSE(text.empty()) << key;
  }
  const std::set<std::string> keys = NamedKeys();
  EXPECT_TRUE(keys.contains("txt_prompt_title_info")) << "the sources were not found";
  // The code completes some with numbers or with who speaks.
  for (const std::string& key : keys) {
    const bool isThere = std::ranges::any_of(std::array{"", "1", "1_1", "_girl"},
                                             [&](const char* end) { return table.contains(key + end); });
    EXPECT_TRUE(isThere) << key;
  }
}

// Numbers and names go into these places; a translation that lost one would say nothing.
TEST_F(GameTextsTest, TranslationsKeepTheirMarks) {
  const auto& table = MivoLocalization::GetDictionary();
  const std::pair<const char*, const char*> marks[] = {
      {"txt_challenge_popup_titel", "{0}"}, {"txt_map_performance", "XX"}, {"txt_studio_learn", "XXX"}};
  for (const auto& [key, mark] : marks) {
    for (const std::string& text : table.at(key)) EXPECT_THAT(text, testing::HasSubstr(mark)) << key;
  }
  for (const auto& [key, texts] : table) {
    for (const std::string& text : texts) {
      const bool hasPlace = text.find('{') != std::string::npos;
      EXPECT_EQ(hasPlace, key == "txt_challenge_popup_titel") << text;
    }
  }
}

TEST_F(GameTextsTest, TheFontsHaveEveryLetter) {
  const auto& table = MivoLocalization::GetDictionary();
  std::set<std::string> bad;
  for (const auto& [key, texts] : table) {
    if (key == "KEY") continue;
    for (std::size_t i = 0; i < texts.size(); ++i) {
      const std::string& name = table.at("KEY")[i];
      const char* language = name == "language_ja"        ? "ja"
                             : name == "language_zh_hant" ? "zh-Hant"
                                                          : "zh-Hans";
      std::string_view rest = texts[i];
      while (!rest.empty()) {
        const std::string_view before = rest;
        const char32_t letter = TakeCharacter(rest);
        if (FindGlyph(letter, language).index == 0 && letter != U'\n')
          bad.insert(name + " " + std::string(before.substr(0, before.size() - rest.size())));
      }
    }
  }
  EXPECT_THAT(bad, testing::IsEmpty());
}

}  // namespace
}  // namespace Tamsel
