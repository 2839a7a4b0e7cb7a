// The lock of the dance studio's "try again" button, which a video opens.
#pragma once

#include <string>

#include "game/Game.h"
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
  // It stays closed, whatever videos there are.
  void Close();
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

  Ref<SceneObject> getFree_, buttonUnable_, buttonV_;  // the video's label, the grey look, the usual one
  bool isRvReleased_ = false, isClosed_ = false;
};

}  // namespace Game
