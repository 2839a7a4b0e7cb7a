#include "studio/motion/MivoTweens.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Renderer.h"

namespace Tamsel {
namespace {

// What has a colour on the object, in the order in which a tween looks for it.
struct Coloured {
  explicit Coloured(const SceneObject& object) : element(object.Get<Image>()) {
    if (!element) element = object.Get<Label>();
    if (!element) sprite = object.Get<WorldSprite>();
    if (!element && !sprite) renderer = object.Get<Renderer>();
  }
  explicit operator bool() const { return element || sprite || renderer; }

  template <class Change>
  void Apply(const Change& change) const {
    const auto apply = [&](const auto& part) {
      if (part) part->SetColour(change(part->Colour()));
    };
    apply(element);
    apply(sprite);
    if (!renderer) return;
    for (const auto& material : renderer->OwnMaterials()) apply(material);
  }

  Ref<UiElement> element;
  Ref<WorldSprite> sprite;
  Ref<Renderer> renderer;
};

template <class T>
const T& End(const MivoRange<T>& range, bool reversed) {
  return reversed ? range.To() : range.From();
}

}  // namespace

// ---- Alpha

void MivoTweenAlpha::Members(MemberList& list) {
  MivoTweenBase::Members(list);
  list("alphaRange", alphaRange);
}

void MivoTweenAlpha::TweenInit(bool reversed) {
  Coloured(Host()).Apply([alpha = std::clamp(End(alphaRange, reversed), 0.0f, 1.0f)](Colour colour) {
    colour.a = alpha;
    return colour;
  });
}

engine::Tween MivoTweenAlpha::TweenRun(bool reversed, float time) {
  if (!Coloured(Host())) return {};
  return engine::Tween::Alpha(Host(), std::clamp(End(alphaRange, reversed), 0.0f, 1.0f), time);
}

// ---- Colour

void MivoTweenColor::Members(MemberList& list) {
  MivoTweenBase::Members(list);
  list("colorRange", colorRange);
}

void MivoTweenColor::TweenInit(bool reversed) {
  Coloured(Host()).Apply([this, reversed](const Colour&) { return End(colorRange, reversed); });
}

engine::Tween MivoTweenColor::TweenRun(bool reversed, float time) {
  if (!Coloured(Host())) return {};
  return engine::Tween::Tint(Host(), End(colorRange, reversed), time);
}

// ---- Anchored position

void MivoTweenAnchoredPosition::Members(MemberList& list) {
  MivoTweenBase::Members(list);
  list("positionRange", positionRange);
}

void MivoTweenAnchoredPosition::TweenInit(bool reversed) {
  if (UiRect* rect = UiRect::Of(Host())) rect->SetOffset(End(positionRange, reversed));
}

engine::Tween MivoTweenAnchoredPosition::TweenRun(bool reversed, float time) {
  if (!UiRect::Of(Host())) return {};
  return engine::Tween::MoveOffset(Host(), End(positionRange, reversed), time);
}

// ---- Position

void MivoTweenPosition::Members(MemberList& list) {
  MivoTweenBase::Members(list);
  list("positionRange", positionRange);
  list("isLocal", isLocal);
}

void MivoTweenPosition::TweenInit(bool reversed) {
  const Vector3& place = End(positionRange, reversed);
  isLocal ? Host().Transform().SetLocalPosition(place) : Host().Transform().SetPosition(place);
}

engine::Tween MivoTweenPosition::TweenRun(bool reversed, float time) {
  const Vector3& place = End(positionRange, reversed);
  return isLocal ? engine::Tween::MoveLocal(Host(), place, time) : engine::Tween::Move(Host(), place, time);
}

// ---- Angles

void MivoTweenRotate::Members(MemberList& list) {
  MivoTweenBase::Members(list);
  list("angleRange", angleRange);
  list("isLocal", isLocal);
}

void MivoTweenRotate::TweenInit(bool reversed) {
  Host().Transform().SetLocalAngles(End(angleRange, reversed));
}

engine::Tween MivoTweenRotate::TweenRun(bool reversed, float time) {
  const Vector3& angles = End(angleRange, reversed);
  return isLocal ? engine::Tween::RotateLocal(Host(), angles, time)
                 : engine::Tween::Rotate(Host(), angles, time);
}

// ---- Scale

void MivoTweenScale::Members(MemberList& list) {
  MivoTweenBase::Members(list);
  list("scaleRange", scaleRange);
}

void MivoTweenScale::TweenInit(bool reversed) {
  Host().Transform().SetLocalScale(End(scaleRange, reversed));
}

engine::Tween MivoTweenScale::TweenRun(bool reversed, float time) {
  return engine::Tween::Scale(Host(), End(scaleRange, reversed), time);
}

}  // namespace Tamsel
