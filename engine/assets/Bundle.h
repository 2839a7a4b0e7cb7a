// Bundle: assets and scenes in one file, to be fetched and opened while the game runs. It holds data only:
// whatever class a file in it names must already be known to the program.
//
// The file is an SQLite database with a table files(path, data). Paths and kinds of file are those of the
// package: "role/coat.png", "Party.scene.json". While a bundle is open, scenes can be loaded by their names,
// and files of the package and of other bundles may name its assets by their whole paths.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/Resources.h"

namespace SQLite {
class Database;
}

namespace engine {

class Bundle : public Asset {
 public:
  // None, after an error line, when the file is missing or damaged. It stays open until Unload or until
  // nobody holds it.
  static std::shared_ptr<Bundle> Open(const std::filesystem::path& file);
  // The bundle is the job's asset.
  static std::shared_ptr<Job> OpenAsync(std::filesystem::path file);
  // Fetches the file when the cache does not hold this version of it.
  static std::shared_ptr<Job> Download(const std::string& address, int version = 0);

  // Open bundles stay as they are.
  static void ClearCache();
  // Whether downloads can be kept.
  static bool CacheReady();

  // By file name without folder and ending, whatever its case; none when it is missing or of another type.
  // Two loads give the same object.
  template <class T>
  std::shared_ptr<T> Load(std::string_view name) {
    return std::static_pointer_cast<T>(Load(TypeOf<T>(), name));
  }
  std::shared_ptr<Asset> Load(const Type& type, std::string_view name);
  template <class T>
  std::shared_ptr<Job> LoadAsync(std::string_view name) {
    return LoadAsync(TypeOf<T>(), name);
  }
  std::shared_ptr<Job> LoadAsync(const Type& type, std::string_view name);

  // The file's name, or the last part of the address that it came from.
  const std::string& Name() const { return name_; }
  // Assets in use stay alive; nothing more can be loaded.
  void Unload();

  explicit Bundle(std::string name) : name_(std::move(name)) {}
  ~Bundle() override;

 private:
  static std::shared_ptr<Bundle> Open(const std::filesystem::path& file, std::string name);
  static std::shared_ptr<Asset> FindInAll(const Type& type, std::string_view path);
  void AddFile(const std::shared_ptr<SQLite::Database>& database, const std::string& path);
  std::shared_ptr<Asset> LoadPath(const Type& type, const std::string& path);

  std::string name_;
  bool isOpen_ = false;
  AssetFiles files_;
  std::unordered_map<std::string, std::vector<std::string>> pathsByName_;
  std::unordered_map<std::string, std::shared_ptr<Asset>> assets_;  // by path and type
  std::vector<std::string> scenes_;
};

}  // namespace engine
