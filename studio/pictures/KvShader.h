// The toolkit's short cuts for how things look, and for a word to the player.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/view/Renderer.h"
#include "foundation/Foundation.h"

// Blended; blended after all else; whole or not at all.
enum class KvShaderType { Transparent_Non, Transparent_Half, Transparent_All };
BOOST_DESCRIBE_ENUM(KvShaderType, Transparent_Non, Transparent_Half, Transparent_All)

struct KvShader {
  static constexpr const char* MainTexture = "_MainTex";

  // Also for all others that share the renderer's material.
  static void Set(const Ref<Renderer>& renderer, KvShaderType type) {
    constexpr const char* kNames[] = {"CUSTOM/Toon/Transparent", "CUSTOM/Toon/Transparent (Queue Deferred)",
                                      "CUSTOM/Toon/Transparent_Cutout"};
    if (renderer && !renderer->Materials().empty() && renderer->Materials().front())
      renderer->Materials().front()->SetShader(kNames[static_cast<std::size_t>(type)]);
  }
};

// Greys a picture; its alpha stays. 255 is its own colour.
struct KvDark {
  static void SetImage(const Ref<Image>& image, float value = 150) {
    if (image) image->SetColour({value / 255, value / 255, value / 255, image->Colour().a});
  }
  static void SetImage(const Ref<SceneObject>& object, float value = 150) {
    if (object) SetImage(object->Get<Image>(), value);
  }
};

struct KvLog {
  static void ShowPopMsg(const std::string& message) { Device::ShowToast(message); }
};
