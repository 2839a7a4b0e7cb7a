#include "engine/assets/Bundle.h"

#include <sqlite3.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <system_error>
#include <utility>

#include "engine/assets/WebRequest.h"
#include "engine/core/Database.h"
#include "engine/core/Files.h"
#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

using Path = std::filesystem::path;

constexpr std::string_view kSceneEnding = ".scene.json";
// An answer without an end must not fill the memory.
constexpr std::size_t kLargestDownload = 64 << 20;

// In the order of opening.
std::vector<Bundle*> openBundles;

std::string LastPart(std::string_view path) {
  return std::string(path.substr(path.rfind('/') + 1));
}

// The bytes are read when they are needed. The database closes with the last file of it that somebody holds.
std::vector<std::byte> ReadFile(SQLite::Database& database, const std::string& path) {
  try {
    SQLite::Statement row(database, "SELECT data FROM files WHERE path = ?");
    row.bindNoCopy(1, path);
    if (!row.executeStep()) return {};
    const SQLite::Column data = row.getColumn(0);
    const auto* start = static_cast<const std::byte*>(data.getBlob());
    return {start, start + data.getBytes()};
  } catch (const SQLite::Exception& error) {
    Log::Error("Cannot read \"" + path + "\" of the bundle " + database.getFilename() + ": " + error.what());
    return {};
  }
}

// ---- The cache of downloads

Path CacheFolder() {
  return Files::CacheFolder() / "bundles";
}

void DeleteOtherVersions(const std::string& hash, const Path& kept) {
  for (const std::string& name : Files::List(CacheFolder())) {
    if (name.starts_with(hash) && name != kept.filename()) Files::Delete(CacheFolder() / name);
  }
}

}  // namespace

std::shared_ptr<Bundle> Bundle::Open(const Path& file) {
  return Open(file, file.filename().string());
}

std::shared_ptr<Bundle> Bundle::Open(const Path& file, std::string name) {
  auto bundle = std::make_shared<Bundle>(std::move(name));
  bundle->isOpen_ = true;
  try {
    const auto database = std::make_shared<SQLite::Database>(OpenDatabase(file, DatabaseMode::Read));
    // The file may come from anywhere. What it calls a table may be a question that never ends, or make more
    // of a few bytes than the memory holds.
    constexpr int kMostSteps = 5'000'000;  // of one statement: a hundred thousand files need a fifth
    sqlite3_progress_handler(
        database->getHandle(), kMostSteps, [](void*) { return 1; }, nullptr);
    std::error_code ignored;
    const auto size = std::clamp<std::uintmax_t>(std::filesystem::file_size(file, ignored), 1 << 20, 1 << 30);
    sqlite3_limit(database->getHandle(), SQLITE_LIMIT_LENGTH, static_cast<int>(size));
    // Nor may its tables call functions on their own.
    database->exec("PRAGMA trusted_schema = OFF");
    SQLite::Statement row(*database, "SELECT path FROM files ORDER BY path");
    while (row.executeStep()) bundle->AddFile(database, row.getColumn(0).getString());
  } catch (const SQLite::Exception& error) {
    Log::Error("Cannot open the bundle " + file.string() + ": " + error.what());
    return nullptr;
  }
  openBundles.push_back(bundle.get());
  Resources::SetElsewhere(&Bundle::FindInAll);
  // A bundle that is held to the very end would outlive what it touches when it unloads.
  [[maybe_unused]] static const int unloadsAtExit = std::atexit([] {
    while (!openBundles.empty()) openBundles.back()->Unload();
  });
  return bundle;
}

void Bundle::AddFile(const std::shared_ptr<SQLite::Database>& database, const std::string& path) {
  const std::string location = name_ + ":" + path;
  const auto read = [database, path] { return ReadFile(*database, path); };
  if (path.ends_with(kSceneEnding)) {
    const std::string scene = LastPart(path.substr(0, path.size() - kSceneEnding.size()));
    const auto text = [file = AssetFile{scene, std::string(kSceneEnding), location, read}] {
      return file.Text();
    };
    Scenes::Offer(scene, text, this);
    scenes_.push_back(scene);
    return;
  }
  const std::string_view ending = Resources::EndingOf(path);
  if (ending.empty()) return;
  const std::string name = path.substr(0, path.size() - ending.size());
  auto& paths = pathsByName_[Lower(LastPart(name))];
  if (std::find(paths.begin(), paths.end(), name) == paths.end()) paths.push_back(name);
  files_.Add({name, std::string(ending), location, read});
}

std::shared_ptr<Job> Bundle::OpenAsync(Path file) {
  const std::string error = "cannot open " + file.string();
  return Resources::LoadLater([file = std::move(file)] { return Open(file); }, error);
}

std::shared_ptr<Job> Bundle::Download(const std::string& address, int version) {
  const std::string hash = HashOf(address);
  const Path file = CacheFolder() / (hash + "-" + NumberText(version));
  const auto open = [file, name = LastPart(address)] {
    auto bundle = Open(file, name);
    // Otherwise it would stay damaged for ever.
    if (!bundle) Files::Delete(file);
    return bundle;
  };
  const std::string noBundle = address + " is no bundle";
  if (Files::Exists(file)) return Resources::LoadLater(open, noBundle);

  auto job = std::make_shared<Job>();
  const auto request = std::make_shared<WebRequest>(WebRequest::Get(address));
  request->SetLimit(kLargestDownload);
  FrameLoop::Later([job, request, open, file, hash, address, noBundle] {
    // Dropping the request ends it.
    if (job->Done()) return true;
    if (!request->Done()) return false;
    if (!request->Error().empty()) {
      job->Finish(nullptr, request->Error());
    } else if (request->Status() != 200) {
      job->Finish(nullptr, address + " gives status " + NumberText(request->Status()));
    } else if (!Files::Write(file, request->Bytes())) {
      job->Finish(nullptr, "cannot write " + file.string());
    } else {
      DeleteOtherVersions(hash, file);
      const auto bundle = open();
      job->Finish(bundle, bundle ? "" : noBundle);
    }
    return true;
  });
  return job;
}

void Bundle::ClearCache() {
  for (const std::string& name : Files::List(CacheFolder())) Files::Delete(CacheFolder() / name);
}

bool Bundle::CacheReady() {
  std::error_code ignored;
  return std::filesystem::is_directory(Files::CacheFolder(), ignored);
}

std::shared_ptr<Asset> Bundle::LoadPath(const Type& type, const std::string& path) {
  const std::string key = Lower(path) + "\n" + type.FullName();
  if (const auto known = assets_.find(key); known != assets_.end()) return known->second;
  auto asset = Resources::LoadFrom(files_, type, path);
  if (!asset) return nullptr;
  asset->SetAssetPath(path);
  return assets_[key] = asset;
}

std::shared_ptr<Asset> Bundle::Load(const Type& type, std::string_view name) {
  // "girl/wave" is the clip "wave" in the file "girl".
  const std::size_t slash = std::min(name.find('/'), name.size());
  const auto found = pathsByName_.find(Lower(name.substr(0, slash)));
  if (found == pathsByName_.end()) return nullptr;
  for (const std::string& path : found->second) {
    if (auto asset = LoadPath(type, path + std::string(name.substr(slash)))) return asset;
  }
  return nullptr;
}

std::shared_ptr<Job> Bundle::LoadAsync(const Type& type, std::string_view name) {
  const auto load = [&type, name = std::string(name), bundle = Ref<Bundle>(this)] {
    return bundle ? bundle->Load(type, name) : nullptr;
  };
  return Resources::LoadLater(load,
                              "there is no " + type.Name() + " \"" + std::string(name) + "\" in the bundle");
}

std::shared_ptr<Asset> Bundle::FindInAll(const Type& type, std::string_view path) {
  for (Bundle* bundle : openBundles) {
    if (auto asset = bundle->LoadPath(type, std::string(path))) return asset;
  }
  return nullptr;
}

void Bundle::Unload() {
  if (!std::exchange(isOpen_, false)) return;
  std::erase(openBundles, this);
  for (const std::string& scene : std::exchange(scenes_, {})) Scenes::Withdraw(scene, this);
  files_ = {};
  pathsByName_.clear();
  assets_.clear();
}

Bundle::~Bundle() {
  Unload();
}

}  // namespace engine
