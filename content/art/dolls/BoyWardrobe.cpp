#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Wardrobe.h"

namespace art {

const Wardrobe& BoyWardrobe() {
  // clang-format off
  static const Wardrobe wardrobe = {
  .hair = {
    {"boy_hair_001", Fringe::Curls, Back::Curls, 1, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_002", Fringe::Parted, Back::Short, 1, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_003", Fringe::Swept, Back::Short, 1, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_004", Fringe::Points, Back::Short, 1, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_005", Fringe::Curls, Back::Undercut, 1.2f, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_006", Fringe::Quiff, Back::Undercut, 1, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_007", Fringe::Swept, Back::Undercut, 1.2f, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_009", Fringe::Spikes, Back::Short, 1.25f, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_010", Fringe::Swept, Back::Knot, 1, 0x30191A, 0x6E3F2C, 0xB87A4C}},
  .tops = {
    {.id = "boy_top_001", .fit = 12, .hem = 16, .weave = Weave::Stripes, .colours = {{kWhite, kNavy, kNavy, kSun}, {kCream, kRed, kRed, kSun}, {kWhite, kGreen, kGreen, kSun}}},
    {.id = "boy_top_016", .fit = 12, .hem = 18, .sleeve = 0.34f, .weave = Weave::Flames, .colours = {{kInk, kInk, kOrange, kSun}, {kWhite, kSky, kSky, kSun}, {kSun, kInk, kRed, kSun}}},
    {.id = "boy_top_017", .fit = 13, .hem = 24, .sleeve = 0.4f, .motif = Motif::Seven, .motifSize = 46, .colours = {{kRed, kWhite, kWhite, kWhite}, {kSky, kNavy, kNavy, kNavy}, {kGreen, kSun, kSun, kSun}}},
    {.id = "boy_top_014", .fit = 12, .hem = 18, .sleeve = 0.34f, .weave = Weave::Sequins, .motif = Motif::Bolt, .colours = {{0x3E6FD0, kSky, kSun, kSun}, {kRed, kOrange, kWhite, kWhite}}},
    {.id = "boy_top_013", .fit = 8, .hem = -24, .sleeve = 0.34f, .legs = 0.9f, .weave = Weave::Stripes, .colours = {{kWhite, kWhite, kRed, kDenim}, {kWhite, kGreen, kGreen, kMustard}, {kSun, kSun, kOrange, 0x4E5A92}}},
    {.id = "boy_top_018", .fit = 13, .hem = 22, .sleeve = 1, .neck = Neckline::Hood, .ribbed = true, .weave = Weave::Patches, .colours = {{0x4F9A6C, 0xBFDD8C, 0x2E6B4C, kSun}, {kDenim, 0xA9D8F7, kNavy, kSun}, {kGrey, kWhite, kInk, kSun}}},
    {.id = "boy_top_019", .fit = 12, .hem = 20, .sleeve = 0.34f, .motif = Motif::Gamepad, .motifSize = 50, .colours = {{kInk, kTeal, kTeal, kMint}, {kWhite, kRed, kRed, kInk}, {kViolet, kSun, kSun, kSun}}},
    {.id = "boy_top_002", .fit = 13, .hem = 22, .sleeve = 1, .neck = Neckline::Hood, .ribbed = true, .motif = Motif::Bolt, .colours = {{kOrange, kOrange, 0xDE6420, kCream}, {kTeal, kTeal, 0x168A85, kSun}, {kInk, kInk, 0x24224A, kSun}}},
    {.id = "boy_top_015", .fit = 13, .hem = 22, .sleeve = 1, .neck = Neckline::Hood, .ribbed = true, .weave = Weave::Sequins, .motif = Motif::Star, .colours = {{kTeal, kSky, kNavy, kSun}, {0x6A62B8, kLavender, kInk, kSun}}},
    {.id = "boy_top_020", .fit = 13, .hem = 20, .sleeve = 1, .motif = Motif::Rocket, .motifSize = 50, .colours = {{kNavy, kRed, kRed, kWhite}, {kSun, kNavy, kNavy, kNavy}, {kSky, kWhite, kRed, kRed}}},
    {.id = "boy_top_003", .fit = 12, .hem = 20, .sleeve = 0.34f, .motif = Motif::Star, .motifSize = 42, .colours = {{kSun, kSun, kNavy, kNavy}, {kRed, kRed, kWhite, kWhite}, {kSky, kSky, kNavy, kWhite}, {kGreen, kGreen, kWhite, kWhite}}},
    {.id = "boy_top_004", .fit = 13, .hem = 24, .sleeve = 1, .neck = Neckline::Collar, .weave = Weave::Checks, .colours = {{kRed, kNavy, kNavy, kCream}, {kMint, kGreen, kGreen, kCream}, {kSky, kDenim, kDenim, kCream}}},
    {.id = "boy_top_005", .fit = 12, .hem = 18, .sleeve = 0.34f, .motif = Motif::Bolt, .motifSize = 48, .colours = {{kWhite, kTeal, kTeal, kOrange}, {kNavy, kSun, kSun, kSun}, {kGreen, kCream, kCream, kSun}}},
    {.id = "boy_top_006", .fit = 13, .hem = 20, .sleeve = 1, .weave = Weave::Wide, .colours = {{kTeal, kTeal, kNavy, kSun}, {kMustard, kMustard, kBrown, kSun}, {kWhite, kWhite, kRed, kSun}}},
    {.id = "boy_top_007", .fit = 12, .hem = 18, .sleeve = 0, .motif = Motif::Star, .motifSize = 42, .colours = {{kRed, kRed, kWhite, kWhite}, {kDenim, kDenim, kSun, kSun}, {kInk, kInk, kTeal, kTeal}}},
    {.id = "boy_top_009", .fit = 14, .hem = 22, .sleeve = 1, .neck = Neckline::Roll, .ribbed = true, .motif = Motif::Star, .colours = {{kViolet, kViolet, 0x423A85, kSun}, {kGreen, kGreen, 0x1E7A4E, kCream}, {kMustard, kMustard, 0xC88A1C, kCream}}},
    {.id = "boy_top_011", .fit = 13, .hem = 22, .sleeve = 0.5f, .neck = Neckline::Hood, .motif = Motif::Star, .colours = {{kNavy, kRed, kRed, kWhite}, {kGrey, kInk, kInk, kSun}, {kCoral, kCream, kCream, kCream}, {kWhite, kSky, kNavy, kNavy}}},
    // The referee's.
    {.id = "boy_top_012", .fit = 12, .hem = 20, .sleeve = 0.4f, .neck = Neckline::Collar, .weave = Weave::Upright, .colours = {{kWhite, kWhite, kInk, kInk}}},
    // The clinic's.
    {.id = "boy_gown_001", .fit = 14, .hem = 60, .sleeve = 0.5f, .motif = Motif::Star, .colours = {{0xA6D9FA, 0xA6D9FA, kWhite, kSun}}},
    {.id = "boy_outfitter_001", .fit = 22, .hem = 26, .sleeve = 1, .open = 26, .ribbed = true, .motif = Motif::Star, .colours = {{kGreen, kCream, 0x1E7A4E, kSun}, {kRed, kCream, 0xB93431, kWhite}, {kNavy, kSun, 0x21376B, kWhite}}},
    {.id = "boy_outfitter_014", .fit = 22, .hem = 24, .sleeve = 1, .open = 28, .ribbed = true, .weave = Weave::Flames, .colours = {{kInk, kInk, kOrange, kSun}, {kWhite, kDenim, kDenim, kWhite}}},
    {.id = "boy_outfitter_015", .fit = 22, .hem = 26, .sleeve = 1, .open = 26, .ribbed = true, .weave = Weave::Patches, .colours = {{0x4F9A6C, 0xBFDD8C, 0x2E6B4C, kSun}, {kOrange, kSun, kInk, kWhite}}},
    {.id = "boy_outfitter_013", .fit = 22, .hem = 24, .sleeve = 1, .open = 28, .ribbed = true, .weave = Weave::Sequins, .colours = {{kSun, kOrange, kInk, kWhite}, {kTeal, kMint, kNavy, kWhite}}},
    {.id = "boy_outfitter_002", .fit = 30, .hem = 30, .sleeve = 1, .open = 26, .padding = 46, .colours = {{0x1FA08F, 0x1FA08F, 0x168070, kSun}, {kOrange, kOrange, 0xDE6420, kSun}, {kDenim, kDenim, kNavy, kSun}}},
    {.id = "boy_outfitter_004", .fit = 22, .hem = 24, .sleeve = 1, .neck = Neckline::Collar, .open = 26, .weave = Weave::Denim, .colours = {{kDenim, kDenim, 0xC9DDF7, kSun}, {0x4E5A92, 0x4E5A92, 0xB9C3EE, kSun}, {0x6B6F86, 0x6B6F86, 0xC9CCDD, kSun}}},
    {.id = "boy_outfitter_005", .fit = 26, .hem = 16, .sleeve = 0, .open = 28, .colours = {{kBrown, kBrown, kCream, kSun}, {kInk, kInk, kGrey, kSun}, {kGreen, kGreen, kCream, kSun}}},
    {.id = "boy_outfitter_009", .fit = 28, .hem = 24, .sleeve = 0, .open = 28, .padding = 46, .colours = {{kRed, kRed, 0xB93431, kSun}, {kTeal, kTeal, 0x168A85, kSun}, {kSun, kSun, 0xDB9A14, kCoral}}},
    {.id = "boy_outfitter_010", .fit = 27, .hem = 96, .flare = 22, .sleeve = 1, .neck = Neckline::Collar, .open = 26, .belt = true, .colours = {{kMustard, kMustard, kBrown, kBrown}, {kNavy, kNavy, kCream, kSun}, {kGrey, kGrey, kInk, kInk}}},
    {.id = "boy_outfitter_012", .fit = 22, .hem = 22, .sleeve = 1, .open = 28, .ribbed = true, .weave = Weave::Stars, .colours = {{kGrey, kWhite, kInk, kWhite}, {kRed, kSun, kInk, kWhite}, {kTeal, kMint, kNavy, kWhite}}}},
  .bottoms = {
    {.id = "boy_bottom_001", .length = 0.52f, .fit = 14, .hemFit = 24, .colours = {{kMustard, kMustard, kCream, kCream}, {kTeal, kTeal, kCream, kCream}, {kRed, kRed, kCream, kCream}}},
    {.id = "boy_bottom_013", .length = 0.85f, .fit = 14, .hemFit = 20, .gathered = true, .weave = Weave::Patches, .colours = {{0x4F9A6C, 0xBFDD8C, kCream, kCream}, {kDenim, 0xA9D8F7, kCream, kCream}, {kGrey, kWhite, kCream, kCream}}},
    {.id = "boy_bottom_014", .length = 0.93f, .fit = 13, .hemFit = 20, .weave = Weave::Flames, .colours = {{kInk, kOrange, kCream, kCream}, {kDenim, kWhite, kCream, kCream}}},
    {.id = "boy_bottom_012", .length = 0.85f, .fit = 13, .hemFit = 18, .gathered = true, .weave = Weave::Sequins, .colours = {{0x565CA0, kSky, kWhite, kSun}, {kSun, kOrange, kWhite, kSun}}},
    {.id = "boy_bottom_002", .length = 0.93f, .fit = 12, .hemFit = 16, .turnUp = true, .weave = Weave::Denim, .colours = {{0x4A7CC8, 0x4A7CC8, 0xA9C8F0, kCream}, {0x35508F, 0x35508F, 0x8FA9DC, kCream}, {0x6B6F86, 0x6B6F86, 0xC9CCDD, kCream}}},
    {.id = "boy_bottom_003", .length = 0.85f, .fit = 14, .hemFit = 20, .gathered = true, .sideStripe = true, .colours = {{kInk, kInk, kWhite, kRed}, {kGreen, kGreen, kCream, kSun}, {kNavy, kNavy, kSun, kWhite}}},
    {.id = "boy_bottom_004", .length = 0.5f, .fit = 13, .hemFit = 22, .weave = Weave::Checks, .colours = {{kSky, kNavy, kNavy, kCream}, {kCream, kRed, kRed, kCream}, {kMint, kTeal, kTeal, kCream}}},
    {.id = "boy_bottom_005", .length = 0.93f, .fit = 10, .hemFit = 12, .turnUp = true, .colours = {{0xD8A765, 0xD8A765, kCream, kCream}, {kMint, kMint, kCream, kCream}, {kRed, kRed, kCream, kCream}}},
    {.id = "boy_bottom_006", .length = 0.93f, .fit = 13, .hemFit = 22, .weave = Weave::Stars, .colours = {{0x35508F, kWhite, 0x8FA9DC, kCream}, {kGrey, kSun, kWhite, kCream}}},
    {.id = "boy_bottom_007", .length = 0.56f, .fit = 15, .hemFit = 26, .sideStripe = true, .colours = {{kOrange, kOrange, kWhite, kNavy}, {kDenim, kDenim, kWhite, kSun}, {kInk, kInk, kTeal, kWhite}}},
    {.id = "boy_bottom_008", .length = 0.44f, .fit = 13, .hemFit = 20, .turnUp = true, .weave = Weave::Denim, .colours = {{kDenim, kDenim, 0xC9DDF7, kCream}, {0x4E5A92, 0x4E5A92, 0xB9C3EE, kCream}}},
    {.id = "boy_bottom_009", .length = 0.85f, .fit = 13, .hemFit = 18, .gathered = true, .weave = Weave::Zigzag, .colours = {{kGrey, kWhite, kInk, kCream}, {0x6A62B8, kSun, kCream, kCream}, {kBrown, kMustard, kCream, kCream}, {kTeal, kNavy, kCream, kCream}}},
    {.id = "boy_bottom_010", .length = 0.94f, .fit = 16, .hemFit = 34, .turnUp = true, .weave = Weave::Upright, .colours = {{kNavy, kSky, kCream, kCream}, {kMustard, kRed, kCream, kCream}}},
    {.id = "boy_bottom_011", .length = 0.66f, .fit = 15, .hemFit = 28, .gathered = true, .weave = Weave::Wide, .colours = {{kOrange, kSun, kCream, kCream}, {kTeal, kNavy, kCream, kCream}}}},
  .shoes = {
    {.id = "boy_shoes_001", .colours = {{kRed, kWhite, kWhite, kNavy}, {kNavy, kWhite, kWhite, kRed}, {kGreen, kWhite, kWhite, kSun}}},
    {.id = "boy_shoes_012", .sole = 28, .toeCap = false, .glitter = true, .colours = {{kSun, kWhite, kWhite, kOrange}, {0x3E6FD0, kWhite, kWhite, kSky}, {kRed, kWhite, kInk, kSun}}},
    {.id = "boy_shoes_002", .sock = 112, .colours = {{0x2F3F6E, 0x1FA08F, kWhite, kWhite}, {kInk, kOrange, kWhite, kWhite}}},
    {.id = "boy_shoes_013", .collar = 130, .sock = 150, .sole = 28, .toeCap = false, .glitter = true, .colours = {{0x565CA0, kWhite, kWhite, kSun}, {kOrange, kWhite, kInk, kSun}}},
    {.id = "boy_shoes_003", .sock = 130, .sole = 30, .toeCap = false, .colours = {{kWhite, kWhite, kRed, kNavy}, {kInk, kInk, kWhite, kSun}}},
    {.id = "boy_shoes_004", .sock = 84, .sole = 17, .toeCap = false, .open = true, .colours = {{kDenim, kSun, kBrown, kSun}, {kRed, kWhite, kInk, kWhite}}},
    {.id = "boy_shoes_006", .sock = 120, .sole = 26, .colours = {{kOrange, kInk, kWhite, kInk}, {kTeal, kWhite, kInk, kSun}, {kInk, kWhite, kWhite, kRed}}},
    {.id = "boy_shoes_007", .collar = 130, .sock = 150, .sole = 26, .toeCap = false, .colours = {{kBrown, kBrown, 0x5E3128, kSun}, {kInk, kInk, kInk, kGrey}}},
    {.id = "boy_shoes_008", .sock = 170, .toeCap = false, .colours = {{kSun, kSun, kWhite, kNavy}, {kMint, kMint, kWhite, kInk}}},
    {.id = "boy_shoes_009", .sock = 112, .sole = 34, .colours = {{kWhite, kTeal, kInk, kTeal}, {kGrey, kRed, kWhite, kRed}}},
    {.id = "boy_shoes_010", .collar = 150, .sock = 170, .sole = 28, .toeCap = false, .colours = {{kMustard, kMustard, kBrown, kBrown}, {kRed, kRed, kWhite, kWhite}}},
    {.id = "boy_shoes_011", .sock = 150, .toeCap = false, .colours = {{kNavy, kNavy, kRed, kWhite}, {kViolet, kViolet, kWhite, kSun}}}},
  .hats = {
    {.id = "boy_hat_001", .colours = {{kRed, kWhite, kCream, kCream}, {kNavy, kSun, kCream, kCream}, {kGreen, kCream, kCream, kCream}, {kInk, kTeal, kCream, kCream}}},
    {.id = "boy_hat_010", .shape = HatShape::Knitted, .pompom = false, .crest = true, .colours = {{kGreen, kSun, 0x1E7A4E, kCream}, {kRed, kSun, kInk, kCream}, {kSky, kNavy, kWhite, kCream}}},
    {.id = "boy_hat_011", .back = true, .colours = {{kRed, kWhite, kCream, kCream}, {kInk, kSun, kCream, kCream}, {kTeal, kNavy, kCream, kCream}}},
    {.id = "boy_hat_008", .weave = Weave::Sequins, .colours = {{kSun, kOrange, kCream, kCream}, {0x3E6FD0, kSky, kCream, kCream}}},
    {.id = "boy_hat_002", .shape = HatShape::Knitted, .colours = {{kNavy, kCream, kOrange, kCream}, {kRed, kWhite, kWhite, kCream}, {kTeal, kSun, kCream, kCream}, {kMustard, kBrown, kCream, kCream}}},
    {.id = "boy_hat_009", .shape = HatShape::Knitted, .pompom = false, .ears = true, .weave = Weave::Sequins, .colours = {{kTeal, kSun, kNavy, kCream}, {kRed, kSun, kInk, kCream}}},
    {.id = "boy_hat_003", .motif = Motif::Bolt, .colours = {{kInk, kOrange, kCream, kSun}, {kWhite, kNavy, kCream, kRed}, {kSun, kRed, kCream, kRed}, {kDenim, kDenim, kCream, kWhite}}},
    {.id = "boy_hat_004", .shape = HatShape::Brim, .brim = 38, .weave = Weave::Checks, .colours = {{0xD8A765, kBrown, kBrown, kCream}, {kGreen, kCream, kCream, kCream}, {kDenim, kNavy, kNavy, kCream}, {kInk, kRed, kRed, kCream}}},
    {.id = "boy_hat_005", .shape = HatShape::Knitted, .pompom = false, .weave = Weave::Zigzag, .colours = {{kGrey, kWhite, kInk, kCream}, {kGreen, kSun, 0x1E7A4E, kCream}, {kOrange, kNavy, 0xDE6420, kCream}, {kViolet, kTeal, kSun, kCream}}},
    {.id = "boy_hat_006", .shape = HatShape::Knitted, .pompom = false, .ears = true, .colours = {{kBrown, 0xD8A765, kCream, kCream}, {kGrey, kPink, kWhite, kCream}, {kOrange, kCream, kCream, kCream}, {kInk, kGrey, kWhite, kCream}}},
    {.id = "boy_hat_007", .motif = Motif::Star, .colours = {{kTeal, kNavy, kCream, kSun}, {kRed, kNavy, kCream, kWhite}, {kMint, kGreen, kCream, kWhite}, {kWhite, kSky, kCream, kNavy}}}},
  .glasses = {
    {.id = "boy_glasses_001", .square = 6, .size = 42, .colours = {{0x4A3048, kWhite, 0x4A3048, kWhite}, {kRed, kWhite, kInk, kWhite}}},
    {.id = "boy_glasses_002", .square = 4, .size = 46, .dark = true, .colours = {{kInk, 0x3D467A, kInk, 0xA9D8F7}, {kRed, kOrange, kInk, kSun}, {kWhite, kTeal, kInk, kMint}}}},
  .beards = {
    {.id = "boy_beards_001", .width = 40, .length = 18},
    // The coach's.
    {.id = "boy_beards_002", .width = 48, .length = 6, .thick = 9},
    {.id = "boy_beards_003", .width = 124, .length = 52, .locks = 5, .thick = 20, .colours = {0xF6F2FC, 0xC9C0E4, 0xFFFFFF, 0}},
    {.id = "boy_beards_004", .width = 118, .thick = 14},
    {.id = "boy_beards_005", .width = 32, .length = 42, .thick = 10},
    // The referee's.
    {.id = "boy_beards_006", .width = 96, .thick = 9},
    {.id = "boy_beards_007", .width = 112, .length = 50, .locks = 3, .thick = 14},
    {.id = "boy_beards_008", .width = 74, .length = 24, .locks = 2, .thick = 11},
    {.id = "boy_moustache_001", .ends = 34, .curl = -4, .thick = 11},
    {.id = "boy_moustache_002", .ends = 54, .curl = 10},
    // The coach's and the referee's.
    {.id = "boy_moustache_003", .ends = 37, .curl = 2, .thick = 8},
    {.id = "boy_moustache_004", .ends = 66, .curl = -24, .thick = 14, .colours = {0xF6F2FC, 0xC9C0E4, 0xFFFFFF, 0}},
    {.id = "boy_moustache_005", .ends = 60, .curl = -14, .thick = 14},
    {.id = "boy_moustache_006", .ends = 52, .curl = 8, .thick = 15},
    {.id = "boy_moustache_007", .ends = 72, .curl = 20, .thick = 10},
    {.id = "boy_moustache_008", .ends = 62, .curl = 10, .thick = 10}},
  .necklaces = {
    {.id = "boy_accessory_003", .drop = 90, .pendant = Motif::Star, .size = 29, .colours = {0xD9E2EC, kWhite, kNavy, kSun}},
    {.id = "boy_accessory_004", .drop = 50, .thick = 9, .beads = 17, .colours = {kNavy, kTeal, kSun, kSun}},
    {.id = "boy_accessory_006", .drop = 80, .thick = 5, .pendant = Motif::Bolt, .size = 34, .colours = {kInk, kInk, kInk, kSun}},
    // The coach's.
    {.id = "boy_accessory_009", .drop = 92, .thick = 5, .pendant = Motif::Whistle, .size = 22, .colours = {kInk, kInk, kInk, kSun}}},
  .earrings = {
    {.id = "boy_accessory_002", .motif = Motif::Bolt, .size = 34, .drop = 0, .colours = {0xD9E2EC, kSun, kSun, kSun}}},
  .bracelets = {
    {.id = "boy_accessory_005", .thick = 5, .breadth = 24, .colours = {kRed, kWhite, kWhite, kRed}},
    {.id = "boy_bracelet_001", .thick = 5, .breadth = 24, .colours = {kNavy, kSun, kSun, kNavy}},
    {.id = "boy_bracelet_002", .thick = 9, .beads = 18, .colours = {kBrown, 0xD8A765, kBrown, 0xD8A765}},
    {.id = "boy_bracelet_003", .breadth = 32, .colours = {kRed, kSun, kTeal, kNavy}}},
  .headbands = {
    {.id = "boy_accessory_001", .kind = Headdress::Headphones, .colours = {kRed, kInk, kInk, kWhite}},
    {.id = "boy_accessory_007", .kind = Headdress::Horns, .colours = {0xFFF0D2, kOrange, kInk, kBrown}},
    {.id = "boy_accessory_008", .kind = Headdress::Crown, .colours = {kSun, kOrange, kSun, kTeal}}},
  .towels = {
    {.id = "boy_towel", .fromWaist = true, .colours = {kWhite, kSky, kSky, kSky}}},
  };
  // clang-format on
  return wardrobe;
}

}  // namespace art
