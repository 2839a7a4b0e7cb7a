// trim OUTPUT COLLECTION FACE=STANDARD...: copies a collection of fonts without what only a typesetter needs,
// without the faces that nobody asks for, and without the outlines of rare letters. All others keep their
// numbers. Ideographs that a region's own standard does not know look there as they do where they are at
// home.
#include <iconv.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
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
  std::uint32_t tag, from, length;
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
    const Table table = {Read(file, row), Read(file, row + 8), Read(file, row + 12)};
    if (IsNeeded(table.tag)) tables.push_back(table);
  }
  return tables;
}

// Leaves out ideographs beyond the 20,902 of everyday life and names. Korean letters have a font of their
// own.
bool IsUsed(std::uint32_t letter) {
  const auto isWithin = [letter](std::uint32_t first, std::uint32_t last) {
    return letter >= first && letter <= last;
  };
  return !isWithin(0x3400, 0x4DBF) && !isWithin(0x9FA6, 0x9FFF) && !isWithin(0xAC00, 0xFAFF) &&
         letter < 0x20000;
}

// The letters of a face, and their glyphs.
using Letters = std::map<std::uint32_t, std::uint32_t>;

Letters ReadLetters(const Bytes& file, std::uint32_t from) {
  Letters letters;
  const std::uint32_t kinds = Read(file, from + 2, 2);
  for (std::uint32_t i = 0; i < kinds; ++i) {
    const std::size_t kind = from + Read(file, from + 8 + 8 * i);
    if (Read(file, kind, 2) != 12) continue;  // the one that knows all letters
    const std::uint32_t groups = Read(file, kind + 12);
    for (std::size_t group = kind + 16; group < kind + 16 + 12 * std::size_t{groups}; group += 12) {
      const std::uint32_t first = Read(file, group), last = Read(file, group + 4);
      for (std::uint32_t letter = first; letter <= last; ++letter)
        if (IsUsed(letter)) letters[letter] = Read(file, group + 8) + letter - first;
    }
  }
  return letters;
}

// In the one form that knows all letters. Neighbours with neighbouring glyphs make one group.
Bytes WriteLetters(const Letters& letters) {
  Bytes groups;
  std::uint32_t count = 0;
  for (auto first = letters.begin(); first != letters.end(); ++count) {
    auto last = first, next = std::next(first);
    while (next != letters.end() && next->first == last->first + 1 && next->second == last->second + 1)
      last = next++;
    Put(groups, first->first), Put(groups, last->first), Put(groups, first->second);
    first = next;
  }
  Bytes table;
  Put(table, 0, 2), Put(table, 1, 2), Put(table, 3, 2), Put(table, 10, 2), Put(table, 12);
  Put(table, 12, 2), Put(table, 0, 2), Put(table, 16 + 12 * count), Put(table, 0), Put(table, count);
  table.insert(table.end(), groups.begin(), groups.end());
  return table;
}

// Which letters a region uses, as its old character set has them.
class Standard {
 public:
  explicit Standard(const std::string& name) : converter_(iconv_open(name.c_str(), "UTF-32LE")) {
    if (converter_ != reinterpret_cast<iconv_t>(-1)) return;
    std::fprintf(stderr, "trim: there is no standard %s\n", name.c_str());
    std::exit(1);
  }
  ~Standard() { iconv_close(converter_); }
  Standard(const Standard&) = delete;
  Standard& operator=(const Standard&) = delete;

  bool Knows(std::uint32_t letter) const {
    char text[4], result[8];
    for (int i = 0; i < 4; ++i) text[i] = static_cast<char>(letter >> (8 * i));
    char *from = text, *to = result;
    std::size_t length = sizeof text, room = sizeof result;
    return iconv(converter_, &from, &length, &to, &room) == 0;
  }

 private:
  iconv_t converter_;
};

using Faces = std::map<std::uint32_t, Standard>;

// Most ideographs have an outline for each region. Only those are kept that their own region uses.
void ShareOutlines(std::map<std::uint32_t, Letters>& letters, const Faces& faces) {
  const std::map<std::uint32_t, Letters> own = letters;
  for (auto& [face, glyphs] : letters) {
    for (auto& [letter, glyph] : glyphs) {
      const std::uint32_t wanted = letter;
      if (wanted < 0x4E00 || wanted > 0x9FFF || faces.at(face).Knows(wanted)) continue;
      const auto home = std::ranges::find_if(faces, [&](const auto& other) {
        return other.second.Knows(wanted) && own.at(other.first).contains(wanted);
      });
      const Letters& source = own.at(home != faces.end() ? home->first : faces.begin()->first);
      if (source.contains(wanted)) glyph = source.at(wanted);
    }
  }
}

// A list inside the table of outlines: a count, the places of the entries, the entries.
struct List {
  List(const Bytes& bytes, std::size_t at) : bytes(bytes), at(at), count(Read(bytes, at, 2)) {}
  std::size_t Start(std::uint32_t entry) const {
    const int size = static_cast<int>(Read(bytes, at + 2, 1));
    const std::size_t places = at + 3, step = static_cast<std::size_t>(size);
    return places + (count + 1) * step - 1 + Read(bytes, places + entry * step, size);
  }
  std::size_t End() const { return count == 0 ? at + 2 : Start(count); }

  const Bytes& bytes;
  std::size_t at;
  std::uint32_t count;
};

// Where the last number before an entry's key lies; it is written in full, as places are.
std::size_t FindPlace(const Bytes& bytes, std::size_t from, std::size_t to, std::uint32_t key) {
  std::size_t last = from;
  while (from < to) {
    const std::uint32_t first = Read(bytes, from, 1);
    if (first < 28) {
      const std::uint32_t found = first == 12 ? Read(bytes, from, 2) : first;
      if (found == key && bytes[last] == 29) return last + 1;
      from += first == 12 ? 2 : 1;
      continue;
    }
    last = from;
    if (first == 30) {  // a fraction, half a byte for each digit
      while ((Read(bytes, ++from, 1) & 15) != 15) continue;
      ++from;
    } else {
      from += first == 28 ? 3 : first == 29 ? 5 : first < 247 ? 1 : 2;
    }
  }
  std::fprintf(stderr, "trim: the outlines are not laid out as expected\n");
  std::exit(1);
}

// The table of outlines, in which all other glyphs are empty.
Bytes KeepOutlines(Bytes table, const std::set<std::uint32_t>& glyphs) {
  constexpr std::uint32_t kOutlines = 17, kParts = 12 << 8 | 36, kPrivate = 18;
  constexpr unsigned char kEmpty = 14;
  const List names(table, Read(table, 2, 1)), head(table, names.End());
  const std::size_t start = head.Start(0), end = head.End();
  const std::size_t parts = FindPlace(table, start, end, kParts);
  // What lies before the outlines stays where it is, so only what comes behind them has to be found anew.
  std::size_t outlines = start;
  for (std::size_t at = start; at < end; ++at) {
    if (table[at] == 28 && Read(table, at + 3, 1) == kOutlines) outlines = Read(table, at + 1, 2);
    if (table[at] == 29 && Read(table, at + 5, 1) == kOutlines) outlines = Read(table, at + 1);
  }
  const List all(table, outlines);
  Bytes places, kept;
  for (std::uint32_t glyph = 0; glyph < all.count; ++glyph) {
    Put(places, static_cast<std::uint32_t>(kept.size()) + 1);
    if (glyph == 0 || glyphs.contains(glyph)) {
      kept.insert(kept.end(), table.begin() + static_cast<std::ptrdiff_t>(all.Start(glyph)),
                  table.begin() + static_cast<std::ptrdiff_t>(all.Start(glyph + 1)));
    } else {
      kept.push_back(kEmpty);
    }
  }
  Put(places, static_cast<std::uint32_t>(kept.size()) + 1);

  Bytes result(table.begin(), table.begin() + static_cast<std::ptrdiff_t>(outlines));
  Put(result, all.count, 2), Put(result, 4, 1);
  result.insert(result.end(), places.begin(), places.end());
  result.insert(result.end(), kept.begin(), kept.end());
  const auto shift = static_cast<std::uint32_t>(all.End() - result.size());
  result.insert(result.end(), table.begin() + static_cast<std::ptrdiff_t>(all.End()), table.end());
  const auto move = [&](std::size_t place) {
    const std::uint32_t moved = Read(result, place) - shift;
    for (int i = 0; i < 4; ++i)
      result[place + static_cast<std::size_t>(i)] = static_cast<unsigned char>(moved >> (24 - 8 * i));
    return moved;
  };
  const List groups(result, move(parts));
  for (std::uint32_t i = 0; i < groups.count; ++i)
    move(FindPlace(result, groups.Start(i), groups.Start(i + 1), kPrivate));
  return result;
}

std::uint32_t Sum(const Bytes& table) {
  std::uint32_t sum = 0;
  for (std::size_t i = 0; i < table.size(); ++i) sum += std::uint32_t{table[i]} << (24 - 8 * (i % 4));
  return sum;
}

Bytes Trim(const Bytes& file, const Faces& wanted) {
  const std::uint32_t faces = Read(file, 8);
  std::map<std::uint32_t, std::vector<Table>> kept;
  std::map<std::uint32_t, std::uint32_t> starts;
  std::uint32_t end = 12 + 4 * faces;
  for (const auto& [face, standard] : wanted) {
    kept[face] = ReadFace(file, Read(file, 12 + 4 * face));
    starts[face] = end;
    end += 12 + 16 * static_cast<std::uint32_t>(kept[face].size());
  }
  constexpr std::uint32_t kLetters = 0x636D6170, kOutlines = 0x43464620;  // "cmap", "CFF "
  std::map<std::uint32_t, Letters> letters;
  for (const auto& [face, tables] : kept) {
    for (const Table& table : tables)
      if (table.tag == kLetters) letters[face] = ReadLetters(file, table.from);
  }
  ShareOutlines(letters, wanted);
  std::set<std::uint32_t> glyphs;
  for (const auto& [face, all] : letters)
    for (const auto& [letter, glyph] : all) glyphs.insert(glyph);
  // Most tables belong to several faces.
  std::map<std::uint32_t, std::uint32_t> places, lengths, sums;
  Bytes content;
  for (const auto& [face, tables] : kept) {
    for (const Table& table : tables) {
      if (places.contains(table.from)) continue;
      Read(file, table.from + table.length, 0);
      places[table.from] = end + static_cast<std::uint32_t>(content.size());
      Bytes own(file.begin() + table.from, file.begin() + table.from + table.length);
      if (table.tag == kOutlines) own = KeepOutlines(std::move(own), glyphs);
      if (table.tag == kLetters) own = WriteLetters(letters[face]);
      lengths[table.from] = static_cast<std::uint32_t>(own.size()), sums[table.from] = Sum(own);
      content.insert(content.end(), own.begin(), own.end());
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
      Put(result, table.tag), Put(result, sums[table.from]), Put(result, places[table.from]),
          Put(result, lengths[table.from]);
  }
  result.insert(result.end(), content.begin(), content.end());
  return result;
}

int Explain() {
  std::fprintf(stderr, "usage: trim OUTPUT COLLECTION FACE=STANDARD...\n");
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 4) return Explain();
  std::ifstream in(arguments[2], std::ios::binary);
  const Bytes file{std::istreambuf_iterator<char>(in), {}};
  Faces wanted;
  for (int i = 3; i < count; ++i) {
    const char* standard = std::strchr(arguments[i], '=');
    if (!standard) return Explain();
    wanted.try_emplace(static_cast<std::uint32_t>(std::atoi(arguments[i])), standard + 1);
  }
  const Bytes trimmed = Trim(file, wanted);
  std::filesystem::create_directories(std::filesystem::path(arguments[1]).parent_path());
  std::ofstream out(arguments[1], std::ios::binary);
  out.write(reinterpret_cast<const char*>(trimmed.data()), static_cast<std::streamsize>(trimmed.size()));
  return out.flush() ? 0 : 1;
}
