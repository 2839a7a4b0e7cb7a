#include "content/art/common/Picture.h"

#include <png.h>

#include <cstdio>
#include <cstdlib>

#include "content/art/common/Files.h"

namespace art {

std::vector<std::byte> EncodePng(const Picture& picture) {
  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(picture.width);
  image.height = static_cast<png_uint_32>(picture.height);
  image.format = PNG_FORMAT_RGBA;
  std::vector<std::byte> bytes(PNG_IMAGE_PNG_SIZE_MAX(image));
  png_alloc_size_t size = bytes.size();
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, picture.pixels.data(), 0, nullptr)) {
    std::fprintf(stderr, "cannot encode a picture: %s\n", image.message);
    std::exit(1);
  }
  bytes.resize(size);
  return bytes;
}

void WritePng(const std::filesystem::path& path, const Picture& picture) {
  WriteFile(path, EncodePng(picture));
}

}  // namespace art
