#include "scenes-ui/GameUIAlertViewContentAdjuster.h"
#include "studio/GameAssetPreInitSample.h"
#include "studio/Mirror.h"
#include "studio/MivoLocalizeView.h"
#include "studio/MivoPluginManager.h"
#include "studio/MivoRenderQueueSetter.h"
#include "studio/MivoSceneObjectFollow.h"
#include "studio/MivoSkinnedMeshEffect.h"
#include "studio/ResourceManager.h"
#include "studio/SimpleAlertView.h"
#include "studio/Studio.h"

namespace Tamsel {

void RegisterStudioValueTypes() {
  Types::Add<Game::GameAssetPreInitSample, IApplicationPreInit>("Game.GameAssetPreInitSample");
  Types::Add<GameLogoUILocalize>("Tamsel.GameLogoUILocalize");
  Types::Add<GameUIAlertViewContentAdjuster>("Orvane.GameUIAlertViewContentAdjuster");
  Types::Add<GameUILocalizeView>("Tamsel.GameUILocalizeView");
  Types::Add<Mirror>("Tamsel.Mirror");
  Types::Add<MirrorSurface, ModelRenderer>("Tamsel.MirrorSurface");
  Types::Add<MivoLocalizationModule>("Tamsel.MivoLocalizationModule");
  Types::Add<MivoLocalizeView>("Tamsel.MivoLocalizeView");
  Types::Add<MivoPluginManager>("Tamsel.MivoPluginManager");
  Types::Add<MivoRenderQueueSetter>("Tamsel.MivoRenderQueueSetter");
  Types::Add<MivoSceneObjectFollow>("Tamsel.MivoSceneObjectFollow");
  Types::Add<MivoSkinnedMeshEffect>("Tamsel.MivoSkinnedMeshEffect");
  Types::Add<ResourceAsyncHelper>("Tamsel.ResourceAsyncHelper");
  Types::Add<SimpleAlertView>("Tamsel.SimpleAlertView");
}

}  // namespace Tamsel
