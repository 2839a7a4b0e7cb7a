#include "foundation/DataElement.h"

#include <gmock/gmock.h>

#include <cmath>
#include <limits>
#include <map>
#include <sstream>

#include "engine/core/Format.h"
#include "engine/core/JsonReader.h"
#include "foundation/ObservableData.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using Kind = ConversionError::Kind;

TEST(DataElementTest, ReadsWhatIsThereAndNullForTheRest) {
  const auto root =
      DataElement::Parse(R"({"server": {"ip": "10.0.0.1", "port": 80}, "none": null, "list": [1, "x"]})");
  const std::string ip = root["server"]["ip"];
  const int port = root["server"]["port"];
  EXPECT_EQ(ip, "10.0.0.1");
  EXPECT_EQ(port, 80);
  EXPECT_EQ(root["list"][1].ToString(), "x");
  EXPECT_THROW(root["list"][2], std::out_of_range);

  EXPECT_TRUE(root["a"]["b"][3].IsNull());
  EXPECT_EQ(root["a"]["b"][3].ToString(), "");
  EXPECT_TRUE(root.ContainsKey("none"));
  EXPECT_TRUE(root["none"].IsAbsent());
  EXPECT_FALSE(root["none"].As<bool>());
  const DataElement missing(std::nullopt);
  EXPECT_EQ(missing.DataType(), DataType::Null);
  EXPECT_FALSE(missing.IsNull());
}

// The value as T for people to read, or why there is none.
template <class T>
std::string Try(const DataElement& element) {
  try {
    return DataElement(element.As<T>()).ToString();
  } catch (const ConversionError& error) {
    return error.kind == Kind::Invalid ? "invalid" : error.kind == Kind::Format ? "format" : "overflow";
  }
}

TEST(DataElementTest, ConvertsValues) {
  const std::string most64 = "18446744073709551615";
  const auto decimal = *Decimal::Parse("1,234.50");
  struct Case {
    DataElement element;
    std::string asBool, asByte, asInt, asUnsigned64, asDouble, asDecimal, asCharacter;
  };
  const Case cases[] = {
      {DataElement(), "False", "0", "0", "0", "0", "0", std::string(1, '\0')},
      {DataElement(std::nullopt), "False", "0", "0", "0", "0", "0", std::string(1, '\0')},
      {DataObject(), "invalid", "invalid", "0", "invalid", "invalid", "invalid", "invalid"},
      {DataElement::Null(), "invalid", "invalid", "0", "invalid", "invalid", "invalid", "invalid"},
      {true, "True", "1", "1", "1", "1", "1", "invalid"},
      {65, "True", "65", "65", "65", "65", "65", "A"},
      {-1, "True", "overflow", "-1", "overflow", "-1", "-1", "overflow"},
      {2.5, "True", "2", "2", "2", "2.5", "2.5", "invalid"},
      {3.5f, "True", "4", "4", "4", "3.5", "3.5", "invalid"},
      {1e300, "True", "overflow", "overflow", "overflow", "1E+300", "overflow", "invalid"},
      {std::nan(""), "True", "overflow", "overflow", "overflow", "NaN", "overflow", "invalid"},
      {std::numeric_limits<std::uint64_t>::max(), "True", "overflow", "overflow", most64,
       "1.84467440737096E+19", most64, "overflow"},
      {decimal, "True", "overflow", "1234", "1234", "1234.5", "1234.50", "invalid"},
      {" 12 ", "format", "12", "12", "12", "12", "12", "format"},
      {"1.5", "format", "format", "format", "format", "1.5", "1.5", "format"},
      {"1e3", "format", "format", "format", "format", "1000", "format", "format"},
      {"TRUE", "True", "format", "format", "format", "format", "format", "format"},
      {"7", "format", "7", "7", "7", "7", "7", "7"},
      {u'A', "invalid", "65", "65", "65", "invalid", "invalid", "A"},
      {DateTime(2024, 1, 31), "invalid", "invalid", "invalid", "invalid", "invalid", "invalid", "invalid"},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.element.ToString());
    EXPECT_EQ(Try<bool>(test.element), test.asBool);
    EXPECT_EQ(Try<std::uint8_t>(test.element), test.asByte);
    EXPECT_EQ(Try<std::int32_t>(test.element), test.asInt);
    EXPECT_EQ(Try<std::uint64_t>(test.element), test.asUnsigned64);
    EXPECT_EQ(Try<double>(test.element), test.asDouble);
    EXPECT_EQ(Try<Decimal>(test.element), test.asDecimal);
    EXPECT_EQ(Try<char16_t>(test.element), test.asCharacter);
  }
  EXPECT_EQ(Try<float>(1e300), "overflow");
  EXPECT_EQ(DataElement(DateTime(2024, 1, 31)).As<DateTime>(), DateTime(2024, 1, 31));
  EXPECT_THROW(DataElement("01/31/2024").As<DateTime>(), ConversionError);
  EXPECT_EQ(DataElement().As<Uri>(), DataElement::ErrorUri());
  EXPECT_EQ(DataElement(std::nullopt).As<Uri>(), Uri());
  EXPECT_EQ(Try<Uri>("http://text"), "invalid");
}

TEST(DataElementTest, WritesNumbers) {
  const std::pair<DataElement, const char*> cases[] = {
      {0.1, "0.1"},
      {0.1 + 0.2, "0.30000000000000004"},
      {1.0 / 3, "0.33333333333333331"},
      {0.1f, "0.1"},
      {16777216.5f, "16777216"},
      {1e5, "100000"},
      {1e15, "1E+15"},
      {1e-4, "0.0001"},
      {1e-5, "1E-05"},
      {1.5e-7, "1.5E-07"},
      {-2.5, "-2.5"},
      {-0.0, "0"},
      {std::numeric_limits<double>::infinity(), "\"Infinity\""},
      {std::nan(""), "\"NaN\""},
      {std::numeric_limits<std::int64_t>::min(), "-9223372036854775808"},
      {*Decimal::Parse("1.50"), "1.50"},
      {*Decimal::Parse("-00.5"), "-0.5"},
      {*Decimal::Parse("+7."), "7"},
  };
  for (const auto& [element, text] : cases)
    EXPECT_EQ(DataArray{element}.ToString(), std::string("[") + text + "]");
}

TEST(DataElementTest, WritesTrees) {
  DataArray list{std::int64_t{1}, DataElement(), "x"};
  const DataObject object{{"label", "y"}, {"n", 3},
                          {"f", 0.1},     {"ok", true},
                          {"list", list}, {"none", DataElement()},
                          {"a\"b", "\\"}, {"no", DataElement::Null()}};
  EXPECT_EQ(
      object.ToString(),
      R"({"label": "y", "n": 3, "f": 0.1, "ok": true, "list": [1, null, "x"], "none": null, "a\"b": "\\", "no": null})");
  EXPECT_EQ(DataObject().ToString() + DataArray().ToString(), "{}[]");
  const std::map<std::string, std::vector<std::optional<int>>> lists{{"a", {1, {}, 2}}, {"b", {}}};
  EXPECT_EQ(DataElement::ToDataElement(lists).ToString(), R"({"a": [1, null, 2], "b": []})");

  // A value that has no text of its own in JSON: only the stream takes it.
  const DataArray times{Guid{}};
  EXPECT_THROW(times.ToString(), std::logic_error);
  std::ostringstream stream;
  times.Save(stream);
  EXPECT_EQ(stream.str(), "[\"00000000-0000-0000-0000-000000000000\"]");
}

TEST(DataElementTest, ReadsNumbersByTheirSize) {
  const std::pair<const char*, DataElement> cases[] = {
      {"1.0", 1.0},
      {"1e1", 10.0},
      {"10", 10},
      {"-9223372036854775808", std::numeric_limits<std::int64_t>::min()},
      {"18446744073709551615", std::numeric_limits<std::uint64_t>::max()},
      {"18446744073709551616", *Decimal::Parse("18446744073709551616")},
      {"-79228162514264337593543950335", *Decimal::Parse("-79228162514264337593543950335")}};
  for (const auto& [text, element] : cases) {
    const DataElement read = DataElement::Parse(Format("[{0}]", text))[0];
    EXPECT_TRUE(read.Value() == element.Value()) << text;
    EXPECT_EQ(read.DataType(), DataType::Number);
  }
}

TEST(DataElementTest, AcceptsWhatStoredTextsHold) {
  const std::pair<const char*, const char*> accepted[] = {
      {"{'a': 'it\\'s', /* why */ \"b\": 1} // end", R"({"a": "it's", "b": 1})"},
      {"{\"a\": 1, \"b\": 2, \"a\": 3}", R"({"a": 3, "b": 2})"},
      {"[1, null, 2]", "[1, 2]"},
      {"{} and more", "{}"},
      {"\v\f[\"a\tb\\u00e9\\ud83d\\ude00\"]", "[\"a\tbé😀\"]"},
  };
  for (const auto& [text, written] : accepted) {
    auto root = DataElement::Parse(text);
    EXPECT_EQ(root.ToString(), text) << "unchanged";
    DataArray anew;
    anew.Add(root);
    EXPECT_EQ(anew.ToString(), Format("[{0}]", written));
  }
  EXPECT_EQ(DataElement::Parse("\xEF\xBB\xBF{\"a\": 1}").ToString(), R"({"a": 1})")
      << "as some editors save it";
  for (const char* refused : {"", "  // nothing", "5", "null", "\"text\"", "{\"a\": 1", "[1, 2", "[1 2]",
                              "{a: 1}", "[1e400]", "[100000000000000000000000000000]", "[01]", "[tru]"}) {
    EXPECT_THROW(DataElement::Parse(refused), JsonError) << refused;
  }
}

TEST(DataElementTest, ReadsBackControlCharacters) {
  const std::string text = "line\nbreak\ttab\x01 \"quote\" back\\slash";
  const std::string written = DataArray{text}.ToString();
  EXPECT_EQ(written, "[\"line\nbreak\ttab\x01 \\\"quote\\\" back\\\\slash\"]");
  EXPECT_EQ(DataElement::Parse(written)[0].ToString(), text);
}

TEST(DataElementTest, WritesPlainValuesByThemselves) {
  const std::pair<DataPrimitve, const char*> cases[] = {
      {"a \"b\"", "a \"b\""}, {0.1, "0.1"}, {std::int64_t{-5}, "-5"}, {std::nan(""), "\"NaN\""}};
  for (const auto& [value, text] : cases) EXPECT_EQ(value.GetFormattedString(), text);
  for (const DataPrimitve& other : {DataPrimitve(true), DataPrimitve(), DataPrimitve(Guid())})
    EXPECT_THROW(other.GetFormattedString(), std::logic_error);
  EXPECT_THROW(DataPrimitve{DataObject()}, ConversionError);
  EXPECT_EQ(DataElement::EscapeString("a \"b\" \\\n"), "a \\\"b\\\" \\\\\n");
  EXPECT_EQ(DataElement::ToDataPrimitive(std::optional(3)).ToString(), "3");
  EXPECT_TRUE(DataElement::ToDataPrimitive(std::vector{3}).IsNull());
}

TEST(DataElementTest, KeepsNoTextThatIsNoLongerTrue) {
  auto root = DataElement::Parse(R"({"a":{"b":{"c":1}},"list":[[1]]})");
  auto grandchild = root["a"]["b"];
  EXPECT_EQ(root.ToString(), R"({"a":{"b":{"c":1}},"list":[[1]]})");
  grandchild.Set("c", 2);
  EXPECT_EQ(root.ToString(), R"({"a": {"b": {"c": 2}}, "list": [[1]]})");
  DataArray(root["list"][0]).Add("new");
  EXPECT_EQ(root.ToString(), R"({"a": {"b": {"c": 2}}, "list": [[1, "new"]]})");
  // Changes of other trees do not matter.
  const auto other = DataElement::Parse("{ }");
  DataObject().Set("x", 1);
  EXPECT_EQ(other.ToString(), "{ }");
}

TEST(DataElementTest, ListsTheItemsOfAnArray) {
  std::string all;
  for (const DataElement& item : DataElement::Parse(R"({"list": [1, "x", [2]]})")["list"].GetItems())
    all += item.ToString() + ";";
  EXPECT_EQ(all, "1;x;[2];");
  EXPECT_TRUE(DataElement::Null().GetItems().empty());
}

TEST(DataElementTest, MergesTheTopLevelOnly) {
  auto root = DataElement::Parse(R"({"a": 1, "b": {"x": 1}})");
  root.Merge(DataElement::Parse(R"({"a": 2, "b": {"y": 2}, "c": 3})"));
  EXPECT_EQ(root.ToString(), R"({"a": 1, "b": {"x": 1}, "c": 3})");
  root.Merge(DataElement::Parse("[1]"));
  root["a"].Merge(root);
  auto list = DataElement::Parse("[ 1 ]");
  list.Merge(root);
  EXPECT_EQ(root.Count(), 3u);
  EXPECT_EQ(list.ToString(), "[ 1 ]");
}

TEST(DataElementTest, ChangesObjectsAndArrays) {
  DataObject object{{"a", 1}, {"b", 2}, {"c", 3}};
  EXPECT_THROW(object.Add("a", 4), std::invalid_argument);
  EXPECT_TRUE(object.Remove("a"));
  EXPECT_FALSE(object.Remove("a"));
  object.Set("c", "new");
  object.Add("d", 4);
  EXPECT_EQ(object.ToString(), R"({"d": 4, "b": 2, "c": "new"})") << "a new key takes the place freed last";
  EXPECT_THAT(object.Keys(), ElementsAre("d", "b", "c"));
  EXPECT_EQ(DataElement::ToDataElement(object.Values()).ToString(), R"([4, 2, "new"])");

  const DataPair own("e", 5), other("e", 5);
  object.Add(own);
  EXPECT_TRUE(object.Contains(own));
  EXPECT_FALSE(object.Contains(other) || object.Remove(other)) << "another five";
  std::vector<DataPair> members(5);
  EXPECT_THROW(object.CopyTo(members, 2), std::out_of_range);
  object.CopyTo(members, 1);
  EXPECT_EQ(members[0].first + members[1].first + members[4].first, "de");
  EXPECT_TRUE(object.Remove(own));
  EXPECT_FALSE(object.ContainsKey("e"));

  const DataElement item = 5;
  DataArray array{1, item};
  array.Add(DataElement());
  array.Insert(0, DataElement());
  EXPECT_EQ(array.ToString(), "[null, 1, 5]");
  EXPECT_EQ(array.IndexOf(item), 2);
  EXPECT_EQ(array.IndexOf(5), -1) << "another five";
  EXPECT_EQ(array.IndexOf(DataArray()), -1);
  EXPECT_TRUE(array.Remove(item));
  array.RemoveAt(0);
  EXPECT_EQ(array.ToString(), "[1]");
  DataArray parsed(DataElement::Parse("[ 1 ]"));
  EXPECT_FALSE(parsed.Remove(item));
  EXPECT_EQ(parsed.ToString(), "[1]") << "the text that was read is dropped all the same";
  EXPECT_THROW(array.RemoveAt(1), std::out_of_range);
}

TEST(ObservableDataTest, TellsItsWatchers) {
  struct Watcher : Object {
    void See(const DataElement&, CollectionAction, const std::vector<DataElement>& oldItems,
             const std::vector<DataElement>& newItems) {
      seen.push_back(Format("{0} to {1}", oldItems[0].ToString(), newItems[0].ToString()));
    }
    std::vector<std::string> seen;
  } strong, weak;
  ObservableDataArray array;
  const ObservableDataArray::Handler handler(&strong, &Watcher::See);
  array.Subscribe(handler);
  array.Subscribe(handler);
  {
    Retainer retainer;
    array.Subscribe(retainer, {&weak, &Watcher::See});
    array.InvokeHandlers(CollectionAction::Replace, {"new"}, {"old"});
  }
  array.InvokeHandlers(CollectionAction::Replace, {"newer"}, {"new"});
  EXPECT_THAT(strong.seen, ElementsAre("old to new", "new to newer"));
  EXPECT_THAT(weak.seen, ElementsAre("old to new"));
  array.UnSubscribe(&strong);
  array.InvokeHandlers(CollectionAction::Replace, {"x"}, {"y"});
  EXPECT_EQ(strong.seen.size(), 2u);
}

}  // namespace
}  // namespace Orvane
