#include "publishing/TouchBlock.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace Orvane {

void TouchBlock::Cover() {
  for (const Ref<Camera>& camera : Camera::All()) {
    if (std::ranges::find(cameras_, camera, &BlockedCamera::camera) == cameras_.end())
      cameras_.push_back({camera, camera->TouchLayers()});
    camera->SetTouchLayers(0);
  }
  for (const Ref<Canvas>& canvas : Canvas::All()) {
    Ref<FadeGroup> group = canvas->Host().Get<FadeGroup>();
    const bool isAdded = !group;
    if (isAdded) group = canvas->Host().Add<FadeGroup>();
    if (std::ranges::find(groups_, group, &BlockedGroup::group) == groups_.end())
      groups_.push_back({group, isAdded, group->Usable(), group->Touchable()});
    group->SetUsable(false);
    group->SetTouchable(false);
  }
}

TouchBlock::~TouchBlock() {
  for (const auto& [camera, touchLayers] : cameras_) {
    if (camera) camera->SetTouchLayers(touchLayers);
  }
  for (const auto& [group, isAdded, isUsable, isTouchable] : groups_) {
    if (!group) continue;
    group->SetUsable(isUsable);
    group->SetTouchable(isTouchable);
    if (isAdded) Destroy(Ref<Component>(group));
  }
}

}  // namespace Orvane
