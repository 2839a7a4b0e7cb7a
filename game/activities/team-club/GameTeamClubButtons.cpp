#include "game/activities/team-club/GameTeamClubButtons.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/MivoMainController.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/widgets/SafeAreaFitter.h"

namespace Game {
namespace {

constexpr int kLastLocked = 6;       // of the outfits
constexpr float kBesideWords = 130;  // for the way back
constexpr float kTailPlace = -40;    // from the friend's middle, as it leans to the side

// Where the interface shows what the camera sees there.
Vector3 PointOf(const Camera& camera, Vector3 place, const Camera& interface) {
  return interface.ScreenToWorld(camera.WorldToScreen(place));
}

}  // namespace

// ---- GameTeamClubLockedButton

void GameTeamClubLockedButton::InitLockStatus(const std::string& itemId, bool isLocked,
                                              const std::string& place) {
  lockStateControl_ = Host().Find<GameButtonStateControl>(Scope::All);
  if (!lockStateControl_) {
    Log::Info("There is no MivoLockableStateControl !!! ");
    return;
  }
  lock_ = {.itemId = itemId,
           .lockType = isLocked ? MivoLockType::RV : MivoLockType::Non,
           .flurryKey = Format("{0}_{1}", place, itemId)};
  lockStateControl_->OnReleased = {this, &GameTeamClubLockedButton::Work};
  SetOwned(false);
}

void GameTeamClubLockedButton::SetOwned(bool isOwned) {
  if (!lockStateControl_) return;
  MivoLockableItemData lock = lock_;
  if (isOwned) lock.lockType = MivoLockType::Non;
  lockStateControl_->InitState(lock, dressStateModel_);
}

bool GameTeamClubLockedButton::ItemIsLocked() {
  return lockStateControl_ && lockStateControl_->Work();
}

void GameTeamClubLockedButton::OnClick() {
  MivoUINormalButton::OnClick();
  if (!ItemIsLocked()) Work();
}

void GameTeamClubLockedButton::Work() {
  if (lockStateControl_) lockStateControl_->OnBounsWork();
  onWork();
}

// ---- GameTeamClubRoleItem

void GameTeamClubRoleItem::Members(MemberList& list) {
  GameTeamClubLockedButton::Members(list);
  list("light", light_);
  list("title", title_);
  list("tail", tail_);
  list("select", select_);
  list("roleNameText", roleNameText_);
  list("ageText", ageText_);
  list("infosText", infosText_);
  list("talent", talent_);
}

void GameTeamClubRoleItem::OnRegister() {
  GameTeamClubLockedButton::OnRegister();
  const std::string gender(
      EnumName(gameGlobalData_->CurRoleIsGirl() ? RoleGender::Female : RoleGender::Male));
  InitLockStatus(Format("{0}_role__{1:D3}", gender, Index() + 1), IsInMiddle(), "TeamClubRole");
  const auto& roles =
      gameGlobalData_->gameRoleStateModel()->TeamData()->GetRoleDatas(gameGlobalData_->CurRoleIsGirl());
  if (const auto role = FirstWhere(roles, [this](const auto& one) { return one.teamIndex == Index(); }))
    Introduce(*role);
}

void GameTeamClubRoleItem::Introduce(const TeamRoleData& role) {
  const auto line = [](const char* title, const auto& text) {
    return Format("{0}{1}", MivoLocalization::Get(title), text);
  };
  roleNameText_->SetText(MivoLocalization::Get(role.roleDB->name));
  ageText_->SetText(line("txt_crews_title1", role.age));
  infosText_->SetText(line("txt_crews_title2", MivoLocalization::Get(role.infos)));
  const char* who = gameGlobalData_->CurRoleIsGirl() ? "girl" : "boy";
  MivoSprite::SetSprite(*talent_, Format("teamui/talent_{0}_0{1}", who, Index() + 1));
}

void GameTeamClubRoleItem::AddListeners() {
  GameTeamClubLockedButton::AddListeners();
  Listen(onStartMove_, &GameTeamClubRoleItem::OnStartMove);
  Listen(onEndMove_, &GameTeamClubRoleItem::OnEndMove);
  Listen(onEnable_, &GameTeamClubRoleItem::OnEnable);
}

void GameTeamClubRoleItem::Follow(const Ref<Transform>& role, const Ref<Camera>& camera) {
  role_ = role;
  roleCamera_ = camera;
}

void GameTeamClubRoleItem::SelectEnable(const std::vector<int>& indices) {
  const bool isInCrew = std::ranges::count(indices, Index()) > 0;
  select_->SetActive(isInCrew);
  if (isInCrew) SetOwned(true);
}

void GameTeamClubRoleItem::ShowInFront(bool isShown) {
  light_->SetActive(isShown);
  title_->SetActive(isShown);
}

void GameTeamClubRoleItem::OnEnable(int index, bool isShown) {
  if (index == Index()) Host().SetActive(isShown);
}

// After the camera has moved.
void GameTeamClubRoleItem::OnLateFrame() {
  if (!role_) return;
  Transform& place = Host().Transform();
  const Vector3 old = place.Position();
  place.SetPosition({PointOf(*roleCamera_, role_->Position(), *uiCamera()).x, old.y, old.z});
  if (title_->Active()) PlaceWords();
}

void GameTeamClubRoleItem::PlaceWords() {
  UiRect &words = *UiRect::Of(*title_), &tail = *UiRect::Of(*tail_);
  const float card = Host().Transform().LocalPosition().x;
  const float room = Host().FindAbove<SafeAreaFitter>()->Panel()->Width();
  const float most = std::max(0.0f, (room - words.Width()) / 2 - kBesideWords);
  const float aside = std::clamp(card, -most, most) - card;
  words.SetOffset({aside, words.Offset().y, 0});
  tail.SetOffset({kTailPlace - aside, tail.Offset().y, 0});
}

// ---- GameTeamClubDressItem

void GameTeamClubDressItem::Members(MemberList& list) {
  GameTeamClubLockedButton::Members(list);
  list("icon", icon_);
  list("select", select_);
}

void GameTeamClubDressItem::OnRegister() {
  GameTeamClubLockedButton::OnRegister();
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  MivoSprite::SetSprite(*icon_, Format("teamui/{0}_0{1}", isGirl ? "girl" : "boy", Index() + 1), true);
  const std::string gender(EnumName(isGirl ? RoleGender::Female : RoleGender::Male));
  InitLockStatus(Format("{0}_teamClubDress__{1:D3}", gender, Index()), IsInMiddle() && Index() <= kLastLocked,
                 std::string(EnumName(gameGlobalData_->CurSceneID())));
}

void GameTeamClubDressItem::AddListeners() {
  GameTeamClubLockedButton::AddListeners();
  Listen(onDressItemClick_, &GameTeamClubDressItem::OnDressItemClick);
  Listen(onRoleChange_, &GameTeamClubDressItem::OnRoleChange);
}

void GameTeamClubDressItem::OnRoleChange(int /*roleIndex*/, int dressIndex) {
  SetSelectEnable(dressIndex == Index());
  SetOwned(dressIndex == Index());
}

// ---- GameTeamClubDelateRoleButton

void GameTeamClubDelateRoleButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("girlOffset", girlOffset_);
  list("boyOffset", boyOffset_);
}

void GameTeamClubDelateRoleButton::SetRole(const MivoRoleEntity& role, TeamPosition position) {
  followTransform_ = role.Host().Transform();
  SetPosition(position, gameGlobalData_->CurRoleIsGirl());
}

void GameTeamClubDelateRoleButton::SetPosition(TeamPosition position, bool isGirl) {
  offset_ = isGirl ? girlOffset_ : boyOffset_;
  if (position == TeamPosition::Right) offset_.x = -offset_.x;
}

void GameTeamClubDelateRoleButton::OnLateFrame() {
  const Ref<Camera> camera = MivoMainController::MainCamera();
  if (!followTransform_ || !camera) return;
  Transform& place = Host().Transform();
  const Vector3 point = PointOf(*camera, followTransform_->Position() + Vector3(offset_, 0), *uiCamera());
  place.SetPosition({point.x, point.y, place.Position().z});
}

}  // namespace Game
