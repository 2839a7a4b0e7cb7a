// What a character wears, and what a change of clothes means: which things must come off, and which go on so
// that nobody stands there without trousers. Plans change nothing; the dress unit carries them out.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "characters/MivoAssetConfigHolder.h"
#include "engine/view/Renderer.h"

namespace Tamsel {

// One thing that is worn.
class MivoDressItemModelSet {
 public:
  explicit MivoDressItemModelSet(std::shared_ptr<MivoDressItemHolder> itemHolder)
      : ItemHolder(std::move(itemHolder)) {}

  const std::shared_ptr<MivoDressItemHolder> ItemHolder;
  std::vector<Ref<SkinRenderer>> ItemRenderers;  // on the character's skeleton

  // It can be hidden without being taken off.
  bool IsActive() const { return isActive_; }
  void SetIsActive(bool isActive);

 private:
  bool isActive_ = true;
};

using DressItems = std::vector<std::shared_ptr<MivoDressItemModelSet>>;

class MivoRoleDressData {
 public:
  // What is to go on, and what must come off for it.
  struct Plan {
    std::vector<std::string> added;
    std::vector<std::string> removed;
  };

  // The basic items are worn where nothing else covers a main layer.
  MivoRoleDressData(const Ref<MivoAssetConfigHolder>& config, std::vector<std::string> basicItemIds)
      : config_(config), basicItemIds_(std::move(basicItemIds)) {}

  // For things that are not worn, and for things that are.
  Plan PrepareAddDressItems(const std::vector<std::string>& itemIds) const;
  Plan PrepareRemoveDressItems(const std::vector<std::string>& itemIds) const;

  void AddDress(const std::shared_ptr<MivoDressItemModelSet>& modelSet);
  // A thing of a main category comes back when what replaced it is taken off.
  void RemoveDress(const std::string& itemId);

  // In the order of dressing.
  const DressItems& GetAllDressItems() const { return worn_; }
  std::vector<std::string> GetAllDressIds() const;
  // None when it is not worn.
  std::shared_ptr<MivoDressItemModelSet> GetDress(const std::string& itemId) const;

  // A worn renderer by the name of its object; of two the one that came last.
  Ref<SkinRenderer> GetRenderer(const std::string& rendererName) const;

 private:
  using Items = ListOf<MivoDressItemHolder>;

  // The known ones; an unknown one is an error line.
  Items Asked(const std::vector<std::string>& itemIds, const char* asker) const;
  Items BasicItems() const;
  Items WornExcept(const Items& removed) const;
  // Adds the item unless it conflicts with what is planned or stays.
  static void TryFillUp(const std::shared_ptr<MivoDressItemHolder>& item, bool onlyMain, const Items& staying,
                        Items& planned);

  Ref<MivoAssetConfigHolder> config_;
  std::vector<std::string> basicItemIds_;
  DressItems worn_;
  // The things of main categories that were taken off last, one for each set of layers; the latest comes
  // last.
  Items lastRemoved_;
};

}  // namespace Tamsel
