#include "game/tutorial/FTUEEvents.h"

#include <utility>

#include "engine/scene/Scenes.h"
#include "engine/ui/Layout.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/MivoStoryDialogManager.h"
#include "studio/AppServices.h"
#include "studio/MivoAudio.h"
#include "studio/MivoMainController.h"
#include "studio/TouchLock.h"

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

void FTUEDoDialogEvent::InitEvent(const std::vector<std::shared_ptr<MivoStoryDialogDataModel>>& dialogs,
                                  std::string path) {
  m_dialogQueue.assign(dialogs.begin(), dialogs.end());
  m_path = std::move(path);
}

std::shared_ptr<MivoStoryDialogDataModel> FTUEDoDialogEvent::PopDialog() {
  if (m_dialogQueue.empty()) return nullptr;
  const auto dialog = m_dialogQueue.front();
  m_dialogQueue.pop_front();
  return dialog;
}

Routine FTUEDoDialogEvent::DoEvent() {
  const Ref<SceneObject> flag = m_path.empty() ? nullptr : Scenes::Find(m_path);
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
    m_running = true;
    GuideHandToButton(target_.path, target_.offset, target_.rect, target_.showMask, target_.alpha);
    if (target_.buttonName == "Profile") MivoRoot::GetInstance<GameGlobalData>()->GuideSwitchCharacter = true;
    while (m_running) co_await EndOfFrame();
  }
  DoEndAction();
}

void FTUEHandCircleEvent::InitEvent(std::string path, Vector2 offset, bool showMask) {
  m_guideHandButtonPath = std::move(path);
  m_offset = offset;
  m_showMask = showMask;
}

Routine FTUEHandCircleEvent::DoEvent() {
  if (GuideHandToButton && !GuideHandToButton.Gone()) {
    m_running = true;
    GuideHandToButton(m_guideHandButtonPath, m_offset, m_showMask);
    while (m_running) co_await EndOfFrame();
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
    co_await Seconds(m_delayTime);
  }
  DoEndAction();
}

// ---- Changes of the scene's interface

void FTUETransformParent::InitEvent(std::string target, std::string parent, float waitSeconds) {
  m_moveTarget = std::move(target);
  m_parentName = std::move(parent);
  m_waitSeconds = waitSeconds;
}

Routine FTUETransformParent::DoEvent() {
  if (m_waitSeconds > 0) {
    co_await Seconds(m_waitSeconds);
  } else {
    co_await EndOfFrame();
  }
  const Ref<SceneObject> target = Scenes::Find(m_moveTarget), parent = Scenes::Find(m_parentName);
  if (target && parent) target->SetParent(parent);
  co_await EndOfFrame();
  DoEndAction();
}

Routine FTUECloseGirdGroup::DoEvent() {
  const Ref<SceneObject> object = Scenes::Find(m_gridLayoutName);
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
  MivoMainController::EnterScene(m_sceneId);
  DoEndAction();
}

void FTUEAudioEvent::InitEvent(std::string audioName, float delayTime, bool loop) {
  m_audioName = std::move(audioName);
  m_delayTime = delayTime;
  m_loop = loop;
}

Routine FTUEAudioEvent::DoEvent() {
  co_await Seconds(m_delayTime);
  if (!m_audioName.empty()) MivoAudio::PlaySound(m_audioName, m_loop);
  DoEndAction();
}

Routine FTUEMaxStarEvent::DoEvent() {
  co_await EndOfFrame();
  if (const auto record = Record()) record->SetMaxStar(m_maxStar);
  DoEndAction();
}

Routine FTUECurStarEvent::DoEvent() {
  co_await EndOfFrame();
  if (const auto record = Record()) record->SetCurrentStar(m_curStar);
  DoEndAction();
}

// ---- Popups

void FTUEShowPopupEvent::InitEvent(std::string popupName, IModalMaskType maskType) {
  m_popUpName = std::move(popupName);
  m_maskType = maskType;
}

Routine FTUEShowPopupEvent::DoEvent() {
  if (!m_checkAction || !m_checkAction()) {
    ShowPopupAction(m_popUpName, m_maskType, MivoAudioID::None);
    co_await Seconds(0.3f);
  }
  DoEndAction();
}

void FTUEResLoadPopupEvent::InitEvent(std::string popupName, IModalMaskType maskType) {
  m_popUpName = std::move(popupName);
  m_maskType = maskType;
}

Routine FTUEResLoadPopupEvent::DoEvent() {
  ShowPopupAction(m_popUpName, m_maskType);
  co_await Seconds(0.7f);
  DoEndAction();
}

// ---- Ends of a story

Routine FTUEAutoEnterTournameEvent::DoEvent() {
  AutoEnterTournameAction(m_id);
  co_await EndOfFrame();
}

Routine FTUEEmptyEvent::DoEvent() {
  co_await EndOfFrame();
}

}  // namespace Game
