#include "content/art/dolls/Wardrobe.h"

#include "content/art/dolls/Bottoms.h"
#include "content/art/dolls/Hair.h"
#include "content/art/dolls/Hat.h"
#include "content/art/dolls/Shoes.h"
#include "content/art/dolls/Tops.h"
#include "content/art/dolls/Trinkets.h"

namespace art {
namespace {

constexpr std::uint32_t kCream = 0xFFF6E6, kTeal = 0x27B7B0, kCoral = 0xFF6F61, kSun = 0xFFC93C,
                        kDenim = 0x5D94DC, kLavender = 0xB79CF2, kViolet = 0x5A4FA8, kMint = 0x8FE3C4,
                        kPink = 0xFFB3C9, kNavy = 0x2F4A8A, kMustard = 0xF2B134, kRed = 0xF0524F,
                        kGreen = 0x2FA36B, kOrange = 0xFF8A3C, kWhite = 0xFFFFFF;

// Each style makes one item for each of its colourways: "girl_top_001" becomes "girl_top_001_001" and so on.
// The four colours of a colourway are explained beside each style's members.
struct Wardrobe {
  std::vector<HairStyle> hair;
  std::vector<TopStyle> tops;
  std::vector<BottomStyle> bottoms;
  std::vector<ShoeStyle> shoes;
  std::vector<HatStyle> hats;
  std::vector<GlassesStyle> glasses{};
  std::vector<BeardStyle> beards{};
  std::vector<NecklaceStyle> necklaces{};
};

// clang-format off
const Wardrobe kGirl = {
  .hair = {
    {"girl_hair_001", Fringe::Points, Back::Pigtails, 1, 0x7A2C18, 0xD0622E, 0xFFB56A},
    {"girl_hair_002", Fringe::Swept, Back::Bob, 1, 0x7A2C18, 0xD0622E, 0xFFB56A}},
  .tops = {
    {.id = "girl_top_001", .hem = -14, .motif = Motif::Star, .colours = {{kCream, kTeal, kTeal, kSun}}},
    {.id = "girl_top_002", .fit = 13, .hem = 10, .sleeve = 1, .neck = Neckline::Hood, .bands = true, .ribbed = true, .motif = Motif::Heart, .colours = {{kLavender, kLavender, 0x8E73CF, 0xFF9EC0}}},
    {.id = "girl_outfitter_001", .fit = 22, .hem = 10, .sleeve = 1, .neck = Neckline::Collar, .open = 26, .weave = Weave::Denim, .colours = {{kDenim, kDenim, 0xC9DDF7, kSun}}},
    {.id = "girl_outfitter_002", .fit = 27, .hem = 120, .flare = 56, .sleeve = 1, .open = 26, .colours = {{kPink, kPink, kCream, 0x8A4A3A}}}},
  .bottoms = {
    {.id = "girl_bottom_001", .skirt = true, .length = 150, .hemFit = 48, .colours = {{kCoral, kCoral, kCream, kSun}}},
    {.id = "girl_bottom_002", .length = 0.92f, .fit = 13, .hemFit = 20, .gathered = true, .sideStripe = true, .colours = {{kViolet, kViolet, kCream, 0xFF9EC0}}}},
  .shoes = {
    {.id = "girl_shoes_001", .colours = {{kTeal, kWhite, kWhite, kSun}}},
    {.id = "girl_shoes_002", .sock = 112, .toeCap = false, .colours = {{kWhite, kWhite, 0xFF7FA8, kLavender}}}},
  .hats = {
    {.id = "girl_hat_001", .colours = {{kSun, kCoral, kCream, kCream}}},
    {.id = "girl_hat_002", .shape = HatShape::Knitted, .colours = {{kMint, 0xF07FA8, kCream, kCream}}}},
  .glasses = {
    {.id = "girl_glasses_001", .colours = {{kCoral, kWhite, kCoral, kWhite}}}},
  .necklaces = {
    {.id = "girl_accessory_001", .pendant = Motif::Heart, .colours = {kSun, kSun, kSun, kRed}},
    {.id = "girl_accessory_002", .drop = 50, .thick = 8, .beads = 15, .colours = {kTeal, kCream, kSun, kSun}}},
};

const Wardrobe kBoy = {
  .hair = {
    {"boy_hair_001", Fringe::Curls, Back::Curls, 1, 0x30191A, 0x6E3F2C, 0xB87A4C},
    {"boy_hair_002", Fringe::Spikes, Back::Short, 1, 0x30191A, 0x6E3F2C, 0xB87A4C}},
  .tops = {
    {.id = "boy_top_001", .fit = 12, .hem = 16, .weave = Weave::Stripes, .colours = {{kWhite, kNavy, kNavy, kSun}}},
    {.id = "boy_top_002", .fit = 13, .hem = 22, .sleeve = 1, .neck = Neckline::Hood, .ribbed = true, .motif = Motif::Bolt, .colours = {{kOrange, kOrange, 0xDE6420, kCream}}},
    {.id = "boy_outfitter_001", .fit = 22, .hem = 26, .sleeve = 1, .open = 26, .ribbed = true, .motif = Motif::Star, .colours = {{kGreen, kCream, 0x1E7A4E, kSun}}},
    {.id = "boy_outfitter_002", .fit = 30, .hem = 30, .sleeve = 1, .open = 26, .padding = 46, .colours = {{0x1FA08F, 0x1FA08F, 0x168070, kSun}}}},
  .bottoms = {
    {.id = "boy_bottom_001", .length = 0.52f, .fit = 14, .hemFit = 24, .colours = {{kMustard, kMustard, kCream, kCream}}},
    {.id = "boy_bottom_002", .length = 0.93f, .fit = 12, .hemFit = 16, .turnUp = true, .weave = Weave::Denim, .colours = {{0x4A7CC8, 0x4A7CC8, 0xA9C8F0, kCream}}}},
  .shoes = {
    {.id = "boy_shoes_001", .colours = {{kRed, kWhite, kWhite, kNavy}}},
    {.id = "boy_shoes_002", .sock = 112, .colours = {{0x2F3F6E, 0x1FA08F, kWhite, kWhite}}}},
  .hats = {
    {.id = "boy_hat_001", .colours = {{kRed, kWhite, kCream, kCream}}},
    {.id = "boy_hat_002", .shape = HatShape::Knitted, .colours = {{kNavy, kCream, kOrange, kCream}}}},
  .glasses = {
    {.id = "boy_glasses_001", .square = 6, .size = 42, .colours = {{0x4A3048, kWhite, 0x4A3048, kWhite}}}},
  .beards = {
    {.id = "boy_beards_007", .width = 42, .length = 22},
    {.id = "boy_moustache_006", .ends = 46, .curl = 8}},
  .necklaces = {
    {.id = "boy_accessory_003", .drop = 90, .pendant = Motif::Star, .size = 24, .colours = {0xD9E2EC, kWhite, kNavy, kSun}}},
};
// clang-format on

}  // namespace

std::vector<std::function<void()>> WardrobeOf(const Package& package, const Body& body) {
  const Wardrobe& wardrobe = body.Kind() == Doll::Girl ? kGirl : kBoy;
  std::vector<std::function<void()>> work;
  auto add = [&](const auto& styles, auto make) {
    for (const auto& style : styles) work.push_back([&, make] { make(package, body, style); });
  };
  add(wardrobe.hair, MakeHair);
  add(wardrobe.tops, MakeTop);
  add(wardrobe.bottoms, MakeBottom);
  add(wardrobe.shoes, MakeShoes);
  add(wardrobe.hats, MakeHat);
  add(wardrobe.glasses, MakeGlasses);
  add(wardrobe.beards, MakeBeard);
  add(wardrobe.necklaces, MakeNecklace);
  return work;
}

}  // namespace art
