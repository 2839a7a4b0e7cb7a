// Battles on record, for tests of their list.
#pragma once

#include <string>

#include "game/progress/GameVideoData.h"
#include "game/progress/GameVideoRecordModel.h"
#include "studio/modules/MivoRoot.h"
#include "studio/pictures/KvShot.h"

namespace Game {

// They are called "video1" and so on, and each has its pictures in the player's folder.
inline void RecordVideos(int count, const engine::Texture& picture) {
  for (int i = 1; i <= count; ++i) {
    GameVideoData record;
    record.m_VideoImagePath = "video" + std::to_string(i);
    record.m_CurCharacterData = std::make_shared<GameCharacterVideoData>();
    record.m_CurCharacterData->headpicPath = "head" + std::to_string(i);
    KvShot::SaveTextureToPersistentDataPath(picture, *record.m_VideoImagePath);
    KvShot::SaveTextureToPersistentDataPath(picture, record.m_CurCharacterData->headpicPath);
    Tamsel::MivoRoot::GetInstance<GameVideoRecordModel>()->AddMyRankVideo(ToJson(record));
  }
}

}  // namespace Game
