// Paints cleanser or mask on the face, where the finger goes. It is done when all of the face is covered.
#pragma once

#include "engine/ui/Image.h"
#include "engine/view/Texture.h"
#include "game/activities/spa/SpaDragButton.h"

namespace Game {

class SpaMaskControl;

class SpaCleanserButton : public SpaDragButton {
 public:
  // Called whenever one is taken.
  static inline Callback<> m_callBack;

  void OnStarted() override;
  void OnButtonPress(bool press) override;
  void Members(MemberList& list) override;

 protected:
  void OnTaken() override;
  void OnUsed() override;
  void OnLeft() override;
  void FreeFace() override;
  void OnReleased() override;

 private:
  void Prepare();
  void Cover(const SpaTouch& touch);

  Ref<Image> iconImage_;
  std::shared_ptr<Texture> brushMask_;   // the brush is half as wide
  std::shared_ptr<Texture> canvasMask_;  // what is painted
  std::shared_ptr<MivoMakeupPattern> pattern_;
  Ref<SpaMaskControl> maskControl_;  // none for the cleanser
  bool inPlaySound_ = false;
};

}  // namespace Game
