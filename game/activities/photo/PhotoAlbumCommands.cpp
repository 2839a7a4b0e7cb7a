#include "game/activities/photo/PhotoAlbumCommands.h"

#include "engine/core/Files.h"
#include "engine/device/Device.h"
#include "engine/view/Texture.h"
#include "studio/device/MivoNative.h"
#include "studio/screens/AppServices.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

// While one of these lives, a photo is being saved.
struct SaveMark {
  SaveMark() { GamePhotoStudioData::Instance().processSaveImage = true; }
  ~SaveMark() { GamePhotoStudioData::Instance().processSaveImage = false; }
};

}  // namespace

// ---- Saving

void PhotoAlbumSaveImageCommand::Execute() {
  Retain();
  MivoMainController::Instance()->Run(Save(Shared(this)));
}

Routine PhotoAlbumSaveImageCommand::Save(std::shared_ptr<PhotoAlbumSaveImageCommand> self) {
  const SaveMark mark;
  co_await SaveImageCommand::CopyToPhotos(
      *self->imagePath_, [](bool isSaved) { GamePhotoStudioData::Instance().isImageSaved = isSaved; });
  self->Release();
}

// ---- Picking

void RequestPickImageByAlbumCommand::Execute() {
  Retain();
  MivoMainController::Instance()->Run(Pick(Shared(this)));
}

Routine RequestPickImageByAlbumCommand::Pick(std::shared_ptr<RequestPickImageByAlbumCommand> self) {
  const std::string rationale = MivoLocalization::Get("txt_permission_rationale_pick_from_gallery");
  bool isGranted = false;
  co_await MivoMainController::PluginManager()->RequestPermission(
      MivoPluginManager::PERMISSION_READ_EXTERNAL_STORAGE, rationale,
      [&isGranted](bool answer) { isGranted = answer; });
  if (isGranted) co_await self->AskForPicture();
  const std::string path = self->target_.value_or("");
  if (path.empty())
    MivoNative::ShowPrompt(isGranted ? MivoLocalization::Get("txt_photo_no_picture") : rationale);
  if (self->resultSignal_) self->resultSignal_->Dispatch({path, PhotoAssetsType::Album});
  self->Release();
}

Routine RequestPickImageByAlbumCommand::AskForPicture() {
  using Self = RequestPickImageByAlbumCommand;
  Device::PicturePicked().Add(this, &Self::PhotoAlbumImagePicked);
  Device::PickCancelled().Add(this, &Self::PhotoAlbumImagePickCancelled);
  Device::PickPicture();
  while (!target_) co_await EndOfFrame();
  Device::PicturePicked().Remove(this, &Self::PhotoAlbumImagePicked);
  Device::PickCancelled().Remove(this, &Self::PhotoAlbumImagePickCancelled);
}

void RequestPickImageByAlbumCommand::PhotoAlbumImagePicked(const std::string& path) {
  const std::string copy = GamePhotoStudioData::NewAlbumPath();
  const auto bytes = Files::Read(path);
  const bool isPicked = bytes && Texture().Decode(*bytes) && Files::Write(copy, *bytes);
  target_ = isPicked ? copy : "";
}

}  // namespace Game
