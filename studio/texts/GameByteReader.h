// Reads texts line by line: tables with commas, and lists of "key = value".
//
// Cells of a table may stand in quotes, with commas, line breaks and doubled quotes in them. In both kinds a
// backslash followed by n is a line break, and blank lines do not count.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Resources.h"
#include "studio/Studio.h"

namespace Tamsel {

class GameByteReader {
 public:
  explicit GameByteReader(std::string text) : text_(std::move(text)) {}
  // None reads as empty.
  explicit GameByteReader(const std::shared_ptr<TextAsset>& asset)
      : GameByteReader(asset ? asset->Text() : "") {}

  bool CanRead() const { return offset_ < text_.size(); }
  // None at the end. Either line-break character ends a line, so without skipping, "\r\n" makes an empty one.
  std::optional<std::string> ReadLine(bool skipEmptyLines = true);
  // All entries from here on. Lines that begin with "//" are comments; the last one of several with the same
  // key counts.
  std::unordered_map<std::string, std::string> ReadDictionary();
  // The cells of the next row; none at the end. A quote that is never closed ends with its line, after an
  // error.
  std::optional<std::vector<std::string>> ReadCSV();

 private:
  std::string text_;
  std::size_t offset_ = 0;
};

}  // namespace Tamsel
