// How long the data tree takes to read a long JSON text.
#include "bench/Figure.h"
#include "engine/core/Format.h"
#include "foundation/DataElement.h"

namespace Orvane {
namespace {

// 5 MB like a server's answer: rows with names, numbers, flags and lists.
const std::string& Text() {
  static const std::string text = [] {
    std::string rows = "[";
    for (int i = 0; rows.size() < 5'000'000; ++i) {
      rows +=
          Format(R"({{"id": "item_{0}", "name": "A dress with {0} pearls", "price": {1}, "weight": {2}, )", i,
                 i * 17 % 5000, i * 0.37);
      rows += Format(R"("owned": {0}, "tags": ["summer", "party"], "sizes": [{1}, {2}, {3}], )",
                     i % 3 == 0 ? "true" : "false", i % 7, i % 11, i % 13);
      rows += Format(R"("look": {{"colour": "#FF80{0}", "shine": 0.5}}}},)", 10 + i % 90);
    }
    rows.back() = ']';
    return rows;
  }();
  return text;
}

const Figure json("json", 10, [](benchmark::State& state) {
  DataElement::Parse(Text());  // from here on it has its memory
  for (auto _ : state) benchmark::DoNotOptimize(DataElement::Parse(Text()));
});

}  // namespace
}  // namespace Orvane
