// trim OUTPUT COLLECTION FACE...: copies a collection of fonts without what only a typesetter needs, and
// without the faces that nobody asks for. The others keep their numbers.
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace {

using Bytes = std::vector<unsigned char>;

std::uint32_t Read(const Bytes& bytes, std::size_t at, int size = 4) {
  if (at + static_cast<std::size_t>(size) > bytes.size()) {
    std::fprintf(stderr, "trim: the collection ends too early\n");
    std::exit(1);
  }
  std::uint32_t value = 0;
  for (int i = 0; i < size; ++i) value = value << 8 | bytes[at + static_cast<std::size_t>(i)];
  return value;
}

void Put(Bytes& bytes, std::uint32_t value, int size = 4) {
  for (int i = size - 1; i >= 0; --i) bytes.push_back(static_cast<unsigned char>(value >> (8 * i)));
}

struct Table {
  std::uint32_t tag, sum, from, length;
};

// Tables for upright writing and for exchanging letters by rules.
bool IsNeeded(std::uint32_t tag) {
  static const std::set<std::string> kOthers = {"GSUB", "GPOS", "GDEF", "BASE", "VORG", "vhea", "vmtx"};
  std::string name;
  for (int shift = 24; shift >= 0; shift -= 8) name += static_cast<char>(tag >> shift);
  return !kOthers.contains(name);
}

std::vector<Table> ReadFace(const Bytes& file, std::uint32_t at) {
  std::vector<Table> tables;
  const std::uint32_t count = Read(file, at + 4, 2);
  for (std::uint32_t i = 0; i < count; ++i) {
    const std::size_t row = at + 12 + 16 * i;
    const Table table = {Read(file, row), Read(file, row + 4), Read(file, row + 8), Read(file, row + 12)};
    if (IsNeeded(table.tag)) tables.push_back(table);
  }
  return tables;
}

Bytes Trim(const Bytes& file, const std::set<std::uint32_t>& wanted) {
  const std::uint32_t faces = Read(file, 8);
  std::map<std::uint32_t, std::vector<Table>> kept;
  std::map<std::uint32_t, std::uint32_t> starts;
  std::uint32_t end = 12 + 4 * faces;
  for (const std::uint32_t face : wanted) {
    kept[face] = ReadFace(file, Read(file, 12 + 4 * face));
    starts[face] = end;
    end += 12 + 16 * static_cast<std::uint32_t>(kept[face].size());
  }
  // Most tables belong to several faces.
  std::map<std::uint32_t, std::uint32_t> places;
  Bytes content;
  for (const auto& [face, tables] : kept) {
    for (const Table& table : tables) {
      if (places.contains(table.from)) continue;
      Read(file, table.from + table.length, 0);
      places[table.from] = end + static_cast<std::uint32_t>(content.size());
      content.insert(content.end(), file.begin() + table.from, file.begin() + table.from + table.length);
      while (content.size() % 4 != 0) content.push_back(0);
    }
  }
  Bytes result(file.begin(), file.begin() + 4);
  Put(result, 0x00010000), Put(result, faces);
  for (std::uint32_t face = 0; face < faces; ++face)
    Put(result, starts.contains(face) ? starts[face] : starts.begin()->second);
  for (const auto& [face, tables] : kept) {
    const std::uint32_t at = Read(file, 12 + 4 * face), count = static_cast<std::uint32_t>(tables.size());
    std::uint32_t power = 0;
    while (2u << power <= count) ++power;
    Put(result, Read(file, at)), Put(result, count, 2), Put(result, 16u << power, 2), Put(result, power, 2);
    Put(result, 16 * count - (16u << power), 2);
    for (const Table& table : tables)
      Put(result, table.tag), Put(result, table.sum), Put(result, places[table.from]),
          Put(result, table.length);
  }
  result.insert(result.end(), content.begin(), content.end());
  return result;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 4) {
    std::fprintf(stderr, "usage: trim OUTPUT COLLECTION FACE...\n");
    return 2;
  }
  std::ifstream in(arguments[2], std::ios::binary);
  const Bytes file{std::istreambuf_iterator<char>(in), {}};
  std::set<std::uint32_t> wanted;
  for (int i = 3; i < count; ++i) wanted.insert(static_cast<std::uint32_t>(std::atoi(arguments[i])));
  const Bytes trimmed = Trim(file, wanted);
  std::filesystem::create_directories(std::filesystem::path(arguments[1]).parent_path());
  std::ofstream out(arguments[1], std::ios::binary);
  out.write(reinterpret_cast<const char*>(trimmed.data()), static_cast<std::streamsize>(trimmed.size()));
  return out.flush() ? 0 : 1;
}
