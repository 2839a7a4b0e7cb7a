// Pictures of what cameras see, and picture files of the game. Each shot draws the scene once more and waits
// for the graphics device: for single moments, not for every frame. Without a camera it is the main one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/view/Camera.h"
#include "engine/view/Texture.h"
#include "studio/Studio.h"

class KvShot {
 public:
  // Of the whole screen, so much smaller.
  static std::shared_ptr<Texture> GetScreenShot(float ratio);
  // Of the middle of the screen, in full height. The width counts on a screen that is 768 high.
  static std::shared_ptr<Texture> GetScreenShotWithWidth(float shotWidth, const Ref<Camera>& camera = nullptr,
                                                         TextureFormat format = TextureFormat::Rgb24);
  // The whole view, in the rectangle's size.
  static std::shared_ptr<Texture> GetScreenShotWithRect(const Rect& rect, const Ref<Camera>& camera = nullptr,
                                                        TextureFormat format = TextureFormat::Rgb24);
  // That part of the screen, with smooth edges.
  static std::shared_ptr<Texture> GetScreenShotWithRectaa(const Rect& rect,
                                                          const Ref<Camera>& camera = nullptr);
  // That part of what they draw over each other, in the order of the list. Missing ones are left out.
  static std::shared_ptr<Texture> CaptureCameras(const Rect& rect, const std::vector<Ref<Camera>>& cameras);
  static std::shared_ptr<Texture> ScaleTexture(const Texture& source, int targetWidth, int targetHeight);
  // The picture itself, or a smaller one when it is wider than that.
  static std::shared_ptr<Texture> NoWiderThan(int width, const std::shared_ptr<Texture>& picture);

  // Names are names: one that leads into another folder is refused, after an error.

  // Into the folder for what may go. Gives the file's path; empty when there is none.
  static std::string SaveTexture(const std::string& fileName, const std::shared_ptr<Texture>& texture);
  // These keep the player's pictures, whose names have no ending. False when it could not be written.
  static bool SaveTextureToPersistentDataPath(const Texture& targetTexture, const std::string& textureName);
  static std::string GetTexturePersistentDataPath(const std::string& textureName);
  static void DeleteTextureInPersistentDataPath(const std::string& textureName);
};
