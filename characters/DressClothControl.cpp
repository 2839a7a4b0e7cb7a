#include "characters/DressClothControl.h"

#include "engine/scene/SceneObject.h"
#include "engine/view/LineStrip.h"

namespace Tamsel {

void DressClothControl::ResetDressCloth() {
  const Ref<Cloth> cloth = Host().Get<Cloth>();
  if (!cloth || !Host().ActiveInHierarchy()) return;
  cloth->SetEnabled(false);
  cloth->SetEnabled(true);
}

void DressClothControl::OnActivated() {
  GameView::OnActivated();
  ResetDressCloth();
}

void DressClothControl::AddListeners() {
  GameView::AddListeners();
  Listen(dressClothStateSignal_, &DressClothControl::ResetDressCloth);
}

}  // namespace Tamsel
