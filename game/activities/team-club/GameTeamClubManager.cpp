#include "game/activities/team-club/GameTeamClubManager.h"

#include <algorithm>
#include <utility>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Guard.h"
#include "engine/core/Members.h"
#include "engine/core/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/activities/team-club/TeamClubAnimationData.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr Vector3 kBehindMember(0, 1, -0.8f);
constexpr float kComingTime = 0.4f;
constexpr float kWaveRoom = 0.075f;  // girls wave to the right, where the tasks come in
constexpr float kOfferTime = 0.5f;   // until the hand comes to a free place

}  // namespace

void TeamClubPlace::Members(MemberList& list) {
  list("roleUI", roleUI);
  list("calm", calm);
  list("delateRoleButton", delateRoleButton);
  list("position", position);
  list("angles", angles);
}

void GameTeamClubManager::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("left", left_);
  list("right", right_);
  list("teamClubRoot", teamClubRoot_);
  list("teamRolesRoot", teamRolesRoot_);
  list("roleUIRoot", roleUIRoot_);
  list("girlParts", girlParts_);
  list("boyParts", boyParts_);
  list("tipTransform", tipTransform_);
}

// ---- Life

void GameTeamClubManager::AddListeners() {
  ActivitySceneBase::AddListeners();
  Listen(onDressItemClick_, &GameTeamClubManager::AddDress);
  Listen(onSceneTap_, &GameTeamClubManager::OnSceneTapHandle);
}

void GameTeamClubManager::initCharacter() {
  ActivitySceneBase::initCharacter();
  uiControl_ = Host().Get<GameTeamClubUIControl>();
  curRole_->Host().SetActive(true);
  SetRoleAnim(*curRole_);
  Run(BringDancers());
}

Routine GameTeamClubManager::BringDancers() {
  for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
    co_await NextFrame();
    CreateTeamRole(position);
  }
  const auto team = roleStateModel_->TeamData();  // the game server may send another one meanwhile
  for (const auto& data : team->GetRoleDatas(IsGirl())) {
    co_await NextFrame();
    const auto role = GameCreateRoleTool::CreateTeamRoleEntity(teamRolesRoot_, data.get());
    role->Host().Transform().SetLocalAngles({static_cast<float>(data->teamIndex), 180, 0});
    SetRoleAnim(*role);
    if (role->Shadow()) role->Shadow()->Host().SetActive(false);
    RoleUIItem(data->teamIndex)->Follow(role->Host().Transform(), uiControl_->RoleCamera());
  }
  // All friends have their own clothes now. From here on the player may change them; without this sign on the
  // disk an older version would put the own ones back.
  Guard(this, Preferences::Save);
  EnableRoleUISelectButton();  // before anybody is sent away
  uiControl_->InitRolePosition();
  sceneInitFinishSignal_->Dispatch(true);
}

void GameTeamClubManager::initUI() {
  ActivitySceneBase::initUI();
  for (const auto& part : girlParts_) part->SetActive(IsGirl());
  for (const auto& part : boyParts_) part->SetActive(!IsGirl());
}

void GameTeamClubManager::OnLoadingFinished() {
  ActivitySceneBase::OnLoadingFinished();
  CalmOffers();  // now it is known whether a new friend is asked for
  TipEnable(true);
}

void GameTeamClubManager::OnFrame() {
  ActivitySceneBase::OnFrame();
  const bool isTold = guideManager_ && guideManager_->HandClick()->ActiveInHierarchy();
  LeadTo(isTold ? nullptr : NextStep());
}

void GameTeamClubManager::OnBackButtonClick() {
  if (!uiControl_->GoBack()) ActivitySceneBase::OnBackButtonClick();
}

// ---- The crew

int GameTeamClubManager::GetRoleIndex(TeamPosition position) const {
  return roleStateModel_->TeamData()->GetIndex(position, IsGirl());
}

int GameTeamClubManager::GetRoleDressIndex(int crewIndex) const {
  return roleStateModel_->GetRoleTeamDressIndex(IsGirl(), crewIndex);
}

std::vector<int> GameTeamClubManager::GetRolesIndex() const {
  std::vector<int> indices = {GetRoleIndex(TeamPosition::Left), GetRoleIndex(TeamPosition::Right)};
  std::erase(indices, -1);
  return indices;
}

void GameTeamClubManager::StoreRole(TeamPosition position, int crewIndex) {
  roleStateModel_->TeamData()->SetIndex(position, IsGirl(), crewIndex);
  roleStateModel_->PublicSave();
}

void GameTeamClubManager::CreateTeamRole(TeamPosition position) {
  TeamClubPlace& place = PlaceAt(position);
  place.role = GameCreateRoleTool::CreateTeamRoleEntity(teamClubRoot_, position);
  if (!place.role) return;
  Transform& transform = place.role->Host().Transform();
  const bool wavesOut = IsGirl() && position == TeamPosition::Right;
  transform.SetLocalPosition(place.position + Vector3(wavesOut ? kWaveRoom : 0, 0, 0));
  transform.SetLocalAngles(place.angles);
  SetRoleAnim(*place.role);
  place.roleUI->SetActive(false);
  place.delateRoleButton->Host().SetActive(true);
  place.delateRoleButton->SetRole(*place.role, position);
  CalmOffers();
}

void GameTeamClubManager::CreateTeamRole(TeamPosition position, int crewIndex) {
  TipEnable(false);
  gameDB_->Batch([&] {
    if (std::ranges::count(GetRolesIndex(), crewIndex) == 0) CompleteActivity();
    StoreRole(position, crewIndex);
  });
  // Who was in the crew already does not count: the player sees that the task is still open.
  if (HasOpenTask()) ShowChallengePanel(kPanelTime, nullptr);
  if (std::exchange(isTickDue_, false)) {
    ShowChallengePanel(kPanelTime, nullptr);
    SetNextButtonStatus(false);  // it was there, and appears once more to be seen
    SetNextButtonStatus(true);
  }
  if (const auto& old = PlaceAt(position).role) Destroy(Ref<SceneObject>(old->Host()));
  CreateTeamRole(position);
  for (const auto& role : {curRole_, left_.role, right_.role})
    if (role) Cheer(*role);
  Celebrate(*PlaceAt(position).role);
  Transform& comer = PlaceAt(position).role->Host().Transform();
  const Vector3 size = comer.LocalScale();
  comer.SetLocalScale(size * 0.4f);
  Tween::Scale(comer.Host(), size, kComingTime).Ease(Ease::BackOut);
}

void GameTeamClubManager::DelateTeamRole(TeamPosition position) {
  TeamClubPlace& place = PlaceAt(position);
  if (place.role) {
    place.roleUI->SetActive(true);
    place.delateRoleButton->Host().SetActive(false);
    Destroy(Ref<SceneObject>(place.role->Host()));
    place.role = nullptr;
    CalmOffers();
  }
  gameDB_->Batch([&] {
    StoreRole(position, -1);
    if (left_.role || right_.role) CompleteByLeaving(position);
  });
}

void GameTeamClubManager::CompleteByLeaving(TeamPosition position) {
  if (!HasOpenTask()) return CompleteActivity();
  ReportTask();
  isTickDue_ = true;
  nextButton_->SetActive(true);
  Run(PointAtOffer(position));
}

Routine GameTeamClubManager::PointAtOffer(TeamPosition position) {
  co_await Seconds(kOfferTime);
  const auto& offer = PlaceAt(position).roleUI;
  if (offer->ActiveInHierarchy()) guideManager_->ShowHandClick(*offer->Child("Button"));
}

void GameTeamClubManager::CalmOffers() const {
  const bool isCalm = (left_.role || right_.role) && !HasOpenTask();
  for (const TeamClubPlace& place : {left_, right_}) place.calm->SetActive(isCalm);
}

void GameTeamClubManager::CompleteActivity() {
  HandleGlodBarComplete();
  SetNextButtonStatus(true);
}

void GameTeamClubManager::SetRoleAnim(MivoRoleEntity& role) const {
  const auto& animation = role.Animation();
  const auto data = std::make_shared<TeamClubAnimationData>(IsGirl());
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAnimationData(data);
  animation->SetAutoSwithEnable(false);
  animation->m_OnFinishAnimation = [animation, data](const KvAnimation&) {
    animation->Play(data->StandbyData());
  };
  animation->Play(data->StandbyData());
  // At once, or the next move would begin with the pose of the model.
  animation->animator()->Advance(0);
  animation->SetCrossEnable(true);
}

void GameTeamClubManager::Cheer(MivoRoleEntity& role) const {
  role.Animation()->Play(IsGirl() ? AnimationConfig::COM_POSE01 : AnimationConfig::DU_OK_B);
}

void GameTeamClubManager::Celebrate(const MivoRoleEntity& role) {
  ThrowStars(role.Host().Transform().ToWorld(kBehindMember));
  MivoAudio::PlaySound("voice/player@du_pose02");
}

// ---- All friends

Ref<GameTeamClubRoleItem> GameTeamClubManager::RoleUIItem(int crewIndex) const {
  return roleUIRoot_->Child(crewIndex)->Get<GameTeamClubRoleItem>();
}

void GameTeamClubManager::EnableRoleUISelectButton() {
  for (int i = 0; i < roleUIRoot_->ChildCount(); ++i) RoleUIItem(i)->SelectEnable(GetRolesIndex());
}

void GameTeamClubManager::AddDress(Ref<GameTeamClubDressItem> item) {
  const int crewIndex = uiControl_->CurrentRoleIndex(), dressIndex = item->Index();
  // What is on the way off must not be what is worn after a sudden end.
  gameDB_->Batch([&] {
    PutOn(uiControl_->CurrentMivoRoleEntity(), dressIndex);
    for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
      if (GetRoleIndex(position) == crewIndex) PutOn(PlaceAt(position).role, dressIndex);
    }
    roleStateModel_->SetRoleTeamDressIndex(IsGirl(), crewIndex, dressIndex);
  });
  Cheer(*uiControl_->CurrentMivoRoleEntity());
  Celebrate(*uiControl_->CurrentMivoRoleEntity());
}

void GameTeamClubManager::PutOn(const Ref<MivoRoleEntity>& role, int dressIndex) const {
  MivoRoleDress& dress = *role->Dress();
  for (const std::string& category : TeamData::GetRemoveDressCategory(IsGirl()))
    dress.RemoveDressItemByCategory(category);
  dress.AddDressItem(TeamData::GetDress(IsGirl(), dressIndex),
                     [role](const DressItems&) { GameCreateRoleTool::SetHairMorph(*role); });
  GameDressupData::ReplaceDoubleMaterials(*role, gameGlobalData_->GetRoleId());
}

// ---- The hints

Ref<SceneObject> GameTeamClubManager::NextStep() const {
  if (uiControl_->IsOpen()) return uiControl_->NextStep();
  if (!HasOpenTask() && !isTickDue_) return WayOn();
  for (const TeamClubPlace* place : {&left_, &right_})
    if (!place->role) return place->roleUI->Child("Button");
  return left_.delateRoleButton->Host();
}

void GameTeamClubManager::TipEnable(bool isShown) {
  if (!guideManager_) guideManager_ = KvGuideManager::Create(tipTransform_);
  const std::size_t friends = GetRolesIndex().size();
  if (!isShown) {
    guideManager_->HideHandClick();
  } else if (friends == 0) {
    guideManager_->ShowHandClick(tipTransform_->Position());
  } else if (friends == 2 && HasOpenTask()) {
    guideManager_->ShowHandClick(left_.delateRoleButton->Host());
  }
}

}  // namespace Game
