#include "game/common/OneLine.h"

#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"

namespace Game {

void WriteInOneLine(Label& label, const std::string& text, float fontSize) {
  label.SetText(text);
  label.SetFontSize(fontSize);
  const float room = UiRect::Of(label.Host())->Width() / label.PreferredWidth();
  if (room < 1) label.SetFontSize(fontSize * room);
}

}  // namespace Game
