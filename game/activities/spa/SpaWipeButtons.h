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
  // The index of the place that a touch treats; -1 for none.
  virtual int FindPlace(Vector2 touch) const = 0;
  virtual void OnTreated() {}
  // The tool's tip is on the face, or has left it.
  virtual void OnTouch(bool /*isOnFace*/) {}
};

class SpaPouchButton : public SpaWipeButton {
 protected:
  void OnTaken() override;
  void OnLeft() override;
  SpaItemData& Places() const override { return SpaData::Instance().PouchPosition(IsGirl()); }
  const char* Sound() const override { return "spa_08_eyebags"; }
  int FindPlace(Vector2 touch) const override;
  void OnTreated() override { Character().ShowPouchGuide(); }
};

class SpaConcealerButton : public SpaWipeButton {
 public:
  void Members(MemberList& list) override;

 protected:
  SpaItemData& Places() const override { return SpaData::Instance().ConcealerPosition(IsGirl()); }
  const char* Sound() const override { return "spa_09_concealer"; }
  int FindPlace(Vector2 touch) const override;
  void OnTouch(bool isOnFace) override;

 private:
  Ref<Particles> particle_;
};

}  // namespace Game
