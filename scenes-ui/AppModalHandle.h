// A popup as the modality manager knows it. Who wants to show one makes a handle and adds it:
//
//   modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/SettingsModal"), true, false);
//
// The popup comes from a template, or is an object of the scene, which returns to its old parent afterwards
// and goes when that has gone. It must carry an AppModalView, and its root must be active in the template:
// otherwise it is created only after it got its data. Data goes to the first component that receives data of
// its type:
//
//   std::make_shared<AppModalHandleOf<Score>>("GamePopups/Result", score)
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "kernel/IModalityManager.h"
#include "scenes-ui/AppModalView.h"

namespace engine {
class Template;
}
namespace Orvane {
class ObjectPool;

// For components of popups. Called before the popup opens.
template <class TData>
class IModalDataReceiver {
 public:
  virtual ~IModalDataReceiver() = default;
  virtual void SetData(TData data) = 0;
};

}  // namespace Orvane

class AppModalHandle : public Object, public Orvane::IModalHandle {
 public:
  // One without anything to show reports its close when it is opened.
  AppModalHandle() = default;
  explicit AppModalHandle(const Ref<SceneObject>& existingObject) : existingObject_(existingObject) {}
  explicit AppModalHandle(std::shared_ptr<Template> source) : source_(std::move(source)) {}
  explicit AppModalHandle(std::string templatePath,
                          Orvane::IModalMaskType maskType = Orvane::IModalMaskType::Masked)
      : templatePath_(std::move(templatePath)), maskType_(maskType) {}

  Event<Ref<Orvane::IModalHandle>>& CloseCompleteEvent() override { return closeCompleteEvent_; }
  Event<>& OpenHandlerEvent() override { return openHandlerEvent_; }
  Event<>& CloseHandlerEvent() override { return closeHandlerEvent_; }

  Orvane::IModalMaskType MaskType() const override { return maskType_; }
  void SetMaskType(Orvane::IModalMaskType maskType) override { maskType_ = maskType; }
  Ref<SceneObject> Parent() const override { return parent_; }
  void SetParent(const Ref<SceneObject>& parent) override { parent_ = parent; }
  // Of the template or object; empty until the template is loaded.
  std::string Name() const override;

  void Open() override;
  void Close() override;
  void MoveToBackground() override;
  void RetunToForeground() override;
  void Destroy() override;

  const std::string& Id() const { return id_; }
  void SetId(std::string id) { id_ = std::move(id); }
  // None unless it is open.
  const Ref<Orvane::AppModalView>& AppModalView() const { return view_; }
  bool IsUsingExistingObject() const { return templatePath_.empty() && !source_; }
  // The object pool keeps its template.
  bool IsCached() const;

 protected:
  virtual void GiveData(SceneObject& /*popup*/) {}

 private:
  Ref<SceneObject> TakeObject();
  Ref<SceneObject> TakeFromPool();
  void OnViewClosed();

  Event<Ref<Orvane::IModalHandle>> closeCompleteEvent_;
  Event<> openHandlerEvent_, closeHandlerEvent_;
  std::string templatePath_, id_;
  std::shared_ptr<Template> source_;  // the one at the path, once it is loaded
  Ref<SceneObject> existingObject_, originParent_, parent_;
  Orvane::IModalMaskType maskType_ = Orvane::IModalMaskType::Masked;
  Ref<Orvane::AppModalView> view_;
};

template <class TData>
class AppModalHandleOf : public AppModalHandle {
 public:
  using AppModalHandle::AppModalHandle;
  // The source is whatever a handle can be made of.
  template <class Source>
  AppModalHandleOf(Source&& source, TData data)
      : AppModalHandle(std::forward<Source>(source)), Data(std::move(data)) {}

  TData Data{};

 protected:
  void GiveData(SceneObject& popup) override {
    if (const auto receiver = popup.Get<Orvane::IModalDataReceiver<TData>>()) receiver->SetData(Data);
  }
};
