#include "game/opening/GameStartModule.h"

#include "characters/MivoAssetControl.h"
#include "characters/MivoAssetModule.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "game/activities/clinic/ClinicSceneModule.h"
#include "game/activities/dance-studio/GameDanceStudioSceneModule.h"
#include "game/activities/dressup/MivoDressupSceneModule.h"
#include "game/activities/makeup/GameMakeupSceneModule.h"
#include "game/activities/photo/GamePhotoModule.h"
#include "game/activities/spa/SpaSceneModule.h"
#include "game/activities/team-club/GameTeamClubSceneModuel.h"
#include "game/common/ProgressModule.h"
#include "game/contest/AnimationConfigData.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/ContestSceneModule.h"
#include "game/contest/GameMusicControl.h"
#include "game/map/GameMapSceneManager.h"
#include "game/progress/CareerDataStateModel.h"
#include "game/progress/CountryScores.h"
#include "game/progress/GameAudioData.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/GameMakeupData.h"
#include "game/progress/GameVideoRecordModel.h"
#include "game/progress/RankCharacterDataView.h"
#include "game/progress/SmallStateModels.h"
#include "game/tutorial/MivoStoryDialogManager.h"
#include "kernel/StartFailure.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/AppServices.h"

namespace Game {
namespace {

// The game has no reminders of its own to plan.
class GameNotificationCommand : public RequestGeneralLocalNotificationCommand {};

}  // namespace

// The first one is the scene in which the game opens.
void GameStartModule::InitSceneModuleDatas() {
  AddSceneModuleData({MivoSceneID::CoverPage, "CoverPage"});
  AddSceneModuleData({MivoSceneID::Map, "Map", &TypeOf<GameMapModule>()});
  AddSceneModuleData({MivoSceneID::DressUp, "Dressup", &TypeOf<MivoDressupSceneModule>()});
  AddSceneModuleData({MivoSceneID::Spa, "Spa", &TypeOf<SpaSceneModule>()});
  AddSceneModuleData({MivoSceneID::Makeup, "Makeup", &TypeOf<GameMakeupSceneModule>()});
  // Crews get dressed first.
  MivoSceneModuleData contest{MivoSceneID::Contest, "Contest", &TypeOf<ContestSceneModule>()},
      club{MivoSceneID::TeamClub, "TeamClub", &TypeOf<GameTeamClubSceneModuel>()};
  contest.waitInit = club.waitInit = true;
  AddSceneModuleData(contest);
  AddSceneModuleData({MivoSceneID::Clinic, "Clinic", &TypeOf<ClinicSceneModule>()});
  AddSceneModuleData({MivoSceneID::DanceStudio, "DanceStudio", &TypeOf<GameDanceStudioSceneModule>()});
  AddSceneModuleData(club);
  AddSceneModuleData({MivoSceneID::Photo, "Photo", &TypeOf<GamePhotoModule>()});
  AddSceneModuleData({MivoSceneID::Intro, "Intro"});
}

void GameStartModule::InitSignals() {
  MivoStartModule::InitSignals();
  Bind<MivoSceneCompleteSignal>();
  Bind<FTUEShowEffectSignal>();
  Bind<SwitchCharacterSignal>();
  BindCommand<SaveImageSignal, SaveImageCommand>();
  BindCommand<RequestGeneralLocalNotificationSignal, GameNotificationCommand>();
}

void GameStartModule::InitDatas() {
  MivoStartModule::InitDatas();
  BindType<IMivoAudioData, GameAudioData>();
  BindType<IMivoMakeupData, GameMakeupData>();
  Bind<CategoryRVStateModel>();
  Bind<GameTimeRecordStateModel>();
  Bind<GameRoleStateModel>();
  Bind<GameRecordStateModel>();
  Bind<GameCenterRecordModel>();
  // It needs both models.
  const auto globalData = Make<GameGlobalData>();
  BindValue<GameGlobalData>(globalData);
  BindValue<MivoGlobalData>(globalData);
  Bind<GameCenterData>();
  Bind<GameChallengeControl>();
  Bind<GameVideoRecordModel>();
  Bind<CareerDataStateModel>();
  Bind<ContestGlobalData>();
  Bind<AnimationConfigData>();
  Bind<CountryJsonData>();
  Bind<GameCountryScoreStateModel>();
  Bind<RankCharacterDataView>();
}

// Stories speak in all scenes.
void GameStartModule::InitObjects() {
  MivoStartModule::InitObjects();
  Ref<MivoStoryDialogManager> dialogs = MivoStoryDialogManager::Instance();
  if (!dialogs) dialogs = MivoLoad::Instantiate<MivoStoryDialogManager>("MivoStoryDialogManager");
  MivoLoad::SetParent(dialogs, Host().Transform());
  BindValue<MivoStoryDialogManager>(dialogs);
}

void GameStartModule::InitSubModules() {
  MivoStartModule::InitSubModules();
  BindSubModule<MivoAssetModule>();
  BindSubModule<ProgressModule>();
  BindSubModule<GameMusicModule>();
  BindSubModule<GameBounsModule>();
}

void GameStartModule::StartGame() {
  MivoStartModule::StartGame();
  Input::SetMultiTouch(false);
  InitRole();
  // Some would go without a body or clothes, or no battle could begin.
  const auto& clothes = MivoRoot::GetInstance<MivoAssetControl>()->ConfigHolder();
  if (!clothes || !clothes->IsWhole() || !ContestGlobalData::AllCanDance())
    Orvane::StartFailure::ReportMissingFiles();
}

// For developers, who need not wait for every dance.
void GameStartModule::OnOverlay() {
  if (!MivoDebugSettingsData::Instance().IsDebugStoreMode()) return;
  constexpr float kFast = 8;
  if (Overlay::Button({10, 70, 120, 40}, "Change Speed"))
    Time::SetScale(Time::Scale() >= kFast - 1 ? 1 : kFast);
}

void GameStartModule::InitRole() {
  MivoRoot::GetInstance<MivoAssetLoadConfigHolderSignal>()->Dispatch("");
}

Routine GameStartModule::CompleteChallenge() {
  const auto challenges = GameChallengeControl::Instance();
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  for (;;) {
    co_await Seconds(0.3f);
    GameChallengeControl::CurrentChallengeData()->SetAllComplete();
    record->SetShowCompleteTimes(record->ShowCompleteTimes() + 1);
    challenges->SetChallengeComplete();
    co_await Seconds(0.3f);
  }
}

}  // namespace Game
