#include "game/contest/GameTalkControl.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kTime = 0.5f;
constexpr float kHiddenY = 200;  // above the screen

}  // namespace

void GameTalkControl::Members(MemberList& list) {
  GameView::Members(list);
  list("people", people_);
  list("talkParent", talkParent_);
  list("btnOkObj", btnOkObj_);
  list("tip", tip_);
  list("talk01", talk01_);
  list("talk02", talk02_);
  list("posY", posY_);
}

void GameTalkControl::AddListeners() {
  GameView::AddListeners();
  Listen(uiButtonClickSignal_, &GameTalkControl::OnButtonClick);
}

void GameTalkControl::OnButtonClick(Ref<MivoUINormalButton> button) {
  if (button->ButtonKey() == "Talk_ok") HideTalk();
}

void GameTalkControl::ShowTalk(const std::string& text, DanceDialogType dialogType) {
  curDialogType_ = dialogType;
  talk01_->SetText(text);
  talk02_->Host().SetActive(false);
  const bool isResult = dialogType == DanceDialogType::DanceDialog_DanceResult;
  btnOkObj_->SetActive(!isResult);
  tip_->SetActive(!isResult);
  Run(Come());
}

Routine GameTalkControl::Come() {
  {
    dialogIsShow_ = true;
    const TouchLock lock;
    Tween::MoveLocalY(people_, posY_, kTime);
    co_await Seconds(kTime);
    MivoAudio::PlaySound(MivoAudioID::Button_Click_01);
    Tween::Scale(talkParent_, Vector3(1), kTime).Ease(Ease::BackOut);
    co_await Seconds(kTime);
  }
  if (curDialogType_ == DanceDialogType::DanceDialog_DanceResult) co_await CountDown();
}

Routine GameTalkControl::CountDown() {
  talk02_->Host().SetActive(true);
  for (const char* number : {"3", "2", "1"}) {
    MivoSprite::SetSprite(*talk02_, std::string("ui/title/") + number);
    talk02_->Host().Transform().SetLocalScale(Vector3(3));
    Tween::Scale(talk02_->Host(), Vector3(1), kTime).Ease(Ease::BackOut);
    MivoAudio::PlaySound("sound_effect/1.321_counter");
    co_await Seconds(1);
  }
  talk02_->Host().SetActive(false);
  co_await Leave();
}

void GameTalkControl::HideTalk() {
  Run(Leave());
}

Routine GameTalkControl::Leave() {
  MivoAudio::PlaySound("sound_effect/2.pop_up_close_woosh_man_go_down");
  tip_->SetActive(false);
  {
    const TouchLock lock;
    Tween::Scale(talkParent_, Vector3(0), kTime).Ease(Ease::BackIn);
    co_await Seconds(kTime);
    Tween::MoveLocalY(people_, kHiddenY, kTime);
    co_await Seconds(0.6f);
  }
  dialogIsShow_ = false;
  talkDialogCloseSignal_->Dispatch(curDialogType_);
}

}  // namespace Game
