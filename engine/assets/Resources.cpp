#include "engine/assets/Resources.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <unordered_map>
#include <utility>

#include "engine/assets/AssetJson.h"
#include "engine/assets/Packed.h"
#include "engine/core/Files.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {

constexpr std::string_view kSettingsEnding = ".settings.json";

// The endings that are cut from file names, those of all loaders: some names contain dots of their own.
// Longer ones first, as ".json" is the end of others.
std::vector<std::string>& Endings() {
  static std::vector<std::string> endings{std::string(kSettingsEnding)};
  return endings;
}

struct Cache {
  std::unordered_map<std::string, std::shared_ptr<Asset>> assets;  // by path and type
  std::optional<AssetFiles> package;
  Resources::Search elsewhere;
  // What is being loaded, one because of the other: where from, and its key.
  std::vector<std::pair<const AssetFiles*, std::string>> loading;
  bool shouldFree = false;
} cache;

std::unordered_map<const Type*, std::vector<AssetLoader>>& Loaders() {
  static std::unordered_map<const Type*, std::vector<AssetLoader>> loaders;
  return loaders;
}

// The types that have loaders, in the order of adding.
std::vector<const Type*>& LoadableTypes() {
  static std::vector<const Type*> types;
  return types;
}

// Settings share one loader: a file of theirs holds the members of the type that is asked for.
std::shared_ptr<Asset> LoadSettings(const Type& type, const AssetFile& file) {
  auto settings = std::dynamic_pointer_cast<Asset>(type.Create());
  return ReadAssetJson(file, type.Members(*settings), settings.get()) ? settings : nullptr;
}

bool IsPath(std::string_view path) {
  return !path.empty() && path.front() != '/' && path.find("..") == std::string_view::npos &&
         path.find("://") == std::string_view::npos;
}

std::string Key(const Type& type, std::string_view path) {
  std::string key = Lower(path);
  key += '\n';
  key += type.FullName();
  return key;
}

const AssetFiles& Package() {
  if (cache.package) return *cache.package;
  AssetFiles& files = cache.package.emplace();
  const std::filesystem::path root = Files::PackagedFolder() / "resources";
  std::error_code error;
  for (std::filesystem::recursive_directory_iterator at(root, error), end; !error && at != end;
       at.increment(error)) {
    if (!at->is_regular_file()) continue;
    // Thousands of them are kept, and a path takes ten times the memory of its text.
    std::string file = at->path().string();
    std::string name = at->path().lexically_relative(root).generic_string();
    if (name.ends_with(kPackedEnding)) name.resize(name.size() - kPackedEnding.size());
    const std::string_view ending = Resources::EndingOf(name);
    if (ending.empty()) continue;
    files.Add({name.substr(0, name.size() - ending.size()), std::string(ending), "resources/" + name,
               [file = std::move(file)] { return ReadPacked(file); }});
  }
  return files;
}

}  // namespace

std::string AssetFile::Text() const {
  const std::vector<std::byte> bytes = read();
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

void AssetFiles::Add(AssetFile file) {
  byPath_[Lower(file.path)].push_back(files_.size());
  files_.push_back(std::move(file));
}

const AssetFile* AssetFiles::Find(std::string_view path, std::string_view ending) const {
  const auto entry = byPath_.find(Lower(path));
  if (entry == byPath_.end()) return nullptr;
  for (const std::size_t index : entry->second) {
    if (files_[index].ending == ending) return &files_[index];
  }
  return nullptr;
}

bool AssetFiles::Has(std::string_view path) const {
  return byPath_.contains(Lower(path));
}

std::vector<const AssetFile*> AssetFiles::In(std::string_view folder,
                                             const std::vector<std::string>& endings) const {
  std::vector<const AssetFile*> found;
  for (const AssetFile& file : files_) {
    const std::size_t slash = file.path.rfind('/');
    const std::string_view in =
        slash == std::string::npos ? std::string_view() : std::string_view(file.path).substr(0, slash);
    if (!EqualsIgnoreCase(in, folder)) continue;
    if (std::find(endings.begin(), endings.end(), file.ending) != endings.end()) found.push_back(&file);
  }
  std::sort(found.begin(), found.end(),
            [](const AssetFile* a, const AssetFile* b) { return a->path < b->path; });
  return found;
}

void Resources::AddLoader(const Type& type, AssetLoader loader) {
  if (!Loaders().contains(&type)) LoadableTypes().push_back(&type);
  for (const std::string& ending : loader.endings) {
    std::vector<std::string>& known = Endings();
    if (std::find(known.begin(), known.end(), ending) == known.end()) known.push_back(ending);
  }
  std::stable_sort(Endings().begin(), Endings().end(),
                   [](const std::string& a, const std::string& b) { return a.size() > b.size(); });
  cache.package.reset();  // it may hold files that nobody could read until now
  Loaders()[&type].push_back(std::move(loader));
}

void Resources::SetElsewhere(Search search) {
  cache.elsewhere = std::move(search);
}

std::string_view Resources::EndingOf(std::string_view file) {
  for (const std::string& ending : Endings()) {
    if (file.ends_with(ending)) return ending;
  }
  return {};
}

std::shared_ptr<Asset> Resources::LoadFrom(const AssetFiles& files, const Type& type, std::string_view path) {
  std::pair asked(&files, Key(type, path));
  if (std::find(cache.loading.begin(), cache.loading.end(), asked) != cache.loading.end()) {
    Log::Error("the " + type.Name() + " \"" + std::string(path) + "\" needs itself");
    return nullptr;
  }
  struct Loading {
    ~Loading() { cache.loading.pop_back(); }
  };
  cache.loading.push_back(std::move(asked));
  const Loading loading;

  if (type.Is(TypeOf<SettingsAsset>())) {
    const AssetFile* file = files.Find(path, kSettingsEnding);
    return file ? LoadSettings(type, *file) : nullptr;
  }
  // Whoever does not say what it is gets whatever lies there.
  if (&type == &TypeOf<Asset>()) {
    for (const Type* each : LoadableTypes()) {
      if (auto asset = LoadFrom(files, *each, path)) return asset;
    }
    return nullptr;
  }
  for (const AssetLoader& loader : Loaders()[&type]) {
    for (const std::string& ending : loader.endings) {
      if (const AssetFile* file = files.Find(path, ending)) {
        if (auto asset = loader.load(*file, "")) return asset;
      }
      if (!loader.innerNames) continue;
      // "girl/wave" may be the clip "wave" in the file "girl".
      const std::size_t slash = path.rfind('/');
      if (slash == std::string_view::npos) continue;
      const AssetFile* holder = files.Find(path.substr(0, slash), ending);
      if (!holder) continue;
      if (auto asset = loader.load(*holder, path.substr(slash + 1))) return asset;
    }
  }
  return nullptr;
}

std::shared_ptr<Asset> Resources::Load(const Type& type, std::string_view path) {
  if (!IsPath(path)) return nullptr;
  if (&type == &TypeOf<Asset>()) {
    for (const Type* known : LoadableTypes()) {
      if (auto asset = Load(*known, path)) return asset;
    }
    return nullptr;
  }
  const std::string key = Key(type, path);
  if (const auto known = cache.assets.find(key); known != cache.assets.end()) return known->second;
  auto asset = LoadFrom(Package(), type, path);
  if (!asset) return cache.elsewhere ? cache.elsewhere(type, path) : nullptr;
  asset->SetAssetPath(std::string(path));
  cache.assets[key] = asset;
  return asset;
}

std::shared_ptr<Job> Resources::LoadAsync(const Type& type, std::string_view path) {
  return LoadLater([&type, path = std::string(path)] { return Load(type, path); },
                   "there is no " + type.Name() + " at \"" + std::string(path) + "\"");
}

std::shared_ptr<Job> Resources::LoadLater(std::function<std::shared_ptr<Asset>()> load, std::string error) {
  auto job = std::make_shared<Job>();
  FrameLoop::Later([job, load = std::move(load), error = std::move(error)] {
    if (job->Done()) return true;
    std::shared_ptr<Asset> asset;
    Guard(nullptr, [&] { asset = load(); });
    job->Finish(asset, asset ? "" : error);
    return true;
  });
  return job;
}

std::vector<std::shared_ptr<Asset>> Resources::LoadAll(const Type& type, std::string_view folder) {
  std::vector<std::shared_ptr<Asset>> all;
  if (folder.ends_with('/')) folder.remove_suffix(1);
  if (!folder.empty() && !IsPath(folder)) return all;
  auto add = [&](const std::string& path) {
    auto asset = Load(type, path);
    if (asset && std::find(all.begin(), all.end(), asset) == all.end()) all.push_back(std::move(asset));
  };
  if (type.Is(TypeOf<SettingsAsset>())) {
    for (const AssetFile* file : Package().In(folder, {".settings.json"})) add(file->path);
    return all;
  }
  for (const AssetLoader& loader : Loaders()[&type]) {
    for (const AssetFile* file : Package().In(folder, loader.endings)) {
      if (!loader.innerNames) {
        add(file->path);
        continue;
      }
      for (const std::string& name : loader.innerNames(*file)) add(file->path + "/" + name);
    }
    if (!loader.innerNames) continue;
    // A file that holds several assets counts as a folder.
    for (const std::string& ending : loader.endings) {
      if (const AssetFile* file = Package().Find(folder, ending)) {
        for (const std::string& name : loader.innerNames(*file)) add(file->path + "/" + name);
      }
    }
  }
  return all;
}

bool Resources::Has(std::string_view path) {
  return Package().Has(path);
}

void Resources::Release(const std::shared_ptr<Asset>& asset) {
  std::erase_if(cache.assets, [&](const auto& entry) { return entry.second == asset; });
}

void Resources::FreeUnused() {
  cache.shouldFree = true;
}

void Resources::SceneLoaded() {
  if (!std::exchange(cache.shouldFree, false)) return;
  // The memory of the old scene's objects goes at the end of this frame, and with it their hold. What the new
  // scene uses as well need not be loaded again.
  FrameLoop::Later([] {
    // One asset may hold others: go on until nothing more falls free.
    while (std::erase_if(cache.assets, [](const auto& entry) { return entry.second.use_count() == 1; })) {
    }
    return true;
  });
}

void Resources::Reset() {
  cache.assets.clear();
  cache.package.reset();
  cache.shouldFree = false;
}

std::vector<std::byte> TextAsset::Bytes() const {
  const auto* start = reinterpret_cast<const std::byte*>(text_.data());
  return {start, start + text_.size()};
}

void RegisterAssetTypes() {
  Resources::AddLoader<Template>({{".template.json"},
                                  [](const AssetFile& file, std::string_view) -> std::shared_ptr<Asset> {
                                    return Template::FromJson(file.Text(), file.location);
                                  },
                                  {}});
  Resources::AddLoader<TextAsset>({{".txt", ".json", ".csv"},
                                   [](const AssetFile& file, std::string_view) -> std::shared_ptr<Asset> {
                                     return std::make_shared<TextAsset>(file.Text());
                                   },
                                   {}});
}

}  // namespace engine
