// Lists that lay out one object for each record below their own, made from a template, and lists of which one
// item is selected. A list of the game derives from them with its own view, record and kind of id:
//
//   class SongList : public GenericViewList<SongView, Song> {};
//
// A view that wants its record implements IGenericListData, one that is looked for IIdentifiable.
#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

template <class Data>
class IGenericListData {
 public:
  virtual ~IGenericListData() = default;
  virtual void SetData(const Data& data) = 0;
};

template <class Id>
class IIdentifiable {
 public:
  virtual ~IIdentifiable() = default;
  virtual Id GetId() const = 0;
  virtual bool Identify(const Id& id) const = 0;
};

// What items are made of: the template itself, or where it lies.
struct TemplateData {
  std::shared_ptr<Template> itemTemplate;
  std::string itemTemplatePath;

  void Members(MemberList& list);
};

// What does not depend on the kind of item.
class TemplateList : public Component {
 public:
  TemplateData templateDataFirst;  // for the first item alone, if it has one
  TemplateData templateData;
  std::vector<Ref<SceneObject>> itemObjectList;  // may hold items from the beginning

  void LoadTemplate(const std::string& path) { Load(templateData, path); }
  // None, after an error, without a template.
  Ref<SceneObject> AddItemGo() const;

  void Members(MemberList& list) override;

 protected:
  // Finds the templates; false without an application, which has them.
  bool LoadTemplates();

 private:
  static void Load(TemplateData& data, const std::string& path);
};

template <class View = Component, class Data = std::any, class Id = std::string>
class GenericViewList : public TemplateList {
 public:
  Event<Ref<View>> ItemAddedAction, ItemRemovedAction;

  // Parallel to itemObjectList.
  const std::vector<Ref<View>>& ItemList() const { return itemList_; }

  // None when the template has no such view.
  Ref<View> AddItem();
  Ref<View> AddItem(const Data& data);
  void AddItems(const std::vector<Data>& list) {
    for (const Data& data : list) AddItem(data);
  }
  // In place of all that are there.
  void SetItems(const std::vector<Data>& list) {
    Reset();
    AddItems(list);
  }

  // -1 when there is none.
  int GetItemIndexById(const Id& id) const;
  Ref<View> GetItemById(const Id& id) const { return At(GetItemIndexById(id)); }

  void RemoveItemById(const Id& id) { RemoveItemAt(GetItemIndexById(id)); }
  void RemoveItemAt(int index);
  void Reset() {
    while (!itemList_.empty()) RemoveItemAt(static_cast<int>(itemList_.size()) - 1);
  }

  void OnCreated() override;
  void OnDestroyed() override {
    Reset();
    ItemAddedAction.Clear();
    ItemRemovedAction.Clear();
  }

 protected:
  virtual void OnItemAdded(const Ref<View>& itemView, const Ref<SceneObject>& /*itemGo*/) {
    ItemAddedAction.Raise(itemView);
  }
  virtual void OnItemRemoved(const Ref<View>& itemView, const Ref<SceneObject>& /*itemGo*/) {
    ItemRemovedAction.Raise(itemView);
  }

  bool Has(int index) const { return index >= 0 && index < static_cast<int>(itemList_.size()); }
  Ref<View> At(int index) const { return Has(index) ? itemList_[static_cast<std::size_t>(index)] : nullptr; }
  Ref<SceneObject> ObjectAt(int index) const {
    return Has(index) ? itemObjectList[static_cast<std::size_t>(index)] : nullptr;
  }
  int IndexOf(const SceneObject& object) const {
    const auto found = std::ranges::find(itemObjectList, &object, &Ref<SceneObject>::Get);
    return found == itemObjectList.end() ? -1 : static_cast<int>(found - itemObjectList.begin());
  }

 private:
  std::vector<Ref<View>> itemList_;
};

// One item at most is selected. Removing items leaves the index as it is.
template <class View = Component, class Data = std::any, class Id = std::string>
class SelectableViewList : public GenericViewList<View, Data, Id> {
 public:
  Event<Ref<View>> ToggleSelectedEvent;

  int SelectedIndex() const { return selectedIndex_; }  // -1 for none
  Ref<View> SelectedItem() const { return this->At(selectedIndex_); }

  virtual void SelectItemByIndex(int index, bool allowEventDispatch) = 0;
  void SelectItemById(const Id& id, bool allowEventDispatch) {
    SelectItemByIndex(this->GetItemIndexById(id), allowEventDispatch);
  }
  virtual void ResetSelected() = 0;

 protected:
  int selectedIndex_ = -1;
};

// Its items are switches of the group on its own object.
template <class View = Component, class Data = std::any, class Id = std::string>
class ToggleViewList : public SelectableViewList<View, Data, Id> {
 public:
  Event<Ref<View>> ToggleUnSelectedEvent;  // where none may be on

  void SelectItemByIndex(int index, bool allowEventDispatch) override;
  void ResetSelected() override {
    this->selectedIndex_ = -1;
    toggleGroup_->AllOff();
  }

  void OnCreated() override {
    toggleGroup_ = this->Host().template Get<ToggleGroup>();
    SelectableViewList<View, Data, Id>::OnCreated();
  }

 protected:
  void OnItemAdded(const Ref<View>& itemView, const Ref<SceneObject>& itemGo) override;
  void OnItemRemoved(const Ref<View>& itemView, const Ref<SceneObject>& itemGo) override;

 private:
  void OnChanged(bool isOn);

  Ref<ToggleGroup> toggleGroup_;
};

// A switch that shows one of two objects.
class GoToggle : public Component {
 public:
  Event<Ref<GoToggle>> ToggleEvent;  // for clicks
  Ref<SceneObject> selected, unSelected;

  bool IsOn() const { return isOn_; }
  void SetIsOn(bool isOn);

  void OnCreated() override;
  void OnStarted() override { SetIsOn(isOn_); }
  void Members(MemberList& list) override;

 private:
  void OnClick();

  bool isOn_ = false;
};

// The same with items that are GoToggles. A click on the selected item selects it again.
template <class View = Component, class Data = std::any, class Id = std::string>
class GoToggleViewList : public SelectableViewList<View, Data, Id> {
 public:
  void SelectItemByIndex(int index, bool allowEventDispatch) override;
  void ResetSelected() override {
    this->selectedIndex_ = -1;
    for (const Ref<SceneObject>& object : this->itemObjectList) Switch(object, false);
  }

 protected:
  void OnItemAdded(const Ref<View>& itemView, const Ref<SceneObject>& itemGo) override {
    SelectableViewList<View, Data, Id>::OnItemAdded(itemView, itemGo);
    if (const auto toggle = ToggleOf(itemGo)) toggle->ToggleEvent.Add(this, &GoToggleViewList::OnToggleClick);
  }
  void OnItemRemoved(const Ref<View>& itemView, const Ref<SceneObject>& itemGo) override {
    SelectableViewList<View, Data, Id>::OnItemRemoved(itemView, itemGo);
    if (const auto toggle = ToggleOf(itemGo))
      toggle->ToggleEvent.Remove(this, &GoToggleViewList::OnToggleClick);
  }

 private:
  // None for an item that somebody else has destroyed, too.
  static Ref<GoToggle> ToggleOf(const Ref<SceneObject>& object) {
    return object ? object->Get<GoToggle>() : nullptr;
  }
  static void Switch(const Ref<SceneObject>& object, bool isOn) {
    if (const auto toggle = ToggleOf(object)) toggle->SetIsOn(isOn);
  }
  void OnToggleClick(Ref<GoToggle> toggle) { SelectItemByIndex(this->IndexOf(toggle->Host()), true); }
};

// Shows one of several screens.
class ViewToggle : public Component {
 public:
  std::vector<Ref<SceneObject>> views;

  void OpenView(int index);
  void OpenView(const Ref<SceneObject>& view) { ToggleView(view); }
  void ToggleView(const Ref<SceneObject>& screen);

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> activeView_;
};

// ---- GenericViewList

template <class View, class Data, class Id>
void GenericViewList<View, Data, Id>::OnCreated() {
  if (!LoadTemplates() || !itemList_.empty()) return;
  for (const Ref<SceneObject>& object : itemObjectList) {
    itemList_.push_back(object->Get<View>());
    OnItemAdded(itemList_.back(), object);
  }
}

template <class View, class Data, class Id>
Ref<View> GenericViewList<View, Data, Id>::AddItem() {
  const Ref<SceneObject> object = AddItemGo();
  if (!object) return nullptr;
  object->SetParent(Host(), Keep::Local);
  const Ref<View> view = object->Get<View>();
  if (!view) {
    CoreLogger::LogError("GenericViewList",
                         Format("AddItem {0} missing component {1}", object->Name(), kTypeTag<View>.Name()));
    Destroy(object);
    return nullptr;
  }
  itemList_.push_back(view);
  itemObjectList.push_back(object);
  OnItemAdded(view, object);
  return view;
}

template <class View, class Data, class Id>
Ref<View> GenericViewList<View, Data, Id>::AddItem(const Data& data) {
  const Ref<View> view = AddItem();
  if (const auto taker = view.template As<IGenericListData<Data>>()) taker->SetData(data);
  return view;
}

template <class View, class Data, class Id>
int GenericViewList<View, Data, Id>::GetItemIndexById(const Id& id) const {
  for (std::size_t i = 0; i < itemList_.size(); ++i) {
    const auto item = itemList_[i].template As<IIdentifiable<Id>>();
    if (item && item->Identify(id)) return static_cast<int>(i);
  }
  return -1;
}

template <class View, class Data, class Id>
void GenericViewList<View, Data, Id>::RemoveItemAt(int index) {
  if (!Has(index)) return;
  OnItemRemoved(At(index), ObjectAt(index));
  if (ObjectAt(index)) Destroy(ObjectAt(index));
  itemList_.erase(itemList_.begin() + index);
  itemObjectList.erase(itemObjectList.begin() + index);
}

// ---- ToggleViewList

template <class View, class Data, class Id>
void ToggleViewList<View, Data, Id>::OnItemAdded(const Ref<View>& itemView, const Ref<SceneObject>& itemGo) {
  SelectableViewList<View, Data, Id>::OnItemAdded(itemView, itemGo);
  const Ref<Toggle> toggle = itemGo->Get<Toggle>();
  if (!toggle) return CoreLogger::LogError("ToggleViewList", "ImplementToggle missing Toggle component");
  toggle->SetGroup(toggleGroup_);
  toggle->SetOn(false);
  toggle->Changed().Add(this, &ToggleViewList::OnChanged);
}

template <class View, class Data, class Id>
void ToggleViewList<View, Data, Id>::OnItemRemoved(const Ref<View>& itemView,
                                                   const Ref<SceneObject>& itemGo) {
  SelectableViewList<View, Data, Id>::OnItemRemoved(itemView, itemGo);
  const Ref<Toggle> toggle = itemGo ? itemGo->Get<Toggle>() : nullptr;
  if (toggle) toggle->Changed().Remove(this, &ToggleViewList::OnChanged);
}

template <class View, class Data, class Id>
void ToggleViewList<View, Data, Id>::OnChanged(bool isOn) {
  int& selected = this->selectedIndex_;
  if (isOn) {
    const Ref<Toggle> toggle = toggleGroup_->Active();
    const int index = toggle ? this->IndexOf(toggle->Host()) : -1;
    if (index < 0) return;
    selected = index;
    this->ToggleSelectedEvent.Raise(this->At(index));
  } else if (toggleGroup_->AllowNone() && selected != -1) {
    ToggleUnSelectedEvent.Raise(this->At(selected));
    selected = -1;
  }
}

template <class View, class Data, class Id>
void ToggleViewList<View, Data, Id>::SelectItemByIndex(int index, bool allowEventDispatch) {
  if (!this->Has(index)) return;
  const Ref<Toggle> toggle = this->ObjectAt(index)->template Get<Toggle>();
  if (toggle && !toggle->On()) {
    if (!allowEventDispatch) toggle->Changed().Remove(this, &ToggleViewList::OnChanged);
    // The item that goes off reports first, as the selected one that it still is.
    toggle->SetOn(true);
    if (!allowEventDispatch) toggle->Changed().Add(this, &ToggleViewList::OnChanged);
    if (!toggle->On()) return;  // a listener has selected another one
  }
  this->selectedIndex_ = index;
}

// ---- GoToggleViewList

template <class View, class Data, class Id>
void GoToggleViewList<View, Data, Id>::SelectItemByIndex(int index, bool allowEventDispatch) {
  if (!this->Has(index)) return;
  Switch(this->ObjectAt(this->selectedIndex_), false);
  this->selectedIndex_ = index;
  Switch(this->ObjectAt(index), true);
  if (allowEventDispatch) this->ToggleSelectedEvent.Raise(this->At(index));
}

}  // namespace Orvane
