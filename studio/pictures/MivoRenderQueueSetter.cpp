#include "studio/pictures/MivoRenderQueueSetter.h"

#include "engine/scene/SceneObject.h"
#include "engine/view/Renderer.h"

namespace Tamsel {

int MivoRenderQueue::GetQueueValue(RenderQueue queue) {
  switch (queue) {
    case RenderQueue::Background:
      return 1000;
    case RenderQueue::AlphaTest:
      return 2450;
    case RenderQueue::Transparent:
      return 3000;
    case RenderQueue::Overlay:
      return 4000;
    default:
      return 2000;
  }
}

void MivoRenderQueue::Members(MemberList& list) {
  list("queue", queue);
  list("offset", offset);
}

std::shared_ptr<Material> MivoRenderQueueSetter::TargetMaterial() {
  if (!targetMaterial_) {
    if (const Ref<Renderer> renderer = Host().Get<Renderer>()) targetMaterial_ = renderer->OwnMaterial();
  }
  return targetMaterial_;
}

void MivoRenderQueueSetter::Execute() {
  if (const auto material = TargetMaterial()) material->SetQueue(targetQueue_.Value());
}

void MivoRenderQueueSetter::SetQueue(RenderQueue queue, int offset) {
  targetQueue_ = {queue, offset};
  Execute();
}

void MivoRenderQueueSetter::OnStarted() {
  if (executeOnStart_) Execute();
}

void MivoRenderQueueSetter::Members(MemberList& list) {
  Component::Members(list);
  list("executeOnStart", executeOnStart_);
  list("targetMaterial", targetMaterial_);
  list("targetQueue", targetQueue_);
}

}  // namespace Tamsel
