// Reads the data tree from JSON text.
#pragma once

#include <string_view>
#include <vector>

#include "engine/core/JsonReader.h"
#include "foundation/DataElement.h"

namespace Orvane {

class JsonTreeParser {
 public:
  // Throws a JsonError when the text does not start with an object or array, or holds a number that fits no
  // type.
  static DataElement Parse(std::string_view text);

 private:
  explicit JsonTreeParser(std::string_view text) : in_(text, JsonReader::kGreatestDepth) {}
  // The value that starts with the present token; absent for null.
  DataElement ReadValue();
  DataElement ReadObject();
  DataElement ReadArray();
  DataElement ReadNumber() const;

  JsonReader in_;
  // Read so far, of all objects and arrays that are still open.
  std::vector<DataPair> members_;
  std::vector<DataElement> items_;
};

}  // namespace Orvane
