// The countries that dance against each other, and the player's among them.
#pragma once

#include <string>
#include <vector>

#include "game/shell/GameRecordStateModel.h"

namespace Game {

struct CountryJsonInfo {
  std::string code;    // "US"
  std::string en, cn;  // its name
  std::string group;   // "A" to "G", the best dancers first

  void Members(MemberList& list);
  // Of the flag.
  std::string IconPath() const;
};

class CountryJsonData : public Injectable {
 public:
  void OnInjected() override;

  const std::vector<CountryJsonInfo>& Countries() const { return countries_; }
  // None without a list.
  const CountryJsonInfo* RecordCountry() const;

 private:
  Inject<GameRecordStateModel> recordStateModel{this};
  std::vector<CountryJsonInfo> countries_;
};

// The phone's country in lower case, as "de"; "us" for a phone that does not tell.
std::string GetCountrySimpleName();

}  // namespace Game
