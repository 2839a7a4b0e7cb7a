// How well the countries dance, for the ranking's second list.
#pragma once

#include <string>

#include "data/StateModel.h"
#include "game/progress/CountryJsonData.h"

namespace Game {

struct CountryData {
  std::string countryName;
  std::string countrySimpleName;  // the flag's path
  int score = 0;
  bool isMy = false;

  void Members(MemberList& list);
  // In lower case, as the flag is called; empty when it has none.
  std::string Code() const;
};

class GameCountryScoreData : public Stored<GameCountryScoreData, IStateData> {
 public:
  ListOf<CountryData> countryDataList;

  void Members(MemberList& list) override { list("countryDataList", countryDataList); }
  std::string GetStateName() const override { return "GameCountryScoreState"; }
  std::string ToLogString() const override { return GetStateName(); }
};

class GameCountryScoreStateModel : public StateModel<GameCountryScoreData> {
 public:
  // Made when there is none yet. The player's country has the score of the progress record.
  const ListOf<CountryData>& CountryDataList();
  // The place of the player's country among them.
  int CurCountryIndex();
  // By its flag's path. The list stays in order.
  void AddCountryData(const std::string& countryName, int newScore);

 protected:
  bool ValidateInit() override;
  void PerformAfterSync() override { ValidateInit(); }

 private:
  void CreateList();
  void SortCountryDataList();

  Inject<CountryJsonData> countries_{this};
  Inject<GameRecordStateModel> recordState_{this};
};

}  // namespace Game
