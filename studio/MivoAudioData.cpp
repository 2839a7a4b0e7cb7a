#include "studio/MivoAudioData.h"

#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

namespace Tamsel {

std::string MivoAudioBaseData::GetAudioName(MivoAudioID audioId) {
  const auto found = names_.find(audioId);
  if (found == names_.end() || found->second.empty()) return "";
  return found->second[Random::Int(0, static_cast<int>(found->second.size()))];
}

void MivoAudioBaseData::AddAudioData(MivoAudioID audioId, std::vector<std::string> names) {
  if (names_.emplace(audioId, std::move(names)).second) return;
  Log::Error("The sound " + EnumName(audioId) + " is listed twice.");
}

}  // namespace Tamsel
