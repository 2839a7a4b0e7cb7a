/*
 * Tests how records are written as JSON, read and copied. A type passes its members by name to a
 * MemberList in Members, and that one listing serves all three. The class Everything holds a
 * member of each kind; kDefaults is its text when fresh, and kOther fills it with values at the
 * edges. Reading starts from a fresh record and changes what the text mentions. A value of the
 * wrong kind makes it fail, unless the caller passes a list to collect such cases.
 */
#include "engine/core/Record.h"

#include <gmock/gmock.h>

#include <cmath>
#include <limits>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

enum class Mood { Calm, Happy = 4 };

// Needs no base class: having Members is enough to be stored inside a record.
struct Part {
  std::string name = "part";
  int count = 1;
  void Members(MemberList& list) {
    list("name", name);
    list("count", count);
  }
};

// The base of the records below, as handlers of many kinds see them.
class Base : public Record {
 public:
  bool flag = true;
  void Members(MemberList& list) override { list("flag", flag); }
};

// One member of each kind that is stored.
class Everything : public RecordOf<Everything, Base> {
 public:
  // Differs from Part's own default, which shows that reading a partial "own" goes over the
  // existing object instead of a new Part.
  Everything() { own.name = "own"; }

  int whole = 7;
  std::int64_t large = 0;
  float real = 0.1f;
  Mood mood = Mood::Calm;
  std::string text = "text";
  std::optional<std::string> maybe;
  Part own;
  std::shared_ptr<Part> part;
  std::vector<std::shared_ptr<Part>> parts;
  // Not empty, so that a test can tell replacing a list from adding to it.
  std::vector<std::string> texts = {"old"};
  std::optional<std::vector<int>> numbers;
  TextMap<float> reals;
  TextMap<std::vector<std::string>> lists;
  IsoDate iso{2024, 1, 31, 12};
  InvariantDate day{2024, 1, 31, 12};
  int notStored = 1;

  int Secret() const { return secret_; }
  void SetSecret(int value) { secret_ = value; }

  void Members(MemberList& list) override {
    // Comes first because the order of these calls is the order in the JSON; without it "flag"
    // would not be stored.
    Base::Members(list);
    list("whole", whole);
    list("large", large);
    list("real", real);
    list("mood", mood);
    list("text", text);
    list("maybe", maybe);
    list("own", own);
    list("part", part);
    list("parts", parts);
    list("texts", texts);
    list("numbers", numbers);
    list("reals", reals);
    list("lists", lists);
    list("iso", iso);
    list("day", day);
    // Read and written through the getter and setter instead of a reference to the field.
    list.Property("Secret", &Everything::Secret, &Everything::SetSecret);
  }

 private:
  int secret_ = 0;
};

// Must follow the order of the calls in Members, since the whole text is compared.
constexpr char kDefaults[] =
    R"({"flag":true,"whole":7,"large":0,"real":0.1,"mood":0,"text":"text","maybe":null,)"
    R"("own":{"name":"own","count":1},"part":null,"parts":[],"texts":["old"],"numbers":null,"reals":{},"lists":{},)"
    R"("iso":"2024-01-31T12:00:00.0000000Z","day":"01/31/2024 12:00:00","Secret":0})";

// 9007199254740993 is 2^53 + 1, which a double can't hold, so reading whole numbers by way of one
// would change it. The smallest int, the lowest float, an empty key and the last second of the
// year 9999 are here for the same purpose.
constexpr char kOther[] =
    R"({"flag":false,"whole":-2147483648,"large":9007199254740993,"real":16777216,"mood":4,)"
    R"("text":"\"\\\n\u0001 é 舞","maybe":"","own":{"name":"","count":2},"part":{"name":"p","count":3},)"
    R"("parts":[null,{"name":"q","count":4}],"texts":[],"numbers":[],"reals":{"b":1.5,"a":-3.4028235e+38},)"
    R"("lists":{"x":["1","2"],"":[]},"iso":"0001-01-01T00:00:00.0000001Z","day":"12/31/9999 23:59:59","Secret":5})";

TEST(Record, WritesEveryKindAndReadsItBack) {
  EXPECT_EQ(ToJson(Everything()), kDefaults);
  const auto other = FromJson<Everything>(kOther);
  ASSERT_TRUE(other) << other.error;
  const std::string written = ToJson(*other.record);
  // The written text is compared with its own second writing, not with kOther, because the null in
  // "parts" is dropped on reading.
  EXPECT_EQ(ToJson(*FromJson<Everything>(written).record), written);
  EXPECT_EQ(FromJson<Everything>(kOther).record->large, 9007199254740993);
  EXPECT_EQ(other.record->reals.At("a"), std::numeric_limits<float>::lowest());
  EXPECT_EQ(other.record->parts.size(), 1u) << "a list holds no record that is none";
  EXPECT_EQ(other.record->text, "\"\\\n\x01 é 舞");
  EXPECT_EQ(other.record->numbers, std::vector<int>());
}

TEST(Record, IsWrittenAndCopiedThroughItsBase) {
  auto original = FromJson<Everything>(kOther).record;
  const Base& base = *original;
  EXPECT_EQ(ToJson(base), ToJson(*original));
  const std::shared_ptr<Base> copy = Copy(base);
  EXPECT_EQ(ToJson(*copy), ToJson(*original));
  // Reaches the part through the copy; if the copy shared its parts, the original's count would
  // change from 4 as well.
  dynamic_cast<Everything&>(*copy).parts[0]->count = 100;
  EXPECT_EQ(original->parts[0]->count, 4);
}

TEST(Record, ReadsOverTheDefaults) {
  struct Case {
    const char* text;
    const char* changed;  // what differs from the defaults
  };
  // Names are case-sensitive, an unknown member is skipped with all it contains, and the last of
  // two equal names wins. Null empties a text, a list or a map. An offset is taken off:
  // 04:05:06.5+01:00 is stored as 03:05:06.5Z. Single quotes, a leading comment and trailing text
  // are accepted.
  const Case cases[] = {
      {"{}", ""},
      {R"({"unknown":{"deep":[1,{"whole":3}]},"Whole":3,"whole":8})", R"("whole":8)"},
      {R"({"whole":1,"whole":2})", R"("whole":2)"},
      {R"({"real":1,"large":1})", R"("real":1)"},
      {R"({"real":1E+15})", R"("real":1e+15)"},
      {R"({"text":null,"texts":null})", R"("text":"")"},
      {R"({"texts":["new"]})", R"("texts":["new"])"},
      {R"({"own":{"count":5}})", R"("own":{"name":"own","count":5})"},
      {R"({"part":{"count":5}})", R"("part":{"name":"part","count":5})"},
      {"{\"text\":\"a\nb\t\x01\"}", R"("text":"a\nb\t\u0001")"},
      {R"({"reals":null})", R"("reals":{})"},
      {R"({"day":"2024-02-03 04:05:06"})", R"("day":"02/03/2024 04:05:06")"},
      {R"({"day":"2024-02-03"})", R"("day":"02/03/2024 00:00:00")"},
      {R"({"iso":"2024-02-03T04:05:06.5+01:00"})", R"("iso":"2024-02-03T03:05:06.5000000Z")"},
      {R"({"iso":"02/03/2024 04:05:06"})", R"("iso":"2024-02-03T04:05:06.0000000Z")"},
      {"// a note\n{'whole':3} and what follows", R"("whole":3)"},
  };
  for (const Case& tried : cases) {
    const auto read = FromJson<Everything>(tried.text);
    ASSERT_TRUE(read) << tried.text << ": " << read.error;
    // Looks only for the changed piece; every text contains the empty one, so "{}" merely has to
    // be readable.
    EXPECT_THAT(ToJson(*read.record), HasSubstr(tried.changed)) << tried.text;
  }
}

TEST(Record, CanPassOverWhatIsOfAnotherKind) {
  Everything record;
  std::string error;
  std::vector<std::string> passedOver;
  ASSERT_TRUE(ReadJson(R"({"whole":"1","large":5,"texts":["a",{"b":[2]}],"own":{"name":[3],"count":6},)"
                       R"("parts":[{"name":4,"count":7}],"reals":{"a":true,"b":0.5},"day":{},"text":"end"})",
                       record, error, &passedOver));
  // A wrong element drops the whole list of texts, which keeps its default "old", while a map
  // loses only the wrong entry. A record in "parts" stays and only its wrong member keeps the
  // default.
  Everything expected;
  expected.large = 5;
  expected.own.count = 6;
  expected.parts = {std::make_shared<Part>()};
  expected.parts[0]->count = 7;
  expected.reals["b"] = 0.5f;
  expected.text = "end";
  EXPECT_EQ(ToJson(record), ToJson(expected));
  // Each note begins with the innermost name, so both parts report "name", in the order of the
  // text.
  EXPECT_THAT(passedOver, ElementsAre(StartsWith("whole: "), StartsWith("texts: "), StartsWith("name: "),
                                      StartsWith("name: "), StartsWith("a: "), StartsWith("day: ")));
  EXPECT_FALSE(ReadJson(R"({"whole":"1",)", record, error, &passedOver)) << "the rest is missing";
}

TEST(Record, FailsForAnotherKindOfValue) {
  std::string deep = "{\"unknown\":";
  // Deep nesting must end in an error even under a member that is not stored.
  for (int i = 0; i < 200; ++i) deep += '[';
  // The large numbers are one past the end of their types: 2147483648 for 32 bits,
  // 9223372036854775808 for 64. Null is refused for numbers, flags, enumerations and dates, unlike
  // for texts. 30 February has the right form but is no date.
  const std::string texts[] = {
      "",
      "null",
      "[]",
      "7",
      "{",
      R"({"whole":1)",
      deep,
      R"({"whole":null})",
      R"({"whole":1.5})",
      R"({"whole":"1"})",
      R"({"whole":2147483648})",
      R"({"whole":true})",
      R"({"large":9223372036854775808})",
      R"({"real":null})",
      R"({"real":"0.5"})",
      R"({"flag":null})",
      R"({"flag":1})",
      R"({"mood":null})",
      R"({"mood":"Calm"})",
      R"({"text":1})",
      R"({"texts":{}})",
      R"({"texts":[1]})",
      R"({"reals":[]})",
      R"({"reals":{"a":null}})",
      R"({"part":[]})",
      R"({"iso":null})",
      R"({"day":"yesterday"})",
      R"({"day":"02/30/2024 00:00:00"})",
  };
  for (const std::string& text : texts) {
    const auto read = FromJson<Everything>(text);
    EXPECT_FALSE(read) << text;
    EXPECT_NE(read.error, "") << text;
  }
}

TEST(Record, WritesNumbersThatReadBackTheSame) {
  Everything record;
  // 1e-45f becomes the smallest positive float, and 123456789.0f is really stored as 123456792;
  // what counts is that the stored value returns.
  for (const float value : {0.1f, 1.0f / 3, 1e-45f, 123456789.0f, -0.0f}) {
    record.real = value;
    EXPECT_EQ(FromJson<Everything>(ToJson(record)).record->real, value);
  }
}

}  // namespace
}  // namespace engine
