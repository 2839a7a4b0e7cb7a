// Leads through the steps of a visit: the strip with their buttons, the tools that each step brings, and its
// score. A drag beside the interface moves the shower or turns the character.
#pragma once

#include <optional>
#include <set>
#include <vector>

#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "game/activities/spa/SpaCategoryButton.h"
#include "game/activities/spa/SpaPlantControl.h"
#include "game/progress/ProgressSignals.h"
#include "studio/screens/GestureSignals.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Game {

class SpaCategoryControl : public GameView {
 public:
  // Called whenever the scene is dragged.
  Callback<> m_dragAction;

  // Makes the buttons and opens the first step. The character must be there.
  void InitCategory();
  // One that was passed over, once the perfume has ended the visit: it comes only when it is tapped.
  Ref<SceneObject> OpenStep() const;

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  // ---- Steps
  void OnCategoryClick(Ref<SpaCategoryButton> button);
  // Once the shower has left. Only the last one asked for comes.
  void SetCategoryLater(SpaCategory category);
  void OnNozzleHidden();
  void SetCategory(SpaCategory category);
  static void PrepareStep(SpaCategory category);
  void SetNext(SpaCategory category);
  void SetFinished(SpaCategory category);
  void StarScore(SpaCategory category);
  void CheckSelectStates();
  void CheckScorll();
  static void StopNosestripGuide();

  // ---- Drags
  void OnSceneDrag(DragGesture gesture);
  void OnDragStart(const DragGesture& gesture);
  void OnDragEnd();

  Inject<SpaNextSignal> nextSingal_{this};
  Inject<SpaCategorySignal> categorySignal_{this};
  Inject<DragGestureSignal> dragGestureSignal_{this};
  Inject<GenerateStarSingal> generateStarSingal_{this};

  Ref<Collider> uiCollider_;  // of the strip and the panel
  Ref<Camera> uiCamera_;
  Ref<MivoScrollControl> categoryScroll_;
  Ref<SpaPlantControl> plantControl_;
  Ref<GameSpaNozzleItemView> nozzleView_;

  SpaCategory category_ = SpaCategory::Cleanser;
  std::optional<SpaCategory> requested_;
  Ref<SpaCategoryButton> selectedButton_;
  bool isRelieved_ = false;  // a step has just been done
  std::vector<Ref<SpaCategoryButton>> buttonList_;
  std::set<SpaCategory> scored_;
  bool isUGUITouched_ = false, isDragRotating_ = false, inDragNozzle_ = false;
};

}  // namespace Game
