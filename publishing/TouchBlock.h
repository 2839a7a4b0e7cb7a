#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Groups.h"
#include "engine/view/Camera.h"
#include "foundation/Foundation.h"

namespace Orvane {

// No touch reaches the game's interface or its cameras while this lives. Then everything is as it was.
class TouchBlock {
 public:
  TouchBlock() { Cover(); }
  ~TouchBlock();
  TouchBlock(const TouchBlock&) = delete;

  // Takes in what has come since.
  void Cover();

 private:
  struct BlockedCamera {
    Ref<Camera> camera;
    std::uint32_t touchLayers;
  };
  struct BlockedGroup {
    Ref<FadeGroup> group;
    bool isAdded, isUsable, isTouchable;
  };
  std::vector<BlockedCamera> cameras_;
  std::vector<BlockedGroup> groups_;
};

}  // namespace Orvane
