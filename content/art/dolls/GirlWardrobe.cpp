#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Wardrobe.h"

namespace art {

const Wardrobe& GirlWardrobe() {
  // clang-format off
  static const Wardrobe wardrobe = {
  .hair = {
    {"girl_hair_001", Fringe::Points, Back::Pigtails, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_002", Fringe::Swept, Back::Bob, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_003", Fringe::Parted, Back::Long, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_004", Fringe::Points, Back::Ponytail, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_005", Fringe::Points, Back::Buns, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_006", Fringe::Curls, Back::Bob, 0.7f, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_007", Fringe::Points, Back::Long, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_008", Fringe::Parted, Back::Puffs, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_009", Fringe::Swept, Back::SideTail, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_010", Fringe::Parted, Back::Braids, 1, 0x7A2C18, 0xD0622E, 0xFFB56A}},
  .tops = {
    {.id = "girl_top_001", .hem = -14, .motif = Motif::Star, .colours = {{kCream, kTeal, kTeal, kSun}, {kPink, kCream, kBerry, kCream}, {kSky, kNavy, kNavy, kCream}}},
    {.id = "girl_top_005", .fit = 9, .hem = 150, .flare = 54, .sleeve = 0.3f, .neck = Neckline::Wide, .weave = Weave::Dots, .colours = {{kCoral, kCream, kWhite, kSun}, {kTeal, kSun, kCream, kSun}, {kViolet, kPink, kPink, kSun}}},
    {.id = "girl_top_014", .fit = 9, .hem = 146, .flare = 62, .sleeve = 0, .neck = Neckline::Wide, .belt = true, .weave = Weave::Sequins, .colours = {{0xFF8FC0, kLavender, kWhite, kSun}, {0x6FC3FF, kLavender, kWhite, kSun}, {kSun, kCoral, kCoral, kWhite}}},
    {.id = "girl_top_011", .fit = 9, .hem = 170, .flare = 30, .sleeve = 0, .belt = true, .motif = Motif::Heart, .colours = {{kDenim, kDenim, 0xC9DDF7, kCoral}, {kSun, kSun, kCoral, kCoral}, {kPink, kPink, kBerry, kBerry}}},
    {.id = "girl_top_015", .fit = 11, .hem = 6, .sleeve = 0.34f, .weave = Weave::Sequins, .colours = {{kLavender, kPink, kViolet, kSun}, {kTeal, kSky, kWhite, kSun}}},
    {.id = "girl_top_013", .fit = 8, .hem = -24, .sleeve = 0.3f, .legs = 0.9f, .weave = Weave::Stripes, .colours = {{kWhite, kWhite, kCoral, kDenim}, {kWhite, kSun, kSun, 0xF0709A}, {kCream, kTeal, kTeal, kCoral}}},
    {.id = "girl_top_016", .fit = 9, .hem = -16, .sleeve = 0.29f, .neck = Neckline::Wide, .weave = Weave::Sequins, .motif = Motif::Heart, .motifSize = 50, .colours = {{kSun, kWhite, kWhite, kBerry}, {0xFF8FC0, kLavender, kWhite, kWhite}}},
    {.id = "girl_top_012", .fit = 9, .hem = -16, .sleeve = 0.29f, .neck = Neckline::Wide, .weave = Weave::Upright, .colours = {{kCoral, kWhite, kSun, kSun}, {kMint, kWhite, kTeal, kSun}, {kViolet, kPink, kWhite, kSun}}},
    {.id = "girl_top_002", .fit = 13, .hem = 10, .sleeve = 1, .neck = Neckline::Hood, .bands = true, .ribbed = true, .motif = Motif::Heart, .colours = {{kLavender, kLavender, 0x8E73CF, 0xFF9EC0}, {kMint, kMint, 0x4FBF98, kCoral}, {kSun, kSun, 0xEE9E20, kRed}}},
    {.id = "girl_top_003", .hem = 0, .sleeve = 1, .weave = Weave::Stripes, .colours = {{kCream, kCream, kCoral, kSun}, {kCream, kCream, kNavy, kSun}, {kPink, kPink, kWhite, kSun}}},
    {.id = "girl_top_004", .hem = -10, .sleeve = 0, .neck = Neckline::Wide, .weave = Weave::Dots, .colours = {{kCoral, kCream, kCream, kSun}, {kTeal, kCream, kCream, kSun}, {kLavender, kWhite, kWhite, kSun}}},
    {.id = "girl_top_006", .fit = 11, .hem = 6, .sleeve = 0.34f, .neck = Neckline::Collar, .weave = Weave::Checks, .colours = {{kMint, kTeal, kTeal, kCream}, {kPink, kCoral, kCoral, kCream}, {kCream, kDenim, kDenim, kCream}}},
    {.id = "girl_top_007", .fit = 14, .hem = 12, .sleeve = 1, .neck = Neckline::Roll, .ribbed = true, .weave = Weave::Wide, .colours = {{kSun, kSun, kCoral, kCream}, {kCream, kCream, kLavender, kCream}, {kTeal, kTeal, kCream, kCream}}},
    {.id = "girl_top_008", .hem = 26, .flare = 14, .sleeve = 0.3f, .neck = Neckline::Wide, .motif = Motif::Flower, .colours = {{kCream, kPink, kPink, kBerry}, {kSky, kSky, kWhite, kSun}, {kMint, kMint, kWhite, kCoral}}},
    {.id = "girl_top_009", .fit = 12, .hem = -22, .sleeve = 0.5f, .neck = Neckline::Wide, .motif = Motif::Bolt, .colours = {{kBerry, kInk, kInk, kSun}, {kWhite, kViolet, kViolet, kTeal}, {kInk, kCoral, kCoral, kCream}}},
    {.id = "girl_top_010", .hem = 0, .sleeve = 0, .motif = Motif::Moon, .colours = {{kNavy, kNavy, kSun, kSun}, {kCoral, kCoral, kCream, kCream}, {kMint, kMint, kWhite, kViolet}}},
    // Worn by patients.
    {.id = "girl_gown_001", .fit = 14, .hem = 132, .flare = 8, .sleeve = 0.5f, .cap = true, .motif = Motif::Heart, .colours = {{0xA6D9FA, 0xA6D9FA, kWhite, kBerry}}},
    {.id = "girl_outfitter_001", .fit = 22, .hem = 10, .flare = 8, .sleeve = 1, .neck = Neckline::Collar, .open = 26, .weave = Weave::Denim, .colours = {{kDenim, kDenim, 0xC9DDF7, kSun}, {kPink, kPink, kWhite, kSun}, {0x4E5A92, 0x4E5A92, 0xB9C3EE, kSun}}},
    {.id = "girl_outfitter_010", .fit = 22, .hem = 12, .flare = 8, .sleeve = 1, .open = 30, .ribbed = true, .weave = Weave::Sequins, .colours = {{kSun, kOrange, kInk, kWhite}, {0xFF8FC0, kLavender, kViolet, kWhite}}},
    {.id = "girl_outfitter_002", .fit = 27, .hem = 120, .flare = 56, .sleeve = 1, .open = 26, .colours = {{kPink, kPink, kCream, kBrown}, {kRed, kRed, kCream, kSun}, {kTeal, kTeal, kCream, kSun}}},
    {.id = "girl_outfitter_011", .fit = 27, .hem = 110, .flare = 62, .sleeve = 1, .open = 28, .weave = Weave::Sequins, .colours = {{kLavender, kPink, kWhite, kSun}, {0x6FC3FF, kWhite, kWhite, kSun}}},
    {.id = "girl_outfitter_003", .fit = 22, .hem = 14, .flare = 8, .sleeve = 1, .open = 26, .ribbed = true, .motif = Motif::Heart, .colours = {{kBerry, kCream, 0xB23763, kCream}, {kViolet, kPink, 0x423A85, kPink}, {kTeal, kCream, 0x168A85, kSun}}},
    {.id = "girl_outfitter_005", .fit = 30, .hem = 18, .flare = 8, .sleeve = 1, .open = 26, .padding = 46, .stiff = 0.3f, .colours = {{kCoral, kCoral, 0xD8503F, kSun}, {kLavender, kLavender, 0x8E73CF, kSun}, {kMint, kMint, 0x4FBF98, kSun}}},
    {.id = "girl_outfitter_006", .fit = 22, .hem = 50, .flare = 30, .sleeve = 1, .open = 28, .colours = {{kMint, kMint, kCream, kCream}, {kSun, kSun, kCream, kBrown}, {kSky, kSky, kWhite, kNavy}}},
    {.id = "girl_outfitter_008", .fit = 27, .hem = -4, .sleeve = 0, .neck = Neckline::Collar, .open = 46, .weave = Weave::Denim, .colours = {{0x6FA4E8, 0x6FA4E8, 0xD9E8FB, kSun}, {kPink, kPink, kWhite, kSun}, {kSun, kSun, kWhite, kCoral}}},
    {.id = "girl_outfitter_009", .fit = 27, .hem = 90, .flare = 56, .sleeve = 1, .neck = Neckline::Collar, .open = 26, .belt = true, .colours = {{kSun, kSun, kWhite, kCoral}, {kSky, kSky, kWhite, kNavy}, {kLavender, kLavender, kWhite, kViolet}}}},
  .bottoms = {
    {.id = "girl_bottom_001", .skirt = true, .length = 150, .hemFit = 46, .colours = {{kCoral, kCoral, kCream, kSun}, {kTeal, kTeal, kCream, kSun}, {kNavy, kNavy, kSun, kSun}}},
    {.id = "girl_bottom_012", .skirt = true, .length = 122, .hemFit = 96, .weave = Weave::Dots, .colours = {{kPink, kWhite, kWhite, kSun}, {kLavender, kWhite, kWhite, kSun}, {kMint, kWhite, kSun, kSun}}},
    {.id = "girl_bottom_013", .length = 0.94f, .fit = 8, .hemFit = 36, .weave = Weave::Sequins, .colours = {{0x6FC3FF, kLavender, kWhite, kSun}, {kSun, kOrange, kWhite, kSun}}},
    {.id = "girl_bottom_002", .length = 0.85f, .fit = 13, .hemFit = 20, .gathered = true, .sideStripe = true, .colours = {{kViolet, kViolet, kCream, 0xFF9EC0}, {kBerry, kBerry, kWhite, kInk}, {kTeal, kTeal, kCream, kSun}}},
    {.id = "girl_bottom_014", .skirt = true, .length = 150, .hemFit = 52, .pleats = 12, .weave = Weave::Sequins, .colours = {{0xFF8FC0, kLavender, kWhite, kSun}, {kLavender, kSky, kWhite, kSun}}},
    {.id = "girl_bottom_003", .length = 0.93f, .fit = 9, .hemFit = 13, .turnUp = true, .weave = Weave::Denim, .colours = {{kDenim, kDenim, 0xBBD6F7, kCream}, {0x3F5FA8, 0x3F5FA8, 0x9DB7E8, kCream}, {kPink, kPink, kCream, kCream}}},
    {.id = "girl_bottom_004", .length = 0.34f, .fit = 11, .hemFit = 18, .turnUp = true, .weave = Weave::Denim, .colours = {{kDenim, kDenim, 0xC9DDF7, kCream}, {kSun, kSun, kCream, kCream}, {kCoral, kCoral, kCream, kCream}}},
    {.id = "girl_bottom_006", .skirt = true, .length = 172, .hemFit = 50, .weave = Weave::Checks, .colours = {{kBerry, kNavy, kCream, kSun}, {kMint, kTeal, kCream, kSun}, {kSun, kCoral, kCream, kSun}}},
    {.id = "girl_bottom_008", .length = 0.9f, .fit = 3, .hemFit = 3, .weave = Weave::Dots, .colours = {{kInk, kPink, kInk, kSun}, {kBerry, kWhite, kBerry, kSun}, {kTeal, kSun, kTeal, kSun}}},
    {.id = "girl_bottom_009", .length = 0.94f, .fit = 8, .hemFit = 36, .sideStripe = true, .colours = {{kLavender, kLavender, kViolet, kWhite}, {kCoral, kCoral, kCream, kSun}, {kNavy, kNavy, kSky, kWhite}}},
    {.id = "girl_bottom_010", .length = 0.62f, .fit = 10, .hemFit = 16, .gathered = true, .weave = Weave::Dots, .colours = {{kTeal, kCream, kCream, kSun}, {kPink, kBerry, kBerry, kSun}, {kViolet, kSun, kSun, kSun}}},
    {.id = "girl_bottom_011", .skirt = true, .length = 158, .hemFit = 50, .pleats = 12, .weave = Weave::Wide, .colours = {{kPink, kWhite, kBerry, kSun}, {kSky, kWhite, kNavy, kSun}, {kLavender, kMint, kWhite, kSun}}}},
  .shoes = {
    {.id = "girl_shoes_001", .colours = {{kTeal, kWhite, kWhite, kSun}, {kCoral, kWhite, kWhite, kCream}, {kLavender, kWhite, kWhite, kViolet}}},
    {.id = "girl_shoes_013", .sole = 26, .toeCap = false, .glitter = true, .colours = {{0xFF8FC0, kWhite, kWhite, kLavender}, {kSun, kWhite, kWhite, kCoral}}},
    {.id = "girl_shoes_014", .collar = 130, .sock = 150, .sole = 28, .toeCap = false, .glitter = true, .colours = {{kLavender, kWhite, kWhite, kSky}, {kRed, kWhite, kInk, kSun}}},
    {.id = "girl_shoes_002", .sock = 112, .toeCap = false, .colours = {{kWhite, kWhite, 0xFF7FA8, kLavender}, {kPink, kPink, kWhite, kBerry}}},
    {.id = "girl_shoes_003", .collar = 150, .sock = 172, .toeCap = false, .colours = {{kBrown, kBrown, 0x5E3128, kCream}, {kBerry, kBerry, kInk, kPink}, {kInk, kInk, kWhite, kTeal}}},
    {.id = "girl_shoes_004", .collar = 62, .sock = 100, .sole = 16, .toeCap = false, .laces = false, .colours = {{kBerry, kBerry, kInk, kBerry}, {kSun, kSun, kBrown, kSun}, {kInk, kInk, kInk, kInk}}},
    {.id = "girl_shoes_005", .sock = 130, .sole = 32, .toeCap = false, .colours = {{kWhite, kWhite, kTeal, kCoral}, {kMint, kMint, kWhite, kViolet}}},
    {.id = "girl_shoes_006", .sock = 190, .colours = {{kPink, kWhite, kWhite, kBerry}, {kDenim, kWhite, kWhite, kSun}, {kSun, kWhite, kWhite, kCoral}}},
    {.id = "girl_shoes_007", .collar = 130, .sock = 150, .sole = 26, .toeCap = false, .colours = {{kSun, kSun, kWhite, kCoral}, {kTeal, kTeal, kCream, kSun}}},
    {.id = "girl_shoes_008", .sock = 112, .sole = 26, .colours = {{kViolet, kSun, kWhite, kSun}, {kRed, kWhite, kInk, kWhite}}},
    {.id = "girl_shoes_009", .sock = 84, .sole = 17, .open = true, .colours = {{kBerry, kSun, kWhite, kWhite}, {kTeal, kSun, kWhite, kWhite}, {kWhite, kSun, kViolet, kPink}}},
    {.id = "girl_shoes_010", .sock = 205, .toeCap = false, .colours = {{kInk, kInk, kWhite, kBerry}, {kCoral, kCoral, kWhite, kSun}}},
    {.id = "girl_shoes_011", .collar = 170, .sock = 188, .sole = 28, .toeCap = false, .colours = {{kInk, kInk, kWhite, kBerry}, {kWhite, kWhite, kPink, kPink}}},
    {.id = "girl_shoes_012", .collar = 84, .sock = 120, .sole = 34, .colours = {{kMint, kCoral, kWhite, kCoral}, {kLavender, kSun, kWhite, kSun}}}},
  .hats = {
    {.id = "girl_hat_001", .colours = {{kSun, kCoral, kCream, kCream}, {kPink, kBerry, kCream, kCream}, {kTeal, kCream, kCream, kCream}, {kViolet, kPink, kCream, kCream}}},
    {.id = "girl_hat_008", .weave = Weave::Sequins, .colours = {{0xFF8FC0, kLavender, kCream, kCream}, {kSun, kCoral, kCream, kCream}}},
    {.id = "girl_hat_002", .shape = HatShape::Knitted, .colours = {{kMint, 0xF07FA8, kCream, kCream}, {kCoral, kCream, kSun, kCream}, {kLavender, kWhite, kViolet, kCream}, {kSky, kSun, kWhite, kCream}}},
    {.id = "girl_hat_009", .shape = HatShape::Knitted, .pompom = false, .ears = true, .weave = Weave::Sequins, .colours = {{kLavender, kPink, kWhite, kCream}, {kSky, kWhite, kWhite, kCream}}},
    {.id = "girl_hat_003", .shape = HatShape::Brim, .motif = Motif::Flower, .colours = {{kCream, kCream, kCoral, 0xF07FA8}, {kSun, kSun, kTeal, kWhite}, {kPink, kPink, kBerry, kWhite}, {kMint, kMint, kViolet, kWhite}}},
    {.id = "girl_hat_004", .shape = HatShape::Knitted, .pompom = false, .ears = true, .colours = {{kLavender, 0xF07FA8, kCream, kCream}, {kBrown, kPink, kCream, kCream}, {kGrey, kPink, kWhite, kCream}, {kSun, kCoral, kCream, kCream}}},
    {.id = "girl_hat_005", .motif = Motif::Star, .colours = {{kInk, kBerry, kCream, kSun}, {kDenim, kDenim, kCream, kWhite}, {kWhite, kCoral, kCream, kCoral}, {kMint, kTeal, kCream, kSun}}},
    {.id = "girl_hat_006", .shape = HatShape::Brim, .brim = 36, .weave = Weave::Dots, .colours = {{kTeal, kCream, kCream, kSun}, {kCoral, kCream, kCream, kSun}, {kDenim, kWhite, kWhite, kSun}, {kViolet, kSun, kSun, kSun}}},
    {.id = "girl_hat_007", .shape = HatShape::Knitted, .crown = 16, .weave = Weave::Wide, .colours = {{kBerry, kCream, kCream, kCream}, {kTeal, kSun, kCream, kCream}, {kNavy, kSky, kWhite, kCream}, {kOrange, kCream, kBrown, kCream}}}},
  .glasses = {
    {.id = "girl_glasses_001", .colours = {{kCoral, kWhite, kCoral, kWhite}, {kViolet, kWhite, kViolet, kWhite}}},
    {.id = "girl_glasses_002", .lens = Motif::Heart, .size = 66, .dark = true, .colours = {{kRed, 0xF2789B, kRed, kWhite}, {kViolet, kLavender, kViolet, kWhite}}}},
  .necklaces = {
    {.id = "girl_accessory_005", .pendant = Motif::Heart, .colours = {kSun, kSun, kSun, kRed}},
    {.id = "girl_accessory_006", .drop = 56, .thick = 8, .beads = 16, .pendant = Motif::Flower, .colours = {kWhite, kSky, kBerry, kPink}}},
  .earrings = {
    {.id = "girl_accessory_001", .motif = Motif::Heart, .size = 32, .drop = 2, .colours = {kSun, kSun, kSun, kRed}},
    {.id = "girl_accessory_003", .motif = Motif::Star, .size = 32, .drop = 2, .colours = {kSun, kSun, kViolet, kSun}}},
  .bracelets = {
    {.id = "girl_accessory_007", .thick = 9, .beads = 18, .colours = {kPink, kTeal, kPink, kTeal}},
    {.id = "girl_bracelet_001", .thick = 3.2f, .breadth = 14, .colours = {kSun, kCoral, kCoral, kSun}},
    {.id = "girl_bracelet_002", .thick = 8, .beads = 16, .colours = {kWhite, kLavender, kWhite, kLavender}},
    {.id = "girl_bracelet_003", .breadth = 24, .colours = {kRed, kSun, kTeal, kViolet}}},
  .headbands = {
    {.id = "girl_accessory_002", .kind = Headdress::Bow, .colours = {kCoral, kRed, kCoral, kWhite}},
    {.id = "girl_accessory_004", .kind = Headdress::Ears, .colours = {kInk, kPink, kInk, kPink}},
    {.id = "girl_accessory_008", .kind = Headdress::Crown, .colours = {kSun, kOrange, kSun, kBerry}}},
  .towels = {
    {.id = "towel_001", .colours = {kWhite, kPink, kPink, kPink}}},
  };
  // clang-format on
  return wardrobe;
}

}  // namespace art
