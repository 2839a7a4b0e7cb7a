// A career of tournaments between countries, in three rounds each: which ones there are, which one is being
// played, and how far the player has come.
#pragma once

#include <memory>
#include <string>

#include "data/StateModel.h"
#include "game/Game.h"

namespace Game {

struct CountryInfo {
  std::string countryCode;
  bool isMe = false;  // the player's country

  CountryInfo() = default;
  CountryInfo(std::string countryCode, bool isMe) : countryCode(std::move(countryCode)), isMe(isMe) {}

  void Members(MemberList& list);
};

struct TournamentInfo {
  std::shared_ptr<CountryInfo> country1, country2;
  int WinnerIndex = 0;

  void Members(MemberList& list);
};

struct TournamentData {
  int TournamentDatabaseIndex = -1;
  ListOf<TournamentInfo> Round1Info, Round2Info, Round3Info;
  std::shared_ptr<CountryInfo> Winner;
  bool HaveFinish = false;
  bool haveInit = false;
  bool HaveFailled = false;

  void Members(MemberList& list);

  // As before it was played; it stays the same tournament.
  void ClearData();
  // It shares the rounds and the winner with this one.
  std::shared_ptr<TournamentData> Clone() const { return std::make_shared<TournamentData>(*this); }
};

class CareerData : public Stored<CareerData, IStateData> {
 public:
  ListOf<TournamentData> CareerTournamentDatas;
  bool TournamentInRace = false;
  int CareerSelectIndex = -1;
  int CareerUnlockIndex = 0;
  bool UnlockNextTournament = false;
  int LastSelectIndex = -1;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "GameCareerState"; }
  std::string ToLogString() const override { return "GameCareerState: id="; }
};

// -1 is no tournament.
class CareerDataStateModel : public StateModel<CareerData> {
 public:
  // One is being played.
  bool TournamentInRace() const { return data_->TournamentInRace; }
  void SetTournamentInRace(bool isPlaying) { Set(data_->TournamentInRace, isPlaying); }
  int CareerUnlockIndex() const { return data_->CareerUnlockIndex; }
  void SetCareerUnlockIndex(int index) { Set(data_->CareerUnlockIndex, index); }
  // The next one has just been opened.
  bool UnlockNextTournament() const { return data_->UnlockNextTournament; }
  void SetUnlockNextTournament(bool isNew) { Set(data_->UnlockNextTournament, isNew); }
  int CareerSelectIndex() const { return data_->CareerSelectIndex; }
  // The present one becomes the last one.
  void SetCareerSelectIndex(int index);
  int CareerLastSelectIndex() const { return data_->LastSelectIndex; }
  void SetCareerLastSelectIndex(int index) { Set(data_->LastSelectIndex, index); }

  const ListOf<TournamentData>& CareerTournamentDatas() const { return data_->CareerTournamentDatas; }
  void SetCareerTournamentDatas(const ListOf<TournamentData>& tournaments) {
    Set(data_->CareerTournamentDatas, tournaments);
  }
  void AddNewTournametData(const std::shared_ptr<TournamentData>& data);
  // Nothing changes without a tournament at the index.
  void UpdateTournameData(const std::shared_ptr<TournamentData>& data, int index);
  void UpdateCurrentTournameData(const std::shared_ptr<TournamentData>& data) {
    UpdateTournameData(data, data_->CareerSelectIndex);
  }

  // None while none is being played.
  std::shared_ptr<TournamentData> CurrentSelectTournamet() const;
  // The selected one, else the one before.
  std::shared_ptr<TournamentData> LastSelectTournamnet() const;

  // A won one opens the next; after the last one the career begins anew. A lost one can be played again.
  void OnCurrentTournamentOver(bool iswin);
  void ResetAllData();

 private:
  // None outside the list.
  std::shared_ptr<TournamentData> At(int index) const;
};

}  // namespace Game
