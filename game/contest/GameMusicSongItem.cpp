#include "game/contest/GameMusicSongItem.h"

#include <filesystem>

#include "engine/core/Members.h"
#include "studio/resources/ResourceManager.h"

namespace Game {

void GameMusicSongItem::Members(MemberList& list) {
  GameView::Members(list);
  list("songTitle", songTitle_);
  list("songArtist", songArtist_);
  list("songArtwork", songArtwork_);
  list("selectGo", selectGo_);
  list("playStatusImage", playStatusImage_);
  list("playStatusSprite", playStatusSprite_);
  list("pauseStatusSprite", pauseStatusSprite_);
}

void GameMusicSongItem::SetSongData(const std::shared_ptr<GameMusicSongData>& song) {
  songData_ = song;
  if (!song) return;
  songTitle_->SetText(song->trackName);
  songArtist_->SetText(song->artist);
  Run(ShowArtwork());
}

Routine GameMusicSongItem::ShowArtwork() {
  const std::string name = std::filesystem::path(songData_->artwork).stem().string();
  co_await NextFrame();
  const auto picture = ResourceManager::Load<Texture>("songs/" + name);
  if (picture) songArtwork_->SetTexture(picture);
}

void GameMusicSongItem::SetIsSelected(bool isSelected) {
  selectGo_->SetActive(isSelected);
  SetIsPlaying(isSelected);
}

void GameMusicSongItem::SetIsPlaying(bool isPlaying) {
  isPlaying_ = isPlaying;
  playStatusImage_->SetSprite(isPlaying ? pauseStatusSprite_ : playStatusSprite_);
}

void GameMusicSongItem::OnPointerClick(const PointerEvent& /*event*/) {
  if (!IsSelected()) return PreparePlay();
  SetIsPlaying(!isPlaying_);
  if (isPlaying_) {
    musicManager_->MusicPlay();
  } else {
    musicManager_->MusicPause();
  }
}

void GameMusicSongItem::PreparePlay() const {
  if (songData_ && songData_->isAvaliableInCountry(GameMusicData::Instance().CountryCode)) {
    Application::OpenAddress("music://");
  }
}

}  // namespace Game
