#include "engine/assets/WebRequest.h"
#include "engine/view/Texture.h"

namespace engine {

std::shared_ptr<Texture> WebRequest::Picture() const {
  auto picture = std::make_shared<Texture>();
  return picture->Decode(Bytes()) ? picture : nullptr;
}

}  // namespace engine
