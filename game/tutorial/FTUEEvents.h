// All that can happen in a story. Events do not know in which scene they run: what they need of its interface
// stands in static hooks, which a scene fills when it sets itself up. The last one counts.
//
//   FTUEHandRectEvent::GuideHandToButton = {this, &GameMapUI::SetHandOnTheTargetRect};
//   ...
//   FTUEHandRectEvent::EndRunning();       // the player has done what the hand asked for
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "game/tutorial/FTUEStory.h"
#include "kernel/IModalityManager.h"
#include "studio/screens/MivoSceneID.h"
#include "studio/sound/MivoAudioID.h"

namespace Game {

class MivoStoryDialogDataModel;

// Somebody says something, or several do in turn. Cut off with its scene, it takes the talk off the screen.
class FTUEDoDialogEvent final : public FTUEEvent {
 public:
  // Somebody is speaking.
  static inline bool m_isRunning = false;
  // Ends once nobody speaks. A talk that has just been started counts.
  static Routine AllSaid();

  // "path" leads to an object that says by being active that the scene is busy. It is waited for, and made
  // active again afterwards.
  void InitEvent(const std::vector<std::shared_ptr<MivoStoryDialogDataModel>>& dialogs,
                 std::string path = "");
  std::shared_ptr<MivoStoryDialogDataModel> PopDialog();
  Routine DoEvent() override;
  bool IsRunning() const override { return m_isRunning; }

 private:
  std::string path_;
  std::deque<std::shared_ptr<MivoStoryDialogDataModel>> dialogQueue_;
};

// The path of the object to point at; of several, divided by "|", the first that exists. Then how far the
// hand stands off it, the size of the free place, whether the rest of the screen takes no touches, and how
// dark it gets, from 0 to 1.
using DFTUEHandRectGuideAction = Callback<std::string, Vector2, Vector4, bool, float>;
using DFTUEHandCircleGuideAction = Callback<std::string, Vector2, bool>;

// A hand points at a button until EndRunning, or until the scene ends. Where no scene shows hands it is over
// at once.
class FTUEHandRectEvent final : public FTUEEvent {
 public:
  static inline DFTUEHandRectGuideAction GuideHandToButton;
  // Gets the path once the hand is no longer needed.
  static inline Callback<std::string> HideGuideHandToButton;
  static void EndRunning() { running_ = false; }

  struct Target {
    std::string path = "";
    Vector2 offset{0};
    Vector4 rect{0};
    std::string audioName = "";  // heard meanwhile
    float alpha = 0;
    bool loop = false;            // the sound begins anew
    std::string buttonName = "";  // kept in the progress record, with the scene
    MivoSceneID sceneID = MivoSceneID::None;
    bool showMask = true;
    bool untilSceneEnds = false;  // it asks for more than a tap anywhere, which ends nothing then
  };
  void InitEvent(Target target) { target_ = std::move(target); }
  Routine DoEvent() override;
  bool IsRunning() const override { return running_; }

 private:
  static inline bool running_ = false;
  Target target_;
};

class FTUEHandCircleEvent final : public FTUEEvent {
 public:
  static inline DFTUEHandCircleGuideAction GuideHandToButton;
  static inline Callback<std::string> HideGuideHandToButton;
  static void EndRunning() { running_ = false; }

  void InitEvent(std::string path, Vector2 offset, bool showMask);
  Routine DoEvent() override;
  bool IsRunning() const override { return running_; }

 private:
  static inline bool running_ = false;
  std::string guideHandButtonPath_;
  Vector2 offset_{0};
  bool showMask_ = true;
};

// Opens the panel with the tasks of the present challenge.
class FTUEShowChallengePanel final : public FTUEEvent {
 public:
  static inline Callback<> m_showChallengePanel;

  void InitEvent() {}
  Routine DoEvent() override;
};

// Touches do not count meanwhile.
class FTUEWaitTimeEvent final : public FTUEEvent {
 public:
  void InitEvent(float seconds) { delayTime_ = seconds; }
  Routine DoEvent() override;

 private:
  float delayTime_ = 0;
};

// Gives an object another parent, such as one that lies above the mask. Not before the end of the frame: who
// looks for it in this one still finds it at its old path.
class FTUETransformParent final : public FTUEEvent {
 public:
  void InitEvent(std::string target, std::string parent, float waitSeconds = 0);
  Routine DoEvent() override;

 private:
  std::string moveTarget_, parentName_;
  float waitSeconds_ = 0;
};

// Its children stay where they are when one leaves.
class FTUECloseGirdGroup final : public FTUEEvent {
 public:
  void InitEvent(std::string path) { gridLayoutName_ = std::move(path); }
  Routine DoEvent() override;

 private:
  std::string gridLayoutName_;
};

// From now on the game may remind the player of itself.
class FTUENotificationsEvent final : public FTUEEvent {
 public:
  void InitEvent() {}
  Routine DoEvent() override;
};

class FTUEEnterSceneEvent final : public FTUEEvent {
 public:
  void InitEvent(MivoSceneID sceneId) { sceneId_ = sceneId; }
  Routine DoEvent() override;

 private:
  MivoSceneID sceneId_ = MivoSceneID::None;
};

class FTUEAudioEvent final : public FTUEEvent {
 public:
  void InitEvent(std::string audioName, float delayTime, bool loop = false);
  Routine DoEvent() override;

 private:
  std::string audioName_;
  float delayTime_ = 0;
  bool loop_ = false;
};

class FTUEMaxStarEvent final : public FTUEEvent {
 public:
  void InitEvent(int count) { maxStar_ = count; }
  Routine DoEvent() override;

 private:
  int maxStar_ = 0;
};

class FTUECurStarEvent final : public FTUEEvent {
 public:
  void InitEvent(int count) { curStar_ = count; }
  Routine DoEvent() override;

 private:
  int curStar_ = 0;
};

// True: the popup is not to be shown.
using DFTUECheckShowPopup = std::function<bool()>;

class FTUEShowPopupEvent final : public FTUEEvent {
 public:
  using ShowPopup = Callback<std::string, IModalMaskType, MivoAudioID>;

  void InitEvent(std::string popupName, IModalMaskType maskType);
  void SetShowPopupAction(ShowPopup action) { showPopupAction_ = std::move(action); }
  void SetCheckShowPopupAction(DFTUECheckShowPopup action) { checkAction_ = std::move(action); }
  Routine DoEvent() override;

 private:
  std::string popUpName_;
  IModalMaskType maskType_ = IModalMaskType::Masked;
  ShowPopup showPopupAction_;
  DFTUECheckShowPopup checkAction_;
};

class FTUEResLoadPopupEvent final : public FTUEEvent {
 public:
  using ShowPopup = Callback<std::string, IModalMaskType>;

  void InitEvent(std::string popupName, IModalMaskType maskType);
  void SetShowPopupAction(ShowPopup action) { showPopupAction_ = std::move(action); }
  Routine DoEvent() override;

 private:
  std::string popUpName_;
  IModalMaskType maskType_ = IModalMaskType::Masked;
  ShowPopup showPopupAction_;
};

// The story ends with it: it never reports.
class FTUEAutoEnterTournameEvent final : public FTUEEvent {
 public:
  static inline Callback<int> AutoEnterTournameAction;

  void InitEvent(int id) { id_ = id; }
  Routine DoEvent() override;

 private:
  int id_ = 0;
};

// The story ends with it: it never reports.
class FTUEEmptyEvent final : public FTUEEvent {
 public:
  void InitEvent() {}
  Routine DoEvent() override;
};

}  // namespace Game
