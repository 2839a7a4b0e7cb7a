// Shows a battle on record once more, over the whole screen: the same crews in the same clothes, on the same
// stage, with the same moves, music and effects. It stands far aside from the map, which waits meanwhile. A
// preview shows the beginning of the player's dance in the window of a popup.
//
// Records may come from other devices: whatever is missing or makes no sense in one is left out of the show.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/view/Camera.h"
#include "game/contest/DancePerformance.h"
#include "scenes-ui/BackButtonView.h"
#include "studio/screens/MivoUIButtonSignals.h"

namespace Orvane {
class MusicManager;
class NetworkCheck;
}  // namespace Orvane

namespace Game {

class GameDanceVideoPopup;
class GamePauseButtonView;
class TurnPanelControl;
class VSPanelControl;

class GameRecordManage : public BackButtonView {
 public:
  GameRecordManage();
  ~GameRecordManage() override;

  // A replay begins, and has ended.
  Event<> RecordVideoPlay, RecordVideoFinish;

  bool IsVideoing() const { return record_ != nullptr; }
  bool IsPreview() const { return IsVideoing() && isPreview_; }
  // Of the present replay, as its caller has named it.
  const std::string& ClipName() const { return clipName_; }
  // Nothing happens without a record, and while another one is shown. In a popup it is a preview.
  void ShowVideo(const std::shared_ptr<GameVideoData>& record, const std::string& name = " ",
                 bool isPopup = false);
  // The same from the record's JSON text. One that cannot be read is an error and shows nothing.
  void ShowVideo(const std::string& text, const std::string& name = " ", bool isPopup = false);
  // Ends it, whenever that is, and leaves all as it was before.
  void CleanVideo();

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  bool OnBackButtonPress() override;

 private:
  class Performance;
  using Side = DancePerformance::Side;

  void ShowFullScreen();
  void ShowInPopup(const std::shared_ptr<GameVideoData>& record);
  Routine PlayDance();
  Routine PlayPreview();
  // One dancer a frame: all together they would hold the game up.
  Routine CreateTeam(Side side);
  void CreateStage();

  void PlayMusic();
  void PlayMusicOfOpponent();
  void StopMusic();
  // The player's own, which may only be there with the internet.
  bool CanPlaySong() const;
  bool IsDay() const { return record_->LocationType == EChallengeLocationType::Street; }

  void OnUIButtonClick(Ref<MivoUINormalButton> button);
  void Pause(bool isPause);

  Inject<MusicManager> musicManager_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};

  // ---- From the template
  Ref<SceneObject> recordRoot_, recordUI_;
  Ref<Transform> sceneRoot_, effectRoot_, cameraAnimRoot_;
  Ref<Camera> recordCamera_;
  Ref<GamePauseButtonView> pauseButton_;
  Ref<VSPanelControl> vsPanel_;
  Ref<TurnPanelControl> turnPanel_;
  Ref<SceneObject> curtain_;  // closed until everybody is there

  // ---- While it runs
  std::shared_ptr<GameVideoData> record_;  // a copy, without gaps
  std::unique_ptr<Performance> performance_;
  Ref<TeamControl> myTeam_, opponentTeam_;
  Ref<PlayerPositionControl> places_;
  Ref<SceneObject> stageMusic_;
  Ref<Camera> formerCamera_;  // which rode on the rigs before
  std::string clipName_;
  Ref<GameDanceVideoPopup> popup_;  // of the last preview
  bool isPreview_ = false;
  bool isPaused_ = false;
  bool songWasPlaying_ = false;  // before the pause: one of the player's own
};

}  // namespace Game
