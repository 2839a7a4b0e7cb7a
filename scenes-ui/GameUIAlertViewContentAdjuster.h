// Fills an alert. A second button without a caption goes, and the first one moves to the middle.
#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "foundation/Foundation.h"

namespace Orvane {

class GameUIAlertViewContentAdjuster : public Component {
 public:
  void UpdateContent(const std::string& title, const std::string& message, const std::string& buttonOne,
                     const std::string& buttonTwo);
  void Members(MemberList& list) override;

 private:
  // The captions stand directly below their buttons.
  Ref<Label> title_, message_, buttonOne_, buttonTwo_;
  float buttonOffsetX_ = 112;
};

}  // namespace Orvane
