#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "engine/scene/Component.h"
#include "studio/values/MivoDetectableValue.h"

namespace Tamsel {

// Hangs an interface object on one of nine points of its parent.
class MivoUIAnchor : public Component {
 public:
  enum class AnchorPos {
    TopLeft = 1,
    Top,
    TopRight,
    MiddleLeft,
    Middle,
    MiddleRight,
    BottomLeft,
    Bottom,
    BottomRight
  };
  BOOST_DESCRIBE_NESTED_ENUM(AnchorPos, TopLeft, Top, TopRight, MiddleLeft, Middle, MiddleRight, BottomLeft,
                             Bottom, BottomRight)

  // Changes show in the next frame.
  AnchorPos anchorPos = AnchorPos::Middle;

  // Changes show at once.
  AnchorPos UIAnchorPos() const { return detectable_ ? detectable_->Value() : anchorPos; }
  void SetUIAnchorPos(AnchorPos position);
  void UpdateAnchor(AnchorPos position);

  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  std::optional<MivoDetectableValue<AnchorPos>> detectable_;
};

}  // namespace Tamsel
