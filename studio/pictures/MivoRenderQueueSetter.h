// Moves a material forward or back in the order of drawing.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>

#include "engine/core/Members.h"
#include "engine/scene/Component.h"
#include "engine/view/Material.h"
#include "studio/Studio.h"

namespace Tamsel {

enum class RenderQueue { Background, Geometry, AlphaTest, GeometryLast, Transparent, Overlay };
BOOST_DESCRIBE_ENUM(RenderQueue, Background, Geometry, AlphaTest, GeometryLast, Transparent, Overlay)

// A place in the order: so much after the start of a stage.
struct MivoRenderQueue {
  RenderQueue queue = RenderQueue::Transparent;
  int offset = 0;

  int Value() const { return GetQueueValue(queue) + offset; }
  static int GetQueueValue(RenderQueue queue);
  void Members(MemberList& list);
};

class MivoRenderQueueSetter : public Component {
 public:
  void Execute();
  void SetQueue(RenderQueue queue, int offset);
  const MivoRenderQueue& TargetQueue() const { return targetQueue_; }
  // The one that was set, else the object's own.
  std::shared_ptr<Material> TargetMaterial();

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  bool executeOnStart_ = true;
  std::shared_ptr<Material> targetMaterial_;
  MivoRenderQueue targetQueue_;
};

}  // namespace Tamsel
