#include "studio/BackButtonListenHelper.h"
#include "studio/KvTweens.h"
#include "studio/MivoFingerGestureController.h"
#include "studio/MivoHudFPS.h"
#include "studio/MivoLockableStateControl.h"
#include "studio/MivoPageButtons.h"
#include "studio/MivoScoundButton.h"
#include "studio/MivoScrollControl.h"
#include "studio/MivoScrollDragButton.h"
#include "studio/MivoStartButton.h"
#include "studio/MivoTransformRotate.h"
#include "studio/MivoTweens.h"
#include "studio/MivoTweenShowOrHide.h"
#include "studio/MivoUIAnchor.h"
#include "studio/MivoUIDragButton.h"
#include "studio/MivoUISelectableButton.h"
#include "studio/MivoVCSInfoDisplayer.h"
#include "studio/SafeAreaFitter.h"
#include "studio/UIAutoEffects.h"

namespace Tamsel {

void RegisterStudioWidgetTypes() {
  Types::Add<MivoUINormalButton>("Tamsel.MivoUINormalButton");
  Types::Add<MivoUISelectableButton>("Tamsel.MivoUISelectableButton");
  Types::Add<MivoStartButton>("Tamsel.MivoStartButton");
  Types::Add<MivoScoundButton>("Tamsel.MivoScoundButton");
  Types::Add<MivoPrivacyPolicyButton>("Tamsel.MivoPrivacyPolicyButton");
  Types::Add<MivoTermsOfUseButton>("Tamsel.MivoTermsOfUseButton");
  Types::Add<MivoMoreAppButton>("Tamsel.MivoMoreAppButton");
  Types::Add<MivoResetButton>("Tamsel.MivoResetButton");
  Types::Add<MivoHudFPS>("Tamsel.MivoHudFPS");
  Types::Add<MivoVCSInfoDisplayer>("Tamsel.MivoVCSInfoDisplayer");
  Types::Add<MivoUIDragButton>("Tamsel.MivoUIDragButton");
  Types::Add<MivoScrollDragButton>("Tamsel.MivoScrollDragButton");
  Types::Add<MivoScrollControl>("Tamsel.MivoScrollControl").Requires<ScrollView>();
  Types::Add<MivoLockableStateControl>("Tamsel.MivoLockableStateControl");

  Types::Add<MivoFingerGestureController>("Tamsel.MivoFingerGestureController");
  Types::Add<BackButtonListenHelper>("Tamsel.BackButtonListenHelper");

  Types::Add<MivoTweenAlpha>("Tamsel.MivoTweenAlpha");
  Types::Add<MivoTweenAnchoredPosition>("Tamsel.MivoTweenAnchoredPosition");
  Types::Add<MivoTweenColor>("Tamsel.MivoTweenColor");
  Types::Add<MivoTweenPosition>("Tamsel.MivoTweenPosition");
  Types::Add<MivoTweenRotate>("Tamsel.MivoTweenRotate");
  Types::Add<MivoTweenScale>("Tamsel.MivoTweenScale");
  Types::Add<MivoTweenShowOrHide>("Tamsel.MivoTweenShowOrHide");
  Types::Add<MivoTransformRotate>("Tamsel.MivoTransformRotate");

  Types::Add<SafeAreaFitter>("Tamsel.SafeAreaFitter");
  Types::Add<SafeAreaChildAntiFitter>("Tamsel.SafeAreaChildAntiFitter");
  Types::Add<MivoUIAnchor>("Tamsel.MivoUIAnchor");
  Types::Add<UIAutoTransform>("Tamsel.UIAutoTransform");
  Types::Add<UIAutoRotate>("Tamsel.UIAutoRotate");
  Types::Add<UIAutoActive>("Tamsel.UIAutoActive");

  Types::Add<TweenAlpha>("TweenAlpha");
  Types::Add<TweenPosition>("TweenPosition");
  Types::Add<TweenScale>("TweenScale");
  Types::Add<KvRotate>("KvRotate");
}

}  // namespace Tamsel
