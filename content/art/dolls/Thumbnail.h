// Pictures of finished models in the light of the game: things to wear, each alone, and heads.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "content/art/common/Glb.h"
#include "content/art/common/Picture.h"

namespace art {

// Where one looks from, in degrees: round the model to its left, and from above.
struct View {
  float turn = 0, rise = 0;
};

inline constexpr int kThumbnail = 224;

// Fits the parts, which share one texture, into a square with a clear ground. What is open shows its inside.
Picture DrawThumbnail(const std::vector<Glb::Part>& parts, const Picture& texture, const View& view);

// One model of several in a picture. `tint` changes the colours of its texture. Clear ones are laid over all
// others, in their order.
struct Layer {
  const std::vector<Glb::Part>* parts;
  const Picture* texture;
  std::function<glm::vec3(const glm::vec3&)> tint{};
  bool isClear = false;
};

// A picture of the place and `across` units around it, along its longer side; what is not covered stays
// clear.
Picture DrawScene(const std::vector<Layer>& layers, const View& view, const glm::vec3& middle, float across,
                  const glm::ivec2& size);

// Models that are made once and shown in several pictures.
class Gallery {
 public:
  struct Exhibit {
    std::vector<Glb::Part> parts;
    Picture texture;
  };
  void Keep(const std::string& name, std::vector<Glb::Part> parts, Picture texture) {
    const std::lock_guard lock(mutex_);
    exhibits_.try_emplace(name, std::move(parts), std::move(texture));
  }
  const Exhibit& At(const std::string& name) const { return exhibits_.at(name); }

 private:
  std::mutex mutex_;
  std::map<std::string, Exhibit> exhibits_;
};

}  // namespace art
