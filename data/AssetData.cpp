#include "data/AssetData.h"

#include "engine/core/Format.h"

namespace Orvane {

void AssetData::Members(MemberList& list) {
  list("id", id);
  list("assetType", assetType);
  list("value", value);
}

std::string AssetData::ToString() const {
  return Format("[AssetData: Id={0}, Type={1}, Value={2}]", id, EnumName(assetType), value);
}

}  // namespace Orvane
