// The player's battles on record, each as the JSON text of a GameVideoData. Every change writes all of them.
#pragma once

#include <string>
#include <vector>

#include "data/StateModel.h"
#include "game/Game.h"

namespace Game {

class GameVideoRecordData : public Stored<GameVideoRecordData, IStateData> {
 public:
  std::vector<std::string> myRecordVideoList;  // the oldest one first
  std::vector<std::string> RankVideoList;      // of entries of the ranking
  std::string newestVideo;                     // of the player's own entry there
  std::string SaveStr;                         // spare

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "GameVideoState"; }
  std::string ToLogString() const override { return "GameVideoState"; }
};

class GameVideoRecordModel : public StateModel<GameVideoRecordData> {
 public:
  const std::vector<std::string>& MyRecordVideoList() const { return data_->myRecordVideoList; }
  void SetMyRecordVideoList(const std::vector<std::string>& videos) { Set(data_->myRecordVideoList, videos); }
  const std::vector<std::string>& RankVideoList() const { return data_->RankVideoList; }
  void SetRankVideoList(const std::vector<std::string>& videos) { Set(data_->RankVideoList, videos); }
  // Of the player's own battles, in spite of its name.
  void AddMyRankVideo(const std::string& video);
  // An index without a record changes nothing here, and in the next two.
  void RemoveMyRankVideo(int index);
  void UpdateMyVideo(const std::string& video, int index);
  void UpDateRankVideo(const std::string& video, int index);
  // The latest one; empty when there is none.
  std::string GetMyNewVideo() const;

  const std::string& MyNewestVideo() const { return data_->newestVideo; }
  void SetMyNewestVideo(const std::string& video) { Set(data_->newestVideo, video); }

 private:
  void Replace(std::vector<std::string>& list, const std::string& video, int index);
};

}  // namespace Game
