#include "content/art/dolls/PatientCap.h"

#include <glm/gtc/constants.hpp>

#include "content/art/dolls/Cloth.h"

namespace art {
namespace {

// All places are seen from the skull's centre.
constexpr std::size_t kCapTriangles = 1100;
constexpr float kCapEdge = 8, kCapTilt = 25;  // the edge lies high at the forehead, low at the nape
constexpr float kBand = 17, kPuff = 9;        // how much wider than the band the crown is
const glm::vec3 kTie(180, 50, -10), kBag(222, 28, -8);

float AboveEdge(const glm::vec3& q) {
  return Tilt(q, kCapTilt).y - kCapEdge;
}

// How far the band stands off the skull: more where no hat would press the hair.
float Room(const glm::vec3& q) {
  return glm::mix(27.0f, 19.0f, std::max(Ramp(20, 110, q.z), Ramp(20, 100, q.y)));
}

// Folds that run up from the band, 1 in the middle of one.
float Fold(const glm::vec3& q) {
  const float turn = std::atan2(q.x, q.z), end = kBand + 60 + 16 * std::sin(turn * 9);
  return std::pow(0.5f + 0.5f * std::sin(30 * turn), 3.0f) * Ramp(end, kBand + 6, AboveEdge(q));
}

float Bag(const glm::vec3& q) {
  return Join(Egg(Left(q), kBag, {46, 56, 48}), Cone(Left(q), kTie, kBag + glm::vec3(0, 16, 0), 24, 40), 12);
}

float Ribbon(const glm::vec3& q) {
  const glm::vec3 way = Left(q) - kTie;
  return std::hypot(std::hypot(way.y, way.z) - 30, way.x) - 9;
}

// Hearts and plasters lie by turns in rows round the crown.
struct Print {
  glm::vec2 at;      // the way from its middle
  glm::vec3 middle;  // its direction
  bool isHeart;
};

Print NearestPrint(const glm::vec3& q) {
  constexpr float kFirst = glm::radians(16.0f), kRow = glm::radians(29.0f), kEvery = 100, kRadius = 190;
  const float rise = std::asin(glm::normalize(q).y), row = std::round((rise - kFirst) / kRow),
              height = kFirst + row * kRow, round = kRadius * std::cos(height);
  const float pairs = std::max(std::round(glm::pi<float>() * round / kEvery), 1.0f),
              step = glm::pi<float>() / pairs, shift = 0.5f * std::fmod(std::abs(row), 2.0f);
  const float turn = std::atan2(q.x, q.z), place = std::round(turn / step + shift),
              middle = (place - shift) * step;
  return {{(turn - middle) * round, (rise - height) * kRadius},
          {std::sin(middle) * std::cos(height), std::sin(height), std::cos(middle) * std::cos(height)},
          std::fmod(std::abs(place), 2.0f) < 0.5f};
}

}  // namespace

float PatientCap::operator()(const glm::vec3& p) const {
  const glm::vec3 q = p - body_.skullCentre;
  const float rise = AboveEdge(q), close = Egg(q, {0, 0, 0}, body_.skullRadii) - Room(q);
  const float crown = close - kPuff * Ramp(kBand - 4, kBand + 44, rise) + 4 * Fold(q);
  // Its inner side reaches the hair, or one would look in between.
  const float band = Meet(std::abs(close + 8) - 11, std::abs(rise - kBand / 2) - kBand / 2, 8);
  const float cap = Join(Meet(crown, 6 - rise, 6), band, 3);
  return std::min(Join(cap, Bag(q), 12), Ribbon(q));
}

Colour PatientCap::Paint(const Atlas::Spot& spot, const Colourway& colours) const {
  const glm::vec3 q = spot.point - body_.skullCentre;
  Colour colour = Hex(colours.main);
  if (Bag(q) > 1.5f) {
    colour = PaintCrown(q, spot.soft, colours);
  } else if (q.z > 0) {
    const glm::vec2 at = glm::vec2(Left(q) - kBag) - glm::vec2(8, -8);
    Lay(colour, Hex(colours.print), MotifShape(Motif::Heart, at, 21), spot.soft);
  }
  Lay(colour, Hex(colours.print), Ribbon(q) - 1.5f, spot.soft);
  return colour;
}

Colour PatientCap::PaintCrown(const glm::vec3& q, float soft, const Colourway& colours) const {
  Colour colour = Hex(colours.main);
  const Print print = NearestPrint(q);
  // The band would cut those that lie near it.
  if (AboveEdge(print.middle * (body_.skullRadii + 25.0f)) > kBand + 24) {
    const glm::vec2 plaster = glm::vec2(print.at.x + print.at.y, print.at.y - print.at.x) / std::sqrt(2.0f);
    if (print.isHeart) {
      Lay(colour, Hex(colours.print), MotifShape(Motif::Heart, print.at, 25), soft);
    } else {
      Lay(colour, Hex(kCream), flat::Box(plaster, {28, 11}, 10), soft);
      Lay(colour, Hex(0xF6C9A8), flat::Box(plaster, {9, 11}, 1), soft);
    }
  }
  colour *= 1 - 0.13f * Fold(q);
  Lay(colour, Hex(colours.trim), AboveEdge(q) - kBand - 2, soft);
  return colour;
}

Shape PatientCap::Sew() const {
  const Field field = [this](const glm::vec3& p) { return (*this)(p); };
  const glm::vec3 reach = body_.skullRadii + glm::vec3(130, 60, 60);
  Shape shape = Skin(field, {body_.skullCentre - reach, body_.skullCentre + reach}, 7);
  shape.Remove([&](const glm::vec3& p) { return body_.Skull(p) < 4; });
  Simplify(shape, kCapTriangles, 2.2f);
  return shape;
}

}  // namespace art
