// The parts of the body that clothes cover. Two things that share a part cannot be worn together.
#pragma once

#include <boost/describe/enum.hpp>
#include <optional>
#include <string_view>

#include "studio/Studio.h"

namespace Tamsel {

enum class MivoDressCoverLayer {
  None = 0,
  Head_Skin = 1,
  Head_Eyeball = 2,
  Head_Eyebrow = 4,
  Head_Eyelash = 8,
  Head_Hair = 16,
  Head_Hat = 32,
  Head_Glasses = 64,
  Head_Earring = 128,
  Top_Skin = 256,
  Top_Underwear = 512,
  Top_Coat = 1024,
  Top_Necklace = 2048,
  Top_Bracelet = 4096,
  Top_Gloves = 8192,
  Bottom_Skin = 16384,
  Bottom_Underwear = 32768,
  Bottom_Stocking = 65536,
  Bottom_Pants = 131072,
  Bottom_Shoes = 262144,
  Beard = 524288,
  Moustache = 1048576,
  Body = Top_Skin | Bottom_Skin,
  Dress = Top_Coat | Bottom_Pants,
  Spa_Hat = Head_Hair | Head_Hat | Top_Coat
};
BOOST_DESCRIBE_ENUM(MivoDressCoverLayer, None, Head_Skin, Head_Eyeball, Head_Eyebrow, Head_Eyelash, Head_Hair,
                    Head_Hat, Head_Glasses, Head_Earring, Top_Skin, Top_Underwear, Top_Coat, Top_Necklace,
                    Top_Bracelet, Top_Gloves, Bottom_Skin, Bottom_Underwear, Bottom_Stocking, Bottom_Pants,
                    Bottom_Shoes, Beard, Moustache, Body, Dress, Spa_Hat)

constexpr MivoDressCoverLayer operator|(MivoDressCoverLayer a, MivoDressCoverLayer b) {
  return static_cast<MivoDressCoverLayer>(static_cast<int>(a) | static_cast<int>(b));
}
// Whether they share a part.
constexpr bool Overlap(MivoDressCoverLayer a, MivoDressCoverLayer b) {
  return (static_cast<int>(a) & static_cast<int>(b)) != 0;
}
// "Head_Hair", "Head_Hair, Head_Hat" or a number; none for anything else.
std::optional<MivoDressCoverLayer> ParseCoverLayer(std::string_view text);

}  // namespace Tamsel
