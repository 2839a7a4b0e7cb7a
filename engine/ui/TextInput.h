// A field for one line of text. A click begins the editing; Return, Escape or a touch elsewhere ends it.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/ui/Control.h"

namespace engine {

class Label;

class TextInput final : public Control {
 public:
  const std::string& Text() const { return text_; }
  void SetText(std::string text);
  // Shows the text as it is typed.
  const Ref<engine::Label>& Label() const { return label_; }
  void SetLabel(const Ref<engine::Label>& label);
  // Gets the text when the editing has ended.
  Event<std::string>& Ended() { return ended_; }
  // The same after that, when it was Return that ended it.
  Event<std::string>& Entered() { return entered_; }

  // Asked for each character that is typed, with the text before it and the place in characters. Gives the
  // character that shall stand there, or 0 to refuse it.
  using Check = std::function<char32_t(const std::string& text, int index, char32_t character)>;
  const Check& Validator() const { return validator_; }
  void SetValidator(Check validator) { validator_ = std::move(validator); }

  // Only one field is edited at a time.
  void Begin();
  void End();
  bool Editing() const { return isEditing_; }

  void Members(MemberList& list) override;
  void OnActivated() override { Show(); }
  void OnDeactivated() override { End(); }
  void OnFrame() override;

 protected:
  void Use(const PointerEvent& event) override;

 private:
  bool Insert(char32_t character);
  void Insert(std::string_view text);
  void Show();
  float Scroll() const;
  Rect Place() const;

  std::string text_;
  Ref<engine::Label> label_;
  Event<std::string> ended_, entered_;
  Check validator_;
  bool isEditing_ = false;
  std::size_t cursor_ = 0;      // in bytes
  std::size_t unfinished_ = 0;  // before it: what an input method may still change
  float scroll_ = 0;            // of the label
};

}  // namespace engine
