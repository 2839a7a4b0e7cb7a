#include "data/CategoryConfigModel.h"

namespace Orvane {

void CategoryConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("restrictions", restrictions);
  list("assets", assets);
  list("properties", properties);
  list("index", index);
}

std::string CategoryConfigData::ToLogString() const {
  return Format(
      "CategoryConfigData: Id: {0}, Name: {1}, \n\tIndex: {2}\n\tRestrictions: {3},\n\tAssets: "
      "{4},\n\tProperties: {5}",
      id, name, index, ArrayString(restrictions), ArrayString(assets), ArrayString(properties));
}

}  // namespace Orvane
