#include "game/progress/PaintedFaces.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/core/Files.h"
#include "engine/core/Hash.h"
#include "engine/device/Application.h"

namespace Game {
namespace {

constexpr std::size_t kMostFiles = 8;  // for girl and boy, each with two layers, and for looks of before

std::map<std::string, std::weak_ptr<Texture>>& Worn() {
  static std::map<std::string, std::weak_ptr<Texture>> worn;
  return worn;
}

Files::Path Folder() {
  return Files::CacheFolder() / "faces";
}

// Another version of the game may paint with other pictures.
std::string KeyOf(const std::string& makeup) {
  return HashOf(Application::Version() + " " + makeup);
}

// A file's name is what it shows, and what its bytes add up to: a damaged one would take the makeup off.
std::string NameOf(const std::string& key, std::span<const std::byte> bytes) {
  return key + "-" + HashOf({reinterpret_cast<const char*>(bytes.data()), bytes.size()}) + ".png";
}

std::shared_ptr<Texture> Read(const std::string& key) {
  for (const std::string& name : Files::List(Folder())) {
    if (!name.starts_with(key)) continue;
    const auto bytes = Files::Read(Folder() / name);
    const auto picture = std::make_shared<Texture>();
    if (bytes && name == NameOf(key, *bytes) && picture->DecodeLater([bytes] { return *bytes; }, name)) {
      picture->Prepare();
      return picture;
    }
    Files::Delete(Folder() / name);
  }
  return nullptr;
}

void DeleteOldest() {
  std::vector<Files::Path> files;
  for (const std::string& name : Files::List(Folder())) files.push_back(Folder() / name);
  if (files.size() <= kMostFiles) return;
  // What comes from the future was written while the clock was wrong, and would outlive all that is worn.
  using Time = std::filesystem::file_time_type;
  std::ranges::sort(files, std::greater(), [now = Time::clock::now()](const Files::Path& file) {
    std::error_code ignored;
    const Time time = std::filesystem::last_write_time(file, ignored);
    return time > now ? Time::min() : time;
  });
  for (std::size_t i = kMostFiles; i < files.size(); ++i) Files::Delete(files[i]);
}

}  // namespace

std::shared_ptr<Texture> PaintedFaces::Find(const std::string& makeup) {
  const std::string key = KeyOf(makeup);
  if (auto picture = Worn()[key].lock()) return picture;
  auto picture = Read(key);
  Worn()[key] = picture;
  return picture;
}

void PaintedFaces::Keep(const std::string& makeup, const std::shared_ptr<Texture>& picture, bool inFile) {
  std::erase_if(Worn(), [](const auto& entry) { return entry.second.expired(); });
  const std::string key = KeyOf(makeup);
  Worn()[key] = picture;
  if (!inFile) return;
  const std::vector<std::byte> bytes = picture->EncodePng();
  if (Files::Write(Folder() / NameOf(key, bytes), bytes)) DeleteOldest();
}

}  // namespace Game
