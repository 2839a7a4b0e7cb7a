// After a wrong tap: once more from the start, on from here after a video, or out.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "game/activities/dance-studio/TryAgainLockableState.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

class GameDanceStudioTryAgainPopup : public MivoGenericPopupBase {
 public:
  static constexpr char Key[] = "TryAgain";

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  void OnTempUnlocked();

  Inject<GameDanceStudioData> studioData_{this};
  Ref<TryAgainLockableState> lockState_;
  Ref<Label> title_;
  std::vector<Ref<SceneObject>> stars_;  // kept by who dances on from here
};

}  // namespace Game
