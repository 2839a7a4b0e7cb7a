/*
 * Makes and describes records of songs: Create fills in only the id and the source, so title,
 * artist and artwork address stay empty until somebody else sets them, and ToString prints all
 * five as they stand.
 */
#include "scenes-ui/MusicSongInfo.h"

#include "engine/core/Format.h"

namespace Orvane {

std::shared_ptr<MusicSongInfo> MusicSongInfo::Create(const std::string& songId, bool isAppleMusic) {
  const auto song = std::make_shared<MusicSongInfo>();
  song->IsSongFromAppleMusic = isAppleMusic;
  song->SongId = songId;
  return song;
}

std::string MusicSongInfo::ToString() const {
  return Format(
      "[MusicSongInfo: IsSongFromAppleMusic={0}, SongId={1}, Title={2}, Artist={3}, ArtworkUrl={4}]",
      IsSongFromAppleMusic, SongId, Title, Artist, ArtworkUrl);
}

void MusicSongInfo::Members(MemberList& list) {
  list("IsSongFromAppleMusic", IsSongFromAppleMusic);
  list("SongId", SongId);
  list("Title", Title);
  list("Artist", Artist);
  list("ArtworkUrl", ArtworkUrl);
}

}  // namespace Orvane
