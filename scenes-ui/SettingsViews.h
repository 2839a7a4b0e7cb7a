// The buttons of a settings screen. Their own objects call OnClick; each shows how things stand by its label
// and by one of two pictures, all of which may be missing.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "scenes-ui/GameView.h"
#include "scenes-ui/SoundManager.h"

namespace Orvane {

class SettingsStateModel;
struct RequestOpenSettingsSignal;

class SettingToggleView : public MainView {
 public:
  virtual void UpdateLabel() = 0;
  virtual void OnClick() = 0;

  void OnInjected() override { UpdateLabel(); }
  void Members(MemberList& list) override;

 protected:
  void Show(const std::string& what, bool isOn);
  void PlayClick(SoundLayer layer);

  Inject<SoundManager> soundManager_{this};

 private:
  Ref<Label> label_;
  Ref<Image> onIcon_, offIcon_;
};

// Mutes a layer. The click that brings it back is heard on it.
class LayerToggleButtonView : public SettingToggleView {
 public:
  void UpdateLabel() override { Show(name_, !soundManager_->IsLayerMuted(layer_)); }
  void OnClick() override;

 protected:
  LayerToggleButtonView(SoundLayer layer, const char* name) : layer_(layer), name_(name) {}

 private:
  SoundLayer layer_;
  const char* name_;
};

class SoundToggleButtonView : public LayerToggleButtonView {
 public:
  SoundToggleButtonView() : LayerToggleButtonView(SoundLayer::Main, "SOUND") {}
};

class MusicToggleButtonView : public LayerToggleButtonView {
 public:
  MusicToggleButtonView() : LayerToggleButtonView(SoundLayer::Music, "MUSIC") {}
};

class VibrationToggleButtonView : public SettingToggleView {
 public:
  void UpdateLabel() override;
  void OnClick() override;

 private:
  Inject<SettingsStateModel> settingsStateModel_{this};
};

class OpenSettingsButtonView : public MainView {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 private:
  Inject<RequestOpenSettingsSignal> openSettingsSignal_{this};
  Inject<SoundManager> soundManager_{this};
};

}  // namespace Orvane
