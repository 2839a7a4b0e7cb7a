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
  Types::AddAll<MivoSceneObjectFollow, MivoSkinnedMeshEffect, MivoTransformRotate, MivoTweenAlpha,
                MivoTweenAnchoredPosition, MivoTweenColor, MivoTweenPosition, MivoTweenRotate, MivoTweenScale,
                MivoTweenShowOrHide, UIAutoActive, UIAutoRotate, UIAutoTransform>();
  Types::Add<KvRotate>("KvRotate");
  Types::Add<TweenAlpha>("TweenAlpha");
  Types::Add<TweenPosition>("TweenPosition");
  Types::Add<TweenScale>("TweenScale");
}

}  // namespace Tamsel
