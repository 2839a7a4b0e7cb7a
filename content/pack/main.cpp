// pack PACKAGE FOLDER...: puts the folders' files together into the package that the game reads. A file of a
// later folder replaces the one of the same name in an earlier folder: that is how an artist's picture takes
// the place of a generated one, even where that has two pixels for each unit ("star@2.png") and the artist's
// does not. Names that differ only in case would be one resource, so they are an error.
//
// Players download the package, so pictures, models and fonts are made smaller on their way into it:
// "star.png" becomes "star.webp", and "coat.glb" becomes "coat.glb.zst".
#include <meshoptimizer.h>
#include <png.h>
#include <webp/encode.h>
#include <zstd.h>

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "content/art/common/Files.h"

namespace {

namespace fs = std::filesystem;

struct Source {
  std::string name;  // inside the package, as it is spelled
  fs::path file;
  int folder;
};

std::string Lower(std::string text) {
  std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
  return text;
}

std::string Bytes(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// ---- What is made smaller

// Painted cloth, powder and walls, where the eye does not miss what a camera's format leaves out. A wall
// fills the screen; cloth, of which there is most, is seen smaller than it is painted. Half of what a picture
// for a list takes is its soft shadow.
struct SoftPictures {
  const char* start;  // of their names; the first that fits counts
  int quality, opacity = 100;
};
constexpr SoftPictures kSoftPictures[] = {
    {"resources/role/icon/", 82, 78},     {"resources/role/girl/girl_head", 86},
    {"resources/role/girl/girl_eye", 86}, {"resources/role/girl/", 82},
    {"resources/role/boy/boy_head", 86},  {"resources/role/boy/boy_eye", 86},
    {"resources/role/boy/", 82},          {"resources/photo-", 92},
    {"resources/ui/backgrounds/", 92},    {"resources/stage/", 92},
    {"resources/ui/panels/friend-", 92},  {"resources/teamui/nobody-", 92},
    {"resources/texture/eyeshadow/", 90}, {"resources/texture/cheek/", 90},
    {"resources/sprite/eyeshadow/", 92},  {"resources/sprite/cheek/", 92},
};

struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;  // red, green, blue and alpha
};

Picture ReadPng(const fs::path& file) {
  const std::string bytes = Bytes(file);
  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()))
    throw std::runtime_error(image.message);
  image.format = PNG_FORMAT_RGBA;
  Picture picture{static_cast<int>(image.width), static_cast<int>(image.height), {}};
  picture.pixels.resize(PNG_IMAGE_SIZE(image));
  if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr))
    throw std::runtime_error(image.message);
  return picture;
}

std::string EncodeWebp(const Picture& picture, bool isExact, int quality, int opacity = 100) {
  WebPConfig config;
  WebPConfigInit(&config);
  config.lossless = isExact;
  config.quality = static_cast<float>(quality);
  config.alpha_quality = opacity;
  config.alpha_filtering = 0;
  config.method = 4;  // slower ones take half as long again, for a hundredth of the size
  config.exact = 1;   // drawn smaller, a pixel lends its colour to its neighbours even where nobody sees it
  config.use_sharp_yuv = 1;
  WebPPicture source;
  WebPPictureInit(&source);
  source.use_argb = 1;
  source.width = picture.width;
  source.height = picture.height;
  WebPMemoryWriter writer;
  WebPMemoryWriterInit(&writer);
  source.writer = WebPMemoryWrite;
  source.custom_ptr = &writer;
  const bool isDone = WebPPictureImportRGBA(&source, picture.pixels.data(), picture.width * 4) &&
                      WebPEncode(&config, &source);
  std::string bytes(reinterpret_cast<const char*>(writer.mem), writer.size);
  WebPMemoryWriterClear(&writer);
  WebPPictureFree(&source);
  if (!isDone) throw std::runtime_error("cannot be encoded");
  return bytes;
}

std::string EncodeExactly(const Picture& picture) {
  constexpr int kEffort = 75;
  return EncodeWebp(picture, true, kEffort);
}

std::string Encode(const Source& source, const Picture& picture) {
  const auto kind = std::ranges::find_if(
      kSoftPictures, [&](const SoftPictures& soft) { return source.name.starts_with(soft.start); });
  if (kind == std::end(kSoftPictures)) return EncodeExactly(picture);
  std::string soft = EncodeWebp(picture, false, kind->quality, kind->opacity);
  // Few of them take hardly more space when nothing is lost. As PNG files, which lose nothing either, these
  // are small, too.
  constexpr double kMostAsPng = 2.5, kMostExact = 1.05;
  const auto size = static_cast<double>(soft.size());
  if (static_cast<double>(fs::file_size(source.file)) > kMostAsPng * size) return soft;
  std::string exact = EncodeExactly(picture);
  return static_cast<double>(exact.size()) < kMostExact * size ? exact : soft;
}

// ---- What a picture can do without

// Smaller copies of a picture have one pixel for up to eight of its own in a row. Cut by whole eights, they
// stay the same.
constexpr int kGroup = 8;

// In pixels of the whole picture, from its lower left corner: "from" clear ones before the first that is
// kept, and "gap" left out at "cut", where a strip on either side is like them.
struct Side {
  int size, from = 0, cut = 0, gap = 0, kept = size;
  int Place(int i) const { return from + i < cut ? from + i : from + i + gap; }
};

// From what is known of each line across a side: it is clear, and it equals the one before it.
Side TrimSide(const std::vector<bool>& isClear, const std::vector<bool>& isSame) {
  constexpr int kMargin = 2;  // edges fade into clear pixels
  Side side{static_cast<int>(isClear.size())};
  const auto first = std::ranges::find(isClear, false);
  const auto last = std::find(isClear.rbegin(), isClear.rend(), false);
  if (first == isClear.end()) {
    side.kept = std::min(side.size, kGroup);
    return side;
  }
  const int low = static_cast<int>(first - isClear.begin()) - kMargin;
  const int high = static_cast<int>(last.base() - isClear.begin()) + kMargin;
  side.from = side.cut = std::max(low, 0) / kGroup * kGroup;
  const int end = std::min((high + kGroup - 1) / kGroup * kGroup, side.size);
  for (int start = side.from, i = start + 1; i <= end; ++i) {
    if (i < end && isSame[static_cast<std::size_t>(i)]) continue;
    const int cut = ((start + kGroup - 1) / kGroup + 1) * kGroup, gap = (i / kGroup - 1) * kGroup - cut;
    if (gap > side.gap) side.cut = cut, side.gap = gap;
    start = i;
  }
  side.kept = end - side.from - side.gap;
  return side;
}

struct Trim {
  Side across, up;
};

Trim TrimOf(const Picture& picture) {
  const auto width = static_cast<std::size_t>(picture.width),
             height = static_cast<std::size_t>(picture.height);
  std::vector<bool> clearColumns(width, true), sameColumns(width, true), clearRows(height, true),
      sameRows(height, true);
  const auto pixel = [&](std::size_t x, std::size_t y) {
    return &picture.pixels[((height - 1 - y) * width + x) * 4];
  };
  for (std::size_t y = 0; y < height; ++y) {
    for (std::size_t x = 0; x < width; ++x) {
      const std::uint8_t* const at = pixel(x, y);
      if (at[3] != 0) clearColumns[x] = clearRows[y] = false;
      if (x > 0 && !std::equal(at, at + 4, pixel(x - 1, y))) sameColumns[x] = false;
      if (y > 0 && !std::equal(at, at + 4, pixel(x, y - 1))) sameRows[y] = false;
    }
  }
  return {TrimSide(clearColumns, sameColumns), TrimSide(clearRows, sameRows)};
}

Picture Trimmed(const Picture& picture, const Trim& trim) {
  Picture kept{trim.across.kept, trim.up.kept, {}};
  for (int y = kept.height - 1; y >= 0; --y) {
    const int row = picture.height - 1 - trim.up.Place(y);
    for (int x = 0; x < kept.width; ++x) {
      const auto from = picture.pixels.begin() + 4L * (row * picture.width + trim.across.Place(x));
      kept.pixels.insert(kept.pixels.end(), from, from + 4);
    }
  }
  return kept;
}

// A part of its own at the end of the file, which only the game reads.
void AddTrim(std::string& file, const Trim& trim) {
  const auto put = [&file](int number, int bytes) {
    for (int i = 0; i < bytes; ++i) file += static_cast<char>(number >> 8 * i & 255);
  };
  file += "TRIM";
  put(16, 4);
  for (const Side& side : {trim.across, trim.up}) {
    for (const int number : {side.size, side.from, side.cut, side.gap}) put(number, 2);
  }
  std::string head = "RIFF";
  std::swap(file, head);
  put(static_cast<int>(head.size()) - 8, 4);
  file += head.substr(8);
}

std::string PackPicture(const Source& source) {
  constexpr int kWorthwhile = 4;  // what leaves out less than a quarter stays as it is
  const Picture whole = ReadPng(source.file);
  const Trim trim = TrimOf(whole);
  const bool isTrimmed =
      kWorthwhile * trim.across.kept * trim.up.kept <= (kWorthwhile - 1) * whole.width * whole.height;
  std::string packed = Encode(source, isTrimmed ? Trimmed(whole, trim) : whole);
  if (isTrimmed) AddTrim(packed, trim);
  return packed;
}

std::string Compress(const std::string& bytes) {
  constexpr int kLevel = 17;  // the highest, 22, takes half as long again, for half a percent
  std::string packed(ZSTD_compressBound(bytes.size()), '\0');
  const std::size_t size = ZSTD_compress(packed.data(), packed.size(), bytes.data(), bytes.size(), kLevel);
  if (ZSTD_isError(size)) throw std::runtime_error(ZSTD_getErrorName(size));
  packed.resize(size);
  return packed;
}

std::string PackFile(const Source& source) {
  return Compress(Bytes(source.file));
}

// Lists of triangles take less than half the space in a form that knows what they are. They stand behind the
// model, as ReadPacked expects them, and are cleared inside it.
std::string PackModel(const Source& source) {
  std::string model = Bytes(source.file);
  const auto number = [&model](std::size_t at) {
    std::uint32_t value = 0;
    std::memcpy(&value, &model.at(at), sizeof value);
    return value;
  };
  constexpr std::size_t kText = 20, kTextLengthAt = 12, kChunkHead = 8;
  const std::size_t length = number(kTextLengthAt), numbers = kText + length + kChunkHead;
  const auto file = nlohmann::json::parse(std::string_view(model).substr(kText, length));
  constexpr int kSmallNumbers = 5123, kTriangles = 34963;
  std::string lists;
  std::set<int> packed;
  for (const auto& accessor : file.value("accessors", nlohmann::json::array())) {
    const int own = accessor.value("bufferView", 0);
    const auto& view = file["bufferViews"].at(static_cast<std::size_t>(own));
    const std::uint32_t count = accessor["count"], bytes = view["byteLength"];
    if (accessor["componentType"] != kSmallNumbers || view.value("target", 0) != kTriangles ||
        bytes != 2 * count || count % 3 != 0 || !packed.insert(own).second)
      continue;
    const auto place = static_cast<std::uint32_t>(numbers + view.value("byteOffset", 0u));
    std::vector<std::uint16_t> corners(count);
    std::memcpy(corners.data(), &model.at(place), bytes);
    std::fill_n(model.begin() + place, bytes, '\0');
    std::string list(meshopt_encodeIndexBufferBound(count, 1 << 16), '\0');
    list.resize(meshopt_encodeIndexBuffer(reinterpret_cast<unsigned char*>(list.data()), list.size(),
                                          corners.data(), count));
    for (const std::uint32_t value : {place, count, static_cast<std::uint32_t>(list.size())})
      lists.append(reinterpret_cast<const char*>(&value), sizeof value);
    lists += list;
  }
  return Compress(model + lists);
}

struct Kind {
  const char *ending, *packedEnding;
  std::string (*pack)(const Source& source);
};
constexpr Kind kPacked[] = {{".png", ".webp", PackPicture},
                            {".glb", ".glb.zst", PackModel},
                            {".ttf", ".ttf.zst", PackFile},
                            {".otf", ".otf.zst", PackFile}};

const Kind* KindOf(const Source& source) {
  const auto found =
      std::ranges::find_if(kPacked, [&](const Kind& kind) { return source.name.ends_with(kind.ending); });
  return found == std::end(kPacked) ? nullptr : found;
}

std::string PackedName(const Source& source) {
  const Kind* kind = KindOf(source);
  if (!kind) return source.name;
  return source.name.substr(0, source.name.size() - std::string_view(kind->ending).size()) +
         kind->packedEnding;
}

// ---- What has changed

// Beside the package lies a list of what each of its files was made from.
std::string Origin(const Source& source) {
  return source.file.string() + " " +
         std::to_string(fs::last_write_time(source.file).time_since_epoch().count()) + " " +
         std::to_string(fs::file_size(source.file));
}

std::map<std::string, std::string> ReadOrigins(const fs::path& list, const std::string& program) {
  std::map<std::string, std::string> origins;
  std::ifstream in(list);
  std::string name, origin;
  // Another program makes other files.
  if (!std::getline(in, origin) || origin != program) return {};
  while (std::getline(in, name) && std::getline(in, origin)) origins[name] = origin;
  return origins;
}

void Write(const fs::path& target, const Source& source) {
  fs::create_directories(target.parent_path());
  const Kind* kind = KindOf(source);
  if (!kind) {
    fs::copy_file(source.file, target, fs::copy_options::overwrite_existing);
    return;
  }
  const std::string bytes = kind->pack(source);
  std::ofstream out(target, std::ios::binary | std::ios::trunc);
  if (!out.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
    throw std::runtime_error("cannot write " + target.string());
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr, "usage: pack PACKAGE FOLDER...\n");
    return 2;
  }
  std::map<std::string, Source> sources;
  for (int i = 2; i < count; ++i) {
    if (!fs::exists(arguments[i])) continue;
    for (const auto& entry : fs::recursive_directory_iterator(arguments[i])) {
      if (!entry.is_regular_file()) continue;
      Source source{entry.path().lexically_relative(arguments[i]).generic_string(), entry.path(), i};
      const std::string key = Lower(source.name);
      if (key.ends_with(".png")) {
        const auto finer = sources.find(key.substr(0, key.size() - 4) + "@2.png");
        if (finer != sources.end() && finer->second.folder < i) sources.erase(finer);
      }
      Source& known = sources[key];
      if (!known.name.empty() && known.name != source.name) {
        std::fprintf(stderr, "%s and %s differ only in case\n", known.file.c_str(), source.file.c_str());
        return 1;
      }
      known = std::move(source);
    }
  }

  const fs::path package = arguments[1], list = package.string() + ".origins";
  fs::create_directories(package);
  std::map<std::string, const Source*> wanted;
  for (const auto& [key, source] : sources) wanted[PackedName(source)] = &source;
  std::vector<fs::path> outdated;
  for (const auto& entry : fs::recursive_directory_iterator(package)) {
    const std::string name = entry.path().lexically_relative(package).generic_string();
    if (entry.is_regular_file() && !wanted.contains(name)) outdated.push_back(entry.path());
  }
  for (const fs::path& file : outdated) fs::remove(file);

  const std::string program = Origin({"", fs::read_symlink("/proc/self/exe"), 0});
  const auto before = ReadOrigins(list, program);
  std::vector<std::pair<std::string, const Source*>> changed;
  std::string origins = program + "\n";
  for (const auto& [name, source] : wanted) {
    const std::string origin = Origin(*source);
    origins += name + "\n" + origin + "\n";
    const auto known = before.find(name);
    if (known == before.end() || known->second != origin || !fs::exists(package / name))
      changed.emplace_back(name, source);
  }
  // If it does not get to the end, the next run begins anew.
  if (!changed.empty()) fs::remove(list);

  std::atomic<bool> isDone = true;
  art::Parallel(static_cast<int>(changed.size()), [&](int at) {
    const auto& [name, source] = changed[static_cast<std::size_t>(at)];
    try {
      Write(package / name, *source);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s: %s\n", source->file.c_str(), error.what());
      isDone = false;
    }
  });
  if (!isDone) return 1;
  if (!changed.empty() || before.size() != wanted.size()) std::ofstream(list) << origins;
  return 0;
}
