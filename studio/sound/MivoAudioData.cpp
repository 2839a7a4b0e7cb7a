#include "studio/sound/MivoAudioData.h"

#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "studio/modules/MivoRoot.h"
#include "studio/values/MivoData.h"
#include "studio/values/MivoDataExtensions.h"

namespace Tamsel {

std::string MivoAudioBaseData::GetAudioName(MivoAudioID audioId) {
  return MivoData::GetRandomItem(GetAudioNames(audioId));
}

std::vector<std::string> MivoAudioBaseData::GetAudioNames(MivoAudioID audioId) {
  return MivoDataExtensions::GetValue(names_, audioId);
}

void MivoAudioBaseData::AddAudioData(MivoAudioID audioId, std::vector<std::string> names) {
  if (names_.emplace(audioId, std::move(names)).second) return;
  Log::Error("The sound " + EnumName(audioId) + " is listed twice.");
}

std::string NameOf(MivoAudioID audioId) {
  const auto table = MivoRoot::GetInstance<IMivoAudioData>();
  return table ? table->GetAudioName(audioId) : "";
}

}  // namespace Tamsel
