// Reads an asset's own JSON file into a record with a list of members. The file may name other assets by
// their paths. A fault is an error line with file and line; what it concerns keeps its default.
#pragma once

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"

namespace engine {

// False when the text is no JSON at all.
bool ReadAssetJson(const AssetFile& file, const MemberTable& members, void* record);

template <HasMembers T>
bool ReadAssetJson(const AssetFile& file, T& record) {
  return ReadAssetJson(file, TableOf(record), &record);
}

}  // namespace engine
