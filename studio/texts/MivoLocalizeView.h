// Components that show a text or a picture in the player's language.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "scenes-ui/GameView.h"
#include "studio/texts/MivoLocalizationModule.h"

namespace Tamsel {

// Fills the label on its object with the text of the key, and the image with the sprite of that name. Without
// a key, what the label says at the start is one.
class LocalizedElement {
 public:
  std::string key;
  bool resetImageSize = true;  // the image takes the sprite's size

  void Show(const SceneObject& object);
  void Members(MemberList& list);
};

// Shows it whenever its object appears.
template <class Base>
class LocalizingComponent : public Base {
 public:
  LocalizedElement element;

  virtual void OnLocalize() { element.Show(this->Host()); }

  void OnStarted() override {
    Base::OnStarted();
    isStarted_ = true;
    OnLocalize();
  }
  void OnActivated() override {
    Base::OnActivated();
    if (isStarted_) OnLocalize();
  }
  void Members(MemberList& list) override {
    Base::Members(list);
    element.Members(list);
  }

 private:
  bool isStarted_ = false;
};

// Follows every change of the language.
class MivoLocalizeView : public LocalizingComponent<GameView> {
 protected:
  void AddListeners() override;

 private:
  Inject<MivoLanguageUpdateSingal> updateSignal_{this};
};

// For places without a context.
class GameUILocalizeView : public LocalizingComponent<Component> {};

// The game's logo, by the phone's language, which it has in Chinese and in English.
class GameLogoUILocalize : public Component {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Ref<Image> image_;
  std::shared_ptr<Sprite> english_, chinese_;
};

}  // namespace Tamsel
