#include "app/Program.h"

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
#include "kernel/Kernel.h"
#include "scenes-ui/ScenesUi.h"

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
  RegisterShellTypes();
}
