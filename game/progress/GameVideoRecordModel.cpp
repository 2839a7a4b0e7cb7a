#include "game/progress/GameVideoRecordModel.h"

namespace Game {

void GameVideoRecordData::Members(MemberList& list) {
  list("myRecordVideoList", myRecordVideoList);
  list("RankVideoList", RankVideoList);
  list("newestVideo", newestVideo);
  list("SaveStr", SaveStr);
}

void GameVideoRecordModel::AddMyRankVideo(const std::string& video) {
  data_->myRecordVideoList.push_back(video);
  Save();
}

void GameVideoRecordModel::RemoveMyRankVideo(int index) {
  if (index < 0 || index >= std::ssize(data_->myRecordVideoList)) return;
  data_->myRecordVideoList.erase(data_->myRecordVideoList.begin() + index);
  Save();
}

void GameVideoRecordModel::UpdateMyVideo(const std::string& video, int index) {
  Replace(data_->myRecordVideoList, video, index);
}

void GameVideoRecordModel::UpDateRankVideo(const std::string& video, int index) {
  Replace(data_->RankVideoList, video, index);
}

void GameVideoRecordModel::Replace(std::vector<std::string>& list, const std::string& video, int index) {
  if (index >= 0 && index < std::ssize(list)) Set(list[static_cast<std::size_t>(index)], video);
}

std::string GameVideoRecordModel::GetMyNewVideo() const {
  return data_->myRecordVideoList.empty() ? "" : data_->myRecordVideoList.back();
}

}  // namespace Game
