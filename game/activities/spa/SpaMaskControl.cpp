#include "game/activities/spa/SpaMaskControl.h"

#include "engine/core/Members.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "game/activities/spa/SpaCharacterControl.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void SpaMaskControl::Members(MemberList& list) {
  GameView::Members(list);
  list("cucumberParent", cucumberParent_);
  list("maskParent", maskParent_);
  list("tray", trayTemplate_);
}

void SpaMaskControl::OnStarted() {
  GameView::OnStarted();
  plantControl_ = Host().FindAbove<SpaPlantControl>();
  cucumbers_ = Host().FindAll<SpaPasteButton>(Scope::All);
  for (const auto& slice : cucumbers_) {
    slice->onPasteFinished = {this, &SpaMaskControl::OnPasted};
    slice->onRemoveFinished = {this, &SpaMaskControl::OnRemoved};
  }
}

void SpaMaskControl::OnPasted(Ref<SpaPasteButton>) {
  AddCucumber();
  CheckFaceFinished();
}

void SpaMaskControl::CheckFaceFinished() {
  const bool isCovered = SpaData::Instance().IsCleaserFinished(gameGlobalData_->CurRoleIsGirl());
  if (isFinished_ || !isCovered || !IsCucumberAddFinished()) return;
  isFinished_ = true;
  plantControl_->Hide();
  tray_ = MivoLoad::Instantiate<SpaTrayView>(trayTemplate_, plantControl_->Beside(), TransStayOption::Local);
  tray_->Host().SetSiblingIndex(0);
  tray_->Show({this, &SpaMaskControl::OfferSlices});
}

void SpaMaskControl::OfferSlices() {
  for (std::size_t i = 0; i < cucumbers_.size(); ++i) {
    cucumbers_[i]->PrepareRemove(tray_->GetIconPosTrans(static_cast<int>(i)));
  }
}

void SpaMaskControl::OnRemoved(Ref<SpaPasteButton>) {
  RemoveCucumber();
  if (!IsCucumberRemoveFinished()) return;
  ShowNozzel();
  SpaData::Instance().isPasteMask = false;
  SpaData::Instance().canDrag = true;
  SpaData::CharacterControl()->SetEyeOpenEnable(true);
}

void SpaMaskControl::ShowNozzel() {
  if (tray_) {
    const Ref<SceneObject> tray = std::exchange(tray_, nullptr)->Host();
    tray->Get<SpaTrayView>()->Hide([tray] { Destroy(tray); });
  }
  plantControl_->nozzle()->Show();
}

void SpaMaskControl::HideMask() {
  if (!maskParent_) return;
  maskParent_->SetActive(false);
  Vector3 place = maskParent_->Transform().LocalPosition();
  place.x = 0;
  maskParent_->Transform().SetLocalPosition(place);
}

void SpaMaskControl::HideCucumber() {
  if (cucumberParent_) cucumberParent_->SetActive(false);
}

// What lies on the face or on the tray belongs to this panel, too.
void SpaMaskControl::OnDestroyed() {
  GameView::OnDestroyed();
  KvTool::DestroySceneObject(tray_);
  for (auto& slice : cucumbers_) KvTool::DestroySceneObject(slice);
}

}  // namespace Game
