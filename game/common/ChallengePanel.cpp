#include "game/common/ChallengePanel.h"

#include <algorithm>
#include <string>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointers.h"
#include "game/common/ChallengeTrophyButton.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kGrowTime = 0.5f;
constexpr float kStay = 4;  // until it goes by itself
constexpr double kSeenAfter = 1;
constexpr float kOverlap = 4;  // of the panel's shadow, beyond the screen
constexpr float kShadow = 10;  // on its other side

struct Shape {
  Vector2 size;
  float battle, battleScale;  // the button's place beside the middle
  Vector2 banner;             // the opponent's head stands above it
};
constexpr Shape kWide{{446, 422}, 105, 1, {-95, 141}}, kNarrow{{298, 572}, 42, 0.85f, {-86, 54}};
constexpr float kMiddle = -30;  // height of the wide one's place

// Together the cards fill their line, whichever way it runs; one alone would be a giant.
void ShareLine(const ChallengeTaskUI& card, std::size_t count) {
  const SceneObject& grid = *card.Host().Parent();
  const auto line = grid.Get<LineLayout>();
  if (!line) return;  // a story has lifted it out
  const auto cards = static_cast<float>(std::max<std::size_t>(count, 2));
  const Vector2 room = UiRect::Of(grid)->Size();
  const auto share = [&](float length) { return (length + line->Spacing()) / cards - line->Spacing(); };
  UiRect& rect = *UiRect::Of(card.Host());
  if (line->Vertical()) {
    rect.SetHeight(share(room.y));
    rect.SetWidth(room.x);
  } else {
    rect.SetWidth(share(room.x));
  }
}

}  // namespace

std::string DiscOf(MivoSceneID scene) {
  switch (scene) {
    case MivoSceneID::DressUp:
      return "ui/discs/dressup";
    case MivoSceneID::Makeup:
      return "ui/discs/makeup";
    case MivoSceneID::Photo:
      return "ui/discs/photo";
    case MivoSceneID::Spa:
      return "ui/discs/spa";
    case MivoSceneID::Clinic:
      return "ui/discs/clinic";
    case MivoSceneID::TeamClub:
      return "ui/discs/team";
    default:
      return "ui/discs/dance";
  }
}

// ---- ChallengeTaskUI

void ChallengeTaskUI::Members(MemberList& list) {
  GameView::Members(list);
  list("card", card_);
  list("icon", icon_);
  list("taskName", taskName_);
  list("isDone", isDone_);
  list("go", go_);
  list("button", normalButton_);
  list("particle", particle_);
  list("mapPopup", mapPopup_);
}

void ChallengeTaskUI::SetTaskData(int index, const std::shared_ptr<GameTaskData>& data) {
  complete_ = data->m_complete;
  if (taskName_) taskName_->SetText(MivoLocalization::Get(data->m_taskName));
  if (icon_) MivoSprite::SetSprite(*icon_, DiscOf(data->m_sceneID));
  ShowTick(data->m_taskComplete ? mapPopup_ : data->m_complete);
  const bool isHere = gameGlobalData_->CurSceneID() == data->m_sceneID;
  if (go_) go_->SetActive(!data->m_complete && !isHere);
  if (normalButton_) normalButton_->SetButtonKey(std::to_string(index));
}

void ChallengeTaskUI::ShowTick(bool isShown) {
  if (isDone_) isDone_->SetActive(isShown);
  if (card_)
    MivoSprite::SetSprite(*card_, isShown ? "ui/panels/task-done-212x178" : "ui/panels/task-212x178");
}

void ChallengeTaskUI::Beckon(bool isNext) {
  if (!go_) return;
  Tween::CancelAll(go_);
  go_->Transform().SetLocalScale(Vector3(1));
  if (const auto face = go_->Get<Image>())
    MivoSprite::SetSprite(*face, isNext ? "ui/buttons/sun-84x60-next" : "ui/buttons/white-84x60-next");
  if (isNext) Tween::Scale(go_, Vector3(1.15f), 0.5f).Ease(Ease::SineInOut).RealTime().PingPong();
}

Routine ChallengeTaskUI::PlayAnim(bool complete) {
  co_await Seconds(0.2f);
  ShowTick(complete);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_03);
  if (!isDone_) co_return;
  isDone_->Transform().SetLocalScale(Vector3(2.5f));
  Tween::Scale(isDone_, Vector3(1.5f), 0.5f).Ease(Ease::BackIn).OnEnd(this, &ChallengeTaskUI::EndAnim);
}

void ChallengeTaskUI::EndAnim() {
  if (complete_ && particle_) particle_->Play();
  if (const auto challenge = GameChallengeControl::CurrentChallengeData()) challenge->ResetTaskComplete();
}

// ---- ChallengeTasksView

void ChallengeTasksView::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("battleEnable", battleEnable_);
  list("battleUnEnable", battleUnEnable_);
}

void ChallengeTasksView::AddListeners() {
  BackButtonView::AddListeners();
  Listen(buttonClickSignal_, &ChallengeTasksView::OnMivoUINormalButtonClick);
  SubscribeToBackButtonEvent();
}

void ChallengeTasksView::RemoveListeners() {
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void ChallengeTasksView::SetTasksData(const ListOf<GameTaskData>& tasks) {
  for (std::size_t i = 0; i < tasks_.size(); ++i) {
    const bool hasTask = i < tasks.size();
    tasks_[i]->Host().SetActive(hasTask);
    if (!hasTask) continue;
    ShareLine(*tasks_[i], tasks.size());
    tasks_[i]->SetTaskData(static_cast<int>(i), tasks[i]);
  }
  // One after the other: a child sees where to go first.
  const Ref<ChallengeTaskUI> next = NextTask();
  for (const auto& task : tasks_) task->Beckon(task == next);
}

Ref<ChallengeTaskUI> ChallengeTasksView::NextTask() const {
  return FirstWhere(tasks_, [](const auto& task) { return task.Host().Active() && task.LeadsOn(); });
}

Ref<SceneObject> ChallengeTasksView::NextWay() const {
  if (const auto task = NextTask()) return task->Way();
  return battleEnable_ && battleEnable_->Active() ? battleEnable_ : nullptr;
}

void ChallengeTasksView::ShowBattle(bool isReady) {
  if (battleUnEnable_) battleUnEnable_->SetActive(!isReady);
  if (!battleEnable_) return;
  battleEnable_->SetActive(isReady);
  Tween::CancelAll(battleEnable_);
  battleEnable_->Transform().SetLocalScale(Vector3(1));
  if (isReady) Tween::Scale(battleEnable_, Vector3(1.1f), 0.5f).Ease(Ease::SineInOut).RealTime().PingPong();
}

// ---- ChallengePanel

void ChallengePanel::Members(MemberList& list) {
  ChallengeTasksView::Members(list);
  list("trophy", trophy_);
  list("portrait", portrait_);
  list("parent", parent_);
  list("card", card_);
  list("title", title_);
  list("rival", rival_);
  list("rivalHead", rivalHead_);
  list("grid", grid_);
  list("battle", battle_);
  list("narrowGrid", narrowGrid_);
  list("wideFrom", wideFrom_);
}

void ChallengePanel::OnCreated() {
  ChallengeTasksView::OnCreated();
  present_ = this;
  if (grid_) tasks_ = grid_->FindAll<ChallengeTaskUI>();
  if (parent_) parent_->Transform().SetLocalScale(Vector3(0));
}

void ChallengePanel::OnStarted() {
  ChallengeTasksView::OnStarted();
  FreshTrophy();
}

void ChallengePanel::FreshTrophy() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (!trophy_ || !challenge) return;
  const bool isGirl = gameGlobalData_->ConverseRoleGender() == RoleGender::Female;
  for (const Ref<Image>& plate : {portrait_, rival_})
    if (plate)
      MivoSprite::SetSprite(*plate, isGirl ? "ui/plates/portrait-girl-124" : "ui/plates/portrait-boy-124");
  trophy_->m_action = {this, &ChallengePanel::OnTrophyButtonClick};
  trophy_->SetChallengeData(0, challenge);
}

void ChallengePanel::OnTrophyButtonClick(int /*index*/, std::shared_ptr<ChallengeData> /*data*/,
                                         Vector3 position) {
  if (show_) {
    HidePopup();
  } else {
    // Until a tick landed, its task would look open.
    if (const auto challenge = GameChallengeControl::CurrentChallengeData()) challenge->ResetTaskComplete();
    ShowPopup(position, kStay, nullptr, true);
    seenAt_ = 0;  // whoever calls it knows what comes
  }
}

bool ChallengePanel::Covers(Vector3 position) {
  if (!IsOpen() || !present_->card_) return false;
  const SceneObject& card = *present_->card_;
  return UiRect::Of(card)->Area().Contains(Vector2(card.Transform().ToLocal(position)));
}

bool ChallengePanel::OnBackButtonPress() {
  if (!show_ || !gameGlobalData_->FirstFtueEnd()) return false;
  HidePopup();
  return true;
}

void ChallengePanel::ScaleTo(float size, Callback<> then) {
  Tween::CancelAll(parent_);
  Tween::Scale(parent_, Vector3(size), kGrowTime).Ease(Ease::SineInOut).RealTime().OnEnd(std::move(then));
}

void ChallengePanel::ShowPopup(Vector3 /*position*/, float time, Callback<> action, bool needHide) {
  MivoAudio::PlaySound("showPopupAudio");
  StopAll();
  show_ = true;
  goes_ = needHide;
  seenAt_ = Time::Real() + kSeenAfter;
  parent_->Transform().SetLocalScale(Vector3(0));
  if (wideFrom_ > 0) ChooseShape();
  Fresh();
  if (!show_) return;
  const Ref<ChallengePanel> self = this;
  ScaleTo(1, [self, time, action, needHide] {
    if (time > 0) self->Run(self->DelayFresh(time, action, needHide));
  });
}

float ChallengePanel::Width() const {
  return UiRect::Of(*card_)->Width() - kOverlap - kShadow;
}

void ChallengePanel::ChooseShape() {
  const bool isWide = Canvas::ScreenWidth() >= wideFrom_;
  grid_->SetActive(isWide);
  narrowGrid_->SetActive(!isWide);
  tasks_ = (isWide ? grid_ : narrowGrid_)->FindAll<ChallengeTaskUI>(Scope::All);
  title_->Host().SetActive(isWide);
  const Shape& shape = isWide ? kWide : kNarrow;
  UiRect::Of(*title_->Host().Parent())->SetOffset({shape.banner, 0});
  UiRect::Of(*battle_)->SetOffset({shape.battle, kWide.banner.y, 0});
  battle_->Transform().SetLocalScale(Vector3(shape.battleScale));
  // What it is higher lies below the button to the battle.
  const float more = shape.size.y - kWide.size.y;
  UiRect::Of(*card_)->SetExtraSize(shape.size);
  UiRect::Of(*card_)->SetOffset({0, -more / 2, 0});
  UiRect::Of(*parent_->Parent())->SetOffset({kOverlap - shape.size.x / 2, kMiddle + more, 0});
}

void ChallengePanel::OnResized() {
  if (!show_ || wideFrom_ <= 0) return;
  ChooseShape();
  Fresh();
}

// Who touches something else has seen enough of it. A second tap on what brought it has seen nothing yet.
void ChallengePanel::OnFrame() {
  ChallengeTasksView::OnFrame();
  if (std::ranges::count(Input::Touches(), TouchPhase::Began, &Touch::phase) > 0) landedAt_ = Time::Real();
  if (!show_ || !goes_ || !MivoMainController::Instance()->TouchEnable()) return;
  for (const Touch& touch : Input::Touches()) {
    if (touch.phase != TouchPhase::Began || Pointers::TapsOn(touch.position)) continue;
    const Ref<SceneObject> touched = Pointers::Hit(touch.position);
    if (!touched || touched->FindAbove<ChallengePanel>() != this) return HidePopup();
  }
}

void ChallengePanel::HidePopup() {
  if (!show_) return;
  show_ = false;
  StopAll();
  ScaleTo(0, nullptr);
}

Routine ChallengePanel::DelayFresh(float time, Callback<> action, bool needHide) {
  co_await Seconds(time);
  action();
  FreshTaskAnim();
  co_await Seconds(kStay);
  if (needHide) HidePopup();
}

void ChallengePanel::FreshTask() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (!challenge || tasks_.empty()) return;
  SetTasksData(challenge->Tasks());
  // Once: a card may be lifted out, and the others stay where they are.
  if (const Ref<Layout> layout = tasks_.front()->Host().Parent()->Get<Layout>()) layout->Arrange();
}

void ChallengePanel::FreshBasePanel() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (!challenge) {
    HidePopup();
    return;
  }
  FreshTrophy();
  if (title_ && challenge->GetChallengerData()) {
    const std::string name =
        challenge->GetChallengerData()->challengerName(gameGlobalData_->ConverseRoleGender());
    title_->SetText(MivoLocalization::Format("txt_challenge_popup_titel", name));
  }
  if (rival_ && challenge->GetChallengerData()) {
    // Its trophy has taken the picture by now.
    const auto head =
        challenge->GetChallengerData()->challengerHead(gameGlobalData_->ConverseRoleGender(), false);
    rival_->Host().SetActive(!!head);
    rivalHead_->SetSprite(head);
  }
  ShowBattle(challenge->CheckTaskComplete());
}

void ChallengePanel::FreshTaskAnim() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (!challenge) return;
  // With its task the battle may have become ready.
  FreshBasePanel();
  const auto tasks = challenge->Tasks();
  for (std::size_t i = 0; i < tasks_.size() && i < tasks.size(); ++i) {
    if (tasks[i]->m_taskComplete && tasks_[i]) tasks_[i]->FreshAnim();
  }
}

void ChallengePanel::OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) {
  if (landedAt_ < seenAt_) return;
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (challenge) GameChallengeControl::Follow(*challenge, button->ButtonKey());
}

}  // namespace Game
