#include "studio/MivoAudioData.h"

#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "studio/MivoData.h"

namespace Tamsel {

std::string MivoAudioBaseData::GetAudioName(MivoAudioID audioId) {
  const auto found = names_.find(audioId);
  return found == names_.end() ? "" : MivoData::GetRandomItem(found->second);
}

void MivoAudioBaseData::AddAudioData(MivoAudioID audioId, std::vector<std::string> names) {
  if (names_.emplace(audioId, std::move(names)).second) return;
  Log::Error("The sound " + EnumName(audioId) + " is listed twice.");
}

}  // namespace Tamsel
