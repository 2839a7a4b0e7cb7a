#include "game/activities/makeup/MakeupGuideControl.h"

#include "engine/core/Members.h"
#include "engine/ui/Pointers.h"
#include "game/activities/makeup/GameMakeupSceneManage.h"
#include "game/common/ChallengePanel.h"
#include "studio/screens/MivoMainController.h"

namespace Game {
namespace {

constexpr float kFirstWait = 1.5f, kWait = 3;
constexpr float kBelowTop = 0.5f;                     // the upper items need no hint
constexpr float kLeftEnd = 0.02f, kRightEnd = 0.98f;  // of what the screen shows of the row

}  // namespace

void MakeupGuideControl::Members(MemberList& list) {
  GameView::Members(list);
  list("uiCamera", uiCamera_);
}

void MakeupGuideControl::AddListeners() {
  GameView::AddListeners();
  Listen(categoryClickSignal_, &MakeupGuideControl::OnCategoryClick);
  Listen(itemClickSignal_, &MakeupGuideControl::OnItemClick);
  Listen(downSignal_, &MakeupGuideControl::OnSceneDown);
  Listen(upSignal_, &MakeupGuideControl::OnSceneUP);
  Listen(paintEndSignal_, &MakeupGuideControl::OnPaintEnd);
}

void MakeupGuideControl::OnCategoryClick(Ref<MakeupCategoryButton> button) {
  if (!uiControl_) uiControl_ = Host().FindAbove<GameMakeupUIControl>();
  category_ = button->CategoryData()->Category;
  Start(std::exchange(one_, false));
}

void MakeupGuideControl::OnItemClick(Ref<MakeupItemButton> button) {
  tried_.insert(button->MakeupItemData()->Category);
}

void MakeupGuideControl::StopFinger() {
  Stop(hand_);
  if (guideManager_) guideManager_->Stop();
}

// The hand may still point at what a video has just opened.
void MakeupGuideControl::Start(bool first) {
  StopFinger();
  hand_ = Run(StartKeepTime(first));
}

Routine MakeupGuideControl::StartKeepTime(bool first) {
  co_await Seconds(first ? kFirstWait : kWait);
  // A tap would cover what a finger has painted.
  const auto worn = gameGlobalData_->curRoleInfos()->FindMakeupData(category_);
  if (worn && !worn->m_Coats.text.empty()) tried_.insert(category_);
  // The panel would hide what the hand points at, and the curtain hides which categories are in view.
  while (ChallengePanel::IsOpen() ||
         (tried_.contains(category_) && MivoMainController::SceneSwitchControl())) {
    co_await NextFrame();
  }
  if (!uiControl_) co_return;
  Ref<SceneObject> target = uiControl_->Host().Get<GameMakeupSceneManage>()->WayOn();
  if (!target) target = tried_.contains(category_) ? GetCategory() : GetItem();
  if (!target) co_return;
  if (!guideManager_) guideManager_ = KvGuideManager::Create(Host().Transform());
  guideManager_->ShowHandClick(*target);
}

Ref<SceneObject> MakeupGuideControl::GetItem() const {
  const auto& items = uiControl_->ButtonList();
  if (items.empty()) return nullptr;
  const auto scroll = items.front()->Host().FindAbove<ScrollView>();
  const float top = scroll ? scroll->Host().Transform().Position().y : 0;
  Ref<SceneObject> upper;
  for (const auto& item : items) {
    if (item->GetSelectState() || !MivoLockableStateControl::IsFree(item->Host())) continue;
    if (item->Host().Transform().Position().y < top - kBelowTop) return item->Host();
    if (!upper) upper = item->Host();
  }
  return upper ? upper : Ref<SceneObject>(items.front()->Host());
}

Ref<SceneObject> MakeupGuideControl::GetCategory() const {
  for (const auto& button : uiControl_->CategoryButtonList()) {
    if (tried_.contains(button->CategoryData()->Category)) continue;
    if (!MivoLockableStateControl::IsFree(button->Host())) continue;  // no hand leads to a video
    const Vector3 place = button->Host().Transform().Position();
    const float x = uiCamera_->WorldToViewport(place).x;
    if (x < kLeftEnd || x > kRightEnd) continue;
    // On a narrow screen the row goes on below the list of items.
    const auto top = Pointers::Hit(uiCamera_->WorldToScreen(place));
    if (top && top->FindAbove<MakeupCategoryButton>() == button) return button->Host();
  }
  return nullptr;
}

}  // namespace Game
