// A button that pulses, so that a child finds it without a word.
#pragma once

#include "game/Game.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/values/MivoRange.h"

namespace Game {

class MivoUITweenScaleButton : public MivoUINormalButton {
 public:
  bool TweenScaleEnable = true;
  bool startAutomatically = true;
  bool ignoreTimeScale = true;
  float pingpongTime = 0.8f;  // one way
  MivoVector3Range scaleRange{Vector3(1), Vector3(1.1f)};

  void PlayTweenScale();

  void OnButtonPress(bool press) override;
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void Pulse(Vector3 from, Vector3 to);
};

}  // namespace Game
