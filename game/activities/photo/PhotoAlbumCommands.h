// Between the photo studio and the player's own pictures. Both commands go on when the studio is left.
#pragma once

#include <optional>
#include <string>

#include "engine/injection/Command.h"
#include "engine/scene/Routine.h"
#include "game/activities/photo/GamePhotoModule.h"

namespace Game {

// Copies a photo there. The file that came stays.
class PhotoAlbumSaveImageCommand : public Command {
 public:
  void Execute() override;

 private:
  static Routine Save(std::shared_ptr<PhotoAlbumSaveImageCommand> self);

  Inject<std::string> imagePath_{this};
};

// Lets the player pick one. What is no picture, or finds no room on the disk, counts as not picked.
class RequestPickImageByAlbumCommand : public Command {
 public:
  void Execute() override;

 private:
  static Routine Pick(std::shared_ptr<RequestPickImageByAlbumCommand> self);
  Routine AskForPicture();
  void PhotoAlbumImagePicked(const std::string& path);
  void PhotoAlbumImagePickCancelled() { target_ = ""; }

  Inject<ResultPickImageByAlbumSignal> resultSignal_{this};

  std::optional<std::string> target_;  // the studio's copy; empty when nothing was picked
};

}  // namespace Game
