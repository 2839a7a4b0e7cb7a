#pragma once

#include <memory>
#include <string>

#include "data/GenericPropertyData.h"

namespace Orvane {

// One kind of item that the player owns.
class ItemData {
 public:
  std::string itemConfigId;
  int quantity = 0;
  std::string category;  // copied from the item's config
  bool inUse = false;    // worn or active
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list);
  std::shared_ptr<ItemData> Clone() const { return Copy(*this); }
  std::string ToString() const;
};

}  // namespace Orvane
