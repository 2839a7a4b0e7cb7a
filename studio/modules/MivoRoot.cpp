/*
 * Reaches the game context through the running application and remembers it for later calls.
 */
#include "studio/modules/MivoRoot.h"

#include "kernel/GameApplication.h"
#include "kernel/InjectionContexts.h"

namespace Tamsel {

Ref<engine::Context> MivoRoot::Context() {
  static Ref<engine::Context> context;
  if (context) return context;
  const Ref<IGameApplication> application = GameApplication::IfPresent();
  const Ref<IInjectionContexts> contexts =
      application ? application->GetComponent<IInjectionContexts>() : nullptr;
  // Until a context is found nothing is kept, so the next call looks again.
  if (contexts) context = contexts->GameContext();
  return context;
}

}  // namespace Tamsel
