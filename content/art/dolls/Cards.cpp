#include "content/art/dolls/Cards.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <set>

#include "content/art/dolls/Catalogue.h"
#include "content/art/dolls/Garment.h"
#include "content/art/dolls/Paint.h"
#include "content/art/dolls/Portraits.h"
#include "game/progress/CrewDress.h"

namespace art {
namespace {

constexpr int kWidth = 208, kHeight = 368;                // two pixels for each unit
constexpr int kClothesWidth = 240, kClothesHeight = 272;  // of an outfit with nobody in it
constexpr float kShoeGap = 0.025f;                        // below a hem

std::string ModelOf(const std::string& item) {
  return item == kCrewShorts ? kShorts : item;
}

float LowestOf(const std::vector<Glb::Part>& parts) {
  float low = 1e9f;
  for (const Glb::Part& part : parts)
    for (const Glb::Vertex& vertex : part.vertices) low = std::min(low, vertex.position.y);
  return low;
}

float HighestOf(const std::vector<Glb::Part>& parts) {
  float high = -1e9f;
  for (const Glb::Part& part : parts)
    for (const Glb::Vertex& vertex : part.vertices) high = std::max(high, vertex.position.y);
  return high;
}

void Raise(std::vector<Glb::Part>& parts, float way) {
  for (Glb::Part& part : parts)
    for (Glb::Vertex& vertex : part.vertices) vertex.position.y += way;
}

// With somebody in it, or alone: then a hat lies on the collar. Friends have heads of their own.
void DrawCard(const Package& package, const Body& body, const std::vector<std::string>& outfit, bool isWorn,
              const std::string& path) {
  const bool isGirl = body.Kind() == Doll::Girl;
  const std::string who = isGirl ? "girl" : "boy";
  const auto coat = std::ranges::find_if(
      outfit, [](const std::string& item) { return item.find("_outfitter_") != std::string::npos; });
  const bool hidesArms = coat != outfit.end() && !coat->starts_with("boy_outfitter_009");

  // Drawn from the back to the front, with hanging arms.
  std::vector<std::string> names = {who + " body", who + " head",
                                    fmt::format("{}_hair_{:03}", who, isGirl ? 2 : 1)};
  for (const std::string& item : outfit) names.push_back(ModelOf(item));
  for (const char* part : {" eyeball", " eyebrow", " eyelash"}) names.push_back(who + part);
  std::vector<std::vector<Glb::Part>> parts;
  for (const std::string& name : names) {
    parts.push_back(HangArms(body, package.Shown().At(name).parts));
    // Sleeves, and his arms, are the second part: a coat covers them.
    const bool isCovered =
        name.find("_top_") != std::string::npos ? coat != outfit.end() : hidesArms && name == "boy body";
    if (isCovered) parts.back().resize(1);
  }
  parts.back() = WithoutPatches(body.Bones(), parts.back(), {"Closed", "Mouth Oh", "Mouth Laugh"});

  const Colour tone = (isGirl ? Colour(140, 110, 107) : Colour(125, 101, 88)) / 127.5f;
  std::vector<Layer> layers;
  for (std::size_t i = 0; i < names.size(); ++i) {
    layers.push_back({.parts = &parts[i], .texture = &package.Shown().At(names[i]).texture});
    if (i < 2) layers.back().tint = [tone](const Colour& colour) { return colour * tone; };
    layers.back().isClear = i + 3 >= names.size();
  }
  float top = (body.headCentre.y + 260) / 1000, low = -0.05f;
  int width = kWidth, height = kHeight;
  if (!isWorn) {
    width = kClothesWidth;
    height = kClothesHeight;
    const float collar = body.Joint("Neck").y / 1000;
    float hem = collar;
    std::vector<Layer> clothes;
    for (std::size_t i = 3; i + 3 < names.size(); ++i) {
      if (names[i].find("_hat_") != std::string::npos)
        Raise(parts[i], collar + 0.03f - LowestOf(parts[i]));
      else if (names[i].find("_shoes_") == std::string::npos)
        hem = std::min(hem, LowestOf(parts[i]));
      clothes.push_back(layers[i]);
    }
    top = collar;
    low = hem;
    for (std::size_t i = 3; i + 3 < names.size(); ++i) {
      // Shoes follow the hem of a short dress: so there is room to show all of it larger.
      if (names[i].find("_shoes_") != std::string::npos)
        Raise(parts[i], std::max(hem - kShoeGap - HighestOf(parts[i]), 0.0f));
      top = std::max(top, HighestOf(parts[i]));
      low = std::min(low, LowestOf(parts[i]));
    }
    top += 0.015f;
    low -= 0.015f;
    layers = std::move(clothes);
  }
  package.Save(path, DrawScene(layers, {.turn = 18}, {0, (top + low) / 2, 0}, top - low, {width, height}));
}

// Who is still missing in the crew: friends cut out of paper, so that nobody takes them for one who is there.
struct PaperFriend {
  std::string_view place;
  glm::vec3 hair, skin, shirt;
};
constexpr PaperFriend kPaperFriends[] = {{"left", {240, 84, 152}, {255, 219, 196}, {255, 196, 220}},
                                         {"right", {24, 164, 176}, {206, 150, 112}, {178, 238, 232}}};

// What is black keeps its colour, all else shows which of the three it belongs to.
glm::vec3 PaperColour(const PaperFriend& person, const glm::vec3& seen) {
  const float sum = seen.r + seen.g + seen.b;
  return sum < 1 ? seen : (person.hair * seen.r + person.skin * seen.g + person.shirt * seen.b) / sum;
}

void DrawPaperFriend(const Package& package, const Body& body, const PaperFriend& person) {
  constexpr int kPixels = 600, kAcross = 370, kRim = 8;
  constexpr float kShade = 0.3f;
  const bool isGirl = body.Kind() == Doll::Girl;
  const std::string who = isGirl ? "girl" : "boy";
  const float top = (body.headCentre.y + 270) / 1000, low = -0.04f;
  const auto draw = [&](const std::vector<Layer>& layers) {
    return DrawScene(layers, {}, {0, (top + low) / 2, 0}, top - low, {kAcross, kPixels});
  };

  const std::pair<std::string, glm::vec3> pieces[] = {
      {who + " body", {0, 1, 0}},
      {who + " head", {0, 1, 0}},
      {fmt::format("{}_hair_{:03}", who, isGirl ? 2 : 1), {1, 0, 0}},
      {who + "_top_003_001", {0, 0, 1}},
      {who + "_bottom_001_001", {0.7f, 0, 0.3f}},
      {who + "_shoes_004_001", {1, 0, 0}}};
  std::vector<std::vector<Glb::Part>> parts;
  for (const auto& [name, colour] : pieces) parts.push_back(HangArms(body, package.Shown().At(name).parts));
  std::vector<Layer> layers;
  for (std::size_t i = 0; i < parts.size(); ++i)
    layers.push_back({.parts = &parts[i],
                      .texture = &package.Shown().At(pieces[i].first).texture,
                      .tint = [colour = pieces[i].second](const glm::vec3&) { return colour; }});
  const Picture figure = draw(layers);
  // Laughs with closed eyes. What a white head and a black one have in common is painted on them.
  const auto& lashes = package.Shown().At(who + " eyelash");
  const std::vector<Glb::Part> face =
      WithoutPatches(body.Bones(), lashes.parts, {"Lash", "Mouth Oh", "Mouth Smile"});
  const auto drawFace = [&](float head) {
    return draw({{.parts = &parts[1],
                  .texture = layers[1].texture,
                  .tint = [head](const glm::vec3&) { return glm::vec3(head); }},
                 {.parts = &face, .texture = &lashes.texture, .isClear = true}});
  };
  const Picture onWhite = drawFace(1), onBlack = drawFace(0);

  const auto alphaAt = [&figure](int x, int y) {
    return x < 0 || y < 0 || x >= kAcross || y >= kPixels ? 0 : static_cast<int>(figure.At(x, y).a);
  };
  // Of the paper, which goes on beyond the figure.
  const auto paperAt = [&alphaAt](int x, int y) {
    int alpha = alphaAt(x, y);
    for (int i = 0; i < 24 && alpha < 255; ++i) {
      const float angle = static_cast<float>(i) * std::numbers::pi_v<float> / 12;
      alpha = std::max(alpha, alphaAt(x + static_cast<int>(std::lround(kRim * std::cos(angle))),
                                      y + static_cast<int>(std::lround(kRim * std::sin(angle)))));
    }
    return alpha;
  };
  const auto rgb = [](const Pixel& pixel) { return glm::vec3(pixel.r, pixel.g, pixel.b); };
  Picture paper(kAcross, kPixels);
  for (int y = 0; y < kPixels; ++y) {
    for (int x = 0; x < kAcross; ++x) {
      const Pixel& seen = figure.At(x, y);
      glm::vec3 colour =
          glm::mix(glm::vec3(255), PaperColour(person, rgb(seen)), static_cast<float>(seen.a) / 255);
      const glm::vec3 light = rgb(onWhite.At(x, y)), dark = rgb(onBlack.At(x, y));
      const float paint = onWhite.At(x, y).a < 255 ? 0 : 1 - (light.g - dark.g) / 255;
      // Less is the head's own shade.
      if (paint > kShade) colour = glm::mix(colour, dark / paint, (paint - kShade) / (1 - kShade));
      paper.At(x, y) = {static_cast<std::uint8_t>(colour.r), static_cast<std::uint8_t>(colour.g),
                        static_cast<std::uint8_t>(colour.b), static_cast<std::uint8_t>(paperAt(x, y))};
    }
  }
  package.Save(fmt::format("teamui/nobody-{}-{}", who, person.place), paper);
}

}  // namespace

bool IsOnCard(const std::string& item) {
  static const std::set<std::string> kItems = [] {
    std::set<std::string> items;
    for (const auto* outfits : {&Game::kGirlDress, &Game::kBoyDress})
      for (const std::vector<std::string>& outfit : *outfits)
        for (const std::string& item : outfit) items.insert(ModelOf(item));
    return items;
  }();
  return kItems.contains(item);
}

std::vector<std::function<void()>> MakeCards(const Package& package, const Body& girl, const Body& boy) {
  std::vector<std::function<void()>> work;
  for (int i = 0; i < static_cast<int>(Game::kGirlDress.size()); ++i) {
    const auto at = static_cast<std::size_t>(i);
    work.push_back([=, &package, &girl] {
      DrawCard(package, girl, Game::kGirlDress[at], false, fmt::format("teamui/girl_{:02}@2", i + 1));
    });
    work.push_back([=, &package, &boy] {
      DrawCard(package, boy, Game::kBoyDress[at], false, fmt::format("teamui/boy_{:02}@2", i + 1));
    });
  }
  // Small figures on the photo studio's tips.
  work.push_back(
      [&package, &girl] { DrawCard(package, girl, Game::kGirlDress[0], true, "photo-tip-girl@2"); });
  work.push_back([&package, &boy] { DrawCard(package, boy, Game::kBoyDress[0], true, "photo-tip-boy@2"); });
  for (const PaperFriend& person : kPaperFriends) {
    work.push_back([&package, &girl, &person] { DrawPaperFriend(package, girl, person); });
    work.push_back([&package, &boy, &person] { DrawPaperFriend(package, boy, person); });
  }
  return work;
}

}  // namespace art
