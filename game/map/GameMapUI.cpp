#include "game/map/GameMapUI.h"

#include <algorithm>
#include <utility>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "game/common/CommonWidgets.h"
#include "game/progress/GameChallengeControl.h"
#include "game/tutorial/FTUEEvents.h"
#include "publishing/SocialNotConnectedCanvas.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kRestX = 35, kOutX = 60;  // of the tabs, from their edge
constexpr float kTabSlideTime = 0.5f, kFirstSlideTime = 0.8f;
constexpr float kAboveRole = 140;
constexpr float kShelf = 284, kShortShelf = 196;  // below three buttons in the corner, or two
constexpr float kCornerTime = 0.25f, kHandIsAway = 1.3f;

void SetActive(const Ref<SceneObject>& object, bool active) {
  if (object) object->SetActive(active);
}

// Who is ready for the battle comes first, where the map shows what to go on with.
std::shared_ptr<ChallengeData> At(ListOf<ChallengeData> list, std::size_t index) {
  std::ranges::stable_partition(list, [](const auto& data) { return data->CheckTaskComplete(); });
  return index < list.size() ? list[index] : nullptr;
}

}  // namespace

void GameMapUI::Members(MemberList& list) {
  GameView::Members(list);
  list("base", base_);
  list("top", top_);
  list("selection", selection_);
  list("selectGender", selectGender_);
  list("selectRole", selectRole_);
  list("namePlates", images_);
  list("names", texts_);
  list("layout", layout_);
  list("roleButton", roleButton_);
  list("switchButton", switchButton_);
  list("challengesPopup", challengesPopup_);
  list("trophyButtons", trophyButtons_);
  list("middleRight", middleRight_);
  list("middleLeft", middleLeft_);
  list("hand", hand_);
  list("mask", mask_);
  list("profile", profile_);
  list("video", video_);
  list("shelf", shelf_);
  list("head", headGraber_);
  list("star", star_);
  list("corners", corners_);
  list("topPicture", renderTexture_);
  list("basePicture", baseTexture_);
  list("sceneCamera", sceneCamera_);
  list.Operation("ShowRanking", &GameMapUI::ShowRanking);
}

void GameMapUI::OnStarted() {
  GameView::OnStarted();
  challengesPopup_->Host().SetActive(false);
  challengesPopup_->m_closeAction = {this, &GameMapUI::OnPanelClosed};
  hand_->Hide();
  mask_->Host().SetActive(false);
  mask_->Clicked().Add(this, &GameMapUI::OnMaskClick);
}

// Who speaks has the upper part of the screen. Buttons at the characters go for a challenge, too.
void GameMapUI::OnFrame() {
  if (Input::MouseDown()) landed_ = Input::PointerPosition();
  const auto show = [](const Ref<SceneObject>& object, bool isShown) {
    if (object) Tween::Scale(object, Vector3(isShown ? 1 : 0), kCornerTime);
  };
  const bool isTalking = TaskDialog::storyTalks(), isBusy = isTalking || challengesPopup_->IsOpen();
  if (std::exchange(isTalking_, isTalking) != isTalking) {
    for (const auto& corner : corners_) show(corner, !isTalking);
    challengesPopup_->SetVisible(!isTalking);
  }
  // Hints would send the player elsewhere, or come where nobody sees them.
  const bool givesHints = !IsGuiding() && !IsCovered();
  if (std::exchange(givesHints_, givesHints) != givesHints)
    for (const auto& trophy : trophyButtons_) trophy->SetHints(givesHints);
  // The hand at the player's picture lies where the first opponent is. It goes for a moment between the words
  // about the picture and its wait for the tap.
  const bool isAtPicture = HandPoints() && PointsAtProfile();
  if (std::exchange(isAtPicture_, isAtPicture) != isAtPicture) {
    Tween::CancelAll(middleRight_);
    Tween::Scale(middleRight_, Vector3(isAtPicture ? 0 : 1), kCornerTime)
        .Delay(isAtPicture ? 0 : kHandIsAway);
  }
  if (std::exchange(isBusy_, isBusy) != isBusy)
    for (const auto& button : {roleButton_, switchButton_}) show(button, !isBusy);
}

// ---- Layers

void GameMapUI::ShowBase(bool show) {
  challengesPopup_->ClosePopup();
  if (show) ShowSelection(false);
  SetActive(base_, show);
  SwitchHead();
  if (!show) return;
  for (const auto& trophy : trophyButtons_) trophy->Fresh();
}

void GameMapUI::ShowTop(bool show) {
  if (show) ShowSelection(false);
  SetActive(top_, show);
}

void GameMapUI::ShowSelection(bool show, ESelectType selectType, bool girl, const RoleData::Presets* names) {
  if (show) {
    SetActive(top_, false);
    SetActive(base_, false);
  }
  SetActive(selection_, show);
  if (!show) return;
  SetActive(selectGender_, selectType == ESelectType::Gender);
  SetActive(selectRole_, selectType == ESelectType::Role);
  for (const auto& plate : images_) MivoSprite::SetSprite(*plate, girl ? "bg_girl_name" : "bg_boy_name");
  if (!names) return;
  for (std::size_t i = 0; i < texts_.size() && i < names->size(); ++i)
    texts_[i]->SetText(MivoLocalization::Get((*names)[i].name));
}

void GameMapUI::SwitchHead() {
  const bool isGirl = globalData_->CurRoleIsGirl();
  if (const auto& portrait = profile_ ? profile_->Get<Image>() : nullptr) {
    MivoSprite::SetSprite(*portrait, isGirl ? "sprite/head_bg_01" : "sprite/head_bg_02");
  }
  if (switchButton_)
    MivoSprite::SetSprite(*switchButton_->Child("Picture")->Get<Image>(),
                          isGirl ? "ui/buttons/boys-124-boyhead" : "ui/buttons/girls-124-girlhead");
  layout_->Arrange(isGirl);
}

void GameMapUI::SetHeadActive(bool active) {
  SetActive(profile_, active);
  SetActive(switchButton_, active);
}

void GameMapUI::SetVideoButtonActive(bool active) {
  SetActive(video_, active);
  if (shelf_) shelf_->SetWidth(active ? kShelf : kShortShelf);
}

void GameMapUI::SetGraber(std::shared_ptr<Sprite> sprite) {
  if (headGraber_ && sprite) headGraber_->SetSprite(std::move(sprite));
}

// ---- Challenges

void GameMapUI::SetSide(bool boy) {
  boy_ = boy;
  const Ref<SceneObject>& anchor = boy ? middleLeft_ : middleRight_;
  for (const auto& trophy : trophyButtons_) {
    Tween::CancelAll(trophy->Host());
    trophy->Host().SetParent(anchor, Keep::Local);
    MivoTransformExtensions::SetLocal_X(trophy->Host().Transform(), boy ? kRestX : -kRestX);
    trophy->SetSide(boy);
  }
}

void GameMapUI::SwithSide(bool boy) {
  challengesPopup_->ClosePopup();  // it shows an opponent of the other side
  boy_ = boy;
  // Out over the edge at which they stand, then in from the other one.
  for (const auto& trophy : trophyButtons_) {
    const Tween out = Tween::MoveLocalX(trophy->Host(), boy ? 2 * kOutX : -2 * kOutX, kTabSlideTime);
    out.Ease(Ease::BackInOut);
    if (trophy == trophyButtons_.back()) out.OnEnd(this, &GameMapUI::SlideIn);
  }
}

void GameMapUI::SlideIn() {
  SetSide(boy_);
  const float side = boy_ ? 1 : -1;
  for (const auto& trophy : trophyButtons_) {
    MivoTransformExtensions::SetLocal_X(trophy->Host().Transform(), -2 * kOutX * side);
    Tween::MoveLocalX(trophy->Host(), kRestX * side, kTabSlideTime).Ease(Ease::BackInOut);
  }
}

void GameMapUI::SwitStartSide(bool girl, bool tween) {
  if (star_) star_->Transform().SetLocalAngles({0, 0, girl ? 90 : -90});
  if (tween) {
    SwithSide(!girl);
  } else {
    SetSide(!girl);
  }
}

void GameMapUI::OnLoadFinish(bool boy) {
  SetSide(boy);
  PlayTrophyAnim(GameChallengeControl::Instance()->ChallengeDatas());
}

void GameMapUI::PlayTrophyAnim(const ListOf<ChallengeData>& list) {
  const float side = boy_ ? 1 : -1;
  for (std::size_t i = 0; i < trophyButtons_.size(); ++i) {
    const auto& trophy = trophyButtons_[i];
    const auto data = At(list, i);
    trophy->m_action = {this, &GameMapUI::OnTrophyButtonClick};
    trophy->Host().SetActive(data != nullptr);
    trophy->SetChallengeData(static_cast<int>(i), data);
    if (!data || !data->m_isNew) continue;
    MivoTransformExtensions::SetLocal_X(trophy->Host().Transform(), -2 * kOutX * side);
    Tween::MoveLocalX(trophy->Host(), kRestX * side, kFirstSlideTime).Ease(Ease::BackInOut);
  }
}

void GameMapUI::SetChallengeButtons(const ListOf<ChallengeData>& list) {
  for (std::size_t i = 0; i < trophyButtons_.size(); ++i) {
    const auto& trophy = trophyButtons_[i];
    const auto data = At(list, i);
    trophy->m_action = {this, &GameMapUI::OnTrophyButtonClick};
    trophy->Host().SetActive(data && !data->m_isNew);
    if (trophy->Host().Active()) trophy->SetChallengeData(static_cast<int>(i), data);
  }
}

void GameMapUI::OnTrophyButtonClick(int index, std::shared_ptr<ChallengeData> data, Vector3 position) {
  HideHandTips();
  position.x = TabX();  // it may still be on its way in
  const float line = position.y - challengesPopup_->Host().Transform().LocalPosition().y;
  const float width = challengesPopup_->NearEdge() - trophyButtons_[static_cast<std::size_t>(index)]->Reach();
  const auto show = [self = Ref<GameMapUI>(this), index, data, line, width, position] {
    self->recordIndex_ = index;
    self->challengesPopup_->ShowPopup(data, {0, line, 0}, width, position, self->boy_);
    self->UpateSceneLock();  // it is the current one now
    self->layout_->MakeRoom(self->boy_, position.x, *self->challengesPopup_);
  };
  if (!challengesPopup_->IsOpen()) {
    show();
  } else if (index == recordIndex_) {
    challengesPopup_->ClosePopup();
  } else {
    challengesPopup_->ClosePopup(show);
    layout_->MakeRoom(boy_, position.x, *challengesPopup_);  // nobody needs to step back meanwhile
  }
}

float GameMapUI::TabX() const {
  return boy_ ? middleLeft_->Transform().LocalPosition().x + kRestX
              : middleRight_->Transform().LocalPosition().x - kRestX;
}

// Beside an open panel there is more room now, or less.
void GameMapUI::OnResized() {
  if (!challengesPopup_->IsOpen()) return;
  layout_->TakeRoomBack(boy_);
  layout_->MakeRoom(boy_, TabX(), *challengesPopup_);
}

void GameMapUI::OnPanelClosed() {
  layout_->TakeRoomBack(boy_);
  HideHandTips();
  recordIndex_ = -1;
}

void GameMapUI::ShowChallengePopup() {
  if (!trophyButtons_.empty()) trophyButtons_.front()->Click();
}

void GameMapUI::UpateSceneLock() {
  for (const auto& button : Host().FindAll<GameMapButton>(Scope::All)) button->UpdateLockState();
}

void GameMapUI::ShowRanking() {
  ranking_ = MivoLoad::Instantiate("Camera_Rank");
}

bool GameMapUI::IsCovered() const {
  return ranking_ || MivoMainController::isPopupShowing() || Orvane::SocialNotConnectedCanvas::IsShown();
}

// ---- The characters

void GameMapUI::SetStarPosition(Vector3 position, Vector3 offset) {
  if (!star_) return;
  star_->Transform().SetPosition(position);
  star_->Transform().SetLocalPosition(star_->Transform().LocalPosition() + offset);
}

void GameMapUI::SetRenderTexture(std::shared_ptr<Texture> baseTexture, std::shared_ptr<Texture> topTexture) {
  const auto show = [](const Ref<TextureImage>& image, std::shared_ptr<Texture> texture) {
    if (!image) return;
    image->Host().SetActive(texture != nullptr);
    image->SetTexture(std::move(texture));
  };
  show(baseTexture_, std::move(baseTexture));
  show(renderTexture_, std::move(topTexture));
}

Vector3 GameMapUI::GetRenderTextureLocalPosition() const {
  return baseTexture_ ? baseTexture_->Host().Transform().LocalPosition() : Vector3(0);
}

Vector3 GameMapUI::TransferPosition(Vector3 position) const {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  if (!canvas || !sceneCamera_) return {0, kAboveRole, 0};
  const Vector2 point(sceneCamera_->WorldToScreen(position));
  return {UiRect::Of(canvas->Host())->FromScreen(point, canvas->Camera()).x, kAboveRole, 0};
}

// ---- The tutorial's hand

bool GameMapUI::IsGuiding() const {
  return HandPoints() || challengesPopup_->IsOpen();
}

Ref<ChallengeTrophyButton> GameMapUI::FirstChallenge() const {
  const auto& first = trophyButtons_.front();
  return first->Host().Active() ? first : nullptr;
}

void GameMapUI::PointAt(const Ref<SceneObject>& target, Vector2 offset, bool showMask, float alpha) {
  button_ = target->Get<ChallengeTrophyButton>();
  // Clear of the face.
  hand_->PointAt(button_ ? *button_->Badge() : *target, offset, showMask, alpha);
  if (button_) button_->PlayTweenRotate();
}

Ref<SceneObject> GameMapUI::NextWay() const {
  return challengesPopup_->IsOpen() ? challengesPopup_->NextWay() : nullptr;
}

void GameMapUI::SetHandOnTheTarget(std::string path, Vector2 /*offset*/, bool showMask) {
  if (const Ref<SceneObject> target = Scenes::Find(path)) PointAt(target, Vector2(0), showMask, 0);
}

void GameMapUI::SetHandOnTheTargetRect(std::string path, Vector2 offset, Vector4 /*rect*/, bool showMask,
                                       float alpha) {
  Ref<SceneObject> target;
  // The second place is the first one in a mirror.
  const std::size_t split = path.find('|');
  target = Scenes::Find(path.substr(0, split));
  if (!target && split != std::string::npos) {
    target = Scenes::Find(path.substr(split + 1));
    offset.x = -offset.x;
  }
  if (!target) return;
  RemoveParticle();
  if (target->FindAbove<ChallengeTaskUI>()) {  // the way to a task
    particle_ = MivoLoad::Instantiate("EffectRoot", target->Parent()->Transform());
    if (particle_) {
      particle_->Transform().SetLocalPosition(target->Transform().LocalPosition());
      particle_->SetSiblingIndex(target->SiblingIndex());  // behind the arrow that it points out
    }
  }
  PointAt(target, offset, showMask, alpha);
  if (std::exchange(tapped_, nullptr) == target) Press();
}

void GameMapUI::HideHandOnTheTarget(std::string /*path*/) {
  const Ref<SceneObject>& sign = hand_->Target();  // a trophy's badge hangs over its edge
  const Ref<SceneObject> target = button_ ? &button_->Host() : sign;
  const bool isSpokenOf = FTUEDoDialogEvent::m_isRunning && HandPoints();
  tapped_ = isSpokenOf && (IsTapped(*target) || IsTapped(*sign)) ? target : nullptr;
  HideHandTips();
}

// A finger that landed on it lifts. It may have rolled off.
bool GameMapUI::IsTapped(const SceneObject& thing) const {
  const UiRect& place = *UiRect::Of(thing);
  const Ref<Camera> camera = Canvas::Above(thing)->Camera();
  return Input::MouseUp() && place.Area().Contains(place.FromScreen(landed_, camera));
}

// What the hand asks for.
void GameMapUI::Press() {
  if (PointsAtProfile()) {
    profile_->Get<MivoUINormalButton>()->OnButtonClick();
  } else {
    OnMaskClick();
  }
}

void GameMapUI::RemoveParticle() {
  if (particle_) Destroy(particle_);
  particle_ = nullptr;
}

void GameMapUI::HideHandTips() {
  hand_->Hide();
  // The profile was lifted above it, and whoever taps that does not tap the mask away.
  if (PointsAtProfile()) mask_->Host().SetActive(false);
  RemoveParticle();
  if (button_) button_->StopTweenRotate();
  button_ = nullptr;
}

void GameMapUI::OnMaskClick() {
  if (PointsAtProfile() || !show_) {
    hand_->Hide();
    mask_->Host().SetActive(false);
  }
  if (!PointsAtProfile() && !std::exchange(show_, true)) ShowChallengePopup();
  FTUEHandCircleEvent::EndRunning();
  FTUEHandRectEvent::EndRunning();
}

}  // namespace Game
