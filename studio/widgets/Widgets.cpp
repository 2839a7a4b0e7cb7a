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
  Types::AddAll<BackButtonListenHelper, MivoLockableStateControl, MivoMoreAppButton, MivoPrivacyPolicyButton,
                MivoResetButton, MivoScoundButton>();
  Types::Add<MivoScrollControl>("Tamsel.MivoScrollControl").Requires<ScrollView>();
  Types::AddAll<MivoScrollDragButton, MivoStartButton, MivoTermsOfUseButton, MivoUIAnchor, MivoUIDragButton,
                MivoUISelectableButton, SafeAreaChildAntiFitter, SafeAreaFitter, SimpleAlertView>();
}

}  // namespace Tamsel
