// The eight outfits from which girls and boys of a crew choose. The team club's pictures of them are drawn
// from this same list.
#pragma once

#include <array>
#include <string>
#include <vector>

namespace Game {

inline const std::array<std::vector<std::string>, 8> kGirlDress = {{
    {"girl_bottom_002_001", "girl_top_006_001", "girl_outfitter_006_001", "girl_shoes_012_001"},
    {"girl_bottom_006_001", "girl_top_007_001", "girl_outfitter_002_001", "girl_shoes_006_001",
     "girl_hat_007_001"},
    {"girl_bottom_003_001", "girl_top_008_001", "girl_outfitter_003_001", "girl_shoes_010_001",
     "girl_hat_006_001"},
    {"girl_bottom_004_001", "girl_top_002_001", "girl_outfitter_009_001", "girl_shoes_007_001"},
    {"girl_bottom_011_001", "girl_top_003_001", "girl_shoes_009_001", "girl_hat_007_001"},
    {"girl_bottom_009_001", "girl_top_010_001", "girl_outfitter_001_001", "girl_shoes_008_001"},
    {"girl_bottom_010_001", "girl_top_009_001", "girl_outfitter_005_001", "girl_shoes_005_001"},
    {"girl_bottom_001_001", "girl_top_004_001", "girl_shoes_004_001"},
}};

inline const std::array<std::vector<std::string>, 8> kBoyDress = {{
    {"boy_bottom_003_001", "boy_top_011_001", "boy_shoes_011_001"},
    {"boy_bottom_004_001", "boy_top_006_001", "boy_outfitter_012_001", "boy_shoes_009_001"},
    {"boy_bottom_010_001", "boy_top_002_001", "boy_outfitter_002_001", "boy_shoes_001_001"},
    {"boy_bottom_007_001", "boy_top_007_001", "boy_shoes_004_001"},
    {"boy_bottom_001_001_001", "boy_outfitter_010_001", "boy_shoes_007_001", "boy_top_011_004"},
    {"boy_bottom_006_001", "boy_top_005_001", "boy_outfitter_001_001", "boy_shoes_006_001"},
    {"boy_bottom_011_001", "boy_top_004_001", "boy_shoes_003_001"},
    {"boy_bottom_008_001", "boy_top_003_001", "boy_outfitter_009_001", "boy_shoes_010_001"},
}};

}  // namespace Game
