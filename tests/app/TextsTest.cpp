// All that the game says, in every language that it speaks.
#include <algorithm>
#include <array>
#include <cctype>
#include <cstring>
#include <filesystem>
#include <regex>
#include <set>

#include "app/Program.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Text.h"
#include "engine/device/Native.h"
#include "engine/device/PhoneCard.h"
#include "engine/scene/TemplateReader.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Glyphs.h"
#include "game/progress/GameChallengerData.h"
#include "game/progress/RankData.h"
#include "game/progress/RoleData.h"
#include "game/progress/TeamData.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/texts/MivoLocalizeView.h"
#include "tests/support/GameTest.h"
#include "tests/support/Phone.h"

namespace Tamsel {

using Game::GameChallengerData, Game::GameTeamClubRolesData, Game::RankData, Game::RoleData, Game::RoleGender;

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

// The labels of a template or scene.
using Labels = std::vector<Ref<Label>>;

class GameTextsTest : public GameTest {
 protected:
  GameTextsTest() {
    RegisterAllTypes();
    Files::SetPackagedFolder("package");
    MivoLocalization::Reset();
  }
  ~GameTextsTest() override {
    MivoLocalization::Reset();
    Files::SetPackagedFolder({});
  }

  // Of a file in the package, on the narrowest screen. They stay until the test ends.
  Labels LabelsIn(const std::filesystem::path& file) {
    const std::string text = Files::ReadText(file).value();
    TemplateReader reader(text, file);
    std::vector<std::unique_ptr<SceneObject>> roots;
    if (file.string().ends_with(".scene.json")) {
      roots = reader.ReadScene();
    } else {
      roots.push_back(reader.ReadTemplate());
    }
    Labels labels;
    for (auto& root : roots) {
      UiRect* rect = UiRect::Of(*root);
      if (rect && rect->Size() == Vector2(0)) rect->SetExtraSize({1024, 768});
      std::ranges::copy(root->FindAll<Label>(Scope::All), std::back_inserter(labels));
      roots_.push_back(std::move(root));
    }
    return labels;
  }

  // A word that is longer than its line goes on in the next one.
  static bool BreaksWord(const TextLayout& lines, std::string_view text) {
    char32_t before = ' ';
    for (std::string_view rest = text; !rest.empty();) {
      const std::size_t at = text.size() - rest.size();
      const char32_t letter = TakeCharacter(rest);
      const bool isInWord =
          before > ' ' && before != '-' && letter > ' ' && std::max(before, letter) < 0x2E80;
      if (isInWord && lines.Cursor(at).y < lines.Cursor(at - 1).y) return true;
      before = letter;
    }
    return false;
  }

  // Every translation of the texts whose keys begin so. Long ones get the second size, if there is one.
  static void ExpectRoom(const Label& label, const std::string& keys, int mostLines, float longSize = 0) {
    const Vector2 room = UiRect::Of(label.Host())->Size();
    int count = 0;
    for (const auto& [key, texts] : MivoLocalization::GetDictionary()) {
      if (!key.starts_with(keys)) continue;
      ++count;
      for (std::string text : texts) {
        // The longest name and number that the game puts in.
        for (const auto& [mark, value] : {std::pair("{0}", "Jasmine"), {"XXX", "30"}, {"XX", "30"}}) {
          if (const auto at = text.find(mark); at != text.npos) text.replace(at, std::strlen(mark), value);
        }
        TextLayout lines(text, {label.FontSize(), room.x});
        if (longSize > 0 && lines.LineCount() > 1) lines = TextLayout(text, {longSize, room.x});
        const std::string place = key + " in " + label.Host().Path() + ": " + text;
        EXPECT_FALSE(BreaksWord(lines, text)) << place;
        EXPECT_LE(lines.LineCount(), mostLines) << place;
        EXPECT_LE(lines.Size().y, room.y) << place;
      }
    }
    EXPECT_GT(count, 0) << keys;
  }

 private:
  std::vector<std::unique_ptr<SceneObject>> roots_;
};

TEST_F(GameTextsTest, EveryKeyHasATextInEachLanguage) {
  const auto& table = MivoLocalization::GetDictionary();
  const auto& columns = table.at("KEY");
  std::vector<std::string> known;
  for (const std::string& name : EnumNames<MivoLanguage>())
    known.push_back(MivoLanguageSetting::GetLanguageName(*ParseEnum<MivoLanguage>(name)));
  EXPECT_THAT(columns, testing::UnorderedElementsAreArray(known))
      << "the columns of GameLocalization.csv are not the languages of MivoLanguage.cpp";
  std::set<std::string> missing;
  for (const auto& [key, texts] : table) {
    EXPECT_LE(texts.size(), columns.size()) << key << ": a text with a comma stands in quotes";
    for (std::size_t i = 0; i < columns.size(); ++i)
      if (i >= texts.size() || texts[i].empty()) missing.insert(columns[i] + " of " + key);
  }
  EXPECT_THAT(missing, testing::IsEmpty());
  const std::set<std::string> keys = NamedKeys();
  EXPECT_TRUE(keys.contains("txt_prompt_title_info")) << "the sources were not found";
  // The code completes some with numbers or with who speaks.
  for (const std::string& key : keys) {
    const bool isThere = std::ranges::any_of(std::array{"", "1", "1_1", "_girl"},
                                             [&](const char* end) { return table.contains(key + end); });
    EXPECT_TRUE(isThere) << key;
  }
}

// It lies below the game, and has its words from there.
TEST_F(GameTextsTest, ThePhoneSpeaksThePlayersLanguage) {
  MivoLanguageSetting::SetLanguage(MivoLanguage::Japanese);
  PhoneCard gallery = GalleryCard(Folder(), {});
  gallery.update(gallery, 0);
  std::vector<std::string> words;
  for (const PhoneCard& card : {ThankYouCard({}), PermissionCard({}, {}, {}), ShareCard("", {}, {}), gallery})
    for (const PhoneCard::Item& item : card.items) words.push_back(item.text);
  Native::FindClass("QvPAppLauncher").New().Call("OpenAppImpl", "", nullptr, nullptr, nullptr);
  words.push_back(Phone::Toast());
  Native::FindClass("QvPCommunicationInterface")
      .CallStatic<NativeObject>("getInstance")
      .Call<NativeObject>("getServiceManager")
      .Call<NativeObject>("getSocial")
      .Call("showAchievements");
  words.push_back(Phone::Toast());
  MivoLanguageSetting::SetLanguage(MivoLanguage::English);
  EXPECT_EQ(std::ranges::count(words, "ゲームがつかえるもの"), 1);
  for (const std::string& text : words)
    EXPECT_TRUE(std::ranges::none_of(text, [](char c) { return c >= 'A' && c <= 'z'; })) << text;
}

// Numbers and names go into these places; a translation that lost one would say nothing.
TEST_F(GameTextsTest, TranslationsKeepTheirMarks) {
  const auto& table = MivoLocalization::GetDictionary();
  const std::pair<const char*, const char*> marks[] = {{"txt_challenge_popup_titel", "{0}"},
                                                       {"txt_battle_their_turn", "{0}"},
                                                       {"txt_map_performance", "XX"},
                                                       {"txt_studio_learn", "XXX"}};
  for (const auto& [key, mark] : marks) {
    for (const std::string& text : table.at(key)) EXPECT_THAT(text, testing::HasSubstr(mark)) << key;
  }
  for (const auto& [key, texts] : table) {
    for (const std::string& text : texts) {
      const bool hasPlace = text.find('{') != std::string::npos;
      EXPECT_EQ(hasPlace, key == "txt_challenge_popup_titel" || key == "txt_battle_their_turn") << text;
    }
  }
  // "a" becomes "ad" before Alice.
  MivoLocalization::SetLanguage("language_it");
  EXPECT_THAT(MivoLocalization::Format("txt_battle_their_turn", "Alice"),
              testing::Not(testing::HasSubstr(" a A")));
}

TEST_F(GameTextsTest, NumbersAreWrittenAsTheLanguageDoes) {
  MivoLocalization::SetLanguage("language_en");
  for (const auto& [number, text] : {std::pair(0, "0"),
                                     {999, "999"},
                                     {-100, "-100"},
                                     {1000, "1,000"},
                                     {-12480, "-12,480"},
                                     {1234567, "1,234,567"}}) {
    EXPECT_EQ(MivoLocalization::Number(number), text);
  }
  MivoLocalization::SetLanguage("language_de");
  EXPECT_EQ(MivoLocalization::Number(12480), "12.480");
}

// A child who has just learnt these letters reads no others.
TEST_F(GameTextsTest, EverybodyHasANameInTheLettersOfTheLanguage) {
  std::set<std::string> names = {"Mivo", "Vade", "IntroMan"};
  for (const std::string_view name : RankData::GamePlayersName) names.emplace(name);
  for (const auto* presets : {&RoleData::CreateGirlRole(), &RoleData::CreateBoyRole()}) {
    for (const RoleData& preset : *presets) names.insert(preset.name);
  }
  const GameTeamClubRolesData friends;
  for (const bool isGirl : {false, true}) {
    for (const auto& role : friends.GetRoleDatas(isGirl)) names.insert(role->roleDB->name);
    const RoleGender gender = isGirl ? RoleGender::Female : RoleGender::Male;
    for (int i = 0; i < 70; ++i) names.insert(GameChallengerData::GetChallengerName(gender));  // all in turn
  }
  for (const char* language :
       {"language_ja", "language_ko", "language_zh_hans", "language_zh_hant", "language_ru"}) {
    MivoLocalization::SetLanguage(language);
    for (const std::string& name : names) {
      const std::string shown = MivoLocalization::Get(name);
      EXPECT_TRUE(std::ranges::none_of(shown, [](char c) { return c >= 'A' && c <= 'z'; }))
          << language << ": " << shown;
    }
  }
}

// Whoever is eight has learnt these Chinese letters at school. Names of countries are written as everywhere.
TEST_F(GameTextsTest, JapaneseChildrenKnowTheLetters) {
  constexpr std::string_view kLearnt =
      "一右雨円王音下火花貝学気九休玉金空月犬見五口校左三山子四糸字耳七車手十出女小上森"
      "人水正生青夕石赤千川先早草足村大男竹中虫町天田土二日入年白八百文木本名目立力林六"
      "引羽雲園遠何科夏家歌画回会海絵外角楽活間丸岩顔汽記帰弓牛魚京強教近兄形計元言原戸"
      "古午後語工公広交光考行高黄合谷国黒今才細作算止市矢姉思紙寺自時室社弱首秋週春書少"
      "場色食心新親図数西声星晴切雪船線前組走多太体台地池知茶昼長鳥朝直通弟店点電刀冬当"
      "東答頭同道読内南肉馬売買麦半番父風分聞米歩母方北毎妹万明鳴毛門夜野友用曜来里理話";
  const auto& table = MivoLocalization::GetDictionary();
  const auto column = std::ranges::find(table.at("KEY"), "language_ja") - table.at("KEY").begin();
  for (const auto& [key, texts] : table) {
    if (key == "KEY" || key.starts_with("txt_country_")) continue;
    const std::string& text = texts.at(static_cast<std::size_t>(column));
    for (std::string_view rest = text; !rest.empty();) {
      const std::string_view before = rest;
      const char32_t letter = TakeCharacter(rest);
      const std::string_view bytes = before.substr(0, before.size() - rest.size());
      if (letter >= 0x4E00 && letter <= 0x9FFF) EXPECT_NE(kLearnt.find(bytes), kLearnt.npos) << text;
    }
  }
}

TEST_F(GameTextsTest, TheFontsHaveTheLettersOfEachLanguage) {
  const auto& table = MivoLocalization::GetDictionary();
  const auto& columns = table.at("KEY");
  std::set<std::string> bad;
  for (const auto& [key, texts] : table) {
    if (key == "KEY") continue;
    for (std::size_t i = 0; i < std::min(texts.size(), columns.size()); ++i) {
      const std::string& name = columns[i];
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

// Children who begin to read play this on phones.
TEST_F(GameTextsTest, NothingIsTooSmallToReadInAnyLanguage) {
  int count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("package")) {
    const std::string name = file.path();
    if (!name.ends_with(".template.json") && !name.ends_with(".scene.json")) continue;
    if (name.find("/Debug/") != std::string::npos) continue;  // no child sees the developers' tools
    // Those that say nothing of labels inherit them as they are.
    if (Files::ReadText(file.path())->find("\"Label\"") == std::string::npos) continue;
    for (const Ref<Label>& label : LabelsIn(file.path())) {
      ++count;
      EXPECT_GE(label->FontSize(), 28) << name << ": " << label->Host().Path();
      const auto view = label->Host().Get<MivoLocalizeView>();
      if (view && !view->element.key.empty()) ExpectRoom(*label, view->element.key, 2);
    }
  }
  EXPECT_GT(count, 60);
}

// At the age of nine, after a look at the picture. Chinese and Japanese set no words apart, so letters count.
TEST_F(GameTextsTest, WhatGoesByItselfIsReadInTime) {
  constexpr double kLook = 0.7, kWord = 0.52, kLetter = 0.25;
  // How long each stands whole.
  const std::pair<const char*, double> kShown[] = {
      {"txt_maptask_text", 2.7}, {"txt_show_judge", 3.7}, {"txt_ftue_mission1_gym_coach", 2.5}};
  const auto isLetter = [](char32_t c) {
    return c < 0x80 ? std::isalnum(static_cast<int>(c)) != 0
                    : c > 0xBF && c != U'…' && (c < 0x3000 || c > 0x303F) && c < 0xFF00;
  };
  const auto& table = MivoLocalization::GetDictionary();
  const auto& columns = table.at("KEY");
  int count = 0;
  for (const auto& [key, texts] : table) {
    for (const auto& [keys, time] : kShown) {
      if (!key.starts_with(keys)) continue;
      ++count;
      for (std::size_t i = 0; i < std::min(texts.size(), columns.size()); ++i) {
        int letters = 0, words = 0;
        bool isInWord = false;
        for (std::string_view rest = texts[i]; !rest.empty();) {
          const char32_t letter = TakeCharacter(rest);
          letters += isLetter(letter);
          words += isLetter(letter) && !isInWord;
          isInWord = letter != ' ' && (isInWord || isLetter(letter));
        }
        const bool isJoined = columns[i] == "language_ja" || columns[i].starts_with("language_zh");
        EXPECT_LE(kLook + (isJoined ? letters * kLetter : words * kWord), time) << texts[i];
      }
    }
  }
  EXPECT_EQ(count, 8);
}

// What the code writes into them. The bubbles of the stories have a test of their own.
TEST_F(GameTextsTest, TasksAndSpeechHaveTwoLinesInEveryLanguage) {
  const struct {
    std::string file, label;
    std::vector<std::string> keys;
    float size;
    int lines = 2;
    float longSize = 0;
  } kPlaces[] = {
      {"resources/ui/TaskCard.template", "TaskCard/Text", {"txt_missions"}, 30},
      {"resources/ui/TaskLine.template", "TaskLine/Text", {"txt_missions"}, 30},
      {"resources/ui/TaskStack.template", "TaskStack/Text", {"txt_missions"}, 28},
      {"resources/TaskDialog.template", "TaskDialog/Text", {"txt_maptask_text"}, 34},
      {"resources/ui/ChallengePanel.template", "Banner/Title", {"txt_challenge_popup_titel"}, 30},
      {"resources/Popup/TrophyPopup.template", "Panel/Tip", {"txt_show_endwin"}, 30},
      {"resources/ui/AchievementCard.template", "Face/Text", {"txt_goal_"}, 28},
      {"resources/RankContryItem.template", "RankContryItem/Country", {"txt_country_"}, 30, 2, 25},
      {"resources/map_video_item.template", "map_video_item/Name", {"txt_map_performance"}, 30, 1},
      {"resources/prefabs/DanceStudioTryPopup.template",
       "Panel/Title",
       {"txt_studio_continue", "txt_studio_tryagain"},
       30},
      {"resources/ShowAlertViewUIPrefab.template", "Panel/Message", {"txt_permission_rat"}, 30, 4},
      {"resources/GamePopups/GenericDialog.template", "Middle/Message", {"txt_prompt_info"}, 30, 4},
      {"resources/GamePopups/GenericDialog.template", "Middle/Message", {"txt_prompt_info_not_saved"}, 32},
      {"resources/GamePopups/DialogButton.template", "Label", {"txt_prompt_button"}, 28},
      {"resources/contest/Talk.template", "Bubble/Text", {"txt_ftue_referee", "txt_show_judge"}, 40},
      {"scenes/DanceStudio.scene",
       "Talk/Text",
       {"txt_ftue_mission1_gym", "txt_studio_go", "txt_result_"},
       40},
      {"scenes/DanceStudio.scene", "Round/Text", {"txt_studio_learn"}, 40, 1}};
  for (const auto& place : kPlaces) {
    const Labels labels = LabelsIn("package/" + place.file + ".json");
    const auto label = std::ranges::find_if(
        labels, [&](const auto& one) { return one->Host().Path().ends_with(place.label); });
    ASSERT_NE(label, labels.end()) << place.file << ": " << place.label;
    EXPECT_GE((*label)->FontSize(), place.size) << place.file << ": " << place.label;
    for (const std::string& keys : place.keys) ExpectRoom(**label, keys, place.lines, place.longSize);
  }
}

}  // namespace
}  // namespace Tamsel
