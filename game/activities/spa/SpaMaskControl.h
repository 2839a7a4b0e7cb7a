// The panel of the mask: brush and two slices of cucumber. The face is finished when the mask covers it and
// both slices lie on the eyes. Then a tray comes for the slices, and after them the water.
#pragma once

#include <vector>

#include "engine/scene/Template.h"
#include "game/activities/spa/SpaPasteButton.h"
#include "game/activities/spa/SpaTrayView.h"

namespace Game {

class SpaMaskControl : public GameView {
 public:
  // To be called whenever something has changed on the face.
  void CheckFaceFinished();
  void ShowNozzel();

  void AddCucumber() { ++cucumbercount_; }
  void RemoveCucumber() { --cucumbercount_; }
  bool IsCucumberAddFinished() const { return cucumbercount_ > 1; }
  bool IsCucumberRemoveFinished() const { return cucumbercount_ <= 0; }
  void HideMask();
  void HideCucumber();

  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  void OnPasted(Ref<SpaPasteButton> slice);
  void OnRemoved(Ref<SpaPasteButton> slice);
  void OfferSlices();

  Inject<GameGlobalData> gameGlobalData_{this};

  Ref<SceneObject> cucumberParent_, maskParent_;
  std::shared_ptr<Template> trayTemplate_;

  Ref<SpaPlantControl> plantControl_;
  std::vector<Ref<SpaPasteButton>> cucumbers_;
  Ref<SpaTrayView> tray_;
  int cucumbercount_ = 0;  // on the face
  bool isFinished_ = false;
};

}  // namespace Game
