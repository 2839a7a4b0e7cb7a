// Tools that work for as long as they are held: the steamer on the face, the perfume anywhere. A bar below
// them fills. Put down too early, they begin anew.
#pragma once

#include "engine/ui/Image.h"
#include "engine/view/Sprite.h"
#include "game/activities/spa/SpaDragButton.h"

namespace Game {

class SpaSprayButton : public SpaDragButton {
 public:
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void OnTaken() override;
  void OnLeft() override;

  virtual const char* Sound() const = 0;
  // Sprays at this point of the screen. Whether it serves there.
  virtual bool Spray(Vector2 point) = 0;
  virtual void OnFull() {}

 private:
  void Show(float amount);

  Ref<Image> progress_;
  Ref<Transform> particlePos_;
  float amount_ = 0;
};

class SpaSteamButton : public SpaSprayButton {
 public:
  void Members(MemberList& list) override;

 protected:
  void OnTaken() override;
  void OnLeft() override;
  const char* Sound() const override { return "hospital_05_spray"; }
  bool Spray(Vector2 point) override;
  void OnFull() override { Character().EraseTextures(category_); }

 private:
  Ref<Image> iconImage_;
  std::shared_ptr<Sprite> spriteNormal_, spriteDrag_;
};

class SpaPerfumeButton : public SpaSprayButton {
 protected:
  const char* Sound() const override { return "spa_10_perfume"; }
  bool Spray(Vector2 point) override;
  void OnReleased() override;
  // It ends the visit.
  SpaCategory Step() const override { return SpaCategory::None; }
};

}  // namespace Game
