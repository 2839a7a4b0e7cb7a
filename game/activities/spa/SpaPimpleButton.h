// Needle and swab: each has to touch every pimple once, in any order.
#pragma once

#include "engine/view/Particles.h"
#include "engine/view/Texture.h"
#include "game/activities/spa/SpaDragButton.h"

namespace Game {

class SpaPimpleButton : public SpaDragButton {
 public:
  bool IsWanted() const override;

  void OnStarted() override;
  void OnButtonPress(bool press) override;
  void Members(MemberList& list) override;

 protected:
  void OnTaken() override;
  void OnUsed() override;
  void OnLeft() override;
  // Whichever tool treats the last one reports it.
  SpaCategory Step() const override { return SpaCategory::Pimple; }

 private:
  bool IsNeedle() const { return category_ == SpaCategory::Pimple; }
  bool IsTreated(int index) const;
  void Prepare();
  // A tool that has touched every pimple pales, so that the player takes the other one.
  void ShowWhetherDone() const;
  void Treat(int index);

  std::shared_ptr<Texture> canvasMask_;
  std::shared_ptr<MivoMakeupPattern> pattern_;
  Ref<Particles> singleEffectParticle_;  // shared by both tools
};

}  // namespace Game
