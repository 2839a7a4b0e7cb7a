/*
 * Keeps the outfit of each role in the stored state, and saves it only when other items are worn
 * than before.
 */
#include "characters/MivoDressStateModel.h"

#include <algorithm>

#include "engine/core/Format.h"

namespace Tamsel {

void MivoDressStateData::Members(MemberList& list) {
  MivoLockableStateData::Members(list);
  list("roleDressItemIds", roleDressItemIds);
}

std::string MivoDressStateData::ToLogString() const {
  return Format("{0}, roleDressItemIds [{1}]", MivoLockableStateData::ToLogString(), roleDressItemIds.Size());
}

// Compares without regard to order, but counts repeats. Stored a, b against b, a returns early and
// keeps the stored order; a, a against a, b is replaced and saved.
void MivoDressStateModel::UpdateRoleDressItems(const std::string& roleKey,
                                               const std::vector<std::string>& dressItemIds) {
  // A reference, so the assignment below changes the stored data itself.
  std::vector<std::string>& items = data_->roleDressItemIds[roleKey];
  // Whoever only shows a character puts on what is stored, in an order of its own.
  if (std::ranges::is_permutation(items, dressItemIds)) return;
  items = dressItemIds;
  Save();
}

std::vector<std::string> MivoDressStateModel::GetRoleDressItems(const std::string& roleKey) const {
  const std::vector<std::string>* items = data_->roleDressItemIds.Find(roleKey);
  return items ? *items : std::vector<std::string>();
}

}  // namespace Tamsel
