#include "game/activities/photo/GamePhotoModule.h"

#include "game/activities/dressup/MivoDressupData.h"
#include "game/activities/photo/GamePhotoBgImageView.h"
#include "game/activities/photo/GamePhotoRealBgImageView.h"
#include "game/activities/photo/GamePhotoSceneManage.h"
#include "game/activities/photo/PhotoAlbumCommands.h"
#include "game/activities/photo/PhotoStudioPhotoPrefabView.h"

namespace Game {

void GamePhotoModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<PhotoStudioBgImageMoveSignal>();
  Bind<PhotoInitBgImageByTypeSignal>();
  BindCommand<PhotoAlbumSaveImageSignal, PhotoAlbumSaveImageCommand>();
  Bind<ResultPickImageByAlbumSignal>();
  BindCommand<RequestPickImageByAlbumSignal, RequestPickImageByAlbumCommand>();
  Bind<MivoDressupData>();
}

void RegisterPhotoTypes() {
  Types::AddAll<GamePhotoBgImageView, GamePhotoModule, GamePhotoRealBgImageView, GamePhotoSceneManage,
                PhotoStudioPhotoPrefabView>();
}

}  // namespace Game
