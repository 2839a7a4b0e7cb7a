#include "scenes-ui/ListViews.h"

#include "engine/ui/Button.h"
#include "engine/ui/Pointers.h"
#include "kernel/GameApplication.h"
#include "kernel/IAssetManager.h"

namespace Orvane {

void TemplateData::Members(MemberList& list) {
  list("itemTemplate", itemTemplate);
  list("itemTemplatePath", itemTemplatePath);
}

// ---- TemplateList

void TemplateList::Members(MemberList& list) {
  Component::Members(list);
  list("templateDataFirst", templateDataFirst);
  list("templateData", templateData);
  list("itemObjectList", itemObjectList);
}

bool TemplateList::LoadTemplates() {
  if (!GameApplication::Instance()) return false;
  for (TemplateData* data : {&templateDataFirst, &templateData}) {
    if (!data->itemTemplate && !data->itemTemplatePath.empty()) Load(*data, data->itemTemplatePath);
  }
  return true;
}

void TemplateList::Load(TemplateData& data, const std::string& path) {
  if (data.itemTemplate && path == data.itemTemplatePath) return;
  data.itemTemplatePath = path;
  const Ref<IGameApplication> application = GameApplication::Instance();
  data.itemTemplate = application ? application->AssetManager()->GetResource<Template>(path) : nullptr;
  if (!data.itemTemplate) CoreLogger::LogError("GenericViewList", "there is no template at " + path);
}

Ref<SceneObject> TemplateList::AddItemGo() const {
  const bool isFirst = itemObjectList.empty() && templateDataFirst.itemTemplate;
  const std::shared_ptr<Template>& source = (isFirst ? templateDataFirst : templateData).itemTemplate;
  if (source) return Instantiate(source);
  CoreLogger::LogError("GenericViewList", "the template of the items is missing");
  return nullptr;
}

// ---- GoToggle

void GoToggle::Members(MemberList& list) {
  Component::Members(list);
  list("selected", selected);
  list("unSelected", unSelected);
  list("isOn", isOn_);
}

void GoToggle::OnCreated() {
  if (const auto button = Host().Get<Button>()) {
    button->Clicked().Add(this, &GoToggle::OnClick);
  } else if (const auto hooks = Host().Get<PointerHooks>()) {
    hooks->Add(PointerKind::Click, [self = Ref<GoToggle>(this)](const PointerEvent&) { self->OnClick(); });
  }
}

void GoToggle::SetIsOn(bool isOn) {
  isOn_ = isOn;
  if (selected) selected->SetActive(isOn);
  if (unSelected) unSelected->SetActive(!isOn);
}

void GoToggle::OnClick() {
  SetIsOn(!isOn_);
  ToggleEvent.Raise(this);
}

// ---- ViewToggle

void ViewToggle::Members(MemberList& list) {
  Component::Members(list);
  list("views", views);
  list.Operation("OpenView", static_cast<void (ViewToggle::*)(int)>(&ViewToggle::OpenView));
}

void ViewToggle::OnCreated() {
  for (const Ref<SceneObject>& view : views) view->SetActive(false);
}

void ViewToggle::OpenView(int index) {
  if (index >= 0 && index < static_cast<int>(views.size()))
    ToggleView(views[static_cast<std::size_t>(index)]);
}

void ViewToggle::ToggleView(const Ref<SceneObject>& screen) {
  if (activeView_) activeView_->SetActive(false);
  activeView_ = screen;
  screen->SetActive(true);
}

}  // namespace Orvane
