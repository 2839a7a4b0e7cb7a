// Most pictures begin as the one before them did: with the wall and the furniture of a room. Where no
// graphics chip draws, these are kept, and copied in a hundredth of the time. For the sources of this folder.
//
// Who draws several things tells how each of them looks, and leaves out those that are in place already:
//
//   StillStart start(space, true);
//   …
//   start.Add(look);
//   …
//   for (std::size_t i = start.Place(); i < things.size(); ++i) {
//     …
//     start.Pass(i);
//   }
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct DrawSpace;
class Material;
class Texture;

// A number for all that makes a thing look as it does.
class Fingerprint {
 public:
  template <class Value>
  void Add(const Value& value) {
    AddAll(std::span(&value, 1));
  }
  // Their bytes count: each of them must mean something.
  template <class Value>
  void AddAll(std::span<const Value> values) {
    static_assert(std::is_standard_layout_v<Value>);
    const std::string_view bytes(reinterpret_cast<const char*>(values.data()), values.size_bytes());
    number_ = (number_ ^ std::hash<std::string_view>()(bytes)) * 0x9E3779B97F4A7C15u;
    number_ ^= number_ >> 32;
  }
  // With the texture that takes the place of its own, if there is one.
  void AddMaterial(const Material& material, Texture* mainTexture);

  std::uint64_t Number() const { return number_; }

 private:
  std::uint64_t number_ = 0;
};

class StillStart {
 public:
  // Things are about to be drawn there. With depth, they hide behind each other.
  StillStart(const DrawSpace& space, bool hasDepth);

  // They are the first ones on the screen. Else nothing is kept, and nobody needs to know how they look.
  bool IsFirst() const { return isFirst_; }
  // What every look begins with.
  const Fingerprint& Space() const { return space_; }
  // It has been among them for a while.
  bool IsStill(std::uint64_t look) const;

  // One of them, in the order of drawing.
  void Add(std::uint64_t look);
  // Says how many of them are in place. After the last one was added.
  std::size_t Place();
  // The thing of that number was drawn.
  void Pass(std::size_t index) const;

  // Once a frame: gives back what is kept when nobody has needed it for a while.
  static void Trim();

 private:
  bool isFirst_ = false, hasDepth_;
  Fingerprint space_;
  std::size_t due_ = 0;  // so many of the things are to be kept
};

}  // namespace engine
