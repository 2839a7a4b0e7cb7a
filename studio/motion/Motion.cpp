#include "studio/motion/Motion.h"

#include "studio/motion/KvTweens.h"
#include "studio/motion/MivoSceneObjectFollow.h"
#include "studio/motion/MivoSkinnedMeshEffect.h"
#include "studio/motion/MivoTransformRotate.h"
#include "studio/motion/MivoTweens.h"
#include "studio/motion/MivoTweenShowOrHide.h"
#include "studio/motion/UIAutoEffects.h"

namespace Tamsel {

void RegisterStudioMotionTypes() {
  Types::Add<KvRotate>("KvRotate");
  Types::Add<MivoSceneObjectFollow>("Tamsel.MivoSceneObjectFollow");
  Types::Add<MivoSkinnedMeshEffect>("Tamsel.MivoSkinnedMeshEffect");
  Types::Add<MivoTransformRotate>("Tamsel.MivoTransformRotate");
  Types::Add<MivoTweenAlpha>("Tamsel.MivoTweenAlpha");
  Types::Add<MivoTweenAnchoredPosition>("Tamsel.MivoTweenAnchoredPosition");
  Types::Add<MivoTweenColor>("Tamsel.MivoTweenColor");
  Types::Add<MivoTweenPosition>("Tamsel.MivoTweenPosition");
  Types::Add<MivoTweenRotate>("Tamsel.MivoTweenRotate");
  Types::Add<MivoTweenScale>("Tamsel.MivoTweenScale");
  Types::Add<MivoTweenShowOrHide>("Tamsel.MivoTweenShowOrHide");
  Types::Add<TweenAlpha>("TweenAlpha");
  Types::Add<TweenPosition>("TweenPosition");
  Types::Add<TweenScale>("TweenScale");
  Types::Add<UIAutoActive>("Tamsel.UIAutoActive");
  Types::Add<UIAutoRotate>("Tamsel.UIAutoRotate");
  Types::Add<UIAutoTransform>("Tamsel.UIAutoTransform");
}

}  // namespace Tamsel
