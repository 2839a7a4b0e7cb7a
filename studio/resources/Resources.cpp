#include "studio/resources/Resources.h"

#include "studio/resources/ResourceManager.h"

namespace Tamsel {

void RegisterStudioResourceTypes() {
  Types::Add<ResourceAsyncHelper>("Tamsel.ResourceAsyncHelper");
}

}  // namespace Tamsel
