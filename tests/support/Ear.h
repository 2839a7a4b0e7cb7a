// Hears what a player hears, from here to Stop or its end, and says how pleasant it was.
//
//   Ear ear;
//   ... play ...
//   ear.ExpectPleasant();
//
// Link "test-program".
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

class Ear {
 public:
  Ear();
  ~Ear();
  Ear(const Ear&) = delete;
  Ear& operator=(const Ear&) = delete;

  void Stop();

  // It is about as loud everywhere, nothing is cut off, no silence lasts longer than half a second, and no
  // song plays over another one.
  void ExpectPleasant() const;

 private:
  class Drum;
  // A tenth of a second.
  struct Moment {
    std::string scene;
    double energy = 0;  // as ears weigh it
    float peak = 0;
    std::ptrdiff_t songs = 0;
  };
  struct Filter {
    std::array<double, 3> in;
    std::array<double, 2> out;
    std::array<std::array<double, 4>, 2> memory{};  // for left and right
    double Pass(double sample, std::size_t side);
  };

  void Hear(double seconds);

  Ref<SceneObject> object_;
  std::vector<Moment> moments_;
  std::vector<float> samples_;
  double due_ = 0;         // samples that the last frame left over
  std::size_t heard_ = 0;  // so far
  Filter shelf_, highPass_;
};

}  // namespace engine
