#include <sys/resource.h>

#include <csignal>
#include <ctime>
#include <map>
#include <set>

#include "engine/core/Number.h"
#include "engine/scene/Template.h"
#include "studio/objects/KvTool.h"
#include "studio/objects/MivoRay.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/values/KvEnum.h"
#include "studio/values/KvRandom.h"
#include "studio/values/MivoAlternativeProperty.h"
#include "studio/values/MivoColor.h"
#include "studio/values/MivoData.h"
#include "studio/values/MivoDataExtensions.h"
#include "studio/values/MivoDetectableValue.h"
#include "studio/values/MivoMath.h"
#include "studio/values/MivoOptionalProperty.h"
#include "studio/values/MivoRandomIdGenerator.h"
#include "tests/kernel/KernelTest.h"

enum class Hat { Cap, Beret };
BOOST_DESCRIBE_ENUM(Hat, Cap, Beret)
template <>
inline const EnumDesc<Hat> kDescriptions<Hat>{{Hat::Cap, {"cap", "with a peak"}}};

namespace Tamsel {
namespace {

class DescriptionsTest : public GameTest {};

TEST_F(DescriptionsTest, TellWhatAMemberMeans) {
  EXPECT_EQ(KvEnum::Get(Hat::Cap), "cap");
  EXPECT_EQ(KvEnum::Get(Hat::Cap, 1), "with a peak");
  EXPECT_THROW(KvEnum::Get(Hat::Cap, 2), std::out_of_range);
  EXPECT_EQ(KvEnum::Get(Hat::Beret), "");
  EXPECT_TRUE(HasLogged("Can not found such desc for field `Beret` in type `Hat`"));
}

using Either = MivoAlternativeProperty<MivoLanguage, std::string>;

// ---- Properties

TEST(MivoPropertyTest, ASwitchedOffValueIsKeptButNotSeen) {
  MivoOptionalFloatProperty property;
  property.SetValue(5);
  property.SetUsed(true);
  EXPECT_EQ(property.Value(), 0) << "it was off when it was written";
  property.SetValue(5);
  property.SetUsed(false);
  EXPECT_EQ(property.Value(), 0);
  EXPECT_EQ(property, MivoOptionalFloatProperty());
  property.SetUsed(true);
  EXPECT_EQ(property.Value(), 5);
  EXPECT_EQ(MivoOptionalIntProperty(7).ToString(), "[MivoOptionalProperty: Used=True, Value=7]");
}

TEST(MivoPropertyTest, RangesAreEqualToThemselvesOnly) {
  const MivoOptionalFloatRangeProperty range(0.0f, 1.0f);
  EXPECT_EQ(range, MivoOptionalFloatRangeProperty(range));
  EXPECT_FALSE(range == MivoOptionalFloatRangeProperty(0.0f, 1.0f));
  EXPECT_EQ(MivoIntRange(1, 5).ToString(), "[MivoRange: From=1, To=5]");
}

TEST(MivoPropertyTest, OnlyTheAlternativeInForceCounts) {
  Either first(MivoLanguage::French);
  const Either second("French");
  EXPECT_EQ(second.First(), MivoLanguage::English);
  EXPECT_EQ(second.Second(), "French");
  EXPECT_FALSE(first == second);
  first.SetFirstUsed(false);
  first.SetSecond("French");
  first.SetFirst(MivoLanguage::German);
  EXPECT_EQ(first, second);
  first.SetFirstUsed(true);
  EXPECT_EQ(first, Either(MivoLanguage::French));
}

class Carrier : public Component {
 public:
  MivoOptionalFloatProperty scale{1.1f};
  MivoOptionalFloatRangeProperty range;
  Either id, key;

  void Members(MemberList& list) override {
    Component::Members(list);
    list("scale", scale);
    list("range", range);
    list("id", id);
    list("key", key);
  }
};

class PropertyTemplateTest : public KernelTest {
 protected:
  PropertyTemplateTest() {
    [[maybe_unused]] static const bool isKnown = (Types::Add<Carrier>("Test.Carrier"), true);
  }
  static Ref<Carrier> Read(const std::string& members) {
    const auto source = Template::FromJson(
        R"({"name": "Carrier", "components": [{"Carrier": {)" + members + "}}]}", "carrier");
    return Instantiate(source)->Get<Carrier>();
  }
};

TEST_F(PropertyTemplateTest, TemplatesFillProperties) {
  const auto carrier = Read(
      R"("scale": null, "range": {"from": 1, "to": 2}, "id": {"first": "French"}, "key": {"second": "go"})");
  EXPECT_FALSE(carrier->scale.Used());
  EXPECT_EQ(carrier->range.Value()->To(), 2);
  EXPECT_EQ(carrier->id, Either(MivoLanguage::French));
  EXPECT_EQ(carrier->key, Either("go"));
  EXPECT_EQ(Count(LogKind::Error), 0);
}

TEST_F(PropertyTemplateTest, AMisspeltAlternativeIsReported) {
  const auto carrier = Read(R"("id": {"frist": "French"}, "scale": 2)");
  EXPECT_EQ(Count(LogKind::Error), 1);
  EXPECT_EQ(carrier->scale.Value(), 2) << "what follows is read";
}

TEST(MivoDetectableValueTest, SmallStepsAddUp) {
  std::vector<float> told;
  MivoDetectableFloatValue value(1);
  value.onValueChanged = [&](float now) { told.push_back(now); };
  for (const float next : {1.00005f, 1.0002f, 1.00025f, 1.0f}) value.SetValue(next);
  EXPECT_THAT(told, testing::ElementsAre(1.0002f, 1.0f));

  int changes = 0;
  MivoDetectableVector3Value place(Vector3(0), -0.5f);
  place.onValueChanged = [&](const Vector3&) { ++changes; };
  place.SetValue({0.5f, 0, 0});
  EXPECT_EQ(changes, 0);
  place.SetValue({0, 0, 0.6f});
  EXPECT_EQ(changes, 1);
}

// ---- Numbers

TEST(MivoMathTest, Angles) {
  const std::pair<float, float> cases[] = {{190, -170}, {-540, -180}, {540, 180},
                                           {180, 180},  {-190, 170},  {3.6e9f, 0}};
  for (const auto& [angle, wrapped] : cases) EXPECT_FLOAT_EQ(MivoMath::WrapAngle(angle), wrapped) << angle;
  EXPECT_TRUE(std::isnan(MivoMath::WrapAngle(INFINITY))) << "it must end";
}

TEST(MivoMathTest, RoundingAndSigns) {
  EXPECT_EQ(MivoMath::Round(Vector3(2.5f, 3.5f, -2.5f)), Vector3(2, 4, -2));
  EXPECT_FALSE(MivoMath::IsSameSign(0, 1));
  EXPECT_TRUE(MivoMath::IsSameSign(0, 0));
  EXPECT_EQ(MivoMath::RandomInRange(5, 3), 5);
  const Vector2 drawn = MivoMath::RandomInRange(Vector2(3, 0), Vector2(1, 0));
  EXPECT_TRUE(drawn.x >= 1 && drawn.x <= 3 && drawn.y == 0);
}

TEST(KvRandomTest, Weights) {
  for (int i = 0; i < 50; ++i) EXPECT_EQ(KvRandom::RandomByWeight({0, 5, 0}), 1);
  EXPECT_EQ(KvRandom::RandomByWeight({}), 0);
  EXPECT_EQ(KvRandom::RandomByWeight({0, 0}), 0);
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) drawn.insert(KvRandom::RandomByWeight({1, 0, 2147483647, 2147483647}));
  EXPECT_TRUE(drawn.contains(2)) << "large weights must not overflow";
  EXPECT_FALSE(drawn.contains(1));
  EXPECT_EQ(KvRandom::Range(3, 3), 3);
}

TEST(MivoRandomIdGeneratorTest, NoIdComesTwiceInARow) {
  EXPECT_EQ(MivoRandomIdGenerator(0).RandomId(), -1);
  EXPECT_EQ(MivoRandomIdGenerator(-2).RandomId(), -1);
  EXPECT_EQ(MivoRandomIdGenerator(1).RandomId(), 0);
  for (int count = 2; count <= 5; ++count) {
    MivoRandomIdGenerator generator(count);
    std::set<int> first;
    int last = -1;
    for (int i = 0; i < 100; ++i) {
      const int id = generator.RandomId();
      EXPECT_NE(id, last) << count;
      EXPECT_TRUE(id >= 0 && id < count);
      if (i < count) first.insert(id);
      last = id;
    }
    EXPECT_EQ(static_cast<int>(first.size()), count) << "the first pass draws all";
  }
}

TEST(MivoColorTest, HslAndHue) {
  EXPECT_EQ(MivoColorConvert::Hsl2Rgb(0, 1, 0.5f), Colour(1, 0, 0));
  const Vector3 green = MivoColorConvert::Rgb2Hsl({0, 1, 0});
  EXPECT_FLOAT_EQ(green.x, 1.0f / 3);
  for (const Colour& colour : {Colour(0.2f, 0.4f, 0.8f), Colour(0.9f, 0.1f, 0.3f), Colour(0.5f, 0.5f, 0.5f)})
    EXPECT_EQ(MivoColorConvert::Hsl2Rgb(MivoColorConvert::Rgb2Hsl(colour)), colour);
  EXPECT_EQ(MivoColorBlend::ReplaceHue(Colour(1, 0, 0, 0.5f), Colour(0, 0, 1)), Colour(0, 0, 1, 1));
}

// ---- Texts

TEST(KvToolTest, Ranks) {
  const std::pair<int, const char*> cases[] = {{1, "1st"},   {2, "2nd"},    {3, "3rd"},   {4, "4th"},
                                               {11, "11th"}, {13, "13th"},  {20, "20th"}, {21, "21st"},
                                               {23, "23rd"}, {101, "101st"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(KvTool::RankSuffix(number), text);
}

TEST(KvToolTest, VectorsAndColoursComeBack) {
  const Vector3 vector(1, 2.5f, -1.0f / 3);
  EXPECT_EQ(KvTool::CreateVecotr3(KvTool::Vector3ToString(vector)), vector);
  EXPECT_EQ(KvTool::CreateVecotr3("(1, 2.5, -3)"), Vector3(1, 2.5f, -3));
  EXPECT_EQ(KvTool::CreateVecotr3("(1, 2)"), Vector3(0));
  EXPECT_EQ(KvTool::CreateVecotr3(""), Vector3(0));
  EXPECT_THROW(KvTool::CreateVecotr3("(a, b, c)"), std::invalid_argument);

  EXPECT_EQ(KvTool::ColorToString({1, 0.5f, 0, 1}), "FF8000FF");
  EXPECT_EQ(KvTool::StringToColor("FF8000").Bytes(), (Colour32{255, 128, 0, 255}));
  for (const char* wrong : {"", "red", "FF80"}) EXPECT_EQ(KvTool::StringToColor(wrong), Colour()) << wrong;
  EXPECT_EQ(KvTool::Color1To255({0.5f, 1, 0, 1}).r, 128);
}

// In a place with summer time both ways must count from the same moment.
TEST(KvToolTest, SavedTimesComeBackAllYear) {
  const char* zone = std::getenv("TZ");
  const std::string before = zone ? zone : "";
  ::setenv("TZ", "Europe/London", 1);
  ::tzset();
  for (const DateTime time : {DateTime(2026, 1, 15, 12, 30, 5), DateTime(2026, 7, 15, 12, 30, 5)}) {
    const std::string text = NumberText(KvTool::ConvertDateTime(time));
    EXPECT_EQ(KvTool::StringConverToDateTime(text), time);
  }
  zone ? ::setenv("TZ", before.c_str(), 1) : ::unsetenv("TZ");
  ::tzset();
  EXPECT_EQ(KvTool::StringConverToDateTime(""), DateTime(1970, 1, 1));
  EXPECT_THROW(KvTool::StringConverToDateTime("soon"), std::invalid_argument);
}

// ---- Files

struct Note {
  int number = 0;
  std::string text;
  void Members(MemberList& list) {
    list("number", number);
    list("text", text);
  }
};

using MivoDataTest = KernelTest;

TEST_F(MivoDataTest, ASaveThatFailsHalfWayKeepsTheOldFile) {
  const auto file = Folder() / "new" / "note.json";
  ASSERT_TRUE(MivoData::SaveToJsonFile(Note{1, "old"}, file, true));
  // The disk is full after a thousand bytes.
  const auto signal = std::signal(SIGXFSZ, SIG_IGN);
  rlimit limit{};
  ::getrlimit(RLIMIT_FSIZE, &limit);
  const rlimit small{1000, limit.rlim_max};
  ::setrlimit(RLIMIT_FSIZE, &small);
  const bool isWritten = MivoData::SaveToJsonFile(Note{2, std::string(100'000, 'x')}, file, false);
  ::setrlimit(RLIMIT_FSIZE, &limit);
  std::signal(SIGXFSZ, signal);
  EXPECT_FALSE(isWritten);
  EXPECT_EQ(MivoData::LoadFromJsonFile<Note>(file)->text, "old");
  EXPECT_FALSE(MivoData::LoadFromJsonFile<Note>(Folder() / "none.json"));
}

TEST_F(MivoDataTest, TheFirstValueOfAKeyStays) {
  const auto byNumber = MivoData::CreateDictionary(std::vector<Note>{{1, "a"}, {1, "b"}, {2, "c"}},
                                                   [](const Note& note) { return note.number; });
  EXPECT_EQ(byNumber.at(1).text, "a");
  EXPECT_EQ(MivoDataExtensions::GetValue(byNumber, 3).text, "");
  EXPECT_EQ(MivoData::GetRandomItem(std::vector<int>()), 0);
}

TEST_F(MivoDataTest, MapsAreFilledWhenTheyAreAsked) {
  std::map<int, std::shared_ptr<Note>> notes;
  EXPECT_FALSE(MivoDataExtensions::GetOrAddDefaultValue(notes, 1));
  MivoDataExtensions::GetOrAddNewValue(notes, 2)->number = 5;
  EXPECT_EQ(MivoDataExtensions::GetOrAddNewValue(notes, 2)->number, 5);
  int keys = 0, values = 0;
  MivoDataExtensions::ForEach(notes, [&](int key, const auto&) { keys += key; });
  MivoDataExtensions::ForEach(notes, [&](const auto& note) { values += note ? note->number : 100; });
  EXPECT_EQ(keys, 3);
  EXPECT_EQ(values, 105);
}

// ---- Objects

class ObjectToolsTest : public KernelTest {
 protected:
  Ref<SceneObject> root = SceneObject::Create("Root");
  Ref<SceneObject> shown = SceneObject::Create("Shown", root);
  Ref<SceneObject> hidden = SceneObject::Create("Hidden", root);
  void Hide() { hidden->SetActive(false); }
};

TEST_F(ObjectToolsTest, ChildrenGo) {
  Hide();
  KvTool::RemoveAllChildren(*root);
  Frames();
  EXPECT_FALSE(shown);
  ASSERT_TRUE(hidden);
  KvTransformExtensions::RemoveAllChildren(root->Transform());
  Frames();
  EXPECT_EQ(root->ChildCount(), 0);
}

TEST_F(ObjectToolsTest, PlacesAndLayers) {
  root->Transform().SetPosition({1, 2, 3});
  KvPosition::Set_Y(shown->Transform(), 5);
  EXPECT_EQ(shown->Transform().Position(), Vector3(1, 5, 3));
  KvPosition::AddLocal_X(shown->Transform(), 1);
  EXPECT_EQ(shown->Transform().LocalPosition(), Vector3(1, 3, 0));
  Hide();
  MivoTransformExtensions::SetChildLayer(root->Transform(), 7);
  EXPECT_EQ(root->Layer(), 0);
  EXPECT_EQ(hidden->Layer(), 7);
  EXPECT_EQ(KvTool::GetSceneObjectInChildren(*root, "Root"), root);
  EXPECT_FALSE(KvTool::GetSceneObjectInChildren(*root, "Hidden"));

  const Bounds box{Vector3(-1), Vector3(1)};
  root->Transform().SetLocalScale(Vector3(10));
  EXPECT_TRUE(MivoRay::IsRayInTargetBounds({{1, 2, -10}, {0, 0, 1}}, root->Transform(), box));
  EXPECT_FALSE(MivoRay::IsRayInTargetBounds({{4, 2, -10}, {0, 0, 1}}, root->Transform(), box));
}

}  // namespace
}  // namespace Tamsel
