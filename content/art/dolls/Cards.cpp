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

constexpr int kWidth = 208, kHeight = 368;  // two pixels for each unit

std::string ModelOf(const std::string& item) {
  return item == kCrewShorts ? kShorts : item;
}

void DrawCard(const Package& package, const Body& body, const std::vector<std::string>& outfit, int number) {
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
  const float top = (body.headCentre.y + 260) / 1000, low = -0.05f;
  const Picture scene = DrawScene(layers, {.turn = 18}, {0, (top + low) / 2, 0}, top - low, kHeight);
  Picture card(kWidth, kHeight);
  for (int y = 0; y < kHeight; ++y)
    for (int x = 0; x < kWidth; ++x) card.At(x, y) = scene.At(x + (kHeight - kWidth) / 2, y);
  package.Save(fmt::format("teamui/{}_{:02}@2", who, number), card);
}

// Who is still missing: a friend's shape in white, to be tinted, with a bright rim.
void DrawNobody(const Package& package, const Body& body) {
  constexpr int kPixels = 520, kAcross = 320;
  const bool isGirl = body.Kind() == Doll::Girl;
  const std::string who = isGirl ? "girl" : "boy";
  std::vector<std::vector<Glb::Part>> parts;
  std::vector<Layer> layers;
  const std::string names[] = {
      who + " body",        who + " head",           fmt::format("{}_hair_{:03}", who, isGirl ? 2 : 1),
      who + "_top_003_001", who + "_bottom_001_001", who + "_shoes_004_001"};
  for (const std::string& name : names) parts.push_back(HangArms(body, package.Shown().At(name).parts));
  for (std::size_t i = 0; i < parts.size(); ++i)
    layers.push_back({.parts = &parts[i], .texture = &package.Shown().At(names[i]).texture});
  const float top = (body.headCentre.y + 260) / 1000, low = -0.03f;
  const Picture scene = DrawScene(layers, {}, {0, (top + low) / 2, 0}, top - low, kPixels);
  constexpr int kLeft = (kPixels - kAcross) / 2;
  const auto isDeep = [&scene](int x, int y) {
    for (int i = 0; i < 8; ++i) {
      const float angle = static_cast<float>(i) * std::numbers::pi_v<float> / 4;
      const int besideX = x + static_cast<int>(std::lround(5 * std::cos(angle))),
                besideY = y + static_cast<int>(std::lround(5 * std::sin(angle)));
      if (besideY < 0 || besideY >= kPixels || scene.At(besideX, besideY).a < 128) return false;
    }
    return true;
  };
  Picture outline(kAcross, kPixels);
  for (int y = 0; y < kPixels; ++y) {
    for (int x = 0; x < kAcross; ++x) {
      const int solid = scene.At(x + kLeft, y).a;
      outline.At(x, y) = {255, 255, 255,
                          static_cast<std::uint8_t>(isDeep(x + kLeft, y) ? solid * 6 / 10 : solid)};
    }
  }
  package.Save("teamui/nobody-" + who, outline);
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
    work.push_back([=, &package, &girl] { DrawCard(package, girl, Game::kGirlDress[at], i + 1); });
    work.push_back([=, &package, &boy] { DrawCard(package, boy, Game::kBoyDress[at], i + 1); });
  }
  work.push_back([&package, &girl] { DrawNobody(package, girl); });
  work.push_back([&package, &boy] { DrawNobody(package, boy); });
  return work;
}

}  // namespace art
