#include "studio/texts/MivoLocalizeView.h"

#include "engine/assets/Resources.h"
#include "engine/ui/Label.h"
#include "studio/texts/MivoLocalization.h"

namespace Tamsel {

void LocalizedElement::Show(const SceneObject& object) {
  const Ref<Label> label = object.Get<Label>();
  if (key.empty() && label) key = label->Text();
  if (key.empty()) return;
  const std::string value = MivoLocalization::Get(key);
  if (value.empty()) return;
  if (label) label->SetText(value);
  const Ref<Image> image = object.Get<Image>();
  const auto sprite = image ? Resources::Load<Sprite>(value) : nullptr;
  if (!sprite) return;
  image->SetSprite(sprite);
  if (resetImageSize) image->UseSpriteSize();
}

void LocalizedElement::Members(MemberList& list) {
  list("key", key);
  list("resetImageSize", resetImageSize);
}

// ---- In a context

void MivoLocalizeView::AddListeners() {
  GameView::AddListeners();
  Listen(updateSignal_, &MivoLocalizeView::OnLocalize);
}

// ---- The logo

void GameLogoUILocalize::OnStarted() {
  const MivoLanguage language = MivoLanguageSetting::GetDeviceLanguage();
  const bool isChinese =
      language == MivoLanguage::ChineseSimplified || language == MivoLanguage::ChineseTraditional;
  if (image_) image_->SetSprite(isChinese ? chinese_ : english_);
}

void GameLogoUILocalize::Members(MemberList& list) {
  Component::Members(list);
  list("image", image_);
  list("english", english_);
  list("chinese", chinese_);
}

}  // namespace Tamsel
