// The loading screen: a curtain closes over the old scene, two dancers keep the player company while a bar
// fills, and the curtain opens on the new one.
#pragma once

#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureImage.h"
#include "engine/view/Camera.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneTransitionBase.h"

namespace Game {

class GameSceneTransiotion : public MivoSceneTransitionBase {
 public:
  Routine TransitionInAsync() override;
  Routine TransitionOutAsync() override;

  void OnCreated() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void Fill(float share);
  // From 0, open, to 1, closed.
  void MoveCurtain(float share);
  // What is seen in front of the closed curtain, from 0 to 1.
  void ShowStage(float share);
  // Both of the player's characters, as the player dressed them.
  void BringDancers();
  // The dancers are filmed for a picture on the curtain: so only their part of the screen needs depth and
  // smooth outlines.
  void StartFilm();

  Ref<Image> fillImage_;
  Ref<Label> loadingSpot_;
  float timer_ = 0.2f;  // of one step of the dots
  float time_ = 0.01f;

  Ref<SceneObject> cloth_, left_, right_, top_;
  Ref<FadeGroup> stage_;
  Ref<SceneObject> girl_, boy_;  // the dancers' places
  Ref<Camera> camera_;           // sees only them
  Ref<TextureImage> film_;
};

}  // namespace Game
