#include "game/tutorial/MivoStoryDialogItemControl.h"

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleControl.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "game/progress/GameGlobalData.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLoad.h"
#include "studio/MivoLocalization.h"
#include "studio/ResourceManager.h"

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

}  // namespace

void MivoStoryDialogItemControl::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("headIcon", m_HeadIcon);
  list("bubble", m_TextTransform);
  list("tip", m_Tip);
  list("button", m_Button);
  list("close", m_Close);
  list("text", m_text);
  list("nameText", m_NameText);
  list.Operation("OnButtonClick", &MivoStoryDialogItemControl::OnButtonClick);
  list.Operation("OnCloseButtonClick", &MivoStoryDialogItemControl::OnCloseButtonClick);
}

void MivoStoryDialogItemControl::RemoveListeners() {
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void MivoStoryDialogItemControl::OnDestroyed() {
  ShowInScene();
  if (m_cameraParent) Destroy(m_cameraParent);
  BackButtonView::OnDestroyed();
}

// ---- The way in and out

Routine MivoStoryDialogItemControl::Show(Dialog dialog) {
  data = dialog;
  SubscribeToBackButtonEvent();
  if (dialog->m_needCreateRole) CreateRole();
  co_await Init(dialog);
  const bool isTalking = SpeakerAnimation() && !dialog->CurAnimData().empty();
  if (isTalking && dialog->text_dialog_delay > 0) co_await Seconds(dialog->text_dialog_delay);
  for (const std::string& key : dialog->CurTexts()) co_await Say(key, MivoAudioID::Button_Click_01);
}

Routine MivoStoryDialogItemControl::Init(Dialog dialog) {
  data = dialog;
  if (m_Close && !dialog->canClickDialogClose) m_Close->Transform().SetLocalScale(Vector3(0));
  if (m_Button) m_Button->SetActive(dialog->buttonEnable);
  m_Tip->SetActive(false);

  m_NameText->Host().Parent()->SetActive(!dialog->name.empty());
  m_NameText->SetText(IsPlayer() ? gameGlobalData->curRoleInfos()->name
                                 : MivoLocalization::Get(dialog->name));

  m_HeadIcon->Host().SetActive(!dialog->headIconPath.empty());
  if (!dialog->headIconPath.empty()) {
    m_HeadIcon->SetSprite(ResourceManager::Load<Sprite>(dialog->headIconPath));
    m_HeadIcon->UseSpriteSize();
  }

  Host().Transform().SetLocalScale(Vector3(1));
  m_TextTransform->Transform().SetLocalPosition(dialog->TextRootPosition);
  m_TextTransform->Transform().SetLocalScale(Vector3(0));
  co_await InAnimation();
}

Routine MivoStoryDialogItemControl::End(Dialog dialog) {
  data = dialog;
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
  return data->itemRootPosition.x + (data->itemRootPosition.x >= 0 ? 1000 : -1000);
}

Routine MivoStoryDialogItemControl::InAnimation() {
  const Vector3 place = data->itemRootPosition;
  Host().Transform().SetLocalPosition({Outside(), place.y, place.z});
  Tween::MoveLocalX(Host(), place.x, kSlideTime);
  const Ref<Camera> camera = StageCamera();
  if (camera && !data->isUIRole) {
    Transform& eye = camera->Host().Transform();
    const float way = data->ItemPerfabType == StoryPerfabType::Left ? 3 : -3;
    eye.SetLocalPosition(eye.LocalPosition() + Vector3(way, 0, 0));
    Tween::MoveLocalX(camera->Host(), 0, kSlideTime);
  }
  co_await Seconds(kSlideTime);
}

Routine MivoStoryDialogItemControl::OutAnimation() {
  ShowInScene();
  Tween::MoveLocalX(Host(), Outside(), kSlideTime);
  const Ref<Camera> camera = StageCamera();
  if (camera && !data->isUIRole) {
    Tween::MoveLocalX(camera->Host(), data->ItemPerfabType == StoryPerfabType::Left ? 3 : -3, kLeaveTime);
  }
  co_await Seconds(kLeaveTime);
  if (m_cameraParent) Destroy(m_cameraParent);
}

// ---- Texts

Routine MivoStoryDialogItemControl::ControlShow(Dialog dialog, int index) {
  data = dialog;
  const auto& texts = dialog->CurTexts();
  if (index >= static_cast<int>(texts.size())) co_return;
  const std::string key = texts[static_cast<std::size_t>(index)];
  if (MivoLocalization::Get(key).empty()) co_return;
  if (dialog->backEvent) SubscribeToBackButtonEvent();
  CreateRole();
  co_await Say(key, MivoAudioID::None);
  UnSubscribeFromBackButtonEvent();
}

Routine MivoStoryDialogItemControl::Say(std::string key, MivoAudioID endSound) {
  m_text->SetText(MivoLocalization::Get(key));
  MivoAudio::PlaySound(MivoAudioID::Button_Click_01);
  Tween::Scale(m_TextTransform, Vector3(1), kSlideTime).Ease(Ease::BackOut);
  co_await Seconds(kBubbleTime);

  mIsDialogShowing = true;
  if (data->autoClose) autoClose_ = Run(AutoClose());
  if (data->tipEnable) tip_ = Run(ShowTip());
  while (mIsDialogShowing) co_await EndOfFrame();

  MivoAudio::PlaySound(endSound);
  Tween::Scale(m_TextTransform, Vector3(0), kSlideTime);
  co_await Seconds(kBubbleTime);
}

Routine MivoStoryDialogItemControl::AutoClose() {
  co_await Seconds(data->autoCloseTime);
  OnButtonClick();
}

Routine MivoStoryDialogItemControl::ShowTip() {
  co_await Seconds(data->tipDelayTime);
  m_Tip->SetActive(true);
}

void MivoStoryDialogItemControl::OnButtonClick() {
  if (!mIsDialogShowing) return;
  OnCloseButtonClick();
  data->m_action(data->m_sceneID);
}

void MivoStoryDialogItemControl::OnCloseButtonClick() {
  if (!mIsDialogShowing) return;
  mIsDialogShowing = false;
  Stop(autoClose_);
  Stop(tip_);
  m_Tip->SetActive(false);
}

void MivoStoryDialogItemControl::OnMaskClick() {
  if (!data || !data->canClickMaskClose) return;
  // Beside a button, the mask only closes.
  if (m_Button && m_Button->Active()) {
    OnCloseButtonClick();
  } else {
    OnButtonClick();
  }
}

// ---- The back key

bool MivoStoryDialogItemControl::OnBackButtonPress() {
  if (mIsDialogShowing && data->backEvent) {
    Log::Error("ProcessBackkeyEvent");
    OnButtonClick();
  }
  return true;
}

// ---- The speaker

void MivoStoryDialogItemControl::CreateRole() {
  if (!data->headIconPath.empty() || m_entity) return;
  const bool isLeft = data->ItemPerfabType == StoryPerfabType::Left;
  const Place& place = isLeft ? kLeft : kRight;
  m_cameraParent = MivoLoad::InstantiateOrCreate("Parent");
  m_cameraParent->Transform().SetPosition({place.stage, 0, 0});
  const Ref<Camera> camera = StageCamera();
  if (!camera) return;

  const GameRoleID speaker = IsPlayer() ? gameGlobalData->GetRoleId() : data->gameRoleID;
  const Ref<MivoRoleEntity> role = CreateSpeaker(speaker, camera->Host().Parent());
  if (!role) return;
  m_entity = role->Host();
  m_entity->Transform().SetLocalPosition(place.position);
  m_entity->Transform().SetLocalAngles({0, place.angle, 0});
  m_entity->Transform().SetLocalScale(Vector3(1));
  PlaySpeaker(GenderOf(speaker) == RoleGender::Female);
  if (IsPlayer()) HideInScene();
}

void MivoStoryDialogItemControl::HideInScene() {
  if (!roleControl->CurRole) return;
  for (const auto& renderer : roleControl->CurRole->Host().FindAll<Renderer>()) {
    if (!renderer->Enabled()) continue;
    renderer->SetEnabled(false);
    hidden_.push_back(renderer);
  }
}

void MivoStoryDialogItemControl::ShowInScene() {
  for (const auto& renderer : hidden_) {
    if (renderer) renderer->SetEnabled(true);
  }
  hidden_.clear();
}

// The player's own character, as the player has dressed it.
bool MivoStoryDialogItemControl::IsPlayer() const {
  return data->gameRoleID == GameRoleID::Mivo && !data->m_notUseDefaultCharacter;
}

Ref<MivoRoleEntity> MivoStoryDialogItemControl::CreateSpeaker(GameRoleID speaker,
                                                              const Ref<SceneObject>& stage) {
  // In stories the teacher's number stands for the reporter.
  const std::string name =
      speaker == GameRoleID::Teacher ? "Report" : gameGlobalData->GetRoleConfigID(speaker);
  const Ref<MivoRoleEntity> role = roleControl->CreateTempRole(name, name, stage, IsPlayer());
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
  if (!data->childItemName.empty()) {
    const Ref<SceneObject> holder = m_entity->FindNamed("player_0");
    const Ref<SceneObject> child =
        MivoLoad::Instantiate(data->childItemName, (holder ? holder : m_entity)->Transform());
    if (child) child->SetName(data->childItemName);
    PlayChild(data->childItemAnimName);
  }
  const Ref<KvCharacterAnimation> animation = SpeakerAnimation();
  if (!animation) return;
  animation->SetAnimatorController(data->animControlName);
  const auto talk = std::make_shared<KvSceneAnimationData>();
  talk->SetStanbyData(isGirl ? AnimationConfig::INTRO_SAY : AnimationConfig::INTRO_SAY_B_B);
  animation->SetAnimationData(talk);
  if (data->CurAnimData().empty()) {
    animation->SwitchAnimation();
  } else {
    animation->PlayList(QueueOf(data->CurAnimData()));
  }
}

void MivoStoryDialogItemControl::PlayChild(const MivoStoryDialogDataModel::Clips& clips) {
  const Ref<SceneObject> child =
      clips.empty() || !m_entity ? nullptr : m_entity->FindNamed(data->childItemName);
  if (!child) return;
  const auto animation = MivoLoad::GetOrAddComponent<KvCharacterAnimation>(*child);
  animation->SetAnimatorController(data->childControllerName);
  animation->PlayList(QueueOf(clips));
}

Ref<KvCharacterAnimation> MivoStoryDialogItemControl::SpeakerAnimation() const {
  return m_entity ? m_entity->Find<KvCharacterAnimation>(Scope::All) : nullptr;
}

Ref<Camera> MivoStoryDialogItemControl::StageCamera() const {
  return m_cameraParent ? m_cameraParent->Find<Camera>(Scope::All) : nullptr;
}

}  // namespace Game
