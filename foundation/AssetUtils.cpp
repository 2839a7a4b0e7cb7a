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

std::optional<std::string> Fetch(const std::string& source) {
  const auto end = std::chrono::steady_clock::now() + 8s;
  Log::Info("trying to read file: " + source);
  const WebRequest request = WebRequest::Get(source);
  while (!request.Done()) {
    if (std::chrono::steady_clock::now() >= end) return std::nullopt;
    std::this_thread::sleep_for(1ms);
  }
  if (!request.Error().empty() || request.Status() != 200) return std::nullopt;
  return request.Text();
}

}  // namespace

std::optional<std::string> AssetUtils::ReadStreamingAssetsFile(std::string_view relativePath) {
  std::optional<std::string> text;
  Guard(nullptr, [&] {
    const std::filesystem::path source = Files::PackagedFolder() / relativePath;
    const bool isAddress = source.string().find("://") != std::string::npos;
    if (isAddress || Files::Exists(source))
      text = isAddress ? Fetch(source.string()) : Files::ReadText(source);
  });
  return text;
}

bool AssetUtils::CopyStreamingAssetsFile(std::string_view relativePath,
                                         const std::filesystem::path& destination) {
  const auto text = ReadStreamingAssetsFile(relativePath);
  return text && Files::Write(destination, *text);
}

void StringListAsset::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("strings", strings);
}

}  // namespace Orvane
