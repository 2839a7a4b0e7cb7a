#include <algorithm>
#include <cmath>
#include <sstream>

#include "engine/scene/Template.h"
#include "engine/view/Material.h"
#include "engine/view/Texture.h"
#include "tests/content/ContentTest.h"

namespace engine {
namespace {

using PicturesTest = ContentTest;

// How bright a colour is on the screen, for every eye.
float Light(const Colour& colour) {
  return 0.21f * std::pow(colour.r, 2.2f) + 0.72f * std::pow(colour.g, 2.2f) +
         0.07f * std::pow(colour.b, 2.2f);
}

template <class Asset>
void ExpectAll(const char* list) {
  std::istringstream names(list);
  for (std::string name; names >> name;) EXPECT_TRUE(Resources::Load<Asset>(name)) << name;
}

// Spa, clinic, photo studio and team club ask for these by name. Their scenes come later, so nothing else
// tells that they are needed.
TEST_F(PicturesTest, WaitForTheirScenes) {
  ExpectAll<Texture>(R"(
      spa_category/spa_cleanser spa_category/spa_cleanser_xz spa_category/spa_mask spa_category/spa_mask_xz
      spa_category/spa_pimple spa_category/spa_pimple_xz spa_category/spa_nosestrip spa_category/spa_nosestrip_xz
      spa_category/spa_steam spa_category/spa_steam_xz spa_category/spa_pouch spa_category/spa_pouch_xz
      spa_category/spa_concealer spa_category/spa_concealer_xz spa_category/spa_perfume spa_category/spa_perfume_xz
      Spa/cleanser_002 Spa/mask_004 Spa/noseStrip_001 Spa/steam_001 Spa/pouch_001 Spa/concealer Spa/pimple_001
      Spa/pimple_002 Spa_boy/stains Spa_boy/mask Spa_boy/noseStrip_001 Spa_boy/steam_001 Spa_boy/eyebags
      Spa_boy/freckle Spa_boy/boy_pimple_001 Spa_boy/boy_pimple_002
      icon_injector icon_termomete cotton_swab_1 photo-01 photo-02 photo-03
      teamui/girl_01 teamui/girl_02 teamui/girl_03 teamui/girl_04 teamui/girl_05 teamui/girl_06 teamui/girl_07
      teamui/girl_08 teamui/boy_01 teamui/boy_02 teamui/boy_03 teamui/boy_04 teamui/boy_05 teamui/boy_06
      teamui/boy_07 teamui/boy_08)");
  ExpectAll<Material>("face_red head_red boy_head_red Spa/spa_water_002 Spa_boy/spa_water");
  ExpectAll<Template>("particle_spa_face Particle_star_SpliceBone Particle_suit");
}

TEST_F(PicturesTest, LetWhiteNamesBeReadInTheSun) {
  for (const char* name : {"ui/plates/speaker-184", "bg_girl_name", "bg_boy_name"}) {
    const auto plate = Resources::Load<Texture>(name);
    ASSERT_TRUE(plate) << name;
    EXPECT_GT(1.05f / (Light(plate->Sample(0.5f, 0.5f)) + 0.05f), 2.9f) << name;
  }
}

// Red and green dots are lost on brown skin for whoever cannot tell these colours.
TEST_F(PicturesTest, ShowTheDotsOnCheeksToEveryEye) {
  for (const char* name : {"Spa/concealer", "Spa_boy/freckle"}) {
    const auto dots = Resources::Load<Texture>(name);
    ASSERT_TRUE(dots) << name;
    std::vector<Colour32> solid = dots->Pixels();
    std::erase_if(solid, [](const Colour32& pixel) { return pixel.a < 200; });
    const auto dark =
        std::ranges::count_if(solid, [](const Colour32& pixel) { return Light(pixel) < 0.12f; });
    EXPECT_GT(static_cast<std::size_t>(dark), solid.size() / 3) << name;
  }
}

}  // namespace
}  // namespace engine
