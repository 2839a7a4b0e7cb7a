#include "characters/MivoRoleDressData.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Format.h"
#include "engine/scene/SceneObject.h"

namespace Tamsel {
namespace {

using Items = ListOf<MivoDressItemHolder>;

// A thing without layers conflicts with itself only.
bool Conflict(const std::shared_ptr<MivoDressItemHolder>& a, const std::shared_ptr<MivoDressItemHolder>& b) {
  return a == b || a->IsCoverLayerConflicted(b);
}

bool ConflictsWithAny(const std::shared_ptr<MivoDressItemHolder>& item, const Items& others) {
  return std::ranges::any_of(others, [&item](const auto& other) { return Conflict(item, other); });
}

bool Has(const Items& items, const std::shared_ptr<MivoDressItemHolder>& item) {
  return std::ranges::count(items, item) > 0;
}

}  // namespace

void MivoDressItemModelSet::SetIsActive(bool isActive) {
  if (isActive == isActive_) return;
  isActive_ = isActive;
  for (const auto& renderer : ItemRenderers) {
    if (renderer) renderer->Host().SetActive(isActive);
  }
}

Items MivoRoleDressData::Asked(const std::vector<std::string>& itemIds, const char* asker) const {
  Items items;
  for (const std::string& id : itemIds) {
    if (auto item = config_->GetItemHolder(id)) {
      items.push_back(std::move(item));
    } else {
      Log::Error(Format("MivoRoleDressData->{0}: item [{1}] NOT exists in asset config !", asker, id));
    }
  }
  return items;
}

// An unknown one is no error here: nobody asks for it, and it would be reported at each change of clothes.
Items MivoRoleDressData::BasicItems() const {
  Items items;
  for (const std::string& id : basicItemIds_) {
    if (auto item = config_->GetItemHolder(id)) items.push_back(std::move(item));
  }
  return items;
}

Items MivoRoleDressData::WornExcept(const Items& removed) const {
  Items staying;
  for (const auto& set : worn_) {
    if (!Has(removed, set->ItemHolder)) staying.push_back(set->ItemHolder);
  }
  return staying;
}

void MivoRoleDressData::TryFillUp(const std::shared_ptr<MivoDressItemHolder>& item, bool onlyMain,
                                  const Items& staying, Items& planned) {
  if (onlyMain && !item->Category().isMain) return;
  if (!ConflictsWithAny(item, planned) && !ConflictsWithAny(item, staying)) planned.push_back(item);
}

MivoRoleDressData::Plan MivoRoleDressData::PrepareAddDressItems(
    const std::vector<std::string>& itemIds) const {
  const Items asked = Asked(itemIds, "PrepareAddDressItems");
  Items removed;
  for (const auto& item : asked) {
    for (const auto& set : worn_) {
      if (Conflict(item, set->ItemHolder) && !Has(removed, set->ItemHolder))
        removed.push_back(set->ItemHolder);
    }
  }
  const Items staying = WornExcept(removed);

  // Of two things that cannot go together the later one is put on. What then lies bare gets back what was
  // worn there last, or the basic clothes.
  Items planned;
  for (const auto& item : std::views::reverse(asked)) TryFillUp(item, false, staying, planned);
  for (const auto& item : std::views::reverse(lastRemoved_)) TryFillUp(item, false, staying, planned);
  const Items basic = BasicItems();
  for (const auto& item : std::views::reverse(basic)) TryFillUp(item, true, staying, planned);
  return {IdsOf(planned), IdsOf(removed)};
}

MivoRoleDressData::Plan MivoRoleDressData::PrepareRemoveDressItems(
    const std::vector<std::string>& itemIds) const {
  Items removed;
  for (const auto& item : Asked(itemIds, "PrepareRemoveDressItems")) {
    if (!Has(removed, item)) removed.push_back(item);
  }
  const Items staying = WornExcept(removed);

  Items planned;
  for (const auto& item : std::views::reverse(lastRemoved_)) {
    if (!Has(removed, item)) TryFillUp(item, false, staying, planned);
  }
  const Items basic = BasicItems();
  for (const auto& item : std::views::reverse(basic)) TryFillUp(item, true, staying, planned);
  // Where nothing else fits, a thing of a main category simply stays on.
  for (const auto& item : Items(removed)) TryFillUp(item, true, staying, planned);
  const auto stays = [&](const auto& item) { return Has(planned, item) && Has(removed, item); };
  Items added;
  for (const auto& item : planned) {
    if (!stays(item)) added.push_back(item);
  }
  std::erase_if(removed, [&](const auto& item) { return Has(planned, item); });
  return {IdsOf(added), IdsOf(removed)};
}

void MivoRoleDressData::AddDress(const std::shared_ptr<MivoDressItemModelSet>& modelSet) {
  std::erase_if(worn_, [&](const auto& set) { return set->ItemHolder == modelSet->ItemHolder; });
  worn_.push_back(modelSet);
}

void MivoRoleDressData::RemoveDress(const std::string& itemId) {
  const auto set = GetDress(itemId);
  if (!set) return;
  std::erase(worn_, set);
  if (!set->ItemHolder->Category().isMain) return;
  std::erase_if(lastRemoved_,
                [&](const auto& item) { return item->CoverLayer() == set->ItemHolder->CoverLayer(); });
  lastRemoved_.push_back(set->ItemHolder);
}

std::vector<std::string> MivoRoleDressData::GetAllDressIds() const {
  std::vector<std::string> ids;
  for (const auto& set : worn_) ids.push_back(set->ItemHolder->id);
  return ids;
}

std::shared_ptr<MivoDressItemModelSet> MivoRoleDressData::GetDress(const std::string& itemId) const {
  return FirstWhere(worn_, [&itemId](const auto& set) { return set.ItemHolder->id == itemId; });
}

Ref<SkinRenderer> MivoRoleDressData::GetRenderer(const std::string& rendererName) const {
  for (const auto& set : std::views::reverse(worn_)) {
    for (const auto& renderer : set->ItemRenderers) {
      if (renderer && renderer->Host().Name() == rendererName) return renderer;
    }
  }
  return nullptr;
}

}  // namespace Tamsel
