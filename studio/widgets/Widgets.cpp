#include "studio/widgets/Widgets.h"

#include "studio/widgets/BackButtonListenHelper.h"
#include "studio/widgets/MivoLockableStateControl.h"
#include "studio/widgets/MivoPageButtons.h"
#include "studio/widgets/MivoResetButton.h"
#include "studio/widgets/MivoScoundButton.h"
#include "studio/widgets/MivoScrollControl.h"
#include "studio/widgets/MivoScrollDragButton.h"
#include "studio/widgets/MivoStartButton.h"
#include "studio/widgets/MivoUIAnchor.h"
#include "studio/widgets/MivoUIDragButton.h"
#include "studio/widgets/MivoUISelectableButton.h"
#include "studio/widgets/SafeAreaFitter.h"
#include "studio/widgets/SimpleAlertView.h"

namespace Tamsel {

void RegisterStudioWidgetTypes() {
  Types::Add<BackButtonListenHelper>("Tamsel.BackButtonListenHelper");
  Types::Add<MivoLockableStateControl>("Tamsel.MivoLockableStateControl");
  Types::Add<MivoMoreAppButton>("Tamsel.MivoMoreAppButton");
  Types::Add<MivoPrivacyPolicyButton>("Tamsel.MivoPrivacyPolicyButton");
  Types::Add<MivoResetButton>("Tamsel.MivoResetButton");
  Types::Add<MivoScoundButton>("Tamsel.MivoScoundButton");
  Types::Add<MivoScrollControl>("Tamsel.MivoScrollControl").Requires<ScrollView>();
  Types::Add<MivoScrollDragButton>("Tamsel.MivoScrollDragButton");
  Types::Add<MivoStartButton>("Tamsel.MivoStartButton");
  Types::Add<MivoTermsOfUseButton>("Tamsel.MivoTermsOfUseButton");
  Types::Add<MivoUIAnchor>("Tamsel.MivoUIAnchor");
  Types::Add<MivoUIDragButton>("Tamsel.MivoUIDragButton");
  Types::Add<MivoUISelectableButton>("Tamsel.MivoUISelectableButton");
  Types::Add<SafeAreaChildAntiFitter>("Tamsel.SafeAreaChildAntiFitter");
  Types::Add<SafeAreaFitter>("Tamsel.SafeAreaFitter");
  Types::Add<SimpleAlertView>("Tamsel.SimpleAlertView");
}

}  // namespace Tamsel
