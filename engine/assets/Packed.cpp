#include "engine/assets/Packed.h"

#include <zstd.h>

#include "engine/core/Files.h"
#include "engine/core/Log.h"

namespace engine {

std::vector<std::byte> ReadPacked(const std::filesystem::path& file) {
  std::vector<std::byte> stored = Files::Read(file).value_or(std::vector<std::byte>());
  if (stored.empty() || file.extension() != kPackedEnding) return stored;
  constexpr unsigned long long kMost = 256 << 20;
  const unsigned long long size = ZSTD_getFrameContentSize(stored.data(), stored.size());
  std::vector<std::byte> bytes(size <= kMost ? size : 0);
  if (!bytes.empty() && ZSTD_decompress(bytes.data(), bytes.size(), stored.data(), stored.size()) == size)
    return bytes;
  Log::Error(file.string() + " is damaged");
  return {};
}

}  // namespace engine
