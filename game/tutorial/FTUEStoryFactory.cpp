#include "game/tutorial/FTUEStoryFactory.h"

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Random.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/ProgressSignals.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/MivoStoryDialogDB.h"
#include "publishing/PublishingSignals.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoWait.h"

namespace Game {
namespace {

using Story = FTUEStoryFactory::Story;
using Dialog = MivoStoryDialogDB::Dialog;
using Texts = MivoStoryDialogDB::Texts;

// ---- Where things are in the scenes

// Active while the ranking shows itself.
constexpr char kRankFlag[] = "Camera_Rank(Clone)/Canvas_Rank/RankPopup/Parent/FTUEFlag";

const std::string kMap = "SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/";
const std::string kMapFront = kMap + "Parent";  // above the mask
const std::string kTasks = kMap + "ChallengesPopup/ScaleParent/Tasks";
// On the opponents' side, which is not always the same.
const std::string kTrophy = kMap + "Anchor_MiddleRight/Trophy01|" + kMap + "Anchor_MiddleLeft/Trophy01";

const std::string kDanceStudio = "SceneManager/UI/Camera_UI/Canvas_DanceStudio/iphonexAdapt/";
const std::string kDressup = "SceneManager/UI/Camera_UI/Canvas_Dressup/iphonexAdapt/Anchor_BottomLeft/";

// ---- Events

template <class Event, class... Arguments>
std::shared_ptr<FTUEEvent> Make(Arguments&&... arguments) {
  auto event = std::make_shared<Event>();
  event->InitEvent(std::forward<Arguments>(arguments)...);
  return event;
}

std::shared_ptr<FTUEEvent> Talk(const std::vector<Dialog>& dialogs) {
  return Make<FTUEDoDialogEvent>(dialogs, kRankFlag);
}

std::shared_ptr<FTUEEvent> PointAt(FTUEHandRectEvent::Target target) {
  target.rect = {345.38f, 93.8f, 0, 0};
  return Make<FTUEHandRectEvent>(std::move(target));
}

Story MakeStory(int id, std::vector<FTUEEventGroup> groups) {
  return std::make_shared<FTUEStory>(id, std::vector{std::make_shared<FTUEStep>(std::move(groups))});
}

// ---- Dialogs

enum class Mask { Clear, Black };

Dialog Finish(Dialog dialog, Mask mask) {
  dialog->tipEnable = true;
  dialog->hasBlackMask = mask == Mask::Black;
  return dialog;
}

// Where a boy reads something else than a girl, the key has both endings.
Texts Boy(const std::string& key) {
  return {key + "_boy"};
}
Texts Girl(const std::string& key) {
  return {key + "_girl"};
}

// The player's character speaks.
Dialog Player(const std::string& key, Mask mask) {
  return Finish(MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, Boy(key), Girl(key)), mask);
}
Dialog PlayerToBoth(const std::string& key, Mask mask) {
  return Finish(MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, {key}, {key}), mask);
}
// Nobody does.
Dialog Note(const std::string& key) {
  return Finish(MivoStoryDialogDB::GeneralCenter("", Boy(key), Girl(key)), Mask::Clear);
}
// A text about something on the screen.
Dialog About(const std::string& path, Dialog dialog) {
  dialog->pointsAt = path;
  return dialog;
}
Dialog NoteToBoth(const std::string& key) {
  return Finish(MivoStoryDialogDB::GeneralCenter("", {key}, {key}), Mask::Clear);
}
Dialog DressupNote(const std::string& key) {
  return Finish(MivoStoryDialogDB::GeneralCenterDU("", Boy(key), Girl(key)), Mask::Clear);
}
Dialog Opponent(const std::string& key) {
  return Finish(MivoStoryDialogDB::GeneralLeftOpponent(Boy(key), Girl(key)), Mask::Clear);
}

// In the intro two strangers meet, whoever is played.
Dialog IntroMan(const std::string& key, Mask mask) {
  return Finish(MivoStoryDialogDB::GeneralRight(GameRoleID::IntroMan, {key}, {key}), mask);
}
Dialog IntroGirl(const std::string& key) {
  Dialog dialog = PlayerToBoth(key, Mask::Black);
  dialog->m_notUseDefaultCharacter = true;
  return dialog;
}

// ---- What the end of a talk does

// The player begins to play: the way leads to where the tutorial goes on.
void LeaveIntro(MivoSceneID /*scene*/) {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  if (record->MissionID() < static_cast<int>(TutorialPosition::ToTraining) || IsTutorialOver(*record))
    record->SetFTUESceneID(MivoSceneID::Map);
  if (!MivoGlobalData::GamePlayIsStarted()) {
    MivoGlobalData::SetGamePlayIsStarted(true);
    MivoRoot::GetInstance<HalvoSessionStartSignal>()->Dispatch();
  }
  MivoMainController::EnterScene(record->FTUESceneID());
}

void ShowBonusItems() {
  MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();
}

// Once the talk has left the screen.
void ShowBonusItemsSoon(MivoSceneID /*scene*/) {
  MivoMainController::Instance()->Run(MivoWait::WaitForTime(1.5f, &ShowBonusItems));
}

// ---- Words after a battle

// Never the same twice in a row.
std::string AnyWordAfterBattle() {
  constexpr int kWords = 6;
  static int last = Random::Int(0, kWords);
  last = (last + Random::Int(1, kWords)) % kWords;
  const bool isWon = MivoRoot::GetInstance<GameRecordStateModel>()->LastContestWin();
  return (isWon ? "txt_battle4_win" : "txt_battle4_lose") + std::to_string(last + 1);
}

}  // namespace

Story FTUEStoryFactory::GetIntroSceneFTUE() {
  const Dialog last = IntroGirl("txt_ftue_intro_talk4_girl");
  last->m_sceneID = MivoSceneID::Map;
  last->m_action = &LeaveIntro;
  return MakeStory(
      1, {{Talk({IntroMan("txt_ftue_intro_talk1_boy", Mask::Clear), IntroGirl("txt_ftue_intro_talk2_girl"),
                 IntroMan("txt_ftue_intro_talk3_boy", Mask::Black), last})}});
}

Story FTUEStoryFactory::GetMapSceneFTUE() {
  return MakeStory(
      2, {{Talk({About(kTrophy, Note("txt_ftue_mission1_talk5"))})},
          {PointAt({.path = kTrophy, .alpha = 1 / 255.0f, .buttonName = "Trophy01"})},
          {Make<FTUEWaitTimeEvent>(0.6f)},
          {Talk({Player("txt_ftue_mission1_talk6", Mask::Black)})},
          // The hand still finds the button in its list: the task is lifted out at the end of the frame.
          {Make<FTUECloseGirdGroup>(kTasks), Make<FTUETransformParent>(kTasks + "/Task", kMapFront),
           PointAt({.path = kTasks + "/Task/Go", .buttonName = "Go", .untilSceneEnds = true})}});
}

Story FTUEStoryFactory::GymSceneFTUE() {
  return MakeStory(
      100,
      {{Make<FTUEShowChallengePanel>()},
       {Make<FTUETransformParent>(kDanceStudio + "Anchor_BottomLeft/ChallengePanel/Popup/Scale/Grid/Task1",
                                  kDanceStudio + "Parent", 0.5f)},
       {PointAt({.path = kDanceStudio + "Parent/Task1/Go",
                 .audioName = "Go",
                 .alpha = 1 / 255.0f,
                 .loop = true,
                 .buttonName = "Go"})}});
}

Story FTUEStoryFactory::GameDUSceneFTUE() {
  return MakeStory(3, {{Talk({DressupNote("txt_ftue_mission1_talk7")})}});
}

Story FTUEStoryFactory::GameDUSceneEndFTUE() {
  return MakeStory(
      4,
      {{Talk({DressupNote("txt_ftue_mission1_talk8")})},
       {Make<FTUEShowChallengePanel>(),
        Make<FTUETransformParent>(kDressup + "ChallengePanel/Popup/Scale/Battle", kDressup + "Parent", 0.5f)},
       {PointAt({.path = kDressup + "Parent/Battle", .alpha = 164 / 255.0f, .buttonName = "Battle"})}});
}

Story FTUEStoryFactory::GetContestStoryFTUE() {
  return MakeStory(
      5, {{Make<FTUENotificationsEvent>()}, {Talk({Player("txt_ftue_mission1_talk9", Mask::Black)})}});
}

Story FTUEStoryFactory::GetSecondMapSceneFTUE() {
  const std::string next = "txt_ftue_mission2_talk10";
  return MakeStory(
      5, {{Make<FTUENotificationsEvent>()},
          {Talk({Note("txt_ftue_mission1_talk9b"),
                 About(kTrophy,
                       Finish(MivoStoryDialogDB::GeneralCenterTask(Boy(next), Girl(next)), Mask::Black))})},
          {PointAt({.path = kTrophy, .buttonName = "Trophy01"})},
          {Make<FTUEWaitTimeEvent>(0.6f)},
          {Talk({Player("txt_ftue_mission2_talk11", Mask::Black)})},
          {PointAt({.path = kTasks + "/Task/Go", .buttonName = "Go", .showMask = false})}});
}

Story FTUEStoryFactory::GetMapSceneAfterBattleTwoFTUE() {
  const std::string corner = kMap + "Anchor_TopRight";
  return MakeStory(6, {{Talk({About(corner + "/Profile", NoteToBoth("txt_ftue_mission2_hint1"))})},
                       {Make<FTUETransformParent>(corner + "/Profile", kMapFront)},
                       {PointAt({.path = kMapFront + "/Profile", .buttonName = "Profile"})},
                       {Make<FTUETransformParent>(kMapFront + "/Profile", corner)},
                       {Talk({Note("txt_ftue_mission2_talk12"), Opponent("txt_ftue_mission2_talk13"),
                              Opponent("txt_ftue_mission2_talk14")})}});
}

Story FTUEStoryFactory::GetHintBattleFTUE() {
  // The moves that it speaks of glow, so it stands behind them.
  const Dialog hint = PlayerToBoth("txt_ftue_mission2_hint2", Mask::Clear);
  hint->footOfSpeaker = 0.2f;
  return MakeStory(7, {{Talk({hint})}});
}

Story FTUEStoryFactory::GetHintDUFTUE() {
  const Dialog hint = PlayerToBoth("txt_ftue_mission2_hint3", Mask::Clear);
  hint->ItemPerfabPath = "StoryDialogLeftDU";  // beside the clothes it speaks of
  hint->m_action = &ShowBonusItemsSoon;
  return MakeStory(8, {{Talk({hint})}});
}

Story FTUEStoryFactory::GetBattle3WinFTUE() {
  return MakeStory(9, {{Talk({Player("txt_ftue_mission3_wintalk15", Mask::Black)})}});
}

Story FTUEStoryFactory::GetBattle3LoseFTUE() {
  return MakeStory(10, {{Talk({Player("txt_ftue_mission3_losetalk16", Mask::Black)})}});
}

Story FTUEStoryFactory::GetBattle3WinMapFTUE() {
  return MakeStory(11, {{Make<FTUEShowChallengePanel>()},
                        {PointAt({.path = kTasks + "/Task/Go", .buttonName = "Go", .showMask = false})}});
}

Story FTUEStoryFactory::GetBattle4FTUE() {
  const Dialog word =
      MivoStoryDialogDB::GeneralLeft(GameRoleID::Mivo, {"{0}"}, {"{0}"}, {{&AnyWordAfterBattle}});
  return MakeStory(12, {{Talk({Finish(word, Mask::Black)})}});
}

Story FTUEStoryFactory::GetLastWordsFTUE() {
  switch (PositionOf(*MivoRoot::GetInstance<GameRecordStateModel>())) {
    case TutorialPosition::FirstBattle:
      return GetContestStoryFTUE();
    case TutorialPosition::ThirdBattleWon:
      return GetBattle3WinFTUE();
    case TutorialPosition::ThirdBattleLost:
      return GetBattle3LoseFTUE();
    case TutorialPosition::LaterBattles:
      return GetBattle4FTUE();
    default:
      return nullptr;
  }
}

Story FTUEStoryFactory::GetHintMapFTUE() {
  return MakeStory(99, {{Talk({NoteToBoth("txt_ftue_mission2_hint1")})},
                        {PointAt({.path = kMap + "Anchor_TopRight/Profile", .buttonName = "Profile"})}});
}

}  // namespace Game
