// A song from the device's own music library.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Members.h"
#include "foundation/Foundation.h"

namespace Orvane {

struct MusicSongInfo {
  bool IsSongFromAppleMusic = false;
  std::string SongId;
  std::string Title, Artist, ArtworkUrl;

  static std::shared_ptr<MusicSongInfo> Create(const std::string& songId, bool isAppleMusic);
  std::string ToString() const;

  void Members(MemberList& list);
};

}  // namespace Orvane
