#include "game/progress/PaintedFaces.h"

#include <algorithm>
#include <chrono>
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

void DeleteOldest(const Files::Path& latest) {
  using std::filesystem::last_write_time;
  std::error_code ignored;
  std::vector<std::pair<std::filesystem::file_time_type, Files::Path>> others;
  for (const std::string& name : Files::List(Folder())) {
    const Files::Path file = Folder() / name;
    if (file != latest) others.emplace_back(last_write_time(file, ignored), file);
  }
  if (others.empty()) return;
  std::ranges::sort(others, std::greater());
  // Files that were written while a clock was ahead must not outlive those of today.
  const auto next = others.front().first + std::chrono::seconds(1);
  if (last_write_time(latest, ignored) < next) last_write_time(latest, next, ignored);
  for (std::size_t i = kMostFiles - 1; i < others.size(); ++i) Files::Delete(others[i].second);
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
  const Files::Path file = Folder() / NameOf(key, bytes);
  if (Files::Write(file, bytes)) DeleteOldest(file);
}

}  // namespace Game
