#include "game/activities/photo/GamePhotoStudioData.h"

#include "engine/assets/Resources.h"
#include "engine/assets/WebRequest.h"
#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/scene/Time.h"
#include "studio/pictures/CameraShot.h"
#include "studio/pictures/KvShot.h"

namespace Game {
namespace {

const std::string kAlbumName = "albumtexture_";
constexpr int kSamples = 8;
constexpr std::size_t kLargestFile = 64 << 20;

}  // namespace

GamePhotoStudioData& GamePhotoStudioData::Instance() {
  static GamePhotoStudioData data;
  return data;
}

void GamePhotoStudioData::ResetPlaces() {
  ClearPlaces();
  for (int i = 1;; ++i) {
    const std::string place = Format("photo-{0:D2}", i);
    if (!Resources::Has(place)) return;
    listPhotoImageData.push_back({place});
  }
}

void GamePhotoStudioData::ClearPlaces() {
  listPhotoImageData.clear();
  // Those of a program that was killed are here, too.
  for (const std::string& file : Files::List(Files::PersistentFolder())) {
    if (file.starts_with(kAlbumName)) Files::Delete(Files::PersistentFolder() / file);
  }
}

std::string GamePhotoStudioData::NewAlbumPath() {
  return GetTexturePersistentDataPath(kAlbumName + NumberText(Time::Real()));
}

std::shared_ptr<Texture> GamePhotoStudioData::TakeCameraScreenCapture(Camera& camera, int width, int height,
                                                                      const Rect& part) {
  const Vector2 size(width, height);
  const Vector2 whole = glm::ceil(size / Vector2(part.width, part.height));
  const CameraShot shot(static_cast<int>(whole.x), static_cast<int>(whole.y), kSamples);
  shot.Take(camera);
  const Vector2 corner = glm::min(glm::round(part.Low() * whole), whole - size);
  return shot.Read({corner.x, corner.y, size.x, size.y}, TextureFormat::Rgb24);
}

std::string GamePhotoStudioData::GetTextureTemporaryCachePath(const std::string& name) {
  return (Files::CacheFolder() / (name + ".png")).string();
}

std::string GamePhotoStudioData::GetTexturePersistentDataPath(const std::string& name) {
  return KvShot::GetTexturePersistentDataPath(name);
}

bool GamePhotoStudioData::SaveTextureToTemporaryCachePath(const Texture& texture, const std::string& name) {
  const std::string path = GetTextureTemporaryCachePath(name);
  Files::Delete(path);
  const std::vector<std::byte> picture = texture.EncodePng();
  return !picture.empty() && Files::Write(path, picture);
}

bool GamePhotoStudioData::SaveTextureToPersistentDataPath(const Texture& texture, const std::string& name) {
  return KvShot::SaveTextureToPersistentDataPath(texture, name);
}

Routine GamePhotoStudioData::ProcessDownloadImage(std::string path,
                                                  Callback<std::shared_ptr<Texture>> callback) {
  WebRequest request = WebRequest::Get("file://" + path);
  request.SetLimit(kLargestFile);
  co_await request;
  const std::shared_ptr<Texture> picture = request.Error().empty() ? request.Picture() : nullptr;
  if (!picture) Log::Error(path + " cannot be shown: " + request.Error());
  callback(picture);
}

}  // namespace Game
