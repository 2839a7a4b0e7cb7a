#include "scenes-ui/TransitionEffects.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "foundation/CameraUtils.h"

namespace Orvane {
namespace {

void CoverScreen(const std::shared_ptr<Texture>& texture, const Colour& colour) {
  Overlay::SetColour(colour);
  Overlay::Picture({0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())},
                   texture);
}

std::shared_ptr<RenderTarget> ScreenSizedTarget() {
  return std::make_shared<RenderTarget>(Screen::Width(), Screen::Height(), 24);
}

}  // namespace

void SceneFadeOutIn::OnOverlay() {
  const bool isFull = (!fadeOut && CurrentStage() == Stage::Out) || (!fadeIn && CurrentStage() == Stage::In);
  CoverScreen(Texture::White(), {fadeColor.r, fadeColor.g, fadeColor.b, isFull ? 1 : Progress()});
}

void SceneFadeOutIn::Members(MemberList& list) {
  SceneTransition::Members(list);
  list("fadeColor", fadeColor);
  list("fadeIn", fadeIn);
  list("fadeOut", fadeOut);
}

void SceneCrossfade::OnActivate() {
  targetTexture_ = ScreenSizedTarget();
  SceneTransition::OnActivate();
}

void SceneCrossfade::OnStartTransitionOut() {
  if (const Ref<Camera> camera = Camera::Main()) camera->SetTarget(targetTexture_);
}

void SceneCrossfade::OnOverlay() {
  if (CurrentStage() == Stage::Inactive || CurrentStage() == Stage::Done) return;
  const Colour colour = Overlay::Colour();
  CoverScreen(targetTexture_, {colour.r, colour.g, colour.b, CurrentStage() == Stage::In ? Progress() : 1});
}

void ShaderSceneTransition::OnStartTransitionOut() {
  if (material) oldSceneTexture_ = ScreenSizedTarget();
}

// Nobody knows which frame is the old scene's last one.
void ShaderSceneTransition::OnLateFrame() {
  const bool isInOldScene = CurrentStage() == Stage::Out || CurrentStage() == Stage::Limbo;
  if (!isInOldScene || !oldSceneTexture_) return;
  for (const Ref<Camera>& camera : Camera::All()) {
    if (!camera->Target()) camera->Render(oldSceneTexture_);
  }
}

void ShaderSceneTransition::OnStartTransitionIn() {
  if (!material) return;
  const auto cameras = Camera::All();
  const auto wanted = std::ranges::find_if(cameras, [&](const Ref<Camera>& camera) {
    return camera->Host().Name().find(targetCameraName) != std::string::npos;
  });
  const Ref<Camera> camera = wanted == cameras.end() ? Camera::Main() : *wanted;
  if (!camera) return;
  shaderProcessor_ = camera->Host().Add<ShaderProcessor>();
  shaderProcessor_->material = material->Copy();
  shaderProcessor_->material->SetTexture("_tex1", oldSceneTexture_);
  shaderProcessor_->material->SetNumber("_startTime", 0);
  shaderProcessor_->material->SetNumber("_endTime", transitionInMinimalDuration);
  Run(Update());
}

Routine ShaderSceneTransition::Update() {
  const float start = Time::Now();
  for (float elapsed = 0; elapsed < transitionInMinimalDuration; elapsed = Time::Now() - start) {
    if (!shaderProcessor_) co_return;
    shaderProcessor_->material->SetNumber("_now", elapsed);
    co_await NextFrame();
  }
}

void ShaderSceneTransition::OnEndTransitionIn() {
  if (shaderProcessor_) Destroy(shaderProcessor_);
  if (oldSceneTexture_) oldSceneTexture_->Free();
}

void ShaderSceneTransition::Members(MemberList& list) {
  SceneTransition::Members(list);
  list("material", material);
  list("targetCameraName", targetCameraName);
}

}  // namespace Orvane
