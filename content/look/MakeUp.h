// Paints a doll's face with the pictures that makeup and care are made of.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Renderer.h"

namespace engine {

// One picture over another of the same size.
inline std::shared_ptr<Texture> Over(const Texture& below, const Texture& above) {
  auto both = std::make_shared<Texture>(below.Width(), below.Height());
  for (int y = 0; y < below.Height(); ++y) {
    for (int x = 0; x < below.Width(); ++x) {
      const Colour under = below.Pixel(x, y), over = above.Pixel(x, y);
      const float alpha = over.a + under.a * (1 - over.a), share = alpha > 0 ? over.a / alpha : 0;
      both->SetPixel(x, y,
                     {under.r + (over.r - under.r) * share, under.g + (over.g - under.g) * share,
                      under.b + (over.b - under.b) * share, alpha});
    }
  }
  return both;
}

// Eyes and brows are exchanged, all else is laid over the skin.
inline void MakeUp(const SceneObject& doll, const std::string& path) {
  const auto texture = Resources::Load<Texture>(path.starts_with('/') ? path.substr(1) : "texture/" + path);
  if (!texture) std::fprintf(stderr, "there is no makeup %s\n", path.c_str());
  const auto part = [&](const char* name) {
    return doll.FindNamed(name)->Get<SkinRenderer>()->OwnMaterial();
  };
  if (path.starts_with("eye/")) {
    part("eyeball")->SetTexture(texture);
  } else if (path.find("brow") != std::string::npos) {
    part("eyebrow")->SetTexture(texture);
  } else {
    const char* layer = path.starts_with("eyeshadow") ? "_LayerTex2" : "_LayerTex1";
    const auto below = part("head")->Texture(layer);
    const bool isFirst = !below || !texture || below->Width() != texture->Width();
    part("head")->SetTexture(layer, isFirst ? texture : Over(*below, *texture));
  }
}

// The same along a line through points of the head's texture, "0.5,0.4;0.6,0.4": only where a finger went.
inline void Rub(const SceneObject& doll, const std::string& path, const std::string& way) {
  constexpr int kSize = 512;
  constexpr float kRadius = 0.055f, kSoft = 0.012f;
  std::vector<Vector2> points;
  for (std::size_t at = 0; at != std::string::npos; at = way.find(';', at)) {
    if (at > 0) ++at;
    Vector2 point;
    if (std::sscanf(way.c_str() + at, "%f,%f", &point.x, &point.y) == 2) points.push_back(point);
  }
  const auto pattern = Resources::Load<Texture>(path);
  const auto head = doll.FindNamed("head")->Get<SkinRenderer>()->OwnMaterial();
  if (!pattern || points.empty()) return;
  Texture clean(kSize, kSize), rubbed(kSize, kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      const Vector2 place = (Vector2(x, y) + 0.5f) / static_cast<float>(kSize);
      float far = glm::distance(place, points.front());
      for (std::size_t i = 1; i < points.size(); ++i) {
        const Vector2 line = points[i] - points[i - 1], arm = place - points[i - 1];
        const float share =
            std::clamp(glm::dot(arm, line) / std::max(glm::dot(line, line), 1e-6f), 0.0f, 1.0f);
        far = std::min(far, glm::length(arm - line * share));
      }
      // Its edge is as uneven as foam.
      far += 0.008f * std::sin(place.x * 90) * std::sin(place.y * 110 + 1);
      Colour colour = pattern->Sample(place.x, place.y);
      colour.a *= std::clamp((kRadius - far) / kSoft, 0.0f, 1.0f);
      rubbed.SetPixel(x, y, colour);
    }
  }
  const auto below = head->Texture("_LayerTex1");
  head->SetTexture("_LayerTex1", Over(below ? *below : clean, rubbed));
}

}  // namespace engine
