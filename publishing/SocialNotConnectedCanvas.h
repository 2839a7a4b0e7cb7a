#pragma once

#include <string>

#include "engine/ui/UiRect.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Tells the player that something needs the internet. It lies over everything until it is closed.
class SocialNotConnectedCanvas : public Component {
 public:
  // A new one from the template; none, after an error, when that is missing.
  static Ref<SocialNotConnectedCanvas> Show(const std::string& name);
  static bool IsShown() { return shown_ != nullptr; }
  // For the back key; false when none is shown.
  static bool CloseShown();
  void Close();

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  static inline Ref<SocialNotConnectedCanvas> shown_;  // the last one

  Ref<UiRect> mainPanelRectTransform_;
};

}  // namespace Orvane
