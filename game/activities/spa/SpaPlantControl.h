// The panel that slides in beside the face with the tools of the present step. While the player rests, a hand
// shows the way of the next tool to the face.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "game/activities/spa/SpaCategory.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/RestGuide.h"
#include "scenes-ui/GameView.h"

namespace Game {

class GameSpaNozzleItemView;

class SpaPlantControl : public GameView {
 public:
  // The old tools slide out, those of this step in. A later call replaces one that is under way.
  void OnCategoryClick(SpaCategory category);
  // A tool has done its work: the panel is away until the next step.
  void Hide();

  // Raised once, when the present tools are no longer wanted.
  Event<>& Leaving() { return leaving_; }
  // In which a tool hangs while a finger holds it, above everything else.
  const Ref<Transform>& DragRoot() const { return dragRoot_; }
  const Ref<GameSpaNozzleItemView>& nozzle() const { return nozzle_; }
  // Where things lie that stay on the face when the panel has gone.
  Transform& Beside() const { return Host().Parent()->Transform(); }
  void LayOnFace(SceneObject& thing) const;
  // Where a place on the face is for children of "parent": the interface keeps clear of a notch, the face
  // does not.
  Vector3 OnFace(const Transform& parent, Vector3 placeWithoutNotch) const;
  // It has done its work there: until it is taken, the hint shows its way to the tray.
  void AskToTake(SceneObject& thing, const Ref<Transform>& slot) { toTake_.emplace_back(&thing, slot); }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  Routine SwitchPlant(std::string name);
  Routine MoveTo(Vector3 position);
  void ShowWay(KvGuideManager& guide) const;

  Inject<SpaCategorySignal> categorySignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  Vector3 showOffset_{0};  // the way in
  Ref<SceneObject> mask_;  // takes the touches while the panel is away or moves
  Ref<GameSpaNozzleItemView> nozzle_;
  Ref<Transform> dragRoot_;
  Ref<Transform> face_;  // its middle, in the interface
  Ref<SceneObject> wayOn_;

  SpaCategory curCategory_ = SpaCategory::None;
  Ref<SceneObject> plant_;
  Vector3 hidePos_{0}, showPos_{0};
  std::vector<std::pair<Ref<SceneObject>, Ref<Transform>>> toTake_;  // from the face, and where to
  bool isMoving_ = false;
  bool isUsedUp_ = false;  // hidden by a tool: even the same step needs new ones
  RoutineHandle switch_;
  Event<> leaving_;
  RestGuide restGuide_{4};
};

}  // namespace Game
