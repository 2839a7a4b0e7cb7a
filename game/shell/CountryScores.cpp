#include "game/shell/CountryScores.h"

#include <cmath>

namespace Game {
namespace {

// Far ahead, then ever closer together, and the last thirteen with a single point.
int ScoreOfPlace(std::size_t place) {
  constexpr int kFirst[] = {363, 359, 346, 336, 328, 322, 316, 311, 308, 307};
  constexpr std::size_t kLast = 180;
  if (place < std::size(kFirst)) return kFirst[place];
  if (place >= kLast) return 1;
  const double way = static_cast<double>(kLast - place) / static_cast<double>(kLast - std::size(kFirst) + 1);
  return 1 + static_cast<int>(303 * std::pow(way, 2.1838));
}

}  // namespace

void CountryData::Members(MemberList& list) {
  list("countryName", countryName);
  list("countrySimpleName", countrySimpleName);
  list("score", score);
  list("isMy", isMy);
}

const ListOf<CountryData>& GameCountryScoreStateModel::CountryDataList() {
  if (data_->countryDataList.empty()) CreateList();
  return data_->countryDataList;
}

void GameCountryScoreStateModel::CreateList() {
  const CountryJsonInfo* own = countries->RecordCountry();
  std::size_t place = 0;
  for (const CountryJsonInfo& country : countries->Countries()) {
    const bool isMy = &country == own;
    const int score = isMy ? recordState->CountryScore() : ScoreOfPlace(place++);
    data_->countryDataList.push_back(
        std::make_shared<CountryData>(CountryData{country.en, country.IconPath(), score, isMy}));
  }
  std::ranges::stable_sort(data_->countryDataList, std::greater(),
                           [](const auto& item) { return item->score; });
  Save();
}

int GameCountryScoreStateModel::CurCountryIndex() {
  const int score = recordState->CountryScore();
  return 1 + static_cast<int>(std::ranges::count_if(CountryDataList(), [score](const auto& country) {
           return !country->isMy && country->score >= score;
         }));
}

}  // namespace Game
