#include "game/progress/RankCharacterDataView.h"

#include <algorithm>
#include <map>

#include "game/progress/RankData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/values/MivoData.h"

namespace Game {

std::shared_ptr<RankCharacterDataView> RankCharacterDataView::Instance() {
  return MivoRoot::GetInstance<RankCharacterDataView>();
}

void RankCharacterDataView::CreateCountryListByClass() {
  std::map<char, std::vector<std::string>> pools;
  for (const EGroupType group : {EGroupType::A, EGroupType::B, EGroupType::C, EGroupType::D}) {
    for (const CountryJsonInfo& country : countries_->GetCountryJsonInfoListByGroup(group)) {
      pools[country.group.front()].push_back(country.IconPath());
    }
  }
  const CountryJsonInfo* own = countries_->RecordCountry();
  flags_.clear();
  groups_.clear();
  for (const char group : RankData::GameCountryGroups) {
    std::vector<std::string>& pool = pools[group];
    if (pool.empty()) continue;
    std::string flag = MivoData::TakeRandomItem(pool);
    if (own && flag == own->IconPath()) continue;
    flags_.push_back(std::move(flag));
    groups_.emplace_back(1, group);
  }
}

void RankCharacterDataView::AddScoreByGroup(std::vector<RankCharacterData>& characterDatas,
                                            const RankCharacterData* belowData,
                                            const RankCharacterData* aboveData, int score, int times) {
  std::vector<RankCharacterData*> others;
  for (RankCharacterData& row : characterDatas) others.push_back(&row);
  const auto add = [&](RankCharacterData& row, int fans) {
    row.fansNum += fans;
    AddTestModeCountryList({row.countrySimpleName, score, row.countryGroup});
  };
  for (const RankCharacterData* neighbour : {belowData, aboveData}) {
    if (!neighbour) continue;
    const auto row =
        std::ranges::find(others, neighbour->countrySimpleName, &RankCharacterData::countrySimpleName);
    if (row == others.end()) continue;
    add(**row, 1);
    others.erase(row);
  }
  for (int i = 0; i < times && !others.empty(); ++i) add(*MivoData::TakeRandomItem(others), score);
}

void RankCharacterDataView::AddTestModeCountryList(const DebugDataClass& debugDataClass) {
  const auto known = std::ranges::find(testModeList_, debugDataClass.flagName, &DebugDataClass::flagName);
  if (known == testModeList_.end()) {
    testModeList_.push_back(debugDataClass);
  } else {
    known->extraScore += debugDataClass.extraScore;
  }
}

}  // namespace Game
