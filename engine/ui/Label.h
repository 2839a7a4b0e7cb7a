// A text in the middle of its rectangle's height. It breaks lines at the rectangle's width and at line feeds,
// and obeys the marks <b>, <color=name> and <color=#RRGGBB>.
#pragma once

#include <boost/describe/enum.hpp>
#include <optional>
#include <string>

#include "engine/ui/UiElement.h"
#include "engine/view/Text.h"

namespace engine {

enum class TextAlign { Left, Centre, Right };
BOOST_DESCRIBE_ENUM(TextAlign, Left, Centre, Right)

class Label : public UiElement {
 public:
  const std::string& Text() const { return text_; }
  void SetText(std::string text) { text_ = std::move(text); }
  float FontSize() const { return fontSize_; }
  void SetFontSize(float size) { fontSize_ = size; }
  TextAlign Align() const { return align_; }
  void SetAlign(TextAlign align) { align_ = align; }
  // Off: marks are shown as they are written, as in what players type.
  bool HasMarks() const { return hasMarks_; }
  void SetHasMarks(bool hasMarks) { hasMarks_ = hasMarks; }

  // Instead of breaking lines, shows the part of the text that begins so far from its start and fits into
  // the rectangle.
  void SetScroll(std::optional<float> scroll) { scroll_ = scroll; }

  // The width that the text would have without breaking.
  float PreferredWidth() const { return Lines().PreferredWidth(); }
  // The text as it stands in its rectangle now.
  const TextLayout& Lines() const;
  // From which its lines count, in the rectangle's own space.
  Vector2 UpperLeft() const;

  static constexpr float kCursorWidth = 3;
  // Shows a text cursor before the byte at this place of the text.
  void SetCursor(std::optional<std::size_t> index) { cursor_ = index; }

  void Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) override;
  void Members(MemberList& list) override;

 private:
  std::string text_;
  float fontSize_ = 32;
  TextAlign align_ = TextAlign::Centre;
  bool hasMarks_ = true;
  std::optional<float> scroll_;
  std::optional<std::size_t> cursor_;
  // Made again only when the text or its place has changed.
  mutable TextLayout lines_;
  mutable std::string laidOut_;
  mutable bool isLaidOut_ = false;
};

}  // namespace engine
