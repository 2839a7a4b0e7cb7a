// The result of a battle: two towers of fans that race each other upwards, and the winner's celebrates.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Particles.h"
#include "game/contest/ContestData.h"
#include "scenes-ui/GameView.h"

namespace Game {

class VSTeamHeadControl;

// One side's tower.
class ScoreEffectControl : public Component {
 public:
  void SetName(const std::string& name) { nameText_->SetText(name); }
  // Whose fans they are: portrait and colour.
  void SetSide(GameChallengerData& data);
  // Rises by so many.
  void AddScore(int count);
  void ShowNumber(bool isOn);
  void PlayWinnerEffect();

  // Fans a second, and those of a full bar.
  float ScoreSpeed() const { return scoreSpeed_; }
  void SetScoreSpeed(float speed) { scoreSpeed_ = speed; }
  void SetMaxScore(float score) { maxScore_ = score; }
  Ref<Transform> FlyCenter() const { return score_->Host().Transform(); }

  void OnCreated() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void ShowScore(float score);

  Ref<UiRect> mask_;  // cuts the tower at its height; portrait and number ride on top
  Ref<Image> tower_;
  Ref<VSTeamHeadControl> head_;
  Ref<Label> score_, nameText_;
  Ref<Particles> scoreParticle_;
  Ref<SceneObject> scoreCircleAnim_, crown_;  // the winner's, behind the portrait and above it
  int curScoreNum_ = 0;
  float scoreSpeed_ = 3000, maxScore_ = 10000;
};

class ScorePanelControl : public GameView {
 public:
  Ref<ScoreEffectControl> _myScore, _opponentScore;

  void ShowPanel();
  // A full bar, which fills in three seconds.
  void SetMaxScore(int score);
  void AddScore(int mine, int theirs);
  // While another panel counts, there is one pair of numbers on the screen.
  void ShowNumbers(bool areOn);
  void PlayWinnerAnim(bool win);
  // Both towers sink into the ground.
  void HidePanel();

  Ref<Transform> FlyCenter1() const { return _myScore->FlyCenter(); }
  Ref<Transform> FlyCenter2() const { return _opponentScore->FlyCenter(); }

  void Members(MemberList& list) override;

 private:
  Inject<Game::ContestData> contestData_{this};

  Ref<SceneObject> mainPanel_;
};

}  // namespace Game
