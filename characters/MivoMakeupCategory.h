// What can be put on a face, or changed about a character without changing clothes. Stored by number in the
// player's records and in battle records.
#pragma once

#include <boost/describe/enum.hpp>

#include "studio/Studio.h"

namespace Tamsel {

enum class MivoMakeupCategory {
  None = 0,
  Eyebrow = 1,
  Eyecolor = 2,
  Eyelash = 3,
  Eyeline = 4,
  Eyeshadow = 5,
  Lipgloss = 6,
  Lipstick = 7,
  Cheek = 8,
  Painting = 9,
  ForeheadPainting = 10,
  Grease = 11,
  Beards = 12,
  Accessories = 13,
  Hair = 14,
  Eyecolor_Boy = 15,
  Cheek_Boy = 16,
  Painting_Boy = 17,
  Hair_Boy = 18,
  Accessories_Boy = 19,
  Moustache = 20,
  girl_bracelet = 21,
  girl_headdress = 22,
  boy_earring = 23,
  boy_necklace = 24,
  boy_eyebrow = 25,
  GirlHairColor = 26,
  BoyHairColor = 27,
  GirlHat = 28,
  BoyHat = 29,
  BoySkinColor = 30,
  GirlSkinColor = 31,
  BoyBeardColor = 32,
  BoyMoustacheColor = 33,
  GirlNecklace = 34,
  GirlEarring = 35
};
BOOST_DESCRIBE_ENUM(MivoMakeupCategory, None, Eyebrow, Eyecolor, Eyelash, Eyeline, Eyeshadow, Lipgloss,
                    Lipstick, Cheek, Painting, ForeheadPainting, Grease, Beards, Accessories, Hair,
                    Eyecolor_Boy, Cheek_Boy, Painting_Boy, Hair_Boy, Accessories_Boy, Moustache,
                    girl_bracelet, girl_headdress, boy_earring, boy_necklace, boy_eyebrow, GirlHairColor,
                    BoyHairColor, GirlHat, BoyHat, BoySkinColor, GirlSkinColor, BoyBeardColor,
                    BoyMoustacheColor, GirlNecklace, GirlEarring)

}  // namespace Tamsel
