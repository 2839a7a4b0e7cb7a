// Random numbers. The whole game draws from one generator, so that a test that seeds it sees the same game
// again.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

namespace engine {

class Random {
 public:
  // A sequence of its own: the same seed gives the same numbers everywhere.
  class Generator {
   public:
    explicit Generator(std::uint64_t seed) { SetSeed(seed); }
    void SetSeed(std::uint64_t seed);

    std::uint64_t Bits();
    // From 0 up to but without 1, as a float too.
    double Next() { return static_cast<double>(Bits() >> 40) * 0x1p-24; }
    // From a up to but without b; a when b is not above it.
    int Int(int a, int b);
    // Both ends can come.
    float Float(float a, float b);

   private:
    std::uint64_t state_[4];
  };

  // The shared generator; for the main thread.
  static int Int(int a, int b) { return Shared().Int(a, b); }
  static float Float(float a, float b) { return Shared().Float(a, b); }
  // From 0 up to but without 1.
  static float Next() { return static_cast<float>(Shared().Next()); }
  static void SetSeed(std::uint64_t seed) { Shared().SetSeed(seed); }
  static Generator& Shared();

  // Bytes that nobody can foretell, from the system. Any thread.
  static std::string SystemBytes(std::size_t count);

  // For tests: seeds the shared generator and makes SystemBytes a repeatable sequence too, since some code
  // seeds the shared generator from it. SetSeed alone must not do that: the game calls it, and would then
  // hand out keys that can be foretold.
  static void Simulate(std::uint64_t seed);
};

}  // namespace engine
