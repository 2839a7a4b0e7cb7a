#include "scenes-ui/SettingsViews.h"

#include "data/SettingsStateModel.h"
#include "engine/core/Members.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {

namespace {

// With all that belongs to it.
void ShowIcon(const Ref<Image>& icon, bool isShown) {
  if (!icon) return;
  icon->SetEnabled(isShown);
  for (const auto& part : icon->Host().Children()) part->SetActive(isShown);
}

}  // namespace

// ---- SettingToggleView

void SettingToggleView::Members(MemberList& list) {
  MainView::Members(list);
  list("label", label_);
  list("OnIcon", onIcon_);
  list("OffIcon", offIcon_);
  list.Operation("OnClick", &SettingToggleView::OnClick);
}

void SettingToggleView::Show(const std::string& what, bool isOn) {
  if (label_) label_->SetText(what + (isOn ? " ON" : " OFF"));
  ShowIcon(onIcon_, isOn);
  ShowIcon(offIcon_, !isOn);
}

void SettingToggleView::PlayClick(SoundLayer layer) {
  soundManager_->PlaySound(SoundMapping::Map()->GeneralButtonClick, layer, false);
}

// ---- Its kinds

void LayerToggleButtonView::OnClick() {
  if (soundManager_->IsLayerMuted(layer_)) {
    soundManager_->UnMuteSoundLayer(layer_);
    PlayClick(layer_);
  } else {
    soundManager_->MuteSoundLayer(layer_);
  }
  UpdateLabel();
}

void VibrationToggleButtonView::UpdateLabel() {
  Show("VIBRATE", settingsStateModel_->VibrationOn());
}

void VibrationToggleButtonView::OnClick() {
  PlayClick(SoundLayer::Main);
  settingsStateModel_->ToogleVibration();
  UpdateLabel();
}

// ---- OpenSettingsButtonView

void OpenSettingsButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list.Operation("OnClick", &OpenSettingsButtonView::OnClick);
}

void OpenSettingsButtonView::OnClick() {
  soundManager_->PlaySound(SoundMapping::Map()->GeneralButtonClick, SoundLayer::Main, false);
  openSettingsSignal_->Dispatch();
}

}  // namespace Orvane
