// Makes every character that the game shows, and keeps those of the player. A character is complete when the
// call that makes it returns: it can be dressed, hidden or photographed on the next line.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "characters/MivoDressStateModel.h"
#include "scenes-ui/GameView.h"

namespace Tamsel {

class MivoAssetControl;
class MivoRoleEntity;

class MivoRoleControl : public GameView {
 public:
  // Under which a character and its outfit are kept.
  static std::string GetRoleKey(const std::string& roleId, const std::string& roleName) {
    return roleId + "|" + roleName;
  }

  // One that lives on from scene to scene. "recordDress" counts when it is made: its outfit is then saved.
  Ref<MivoRoleEntity> GetOrCreateMainRole(const std::string& roleId, const std::string& roleName,
                                          bool recordDress);
  // One that belongs to the caller. None, after an error, for an id that the configuration does not know.
  Ref<MivoRoleEntity> CreateTempRole(const std::string& roleId, const std::string& roleName,
                                     const Ref<SceneObject>& parent, bool recordDress);
  // False when there is none.
  bool DestoryMainRole(const std::string& roleId, const std::string& roleName) {
    return DestoryMainRole(GetRoleKey(roleId, roleName));
  }
  bool DestoryMainRole(const std::string& roleKey);

  // What it would wear if it were made now.
  std::vector<std::string> GetRoleInitDressItemIds(const std::string& roleId,
                                                   const std::string& roleName) const;

  // On which the open scene works.
  Ref<MivoRoleEntity> CurRole;

 private:
  void AddListeners() override;
  void OnStateSync(const std::vector<std::string>& stateIds);

  Inject<MivoAssetControl> assetControl_{this};
  Inject<MivoDressStateModel> dressStateModel_{this};
  Inject<SyncStatesSignal> syncStatesSignal_{this};
  std::map<std::string, Ref<MivoRoleEntity>> roles_;
};

}  // namespace Tamsel
