// Opens the publisher's privacy settings. It stands in the place of the two plain buttons for policy and
// terms wherever the player has been asked for a consent, which can be changed there.
#pragma once

#include "game/Game.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

class PrivacySettingsButton : public MivoUINormalButton {
 public:
  void ChangeBtnState(bool isShown);

  void OnClick() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  // The publishing side may not have known yet when the button started.
  void OnHalvoReady();

  Ref<SceneObject> originPrivacyPolicy_, originTermsofUes_;  // the plain ones
};

}  // namespace Game
