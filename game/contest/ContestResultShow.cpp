#include "game/contest/ContestResultShow.h"

#include <algorithm>

#include "characters/KvCharacterAnimation.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "game/common/GameBounsView.h"
#include "game/common/PopUp.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/contest/ContestCamera.h"
#include "game/contest/GameFollowName.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/TeamControl.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "publishing/IRateUsService.h"
#include "studio/objects/KvTool.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/values/KvRandom.h"

namespace Game {
namespace {

constexpr float kAboveTower = 175;      // the bonus counter must not cover the player's fans, nor a face
constexpr float kRest = 0.8f;           // for a look at the fans in all, once they are counted
constexpr float kLightBeside = -0.11f;  // from the crew that it falls on
constexpr float kRoomToDance = 0.88f;   // no leader's fist ends in a friend's face
constexpr float kWinnerCrown = 140;
constexpr Vector3 kHearts(-0.4f, 0.3f, -0.5f);  // behind the losers, whose faces they leave free

constexpr int kAskForRatingFrom = 2;  // battles finished

ContestCamera& LastCamera() {
  return *MivoMainController::MainCamera()->Host().Get<ContestCamera>();
}

}  // namespace

void ContestResultShow::Members(MemberList& list) {
  GameView::Members(list);
  list("winnerLightEffect", winnerLightEffect_);
  list("party", party_);
  list("comfort", comfort_);
  list("scorePanelControl", scorePanelControl_);
  list("roleScorePanel", roleScorePanel_);
  list("bounsView", bounsView_);
  list("winnerFollowName", winnerFollowName_);
  list("winnerName", winnerName_);
}

bool ContestResultShow::IsWhole() const {
  return roleScorePanel_ && bounsView_ && scorePanelControl_ && scorePanelControl_->_myScore &&
         scorePanelControl_->_opponentScore;
}

void ContestResultShow::Prepare() {
  winnerLightEffect_->SetActive(false);
  scorePanelControl_->_myScore->SetName(MivoLocalization::Get("txt_battle_you"));
  scorePanelControl_->_opponentScore->SetName(contestData_->OpponentName());
  scorePanelControl_->Host().SetActive(false);
}

void ContestResultShow::RaiseBonuses() {
  MivoTransformExtensions::SetLocal_Y(bounsView_->Host().Transform(), kAboveTower);
}

void ContestResultShow::Decide() {
  if (!fans_) fans_ = result_->CalculateScore(Host().Name());
}

void ContestResultShow::Begin(const Ref<TeamControl>& mine, const Ref<TeamControl>& theirs,
                              const Ref<SceneObject>& referee) {
  myTeam_ = mine;
  opponentTeam_ = theirs;
  referee_ = referee;
  // Clips begin with somebody who just stands there: a cut would freeze a crew in the midst of its joy.
  for (const auto& crew : {mine, theirs}) {
    crew->ForEach([](const DummyDancerControl& dancer) { dancer.Role()->Animation()->SetCrossEnable(true); });
  }
  Decide();
  Run(ShowScorePanel(*fans_));
}

Routine ContestResultShow::ShowScorePanel(ContestResult::Fans fans) {
  ScorePanelControl& panel = *scorePanelControl_;
  panel.Host().SetActive(true);
  panel.ShowPanel();
  party_->SetActive(false);
  winnerLightEffect_->SetActive(true);
  PlaceLight();
  co_await Seconds(2);

  const int base = fans.mine - fans.bonus;
  panel.SetMaxScore(fans.mine + fans.theirs);
  panel.AddScore(base, fans.theirs);
  co_await Seconds(static_cast<float>(std::max(base, fans.theirs)) / panel._myScore->ScoreSpeed());

  const auto onScreen = [](const Ref<Transform>& target) {
    return MivoMainController::UICamera()->WorldToViewport(target->Position());
  };
  const Vector3 mine = onScreen(panel.FlyCenter1()), theirs = onScreen(panel.FlyCenter2());
  if (fans.bonus > 0) {
    RaiseBonuses();
    co_await bounsView_->BounsClean(mine);
    panel._myScore->AddScore(fans.bonus);
    co_await Seconds(1.5f);
  }

  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  GameChallengerData& own = *contestData_->MineChallengeData;
  GameChallengerData& opponent = *contestData_->OpponentChallengeData;
  roleScorePanel_->ShowHead(own.roleGender, own.challengerHead(own.roleGender, false));
  roleScorePanel_->ShowHead(opponent.roleGender, opponent.challengerHead(opponent.roleGender, true));
  const int girlFans = isGirl ? fans.mine : fans.theirs, boyFans = isGirl ? fans.theirs : fans.mine;
  // New moves and a new crew have brought some more since the battle began.
  roleScorePanel_->InitUI(girlFans, boyFans);
  roleScorePanel_->SetPanelEnable(true);
  roleScorePanel_->UpdateGirlScore(girlFans, isGirl ? mine : theirs);
  roleScorePanel_->UpdateBoyScore(boyFans, isGirl ? theirs : mine);
  panel.ShowNumbers(false);
  co_await Seconds(1.5f + kRest);

  co_await roleScorePanel_->HideNumbers();
  panel.ShowNumbers(true);
  panel.PlayWinnerAnim(contestData_->ThisRoundWin);
  roleScorePanel_->ShowWinnerCorwn(recordStateModel_->LastContesGirltWin());
  const auto& winner = contestData_->ThisRoundWin ? myTeam_ : opponentTeam_;
  winnerFollowName_->InitFollowParent(winner->MainDancerControl()->Host().Transform());
  Run(ShowResultEffect());
}

void ContestResultShow::PlaceLight() {
  if (!winnerLightEffect_->Active()) return;
  const bool isDecided = winnerFollowName_->Host().Active();
  const float mine = myTeam_->Host().Transform().LocalPosition().x + kLightBeside;
  Tween::CancelAll(winnerLightEffect_);
  MivoTransformExtensions::SetLocal_X(winnerLightEffect_->Transform(),
                                      isDecided && !contestData_->ThisRoundWin ? -mine : mine);
  if (!isDecided) Tween::MoveLocalX(winnerLightEffect_, -mine, 0.8f).Ease(Ease::SineInOut).PingPong();
}

Routine ContestResultShow::ShowResultEffect() {
  const bool isWon = contestData_->ThisRoundWin;
  MivoAudio::PlaySound(KvRandom::Bool() ? "sound_effect/contest_08_applauded"
                                        : "sound_effect/contest_07_handclap");
  PlaceLight();
  party_->SetActive(isWon);
  MivoAudio::PlaySound(isWon ? "sound_effect/celabrate_sfx_1" : "sound_effect/lose_regret_2");
  (isWon ? myTeam_ : opponentTeam_)->PlayWin();
  (isWon ? opponentTeam_ : myTeam_)->PlayFail();
  co_await Seconds(2);

  // Now the whole picture is theirs.
  scorePanelControl_->HidePanel();
  roleScorePanel_->SetPanelEnable(false);
  LetRefereeVanish();
  isWon ? ComeNearer() : ComeTogether();
  co_await Seconds(ContestCamera::kLastTime);
  if (isWon) {  // once more, now that the winner is seen from near
    myTeam_->PlayWin();
    KvTool::PlayParticle(*party_);
    ShowWinnerName();
  } else {  // the fans love them all the same
    comfort_->Transform().SetLocalPosition(myTeam_->Host().Transform().ToWorld(kHearts));
    comfort_->SetActive(true);
    KvTool::PlayParticle(*comfort_);
  }
  co_await Seconds(4 - ContestCamera::kLastTime);
  co_await ShowGameOverPopup();
}

// In a puff of stars, as there is no way out that the camera does not see.
void ContestResultShow::LetRefereeVanish() {
  const Ref<SceneObject> stars = MivoLoad::Instantiate("effects/reward", Host().Transform());
  if (stars) stars->Transform().SetPosition(referee_->Transform().ToWorld({0, 0.6f, 0}));
  referee_->SetActive(false);
}

// Where it would wave in somebody's hair now, it goes down behind the fence.
void ContestResultShow::LowerFlag() {
  if (const auto flag = Scenes::Find("Country flag")) Tween::MoveLocalY(flag, -3, ContestCamera::kLastTime);
}

void ContestResultShow::ComeNearer() {
  constexpr float kMargin = 0.9f;
  const float width = myTeam_->StepApart(kRoomToDance, ContestCamera::kLastTime);
  LastCamera().GoToWinners(myTeam_->Host().Transform().LocalPosition(), width + kMargin);
  if (myTeam_->TeamRoleNum() > 2) LowerFlag();
  UiRect& crown = *UiRect::Of(winnerFollowName_->Host());
  Tween::Value(winnerFollowName_->Host(), crown.Width(), kWinnerCrown, ContestCamera::kLastTime,
               [&crown](float size) { crown.SetExtraSize(Vector2(size)); });
}

// The winners hop over to those who lost and cheer with them. Nobody wears a crown among friends.
void ContestResultShow::ComeTogether() {
  constexpr float kBetween = 0.92f, kBehind = -0.2f, kMargin = 0.7f, kTowards = 35;
  constexpr float kRoomToLaugh = 0.62f;
  constexpr float kTime = ContestCamera::kLastTime;
  const Transform& mine = myTeam_->Host().Transform();
  const float width =
      (myTeam_->StepApart(kRoomToLaugh, kTime) + opponentTeam_->StepApart(kRoomToDance, kTime)) / 2;
  const float apart = width + kBetween;
  const Vector3 middle = mine.ToWorld({-apart / 2, 0, 0});
  winnerFollowName_->Host().SetActive(false);
  opponentTeam_->PlayWin();
  Tween::MoveLocal(opponentTeam_->Host(), mine.ToWorld({-apart, 0, kBehind}), kTime);
  Tween::RotateLocal(opponentTeam_->Host(), mine.LocalAngles(), kTime);
  opponentTeam_->ForEach([](DummyDancerControl& dancer) {
    Tween::RotateLocal(dancer.Host(), {0, kTowards, 0}, kTime);
  });
  Tween::MoveLocalX(winnerLightEffect_, middle.x, kTime);
  LowerFlag();
  LastCamera().GoToBothCrews(middle, apart + width + kMargin);
}

void ContestResultShow::ShowWinnerName() {
  constexpr float kBesideName = 296, kNarrowest = 620;
  const GameChallengerData& winner = *contestData_->MineChallengeData;
  winnerName_->SetText(winner.challengerName(winner.roleGender));
  const Ref<SceneObject> ribbon = winnerName_->Host().Parent();
  UiRect::Of(*ribbon)->SetWidth(std::max(winnerName_->PreferredWidth() + kBesideName, kNarrowest));
  PopUp(ribbon, 0.8f, Ease::ElasticOut);
}

// ---- The way back to the map

Routine ContestResultShow::ShowGameOverPopup() {
  OnCelebrated();
  // A popup would cover half of it.
  Tween::Scale(winnerName_->Host().Parent(), Vector3(0), 0.2f);
  co_await PopupsClosed();
  const bool isWon = contestData_->ThisRoundWin;
  const bool isAsked =
      recordStateModel_->ShowCompleteTimes() >= kAskForRatingFrom && rateUsService_->ShouldShowRateUs();
  // However long the player looks at it: nobody stands still behind it.
  if (isWon || isAsked) {
    for (const auto& crew : {myTeam_, opponentTeam_}) crew->PlayStandBy();
  }
  if (isWon) co_await ShowPopup("Popup/TrophyPopup");
  if (isAsked) co_await ShowPopup("Panel_RateUSPop");
  if (isWon || isAsked) {
    winnerFollowName_->Host().SetActive(false);  // whoever wears it comes to the front and speaks
    if (const auto story = FTUEStoryFactory::GetLastWordsFTUE()) story->DoNextStep(this, gameGlobalData_);
    co_await FTUEDoDialogEvent::AllSaid();
  } else {
    // There is nothing to wait for here: the curtain would close over them.
    gameGlobalData_->LastWordsSign = true;
  }
  MivoMainController::EnterScene(MivoSceneID::Map);
}

Routine ContestResultShow::ShowPopup(std::string name) {
  MivoMainController::ShowPopup(name);
  co_await PopupsClosed();
}

Routine ContestResultShow::PopupsClosed() {
  while (MivoMainController::isPopupShowing()) co_await NextFrame();
}

}  // namespace Game
