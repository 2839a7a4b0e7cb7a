// The popup of the message box. It builds itself from its data each time it is shown.
#pragma once

#include <memory>
#include <string>

#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/BaseModalView.h"
#include "scenes-ui/GeneralDialogData.h"

namespace engine {
class Label;
}

namespace Orvane {

class IAssetManager;

class UGuiGeneralDialog : public BaseModalView,
                          public IModalDataReceiver<std::shared_ptr<GeneralDialogData>> {
 public:
  Ref<SceneObject> closeBtn;
  Ref<SceneObject> titleContainer, messageContainer, imageContainer, buttonsContainer;
  Ref<SceneObject> buttonsLayeout;           // holds the buttons
  std::shared_ptr<Template> buttonTemplate;  // carries a Button and, on it or below it, a Label

  void SetData(std::shared_ptr<GeneralDialogData> data) override;
  void Close();
  void OnCloseClick() { Close(); }

  void OnCreated() override;
  void Members(MemberList& list) override;

 protected:
  // The same as the close button. Without one the dialog wants an answer.
  bool OnBackButtonPress() override;

 private:
  void InitFromData();
  void InsertImage(const std::string& path);
  void ClearButtons();
  void AddButton(const std::shared_ptr<BasicDialogButtonData>& button);

  std::shared_ptr<GeneralDialogData> data_;
  Ref<IAssetManager> assetManager_;
  Ref<Label> titleTxt_, messageTxt_;
};

}  // namespace Orvane
