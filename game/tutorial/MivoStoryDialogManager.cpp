#include "game/tutorial/MivoStoryDialogManager.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/ui/Image.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/AppServices.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

void MivoStoryDialogManager::Members(MemberList& list) {
  GameView::Members(list);
  list("itemParent", itemParent_);
  list("itemCenterParent", itemCenterParent_);
  list("itemLeftParent", itemLeftParent_);
  list("itemRightParent", itemRightParent_);
  list("mask", mask_);
  list.Operation("OnMaskClose", &MivoStoryDialogManager::OnMaskClose);
}

void MivoStoryDialogManager::OnRegister() {
  GameView::OnRegister();
  if (instance_ && instance_ != Ref(this)) {
    Destroy(Host());
    return;
  }
  SetMaskActive(false, true);
  instance_ = this;
}

void MivoStoryDialogManager::AddListeners() {
  GameView::AddListeners();
  Listen(MivoSignals::MivoCloseAllStoryDialog(), &MivoStoryDialogManager::CleanAllDialog);
  Listen(buttonClickSignal_, &MivoStoryDialogManager::OnButtonClick);
}

void MivoStoryDialogManager::OnButtonClick(Ref<MivoUINormalButton> button) {
  if (button->ButtonKey() == "storyDialog") OnMaskClose();
}

// ---- The mask

void MivoStoryDialogManager::ShowMask(const MivoStoryDialogDataModel& dialog) {
  if (dialog.hasMask) SetMaskActive(true, dialog.hasBlackMask);
}

void MivoStoryDialogManager::SetMaskActive(bool active, bool black) {
  const Ref<Image> image = mask_ ? mask_->Get<Image>() : nullptr;
  if (!image) return;
  image->SetColour({0, 0, 0, active && black ? 164 / 255.0f : 0});
  image->SetTouchable(active);
}

// ---- Talks

Routine MivoStoryDialogManager::ShowDialog(Dialog dialog, Callback<> onClose) {
  dialog->FreshText();
  const Ref<MivoStoryDialogItemControl> item = CreateItem(*dialog);
  if (!item) co_return;
  // On the item: whoever clears the screen ends them with it.
  co_await item->Run(item->Show(dialog));
  if (item) co_await item->Run(item->End(dialog));
  if (!item) co_return;
  onClose();
  RemoveItem(item);
}

Routine MivoStoryDialogManager::ShowChatDialog(Dialog first, Dialog second, LineAction onLine) {
  if (first->hasMask || second->hasMask) SetMaskActive(true, first->hasBlackMask || second->hasBlackMask);
  const Ref<MivoStoryDialogItemControl> one = CreateItem(*first), other = CreateItem(*second);
  if (!one || !other) co_return;
  const RoutineHandle coming = one->Run(one->Init(first));
  co_await other->Run(other->Init(second));
  co_await coming;

  const int lines = static_cast<int>(std::max(first->CurTexts().size(), second->CurTexts().size()));
  for (int i = 0; i < lines * 2 && one && other; ++i) {
    const bool isFirst = i % 2 == 0;
    const Ref<MivoStoryDialogItemControl> item = isFirst ? one : other;
    const Dialog dialog = isFirst ? first : second;
    co_await item->Run(item->BringSpeaker(dialog, i / 2));
    if (!item) break;
    onLine(i / 2, dialog, item);
    co_await item->Run(item->ControlShow(dialog, i / 2));
  }
  if (!one || !other) co_return;

  const RoutineHandle leaving = one->Run(one->End(first));
  co_await other->Run(other->End(second));
  co_await leaving;
  if (!one || !other) co_return;
  RemoveItem(one);
  RemoveItem(other);
  HideMask();
}

Ref<MivoStoryDialogItemControl> MivoStoryDialogManager::CreateItem(const MivoStoryDialogDataModel& dialog) {
  const auto item = MivoLoad::Instantiate<MivoStoryDialogItemControl>(dialog.GetPath(),
                                                                      GetTransformParent(dialog.GetPivot()));
  if (item) maskClose_.AddListener(item, &MivoStoryDialogItemControl::OnMaskClick);
  return item;
}

void MivoStoryDialogManager::RemoveItem(const Ref<MivoStoryDialogItemControl>& item) {
  maskClose_.RemoveAll();
  Destroy(item->Host());
}

const Ref<Transform>& MivoStoryDialogManager::GetTransformParent(EDialogPivot pivot) const {
  switch (pivot) {
    case EDialogPivot::Center:
      return itemCenterParent_;
    case EDialogPivot::Left:
      return itemLeftParent_;
    case EDialogPivot::Right:
      return itemRightParent_;
    case EDialogPivot::Default:
      break;
  }
  return itemParent_;
}

void MivoStoryDialogManager::CleanAllDialog() {
  HideMask();
  maskClose_.RemoveAll();
  for (const auto& parent : {itemParent_, itemCenterParent_, itemLeftParent_, itemRightParent_}) {
    if (!parent) continue;
    for (const auto& child : parent->Host().Children()) Destroy(child.get());
  }
}

}  // namespace Game
