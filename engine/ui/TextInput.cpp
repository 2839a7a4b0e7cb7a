#include "engine/ui/TextInput.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

Ref<TextInput> edited;

bool IsInside(char byte) {
  return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

// The start of the character before or behind the place.
std::size_t Before(const std::string& text, std::size_t place) {
  while (place > 0 && IsInside(text[--place])) {
  }
  return place;
}
std::size_t Behind(const std::string& text, std::size_t place) {
  if (place < text.size()) ++place;
  while (place < text.size() && IsInside(text[place])) ++place;
  return place;
}

}  // namespace

void TextInput::Members(MemberList& list) {
  Control::Members(list);
  list("text", text_);
  list("label", label_);
  list("ended", ended_);
}

void TextInput::SetText(std::string text) {
  text_ = std::move(text);
  cursor_ = text_.size();
  unfinished_ = 0;
  Show();
}

void TextInput::SetLabel(const Ref<engine::Label>& label) {
  label_ = label;
  Show();
}

void TextInput::Show() {
  if (!label_) return;
  // Players may type anything, marks too.
  label_->SetHasMarks(false);
  label_->SetText(text_);
  label_->SetScroll(scroll_ = Scroll());
  const bool isSeen = isEditing_ && std::fmod(Time::Real(), 1.0) < 0.5;
  label_->SetCursor(isSeen ? std::optional(cursor_) : std::nullopt);
  if (isEditing_) Input::SetTypingPlace(Place());
}

Rect TextInput::Place() const {
  const UiRect* rect = UiRect::Of(Host());
  if (!rect) return {};
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const auto onScreen = [&](Vector2 point) {
    const Vector3 place = rect->ToWorld(Vector3(point, 0));
    return Vector2(canvas && canvas->Camera() ? canvas->Camera()->WorldToScreen(place) : place);
  };
  const Vector2 low = onScreen(rect->Area().Low()), size = onScreen(rect->Area().High()) - low;
  return {low.x, low.y, size.x, size.y};
}

// As little as brings the cursor into sight.
float TextInput::Scroll() const {
  const UiRect* rect = UiRect::Of(label_->Host());
  if (!isEditing_ || !rect) return 0;
  const float room = rect->Width() - engine::Label::kCursorWidth;
  const float cursor = label_->Lines().Cursor(cursor_).x, end = label_->PreferredWidth();
  return std::max(std::min({std::max(scroll_, cursor - room), cursor, end - room}), 0.0f);
}

void TextInput::Begin() {
  if (isEditing_ || !IsOn()) return;
  if (edited) edited->End();
  edited = this;
  isEditing_ = true;
  cursor_ = text_.size();
  Input::SetTyping(true);
  Show();
}

void TextInput::End() {
  if (!std::exchange(isEditing_, false)) return;
  edited = nullptr;
  unfinished_ = 0;
  Input::SetTyping(false);
  Show();
  ended_.Raise(text_);
}

void TextInput::Use(const PointerEvent& event) {
  Begin();
  // The finger leads away from an open word, which is done with that. Its input method has to hear of it.
  if (std::exchange(unfinished_, 0) > 0) {
    Input::SetTyping(false);
    Input::SetTyping(true);
  }
  const UiRect* rect = label_ ? UiRect::Of(label_->Host()) : nullptr;
  if (!rect) return;
  // The cursor goes to the nearest gap between letters.
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const Vector2 point =
      rect->FromScreen(event.position, canvas ? canvas->Camera() : nullptr) - label_->UpperLeft();
  const auto distance = [&](std::size_t place) {
    return glm::distance(label_->Lines().Cursor(place) + Vector2(0, label_->FontSize() * 0.3f), point);
  };
  for (std::size_t place = 0;; place = Behind(text_, place)) {
    if (distance(place) < distance(cursor_)) cursor_ = place;
    if (place == text_.size()) break;
  }
  Show();
}

// False when the field refuses it.
bool TextInput::Insert(char32_t character) {
  if (validator_) {
    int index = 0;
    for (std::size_t place = 0; place < cursor_; place = Behind(text_, place)) ++index;
    character = validator_(text_, index, character);
    if (!character) return false;
  }
  std::string typed;
  AppendCharacter(typed, character);
  text_.insert(cursor_, typed);
  cursor_ += typed.size();
  return true;
}

void TextInput::Insert(std::string_view text) {
  // Some emoji are made of several, joined by a sign. Where that is refused, what it joins goes with it: of a
  // mermaid, the sign for a woman would be left.
  constexpr char32_t kJoiner = 0x200D;
  for (bool isJoined = false; !text.empty();) {
    const char32_t character = TakeCharacter(text);
    isJoined = !isJoined && !Insert(character) && character == kJoiner;
  }
}

void TextInput::OnFrame() {
  if (!isEditing_) return;
  // An open word comes anew in each frame, until it is typed or given up.
  cursor_ -= unfinished_;
  text_.erase(cursor_, std::exchange(unfinished_, 0));
  const std::string typed = Input::Typed();
  for (std::string_view rest = typed; !rest.empty();) {
    const std::size_t length = std::min(rest.find_first_of("\b\n\x1b"), rest.size());
    Insert(rest.substr(0, length));
    rest.remove_prefix(length);
    if (rest.empty()) break;
    const char key = rest[0];
    rest.remove_prefix(1);
    if (key == '\b') {
      const std::size_t from = Before(text_, cursor_);
      text_.erase(from, cursor_ - from);
      cursor_ = from;
    } else {
      End();
      if (key == '\n') entered_.Raise(text_);
      return;
    }
  }
  // Behind what is typed: a key that finishes a word comes along with that.
  if (Input::KeyDown(Key::Left)) cursor_ = Before(text_, cursor_);
  if (Input::KeyDown(Key::Right)) cursor_ = Behind(text_, cursor_);
  if (Input::KeyDown(Key::Home)) cursor_ = 0;
  if (Input::KeyDown(Key::End)) cursor_ = text_.size();
  if (Input::KeyDown(Key::Delete)) text_.erase(cursor_, Behind(text_, cursor_) - cursor_);
  // It counts like the rest: whoever taps on a button now has typed it.
  const std::size_t from = cursor_;
  Insert(Input::Unfinished());
  unfinished_ = cursor_ - from;
  for (const Touch& touch : Input::Touches()) {
    if (touch.phase != TouchPhase::Began) continue;
    const Ref<SceneObject> hit = Pointers::Hit(touch.position);
    if (!hit || !hit->IsBelow(Host())) return End();
  }
  if (isEditing_) Show();
}

}  // namespace engine
