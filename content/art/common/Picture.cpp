#include "content/art/common/Picture.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <unordered_map>

#include "content/art/common/Files.h"

namespace art {
namespace {

constexpr std::size_t kFew = 256;

// A colour and how many pixels have it.
struct Share {
  std::array<std::uint8_t, 4> colour;
  std::uint32_t count;
};

// Colours that become one.
struct Group {
  Group(std::size_t from, std::size_t to, const std::vector<Share>& shares) : from(from), to(to) {
    std::uint64_t count = 0;
    for (int i = 0; i < 4; ++i) {
      int low = 255, high = 0;
      for (std::size_t k = from; k < to; ++k) {
        low = std::min<int>(low, shares[k].colour[i]), high = std::max<int>(high, shares[k].colour[i]);
      }
      if (high - low > spread) spread = high - low, axis = i;
    }
    for (std::size_t k = from; k < to; ++k) count += shares[k].count;
    // Large areas get more shades, but no small detail loses its colour.
    weight = static_cast<std::uint64_t>(spread) * spread * (1 + count / 64);
  }

  std::size_t from, to;
  int axis = 0, spread = 0;
  std::uint64_t weight = 0;
};

struct Palette {
  std::vector<Pixel> colours;
  std::vector<std::uint8_t> indices;  // of each pixel
};

std::uint32_t Key(const std::array<std::uint8_t, 4>& colour) {
  std::uint32_t key;
  std::memcpy(&key, colour.data(), 4);
  return key;
}

// Cuts the colours where they lie furthest apart, until there are few enough groups.
Palette Reduce(const Picture& picture) {
  std::unordered_map<std::uint32_t, std::uint32_t> counts;
  std::vector<std::uint32_t> keys;
  keys.reserve(picture.pixels.size());
  for (const Pixel& p : picture.pixels) keys.push_back(Key({p.r, p.g, p.b, p.a}));
  // Neighbours mostly have the same colour, and need no search of their own.
  const auto runs = [&keys](const auto& take) {
    for (std::size_t from = 0, end; from < keys.size(); from = end) {
      for (end = from + 1; end < keys.size() && keys[end] == keys[from];) ++end;
      take(keys[from], end - from);
    }
  };
  runs([&](std::uint32_t key, std::size_t count) { counts[key] += static_cast<std::uint32_t>(count); });
  std::vector<Share> shares;
  for (const auto& [key, count] : counts) {
    shares.push_back({{}, count});
    std::memcpy(shares.back().colour.data(), &key, 4);
  }
  auto before = [](int axis) {
    return [axis](const Share& a, const Share& b) {
      return a.colour[axis] != b.colour[axis] ? a.colour[axis] < b.colour[axis] : a.colour < b.colour;
    };
  };
  std::sort(shares.begin(), shares.end(), before(0));

  std::vector<Group> groups = {Group(0, shares.size(), shares)};
  while (groups.size() < kFew) {
    const auto widest = std::max_element(groups.begin(), groups.end(),
                                         [](const Group& a, const Group& b) { return a.weight < b.weight; });
    if (widest->spread == 0) break;
    const Group group = *widest;
    const auto start = shares.begin() + static_cast<std::ptrdiff_t>(group.from);
    const auto end = shares.begin() + static_cast<std::ptrdiff_t>(group.to);
    std::sort(start, end, before(group.axis));
    const int middle = (start->colour[group.axis] + (end - 1)->colour[group.axis]) / 2;
    const auto cut = std::partition_point(
        start, end, [&](const Share& share) { return share.colour[group.axis] <= middle; });
    const std::size_t at = static_cast<std::size_t>(cut - shares.begin());
    *widest = Group(group.from, at, shares);
    groups.emplace_back(at, group.to, shares);
  }

  Palette palette;
  std::unordered_map<std::uint32_t, std::uint8_t> places;
  for (const Group& group : groups) {
    std::array<std::uint64_t, 4> sums{};
    std::uint64_t count = 0;
    for (std::size_t k = group.from; k < group.to; ++k) {
      for (int i = 0; i < 4; ++i) sums[i] += std::uint64_t{shares[k].colour[i]} * shares[k].count;
      count += shares[k].count;
      places[Key(shares[k].colour)] = static_cast<std::uint8_t>(palette.colours.size());
    }
    auto mean = [&](int i) { return static_cast<std::uint8_t>((sums[i] + count / 2) / count); };
    palette.colours.push_back({mean(0), mean(1), mean(2), mean(3)});
  }
  palette.indices.reserve(keys.size());
  runs([&](std::uint32_t key, std::size_t count) {
    palette.indices.insert(palette.indices.end(), count, places[key]);
  });
  return palette;
}

}  // namespace

Picture ReadPng(const std::filesystem::path& path) {
  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  const bool isOpen = png_image_begin_read_from_file(&image, path.c_str()) != 0;
  image.format = PNG_FORMAT_RGBA;
  Picture picture(static_cast<int>(image.width), static_cast<int>(image.height));
  if (!isOpen || !png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) {
    std::fprintf(stderr, "cannot read %s: %s\n", path.c_str(), image.message);
    std::exit(1);
  }
  return picture;
}

std::vector<std::byte> EncodePng(const Picture& picture, Colours colours) {
  const auto fail = [](png_structp, png_const_charp message) {
    std::fprintf(stderr, "cannot encode a picture: %s\n", message);
    std::exit(1);
  };
  const auto write = [](png_structp png, png_bytep data, std::size_t size) {
    auto& bytes = *static_cast<std::vector<std::byte>*>(png_get_io_ptr(png));
    const auto* first = reinterpret_cast<const std::byte*>(data);
    bytes.insert(bytes.end(), first, first + size);
  };
  std::vector<std::byte> bytes;
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, nullptr);
  png_infop info = png_create_info_struct(png);
  png_set_write_fn(png, &bytes, write, nullptr);
  png_set_compression_level(png, 1);  // the package holds another format
  const auto width = static_cast<std::size_t>(picture.width),
             height = static_cast<std::size_t>(picture.height);
  const auto begin = [&](int depth, int type) {
    png_set_IHDR(png, info, static_cast<png_uint_32>(width), static_cast<png_uint_32>(height), depth, type,
                 PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
  };
  const auto finish = [&](std::uint8_t* pixels, std::size_t size) {
    png_write_info(png, info);
    png_set_packing(png);
    for (std::size_t y = 0; y < height; ++y) png_write_row(png, pixels + y * width * size);
    png_write_end(png, info);
  };
  if (colours == Colours::Few) {
    Palette palette = Reduce(picture);
    const std::size_t count = palette.colours.size();
    std::vector<png_color> shades;
    std::vector<std::uint8_t> alphas;
    for (const Pixel& colour : palette.colours) {
      shades.push_back({colour.r, colour.g, colour.b});
      alphas.push_back(colour.a);
    }
    begin(count > 16 ? 8 : count > 4 ? 4 : count > 2 ? 2 : 1, PNG_COLOR_TYPE_PALETTE);
    png_set_PLTE(png, info, shades.data(), static_cast<int>(count));
    png_set_tRNS(png, info, alphas.data(), static_cast<int>(count), nullptr);
    finish(palette.indices.data(), 1);
  } else {
    const bool isOpaque =
        std::ranges::all_of(picture.pixels, [](const Pixel& pixel) { return pixel.a == 255; });
    std::vector<std::uint8_t> parts;
    for (const Pixel& pixel : picture.pixels) {
      for (const std::uint8_t part : {pixel.r, pixel.g, pixel.b})
        parts.push_back(static_cast<std::uint8_t>(std::min((part + 1) / 2 * 2, 255)));
      if (!isOpaque) parts.push_back(pixel.a);
    }
    begin(8, isOpaque ? PNG_COLOR_TYPE_RGB : PNG_COLOR_TYPE_RGB_ALPHA);
    finish(parts.data(), isOpaque ? 3 : 4);
  }
  png_destroy_write_struct(&png, &info);
  return bytes;
}

void WritePng(const std::filesystem::path& path, const Picture& picture, Colours colours) {
  WriteFile(path, EncodePng(picture, colours));
}

}  // namespace art
