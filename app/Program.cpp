#include "app/Program.h"

#include "characters/Characters.h"
#include "data/Data.h"
#include "developer/Developer.h"
#include "engine/assets/Resources.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/motion/Motion.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Ui.h"
#include "engine/view/View.h"
#include "foundation/Foundation.h"
#include "game/activities/Activities.h"
#include "game/common/Common.h"
#include "game/contest/Contest.h"
#include "game/map/Map.h"
#include "game/opening/Opening.h"
#include "game/tutorial/Tutorial.h"
#include "kernel/Kernel.h"
#include "online/Online.h"
#include "publishing/Publishing.h"
#include "scenes-ui/ScenesUi.h"
#include "startup/Contexts.h"
#include "startup/Startup.h"
#include "studio/debug/Debug.h"
#include "studio/modules/Modules.h"
#include "studio/motion/Motion.h"
#include "studio/pictures/Pictures.h"
#include "studio/resources/Resources.h"
#include "studio/screens/Screens.h"
#include "studio/texts/Texts.h"
#include "studio/widgets/Widgets.h"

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
  Orvane::RegisterOnlineTypes();
  Orvane::RegisterStartupTypes();
  Tamsel::RegisterStudioDebugTypes();
  Tamsel::RegisterStudioResourceTypes();
  Tamsel::RegisterStudioModuleTypes();
  Tamsel::RegisterStudioTextTypes();
  Tamsel::RegisterStudioPictureTypes();
  Tamsel::RegisterStudioScreenTypes();
  Tamsel::RegisterStudioMotionTypes();
  Tamsel::RegisterStudioWidgetTypes();
  Orvane::GameContext::AddBindings(&Tamsel::BindStudio);
  Tamsel::RegisterCharacterTypes();
  Game::RegisterCommonTypes();
  Game::RegisterTutorialTypes();
  Game::RegisterActivityTypes();
  Game::RegisterContestTypes();
  Game::RegisterMapTypes();
  Game::RegisterOpeningTypes();
  Orvane::RegisterDeveloperTypes();
  Orvane::MainContext::AddBindings(&Orvane::BindDeveloper);
}
