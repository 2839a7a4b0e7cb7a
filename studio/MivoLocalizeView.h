// Components that show a text or a picture in the player's language.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "scenes-ui/GameView.h"
#include "studio/MivoLocalizationModule.h"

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

// Follows every change of the language.
class MivoLocalizeView : public GameView {
 public:
  virtual void OnLocalize() { element.Show(Host()); }

  void OnStarted() override;
  void OnActivated() override;
  void Members(MemberList& list) override;

  LocalizedElement element;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  Inject<MivoLanguageUpdateSingal> updateSignal{this};
  bool isStarted_ = false;
};

// For places without a context.
class GameUILocalizeView : public Component {
 public:
  virtual void OnLocalize() { element.Show(Host()); }

  void OnStarted() override;
  void OnActivated() override;
  void Members(MemberList& list) override;

  LocalizedElement element;

 private:
  bool isStarted_ = false;
};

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
