#include "foundation/AssetUtils.h"

#include <chrono>
#include <thread>

#include "engine/assets/WebRequest.h"
#include "engine/core/Files.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"

namespace Orvane {
namespace {

using namespace std::chrono_literals;

bool Fetch(const std::string& source, const std::filesystem::path& destination) {
  const auto end = std::chrono::steady_clock::now() + 8s;
  Log::Info("trying to read file: " + source);
  const WebRequest request = WebRequest::Get(source);
  while (!request.Done()) {
    if (std::chrono::steady_clock::now() >= end) return false;
    std::this_thread::sleep_for(1ms);
  }
  return request.Error().empty() && request.Status() == 200 && Files::Write(destination, request.Bytes());
}

}  // namespace

bool AssetUtils::CopyStreamingAssetsFile(std::string_view relativePath,
                                         const std::filesystem::path& destination) {
  bool isWritten = false;
  Guard(nullptr, [&] {
    const std::filesystem::path source = Files::PackagedFolder() / relativePath;
    const bool isAddress = source.string().find("://") != std::string::npos;
    isWritten = isAddress ? Fetch(source.string(), destination)
                          : Files::Exists(source) && Files::Copy(source, destination);
  });
  return isWritten;
}

void StringListAsset::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("strings", strings);
}

}  // namespace Orvane
