#include "studio/texts/GameByteReader.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace Tamsel {

std::optional<std::string> GameByteReader::ReadLine(bool skipEmptyLines) {
  const auto isControl = [](char c) { return static_cast<unsigned char>(c) < ' '; };
  if (skipEmptyLines) {
    while (CanRead() && isControl(text_[offset_])) ++offset_;
  }
  if (!CanRead()) return std::nullopt;
  const std::size_t end = std::min(text_.find_first_of("\r\n", offset_), text_.size());
  std::string line = text_.substr(offset_, end - offset_);
  offset_ = end + 1;
  return line;
}

std::unordered_map<std::string, std::string> GameByteReader::ReadDictionary() {
  std::unordered_map<std::string, std::string> entries;
  while (const auto line = ReadLine()) {
    if (line->starts_with("//")) continue;
    // Empty parts do not count: "=a==b=c" is "a" and "b=c".
    const std::size_t key = line->find_first_not_of('=');
    const std::size_t sign = line->find('=', key);
    const std::size_t value = line->find_first_not_of('=', sign);
    if (value == std::string::npos) continue;
    entries[std::string(Trim(std::string_view(*line).substr(key, sign - key)))] =
        Replace(Trim(std::string_view(*line).substr(value)), "\\n", "\n");
  }
  return entries;
}

std::optional<std::vector<std::string>> GameByteReader::ReadCSV() {
  std::vector<std::string> row;
  std::string line;
  std::size_t start = 0;  // of the present cell
  bool isQuoted = false;
  std::size_t length = 0, next = 0;  // of the line in which the quote begins, and the place behind it
  while (const auto read = ReadLine(!isQuoted)) {
    line = (isQuoted ? line + "\n" : "") + Replace(*read, "\\n", "\n");
    for (std::size_t i = start; i < line.size(); ++i) {
      if (line[i] == ',' && !isQuoted) {
        row.push_back(line.substr(start, i - start));
        start = i + 1;
      } else if (line[i] == '"' && !isQuoted) {
        start = i + 1;
        isQuoted = true;
        length = line.size();
        next = offset_;
      } else if (line[i] == '"' && i + 1 < line.size() && line[i + 1] == '"') {
        ++i;
      } else if (line[i] == '"') {
        row.push_back(Replace(line.substr(start, i - start), "\"\"", "\""));
        if (i + 1 == line.size()) return row;
        isQuoted = false;
        if (line[i + 1] == ',') start = ++i + 1;
      }
    }
    if (isQuoted) continue;
    if (start < line.size()) row.push_back(line.substr(start));
    return row;
  }
  if (!isQuoted) return std::nullopt;
  // One slip of whoever writes a table must not cost all rows behind it.
  Log::Error("A quote is never closed: " + line.substr(0, length));
  offset_ = next;
  if (start < length) row.push_back(line.substr(start, length - start));
  return row;
}

}  // namespace Tamsel
