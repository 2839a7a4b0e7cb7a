#include "game/activities/spa/SpaNosestripControl.h"

#include "engine/core/Members.h"
#include "game/activities/spa/Glide.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void SpaNosestripControl::Members(MemberList& list) {
  Component::Members(list);
  list("guide", guide_);
  list("tray", trayTemplate_);
}

void SpaNosestripControl::OnStarted() {
  plantControl_ = Host().FindAbove<SpaPlantControl>();
  buttons_ = Host().FindAll<SpaNosestripButton>(Scope::All);
  for (const auto& button : buttons_) {
    button->OnDragEnd = {this, &SpaNosestripControl::HidePlant};
    button->OnMoveEnd = {this, &SpaNosestripControl::OnMoveEnd};
  }
  if (guide_) blink_ = Run(Blink());
}

Routine SpaNosestripControl::Blink() {
  for (;;) {
    co_await Seconds(kBlinkTime);
    guide_->SetActive(!guide_->Active());
  }
}

// The patient looks about, and the panel comes in, while it blinks.
void SpaNosestripControl::OnLateFrame() {
  const Ref<SpaCharacterControl>& patient = SpaData::CharacterControl();
  if (guide_ && patient) guide_->Transform().SetPosition(KvTool::GetSceneToUIWorldPos(patient->Nose()));
}

void SpaNosestripControl::StopsGuide() {
  Stop(blink_);
  if (guide_) guide_->SetActive(false);
}

void SpaNosestripControl::HidePlant() {
  plantControl_->Hide();
  StopsGuide();
}

void SpaNosestripControl::OnMoveEnd(Ref<SpaNosestripButton> button, bool inUsing) {
  SpaData::CharacterControl()->EraseTextures(SpaCategory::Nosestrip);
  if (!inUsing) {
    if (tray_) tray_->Hide({button, &SpaNosestripButton::ReportDone});
    return;
  }
  tray_ = MivoLoad::Instantiate<SpaTrayView>(trayTemplate_, plantControl_->Beside(), TransStayOption::Local);
  tray_->Show();
  button->PrepareRemove(tray_->GetIconPosTrans(0));
}

// What lies on the face or on the tray belongs to this panel, too.
void SpaNosestripControl::OnDestroyed() {
  KvTool::DestroySceneObject(tray_);
  for (auto& button : buttons_) KvTool::DestroySceneObject(button);
}

}  // namespace Game
