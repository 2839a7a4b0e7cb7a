// Picture files in memory: PNG, WebP and JPEG. Rows are turned over on the way, so that the lowest comes
// first. For the sources of this folder.
#pragma once

#include <cstddef>
#include <span>
#include <utility>
#include <vector>

#include "engine/core/Colour.h"

namespace engine {

struct Picture {
  int width = 0, height = 0;
  std::vector<Colour32> pixels;
};

std::size_t CountPixels(int width, int height);
// At least one pixel, and no more than 4096 a side.
bool IsPictureSize(long width, long height);

bool IsPng(std::span<const std::byte> file);
// Of a PNG or WebP picture, from its header alone. 0 when it cannot be read.
std::pair<int, int> PictureSize(std::span<const std::byte> file);
// A PNG or WebP picture. False for a damaged one, of which the rest stays transparent.
bool DecodePicture(std::span<const std::byte> file, Picture& picture);
// A JPEG picture, upright, however the camera was held. False for any other file.
bool DecodePhoto(std::span<const std::byte> file, Picture& picture);
// Empty when it fails.
std::vector<std::byte> EncodePng(const Picture& picture, bool hasAlpha);

}  // namespace engine
