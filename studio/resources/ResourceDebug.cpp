#include "studio/resources/ResourceDebug.h"

#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/device/MivoNative.h"

namespace Tamsel {

bool ResourceDebug::IsOn() {
  return MivoDebugSettingsData::Instance().IsResourceLogEnabled();
}

void ResourceDebug::Write(const std::string& line) {
  MivoNative::Log(line);
}

}  // namespace Tamsel
