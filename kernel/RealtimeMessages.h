// What players of a match at the same time tell each other, as raw bytes. A message says neither its kind nor
// its length: the receiver knows what it waits for.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "foundation/Foundation.h"

namespace Orvane {

class BinaryWriter {
 public:
  // In 4 bytes, the lowest first.
  void Write(std::int32_t value);
  const std::vector<std::byte>& Bytes() const { return bytes_; }

 private:
  std::vector<std::byte> bytes_;
};

class BinaryReader {
 public:
  explicit BinaryReader(std::span<const std::byte> data) : data_(data) {}
  // Throws a std::runtime_error when the data ends before that.
  std::int32_t ReadInt32();

 private:
  std::span<const std::byte> data_;
};

class BaseDto {
 public:
  virtual ~BaseDto() = default;
  std::vector<std::byte> Serialize() const;
  // Bytes behind the message do not count. Data that is too short throws and changes nothing.
  void Desserialize(std::span<const std::byte> data);

 protected:
  virtual void DoSerialize(BinaryWriter& /*writer*/) const {}
  virtual void DoDesserialize(BinaryReader& /*reader*/) {}
};

class PingDto : public BaseDto {};

// The player is ready to start the level.
class ReadyDto : public BaseDto {
 public:
  std::int32_t level = 0;

 protected:
  void DoSerialize(BinaryWriter& writer) const override { writer.Write(level); }
  void DoDesserialize(BinaryReader& reader) override { level = reader.ReadInt32(); }
};

class GameOverDto : public BaseDto {
 public:
  std::int32_t score = 0;

 protected:
  void DoSerialize(BinaryWriter& writer) const override { writer.Write(score); }
  void DoDesserialize(BinaryReader& reader) override { score = reader.ReadInt32(); }
};

// With the same seed all players draw the same random numbers.
class SyncRealtimeDto : public BaseDto {
 public:
  std::int32_t randomSeed = 0;

 protected:
  void DoSerialize(BinaryWriter& writer) const override { writer.Write(randomSeed); }
  void DoDesserialize(BinaryReader& reader) override { randomSeed = reader.ReadInt32(); }
};

}  // namespace Orvane
