#include "game/contest/GameDanceVideoPopup.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/contest/GameRecordManage.h"

namespace Game {

void GameDanceVideoPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("picture", picture_);
  list("marks", marks_);
  list("progressBar", progressBar_);
  list("timeText", timeText_);
}

void GameDanceVideoPopup::Watch(const Ref<GameRecordManage>& player,
                                const std::shared_ptr<GameVideoData>& record,
                                std::shared_ptr<Texture> picture) {
  player_ = player;
  record_ = record;
  picture_->SetTexture(std::move(picture));
  ShowTime(0);
}

void GameDanceVideoPopup::OnUnRegister() {
  EndPreview();
  MivoGenericPopupBase::OnUnRegister();
}

void GameDanceVideoPopup::EndPreview() {
  if (player_ && player_->IsPreview()) player_->CleanVideo();
}

// ---- Time

void GameDanceVideoPopup::StartTime() {
  Stop(counting_);
  counting_ = Run(CountTime());
}

Routine GameDanceVideoPopup::CountTime() {
  for (float seconds = 0; seconds < PreviewTime; seconds += Time::Delta()) {
    ShowTime(seconds);
    co_await NextFrame();
  }
  ShowTime(PreviewTime);
  isSeen_ = true;
  if (votes_ > 0) LeaveSoon();
}

void GameDanceVideoPopup::ShowTime(float seconds) {
  progressBar_->SetFill(seconds / PreviewTime);
  timeText_->SetText(Format("00:{0:D2}", static_cast<int>(seconds)));
}

// ---- Buttons

void GameDanceVideoPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName == "DanceVote01") Vote(1);
  if (buttonName == "DanceVote02") Vote(2);
  if (buttonName == "DanceVote03") Vote(3);
  if (buttonName != "VideoRePlay" || !player_) return;
  const std::string name = player_->ClipName();
  EndPreview();
  player_->ShowVideo(record_, name, true);
}

void GameDanceVideoPopup::Vote(std::size_t count) {
  votes_ = count;
  for (std::size_t i = 0; i < marks_.size(); ++i) marks_[i]->SetActive(i < count);
  if (isSeen_ && count > 0) LeaveSoon();
}

void GameDanceVideoPopup::LeaveSoon() {
  Tween::After(Host(), 1, {this, &GameDanceVideoPopup::CloseBtnClick});
}

}  // namespace Game
