/*
 * Builds characters from the configuration and keeps the main ones under a key made of id and
 * name. GetOrCreateMainRole stores what CreateTempRole builds, while a direct call of
 * CreateTempRole leaves the role out of that store. When saved dress states are synced, the stored
 * roles that record their dress put on what is recorded.
 */
#include "characters/MivoRoleControl.h"

#include <algorithm>

#include "characters/MivoAssetControl.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleEntity.h"
#include "engine/core/Format.h"
#include "kernel/ModelSignals.h"

namespace Tamsel {

Ref<MivoRoleEntity> MivoRoleControl::GetOrCreateMainRole(const std::string& roleId,
                                                         const std::string& roleName, bool recordDress) {
  // The index operator adds an empty entry, which stays when creation fails, so the next call
  // tries again. For a role that exists, recordDress has no effect.
  Ref<MivoRoleEntity>& role = roles_[GetRoleKey(roleId, roleName)];
  if (!role) role = CreateTempRole(roleId, roleName, Host(), recordDress);
  return role;
}

Ref<MivoRoleEntity> MivoRoleControl::CreateTempRole(const std::string& roleId, const std::string& roleName,
                                                    const Ref<SceneObject>& parent, bool recordDress) {
  const auto config = assetControl_->ConfigHolder();
  const auto holder = config ? config->GetRoleHolder(roleId) : nullptr;
  if (!holder) {
    Log::Error(
        Format("{0}->CreateTempRole: can NOT found role holder for role id {1}", ClassName(*this), roleId));
    return nullptr;
  }
  const Ref<SceneObject> object = SceneObject::Create(roleName, parent);
  const Ref<MivoRoleEntity> role = object->Add<MivoRoleEntity>();
  // The key and the flag are set before Init, which thus finds them in place.
  role->SetDressRecordKey(GetRoleKey(roleId, roleName));
  role->SetIsDressRecordActive(recordDress);
  role->Init(holder);
  return role;
}

bool MivoRoleControl::DestoryMainRole(const std::string& roleKey) {
  const auto found = roles_.find(roleKey);
  if (found == roles_.end()) return false;
  // An entry left empty by a failed creation has no object to destroy, but is still erased and
  // counts as found.
  if (found->second) Destroy(found->second->Host());
  roles_.erase(found);
  return true;
}

void MivoRoleControl::AddListeners() {
  GameView::AddListeners();
  Listen(syncStatesSignal_, &MivoRoleControl::OnStateSync);
}

// Another player goes on, or she has dressed on another phone. What is still worn here would be saved over
// that with the next piece.
void MivoRoleControl::OnStateSync(const std::vector<std::string>& stateIds) {
  if (std::ranges::count(stateIds, MivoDressStateData().GetStateName()) == 0) return;
  for (const auto& [_, role] : roles_) {
    if (role && role->IsDressRecordActive()) role->Dress()->PutOnRecorded();
  }
}

std::vector<std::string> MivoRoleControl::GetRoleInitDressItemIds(const std::string& roleId,
                                                                  const std::string& roleName) const {
  auto saved = dressStateModel_->GetRoleDressItems(GetRoleKey(roleId, roleName));
  // Saved items win over the basic ones. Without saved items and without a holder the result is
  // the empty list.
  if (!saved.empty()) return saved;
  const auto config = assetControl_->ConfigHolder();
  const auto holder = config ? config->GetRoleHolder(roleId) : nullptr;
  return holder ? holder->basicItemIds : saved;
}

}  // namespace Tamsel
