// A picture in memory, and its way into a PNG file.
#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace art {

struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;
};

// Row 0 is the top row. Colours are not multiplied by alpha.
struct Picture {
  Picture(int width, int height)
      : width(width), height(height), pixels(static_cast<std::size_t>(width) * height) {}

  Pixel& At(int x, int y) { return pixels[static_cast<std::size_t>(y) * width + x]; }
  const Pixel& At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }

  int width, height;
  std::vector<Pixel> pixels;
};

// 256 colours take half the place, and nobody sees the difference on cloth, buttons and icons.
enum class Colours { All, Few };

// Ends the program with a message when the file is no picture.
Picture ReadPng(const std::filesystem::path& path);

std::vector<std::byte> EncodePng(const Picture& picture, Colours colours = Colours::All);
void WritePng(const std::filesystem::path& path, const Picture& picture, Colours colours = Colours::All);

}  // namespace art
