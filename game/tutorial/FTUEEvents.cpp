#include "game/tutorial/FTUEEvents.h"

#include <utility>

#include "engine/scene/Scenes.h"
#include "engine/ui/Layout.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/LiftedOut.h"
#include "game/tutorial/MivoStoryDialogManager.h"
#include "studio/screens/AppServices.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

// None before the game has bound it.
Provided<GameRecordStateModel> Record() {
  return MivoRoot::GetInstance<GameRecordStateModel>();
}

// While it exists, somebody speaks. A scene that ends in the middle takes it along: nobody else would clear
// the screen, which outlives scenes.
class Talk {
 public:
  Talk() { FTUEDoDialogEvent::m_isRunning = true; }
  ~Talk() {
    FTUEDoDialogEvent::m_isRunning = false;
    MivoSignals::MivoCloseAllStoryDialog().Dispatch();
  }
  Talk(const Talk&) = delete;
  Talk& operator=(const Talk&) = delete;
};

// Heard while it exists.
class Voice {
 public:
  Voice(const std::string& name, bool loop) : name_(name) {
    if (!name_.empty()) MivoAudio::PlaySound(name_, loop);
  }
  ~Voice() {
    if (!name_.empty()) MivoAudio::StopSound(name_);
  }
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;

 private:
  std::string name_;
};

}  // namespace

// ---- FTUEDoDialogEvent

Routine FTUEDoDialogEvent::AllSaid() {
  co_await Seconds(0.2f);
  while (m_isRunning) co_await NextFrame();
}

void FTUEDoDialogEvent::InitEvent(const std::vector<std::shared_ptr<MivoStoryDialogDataModel>>& dialogs,
                                  std::string path) {
  dialogQueue_.assign(dialogs.begin(), dialogs.end());
  path_ = std::move(path);
}

std::shared_ptr<MivoStoryDialogDataModel> FTUEDoDialogEvent::PopDialog() {
  if (dialogQueue_.empty()) return nullptr;
  const auto dialog = dialogQueue_.front();
  dialogQueue_.pop_front();
  return dialog;
}

Routine FTUEDoDialogEvent::DoEvent() {
  const Ref<SceneObject> flag = path_.empty() ? nullptr : Scenes::Find(path_);
  {
    const Talk talk;
    while (flag && flag->ActiveInHierarchy()) co_await EndOfFrame();
    const Ref<MivoStoryDialogManager> manager = MivoStoryDialogManager::Instance();
    auto dialog = PopDialog();
    // One mask serves all of them.
    if (dialog) manager->ShowMask(*dialog);
    while (dialog) {
      co_await manager->ShowDialog(dialog);
      dialog = PopDialog();
      co_await EndOfFrame();
    }
  }
  if (flag) flag->SetActive(true);
  DoEndAction();
}

// ---- Hands

Routine FTUEHandRectEvent::DoEvent() {
  if (const auto record = Record()) {
    record->RecordFTUEButtonName = target_.buttonName;
    record->RecordFtueSceneID = target_.sceneID;
  }
  if (GuideHandToButton && !GuideHandToButton.Gone()) {
    const Voice voice(target_.audioName, target_.loop);
    running_ = true;
    if (target_.buttonName == "Profile") MivoRoot::GetInstance<GameGlobalData>()->GuideSwitchCharacter = true;
    // Whoever has tapped there already may be done by the end of this call.
    GuideHandToButton(target_.path, target_.offset, target_.rect, target_.showMask, target_.alpha);
    while (running_ || target_.untilSceneEnds) co_await EndOfFrame();
    HideGuideHandToButton(target_.path);
  }
  DoEndAction();
}

void FTUEHandCircleEvent::InitEvent(std::string path, Vector2 offset, bool showMask) {
  guideHandButtonPath_ = std::move(path);
  offset_ = offset;
  showMask_ = showMask;
}

Routine FTUEHandCircleEvent::DoEvent() {
  if (GuideHandToButton && !GuideHandToButton.Gone()) {
    running_ = true;
    GuideHandToButton(guideHandButtonPath_, offset_, showMask_);
    while (running_) co_await EndOfFrame();
    HideGuideHandToButton(guideHandButtonPath_);
  }
  DoEndAction();
}

// ---- Waits

Routine FTUEShowChallengePanel::DoEvent() {
  m_showChallengePanel();
  {
    const TouchLock lock;
    co_await Seconds(1);
  }
  DoEndAction();
}

Routine FTUEWaitTimeEvent::DoEvent() {
  {
    const TouchLock lock;
    co_await Seconds(delayTime_);
  }
  DoEndAction();
}

// ---- Changes of the scene's interface

void FTUETransformParent::InitEvent(std::string target, std::string parent, float waitSeconds) {
  moveTarget_ = std::move(target);
  parentName_ = std::move(parent);
  waitSeconds_ = waitSeconds;
}

Routine FTUETransformParent::DoEvent() {
  if (waitSeconds_ > 0) {
    co_await Seconds(waitSeconds_);
  } else {
    co_await EndOfFrame();
  }
  const Ref<SceneObject> target = Scenes::Find(moveTarget_), parent = Scenes::Find(parentName_);
  if (target && parent) LiftedOut::Lift(*target, parent);
  co_await EndOfFrame();
  DoEndAction();
}

Routine FTUECloseGirdGroup::DoEvent() {
  const Ref<SceneObject> object = Scenes::Find(gridLayoutName_);
  if (const Ref<Layout> grid = object ? object->Get<Layout>() : nullptr) grid->SetEnabled(false);
  co_await EndOfFrame();
  DoEndAction();
}

// ---- Changes of the game's state

Routine FTUENotificationsEvent::DoEvent() {
  co_await EndOfFrame();
  if (const auto record = Record()) record->SetDoNotification(true);
  DoEndAction();
}

Routine FTUEEnterSceneEvent::DoEvent() {
  co_await EndOfFrame();
  MivoMainController::EnterScene(sceneId_);
  DoEndAction();
}

void FTUEAudioEvent::InitEvent(std::string audioName, float delayTime, bool loop) {
  audioName_ = std::move(audioName);
  delayTime_ = delayTime;
  loop_ = loop;
}

Routine FTUEAudioEvent::DoEvent() {
  co_await Seconds(delayTime_);
  if (!audioName_.empty()) MivoAudio::PlaySound(audioName_, loop_);
  DoEndAction();
}

Routine FTUEMaxStarEvent::DoEvent() {
  co_await EndOfFrame();
  if (const auto record = Record()) record->SetMaxStar(maxStar_);
  DoEndAction();
}

Routine FTUECurStarEvent::DoEvent() {
  co_await EndOfFrame();
  if (const auto record = Record()) record->SetCurrentStar(curStar_);
  DoEndAction();
}

// ---- Popups

void FTUEShowPopupEvent::InitEvent(std::string popupName, IModalMaskType maskType) {
  popUpName_ = std::move(popupName);
  maskType_ = maskType;
}

Routine FTUEShowPopupEvent::DoEvent() {
  if (!checkAction_ || !checkAction_()) {
    showPopupAction_(popUpName_, maskType_, MivoAudioID::None);
    co_await Seconds(0.3f);
  }
  DoEndAction();
}

void FTUEResLoadPopupEvent::InitEvent(std::string popupName, IModalMaskType maskType) {
  popUpName_ = std::move(popupName);
  maskType_ = maskType;
}

Routine FTUEResLoadPopupEvent::DoEvent() {
  showPopupAction_(popUpName_, maskType_);
  co_await Seconds(0.7f);
  DoEndAction();
}

// ---- Ends of a story

Routine FTUEAutoEnterTournameEvent::DoEvent() {
  AutoEnterTournameAction(id_);
  co_await EndOfFrame();
}

Routine FTUEEmptyEvent::DoEvent() {
  co_await EndOfFrame();
}

}  // namespace Game
