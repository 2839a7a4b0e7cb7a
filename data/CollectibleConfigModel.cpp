#include "data/CollectibleConfigModel.h"

namespace Orvane {

void CollectibleConfigData::Members(MemberList& list) {
  list("id", id);
  list("name", name);
  list("assets", assets);
  list("properties", properties);
}

std::string CollectibleConfigData::ToLogString() const {
  return Format("CollectibleConfigData: Id:{0}, Name: {1}, Assets: {2}, Properties:{3}", id, name,
                ArrayString(assets), ArrayString(properties));
}

}  // namespace Orvane
