// Tools that wipe a trouble off the face, place by place: the roller takes eye bags, the concealer freckles.
#pragma once

#include "engine/view/Particles.h"
#include "game/activities/spa/SpaDragButton.h"

namespace Game {

class SpaWipeButton : public SpaDragButton {
 public:
  void OnStarted() override;

 protected:
  void OnTaken() override;
  void OnUsed() override;
  void OnLeft() override;

  virtual SpaItemData& Places() const = 0;
  virtual const char* Sound() const = 0;
  // How near to the middle of a place it has to come.
  virtual float Reach() const = 0;
  // Somewhere on the face, whether a place was near or not.
  virtual void OnWiped() {}
  // The tool's tip is on the face, or has left it.
  virtual void OnTouch(bool /*isOnFace*/) {}
};

class SpaPouchButton : public SpaWipeButton {
 protected:
  void OnTaken() override;
  void OnLeft() override;
  SpaItemData& Places() const override { return SpaData::Instance().PouchPosition(IsGirl()); }
  const char* Sound() const override { return "spa_08_eyebags"; }
  // As far as it wipes: where no bag is seen any more, none is left.
  float Reach() const override { return 0.0313f; }
  void OnWiped() override { Character().ShowPouchGuide(); }
};

class SpaConcealerButton : public SpaWipeButton {
 public:
  void Members(MemberList& list) override;

 protected:
  SpaItemData& Places() const override { return SpaData::Instance().ConcealerPosition(IsGirl()); }
  const char* Sound() const override { return "spa_09_concealer"; }
  float Reach() const override { return 0.0632f; }
  void OnTouch(bool isOnFace) override;

 private:
  Ref<Particles> particle_;
};

}  // namespace Game
