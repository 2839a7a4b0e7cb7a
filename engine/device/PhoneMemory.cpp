#include "engine/device/PhoneMemory.h"

#include <algorithm>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Record.h"

namespace engine {
namespace {

Files::Path MemoryFile() {
  return Files::PersistentFolder() / "phone.json";
}

}  // namespace

bool PhoneMemory::IsAllowed(std::string_view permission) const {
  return std::find(refused.begin(), refused.end(), permission) == refused.end();
}

void PhoneMemory::Allow(const std::string& permission, bool isAllowed) {
  std::erase(refused, permission);
  if (!isAllowed) refused.push_back(permission);
}

PhoneMemory PhoneMemory::Load() {
  const auto text = Files::ReadText(MemoryFile());
  if (!text) return {};
  const auto parsed = FromJson<PhoneMemory>(*text);
  if (parsed) return *parsed.record;
  Log::Warning("The phone's memory is damaged and starts anew: " + parsed.error);
  return {};
}

void PhoneMemory::Save() const {
  Files::Write(MemoryFile(), ToJson(*this, JsonStyle::Indented));
}

}  // namespace engine
