#include <filesystem>

#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "studio/texts/GameByteReader.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/texts/MivoLocalizationModule.h"
#include "studio/texts/MivoLocalizeView.h"
#include "tests/studio/StudioTest.h"
#include "tests/support/Phone.h"

namespace Tamsel {
namespace {

// ---- The reader

using Row = std::vector<std::string>;

std::vector<Row> RowsOf(const std::string& text) {
  GameByteReader reader(text);
  std::vector<Row> rows;
  while (const auto row = reader.ReadCSV()) rows.push_back(*row);
  return rows;
}

TEST(GameByteReaderTest, Tables) {
  const std::pair<std::string, std::vector<Row>> cases[] = {
      {"", {}},
      {"a,b", {{"a", "b"}}},
      {"\n\r\n\ta,b\n\nc,d\n", {{"a", "b"}, {"c", "d"}}},
      {"a,\"x, \"\"y\"\"\",c", {{"a", "x, \"y\"", "c"}}},
      {"a,,b,", {{"a", "", "b"}}},
      {"a, b ,c", {{"a", " b ", "c"}}},
      {"a,\"two\nlines\",b\nc,d", {{"a", "two\nlines", "b"}, {"c", "d"}}},
      {"a,\"two\r\nlines\"", {{"a", "two\n\nlines"}}},
      {"a,\"\nbelow\",b\nc,d", {{"a", "\nbelow", "b"}, {"c", "d"}}},
      {"a,one\\ntwo", {{"a", "one\ntwo"}}},
      {"a,\"\nb", {{"a"}, {"b"}}},
      {"a,\"never closed", {{"a", "never closed"}}},
      {"a,\"two\nlines\",\"never closed\nb,c\nd,e",
       {{"a", "two\nlines", "never closed"}, {"b", "c"}, {"d", "e"}}},
  };
  for (const auto& [text, rows] : cases) EXPECT_EQ(RowsOf(text), rows) << text;
}

TEST(GameByteReaderTest, Lists) {
  GameByteReader reader(
      "// a comment\n a = one\\ntwo \r\nb=1\nb = 2\nnothing\n=x\nc=\n // d = 3\n=e==4=5\nf==");
  const std::unordered_map<std::string, std::string> wanted = {
      {"a", "one\ntwo"}, {"b", "2"}, {"// d", "3"}, {"e", "4=5"}};
  EXPECT_EQ(reader.ReadDictionary(), wanted);
}

// ---- Languages

class LocalizationTest : public StudioTest {
 protected:
  LocalizationTest() { Restart(); }
  ~LocalizationTest() override { Restart(); }

  // As after a new start of the program, with the same player.
  static void Restart() {
    MivoLocalization::Reset();
    MivoLanguageSetting::Reset();
  }
  void WriteTable() {
    WriteResource("GameLocalization.csv",
                  "key,language_en,language_ja,language_fr\nhello,Hello,やあ,Salut\nbye,Bye\n"
                  "tap,Click,クリック,Clique\ntap Mobile,Tap,タップ,Touche\n");
    Resources::Reset();
  }
  Phone phone_;
};

TEST_F(LocalizationTest, TextsComeFromTheColumnOfTheLanguage) {
  WriteTable();
  EXPECT_EQ(MivoLocalization::Get("hello"), "Hello");
  MivoLocalization::SetLanguage("language_ja");
  EXPECT_EQ(MivoLocalization::Get("hello"), "やあ");
  EXPECT_EQ(MivoLocalization::Get("tap"), "タップ") << "the row for phones comes first";
  EXPECT_EQ(MivoLocalization::Get("bye"), "bye") << "a short row has no text there";
  EXPECT_EQ(MivoLocalization::Get("unknown"), "unknown");
  EXPECT_TRUE(MivoLocalization::Exists("tap"));
  EXPECT_FALSE(MivoLocalization::Exists("unknown"));

  // The next start shows the same language before anybody has chosen one.
  Restart();
  EXPECT_EQ(MivoLocalization::Get("hello"), "やあ");
}

TEST_F(LocalizationTest, ASlipInATranslationIsShownAsItStands) {
  WriteResource("GameLocalization.csv", "key,language_en,language_fr\nwon,{0} wins,{0} victoires}\n");
  Resources::Reset();
  EXPECT_EQ(MivoLocalization::Format("won", 3), "3 wins");
  MivoLocalization::SetLanguage("language_fr");
  EXPECT_EQ(MivoLocalization::Format("won", 3), "{0} victoires}");
  EXPECT_TRUE(HasLogged("The text \"won\" in language_fr"));
}

TEST_F(LocalizationTest, AListServesWithoutATable) {
  WriteResource("language_en.txt", "hello = Hello\n");
  WriteResource("language_fr.txt", "hello = Salut\n");
  Resources::Reset();
  MivoLocalization::SetLanguage("language_fr");
  EXPECT_EQ(MivoLocalization::Get("hello"), "Salut");
  MivoLocalization::SetLanguage("language_de");
  EXPECT_EQ(MivoLocalization::Get("hello"), "Hello");
}

struct LanguageCase {
  const char* saved;
  const char* device;
  MivoLanguage language;
};

TEST_F(LocalizationTest, TheSavedLanguageGoesBeforeThatOfThePhone) {
  WriteTable();
  const LanguageCase cases[] = {
      {"", "ja_JP", MivoLanguage::Japanese},           {"", "zh_CN", MivoLanguage::ChineseSimplified},
      {"", "zh_HK", MivoLanguage::ChineseTraditional}, {"", "zh_SG", MivoLanguage::English},
      {"", "pt_BR", MivoLanguage::Portuguese},         {"", "xx_XX", MivoLanguage::English},
      {"French", "ja_JP", MivoLanguage::French},       {"Klingon", "ja_JP", MivoLanguage::Japanese},
      {"99", "ja_JP", MivoLanguage::Japanese},
  };
  for (const LanguageCase& test : cases) {
    Restart();
    Preferences::DeleteAll();
    if (*test.saved) Preferences::Set("MivoLanguageSetting_SAVEKEY", test.saved);
    phone_.Answer("getCurrentLanguage", test.device);
    MivoLanguageSetting::LoadLanguage();
    EXPECT_EQ(MivoLanguageSetting::Language(), test.language) << test.saved << " " << test.device;
  }
}

// A folder in the file's place cannot be read.
TEST_F(LocalizationTest, TextsComeWithoutTheSettings) {
  WriteTable();
  const Files::Path settings = Files::PersistentFolder() / "preferences.json";
  std::filesystem::remove(settings);
  std::filesystem::create_directory(settings);
  Preferences::Reload();
  phone_.Answer("getCurrentLanguage", "fr_FR");
  EXPECT_EQ(MivoLocalization::Get("hello"), "Hello");
  MivoLanguageSetting::LoadLanguage();
  EXPECT_EQ(MivoLocalization::Get("hello"), "Salut");
  MivoLanguageSetting::SetLanguage(MivoLanguage::Japanese);
  EXPECT_EQ(MivoLocalization::Get("hello"), "やあ");
  std::filesystem::remove(settings);
  Preferences::Reload();
}

TEST_F(LocalizationTest, ViewsFollowAChange) {
  WriteTable();
  StartController();
  const char* view = R"({
    "name": "Hello", "rect": {}, "components": [{"Label": {"text": "hello"}}, {"MivoLocalizeView": {}}]
  })";
  const auto label = Instantiate(Template::FromJson(view, "hello"));
  Frames(2);
  EXPECT_EQ(label->Get<Label>()->Text(), "Hello");
  int updates = 0;
  Get<MivoLanguageUpdateSingal>().AddListener([&] { ++updates; });
  Get<MivoLanguageSetSingal>().Dispatch(MivoLanguage::French);
  EXPECT_EQ(label->Get<Label>()->Text(), "Salut");
  Get<MivoLanguageSetSingal>().Dispatch(MivoLanguage::French);
  EXPECT_EQ(updates, 1);
}

}  // namespace
}  // namespace Tamsel
