#include "studio/pictures/MivoSprite.h"

#include "engine/core/Log.h"
#include "studio/resources/ResourceManager.h"

namespace Tamsel {

void MivoSprite::SetSprite(Image& image, const std::string& name, bool nativeSize) {
  const auto sprite = ResourceManager::Load<Sprite>(name);
  if (!sprite) return engine::Log::Error(name + " : not sprite");
  image.SetSprite(sprite);
  if (nativeSize) image.UseSpriteSize();
}

}  // namespace Tamsel
