#include "game/contest/GameTalkControl.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/MivoAudio.h"
#include "studio/MivoSprite.h"
#include "studio/MivoUINormalButton.h"
#include "studio/TouchLock.h"

namespace Game {
namespace {

constexpr float kTime = 0.5f;
constexpr float kHiddenY = -200;

}  // namespace

void GameTalkControl::Members(MemberList& list) {
  GameView::Members(list);
  list("people", m_People);
  list("talkParent", m_TalkParent);
  list("btnOkObj", m_BtnOkObj);
  list("tip", m_Tip);
  list("talk01", m_Talk_01);
  list("talk02", m_Talk_02);
  list("posY", PosY);
}

void GameTalkControl::AddListeners() {
  GameView::AddListeners();
  uiButtonClickSignal->AddListener(this, &GameTalkControl::OnButtonClick);
}

void GameTalkControl::RemoveListeners() {
  uiButtonClickSignal->RemoveListener(this, &GameTalkControl::OnButtonClick);
  GameView::RemoveListeners();
}

void GameTalkControl::OnButtonClick(Ref<MivoUINormalButton> button) {
  if (button->ButtonKey() == "Talk_ok") HideTalk();
}

void GameTalkControl::ShowTalk(const std::string& text, DanceDialogType dialogType) {
  m_CurDialogType = dialogType;
  m_Talk_01->SetText(text);
  m_Talk_02->Host().SetActive(false);
  const bool isResult = dialogType == DanceDialogType::DanceDialog_DanceResult;
  m_BtnOkObj->SetActive(!isResult);
  m_Tip->SetActive(!isResult);
  Run(Come());
}

Routine GameTalkControl::Come() {
  {
    dialogIsShow = true;
    const TouchLock lock;
    Tween::MoveLocalY(m_People, PosY, kTime);
    co_await Seconds(kTime);
    MivoAudio::PlaySound(MivoAudioID::Button_Click_01);
    Tween::Scale(m_TalkParent, Vector3(1), kTime).Ease(Ease::BackOut);
    co_await Seconds(kTime);
  }
  if (m_CurDialogType == DanceDialogType::DanceDialog_DanceResult) co_await CountDown();
}

Routine GameTalkControl::CountDown() {
  m_Talk_02->Host().SetActive(true);
  for (const char* number : {"3", "2", "1"}) {
    MivoSprite::SetSprite(*m_Talk_02, std::string("ui/title/") + number);
    m_Talk_02->Host().Transform().SetLocalScale(Vector3(3));
    Tween::Scale(m_Talk_02->Host(), Vector3(1), kTime).Ease(Ease::BackOut);
    MivoAudio::PlaySound("sound_effect/1.321_counter");
    co_await Seconds(1);
  }
  m_Talk_02->Host().SetActive(false);
  co_await Leave();
}

void GameTalkControl::HideTalk() {
  Run(Leave());
}

Routine GameTalkControl::Leave() {
  MivoAudio::PlaySound("sound_effect/2.pop_up_close_woosh_man_go_down");
  m_Tip->SetActive(false);
  {
    const TouchLock lock;
    Tween::Scale(m_TalkParent, Vector3(0), kTime).Ease(Ease::BackIn);
    co_await Seconds(kTime);
    Tween::MoveLocalY(m_People, kHiddenY, kTime);
    co_await Seconds(0.6f);
  }
  dialogIsShow = false;
  talkDialogCloseSignal->Dispatch(m_CurDialogType);
}

}  // namespace Game
