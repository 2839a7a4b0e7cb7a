/*
 * Tests what the engine knows about types at run time: the names of enumeration values, the
 * registry that finds classes by name, and records handled through a pointer to their base.
 * Registered types stay in a shared registry, so the outcome of a search depends on what was added
 * before it.
 */
#include "engine/core/Types.h"

#include <gmock/gmock.h>

#include "engine/core/Enum.h"
#include "engine/core/Record.h"

namespace engine {
namespace {

enum class Mood : std::uint8_t { Happy = 1, Sad = 4 };
BOOST_DESCRIBE_ENUM(Mood, Happy, Sad)

TEST(Types, EnumerationsHaveNames) {
  EXPECT_EQ(EnumName(Mood::Sad), "Sad");
  // A value without a name is written as its number, and ParseEnum accepts numbers too. "256"
  // fails because the enumeration is stored in 8 bits.
  EXPECT_EQ(EnumName(Mood(7)), "7");
  EXPECT_EQ(ParseEnum<Mood>("Happy"), Mood::Happy);
  EXPECT_EQ(ParseEnum<Mood>("4"), Mood::Sad);
  for (const char* text : {"happy", "", " 4", "4 ", "-1", "256"}) EXPECT_FALSE(ParseEnum<Mood>(text)) << text;
  EXPECT_THAT(EnumNames<Mood>(), testing::ElementsAre("Happy", "Sad"));
}

// Not an Object, which shows that a plain interface can be given as a base as well.
struct Sings {
  virtual ~Sings() = default;
};
class Bird : public Object {};
class Finch : public Bird, public Sings {};
class OtherFinch : public Object {};

TEST(Types, AreFoundByNameAndKnowTheirBases) {
  Types::Add<Bird>("Zoo.Bird");
  // The bases are listed after the class. The short name is the part behind the dot, and it finds
  // the type only until Pond.Finch is added below.
  const Type& finch = Types::Add<Finch, Bird, Sings>("Zoo.Finch");
  EXPECT_EQ(Types::Find("Finch"), &finch);
  Types::Add<OtherFinch>("Pond.Finch");
  EXPECT_EQ(Types::Find("Finch"), nullptr) << "two types have that short name";
  EXPECT_EQ(Types::Find("Zoo.Finch"), &finch);
  EXPECT_EQ(finch.Name(), "Finch");
  EXPECT_TRUE(finch.Is(TypeOf<Sings>()) && finch.IsBelow(TypeOf<Bird>()));
  // IsBelow leaves out the type itself.
  EXPECT_FALSE(finch.IsBelow(finch));
  EXPECT_EQ(Types::Of(*finch.Create()), &finch);
  EXPECT_EQ(Types::Find("Owl"), nullptr);
}

// Records of a class below the one that the member names, and a member that the subclass lists anew.
struct Pet : RecordOf<Pet> {
  std::int32_t age = 1;
  void Members(MemberList& list) override { list("age", age); }
};
struct Parrot : RecordOf<Parrot, Pet> {
  std::string words = "hello", years = "old";
  void Members(MemberList& list) override {
    Pet::Members(list);
    list("words", words);
    // Listing "age" again replaces Pet's entry but keeps its place, so the JSON has one "age", the
    // first member, with the text "old".
    list("age", years);
  }
};
struct Home {
  std::shared_ptr<Pet> pet;
  void Members(MemberList& list) { list("pet", pet); }
};

TEST(Types, RecordsAreCopiedAndWrittenAsWhatTheyAre) {
  Home home;
  auto parrot = std::make_shared<Parrot>();
  parrot->words = "a text too long to lie inside its string";
  home.pet = parrot;
  // The member is declared as a Pet, so the cast succeeds only if the copy was made as the actual
  // class.
  const auto copy = std::dynamic_pointer_cast<Parrot>(Copy(home)->pet);
  ASSERT_TRUE(copy);
  EXPECT_NE(copy, parrot);
  EXPECT_EQ(copy->words, parrot->words);
  EXPECT_EQ(ToJson(*copy), R"({"age":"old","words":"a text too long to lie inside its string"})");
}

}  // namespace
}  // namespace engine
