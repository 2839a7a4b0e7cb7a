// The songs of a streaming service that the game recommends, and what it may do with the player's own music.
#pragma once

#include <boost/describe/enum.hpp>
#include <functional>
#include <memory>
#include <string>

#include "data/StoredData.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Random.h"
#include "engine/device/Application.h"
#include "engine/injection/Promise.h"
#include "engine/scene/Routine.h"
#include "game/Game.h"
#include "scenes-ui/MusicSongInfo.h"

namespace Game {

// Bits. Their numbers are set by callers.
enum class GameMusicStatusFlags {
  None = 0,
  LocalLibraryAuthorization = 1,
  AppleMusicAuthorization = 2,
  AppleMusicSubscription = 4,
  AppleMusicCountryCode = 8
};
BOOST_DESCRIBE_ENUM(GameMusicStatusFlags, None, LocalLibraryAuthorization, AppleMusicAuthorization,
                    AppleMusicSubscription, AppleMusicCountryCode)

// It has another number in each country's store. Country codes may be written in capitals or not.
struct GameMusicSongData {
  std::string trackName, artist;
  std::int64_t artistId = -1;
  std::string artwork;  // its picture's file
  TextMap<std::int64_t> trackIds;

  // -1 when that country does not have it.
  std::int64_t GetSongIdInCountry(const std::string& code) const;
  bool isAvaliableInCountry(const std::string& code) const { return GetSongIdInCountry(code) > 0; }
  // For the player of the device; none when that country does not have it.
  std::shared_ptr<MusicSongInfo> ToSongInfo(const std::string& code) const;
  std::string ToString() const;

  void Members(MemberList& list);
};

struct GameMusicSongListData {
  ListOf<GameMusicSongData> songs;

  void Members(MemberList& list);
};

class GameMusicData {
 public:
  using Flags = GameMusicStatusFlags;

  static GameMusicData& Instance();

  std::string CountryCode;  // of the store

  // Takes the first list that can be read, and no other after it.
  void InitSongList(const std::string& json);
  bool HasSongList() const { return songListData_ != nullptr; }
  // Empty before there is a list.
  ListOf<GameMusicSongData> SongList() const;

  static void AddMusicStatusFlags(Flags& flags, Flags flag);
  static void RemoveMusicStatusFlags(Flags& flags, Flags flag);
  // Any bit of it.
  static bool ContainMusicStatusFlags(Flags flags, Flags flag);

  // ---- What is known to be allowed

  void AddAuthorizationStatusFlag(Flags flag) { AddMusicStatusFlags(musicAuthorizationStatus_, flag); }
  void RemoveAuthorizationStatusFlag(Flags flag) { RemoveMusicStatusFlags(musicAuthorizationStatus_, flag); }
  bool ContainAuthorizationStatusFlag(Flags flag) const {
    return ContainMusicStatusFlags(musicAuthorizationStatus_, flag);
  }

  // Asks the phone, unless the flag is there already. An answer that matches sets the flag, any other takes
  // it away, and endAction hears whether it is there now. Only one kind of phone can be asked; elsewhere one
  // of the two answers for trying things out comes, mostly the good one.
  template <class T>
  Routine CheckMusicStatus(Flags flag, std::function<Promise<T>()> checkFunc,
                           std::function<bool(const T&)> match, T editorSuccess, T editorFail,
                           Callback<T> resolvedAction, Callback<bool> endAction);

 private:
  std::shared_ptr<GameMusicSongListData> songListData_;
  Flags musicAuthorizationStatus_ = Flags::None;
};

template <class T>
Routine GameMusicData::CheckMusicStatus(Flags flag, std::function<Promise<T>()> checkFunc,
                                        std::function<bool(const T&)> match, T editorSuccess, T editorFail,
                                        Callback<T> resolvedAction, Callback<bool> endAction) {
  if (ContainAuthorizationStatusFlag(flag)) {
    endAction(true);
    co_return;
  }
  // The phone may answer when nobody waits any more.
  const auto isProcessing = std::make_shared<bool>(true);
  const auto take = [this, flag, match, resolvedAction, isProcessing](const T& result) {
    *isProcessing = false;
    std::string text;
    if constexpr (NamedEnum<T>) {
      text = EnumName(result);
    } else {
      text = Format("{0}", result);
    }
    Log::Info("GameMusicData->CheckMusicStatus: " + EnumName(flag) + " result : (" +
              ShortTypeText(typeid(T)) + ")" + text);
    if (match(result)) {
      AddAuthorizationStatusFlag(flag);
    } else {
      RemoveAuthorizationStatusFlag(flag);
    }
    resolvedAction(result);
  };
  if (Application::Platform() == RuntimePlatform::IPhone) {
    checkFunc().Then(take).OnError([isProcessing](const std::string&) { *isProcessing = false; });
  } else {
    co_await Seconds(Random::Float(0.5f, 2));
    take(Random::Next() < 0.8f ? editorSuccess : editorFail);
  }
  while (*isProcessing) co_await NextFrame();
  endAction(ContainAuthorizationStatusFlag(flag));
}

}  // namespace Game
