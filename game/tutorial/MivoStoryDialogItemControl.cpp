#include "game/tutorial/MivoStoryDialogItemControl.h"

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleControl.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Camera.h"
#include "game/common/OneLine.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/resources/MivoLoad.h"
#include "studio/resources/ResourceManager.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kSlideTime = 0.3f, kBubbleTime = 0.31f, kLeaveTime = 0.8f;

// Where speakers stand, from their camera; those on the right mirror it.
struct Place {
  float stage;  // far away from every scene
  Vector3 position;
  float angle;
};
constexpr Place kLeft{-400, {-0.34f, -0.98f, 1.577f}, 156};
constexpr Place kRight{400, {0.43f, -0.965f, 1.56f}, -156};

KvAnimationQueue QueueOf(const MivoStoryDialogDataModel::Clips& clips) {
  return std::make_shared<std::vector<KvAnimation>>(clips);
}

// Its localisation key, if there is anything to say.
std::string LineOf(const MivoStoryDialogDataModel& dialog, int index) {
  const auto& texts = dialog.CurTexts();
  const std::string key =
      index < static_cast<int>(texts.size()) ? texts[static_cast<std::size_t>(index)] : std::string();
  return MivoLocalization::Get(key).empty() ? std::string() : key;
}

}  // namespace

void MivoStoryDialogItemControl::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("headIcon", headIcon_);
  list("bubble", textTransform_);
  list("tip", tip_);
  list("next", next_);
  list("button", button_);
  list("close", close_);
  list("text", text_);
  list("nameText", nameText_);
  list.Operation("OnButtonClick", &MivoStoryDialogItemControl::OnButtonClick);
  list.Operation("OnCloseButtonClick", &MivoStoryDialogItemControl::OnCloseButtonClick);
}

void MivoStoryDialogItemControl::RemoveListeners() {
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void MivoStoryDialogItemControl::OnDestroyed() {
  if (cameraParent_) Destroy(cameraParent_);
  BackButtonView::OnDestroyed();
}

// Not before the speaker is there: the scene would be empty for a moment. Nor only once: a popup that has
// hidden the character first shows it again.
void MivoStoryDialogItemControl::OnLateFrame() {
  if (inFront_ && figure_ && !inScene_.IsHidden()) inScene_.Hide(*figure_);
}

// Other faces are below the hand now, and other edges beside it.
void MivoStoryDialogItemControl::OnResized() {
  if (tip_->Active()) KvGuideManager::PointAt(tip_->Transform(), *next_);
}

// ---- The way in and out

Routine MivoStoryDialogItemControl::Show(Dialog dialog) {
  data_ = dialog;
  SubscribeToBackButtonEvent();
  if (dialog->m_needCreateRole) CreateRole();
  co_await Init(dialog);
  const bool isTalking = SpeakerAnimation() && !dialog->CurAnimData().empty();
  if (isTalking && dialog->text_dialog_delay > 0) co_await Seconds(dialog->text_dialog_delay);
  for (const std::string& key : dialog->CurTexts()) co_await Say(key, MivoAudioID::Button_Click_01);
}

Routine MivoStoryDialogItemControl::Init(Dialog dialog) {
  data_ = dialog;
  if (close_ && !dialog->canClickDialogClose) close_->Transform().SetLocalScale(Vector3(0));
  if (button_) button_->SetActive(dialog->buttonEnable);
  tip_->SetActive(false);
  next_->SetActive(dialog->pointsAt.empty());  // the way on is where the hand points

  nameText_->Host().Parent()->SetActive(!dialog->name.empty());
  // The player's character has the name that the player gave it.
  WriteInOneLine(*nameText_,
                 IsPlayer()
                     ? gameGlobalData_->recordStateModel()->GetRoleNameByRoleID(gameGlobalData_->GetRoleId())
                     : MivoLocalization::Get(dialog->name),
                 30);

  headIcon_->Host().SetActive(!dialog->headIconPath.empty());
  if (!dialog->headIconPath.empty()) {
    headIcon_->SetSprite(ResourceManager::Load<Sprite>(dialog->headIconPath));
    headIcon_->UseSpriteSize();
  }

  Host().Transform().SetLocalScale(Vector3(1));
  UiRect::Of(*textTransform_)->SetOffset(dialog->TextRootPosition);
  textTransform_->Transform().SetLocalScale(Vector3(0));
  co_await InAnimation();
}

Routine MivoStoryDialogItemControl::End(Dialog dialog) {
  data_ = dialog;
  const Ref<KvCharacterAnimation> animation = SpeakerAnimation();
  if (animation && !dialog->endAnimData.empty()) {
    float length = 0;
    for (const auto& clip : dialog->endAnimData) length += animation->GetAnimatinClipLength(*clip);
    PlayChild(dialog->childItemEndAnimData);
    animation->PlayList(QueueOf(dialog->endAnimData));
    co_await Seconds(length);
  }
  co_await OutAnimation();
  UnSubscribeFromBackButtonEvent();
}

// So far from its place the talk is not on the screen.
float MivoStoryDialogItemControl::Outside() const {
  return data_->itemRootPosition.x + (data_->itemRootPosition.x >= 0 ? 1000 : -1000);
}

Routine MivoStoryDialogItemControl::InAnimation() {
  const Vector3 place = data_->itemRootPosition;
  Host().Transform().SetLocalPosition({Outside(), place.y, place.z});
  Tween::MoveLocalX(Host(), place.x, kSlideTime);
  SlideSpeakerIn();
  co_await Seconds(kSlideTime);
  ShowInFront();
}

void MivoStoryDialogItemControl::SlideSpeakerIn() {
  const Ref<Camera> camera = StageCamera();
  if (!camera || data_->isUIRole) return;
  Transform& eye = camera->Host().Transform();
  const float way = data_->ItemPerfabType == StoryPerfabType::Left ? 3 : -3;
  eye.SetLocalPosition(eye.LocalPosition() + Vector3(way, 0, 0));
  Tween::MoveLocalX(camera->Host(), 0, kSlideTime);
}

void MivoStoryDialogItemControl::ShowInFront() {
  inFront_ = entity_;
  // Another one may be played before the talk is over.
  if (IsPlayer() && roleControl_->CurRole) figure_ = roleControl_->CurRole->Host();
}

Routine MivoStoryDialogItemControl::OutAnimation() {
  inScene_.Show();
  inFront_ = nullptr;
  Tween::MoveLocalX(Host(), Outside(), kSlideTime);
  const Ref<Camera> camera = StageCamera();
  if (camera && !data_->isUIRole) {
    Tween::MoveLocalX(camera->Host(), data_->ItemPerfabType == StoryPerfabType::Left ? 3 : -3, kLeaveTime);
  }
  co_await Seconds(kLeaveTime);
  if (cameraParent_) Destroy(cameraParent_);
}

// ---- Texts

Routine MivoStoryDialogItemControl::BringSpeaker(Dialog dialog, int index) {
  data_ = dialog;
  if (entity_ || LineOf(*dialog, index).empty()) co_return;
  CreateRole();
  if (!entity_) co_return;
  SlideSpeakerIn();
  co_await Seconds(kSlideTime);
  ShowInFront();
}

Routine MivoStoryDialogItemControl::ControlShow(Dialog dialog, int index) {
  data_ = dialog;
  const std::string key = LineOf(*dialog, index);
  if (key.empty()) co_return;
  if (dialog->backEvent) SubscribeToBackButtonEvent();
  co_await Say(key, MivoAudioID::None);
  UnSubscribeFromBackButtonEvent();
}

Routine MivoStoryDialogItemControl::Say(std::string key, MivoAudioID endSound) {
  text_->SetText(MivoLocalization::Get(key));
  MivoAudio::PlaySound(MivoAudioID::Button_Click_01);
  Tween::Scale(textTransform_, Vector3(1), kSlideTime).Ease(Ease::BackOut);
  co_await Seconds(kBubbleTime);

  isDialogShowing_ = true;
  if (data_->autoClose) autoClose_ = Run(AutoClose());
  if (data_->tipEnable) showingTip_ = Run(ShowTip());
  while (isDialogShowing_) co_await EndOfFrame();

  MivoAudio::PlaySound(endSound);
  Tween::Scale(textTransform_, Vector3(0), kSlideTime);
  co_await Seconds(kBubbleTime);
}

Routine MivoStoryDialogItemControl::AutoClose() {
  co_await Seconds(data_->autoCloseTime);
  OnButtonClick();
}

Routine MivoStoryDialogItemControl::ShowTip() {
  if (!data_->pointsAt.empty()) {
    FTUEHandRectEvent::GuideHandToButton(data_->pointsAt, Vector2(0), Vector4(0), false, 0);
    co_return;  // one hand is enough
  }
  co_await Seconds(data_->tipDelayTime);
  tip_->SetActive(true);
  KvGuideManager::PointAt(tip_->Transform(), *next_);
}

void MivoStoryDialogItemControl::OnButtonClick() {
  if (!isDialogShowing_) return;
  OnCloseButtonClick();
  data_->m_action(data_->m_sceneID);
}

void MivoStoryDialogItemControl::OnCloseButtonClick() {
  if (!isDialogShowing_) return;
  isDialogShowing_ = false;
  Stop(autoClose_);
  Stop(showingTip_);
  tip_->SetActive(false);
  if (!data_->pointsAt.empty()) FTUEHandRectEvent::HideGuideHandToButton(data_->pointsAt);
}

void MivoStoryDialogItemControl::OnMaskClick() {
  if (!data_ || !data_->canClickMaskClose) return;
  // Beside a button, the mask only closes.
  if (button_ && button_->Active()) {
    OnCloseButtonClick();
  } else {
    OnButtonClick();
  }
}

// ---- The back key

bool MivoStoryDialogItemControl::OnBackButtonPress() {
  if (isDialogShowing_ && data_->backEvent) {
    Log::Info("ProcessBackkeyEvent");
    OnButtonClick();
  }
  return true;
}

// ---- The speaker

void MivoStoryDialogItemControl::CreateRole() {
  if (!data_->headIconPath.empty() || entity_) return;
  const bool isLeft = data_->ItemPerfabType == StoryPerfabType::Left;
  const Place& place = isLeft ? kLeft : kRight;
  cameraParent_ = MivoLoad::InstantiateOrCreate("Parent");
  cameraParent_->Transform().SetPosition({place.stage, 0, 0});
  const Ref<Camera> camera = StageCamera();
  if (!camera) return;
  camera->SetViewport({0, data_->footOfSpeaker, 1, 1 - data_->footOfSpeaker});

  const GameRoleID speaker = IsPlayer() ? gameGlobalData_->GetRoleId() : data_->gameRoleID;
  const Ref<MivoRoleEntity> role = CreateSpeaker(speaker, camera->Host().Parent());
  if (!role) return;
  entity_ = role->Host();
  entity_->Transform().SetLocalPosition(place.position);
  entity_->Transform().SetLocalAngles({0, place.angle, 0});
  entity_->Transform().SetLocalScale(Vector3(1));
  PlaySpeaker(GenderOf(speaker) == RoleGender::Female);
}

// The player's own character, as the player has dressed it.
bool MivoStoryDialogItemControl::IsPlayer() const {
  return data_->gameRoleID == GameRoleID::Mivo && !data_->m_notUseDefaultCharacter;
}

Ref<MivoRoleEntity> MivoStoryDialogItemControl::CreateSpeaker(GameRoleID speaker,
                                                              const Ref<SceneObject>& stage) {
  // In stories the teacher's number stands for the reporter.
  const std::string name =
      speaker == GameRoleID::Teacher ? "Report" : gameGlobalData_->GetRoleConfigID(speaker);
  const Ref<MivoRoleEntity> role = roleControl_->CreateTempRole(name, name, stage, IsPlayer());
  if (!role) return nullptr;
  if (IsPlayer()) {
    GameCreateRoleTool::RestoreLooks(*role, speaker);
    return role;
  }
  GameDressupData::ReplaceDoubleMaterials(*role, speaker);
  if (speaker == GameRoleID::IntroMan) {
    GameCreateRoleTool::ChangeHairColor(*role, 20);
    GameCreateRoleTool::SetSkinColor(*role, 5, false);
  }
  return role;
}

// It goes on talking for as long as it is there.
void MivoStoryDialogItemControl::PlaySpeaker(bool isGirl) {
  if (!data_->childItemName.empty()) {
    const Ref<SceneObject> holder = entity_->FindNamed("player_0");
    const Ref<SceneObject> child =
        MivoLoad::Instantiate(data_->childItemName, (holder ? holder : entity_)->Transform());
    if (child) child->SetName(data_->childItemName);
    PlayChild(data_->childItemAnimName);
  }
  const Ref<KvCharacterAnimation> animation = SpeakerAnimation();
  if (!animation) return;
  animation->SetAnimatorController(data_->animControlName);
  const auto talk = std::make_shared<KvSceneAnimationData>();
  talk->SetStanbyData(isGirl ? AnimationConfig::INTRO_SAY : AnimationConfig::INTRO_SAY_B_B);
  animation->SetAnimationData(talk);
  if (data_->CurAnimData().empty()) {
    animation->SwitchAnimation();
  } else {
    animation->PlayList(QueueOf(data_->CurAnimData()));
  }
}

void MivoStoryDialogItemControl::PlayChild(const MivoStoryDialogDataModel::Clips& clips) {
  const Ref<SceneObject> child =
      clips.empty() || !entity_ ? nullptr : entity_->FindNamed(data_->childItemName);
  if (!child) return;
  const auto animation = MivoLoad::GetOrAddComponent<KvCharacterAnimation>(*child);
  animation->SetAnimatorController(data_->childControllerName);
  animation->PlayList(QueueOf(clips));
}

Ref<KvCharacterAnimation> MivoStoryDialogItemControl::SpeakerAnimation() const {
  return entity_ ? entity_->Find<KvCharacterAnimation>(Scope::All) : nullptr;
}

Ref<Camera> MivoStoryDialogItemControl::StageCamera() const {
  return cameraParent_ ? cameraParent_->Find<Camera>(Scope::All) : nullptr;
}

}  // namespace Game
