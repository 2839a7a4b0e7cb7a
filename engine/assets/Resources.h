// What the game loads by path: textures, models, templates, clips, sounds, settings, texts.
//
// Paths have no ending and no leading slash, and case does not matter. The key is the pair of path and type:
// one path may hold a template, a sprite and a texture. Two loads give the same object.
#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Types.h"
#include "engine/scene/Job.h"

namespace engine {

// A file that holds one or more assets.
struct AssetFile {
  std::string path;      // resource path, as it is spelled on disk, without the ending
  std::string ending;    // ".png"
  std::string location;  // for error messages: the file, or the bundle and the name in it
  std::function<std::vector<std::byte>()> read;

  std::string Text() const;
};

// How one type of asset is made from its kinds of file.
struct AssetLoader {
  std::vector<std::string> endings;  // the first that exists wins
  // Gives none, after an error line, for a damaged file. "inner" is what follows the file's own path, for
  // assets that lie inside others: "girl/wave" in the file "girl". Otherwise it is empty.
  std::function<std::shared_ptr<Asset>(const AssetFile& file, std::string_view inner)> load;
  // The names of what lies inside a file; empty function for files that are one asset.
  std::function<std::vector<std::string>(const AssetFile& file)> innerNames;
};

// All files of one kind of storage: the package, or a bundle.
class AssetFiles {
 public:
  void Add(AssetFile file);
  // None when there is no such file.
  const AssetFile* Find(std::string_view path, std::string_view ending) const;
  bool Has(std::string_view path) const;  // with any ending
  // Paths of the files directly in a folder, in order of their names.
  std::vector<const AssetFile*> In(std::string_view folder, const std::vector<std::string>& endings) const;
  const std::vector<AssetFile>& All() const { return files_; }

 private:
  std::vector<AssetFile> files_;
  std::unordered_map<std::string, std::vector<std::size_t>> byPath_;
};

class Resources {
 public:
  // None when missing or of another type. Asked for an Asset, it gives whatever lies there; of several types
  // the one whose loader was added first.
  template <class T>
  static std::shared_ptr<T> Load(std::string_view path) {
    return std::static_pointer_cast<T>(Load(TypeOf<T>(), path));
  }
  static std::shared_ptr<Asset> Load(const Type& type, std::string_view path);

  template <class T>
  static std::shared_ptr<Job> LoadAsync(std::string_view path) {
    return LoadAsync(TypeOf<T>(), path);
  }
  static std::shared_ptr<Job> LoadAsync(const Type& type, std::string_view path);

  // Everything of that type in a folder; empty for a missing one.
  template <class T>
  static std::vector<std::shared_ptr<T>> LoadAll(std::string_view folder) {
    std::vector<std::shared_ptr<T>> all;
    for (auto& asset : LoadAll(TypeOf<T>(), folder))
      all.push_back(std::static_pointer_cast<T>(std::move(asset)));
    return all;
  }
  static std::vector<std::shared_ptr<Asset>> LoadAll(const Type& type, std::string_view folder);

  // Whether the package has a file of any type there. Nothing is loaded for it.
  static bool Has(std::string_view path);

  // Drops the cache's hold only: what is in use stays.
  static void Release(const std::shared_ptr<Asset>& asset);
  // The same for all that nothing uses, at the next scene load: this is called after every change of clothes.
  static void FreeUnused();

  // For the folders that define types of assets.
  template <class T>
  static void AddLoader(AssetLoader loader) {
    AddLoader(TypeOf<T>(), std::move(loader));
  }
  static void AddLoader(const Type& type, AssetLoader loader);
  // A job that gets what "load" gives in the next frame, or this error when that is none.
  static std::shared_ptr<Job> LoadLater(std::function<std::shared_ptr<Asset>()> load, std::string error);
  // The same loaders over other storage. Bundles use it.
  static std::shared_ptr<Asset> LoadFrom(const AssetFiles& files, const Type& type, std::string_view path);
  // Asked for what the package does not have. What it gives is not kept here.
  using Search = std::function<std::shared_ptr<Asset>(const Type& type, std::string_view path)>;
  static void SetElsewhere(Search search);
  // The ending that paths leave out, one that some loader takes; empty for a file that is no asset.
  static std::string_view EndingOf(std::string_view file);

  // Reads the package anew, and forgets all that was loaded. For tests that bring files of their own.
  static void Reset();

 private:
  friend class Scenes;
  static void SceneLoaded();
};

// Settings are assets of a class of their own with a list of members: derive from this.
class SettingsAsset : public Asset {
 public:
  using Family = SettingsAsset;
};

class TextAsset : public Asset {
 public:
  TextAsset() = default;
  explicit TextAsset(std::string text) : text_(std::move(text)) {}

  const std::string& Text() const { return text_; }
  std::vector<std::byte> Bytes() const;

 private:
  std::string text_;
};

void RegisterAssetTypes();

}  // namespace engine
