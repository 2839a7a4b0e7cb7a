// The base of all buttons. It answers a finger at once: it grows, shows its pressed picture and is heard. A
// click is told to the whole game by MivoUIButtonClickSignal, and to those who asked this button itself.
//
// One that does not answer has something over it, such as a popup's mask or a picture that nobody sees:
// Pointers::Hit tells what. Or its IsTouchEnabled() says no: somebody holds a TouchLock, its popup is
// closing, or its own class lets it rest. What was pressed before still comes to rest. Or the finger does not
// count: it taps on (Pointers::TapsOn), has stopped a fast list, or another one was there first
// (Input::MultiTouch).
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Sprite.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/MivoUIButtonSignals.h"
#include "studio/sound/MivoAudioID.h"
#include "studio/values/MivoOptionalProperty.h"

namespace engine {
class Camera;
}

namespace Tamsel {

// A sound's number or its name.
using MivoUIButtonAudioProperty = MivoAlternativeProperty<MivoAudioID, std::string>;

class MivoUINormalButton : public GameView,
                           public PointerDownHandler,
                           public PointerUpHandler,
                           public PointerClickHandler {
 public:
  // When it is heard.
  enum class AudioPlayType { PressDown, Click };
  BOOST_DESCRIBE_NESTED_ENUM(AudioPlayType, PressDown, Click)

  // How much it grows under a finger, and the picture that it shows then.
  MivoOptionalFloatProperty pressScale{1.1f};
  MivoOptionalSpriteProperty pressSprite;
  // Off: it answers a finger, but no click counts.
  bool handleClick = true;
  MivoUIButtonAudioProperty clickAudio{MivoAudioID::Button_Click_01};
  AudioPlayType audioPlayType = AudioPlayType::PressDown;

  // ---- Which button it is. Writing the id makes it the one in force, and so does writing the key.

  bool UseButtonID() const { return buttonId_.FirstUsed(); }
  void SetUseButtonID(bool use) { buttonId_.SetFirstUsed(use); }
  // None when the key is in force.
  MivoUIButtonID ButtonID() const { return buttonId_.First(); }
  void SetButtonID(MivoUIButtonID id) { buttonId_ = id; }
  // Empty when the id is in force.
  std::string ButtonKey() const { return buttonId_.Second(); }
  void SetButtonKey(std::string key) { buttonId_ = std::move(key); }

  // Called after the signal.
  Event<Ref<MivoUINormalButton>>& OnClickEvent() { return clickEvent_; }

  virtual bool IsTouchEnabled() const;
  const Ref<Image>& MainImage() const { return mainImage_; }
  // The one that draws it.
  Ref<Camera> uiCamera() const;

  virtual void OnButtonPress(bool press);
  virtual void SwitchSpriteOnPress(bool press);
  // What a click does. Nobody asks any more whether it counts.
  virtual void OnClick();

  // Clicks it like a finger does, for controls that templates wire to it.
  void OnButtonClick();
  // Of MivoUIButtonTriggerClickSignal: clicks it when it is meant.
  void OnTriggerClick(MivoUIButtonIDProperty id);
  void PlayTapSound();

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;

  // The main image's picture at rest, from now on.
  void SetOriginalSprite(std::shared_ptr<Sprite> sprite);

  Inject<MivoUIButtonClickSignal> uiButtonClickSignal_{this};

 private:
  MivoUIButtonIDProperty buttonId_;
  Ref<Image> mainImage_;
  Vector3 originalScale_{1};
  std::shared_ptr<Sprite> originalSprite_;
  int pressTween_ = 0;
  bool isPressed_ = false;  // looks so
  Event<Ref<MivoUINormalButton>> clickEvent_;
};

}  // namespace Tamsel
