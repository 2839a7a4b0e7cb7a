// One of the recommended songs in a list. The first tap leads to the device's own music program, where it can
// be had; once it is the selected one, taps stop it and go on.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/TextureImage.h"
#include "game/progress/GameMusicData.h"
#include "scenes-ui/GameView.h"
#include "scenes-ui/MusicManager.h"

namespace Game {

class GameMusicSongItem : public GameView, public PointerClickHandler {
 public:
  void SetSongData(const std::shared_ptr<GameMusicSongData>& song);

  bool IsSelected() const { return selectGo_->Active(); }
  // The selected one plays.
  void SetIsSelected(bool isSelected);
  void SetIsPlaying(bool isPlaying);

  void OnPointerClick(const PointerEvent& event) override;
  void Members(MemberList& list) override;

 private:
  Routine ShowArtwork();
  void PreparePlay() const;

  Inject<MusicManager> musicManager_{this};

  std::shared_ptr<GameMusicSongData> songData_;
  Ref<Label> songTitle_, songArtist_;
  Ref<TextureImage> songArtwork_;
  Ref<SceneObject> selectGo_;
  Ref<Image> playStatusImage_;
  std::shared_ptr<Sprite> playStatusSprite_, pauseStatusSprite_;
  bool isPlaying_ = false;
};

}  // namespace Game
