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

  bool IsSelected() const { return m_SelectGo->Active(); }
  // The selected one plays.
  void SetIsSelected(bool isSelected);
  void SetIsPlaying(bool isPlaying);

  void OnPointerClick(const PointerEvent& event) override;
  void Members(MemberList& list) override;

 private:
  Routine ShowArtwork();
  void PreparePlay() const;

  Inject<MusicManager> musicManager{this};

  std::shared_ptr<GameMusicSongData> m_SongData;
  Ref<Label> m_SongTitle, m_SongArtist;
  Ref<TextureImage> m_SongArtwork;
  Ref<SceneObject> m_SelectGo;
  Ref<Image> m_PlayStatusImage;
  std::shared_ptr<Sprite> m_PlayStatusSprite, m_PauseStatusSprite;
  bool m_IsPlaying = false;
};

}  // namespace Game
