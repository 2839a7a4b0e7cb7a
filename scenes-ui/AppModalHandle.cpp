#include "scenes-ui/AppModalHandle.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/scene/Template.h"
#include "kernel/GameApplication.h"
#include "kernel/IAssetManager.h"
#include "scenes-ui/ObjectPool.h"

using namespace Orvane;

namespace {

void LogError(const std::string& text) {
  Log::Error("AppModalHandle", text);
}

Ref<ObjectPool> Pool() {
  const Ref<IGameApplication> application = GameApplication::Instance();
  return application ? application->GetComponent<ObjectPool>() : nullptr;
}

}  // namespace

std::string AppModalHandle::Name() const {
  if (source_) return source_->Root().Name();
  return existingObject_ ? existingObject_->Name() : "";
}

bool AppModalHandle::IsCached() const {
  const Ref<ObjectPool> pool = Pool();
  if (!pool || IsUsingExistingObject()) return false;
  return source_ ? pool->IsInPool(source_) : pool->IsInPool(templatePath_);
}

void AppModalHandle::Open() {
  if (view_) return;
  const bool isCached = IsCached();
  const Ref<SceneObject> popup = isCached ? TakeFromPool() : TakeObject();
  if (popup) {
    popup->SetParent(parent_, Keep::Local);
    view_ = popup->Get<Orvane::AppModalView>();
    if (!view_) {
      LogError((isCached ? "GetViewFromCache " : "Open ") + popup->Name() +
               " does not contain AppModalBase component");
      engine::Destroy(popup);
    }
  }
  if (!view_) return closeCompleteEvent_.Raise(this);

  // A popup that cannot use its data still opens, so that it can be closed.
  Guard(popup.Get(), [&] { GiveData(*popup); });
  view_->CloseCompleteEvent().Add(this, &AppModalHandle::OnViewClosed);
  openHandlerEvent_.Raise();
  if (view_) view_->Open();
}

Ref<SceneObject> AppModalHandle::TakeFromPool() {
  const Ref<SceneObject> popup = source_ ? Pool()->Allocate(source_) : Pool()->Allocate(templatePath_);
  if (!popup) LogError("GetViewFromCache  does not contain AppModalBase component");
  return popup;
}

Ref<SceneObject> AppModalHandle::TakeObject() {
  if (existingObject_) {
    originParent_ = existingObject_->Parent();
    return existingObject_;
  }
  if (!source_ && !templatePath_.empty()) {
    source_ = GameApplication::Instance()->AssetManager()->GetResource<Template>(templatePath_, true);
  }
  if (source_) return Instantiate(source_);
  LogError("the template " + templatePath_ + " of a popup was not found");
  return nullptr;
}

void AppModalHandle::Close() {
  if (view_) view_->Close();
}

void AppModalHandle::MoveToBackground() {
  if (view_) view_->MoveToBackground();
}

void AppModalHandle::RetunToForeground() {
  if (view_) view_->RetunToForeground();
}

void AppModalHandle::OnViewClosed() {
  // The first listener may let go of this handle.
  const Ref<AppModalHandle> self(this);
  closeHandlerEvent_.Raise();
  if (self) closeCompleteEvent_.Raise(self);
}

void AppModalHandle::Destroy() {
  if (!view_) return;
  view_->CloseCompleteEvent().Remove(this, &AppModalHandle::OnViewClosed);
  const Ref<SceneObject> popup = view_->Host();
  view_ = nullptr;
  if (IsUsingExistingObject() && originParent_) {
    popup->SetParent(originParent_);
  } else if (const Ref<ObjectPool> pool = Pool()) {
    pool->Release(popup);
  } else {
    engine::Destroy(popup);
  }
}
