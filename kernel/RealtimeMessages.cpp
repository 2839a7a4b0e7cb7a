#include "kernel/RealtimeMessages.h"

#include <stdexcept>

namespace Orvane {
namespace {

constexpr std::size_t kNumberSize = 4;

}  // namespace

void BinaryWriter::Write(std::int32_t value) {
  const auto bits = static_cast<std::uint32_t>(value);
  for (std::size_t i = 0; i < kNumberSize; ++i) bytes_.push_back(static_cast<std::byte>(bits >> 8 * i));
}

std::int32_t BinaryReader::ReadInt32() {
  if (data_.size() < kNumberSize) throw std::runtime_error("the message ends too early");
  std::uint32_t bits = 0;
  for (std::size_t i = 0; i < kNumberSize; ++i) bits |= std::to_integer<std::uint32_t>(data_[i]) << 8 * i;
  data_ = data_.subspan(kNumberSize);
  return static_cast<std::int32_t>(bits);
}

std::vector<std::byte> BaseDto::Serialize() const {
  BinaryWriter writer;
  DoSerialize(writer);
  return writer.Bytes();
}

void BaseDto::Desserialize(std::span<const std::byte> data) {
  BinaryReader reader(data);
  DoDesserialize(reader);
}

}  // namespace Orvane
