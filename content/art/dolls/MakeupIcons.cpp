/*
 * Draws close-ups of a doll's face for the lists of the salon, from models and textures that must
 * already be in the package's gallery. DrawFace puts the layers together, renders them and has
 * CutCard make a card of the result. For most icons this is done twice, with coloured and with
 * black skin, and WithoutSkin takes the skin out by comparing the two. DrawSkin keeps the skin, as
 * that is what it shows, and DrawLens only shrinks a texture.
 */
#include "content/art/dolls/MakeupIcons.h"

#include <algorithm>
#include <string>

#include "content/art/dolls/Portraits.h"
#include "game/progress/SkinColours.h"

namespace art {
namespace {

// Divided by 127.5, not 255: a channel of 127.5 leaves the head's texture as it is, and 255
// doubles it.
const Colour kGirlSkin = Game::kSkinColours[1].girl / 127.5f, kBoySkin = Game::kSkinColours[2].boy / 127.5f;
// What light makes of white skin where it is brightest. The list's tiles have this colour times the player's
// skin below their pictures.
constexpr Colour kLitSkin(0.90f, 0.865f, 0.76f), kShade(0.86f, 0.78f, 0.8f);
// Laid over skin where it is less bright. Black would make it grey.
constexpr Colour kWarmShade(1.2f, 0.36f, 0.16f);

Picture CutCard(const Picture& scene, const CloseUp& view) {
  const int width = view.width, height = view.height;
  constexpr float kCorner = 26, kEdge = 8;
  Picture card(width, height);
  const glm::vec2 half = glm::vec2(width, height) / 2.0f;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      // Negative inside the card, in pixels from its rounded border. The outermost 8 are white,
      // the scene begins further in, and both borders are smoothed over one pixel: at -8 it is
      // half white, half scene.
      const float distance = flat::Box(glm::vec2(x, y) + 0.5f - half, half, kCorner);
      const Pixel& p = scene.At(x, y);
      const Colour seen =
          glm::mix(view.ground, Colour(p.r, p.g, p.b) / 255.0f, static_cast<float>(p.a) / 255);
      const Colour colour = glm::mix(Colour(1), seen, std::clamp(0.5f - distance - kEdge, 0.0f, 1.0f));
      card.At(x, y) = ToPixel(glm::vec4(colour, std::clamp(0.5f - distance, 0.0f, 1.0f)));
    }
  }
  return card;
}

// Leaves the skin out: `full` shows it in one colour, `dark` black. What stays covers it, or darkens it where
// it lies in shadow, so that the picture fits a face of any colour.
Picture WithoutSkin(const Picture& full, const Picture& dark, const Colour& skin) {
  Picture rest(full.width, full.height);
  const auto read = [](const Pixel& p) { return Colour(p.r, p.g, p.b) / 255.0f; };
  for (int y = 0; y < full.height; ++y) {
    for (int x = 0; x < full.width; ++x) {
      // Only light from the skin differs between the two pictures, so the difference divided by
      // the skin's colour is the part of it that shows. The ground and the white edge are equal in
      // both, give 0 and stay opaque. No channel of the skin may be 0.
      const Colour seen = read(full.At(x, y)), share = (seen - read(dark.At(x, y))) / skin;
      // The smallest channel is taken so that no more skin is subtracted below than each channel
      // holds.
      const float clear = std::clamp(std::min({share.r, share.g, share.b}), 0.0f, 1.0f), cover = 1 - clear;
      Colour colour = cover > 0 ? (seen - clear * skin) / cover : Colour(0);
      // Bare skin at 0.7 of full light gives a cover of 0.3 and black as its colour; this lifts it
      // to 0.8 * kWarmShade. Where clear is below 0.3 something else covers the skin and keeps its
      // colour.
      colour = glm::max(colour, kWarmShade * (0.1f + clear) * Ramp(0.3f, 0.7f, clear));
      const float edge = static_cast<float>(full.At(x, y).a) / 255;
      rest.At(x, y) = ToPixel(glm::vec4(glm::clamp(colour, 0.0f, 1.0f), cover * edge));
    }
  }
  return rest;
}

std::string WhoIs(const Body& body) {
  return body.Kind() == Doll::Girl ? "girl " : "boy ";
}

// With something on the skin, or with other brows.
Picture DrawFace(const Package& package, const Body& body, const CloseUp& view, const Colour& skin,
                 const Layer& worn = {}, const Picture* brow = nullptr) {
  const std::string who = WhoIs(body);
  const auto& shown = package.Shown();
  const Gallery::Exhibit &head = shown.At(who + "head"), &eyes = shown.At(who + "eyeball"),
                         &brows = shown.At(who + "eyebrow"), &lashes = shown.At(who + "eyelash");
  // Leaves one state of the mouth and one of the eyes: with shut eyes the open lashes go,
  // otherwise the closed line does.
  const std::vector<Glb::Part> lines = WithoutPatches(
      body.Bones(), lashes.parts, {"Mouth Oh", "Mouth Laugh", view.isShut ? "Lash" : "Closed"});

  const auto tint = [skin](const Colour& colour) { return colour * skin; };
  // Only the head is tinted, so a black skin leaves all other layers as they were. The layers hold
  // pointers, and what they point to must last until DrawScene is done.
  std::vector<Layer> layers = {{.parts = &head.parts, .texture = &head.texture, .tint = tint}};
  const auto add = [&](const std::vector<Glb::Part>& parts, const Picture& texture) {
    layers.push_back({.parts = &parts, .texture = &texture, .isClear = true});
  };
  if (worn.parts) layers.push_back(worn);
  if (!view.isShut) add(eyes.parts, eyes.texture);
  add(brows.parts, brow ? *brow : brows.texture);
  add(lines, lashes.texture);

  const glm::vec3 eye = body.Joint("L Eye");
  // The view counts up and down from the eye's joint, in thousandths of the scene's unit, so one
  // view suits dolls of different height.
  const glm::vec3 middle = glm::vec3(view.middle.x, eye.y + view.middle.y, eye.z) / 1000.0f;
  return CutCard(
      DrawScene(layers, {.turn = view.turn}, middle, view.across / 1000, {view.width, view.height}), view);
}

Picture DrawForAnySkin(const Package& package, const Body& body, const CloseUp& view, const Layer& worn,
                       const Picture* brow = nullptr) {
  const Colour skin = body.Kind() == Doll::Girl ? kGirlSkin : kBoySkin;
  return WithoutSkin(DrawFace(package, body, view, skin, worn, brow),
                     DrawFace(package, body, view, Colour(0), worn, brow), skin * kLitSkin);
}

}  // namespace

Picture DrawCloseUp(const Package& package, const Body& body, const CloseUp& view, Worn worn,
                    const Picture& makeup) {
  // New brows take the place of the doll's own, with nothing worn. Other make-up needs a surface,
  // which is made from the head's parts.
  if (worn == Worn::Brows) return DrawForAnySkin(package, body, view, {}, &makeup);
  const std::vector<Glb::Part> painted =
      JustAbove(package.Shown().At(WhoIs(body) + "head").parts, worn == Worn::Layer2);
  return DrawForAnySkin(package, body, view, {.parts = &painted, .texture = &makeup, .isClear = true});
}

Picture DrawCloseUp(const Package& package, const Body& body, const CloseUp& view, const std::string& id) {
  const Gallery::Exhibit& thing = package.Shown().At(id);
  return DrawForAnySkin(package, body, view, {.parts = &thing.parts, .texture = &thing.texture});
}

Picture DrawSkin(const Package& package, const Body& body, CloseUp view, int index) {
  const Game::SkinColour& colour = Game::kSkinColours[index];
  const Colour skin = (body.Kind() == Doll::Girl ? colour.girl : colour.boy) / 127.5f;
  // The ground is the lit skin made slightly darker, so that the face stands out from it. The view
  // is a copy, and the caller's keeps its ground.
  view.ground = skin * kLitSkin * kShade;
  return DrawFace(package, body, view, skin);
}

Picture DrawLens(const Picture& eye) {
  Picture lens(eye.width / 2, eye.height / 2);
  for (int y = 0; y < lens.height; ++y) {
    for (int x = 0; x < lens.width; ++x) {
      glm::vec4 sum(0);  // colours multiplied by alpha
      for (const auto& [dx, dy] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
        const Pixel& p = eye.At(2 * x + dx, 2 * y + dy);
        // Averages four pixels; 1020 is 4 * 255. Weighting by alpha keeps the hidden colour of
        // clear pixels out of the result.
        sum += glm::vec4(glm::vec3(p.r, p.g, p.b) * static_cast<float>(p.a) / 255.0f, p.a) / 1020.0f;
      }
      // A dark edge, as lashes give it, or it would be lost on a light ground.
      const glm::vec2 half(lens.width, lens.height);
      const float distance =
          flat::Squircle(glm::vec2(x, y) + 0.5f - half / 2.0f, half * glm::vec2(0.355f, 0.368f), 2.45f);
      // The dark shape lies behind the lens and fills only what it leaves open. The sum is divided
      // by alpha again, as pixels hold plain colours, unless alpha is 0.
      const float edge = std::clamp(0.5f - distance, 0.0f, 1.0f) * (1 - sum.a), alpha = sum.a + edge;
      lens.At(x, y) = ToPixel(alpha > 0 ? glm::vec4((glm::vec3(sum) + Hex(0x3B2026) * edge) / alpha, alpha)
                                        : glm::vec4(0));
    }
  }
  return lens;
}

}  // namespace art
