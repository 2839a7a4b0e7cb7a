#include "engine/assets/Resources.h"

#include "engine/core/Files.h"
#include "engine/core/Members.h"
#include "engine/scene/Template.h"
#include "tests/support/GameTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

enum class Size { Small, Large };
BOOST_DESCRIBE_ENUM(Size, Small, Large)

class ShopSettings : public SettingsAsset {
 public:
  void Members(MemberList& list) override {
    list("size", size);
    list("price", price);
    list("text", text);
    list("next", next);
  }
  Size size = Size::Small;
  std::int32_t price = 5;
  std::shared_ptr<TextAsset> text;
  std::shared_ptr<ShopSettings> next;
};

// One word of a file that holds several.
class Word : public Asset {
 public:
  std::string text;
};

class Reader : public Component {
 public:
  void Members(MemberList& list) override {
    Component::Members(list);
    list("text", text);
  }
  std::shared_ptr<TextAsset> text;
};

class ResourcesTest : public GameTest {
 protected:
  ResourcesTest() {
    Types::Add<Reader>("Reader");
    Files::SetPackagedFolder(Folder());
    [[maybe_unused]] static const bool once = (AddWords(), true);
  }
  void Write(const std::string& name, const std::string& text) {
    Files::Write(Folder() / "resources" / name, text);
  }

  static void AddWords() {
    auto load = [](const AssetFile& file, std::string_view inner) -> std::shared_ptr<Asset> {
      if (file.Text().find("broken") != std::string::npos) throw std::runtime_error("a broken file");
      if (inner.empty() || file.Text().find(inner) == std::string::npos) return nullptr;
      auto word = std::make_shared<Word>();
      word->text = inner;
      return word;
    };
    auto names = [](const AssetFile& file) {
      return std::vector{file.Text().substr(0, 3), file.Text().substr(4, 3)};
    };
    Resources::AddLoader<Word>({{".csv"}, load, names});
  }
  static std::string Text(std::string_view path) {
    const auto asset = Resources::Load<TextAsset>(path);
    return asset ? asset->Text() : "none";
  }
};

TEST_F(ResourcesTest, PathsAreLookedUpByTheirRules) {
  Write("Shop/Ice Cream.v2.txt", "ice");
  Write("Shop/both.txt", "text");
  Write("Shop/both.template.json", R"({"name": "template"})");
  Write("top.json", "{}");
  const std::pair<const char*, const char*> cases[] = {{"Shop/Ice Cream.v2", "ice"},
                                                       {"shop/ICE cream.V2", "ice"},
                                                       {"shop/icecream.v2", "none"},
                                                       {"shop/ice cream.v2 ", "none"},
                                                       {"shop/ice cream", "none"},
                                                       {"shop/ice cream.v2.txt", "none"},
                                                       {"shop/both", "text"},
                                                       {"/shop/both", "none"},
                                                       {"shop/../shop/both", "none"},
                                                       {"file://shop/both", "none"},
                                                       {"top", "{}"},
                                                       {"", "none"}};
  for (const auto& [path, text] : cases) EXPECT_EQ(Text(path), text) << path;
  for (const auto& [path, text] : cases) EXPECT_EQ(Resources::Has(path), Text(path) != "none") << path;
  EXPECT_EQ(Resources::Load<Template>("shop/both")->Root().Name(), "template");
  EXPECT_EQ(Resources::Load<Template>("Shop/Both"), Resources::Load<Template>("shop/both"));
  EXPECT_EQ(Count(LogKind::Error), 0) << "what is missing is no error here";
}

TEST_F(ResourcesTest, LoadAllTakesAFileOfSeveralAssetsForAFolder) {
  Write("words/b.csv", "one,two");
  Write("words/a.csv", "six,ten");
  Write("words/deeper/c.csv", "new,old");
  auto all = [](const char* folder) {
    std::vector<std::string> texts;
    for (const auto& word : Resources::LoadAll<Word>(folder)) texts.push_back(word->text);
    return texts;
  };
  EXPECT_THAT(all("Words"), ElementsAre("six", "ten", "one", "two"));
  EXPECT_THAT(all("words/B/"), ElementsAre("one", "two"));
  EXPECT_THAT(all("nothing"), IsEmpty());
  EXPECT_THAT(all("../words"), IsEmpty());
  EXPECT_EQ(Resources::Load<Word>("words/b/two"), Resources::LoadAll<Word>("words/b")[1]);
}

TEST_F(ResourcesTest, ANewLoaderBringsItsOwnEnding) {
  class Recipe : public TextAsset {
   public:
    using TextAsset::TextAsset;
  };
  Write("cake.recipe", "flour");
  EXPECT_FALSE(Resources::Load<TextAsset>("cake")) << "the files are known by now";
  Resources::AddLoader<Recipe>(
      {{".recipe"},
       [](const AssetFile& file, std::string_view) { return std::make_shared<Recipe>(file.Text()); },
       {}});
  const auto cake = Resources::Load<Recipe>("cake");
  ASSERT_TRUE(cake);
  EXPECT_EQ(cake->Text(), "flour");
}

TEST_F(ResourcesTest, JobsAreDoneInTheNextFrame) {
  ExpectExceptions();
  Write("a.txt", "a");
  Write("b.csv", "broken");
  const auto broken = Resources::LoadAsync<Word>("b/x"), missing = Resources::LoadAsync<TextAsset>("c"),
             found = Resources::LoadAsync<TextAsset>("a");
  EXPECT_FALSE(found->Done());
  Frames(1);
  EXPECT_TRUE(broken->Done() && missing->Done()) << "whoever waits for them goes on";
  EXPECT_NE(broken->Error(), "");
  EXPECT_NE(missing->Error(), "");
  EXPECT_EQ(found->Error(), "");
  EXPECT_EQ(found->AssetAs<TextAsset>(), Resources::Load<TextAsset>("a"));
}

TEST_F(ResourcesTest, SettingsAreReadLikeTemplates) {
  Write("shop.settings.json",
        "{ \"size\": \"Large\",\n \"price\": \"free\", \"text\": \"hello\",\n \"colour\": 1 }");
  Write("hello.txt", "hello");
  const auto settings = Resources::Load<ShopSettings>("Shop");
  ASSERT_TRUE(settings);
  EXPECT_EQ(settings->size, Size::Large);
  EXPECT_EQ(settings->price, 5) << "a wrong value keeps the default";
  EXPECT_EQ(settings->text->Text(), "hello");
  EXPECT_TRUE(HasLogged("shop.settings.json:2: price: expected a whole number"));
  EXPECT_TRUE(HasLogged("shop.settings.json:3: unknown member \"colour\""));
}

TEST_F(ResourcesTest, FilesThatNeedEachOtherEndWithAnError) {
  Write("a.settings.json", R"({"next": "b"})");
  Write("b.settings.json", R"({"next": "A"})");
  const auto settings = Resources::Load<ShopSettings>("a");
  ASSERT_TRUE(settings && settings->next);
  EXPECT_FALSE(settings->next->next);
  EXPECT_TRUE(HasLogged("\"A\" needs itself"));
}

TEST_F(ResourcesTest, FreeUnusedWaitsForASceneAndSparesWhatItUses) {
  for (const char* name : {"old", "both", "held"}) Write(std::string(name) + ".txt", name);
  const char* scene =
      R"({"objects": [{"name": "x", "components": [{"Reader": {"text": "old"}}, {"Reader": {"text": "both"}}]}]})";
  LoadScene(scene);
  const auto held = Resources::Load<TextAsset>("held");
  const std::weak_ptr<TextAsset> old = Resources::Load<TextAsset>("old"),
                                 both = Resources::Load<TextAsset>("both");
  Resources::FreeUnused();
  Frames(3);
  EXPECT_FALSE(old.expired());
  LoadScene(R"({"objects": [{"name": "y", "components": [{"Reader": {"text": "both"}}]}]})");
  Frames(1);
  EXPECT_TRUE(old.expired());
  EXPECT_EQ(both.lock(), Resources::Load<TextAsset>("both"));
  EXPECT_EQ(held, Resources::Load<TextAsset>("held"));
  Resources::Release(held);
  EXPECT_EQ(held->Text(), "held");
  EXPECT_NE(held, Resources::Load<TextAsset>("held"));
}

}  // namespace
}  // namespace engine
