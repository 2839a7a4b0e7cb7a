// The panel with the nose strip: shows where the strip belongs, and brings the tray for it.
#pragma once

#include <vector>

#include "engine/scene/Template.h"
#include "game/activities/spa/SpaNosestripButton.h"
#include "game/activities/spa/SpaTrayView.h"

namespace Game {

class SpaNosestripControl : public Component {
 public:
  void StopsGuide();
  void HidePlant();
  void OnMoveEnd(Ref<SpaNosestripButton> button, bool inUsing);

  void OnStarted() override;
  void OnLateFrame() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  Routine Blink();

  Ref<SceneObject> guide_;  // on the nose
  RoutineHandle blink_;
  std::vector<Ref<SpaNosestripButton>> buttons_;
  Ref<SpaPlantControl> plantControl_;
  std::shared_ptr<Template> trayTemplate_;
  Ref<SpaTrayView> tray_;
};

}  // namespace Game
