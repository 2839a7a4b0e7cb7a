#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Sets the text of a label that is the content of a scroll view, and makes it as high as its lines.
inline void SetGrowingText(Label& label, const std::string& text) {
  label.SetText(text);
  UiRect::Of(label.Host())->SetHeight(label.Lines().Size().y);
}

}  // namespace Orvane
