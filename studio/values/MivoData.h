// Records in files, and small helpers for lists and maps.
#pragma once

#include <algorithm>
#include <filesystem>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Record.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoData {
 public:
  // False, and the old file is still there, when it cannot be written.
  template <HasMembers T>
  static bool SaveToJsonFile(const T& object, const std::filesystem::path& fullPath, bool prettyPrint) {
    return Files::Write(fullPath, ToJson(object, prettyPrint ? JsonStyle::Indented : JsonStyle::Compact));
  }
  // None for a missing file, and after an error for one that is no such record.
  template <HasMembers T>
  static std::shared_ptr<T> LoadFromJsonFile(const std::filesystem::path& fullPath) {
    const auto text = Files::ReadText(fullPath);
    return text ? Parse<T>(*text, fullPath.string()) : nullptr;
  }
  // The same from what comes with the program.
  template <HasMembers T>
  static std::shared_ptr<T> LoadFromJsonResource(const std::string& path) {
    const auto asset = Resources::Load<TextAsset>(path);
    if (!asset) return nullptr;
    Resources::Release(asset);
    return Parse<T>(asset->Text(), path);
  }

  template <class T>
  static std::vector<T> CreateArray(int count, const T& value) {
    return std::vector<T>(static_cast<std::size_t>(std::max(count, 0)), value);
  }
  template <class T>
  static std::vector<T> CreateList(int count, const T& value) {
    return CreateArray(count, value);
  }
  // Of several values with one key the first counts.
  template <class T, class KeyFunc>
  static auto CreateDictionary(const std::vector<T>& values, const KeyFunc& keyFunc) {
    std::unordered_map<std::remove_cvref_t<decltype(keyFunc(values.front()))>, T> dictionary;
    dictionary.reserve(values.size());
    for (const T& value : values) dictionary.emplace(keyFunc(value), value);
    return dictionary;
  }
  // The type's default when there is none.
  template <class T>
  static T GetRandomItem(const std::vector<T>& list) {
    if (list.empty()) return T();
    return list[static_cast<std::size_t>(Random::Int(0, static_cast<int>(list.size())))];
  }
  // The same, and takes it out of the list.
  template <class T>
  static T TakeRandomItem(std::vector<T>& list) {
    if (list.empty()) return T();
    const auto place = list.begin() + Random::Int(0, static_cast<int>(list.size()));
    T item = std::move(*place);
    list.erase(place);
    return item;
  }

 private:
  template <HasMembers T>
  static std::shared_ptr<T> Parse(const std::string& text, const std::string& place) {
    const auto parsed = FromJson<T>(text);
    if (!parsed) engine::Log::Error(place + ": " + parsed.error);
    return parsed.record;
  }
};

}  // namespace Tamsel
