#include "app/Program.h"

#include "characters/Characters.h"
#include "data/Data.h"
#include "engine/assets/Resources.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/motion/Motion.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Ui.h"
#include "engine/view/View.h"
#include "foundation/Foundation.h"
#include "game/shell/Shell.h"
#include "kernel/Contexts.h"
#include "kernel/Kernel.h"
#include "publishing/Publishing.h"
#include "scenes-ui/ScenesUi.h"
#include "studio/Studio.h"

void RegisterAllTypes() {
  RegisterAssetTypes();
  RegisterInputTypes();
  RegisterViewTypes();
  RegisterUiTypes();
  RegisterMotionTypes();
  RegisterSoundTypes();
  RegisterDeviceTypes();
  Orvane::RegisterFoundationTypes();
  Orvane::RegisterScenesUiTypes();
  Orvane::RegisterKernelTypes();
  Orvane::RegisterDataTypes();
  Orvane::RegisterPublishingTypes();
  Tamsel::RegisterStudioTypes();
  Orvane::GameContext::AddBindings(&Tamsel::BindStudio);
  Tamsel::RegisterCharacterTypes();
  RegisterShellTypes();
}
