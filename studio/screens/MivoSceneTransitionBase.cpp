#include "studio/screens/MivoSceneTransitionBase.h"

#include "studio/screens/MivoWait.h"

namespace Tamsel {

void MivoSceneTransitionBase::TransitionIn(Callback<> endAction) {
  Run(MivoWait::WaitForYield(TransitionInAsync(), std::move(endAction)));
}

void MivoSceneTransitionBase::TransitionOut(Callback<> endAction) {
  Run(MivoWait::WaitForYield(TransitionOutAsync(), std::move(endAction)));
}

}  // namespace Tamsel
