#include "data/ItemData.h"

#include "foundation/SequenceExtensions.h"

namespace Orvane {

void ItemData::Members(MemberList& list) {
  list("itemConfigId", itemConfigId);
  list("quantity", quantity);
  list("category", category);
  list("inUse", inUse);
  list("properties", properties);
}

std::string ItemData::ToString() const {
  return Format("[ItemData: ItemConfigId={0}, Quantity={1}, Catergory={2}, InUse={3}, Properties={4}]",
                itemConfigId, quantity, category, inUse, ArrayString(properties));
}

}  // namespace Orvane
