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
  Types::Add<GamePhotoBgImageView>("Game.GamePhotoBgImageView");
  Types::Add<GamePhotoModule>("Game.GamePhotoModule");
  Types::Add<GamePhotoRealBgImageView>("Game.GamePhotoRealBgImageView");
  Types::Add<GamePhotoSceneManage>("Game.GamePhotoSceneManage");
  Types::Add<PhotoStudioPhotoPrefabView>("Game.PhotoStudioPhotoPrefabView");
}

}  // namespace Game
