// The tables of the rankings, each from the first place on.
#pragma once

#include <boost/describe/enum.hpp>
#include <string_view>

namespace Game {

// How well a country dances. The best are in A.
enum class EGroupType { A, B, C, D, E, F, G };
BOOST_DESCRIBE_ENUM(EGroupType, A, B, C, D, E, F, G)

struct RankData {
  // Who stands around the player. Two are listed twice, which changes nothing.
  static const std::string_view GamePlayersName[99];
  static const int GameCountryScores[193];
  // The countries that are always there: flag and name.
  struct Country {
    std::string_view flag, name;
  };
  static const Country GameCountryNames[12];
  // The group from which the country of each place comes, by its letter.
  static constexpr std::string_view GameCountryGroups =
      "AAAAAABABABBBABBBBBBBBCBCBCBCCBCCCBCCCBCCCCBCCCCCC"
      "CCCCCCCCCCCDCDCDCDCDDCDDDCDDDDCDDDDDCDDDDDDCDDDDDD";

  // Of dancers; no ranking shows them yet.
  static const int GameFansLevelsNum[100];
  static constexpr int GameShowsNum(int place) {
    // Every twenty places they grow faster.
    int shows = 1;
    for (int i = 3; i <= place; ++i) shows += 1 + (i - 2) / 20;
    return shows;
  }
};

}  // namespace Game
