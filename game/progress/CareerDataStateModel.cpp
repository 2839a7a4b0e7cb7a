#include "game/progress/CareerDataStateModel.h"

namespace Game {

void CountryInfo::Members(MemberList& list) {
  list("countryCode", countryCode);
  list("isMe", isMe);
}

void TournamentInfo::Members(MemberList& list) {
  list("country1", country1);
  list("country2", country2);
  list("WinnerIndex", WinnerIndex);
}

void TournamentData::Members(MemberList& list) {
  list("TournamentDatabaseIndex", TournamentDatabaseIndex);
  list("Round1Info", Round1Info);
  list("Round2Info", Round2Info);
  list("Round3Info", Round3Info);
  list("Winner", Winner);
  list("HaveFinish", HaveFinish);
  list("haveInit", haveInit);
  list("HaveFailled", HaveFailled);
}

void TournamentData::ClearData() {
  const int index = TournamentDatabaseIndex;
  *this = {};
  TournamentDatabaseIndex = index;
}

void CareerData::Members(MemberList& list) {
  list("CareerTournamentDatas", CareerTournamentDatas);
  list("TournamentInRace", TournamentInRace);
  list("CareerSelectIndex", CareerSelectIndex);
  list("CareerUnlockIndex", CareerUnlockIndex);
  list("UnlockNextTournament", UnlockNextTournament);
  list("LastSelectIndex", LastSelectIndex);
}

void CareerDataStateModel::SetCareerSelectIndex(int index) {
  data_->LastSelectIndex = data_->CareerSelectIndex;
  Set(data_->CareerSelectIndex, index);
}

void CareerDataStateModel::AddNewTournametData(const std::shared_ptr<TournamentData>& data) {
  data_->CareerTournamentDatas.push_back(data);
  Save();
}

void CareerDataStateModel::UpdateTournameData(const std::shared_ptr<TournamentData>& data, int index) {
  if (!At(index)) return;
  data_->CareerTournamentDatas[static_cast<std::size_t>(index)] = data;
  Save();
}

std::shared_ptr<TournamentData> CareerDataStateModel::At(int index) const {
  const auto& tournaments = data_->CareerTournamentDatas;
  return index >= 0 && index < std::ssize(tournaments) ? tournaments[static_cast<std::size_t>(index)]
                                                       : nullptr;
}

std::shared_ptr<TournamentData> CareerDataStateModel::CurrentSelectTournamet() const {
  return data_->TournamentInRace ? At(data_->CareerSelectIndex) : nullptr;
}

std::shared_ptr<TournamentData> CareerDataStateModel::LastSelectTournamnet() const {
  return At(data_->CareerSelectIndex >= 0 ? data_->CareerSelectIndex : data_->LastSelectIndex);
}

void CareerDataStateModel::OnCurrentTournamentOver(bool iswin) {
  const auto played = At(data_->CareerSelectIndex);
  if (!played) return;
  if (iswin && data_->CareerSelectIndex == data_->CareerUnlockIndex) {
    ++data_->CareerUnlockIndex;
    data_->UnlockNextTournament = true;
    if (data_->CareerUnlockIndex >= std::ssize(data_->CareerTournamentDatas)) {
      data_ = std::make_shared<CareerData>();
      Save();
      return;
    }
  }
  if (iswin) {
    played->HaveFinish = true;
  } else {
    played->ClearData();
  }
  played->HaveFailled = !iswin;
  data_->TournamentInRace = false;
  data_->LastSelectIndex = data_->CareerSelectIndex;
  data_->CareerSelectIndex = -1;
  Save();
}

void CareerDataStateModel::ResetAllData() {
  for (const auto& tournament : data_->CareerTournamentDatas) tournament->ClearData();
  data_->TournamentInRace = false;
  data_->CareerSelectIndex = -1;
  data_->UnlockNextTournament = false;
  Save();
}

}  // namespace Game
