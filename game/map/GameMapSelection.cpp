#include "game/map/GameMapSelection.h"

#include <algorithm>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CommonWidgets.h"
#include "game/progress/GameChallengeControl.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "studio/MivoLoad.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr int kPickMission = -2;  // as the intro leaves it

constexpr Vector3 kBoyPlace(0, -0.8f, 0), kGirlPlace(0, -0.8f, 0);  // on their stands
constexpr float kPairSize = 1.25f, kPresetSize = 5, kChosenSize = 5.7f;

// The four stand as far apart as the screen lets them, and grow with the room they have.
constexpr float kNarrowStep = 200, kWideStep = 250;  // from one to the next

constexpr float kHandY = -45, kWalkTime = 0.8f, kTapTime = 1.8f;
constexpr Vector3 kNextOffset(34, -40, 0);  // of the fingertip, on the next button

void Stand(const MivoRoleEntity& role, Vector3 place, float size) {
  Transform& transform = role.Host().Transform();
  Tween::CancelAll(role.Host());
  transform.SetLocalPosition(place);
  transform.SetLocalScale(Vector3(size));
}

}  // namespace

void GameMapSelection::Members(MemberList& list) {
  GameView::Members(list);
  list("moveControl", m_moveControl);
  list("mapUI", m_mapUI);
  list("sceneManager", m_sceneManger);
  list("looks", m_selectRoleParent);
  list("lookButtons", lookButtons_);
  list("tick", tick_);
  list("boyRoot", m_boyRoot);
  list("girlRoot", m_girlRoot);
  list("nextButton", m_nextButton);
  list("hand", m_hand);
  list("camera", m_3dCamera);
  list("uiCamera", m_2dCamera);
}

void GameMapSelection::AddListeners() {
  GameView::AddListeners();
  m_buttonClickSignal->AddListener(this, &GameMapSelection::OnButtonClick);
}

void GameMapSelection::RemoveListeners() {
  m_buttonClickSignal->RemoveListener(this, &GameMapSelection::OnButtonClick);
  GameView::RemoveListeners();
}

// ---- A girl or a boy

void GameMapSelection::OnStarted() {
  GameView::OnStarted();
  m_hand->SetActive(false);
  m_nextButton->SetActive(false);
  if (recordStateModel->MissionID() == kPickMission) {
    ShowMoveControl();
  } else {
    SetEnabled(false);
  }
}

void GameMapSelection::ShowMoveControl() {
  const Ref<MivoRoleEntity> boy = m_sceneManger->GetCurRole(GameRoleID::Vade);
  const Ref<MivoRoleEntity> girl = m_sceneManger->GetCurRole(GameRoleID::Mivo);
  RoleData::DefaultBoyDress().AddDress(*boy, GameRoleID::Vade);
  m_moveControl->MoveToMiddle(false);
  m_mapUI->ShowSelection(true, ESelectType::Gender);
  Stand(*boy, kBoyPlace, kPairSize);
  Stand(*girl, kGirlPlace, kPairSize);
  walk_ = Run(WalkHand(false));
}

void GameMapSelection::OnButtonClick(Ref<MivoUINormalButton> button) {
  if (!Enabled() || m_playing || !button) return;
  const std::string key = button->ButtonKey();
  if (key == "Girl" || key == "Boy") {
    PlayChooseGender(key == "Girl");
  } else if (key.size() == 7 && key.starts_with("Select")) {
    PlaySelectEntity(key.back() - '1');
  } else if (key == "ButtonNext") {
    if (m_index < 0) {
      Run(ShowPresets());
    } else {
      Run(SelectCharacter());
    }
  }
}

void GameMapSelection::PlayChooseGender(bool girl) {
  m_girl = girl;
  m_roleID = girl ? GameRoleID::Mivo : GameRoleID::Vade;
  PlaceFootParticle(girl ? m_girlRoot : m_boyRoot, girl ? kGirlPlace : kBoyPlace, kPairSize);
  const Ref<MivoRoleEntity> role = m_sceneManger->GetCurRole(m_roleID);
  role->Animation()->Play(girl ? AnimationConfig::DU_JACKET : AnimationConfig::DU_OK_B);
  PointAtNextButton();
}

void GameMapSelection::PlaceFootParticle(const Ref<SceneObject>& parent, Vector3 position, float size) {
  if (!m_footParticle) m_footParticle = MivoLoad::Instantiate("MapRoleFootEffect");
  if (!m_footParticle) return;
  m_footParticle->SetActive(false);  // begins anew
  m_footParticle->SetParent(parent, Keep::Nothing);
  m_footParticle->Transform().SetLocalPosition(position);
  m_footParticle->Transform().SetLocalScale(Vector3(size));
  m_footParticle->SetActive(true);
}

// ---- One of four looks

Routine GameMapSelection::ShowPresets() {
  m_playing = true;
  HideHand();
  m_nextButton->SetActive(false);
  if (m_footParticle) m_footParticle->SetActive(false);
  m_moveControl->ShowOne(false, true);
  m_sceneManger->HideRole();
  m_mapUI->ShowSelection(true, ESelectType::Role, m_girl, &presets());
  PlaceStands();
  m_selectRoleParent->Transform().SetLocalScale(Vector3(0.01f));
  co_await CreateRole();
  Tween::Scale(m_selectRoleParent, Vector3(1), 0.5f).Ease(Ease::SineInOut);
  co_await Seconds(0.7f);
  m_playing = false;
  walk_ = Run(WalkHand(true));
}

// In the middle, but clear of the next button, which will be in the corner.
void GameMapSelection::PlaceStands() {
  const float width = UiRect::Of(*lookButtons_.front()->Parent())->Width();
  const float next = UiRect::Of(*m_nextButton)->Width();
  const float step = std::clamp((width - next) / 4, kNarrowStep, kWideStep);
  const float row = 3 * step + UiRect::Of(*lookButtons_.front()->Child("Plate"))->Width();
  float x = std::min(0.0f, (width - row) / 2 - next) - 1.5f * step;
  for (std::size_t i = 0; i < lookButtons_.size(); ++i, x += step) {
    MivoTransformExtensions::SetLocal_X(lookButtons_[i]->Transform(), x);
    Transform& stand = m_selectRoleParent->Child(static_cast<int>(i))->Transform();
    Vector3 place = stand.Position();
    const float across = m_2dCamera->WorldToViewport(lookButtons_[i]->Transform().Position()).x;
    place.x = m_3dCamera->ViewportToWorld({across, 0.5f, place.z}).x;
    stand.SetPosition(place);
    stand.SetLocalScale(Vector3(step / kNarrowStep));
  }
}

Routine GameMapSelection::CreateRole() {
  const std::string name = GlobalData->GetRoleConfigID(m_roleID);
  for (std::size_t i = 0; i < m_entities.size(); ++i) {
    const Ref<SceneObject> stand = m_selectRoleParent->Child(static_cast<int>(i));
    const Ref<MivoRoleEntity> role = m_roleControl->CreateTempRole(name, name, stand, false);
    m_entities[i] = role;
    if (!role) continue;
    role->Host().SetActive(true);
    role->Host().SetParent(stand, Keep::Nothing);
    Stand(*role, Vector3(0), kPresetSize);
    if (role->Shadow()) role->Shadow()->SetShadowAngles({10, 0, 0});
    m_animDatas[i] = std::make_shared<GameMapAnimationData>(m_girl);
    m_animDatas[i]->m_action = {this, &GameMapSelection::SwithAnim};
    const auto& animation = role->Animation();
    animation->SetAnimatorController("Animator/character_base");
    animation->SetAnimationData(m_animDatas[i]);
    animation->SetAutoSwithEnable(true);
    animation->Play(m_animDatas[i]->GetNextAnimData());
    presets()[i].AddDress(*role, m_roleID);
    co_await NextFrame();
  }
}

void GameMapSelection::SwithAnim(GameMapAnimationData* data) {
  for (std::size_t i = 0; i < m_entities.size(); ++i) {
    if (m_animDatas[i].get() == data && m_entities[i])
      m_entities[i]->Animation()->Play(data->GetNextAnimData());
  }
}

void GameMapSelection::OnFixedStep() {
  for (const auto& data : m_animDatas) {
    if (data) data->Update();
  }
}

void GameMapSelection::PlaySelectEntity(int index) {
  if (index == m_index || index < 0 || index >= static_cast<int>(m_entities.size())) return;
  m_index = index;
  tick_->SetParent(lookButtons_[static_cast<std::size_t>(index)], Keep::Local);
  tick_->SetActive(true);
  PlaceFootParticle(m_selectRoleParent->Child(index), Vector3(0), kPresetSize);
  for (const auto& role : m_entities) {
    const bool isChosen = role == m_entities[static_cast<std::size_t>(index)];
    if (role)
      Tween::Scale(role->Host(), Vector3(isChosen ? kChosenSize : kPresetSize), 0.3f).Ease(Ease::BackOut);
  }
  PointAtNextButton();
}

// ---- That's me

Routine GameMapSelection::SelectCharacter() {
  m_playing = true;
  HideHand();
  m_nextButton->SetActive(false);
  const RoleData::Presets& others = m_girl ? RoleData::CreateBoyRole() : RoleData::CreateGirlRole();
  const GameRoleID otherID = m_girl ? GameRoleID::Vade : GameRoleID::Mivo;
  recordStateModel->SetRecordRoleName(m_roleID, Chosen().name);
  recordStateModel->SetRecordRoleName(otherID, others.front().name);

  m_animDatas = {};
  if (const auto& chosen = m_entities[static_cast<std::size_t>(m_index)]) {
    chosen->Animation()->SetAutoSwithEnable(false);
    chosen->Animation()->Play(m_girl ? AnimationConfig::MAP_CHOOSE : AnimationConfig::PHOTO_02_B);
  }
  co_await Seconds(2);
  DestroyRole();
  co_await NextFrame();

  // Clothes only stay on characters that are there.
  m_sceneManger->ShowRole();
  Chosen().AddDress(*m_sceneManger->GetCurRole(m_roleID), m_roleID);
  m_mapUI->ShowBase(true);
  if (GlobalData->CurGameRoleId() == m_roleID) {
    m_sceneManger->CloseRole(true);
    m_sceneManger->GrabPortrait();
  } else {
    m_sceneManger->SwitchCharacter();
  }
  m_sceneManger->GetCurRole(GameRoleID::Vade)->Animation()->Play(AnimationConfig::MATCH_WIN_STANDBY_B);
  m_mapUI->SetChallengeButtons(GameChallengeControl::Instance()->OldChallengeDatas());
  co_await NextFrame();

  SaveLooks();
  const auto story = FTUEStoryFactory::GetMapSceneFTUE();
  recordStateModel->SetMissionID(story->ID());
  story->DoNextStep(m_sceneManger, GlobalData);
  m_playing = false;
  co_await Seconds(0.3f);
  m_mapUI->OnLoadFinish(!m_girl);
  SetEnabled(false);
}

void GameMapSelection::SaveLooks() {
  Chosen().SaveColors(*GlobalData->roleInfos(m_roleID), m_roleID);
  if (m_girl)
    RoleData::DefaultBoyDress().SaveColors(*GlobalData->roleInfos(GameRoleID::Vade), GameRoleID::Vade);
  GlobalData->SaveRoleInfos();
}

void GameMapSelection::DestroyRole() {
  for (auto& role : m_entities) {
    if (role) Destroy(role->Host());
    role = nullptr;
  }
  if (m_footParticle) Destroy(m_footParticle);
  m_footParticle = nullptr;
}

// ---- The hand

Vector3 GameMapSelection::TransferPosition(const MivoRoleEntity& role) const {
  const Vector3 screen = m_3dCamera->WorldToScreen(role.Host().Transform().Position());
  const UiRect* area = UiRect::Of(*m_hand->Parent());
  return {area->FromScreen(Vector2(screen), m_2dCamera).x, kHandY, 0};
}

Routine GameMapSelection::WalkHand(bool isAtPresets) {
  co_await Seconds(0.1f);
  const Ref<SpriteAnimation> taps = m_hand->Get<SpriteAnimation>();
  for (std::size_t i = 0;; ++i) {
    Ref<MivoRoleEntity> target = i % 2 == 0 ? m_sceneManger->CurEntity() : m_sceneManger->OtherEntity();
    if (isAtPresets) target = m_entities[i % m_entities.size()];
    if (!target) co_return;
    const Vector3 place = TransferPosition(*target);
    if (i == 0) m_hand->Transform().SetLocalPosition(place);
    m_hand->SetActive(true);
    taps->Stop();
    Tween::MoveLocal(m_hand, place, kWalkTime);
    co_await Seconds(kWalkTime);
    taps->Play();
    co_await Seconds(kTapTime);
  }
}

void GameMapSelection::PointAtNextButton() {
  HideHand();
  m_nextButton->SetActive(true);
  m_hand->SetActive(true);
  m_hand->Transform().SetPosition(m_nextButton->Transform().Position());
  m_hand->Transform().SetLocalPosition(m_hand->Transform().LocalPosition() + kNextOffset);
  m_hand->Get<SpriteAnimation>()->Play();
}

void GameMapSelection::HideHand() {
  Stop(walk_);
  Tween::CancelAll(m_hand);
  m_hand->SetActive(false);
}

}  // namespace Game
