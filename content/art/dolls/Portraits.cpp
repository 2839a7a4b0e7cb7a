/*
 * Makes the round pictures of heads. MakePortraits only puts together who is to be pictured and
 * returns one job for each, and nothing is drawn until a job is called. A job runs DrawPortrait,
 * which stacks layers from the package's gallery, colours skin and hair, draws the scene, lets
 * Frame lay it on a round card and saves it. The jobs refer to the package and both bodies, so
 * these must outlive them.
 */
#include "content/art/dolls/Portraits.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Face.h"
#include "content/art/dolls/Wardrobe.h"
#include "game/progress/SkinColours.h"

namespace art {
namespace {

// The girls are counted from 0 to kHeads, so there is one more than this: number 0 is the player.
constexpr int kPixels = 128, kHeads = 50;

struct Dye {
  std::uint32_t dark, middle, light;
};
// Each dye must rise in brightness from dark to light, as Redden divides by the differences.
// DrawPortrait takes number 2 as the girl's own dye and number 1 as the boy's.
constexpr Dye kDyes[] = {{0x1E1520, 0x3A2A38, 0x77617A}, {0x30191A, 0x6E3F2C, 0xB87A4C},
                         {0x7A2C18, 0xD0622E, 0xFFB56A}, {0x9A6420, 0xE8B04A, 0xFFE9A0},
                         {0x4A2430, 0x93424E, 0xD98A84}, {0x3A2A78, 0x7A5FD0, 0xC6B4FF}};
constexpr std::uint32_t kGrounds[] = {0xF7A9CB, 0x93CDF5, 0xFFDF8A, 0xA5E3C0, 0xC9AEF0, 0xFFB99A};

struct Person {
  const Body* body;
  std::string hair, top;
  Dye dye;
  glm::vec3 skin;
  std::uint32_t ground;
  bool laughs;
  std::vector<std::string> extras = {};  // beards and the like
  std::string painting = {};             // of the face
};

float Light(const Colour& colour) {
  return glm::dot(colour, Colour(0.30f, 0.59f, 0.11f));
}

// Hair has one ramp from shadow to shine, which another one replaces. Ties are white and stay so.
Colour Redden(const Colour& colour, const Dye& from, const Dye& to) {
  const float high = std::max({colour.r, colour.g, colour.b}), low = std::min({colour.r, colour.g, colour.b});
  // Pale and nearly grey means a tie: white has a spread of 0 and a highest value of 1, so it is
  // returned as it came.
  if (high - low < 0.12f && high > 0.5f) return colour;
  // Only brightness decides the new colour. Halfway between the old dark and middle gives halfway
  // between the new ones, and what is darker or brighter than the ramp stays at its ends.
  const float dark = Light(Hex(from.dark)), middle = Light(Hex(from.middle)), light = Light(Hex(from.light));
  const float at = Light(colour);
  if (at < middle)
    return glm::mix(Hex(to.dark), Hex(to.middle), std::clamp((at - dark) / (middle - dark), 0.0f, 1.0f));
  return glm::mix(Hex(to.middle), Hex(to.light), std::clamp((at - middle) / (light - middle), 0.0f, 1.0f));
}

// A round card with the head before it.
Picture Frame(const Picture& head, std::uint32_t ground) {
  Picture picture(kPixels, kPixels);
  for (int y = 0; y < kPixels; ++y) {
    for (int x = 0; x < kPixels; ++x) {
      const float half = kPixels / 2.0f;
      const float edge = std::hypot(static_cast<float>(x) + 0.5f - half, static_cast<float>(y) + 0.5f - half);
      const Pixel& p = head.At(x, y);
      const Colour colour =
          glm::mix(Hex(ground), Colour(p.r, p.g, p.b) / 255.0f, static_cast<float>(p.a) / 255);
      // The distance is taken from the pixel's middle and fades over one pixel, for a smooth rim.
      // At (0, 63) it is about 63.5 of 64, which gives an opacity of one half; the corners get 0.
      picture.At(x, y) = ToPixel(glm::vec4(colour, std::clamp(half - edge, 0.0f, 1.0f)));
    }
  }
  return picture;
}

void DrawPortrait(const Package& package, const Person& person, const std::string& path) {
  const Body& body = *person.body;
  const bool isGirl = body.Kind() == Doll::Girl;
  const std::string who = isGirl ? "girl " : "boy ";
  const Gallery& shown = package.Shown();
  auto layer = [&](const std::string& name) {
    const Gallery::Exhibit& exhibit = shown.At(name);
    return Layer{&exhibit.parts, &exhibit.texture};
  };
  // Kept in a variable because the layer only points at it until the scene is drawn. Of the two
  // mouths named last, the one that doesn't fit the mood is taken out.
  const std::vector<Glb::Part> lashes =
      WithoutPatches(body.Bones(), shown.At(who + "eyelash").parts,
                     {"Closed", "Mouth Oh", person.laughs ? "Mouth Smile" : "Mouth Laugh"});
  // A skin value of 127.5 leaves the texture as it is; higher ones brighten it and lower ones
  // darken it.
  auto skin = [&](const Colour& colour) { return colour * person.skin / 127.5f; };
  const Dye& own = kDyes[isGirl ? 2 : 1];
  // The order matters: the tints below go by index, with 0 and 3 for body and head and 2 for the
  // hair.
  std::vector<Layer> layers = {layer(who + "body"), layer(person.top), layer(person.hair),
                               layer(who + "head")};
  layers[0].tint = layers[3].tint = skin;
  const auto dyed = [&](const Colour& colour) { return Redden(colour, own, person.dye); };
  layers[2].tint = dyed;
  const std::vector<Glb::Part> painted = JustAbove(shown.At(who + "head").parts, false);
  if (!person.painting.empty())
    layers.push_back({.parts = &painted, .texture = &shown.At(person.painting).texture, .isClear = true});
  for (const char* part : {"eyeball", "eyebrow", "eyelash"}) {
    layers.push_back(layer(who + part));
    layers.back().isClear = true;
  }
  // The eyelash is the last name in the loop above, so this swaps in the parts without the hidden
  // patches.
  layers.back().parts = &lashes;
  for (const std::string& extra : person.extras) layers.push_back(layer(extra));
  const glm::vec3 middle = (body.headCentre + glm::vec3(0, 14, 0)) / 1000.0f;
  const Picture head =
      DrawScene(layers, {.turn = person.laughs ? 16.0f : -14.0f}, middle, 0.61f, {kPixels, kPixels});
  package.Save(path, Frame(head, person.ground));
}

}  // namespace

std::vector<Glb::Part> WithoutPatches(const Skeleton& skeleton, std::vector<Glb::Part> parts,
                                      const std::vector<std::string_view>& hidden) {
  for (Glb::Part& part : parts) {
    std::vector<std::uint32_t> triangles;
    for (std::size_t i = 0; i < part.triangles.size(); i += 3) {
      // A triangle is judged by the first joint of its first vertex alone. Vertices are left in
      // place, so the remaining indices still hold.
      const std::string& bone = skeleton.bones[part.vertices[part.triangles[i]].joints[0]].name;
      const auto isMeant = [&](std::string_view name) { return bone.ends_with(name); };
      if (std::ranges::any_of(hidden, isMeant)) continue;
      triangles.insert(triangles.end(), &part.triangles[i], &part.triangles[i] + 3);
    }
    part.triangles = std::move(triangles);
  }
  return parts;
}

std::vector<Glb::Part> JustAbove(std::vector<Glb::Part> skin, bool isSecondLayer) {
  for (Glb::Part& part : skin) {
    for (Glb::Vertex& vertex : part.vertices) {
      // A tiny step along the normal, as two surfaces in the same place would flicker through each
      // other.
      vertex.position += vertex.normal * 0.0006f;
      if (isSecondLayer) vertex.uv1 = vertex.uv2;
    }
  }
  return skin;
}

std::vector<std::function<void()>> MakePortraits(const Package& package, const Body& girl, const Body& boy) {
  std::vector<std::function<void()>> work;
  const std::vector<HairStyle>& hair = GirlWardrobe().hair;
  // A copy, as some are erased from it and the wardrobe must keep them.
  std::vector<TopStyle> tops = GirlWardrobe().tops;
  // Below the picture begin those that leave the shoulders free, and what one wears under a coat. Nobody is
  // pictured as a patient.
  std::erase_if(tops,
                [](const TopStyle& top) { return top.neck == Neckline::Bare || top.open > 0 || top.cap; });
  for (int i = 0; i <= kHeads; ++i) {
    // The same girls each time, as the ranking's names are theirs, but in no order that one sees.
    std::uint32_t chance = 2166136261u;
    auto pick = [&](const auto& list) -> const auto& {
      // Each pick stirs the number and goes on from the last, so a girl's picks depend on their
      // order below as well as on the lengths of the lists. Moving a field, adding a pick or
      // extending a list changes who is pictured. The lowest bits are dropped because they vary
      // least after such a product.
      chance = (chance ^ static_cast<std::uint32_t>(i + 17)) * 16777619u;
      return list[(chance >> 13) % std::size(list)];
    };
    const Person someone = {.body = &girl,
                            .hair = pick(hair).id,
                            .top = std::string(pick(tops).id) + "_001",
                            .dye = pick(kDyes),
                            .skin = pick(Game::kSkinColours).girl,
                            .ground = pick(kGrounds),
                            .laughs = i % 3 != 1};
    const Person player = {
        &girl, "girl_hair_001", "girl_top_001_001", kDyes[2], Game::kSkinColours[1].girl, kGrounds[0], true};
    const Person& person = i == 0 ? player : someone;
    const std::string path = i == 0 ? "50head/role_1" : fmt::format("50head/{:02}", i);
    // The person is copied into the job, since the one made here ends with this turn of the loop.
    work.push_back([&package, person, path] { DrawPortrait(package, person, path); });
  }
  const Person boys = {
      &boy, "boy_hair_001", "boy_top_001_001", kDyes[1], Game::kSkinColours[1].girl, kGrounds[1], true};
  work.push_back([&package, boys] { DrawPortrait(package, boys, "50head/boy"); });
  const Person referee = {&boy,
                          "boy_hair_003",
                          "boy_top_012_001",
                          kDyes[1],
                          Game::kSkinColours[2].girl,
                          kGrounds[2],
                          true,
                          {"boy_beards_006", "boy_moustache_003"},
                          "texture/boypainting/boy_tattoo_001"};
  work.push_back([&package, referee] { DrawPortrait(package, referee, "50head/referee"); });
  return work;
}

}  // namespace art
