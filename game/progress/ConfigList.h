// Lists of records that ship as JSON arrays.
#pragma once

#include <string>

#include "data/StoredData.h"
#include "engine/core/Log.h"
#include "studio/resources/ResourceManager.h"

namespace Game {

// Empty, after an error, when there is no such list.
template <class T>
ListOf<T> LoadConfigList(const std::string& path) {
  ListOf<T> list;
  std::string error = "there is no such text";
  const auto text = Tamsel::ResourceManager::Load<engine::TextAsset>(path);
  if (!text || !engine::ReadJson(text->Text(), engine::KindOf<ListOf<T>>(), &list, error)) {
    engine::Log::Error("\"" + path + "\" cannot be read: " + error);
    list.clear();
  }
  return list;
}

}  // namespace Game
