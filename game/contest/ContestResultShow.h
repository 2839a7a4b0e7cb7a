// The second half of a battle: fans race up both towers, one crew cheers, and the way leads back to the map,
// past trophies and last words. A part of the battle's scene.
#pragma once

#include <optional>
#include <string>

#include "engine/ui/Label.h"
#include "game/contest/ContestResult.h"
#include "scenes-ui/GameView.h"

namespace Orvane {
class IRateUsService;
}  // namespace Orvane

namespace Game {

class GameBounsView;
class RoleScorePanelControl;
class ScorePanelControl;
class WinnerFollowName;

class ContestResultShow : public GameView {
 public:
  // The winner has been celebrated; what the player reads now wants music.
  Callback<> OnCelebrated;

  // Its panels are there.
  bool IsWhole() const;
  // Before the battle: nothing of it is seen.
  void Prepare();
  // The bonus counter may still be in sight when the crews come.
  void RaiseBonuses();
  // Decides and stores the battle, once. Nothing of it is seen yet.
  void Decide();
  // Shows how it has ended. Both crews stand before the audience.
  void Begin(const Ref<TeamControl>& mine, const Ref<TeamControl>& theirs, const Ref<SceneObject>& referee);
  // The light goes from crew to crew, where they stand now, until it stays on the winner.
  void PlaceLight();

  void Members(MemberList& list) override;

 private:
  Routine ShowScorePanel(ContestResult::Fans fans);
  Routine ShowResultEffect();
  void LetRefereeVanish();
  void LowerFlag();
  void ComeNearer();
  void ComeTogether();
  void ShowWinnerName();
  Routine ShowGameOverPopup();
  // Ends when no popup is left.
  static Routine ShowPopup(std::string name);
  static Routine PopupsClosed();

  Inject<ContestResult> result_{this};
  Inject<ContestData> contestData_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<IRateUsService> rateUsService_{this};

  Ref<SceneObject> winnerLightEffect_;
  Ref<SceneObject> party_;    // below the light, for players who win
  Ref<SceneObject> comfort_;  // around those who lose
  Ref<ScorePanelControl> scorePanelControl_;
  Ref<RoleScorePanelControl> roleScorePanel_;
  Ref<GameBounsView> bounsView_;
  Ref<WinnerFollowName> winnerFollowName_;
  Ref<Label> winnerName_;  // on a ribbon, for players who win

  std::optional<ContestResult::Fans> fans_;  // none before it is decided
  Ref<TeamControl> myTeam_, opponentTeam_;
  Ref<SceneObject> referee_;
};

}  // namespace Game
