#include "game/contest/GameMusicSongItem.h"

#include <filesystem>

#include "engine/core/Members.h"
#include "studio/ResourceManager.h"

namespace Game {

void GameMusicSongItem::Members(MemberList& list) {
  GameView::Members(list);
  list("songTitle", m_SongTitle);
  list("songArtist", m_SongArtist);
  list("songArtwork", m_SongArtwork);
  list("selectGo", m_SelectGo);
  list("playStatusImage", m_PlayStatusImage);
  list("playStatusSprite", m_PlayStatusSprite);
  list("pauseStatusSprite", m_PauseStatusSprite);
}

void GameMusicSongItem::SetSongData(const std::shared_ptr<GameMusicSongData>& song) {
  m_SongData = song;
  if (!song) return;
  m_SongTitle->SetText(song->trackName);
  m_SongArtist->SetText(song->artist);
  Run(ShowArtwork());
}

Routine GameMusicSongItem::ShowArtwork() {
  const std::string name = std::filesystem::path(m_SongData->artwork).stem().string();
  co_await NextFrame();
  const auto picture = ResourceManager::Load<Texture>("songs/" + name);
  if (picture) m_SongArtwork->SetTexture(picture);
}

void GameMusicSongItem::SetIsSelected(bool isSelected) {
  m_SelectGo->SetActive(isSelected);
  SetIsPlaying(isSelected);
}

void GameMusicSongItem::SetIsPlaying(bool isPlaying) {
  m_IsPlaying = isPlaying;
  m_PlayStatusImage->SetSprite(isPlaying ? m_PauseStatusSprite : m_PlayStatusSprite);
}

void GameMusicSongItem::OnPointerClick(const PointerEvent& /*event*/) {
  if (!IsSelected()) return PreparePlay();
  SetIsPlaying(!m_IsPlaying);
  if (m_IsPlaying) {
    musicManager->MusicPlay();
  } else {
    musicManager->MusicPause();
  }
}

void GameMusicSongItem::PreparePlay() const {
  if (m_SongData && m_SongData->isAvaliableInCountry(GameMusicData::Instance().CountryCode)) {
    Application::OpenAddress("music://");
  }
}

}  // namespace Game
