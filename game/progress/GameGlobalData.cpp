#include "game/progress/GameGlobalData.h"

#include <algorithm>

#include "characters/MivoDressStateModel.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/view/Screen.h"
#include "kernel/ModelSignals.h"
#include "studio/modules/MivoRoot.h"
#include "studio/records/ButtonStateData.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoStartModule.h"

namespace Game {

void GameGlobalData::OnInjected() {
  Init();
  curGameRoleId_ = MivoDetectableValue(roleState_->curGameRoleId());
  curGameRoleId_.onValueChanged = {this, &GameGlobalData::OnRoleIDValueChange};
  TakeOverRecords({});
  syncStatesSignal_->AddListener(this, &GameGlobalData::TakeOverRecords);
  // Older versions counted fans for the map alone.
  if (recordState_->CharacterFans() != Fans()) AddFans(0);
}

// The server may bring what was played as the other character on another phone, each record by itself. Who is
// on the screen stays there, and takes over the fans as after a switch.
void GameGlobalData::TakeOverRecords(const std::vector<std::string>& /*ids*/) {
  curRoleInstanceID = 0;  // the next scene shows the looks that have come
  const GameRoleID role = curGameRoleId_.Value();
  const RoleGender side = GenderOf(role);
  const int fans = recordState_->CharacterFans();
  const bool areOthers = fans > 0 && FansOf(side) != fans && FansOf(Opposite(side)) == fans;
  if (!areOthers && roleState_->curGameRoleId() == role) return;
  gameDB_->Batch([&] {
    if (areOthers) OnRoleIDValueChange(role);
    roleState_->SetCurGameRoleId(role);
  });
}

void GameGlobalData::ClearRvRelease() {
  if (const auto dressState = MivoRoot::GetInstance<MivoDressStateModel>())
    dressState->ClearTempUnlockFlags();
  ButtonStateData::Instance().Clear();
}

void GameGlobalData::SetCurGameRoleId(GameRoleID roleId) {
  gameDB_->Batch([&] {
    curGameRoleId_.SetValue(roleId);
    roleState_->SetCurGameRoleId(roleId);
  });
}

void GameGlobalData::OnRoleIDValueChange(GameRoleID /*roleId*/) {
  Log::Info("---------role ID Change-------------");
  ResetBounsData();
  const int girlFans = recordState_->GirlFans();
  recordState_->SetGirlFans(recordState_->BoyFans());
  recordState_->SetBoyFans(girlFans);
  recordState_->SetLastContesGirltWin(!recordState_->LastContesGirltWin());
}

GameRoleID GameGlobalData::GetRoleId() const {
  return shownRole_.value_or(curGameRoleId_.Value());
}

std::string GameGlobalData::GetRoleConfigID(GameRoleID roleId) const {
  switch (roleId) {
    case GameRoleID::Mivo:
    case GameRoleID::Vade:
    case GameRoleID::Teacher:
    case GameRoleID::Judgment:
    case GameRoleID::IntroMan:
      return std::string(EnumName(roleId));
    default:
      Log::Error(
          Format("{0}->GetRoleConfigID: role id [{1}] NOT configured! ", ClassName(*this), EnumName(roleId)));
      return "";
  }
}

std::vector<std::pair<GameRoleID, std::string>> GameGlobalData::MainRoleNames() const {
  return {{GameRoleID::Mivo, GetRoleConfigID(GameRoleID::Mivo)},
          {GameRoleID::Vade, GetRoleConfigID(GameRoleID::Vade)}};
}

std::shared_ptr<GameRoleDB> GameGlobalData::roleInfos(GameRoleID roleId) {
  if (auto role =
          FirstWhere(roleState_->roleDB(), [roleId](const auto& item) { return item.roleID == roleId; })) {
    return role;
  }
  const auto role = std::make_shared<GameRoleDB>(roleId, GetRoleConfigID(roleId));
  role->SetColours(0, 0);
  roleState_->roleDB().push_back(role);
  SaveRoleInfos();
  return role;
}

void GameGlobalData::InitRoleData() {
  auto& basics = roleState_->roleBaiscDB();
  if (!basics.empty()) return;
  const auto ava = std::make_shared<GameRoleDB>(GameRoleID::Mivo, "Ava");
  ava->eyeball = ava->skincolor = ava->facesize = 1;
  ava->nosesie = 2;
  ava->mouthsize = 4;
  basics.push_back(ava);
}

std::shared_ptr<GameRoleDB> GameGlobalData::roleBasicInfos(GameRoleID roleId, bool isCreate) {
  const auto isRole = [roleId](const auto& item) { return item.roleID == roleId; };
  const auto basic = FirstWhere(roleState_->roleBaiscDB(), isRole);
  if (!basic || !isCreate) return basic;
  auto& roles = roleState_->roleDB();
  const auto known = FirstWhere(roles, isRole);
  const auto role = std::make_shared<GameRoleDB>(*basic);
  role->headsize = 0;
  role->makeupData = known ? known->makeupData : ListOf<GameCharacterMakeupData>();
  std::erase(roles, known);
  roles.push_back(role);
  return basic;
}

void GameGlobalData::AddMakeupItem(const GameCharacterMakeupData& item) {
  curRoleInfos()->AddMakeupData(item.m_CurMakeupCategory, item.m_Index, item.m_Coats.text);
  SaveRoleInfos();
}

void GameGlobalData::RemoveMakeupItem(MivoMakeupCategory category) {
  std::erase_if(curRoleInfos()->makeupData,
                [category](const auto& entry) { return entry && entry->m_CurMakeupCategory == category; });
  SaveRoleInfos();
}

int GameGlobalData::MakeupItemIndex(MivoMakeupCategory category) {
  const auto entry = curRoleInfos()->FindMakeupData(category);
  return entry ? entry->m_Index : 0;
}

int GameGlobalData::FansOf(RoleGender side) const {
  return side == RoleGender::Female ? recordState_->GirlFans() : recordState_->BoyFans();
}

// The ranking counts the same ones as the map.
void GameGlobalData::AddFans(int count) {
  gameDB_->Batch([&] {
    const int fans = Fans() + count;
    CurRoleIsGirl() ? recordState_->SetGirlFans(fans) : recordState_->SetBoyFans(fans);
    recordState_->SetCharacterFans(fans);
  });
}

// The emptied list reaches the disk with the counter, so that no bonus can be had twice.
void GameGlobalData::ResetBounsData() {
  recordState_->BounsItemList().clear();
  recordState_->SetBounsCount(0);
}

std::string GameGlobalData::GetCoinsBallance(int coins) {
  constexpr int kStep = 50, kMost = 25000;
  if (coins <= kStep) return "0_50";
  if (coins > kMost) return "25000+";
  const int low = (coins - 1) / kStep * kStep + 1;
  return std::to_string(low) + "_" + std::to_string(low + kStep - 1);
}

std::string GameGlobalData::GetSceneNameLock(MivoSceneID backScene, MivoSceneID currentScene, bool isLock) {
  const bool isFromElsewhere = backScene != MivoSceneID::None && backScene != currentScene;
  return (isFromElsewhere ? GetFlurrySceneName(backScene) + "_" : "") +
         GetSceneStateName(currentScene, isLock);
}

// No scene of this game is ever locked.
bool GameGlobalData::IsSceneLock(MivoSceneID /*scene*/) {
  Log::Info("tLock:False");
  return false;
}

bool GameGlobalData::IsIphoneX() {
  return Screen::Width() / Screen::Height() > 1;
}

bool GameGlobalData::HasScene(MivoSceneID scene) {
  const auto& controller = MivoMainController::Instance();
  return controller && controller->StartModule() && controller->StartModule()->GetSceneModuleData(scene);
}

}  // namespace Game
