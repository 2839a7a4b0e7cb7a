// The bonus counter. It stays beside the screen, and slides in whenever a bonus comes flying.
#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "engine/view/Particles.h"
#include "game/progress/GameRecordStateModel.h"
#include "game/progress/ProgressSignals.h"
#include "scenes-ui/GameView.h"

namespace Game {

class GameBounsView : public GameView {
 public:
  // A bonus flies here from that place in the world.
  void GenerateBouns(Vector3 position);
  // Empties the counter into a point of the screen, given in fractions of it. The record stays as it is.
  Routine BounsClean(Vector3 viewportPosition);

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  Vector3 Target() const;
  Routine MoveToScene();
  void Slide(bool isIn);
  void ShowCount(int count);

  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GenerateBounsSingal> generateBounsSingal_{this};

  Ref<SceneObject> bounsObject_;  // where they fly
  Ref<Label> bounsCountText_;
  Ref<SceneObject> miniBounsParent_;
  Ref<Particles> bounsParticle_;  // when one arrives
  Ref<SceneObject> flyIcon_;      // flies out when the counter empties; may be missing
  std::string miniBounsItem_ = "miniBounsPerfab";

  int shownCount_ = 0;  // behind the record while a bonus flies, and while the counter empties
  RoutineHandle moveToSceneRoutine_;
};

}  // namespace Game
