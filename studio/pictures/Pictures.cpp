#include "studio/pictures/Pictures.h"

#include "studio/pictures/Mirror.h"
#include "studio/pictures/MivoRenderQueueSetter.h"

namespace Tamsel {

void RegisterStudioPictureTypes() {
  Types::Add<Mirror>("Tamsel.Mirror");
  Types::Add<MirrorSurface, ModelRenderer>("Tamsel.MirrorSurface");
  Types::Add<MivoRenderQueueSetter>("Tamsel.MivoRenderQueueSetter");
}

}  // namespace Tamsel
