#include "game/map/GameMapSelection.h"

#include <algorithm>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CommonWidgets.h"
#include "game/common/PoseAnimationData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr Vector3 kBoyPlace(0, -0.8f, 0), kGirlPlace(0, -0.8f, 0);  // on their stands
constexpr float kPairSize = 1.5f, kGirlSize = 6, kBoySize = 5.5f, kGrowth = 1.07f;
// The chosen one steps forward, and away from the screen's edge. Girls wave to the right, where they need
// room before the next face: all of them step to the left.
Vector3 StepForward(int place, bool isGirl) {
  return {0.15f * (static_cast<float>(place) + (isGirl ? 1 : -1.5f)), -0.1f, 0.8f};
}

// The four share the screen, and grow with the room they have. The next button has its own below them.
constexpr float kAtEdge = 138, kWideStep = 300;       // to their middles, and from one to the next
constexpr float kFullStep = 208, kMostGrown = 1.25f;  // up to the flags

constexpr float kHandY = -257, kDiscY = -296, kWalkTime = 0.8f, kTapTime = 1.8f;
constexpr float kDiscOffset = 56;  // on the girl's and the boy's
constexpr float kLevel = 56;       // an upright one would reach over the screen's lower edge

void Stand(const MivoRoleEntity& role, Vector3 place, float size) {
  Transform& transform = role.Host().Transform();
  Tween::CancelAll(role.Host());
  transform.SetLocalPosition(place);
  transform.SetLocalScale(Vector3(size));
}

}  // namespace

void GameMapSelection::Members(MemberList& list) {
  GameView::Members(list);
  list("moveControl", moveControl_);
  list("mapUI", mapUI_);
  list("sceneManager", sceneManger_);
  list("looks", selectRoleParent_);
  list("lookButtons", lookButtons_);
  list("tick", tick_);
  list("boyRoot", boyRoot_);
  list("girlRoot", girlRoot_);
  list("nextButton", nextButton_);
  list("hand", hand_);
  list("camera", sceneCamera_);
  list("uiCamera", uiCamera_);
}

void GameMapSelection::AddListeners() {
  GameView::AddListeners();
  Listen(buttonClickSignal_, &GameMapSelection::OnButtonClick);
}

// ---- A girl or a boy

void GameMapSelection::OnStarted() {
  GameView::OnStarted();
  hand_->SetActive(false);
  nextButton_->SetActive(false);
  if (PositionOf(*recordStateModel_) == TutorialPosition::PickCharacter) {
    ShowMoveControl();
  } else {
    SetEnabled(false);
  }
}

void GameMapSelection::ShowMoveControl() {
  const Ref<MivoRoleEntity> boy = sceneManger_->GetCurRole(GameRoleID::Vade);
  const Ref<MivoRoleEntity> girl = sceneManger_->GetCurRole(GameRoleID::Mivo);
  GiveLook(RoleData::DefaultBoyDress(), GameRoleID::Vade);
  moveControl_->MoveToMiddle(false);
  mapUI_->ShowSelection(true, ESelectType::Gender);
  sceneManger_->ShowToys(false);
  Stand(*boy, kBoyPlace, kPairSize);
  Stand(*girl, kGirlPlace, kPairSize);
  walk_ = Run(WalkHand(false));
}

void GameMapSelection::OnButtonClick(Ref<MivoUINormalButton> button) {
  if (!Enabled() || playing_) return;
  const std::string key = button->ButtonKey();
  if (key == "Girl" || key == "Boy") {
    PlayChooseGender(key == "Girl");
  } else if (key.size() == 7 && key.starts_with("Select")) {
    PlaySelectEntity(key.back() - '1');
  } else if (key == "ButtonNext") {
    if (index_ < 0) {
      Run(ShowPresets());
    } else {
      Run(SelectCharacter());
    }
  }
}

void GameMapSelection::PlayChooseGender(bool girl) {
  girl_ = girl;
  roleID_ = girl ? GameRoleID::Mivo : GameRoleID::Vade;
  PlaceFootParticle(girl ? girlRoot_ : boyRoot_, girl ? kGirlPlace : kBoyPlace, kPairSize);
  const auto& animation = sceneManger_->GetCurRole(roleID_)->Animation();
  const KvAnimation& pose = girl ? AnimationConfig::DU_JACKET : AnimationConfig::DU_OK_B;
  if (animation->CurrAnimData() != pose) animation->Play(pose);  // a second tap lets it go on
  PointAtNextButton();
}

void GameMapSelection::PlaceFootParticle(const Ref<SceneObject>& parent, Vector3 position, float size) {
  if (!footParticle_) footParticle_ = MivoLoad::Instantiate("MapRoleFootEffect");
  if (!footParticle_) return;
  footParticle_->SetActive(false);  // begins anew
  footParticle_->SetParent(parent, Keep::Nothing);
  footParticle_->Transform().SetLocalPosition(position);
  footParticle_->Transform().SetLocalScale(Vector3(size));
  footParticle_->SetActive(true);
}

// ---- One of four looks

Routine GameMapSelection::ShowPresets() {
  playing_ = true;
  HideHand();
  nextButton_->SetActive(false);
  if (footParticle_) footParticle_->SetActive(false);
  girl_ ? moveControl_->MoveToRightEnd(true) : moveControl_->MoveToLeftEnd(true);
  sceneManger_->HideRole();
  mapUI_->ShowSelection(true, ESelectType::Role, girl_, &presets());
  PlaceStands();
  selectRoleParent_->Transform().SetLocalScale(Vector3(0.01f));
  co_await CreateRole();
  Tween::Scale(selectRoleParent_, Vector3(1), 0.5f).Ease(Ease::SineInOut);
  co_await Seconds(0.5f);
  playing_ = false;
  walk_ = Run(WalkHand(true));
}

// Boys are taller.
float GameMapSelection::PresetSize() const {
  return girl_ ? kGirlSize : kBoySize;
}

void GameMapSelection::PlaceStands() {
  const float width = UiRect::Of(*lookButtons_.front()->Parent())->Width() - 2 * kAtEdge;
  const float step = std::min(width / 3, kWideStep);
  float x = -1.5f * step;
  for (std::size_t i = 0; i < lookButtons_.size(); ++i, x += step) {
    PlaceStand(i, x);
    selectRoleParent_->Child(static_cast<int>(i))
        ->Transform()
        .SetLocalScale(Vector3(std::min(step / kFullStep, kMostGrown)));
  }
}

// With its name, which is a part of the interface.
void GameMapSelection::PlaceStand(std::size_t look, float x) {
  Transform& name = lookButtons_[look]->Transform();
  MivoTransformExtensions::SetLocal_X(name, x);
  Transform& stand = selectRoleParent_->Child(static_cast<int>(look))->Transform();
  Vector3 place = stand.Position();
  const float across = uiCamera_->WorldToViewport(name.Position()).x;
  place.x = sceneCamera_->ViewportToWorld({across, 0.5f, place.z}).x;
  stand.SetPosition(place);
}

Routine GameMapSelection::CreateRole() {
  const std::string name = globalData_->GetRoleConfigID(roleID_);
  for (std::size_t i = 0; i < entities_.size(); ++i) {
    const Ref<SceneObject> stand = selectRoleParent_->Child(static_cast<int>(i));
    const Ref<MivoRoleEntity> role = roleControl_->CreateTempRole(name, name, stand, false);
    entities_[i] = role;
    if (!role) continue;
    role->Host().SetActive(true);
    role->Host().SetParent(stand, Keep::Nothing);
    Stand(*role, Vector3(0), PresetSize());
    if (role->Shadow()) role->Shadow()->SetShadowAngles({10, 0, 0});
    animDatas_[i] =
        std::make_shared<GameMapAnimationData>(girl_, AnimationConfig::Waiting(static_cast<int>(i)));
    animDatas_[i]->LeavePointing(true);  // into a friend's face
    animDatas_[i]->m_action = {this, &GameMapSelection::SwithAnim};
    PassTime(*role, animDatas_[i], animDatas_[i]->GetNextAnimData());
    role->Animation()->SetCrossEnable(true);  // not before, or they would begin with the pose of the model
    presets()[i].AddDress(*role, roleID_);
    co_await NextFrame();
  }
}

void GameMapSelection::SwithAnim(GameMapAnimationData* data) {
  for (std::size_t i = 0; i < entities_.size(); ++i) {
    if (animDatas_[i].get() == data && entities_[i]) entities_[i]->Animation()->Play(data->GetNextAnimData());
  }
}

void GameMapSelection::OnFixedStep() {
  for (std::size_t i = 0; i < entities_.size(); ++i) {
    if (animDatas_[i] && entities_[i]) animDatas_[i]->Update(entities_[i]->Animation()->CurrAnimData());
  }
}

void GameMapSelection::PlaySelectEntity(int index) {
  if (index == index_ || index < 0 || index >= static_cast<int>(entities_.size())) return;
  index_ = index;
  tick_->SetParent(lookButtons_[static_cast<std::size_t>(index)], Keep::Local);
  tick_->SetActive(true);
  PlaceFootParticle(selectRoleParent_->Child(index), StepForward(index, girl_), PresetSize() * kGrowth);
  for (const auto& role : entities_) {
    if (!role) continue;
    const bool isChosen = role == entities_[static_cast<std::size_t>(index)];
    Tween::Scale(role->Host(), Vector3(PresetSize() * (isChosen ? kGrowth : 1)), 0.3f).Ease(Ease::BackOut);
    Tween::MoveLocal(role->Host(), isChosen ? StepForward(index, girl_) : Vector3(0), 0.3f)
        .Ease(Ease::QuadOut);
    if (isChosen) role->Animation()->Play(girl_ ? AnimationConfig::COM_POSE01 : AnimationConfig::DU_OK_B);
  }
  PointAtNextButton();
}

// ---- That's me

Routine GameMapSelection::SelectCharacter() {
  playing_ = true;
  HideHand();
  nextButton_->SetActive(false);
  const RoleData::Presets& others = girl_ ? RoleData::CreateBoyRole() : RoleData::CreateGirlRole();
  const GameRoleID otherID = girl_ ? GameRoleID::Vade : GameRoleID::Mivo;
  gameDB_->Batch([&] {
    recordStateModel_->SetRecordRoleName(roleID_, MivoLocalization::Get(Chosen().name));
    recordStateModel_->SetRecordRoleName(otherID, MivoLocalization::Get(others.front().name));
  });

  animDatas_ = {};
  TakeTheMiddle();
  if (const auto& chosen = entities_[static_cast<std::size_t>(index_)]) {
    chosen->Animation()->SetAutoSwithEnable(false);
    chosen->Animation()->Play(girl_ ? AnimationConfig::MAP_CHOOSE : AnimationConfig::PHOTO_02_B);
  }
  co_await Seconds(2);
  DestroyRole();
  co_await NextFrame();

  // Clothes only stay on characters that are there.
  sceneManger_->ShowRole();
  GiveLook(Chosen(), roleID_);
  mapUI_->ShowBase(true);
  if (globalData_->CurGameRoleId() == roleID_) {
    sceneManger_->CloseRole(true);
    sceneManger_->GrabPortrait();
  } else {
    sceneManger_->SwitchCharacter();
  }
  sceneManger_->GetCurRole(GameRoleID::Vade)->Animation()->Play(AnimationConfig::MATCH_WIN_STANDBY_B);
  mapUI_->SetChallengeButtons(GameChallengeControl::Instance()->OldChallengeDatas());
  co_await NextFrame();

  const auto story = FTUEStoryFactory::GetMapSceneFTUE();
  recordStateModel_->SetMissionID(story->ID());
  story->DoNextStep(sceneManger_, globalData_);
  playing_ = false;
  co_await Seconds(0.3f);
  mapUI_->OnLoadFinish(!girl_);
  SetEnabled(false);
}

// The chosen one dances for joy. That takes more room than there is beside the others, or at the screen's
// edge.
void GameMapSelection::TakeTheMiddle() {
  for (std::size_t i = 0; i < entities_.size(); ++i) {
    if (!entities_[i]) continue;
    const Ref<SceneObject>& name = lookButtons_[i];
    if (static_cast<int>(i) == index_) {
      Tween::Value(name, name->Transform().LocalPosition().x, 0, 0.4f, [this, i](float x) {
        PlaceStand(i, x);
      }).Ease(Ease::QuadOut);
    } else {
      Tween::Scale(entities_[i]->Host(), Vector3(0), 0.3f).Ease(Ease::QuadIn);
      name->SetActive(false);
    }
  }
}

// Clothes and colours together: whoever turns back now meets the same child on the cover page.
void GameMapSelection::GiveLook(const RoleData& look, GameRoleID roleID) {
  gameDB_->Batch([&] {
    look.AddDress(*sceneManger_->GetCurRole(roleID), roleID);
    look.SaveColors(*globalData_->roleInfos(roleID));
    globalData_->SaveRoleInfos();
  });
}

void GameMapSelection::DestroyRole() {
  for (auto& role : entities_) {
    if (role) Destroy(role->Host());
    role = nullptr;
  }
  if (footParticle_) Destroy(footParticle_);
  footParticle_ = nullptr;
}

// ---- The hand

Vector3 GameMapSelection::TransferPosition(const MivoRoleEntity& role) const {
  const Vector3 screen = sceneCamera_->WorldToScreen(role.Host().Transform().Position());
  const UiRect* area = UiRect::Of(*hand_->Parent());
  return {area->FromScreen(Vector2(screen), uiCamera_).x, kHandY, 0};
}

Routine GameMapSelection::WalkHand(bool isAtPresets) {
  co_await Seconds(0.1f);
  const Ref<SpriteAnimation> taps = hand_->Get<SpriteAnimation>();
  for (std::size_t i = 0;; ++i) {
    Ref<MivoRoleEntity> target = i % 2 == 0 ? sceneManger_->CurEntity() : sceneManger_->OtherEntity();
    if (isAtPresets) target = entities_[i % entities_.size()];
    if (!target) co_return;
    Vector3 place = TransferPosition(*target);
    if (!isAtPresets) place = {place.x + kDiscOffset, kDiscY, 0};
    if (i == 0) hand_->Transform().SetLocalPosition(place);
    hand_->Transform().SetLocalAngles({0, 0, isAtPresets ? 0 : kLevel});
    hand_->SetActive(true);
    taps->Stop();
    Tween::MoveLocal(hand_, place, kWalkTime);
    co_await Seconds(kWalkTime);
    taps->Play();
    co_await Seconds(kTapTime);
  }
}

void GameMapSelection::PointAtNextButton() {
  HideHand();
  nextButton_->SetActive(true);
  hand_->SetActive(true);
  KvGuideManager::PointFromRight(hand_->Transform(), *nextButton_->Child("Face"));
  hand_->Get<SpriteAnimation>()->Play();
}

// All stand elsewhere now.
void GameMapSelection::OnResized() {
  PlaceStands();
  if (playing_ || nextButton_->Active()) return;
  HideHand();
  walk_ = Run(WalkHand(entities_.front() != nullptr));
}

void GameMapSelection::HideHand() {
  Stop(walk_);
  Tween::CancelAll(hand_);
  hand_->SetActive(false);
  hand_->Transform().SetLocalScale(Vector3(1));
  hand_->Transform().SetLocalAngles(Vector3(0));
}

}  // namespace Game
