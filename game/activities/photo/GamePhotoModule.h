// The photo studio's signals, for as long as it is open.
#pragma once

#include <string>

#include "engine/injection/Signal.h"
#include "game/activities/photo/GamePhotoStudioData.h"
#include "studio/screens/MivoSceneModuleBase.h"

namespace Game {

// What is to be behind the characters. With "true" the list of places has changed: what stands beside the one
// in view is looked up anew.
struct PhotoInitBgImageByTypeSignal : Signal<PhotoBgType, bool> {};
// A finger pulls the places along, by so many pixels of the screen. With "true" it has left, and the whole
// way counts.
struct PhotoStudioBgImageMoveSignal : Signal<Vector3, bool> {};
// Copies this file to the player's pictures.
struct PhotoAlbumSaveImageSignal : Signal<std::string> {};
// Lets the player pick one of them, and tells which; without a path when it is none.
struct RequestPickImageByAlbumSignal : Signal<> {};
struct ResultPickImageByAlbumSignal : Signal<PhotoAssetsData> {};

class GamePhotoModule : public MivoSceneModuleBase {
 protected:
  void InitSignals() override;
};

// Makes the folder's components known to scenes and templates.
void RegisterPhotoTypes();

}  // namespace Game
