#include "engine/assets/Packed.h"

#include <meshoptimizer.h>
#include <zstd.h>

#include <array>
#include <cstdint>
#include <cstring>

#include "engine/core/Files.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

std::vector<std::byte> Unpack(const std::vector<std::byte>& stored) {
  constexpr unsigned long long kMost = 256 << 20;
  const unsigned long long size = ZSTD_getFrameContentSize(stored.data(), stored.size());
  std::vector<std::byte> bytes(size <= kMost ? size : 0);
  if (bytes.empty() || ZSTD_decompress(bytes.data(), bytes.size(), stored.data(), stored.size()) != size)
    return {};
  return bytes;
}

// A model tells its own length. Behind it stand lists of triangles that are cleared inside: for each its
// place, how many corners it has, its packed length, and the list.
bool RestoreTriangles(std::vector<std::byte>& model) {
  constexpr std::size_t kHead = 12, kLengthAt = 8;
  if (model.size() < kHead || std::memcmp(model.data(), "glTF", 4) != 0) return true;
  std::uint32_t length = 0;
  std::memcpy(&length, &model[kLengthAt], sizeof length);
  for (std::size_t at = length; at < model.size();) {
    std::array<std::uint32_t, 3> head;
    if (at + sizeof head > model.size()) return false;
    std::memcpy(head.data(), &model[at], sizeof head);
    const auto [place, corners, size] = head;
    at += sizeof head;
    if (place % 4 != 0 || place + 2 * std::uint64_t{corners} > length || size > model.size() - at ||
        meshopt_decodeIndexBuffer(&model[place], corners, 2,
                                  reinterpret_cast<const unsigned char*>(&model[at]), size) != 0)
      return false;
    at += size;
  }
  if (length < model.size()) model.resize(length);
  return true;
}

}  // namespace

std::vector<std::byte> ReadPacked(const std::filesystem::path& file) {
  std::vector<std::byte> stored = Files::Read(file).value_or(std::vector<std::byte>());
  if (stored.empty() || file.extension() != kPackedEnding) return stored;
  std::vector<std::byte> bytes = Unpack(stored);
  if (!bytes.empty() && RestoreTriangles(bytes)) return bytes;
  Log::Error(file.string() + " is damaged");
  return {};
}

}  // namespace engine
