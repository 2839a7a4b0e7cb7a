// The things that tween components move.
#pragma once

#include "engine/core/Colour.h"
#include "studio/motion/MivoTweenBase.h"
#include "studio/values/MivoRange.h"

namespace Tamsel {

// Of the object's picture, else its text, else its renderer's materials.
class MivoTweenAlpha : public MivoTweenBase {
 public:
  MivoFloatRange alphaRange{0, 1};
  void Members(MemberList& list) override;

 protected:
  void TweenInit(bool reversed) override;
  engine::Tween TweenRun(bool reversed, float time) override;
};

class MivoTweenColor : public MivoTweenBase {
 public:
  MivoColorRange colorRange{Colour(0, 0, 0, 0), Colour(1, 1, 1, 1)};
  void Members(MemberList& list) override;

 protected:
  void TweenInit(bool reversed) override;
  engine::Tween TweenRun(bool reversed, float time) override;
};

// From the anchors of an interface object.
class MivoTweenAnchoredPosition : public MivoTweenBase {
 public:
  MivoVector3Range positionRange{Vector3(0), Vector3(1)};
  void Members(MemberList& list) override;

 protected:
  void TweenInit(bool reversed) override;
  engine::Tween TweenRun(bool reversed, float time) override;
};

class MivoTweenPosition : public MivoTweenBase {
 public:
  MivoVector3Range positionRange{Vector3(0), Vector3(1)};
  bool isLocal = true;
  void Members(MemberList& list) override;

 protected:
  void TweenInit(bool reversed) override;
  engine::Tween TweenRun(bool reversed, float time) override;
};

class MivoTweenRotate : public MivoTweenBase {
 public:
  MivoVector3Range angleRange{Vector3(0), Vector3(1)};  // degrees
  bool isLocal = true;
  void Members(MemberList& list) override;

 protected:
  void TweenInit(bool reversed) override;
  engine::Tween TweenRun(bool reversed, float time) override;
};

class MivoTweenScale : public MivoTweenBase {
 public:
  MivoVector3Range scaleRange{Vector3(1), Vector3(1.1f)};
  void Members(MemberList& list) override;

 protected:
  void TweenInit(bool reversed) override;
  engine::Tween TweenRun(bool reversed, float time) override;
};

}  // namespace Tamsel
