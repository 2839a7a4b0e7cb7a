#include "game/progress/CountryScores.h"

#include <algorithm>

namespace Game {

void CountryData::Members(MemberList& list) {
  list("countryName", countryName);
  list("countrySimpleName", countrySimpleName);
  list("score", score);
  list("isMy", isMy);
}

std::string CountryData::Code() const {
  constexpr std::string_view kFolder = "Flags/";
  return countrySimpleName.starts_with(kFolder) ? countrySimpleName.substr(kFolder.size()) : "";
}

bool GameCountryScoreStateModel::ValidateInit() {
  // A country without its flag cannot be shown. The list is made anew when it is next asked for.
  const auto isKnown = [](const auto& country) { return !country->Code().empty(); };
  if (!std::ranges::all_of(data_->countryDataList, isKnown)) data_->countryDataList.clear();
  constexpr int kMost = 1'000'000'000;  // battles add to it
  for (const auto& country : data_->countryDataList) country->score = std::clamp(country->score, 0, kMost);
  return true;
}

const ListOf<CountryData>& GameCountryScoreStateModel::CountryDataList() {
  if (data_->countryDataList.empty()) CreateList();
  return data_->countryDataList;
}

void GameCountryScoreStateModel::CreateList() {
  const auto& scores = RankData::GameCountryScores;
  const CountryJsonInfo* own = countries_->RecordCountry();
  std::size_t place = 0;
  for (const CountryJsonInfo& country : countries_->Countries()) {
    const bool isMy = &country == own;
    const int score = isMy ? recordState_->CountryScore() : scores[std::min(place++, std::size(scores) - 1)];
    data_->countryDataList.push_back(
        std::make_shared<CountryData>(CountryData{country.en, country.IconPath(), score, isMy}));
  }
  SortCountryDataList();
}

void GameCountryScoreStateModel::SortCountryDataList() {
  std::ranges::stable_sort(data_->countryDataList, std::greater(),
                           [](const auto& item) { return item->score; });
  Save();
}

void GameCountryScoreStateModel::AddCountryData(const std::string& countryName, int newScore) {
  for (const auto& country : CountryDataList()) {
    if (country->countrySimpleName == countryName) country->score += newScore;
  }
  SortCountryDataList();
}

int GameCountryScoreStateModel::CurCountryIndex() {
  const int score = recordState_->CountryScore();
  return 1 + static_cast<int>(std::ranges::count_if(CountryDataList(), [score](const auto& country) {
           return !country->isMy && country->score >= score;
         }));
}

}  // namespace Game
