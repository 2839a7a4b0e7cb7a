// The places in front of which photos are taken, and the files on a photo's way to the player's pictures.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "engine/view/Texture.h"
#include "game/Game.h"

namespace engine {
class Camera;
}

namespace Game {

// What is behind the characters: a place, or what a camera of the phone sees.
enum class PhotoBgType { ImageBg, RealBg_FrontCamera, RealBg_BackCamera };
BOOST_DESCRIBE_ENUM(PhotoBgType, ImageBg, RealBg_FrontCamera, RealBg_BackCamera)

// Shipped with the game, or picked from the player's own pictures.
enum class PhotoAssetsType { Inner, Album };
BOOST_DESCRIBE_ENUM(PhotoAssetsType, Inner, Album)

struct PhotoAssetsData {
  std::string imgPath;  // a resource, or a file
  PhotoAssetsType type = PhotoAssetsType::Inner;

  bool operator==(const PhotoAssetsData&) const = default;
};

class GamePhotoStudioData {
 public:
  static GamePhotoStudioData& Instance();

  // The places in the order in which they follow each other. Empty outside of the photo studio.
  std::vector<PhotoAssetsData> listPhotoImageData;
  int PhotoStudioCenterImageIndex = 0;  // of the one in view
  bool processSaveImage = false;        // a photo is being saved
  bool isImageSaved = false;            // the last one has come to the player's pictures
  Rect photoPart{0, 0, 1, 1};           // of what the camera sees: the next photo shows no more

  // Begins anew with the places that ship.
  void ResetPlaces();
  // The player's own pictures stand in the list as copies, which go with it.
  void ClearPlaces();
  // Where the next copy goes.
  static std::string NewAlbumPath();

  // What the camera sees, with smooth edges; or only that part of it, in the same size.
  static std::shared_ptr<Texture> TakeCameraScreenCapture(Camera& camera, int width, int height,
                                                          const Rect& part = {0, 0, 1, 1});

  // Of a PNG, in the folder for what may go at any time, or for what stays.
  static std::string GetTextureTemporaryCachePath(const std::string& name);
  static std::string GetTexturePersistentDataPath(const std::string& name);
  // False when the picture has no pixels or the disk is full. An older one of that name stays in the lasting
  // folder; in the other it is gone as well, so that nobody takes it for this one.
  static bool SaveTextureToTemporaryCachePath(const Texture& texture, const std::string& name);
  static bool SaveTextureToPersistentDataPath(const Texture& texture, const std::string& name);

  // Reads a picture file beside the game. The callback gets none, after an error line, for a file that is no
  // picture or too large for one.
  static Routine ProcessDownloadImage(std::string path, Callback<std::shared_ptr<Texture>> callback);
};

}  // namespace Game
