// The countries that dance against each other, and the player's among them.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "engine/injection/Signal.h"
#include "game/progress/GameRecordStateModel.h"
#include "game/progress/RankData.h"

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
  // The player's country is about to change.
  Signal<> CountryChangeSignal;

  void OnInjected() override;

  const std::vector<CountryJsonInfo>& Countries() const { return countries_; }
  int GetCountryCount() const { return static_cast<int>(countries_.size()); }
  // None when there is no such country.
  const CountryJsonInfo* GetCountryInfoByIndex(int index) const;
  const CountryJsonInfo* GetCountryInfoByCode(const std::string& code) const;
  std::vector<CountryJsonInfo> GetCountryJsonInfoListByGroup(EGroupType group) const;
  const CountryJsonInfo* GetDefaultJsonInfo() const { return GetCountryInfoByCode("US"); }
  // By chance.
  int GetRandomCountryIndex() const { return Random::Int(0, GetCountryCount()); }
  std::string GetRandomCountryIcon() const { return GetCountryIcon(GetRandomCountryIndex()); }
  std::string GetRadnomCountryCode() const { return GetCountryCode(GetRandomCountryIndex()); }
  // Empty when there is no such country.
  std::string GetCountryName(int index) const;
  std::string GetCountryIcon(int index) const;
  std::string GetCountryIcon(const std::string& code) const;
  std::string GetCountryCode(int index) const;
  // The first country's, 0, also when there is no such country.
  int CountryCodeToIndex(const std::string& code) const;
  int CountryIconNameToIndex(const std::string& iconName) const;

  // The player's; -1 and none when it is not known.
  int RecordCountryIndex() const;
  void SetRecordCountryIndex(int index);
  const CountryJsonInfo* RecordCountry() const { return GetCountryInfoByIndex(RecordCountryIndex()); }
  std::string GetRecordCountryName() const { return GetCountryName(RecordCountryIndex()); }
  std::string GetRecordCountryIcon() const { return GetCountryIcon(RecordCountryIndex()); }
  std::string RecordCountryCode() const { return GetCountryCode(RecordCountryIndex()); }

  // Flags for a small round of countries, some of them twice, with the player's among them. Each call takes
  // one out; empty when none is left.
  void InitSpecialCountry();
  std::string GetSpecialCountry();

 private:
  Inject<GameRecordStateModel> recordStateModel_{this};
  std::vector<CountryJsonInfo> countries_;
  std::vector<std::string> specialCountryList_;
};

// The phone's country in lower case, as "de"; "us" for a phone that does not tell.
std::string GetCountrySimpleName();

}  // namespace Game
