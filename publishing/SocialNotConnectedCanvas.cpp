#include "publishing/SocialNotConnectedCanvas.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/view/Screen.h"

namespace Orvane {

Ref<SocialNotConnectedCanvas> SocialNotConnectedCanvas::Show(const std::string& name) {
  const auto source = Resources::Load<Template>(name);
  if (!source) {
    Log::Error("The template " + name + " is missing");
    return nullptr;
  }
  return shown_ = Instantiate(source)->Find<SocialNotConnectedCanvas>();
}

bool SocialNotConnectedCanvas::CloseShown() {
  if (!shown_) return false;
  shown_->Close();
  return true;
}

void SocialNotConnectedCanvas::Members(MemberList& list) {
  Component::Members(list);
  list("mainPanelRectTransform", mainPanelRectTransform_);
  list.Operation("Close", &SocialNotConnectedCanvas::Close);
}

void SocialNotConnectedCanvas::OnStarted() {
  const ScreenOrientation orientation = Screen::Orientation();
  Log::Info(ClassName(*this) + "::Start: screen orientation is " + EnumName(orientation));
  if (!mainPanelRectTransform_) return;
  const bool isUpright =
      orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown;
  const Vector2 corner = isUpright ? Vector2(0.1f, 0.3f) : Vector2(0.2f, 0.2f);
  mainPanelRectTransform_->SetAnchorLow(corner);
  mainPanelRectTransform_->SetAnchorHigh(Vector2(1) - corner);
  mainPanelRectTransform_->SetMarginLow(Vector2(0));
  mainPanelRectTransform_->SetMarginHigh(Vector2(0));
}

void SocialNotConnectedCanvas::Close() {
  Destroy(Ref<SceneObject>(Host()));
}

}  // namespace Orvane
