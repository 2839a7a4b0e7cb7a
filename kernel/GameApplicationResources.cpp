#include <stdexcept>

#include "engine/assets/Resources.h"
#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/device/Application.h"
#include "foundation/CoreLogger.h"
#include "foundation/DataElement.h"
#include "kernel/GameApplication.h"

namespace Orvane {

std::vector<std::string> GameApplication::FrameworkFolders() {
  const std::string platform = EnumName(Application::Platform());
  return {platform + "/LocalFramework", "LocalFramework", platform + "/Framework", "Framework"};
}

std::shared_ptr<Asset> GameApplication::LoadIn(const Type& type, const std::string& folder,
                                               std::string_view name) {
  return Resources::Load(type, folder + "/" + std::string(name));
}

std::shared_ptr<Asset> GameApplication::LoadFrameworkResource(const Type& type, std::string_view name) {
  const int module = LoggerModules::GameApplication();
  const auto folders = FrameworkFolders();
  for (std::size_t i = 0; i < folders.size(); ++i) {
    if (i > 0) {
      CoreLogger::LogInfo(module, Format("resource {0} not found in {1}, looking in {2}...", name,
                                         folders[i - 1], folders[i]));
    }
    if (auto asset = LoadIn(type, folders[i], name)) return asset;
  }
  // Most callers go on to the game's own folder: what lies there is not missing.
  if (!Resources::Load(type, name)) {
    CoreLogger::LogWarning(module, Format("resource {0} not found in framework paths!", name));
  }
  return nullptr;
}

TextMap<DataElement>& GameApplication::Configurations() {
  static TextMap<DataElement> configurations;
  return configurations;
}

DataElement GameApplication::GetConfiguration(std::string_view id) {
  const std::string path = "Config/" + std::string(id.empty() ? "gameConfig" : id);
  auto& known = Configurations();
  if (const DataElement* tree = known.Find(path)) return *tree;

  const auto texts = LoadCascadingFrameworkResource<TextAsset>(path);
  if (texts.empty()) return DataElement::Null();
  const auto read = [&](const std::shared_ptr<TextAsset>& text) {
    try {
      return DataElement::Parse(text->Text());
    } catch (const std::exception& error) {
      throw std::runtime_error("The file " + path + " is damaged: " + error.what());
    }
  };
  DataElement tree = read(texts.front());
  for (std::size_t i = 1; i < texts.size(); ++i) tree.Merge(read(texts[i]));
  known[path] = tree;
  return tree;
}

// The thresholds of the log's modules, each by its name.
void GameApplication::LoadLoggerConfig() {
  const DataElement config = GetConfiguration("logger");
  if (config.IsNull()) return;
  const auto severity = [](const DataElement& name) {
    return CoreLogger::Severity::ParseSeverity(name.As<std::string>());
  };
  const int defaultThreshold = config.ContainsKey("Default") ? severity(config["Default"]) : 0;
  CoreLogger::LogDebug(LoggerModules::GameApplication(),
                       "/////////////////////////// setting logger thresholds ////////////////////////");
  for (const std::string& module : CoreLogger::Modules()) CoreLogger::SetThreshold(module, defaultThreshold);
  CoreLogger::SetThreshold(defaultThreshold);
  for (const auto& [module, name] : config.GetDataPairs()) CoreLogger::SetThreshold(module, severity(name));
}

}  // namespace Orvane
