#include "game/progress/GameMusicData.h"

#include "engine/core/Text.h"

namespace Game {

// ---- Songs

void GameMusicSongData::Members(MemberList& list) {
  list("trackName", trackName);
  list("artist", artist);
  list("artistId", artistId);
  list("artwork", artwork);
  list("trackIds", trackIds);
}

std::int64_t GameMusicSongData::GetSongIdInCountry(const std::string& code) const {
  for (const std::string& spelling : {code, Lower(code), Upper(code)}) {
    if (const std::int64_t* id = trackIds.Find(spelling)) return *id;
  }
  return -1;
}

std::shared_ptr<MusicSongInfo> GameMusicSongData::ToSongInfo(const std::string& code) const {
  const std::int64_t id = GetSongIdInCountry(code);
  if (id < 0) return nullptr;
  const auto song = MusicSongInfo::Create(std::to_string(id), true);
  song->Artist = artist;
  song->Title = trackName;
  return song;
}

std::string GameMusicSongData::ToString() const {
  return Format("[GameMusicSongData]: songName={0}, artist={1}", trackName, artist);
}

void GameMusicSongListData::Members(MemberList& list) {
  list("songs", songs);
}

// ---- GameMusicData

GameMusicData& GameMusicData::Instance() {
  static GameMusicData instance;
  return instance;
}

void GameMusicData::InitSongList(const std::string& json) {
  if (songListData_) return;
  const auto read = std::make_shared<GameMusicSongListData>();
  std::string error;
  if (!ReadJson(json, *read, error)) return Log::Error("The list of songs cannot be read: " + error);
  songListData_ = read;
}

ListOf<GameMusicSongData> GameMusicData::SongList() const {
  return songListData_ ? songListData_->songs : ListOf<GameMusicSongData>();
}

void GameMusicData::AddMusicStatusFlags(Flags& flags, Flags flag) {
  flags = static_cast<Flags>(static_cast<int>(flags) | static_cast<int>(flag));
}

void GameMusicData::RemoveMusicStatusFlags(Flags& flags, Flags flag) {
  flags = static_cast<Flags>(static_cast<int>(flags) & ~static_cast<int>(flag));
}

bool GameMusicData::ContainMusicStatusFlags(Flags flags, Flags flag) {
  return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

}  // namespace Game
