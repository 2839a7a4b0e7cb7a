#include "game/common/GoldScoreBarView.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/view/Particles.h"
#include "studio/screens/MivoMainController.h"

namespace Game {

void GoldScoreBarView::Members(MemberList& list) {
  GameView::Members(list);
  list("maxValue", maxValue_);
  list("progress", progress_);
  list("imgPro", imgPro_);
  list("textScore", textScore_);
  list("targetGold", targetGold_);
  list("goldScale", goldScale_);
}

void GoldScoreBarView::AddListeners() {
  GameView::AddListeners();
  Listen(goldFlyToScoreBarFinishSignal_, &GoldScoreBarView::setValue);
  Listen(goldScoreBarResetSignal_, &GoldScoreBarView::resetHandler);
}

void GoldScoreBarView::OnCreated() {
  if (!imgPro_ && progress_) imgPro_ = progress_->Get<Image>();
  GameView::OnCreated();
}

void GoldScoreBarView::OnStarted() {
  GameView::OnStarted();
  if (targetGold_) targetGold_->Transform().SetLocalScale(goldScale_);
  resetHandler();
}

void GoldScoreBarView::resetHandler() {
  value_ = 0;
  target_ = 0;
  if (imgPro_) imgPro_->SetFill(0);
  Show(0);
}

void GoldScoreBarView::setValue(int add) {
  if (targetGold_) {
    targetGold_->Transform().SetLocalScale(goldScale_);
    Tween::Scale(targetGold_, 1.3f * goldScale_, 0.08f).OnEnd([gold = targetGold_, scale = goldScale_] {
      Tween::Scale(gold, scale, 0.15f);
    });
    if (const auto sparkle = targetGold_->Find<Particles>()) {
      sparkle->Playing() ? sparkle->Stop() : sparkle->Play();
    }
  }
  if (value_ >= maxValue_) return;
  value_ = std::min(value_ + add, maxValue_);
  target_ = static_cast<float>(value_) / static_cast<float>(maxValue_);
  if (imgPro_) step_ = std::max((target_ - imgPro_->Fill()) / 25, 0.005f);
}

void GoldScoreBarView::OnFrame() {
  // For developers, who do not want to play to the end each time.
  if (Input::KeyDown(Key::W)) MivoMainController::ShowPopup("FinishedStarPrefab");

  if (!imgPro_ || imgPro_->Fill() >= target_) return;
  imgPro_->SetFill(imgPro_->Fill() + step_);
  Show(imgPro_->Fill());
  if (imgPro_->Fill() >= 0.98f) Complete();
}

void GoldScoreBarView::Complete() {
  if (isFinished_ || value_ < maxValue_) return;
  isFinished_ = true;
  gameDB_->Batch([this] {
    goldScoreBarCompleteSignal_->Dispatch();
    sceneCompleteSingal_->Dispatch(gameGlobalData_->CurSceneID());
    finishedStarCompleteSignal_->Dispatch();
  });
}

// The counter always runs to 100, whatever fills the bar.
void GoldScoreBarView::Show(float part) {
  if (!textScore_) return;
  textScore_->SetText(std::to_string(static_cast<int>(part * 100)) + "/" + std::to_string(maxValue_));
}

}  // namespace Game
