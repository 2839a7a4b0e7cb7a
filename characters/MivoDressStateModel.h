// The outfits that characters wear from run to run, and the clothes that the player has opened.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "studio/records/MivoLockableStateModel.h"

namespace Tamsel {

class MivoDressStateData : public StoredLockableState<MivoDressStateData> {
 public:
  // By the role's key: the ids of what it wears, in the order of dressing.
  TextMap<std::vector<std::string>> roleDressItemIds;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "mivoDressState"; }
  std::string ToLogString() const override;
};

class MivoDressStateModel : public MivoLockableStateModel<MivoDressStateData> {
 public:
  void UpdateRoleDressItems(const std::string& roleKey, const std::vector<std::string>& dressItemIds);
  // Empty for a role without an outfit of its own.
  std::vector<std::string> GetRoleDressItems(const std::string& roleKey) const;
};

}  // namespace Tamsel
