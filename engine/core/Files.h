// The program's folders, and files that are either whole or unchanged.
//
// Whoever writes a file gets all of it or keeps the old one, also when the disk is full, the program is
// killed or the power fails. Reading and writing may happen on any thread; the folders are set on the main
// thread.
#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
 public:
  using Path = std::filesystem::path;

  // What ships with the game, read only: the folder named by DRESS_PACKAGE, else "package" beside the
  // program.
  static Path PackagedFolder();
  // The player's data, for nobody else to read. It exists once this returns, and so does the next one.
  static Path PersistentFolder();
  // What can be made or fetched again: the player may delete it at any time.
  static Path CacheFolder();

  // For tests. An empty path brings the usual folder back.
  static void SetPackagedFolder(Path folder);
  static void SetPersistentFolder(Path folder);
  static void SetCacheFolder(Path folder);

  // With all folders above it, for their owner only. When it returns false, errno tells why.
  static bool MakeFolder(const Path& folder);

  // None when the file is missing or cannot be read.
  static std::optional<std::vector<std::byte>> Read(const Path& file);
  static std::optional<std::string> ReadText(const Path& file);

  // True once the file is safe on the disk. Otherwise an error line and errno say why, and the old file is
  // still there. Missing folders are made. The file is for its owner only.
  static bool Write(const Path& file, std::string_view text);
  static bool Write(const Path& file, std::span<const std::byte> bytes);
  static bool Copy(const Path& from, const Path& to);
  // Within one disk. Whoever looks for the file finds the old one or the new one, whenever that is.
  static bool Move(const Path& from, const Path& to);

  static bool Exists(const Path& file);
  // True when no such file is left. Folders are not deleted.
  static bool Delete(const Path& file);
  // Deletes the unfinished files that killed programs have left in a folder. Writing there meanwhile may
  // fail.
  static void DeleteLeftovers(const Path& folder);
  // The names of the files in a folder, sorted and without hidden ones; none for a missing folder.
  static std::vector<std::string> List(const Path& folder);
};

}  // namespace engine
