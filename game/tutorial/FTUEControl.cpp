#include "game/tutorial/FTUEControl.h"

#include "foundation/QvPlayerPrefs.h"
#include "studio/debug/MivoDebugSettingsData.h"

namespace Game {

// ---- FTUEControl

void FTUEControl::OnStarted() {
  GameView::OnStarted();
  isSkipping_ = QvPlayerPrefs::GetValue("SkipFTUE", false);
  FTUEStory::StoryEndAction = {this, &FTUEControl::StoryEndAction};
  FTUEStep::StepStartAction = {this, &FTUEControl::StepStartAction};
  if (!story_) return;
  for (const auto& skipped : story_->JumpToStep(recordStateModel_->CurStepID())) Complete(*skipped);
  if (const auto step = story_->GetNextStep()) {
    step->GotoTargetStep(recordStateModel_->CurEventID());
    Keep(*step);
  }
}

void FTUEControl::Complete(const FTUEStep& step) {
  if (!step.Place().nextStep) return;
  const std::string scene = EnumName(step.Place().sceneId);
  const int count = recordStateModel_->GetInt(scene) + 1;
  recordStateModel_->SetData(scene, count);
  if (count == step.Place().completeTime) {
    recordStateModel_->SetCurrentStar(recordStateModel_->currentStar() + 1);
  }
}

void FTUEControl::Keep(const FTUEStep& step) {
  recordStateModel_->SetCurStepID(step.Place().id);
  recordStateModel_->SetCurSceneId(step.Place().sceneId);
}

void FTUEControl::ProcessFTUE() {
  if (story_ && !isSkipping_) story_->DoNextStep(this, gameGlobalData_);
}

void FTUEControl::ToNextStep() {
  if (!story_) return;
  const auto& running = story_->CurStep();
  const auto step = running && !running->CheckStepEnd() ? running : story_->GetNextStep();
  if (step) {
    Keep(*step);
  } else {
    FTUEStory::StoryEndAction(story_->ID(), story_->ID());
  }
}

void FTUEControl::StoryEndAction(int storyId, int /*nextStoryId*/) {
  recordStateModel_->SetMissionID(storyId);
  recordStateModel_->SetCurSceneId(gameGlobalData_->CurSceneID());
  globalRecordModel_->SetFirstTimeFlowOver(true);
}

void FTUEControl::StepStartAction(int stepId) {
  recordStateModel_->SetCurStepID(stepId);
  recordStateModel_->SetCurSceneId(gameGlobalData_->CurSceneID());
}

// ---- FTUEModule

void FTUEModule::InitObjects() {
  MivoModuleBase::InitObjects();
  BindValue<FTUEControl>(Host().Add<FTUEControl>());
}

// ---- SkipStoryButton

void SkipStoryButton::OnCreated() {
  GameView::OnCreated();
  if (!MivoDebugSettingsData::Instance().IsDebugStoreMode()) Destroy(Host());
}

}  // namespace Game
