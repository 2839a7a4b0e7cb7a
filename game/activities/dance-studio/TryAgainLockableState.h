// The lock of "Carry on from here?", which a video opens. With nothing done yet it stays closed: going on
// would be beginning anew, which is free.
#pragma once

#include <string>

#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "scenes-ui/GameView.h"
#include "studio/records/IMivoLockableStateControl.h"
#include "studio/screens/MivoAdsControl.h"

namespace Game {

class TryAgainLockableState : public GameView, public IMivoLockableStateControl {
 public:
  // Called when a video was watched.
  Event<> onTempUnlocked;

  bool IsRvReleased() const { return isRvReleased_; }
  // It can be opened now.
  bool HasVideo() const;
  void UpdateState();
  // Asks for the video, if there is one.
  void TryUnlock();

  std::string GetRVKey() const override { return "TryAgain_DanceStudio"; }
  void OnRvReleased() override;

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void Show(bool hasVideo, bool isUsable);

  Inject<UpdateRvStatusSignal> refreshRvSignal_{this};
  Inject<GameDanceStudioData> studioData_{this};

  Ref<SceneObject> getFree_, buttonUnable_, buttonV_;  // the video's label, the grey look, the usual one
  bool isRvReleased_ = false;
};

}  // namespace Game
