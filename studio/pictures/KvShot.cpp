#include "studio/pictures/KvShot.h"

#include <cstddef>
#include <vector>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/view/Screen.h"
#include "studio/pictures/CameraShot.h"

using Tamsel::CameraShot;

namespace {

Camera& MainIfNone(const Ref<Camera>& camera) {
  return camera ? *camera : *Camera::Main();
}

// Names also come from stored rows.
bool IsFileName(const std::string& name) {
  if (name.find_first_of("/\\") == std::string::npos && name.find("..") == std::string::npos) return true;
  Log::Error("\"" + name + "\" is no name for a picture");
  return false;
}

// A texture whose pixels were dropped has no picture to save.
bool Save(const Texture& texture, const std::filesystem::path& file) {
  const std::vector<std::byte> picture = texture.EncodePng();
  return !picture.empty() && Files::Write(file, picture);
}

}  // namespace

std::shared_ptr<Texture> KvShot::GetScreenShot(float ratio) {
  const int width = static_cast<int>(static_cast<float>(Screen::Width()) * ratio);
  const int height = static_cast<int>(static_cast<float>(Screen::Height()) * ratio);
  return GetScreenShotWithRect({0, 0, static_cast<float>(width), static_cast<float>(height)});
}

std::shared_ptr<Texture> KvShot::GetScreenShotWithWidth(float shotWidth, const Ref<Camera>& camera,
                                                        TextureFormat format) {
  const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  const float part = height / 768 * shotWidth;
  const CameraShot shot(Screen::Width(), Screen::Height());
  shot.Take(MainIfNone(camera));
  return shot.Read({(width - part) * 0.5f, 0, part, height}, format);
}

std::shared_ptr<Texture> KvShot::GetScreenShotWithRect(const Rect& rect, const Ref<Camera>& camera,
                                                       TextureFormat format) {
  const CameraShot shot(static_cast<int>(rect.width), static_cast<int>(rect.height));
  shot.Take(MainIfNone(camera));
  return shot.Read(rect, format);
}

std::shared_ptr<Texture> KvShot::GetScreenShotWithRectaa(const Rect& rect, const Ref<Camera>& camera) {
  const CameraShot shot(Screen::Width(), Screen::Height(), 4);
  shot.Take(MainIfNone(camera));
  return shot.Read(rect, TextureFormat::Rgb24);
}

std::shared_ptr<Texture> KvShot::CaptureCameras(const Rect& rect, const std::vector<Ref<Camera>>& cameras) {
  const CameraShot shot(Screen::Width(), Screen::Height());
  for (const Ref<Camera>& camera : cameras) {
    if (camera) shot.Take(*camera);
  }
  return shot.Read(rect, TextureFormat::Rgb24);
}

std::shared_ptr<Texture> KvShot::ScaleTexture(const Texture& source, int targetWidth, int targetHeight) {
  std::vector<Colour32> pixels;
  pixels.reserve(static_cast<std::size_t>(targetWidth) * static_cast<std::size_t>(targetHeight));
  for (int y = 0; y < targetHeight; ++y) {
    const float v = static_cast<float>(y) / static_cast<float>(targetHeight);
    for (int x = 0; x < targetWidth; ++x)
      pixels.push_back(source.Sample(static_cast<float>(x) / static_cast<float>(targetWidth), v).Bytes());
  }
  const auto scaled = std::make_shared<Texture>(targetWidth, targetHeight, source.Format());
  scaled->SetPixels(pixels);
  return scaled;
}

std::shared_ptr<Texture> KvShot::NoWiderThan(int width, const std::shared_ptr<Texture>& picture) {
  if (picture->Width() <= width) return picture;
  return ScaleTexture(*picture, width, picture->Height() * width / picture->Width());
}

std::string KvShot::SaveTexture(const std::string& fileName, const std::shared_ptr<Texture>& texture) {
  if (!texture || !IsFileName(fileName)) return "";
  const std::filesystem::path file = Files::CacheFolder() / fileName;
  return Save(*texture, file) ? file.string() : "";
}

bool KvShot::SaveTextureToPersistentDataPath(const Texture& targetTexture, const std::string& textureName) {
  const std::string file = GetTexturePersistentDataPath(textureName);
  return !file.empty() && Save(targetTexture, file);
}

std::string KvShot::GetTexturePersistentDataPath(const std::string& textureName) {
  return IsFileName(textureName) ? (Files::PersistentFolder() / (textureName + ".png")).string() : "";
}

void KvShot::DeleteTextureInPersistentDataPath(const std::string& textureName) {
  const std::string file = GetTexturePersistentDataPath(textureName);
  if (!file.empty()) Files::Delete(file);
}
