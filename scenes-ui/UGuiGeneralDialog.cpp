#include "scenes-ui/UGuiGeneralDialog.h"

#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/core/Members.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "foundation/CoreLogger.h"
#include "foundation/TransformExtensions.h"
#include "kernel/GameApplication.h"
#include "kernel/IAssetManager.h"

namespace Orvane {

void UGuiGeneralDialog::Members(MemberList& list) {
  BaseModalView::Members(list);
  list("closeBtn", closeBtn);
  list("titleContainer", titleContainer);
  list("messageContainer", messageContainer);
  list("imageContainer", imageContainer);
  list("buttonsContainer", buttonsContainer);
  list("buttonsLayeout", buttonsLayeout);
  list("buttonTemplate", buttonTemplate);
  list.Operation("OnCloseClick", &UGuiGeneralDialog::OnCloseClick);
}

void UGuiGeneralDialog::OnCreated() {
  BaseModalView::OnCreated();
  assetManager_ = GameApplication::Instance()->AssetManager();
  titleTxt_ = titleContainer->Find<Label>(Scope::All);
  messageTxt_ = messageContainer->Find<Label>(Scope::All);
}

void UGuiGeneralDialog::Close() {
  Pointers::LetFingerRest();  // whoever taps on would reach what lies below
  CloseModalView();
}

bool UGuiGeneralDialog::OnBackButtonPress() {
  if (data_->hasCloseButton) Close();
  return true;
}

void UGuiGeneralDialog::SetData(std::shared_ptr<GeneralDialogData> data) {
  data_ = std::move(data);
  InitFromData();
}

void UGuiGeneralDialog::InitFromData() {
  const auto show = [](const Ref<SceneObject>& container, const Ref<Label>& label, const std::string& text) {
    container->SetActive(!text.empty());
    label->SetText(text);
  };
  closeBtn->SetActive(data_->hasCloseButton);
  show(titleContainer, titleTxt_, data_->title);
  show(messageContainer, messageTxt_, data_->message);
  InsertImage(data_->imageTemplatePath);
  ClearButtons();
  buttonsContainer->SetActive(!data_->buttons.empty());
  for (const auto& button : data_->buttons) AddButton(button);
}

void UGuiGeneralDialog::InsertImage(const std::string& path) {
  const auto picture = path.empty() ? nullptr : assetManager_->GetResource<Template>(path);
  imageContainer->SetActive(picture != nullptr);
  if (picture) {
    RemoveAllChildren(imageContainer->Transform());
    Instantiate(picture)->SetParent(imageContainer, Keep::Local);
  } else if (!path.empty()) {
    CoreLogger::LogWarning("UGuiGeneralDialogController",
                           Format("the picture template {0} was not found", path));
  }
}

void UGuiGeneralDialog::ClearButtons() {
  RemoveAllChildren(buttonsLayeout->Transform());
}

void UGuiGeneralDialog::AddButton(const std::shared_ptr<BasicDialogButtonData>& button) {
  const Ref<SceneObject> object = Instantiate(buttonTemplate);
  if (const auto label = object->Find<Label>()) label->SetText(button->caption);
  object->Get<Button>()->Clicked().Add([self = Ref<UGuiGeneralDialog>(this), button] {
    // Whatever the action does, the player gets rid of the box.
    Guard(self.Get(), [&] { button->Dispatch(); });
    if (self) self->Close();
  });
  object->SetParent(buttonsLayeout, Keep::Local);
}

}  // namespace Orvane
