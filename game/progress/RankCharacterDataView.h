// What the rankings know as long as the program runs: whether the player has climbed since the last look, and
// how points were shared out among the countries.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/progress/CountryJsonData.h"

namespace Game {

// Points that a country has won, for developers.
struct DebugDataClass {
  std::string flagName;
  int extraScore = 0;
  std::string countryClass;
};

class RankCharacterDataView : public Injectable {
 public:
  // None before the game has bound it.
  static std::shared_ptr<RankCharacterDataView> Instance();

  // The player deserves another place than the one that the ranking has shown last, or a better one.
  bool isLevelChanged() const {
    return recordStateModel_->PlaceOfFans() != recordStateModel_->CharacterLastIndex();
  }
  bool IsLevelup() const {
    return recordStateModel_->PlaceOfFans() < recordStateModel_->CharacterLastIndex();
  }

  // Draws countries for a ranking of a hundred, and keeps the flag and the group of each. The player's own
  // country has a place of its own.
  void CreateCountryListByClass();
  const std::vector<std::string>& countrySimpleNameList() const { return flags_; }
  const std::vector<std::string>& group() const { return groups_; }

  // So many countries of the list win the score. Those just below and above the player, either of which may
  // be missing, win a single point instead.
  void AddScoreByGroup(std::vector<RankCharacterData>& characterDatas, const RankCharacterData* belowData,
                       const RankCharacterData* aboveData, int score, int times);

  const std::vector<DebugDataClass>& TestModeList() const { return testModeList_; }
  // Points of one country add up.
  void AddTestModeCountryList(const DebugDataClass& debugDataClass);

 private:
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<CountryJsonData> countries_{this};

  std::vector<std::string> flags_, groups_;
  std::vector<DebugDataClass> testModeList_;
};

}  // namespace Game
