#include "content/art/dolls/Props.h"

#include <fmt/format.h>

#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Prop.h"
#include "content/art/dolls/Thumbnail.h"

namespace art {
namespace {

// A loudspeaker is some boxes on top of each other, each with a cone in front.
struct Box3 {
  float width, height, cone;  // the cone's radius
};

struct SpeakerStyle {
  std::vector<Box3> boxes;
  bool ears;  // an animal's
  std::uint32_t box, cone, middle, edge;
};

const SpeakerStyle kSpeakers[] = {
    {{{620, 760, 235}, {620, 460, 140}}, false, 0x6B5FC0, kInk, 0x9D92E8, kSun},
    {{{820, 640, 250}}, true, 0xF0609E, 0xA83269, kPink, kWhite},
    {{{660, 520, 190}, {560, 440, 155}, {460, 360, 120}}, false, 0x20B9C2, 0x0F6F78, kMint, kWhite},
    {{{760, 420, 150}, {760, 420, 150}, {760, 420, 150}}, true, kSun, 0xB4641C, kCream, kCoral},
};

constexpr float kDeep = 230;  // half of it

class Speaker {
 public:
  explicit Speaker(const SpeakerStyle& style) : style_(style) {
    for (const Box3& box : style.boxes) top_ += box.height;
  }

  float operator()(const glm::vec3& p) const {
    float all = 1e9f, low = 0;
    for (const Box3& box : style_.boxes) {
      const glm::vec3 middle(0, low + box.height / 2, 0);
      float body = Block(p, middle, {box.width / 2, box.height / 2, kDeep}, 46);
      // The cone lies deep in its box, with a ball in the middle.
      const glm::vec3 front(0, middle.y, kDeep + 60);
      body = Meet(body, -Egg(p, front, {box.cone, box.cone, 130}), 14);
      body = Join(body, Ball(p, {0, middle.y, kDeep - 60}, box.cone * 0.34f), 8);
      all = Join(all, body, 6), low += box.height;
    }
    if (style_.ears) {
      const glm::vec3 ear(0.36f * style_.boxes.back().width, top_ + 40, 0);
      all = Join(all, Egg(Left(p), ear, {110, 120, 60}), 16);
    }
    return all;
  }

  Colour Paint(const Atlas::Spot& spot) const {
    Colour colour = Hex(style_.box);
    float low = 0;
    for (const Box3& box : style_.boxes) {
      const glm::vec2 at(spot.point.x, spot.point.y - low - box.height / 2);
      const float far = glm::length(at);
      if (spot.point.z > 0 && std::abs(at.y) < box.height / 2) {
        Lay(colour, Hex(style_.edge), far - box.cone - 16, spot.soft);
        Lay(colour, Hex(style_.cone), far - box.cone + 10, spot.soft);
        Lay(colour, Hex(style_.middle), far - box.cone * 0.36f, spot.soft);
      }
      low += box.height;
    }
    if (style_.ears && spot.point.y > top_ + 6 && spot.point.z > 20) {
      const glm::vec2 ear(std::abs(spot.point.x) - 0.36f * style_.boxes.back().width,
                          spot.point.y - top_ - 50);
      Lay(colour, Hex(style_.middle), flat::Oval(ear, {66, 70}), spot.soft);
    }
    return colour;
  }

  float Top() const { return top_ + (style_.ears ? 180.0f : 20.0f); }

 private:
  const SpeakerStyle& style_;
  float top_ = 0;
};

class Microphone {
 public:
  float operator()(const glm::vec3& p) const {
    return Join(Ball(p, {0, 96, 0}, 37), Cone(p, {0, -62, 0}, {0, 70, 0}, 15, 23), 5);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (p.y > 70) {  // a grid
      const float lines = std::sin(p.y * 0.6f) * std::sin(std::atan2(p.x, p.z) * 12);
      return Hex(0xC9D3E6) * (0.86f + 0.14f * Ramp(-0.2f, 0.2f, lines));
    }
    return Hex(p.y > 58 ? kSun : kBerry);
  }
};

// A frying pan with its egg: what lands on a loser's head is a joke that hurts nobody.
class FriedEgg {
 public:
  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Lean(p);
    return std::min(Pan(q), std::min(White(q), Yolk(q)));
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3 q = Lean(spot.point);
    const float along = glm::dot(q, {0.5f, 0, -0.866f});
    if (along > kPan + 34) return Hex(kRed);
    Colour colour = Hex(std::hypot(q.x, q.z) > kPan - 14 ? 0x5B6690 : 0x363E60);
    if (q.y < -12) return colour;  // from below nobody sees the egg
    Lay(colour, Hex(0xFFFDF6), Outline(q), spot.soft);
    Lay(colour, Hex(0xFFB81C), glm::length(glm::vec2(q.x - 8, q.z - 4)) - 52, spot.soft);
    Lay(colour, Hex(kWhite), flat::Oval({q.x + 12, q.z + 20}, {15, 8}), spot.soft);
    return colour;
  }

 private:
  // The pan's own space: it leans back on the head, so that one looks into it from the front. y is up out of
  // it, and z towards its lower edge.
  static glm::vec3 Lean(const glm::vec3& p) { return Tilt(p - glm::vec3(0, 172, 46), -52); }

  static float Pan(const glm::vec3& q) {
    const float across = std::hypot(q.x, q.z);
    const float disc = Meet(across - kPan - 0.3f * q.y, std::abs(q.y) - 26, 10);
    const float hollow = Meet(across - kPan + 18 - 0.3f * q.y, -6 - q.y, 8);
    // Others stand close by, so its handle points up.
    const glm::vec3 way(0.5f, 0, -0.866f);
    const float handle = Cone(q, way * kPan, way * (kPan + 190.0f), 17, 25);
    return Join(Meet(disc, -hollow, 5), handle, 12);
  }
  static float Outline(const glm::vec3& q) {
    const float turn = std::atan2(q.x, q.z);
    return 0.8f * (std::hypot(q.x, q.z) - 118 - 13 * std::sin(3 * turn + 0.6f) - 8 * std::sin(5 * turn));
  }
  static float White(const glm::vec3& q) { return Meet(Outline(q), std::abs(q.y) - 10, 16); }
  static float Yolk(const glm::vec3& q) { return Egg(q, {8, 8, 4}, {54, 36, 54}); }

  static constexpr float kPan = 176;
};

// A nest with its bird.
class Nest {
 public:
  float operator()(const glm::vec3& p) const {
    const float bowl = Egg(p, {0, 40, 0}, {178, 120, 168}), hollow = Egg(p, {0, 120, 0}, {146, 96, 136});
    return std::min({Meet(Meet(bowl, p.y - 80, 10), -hollow, 8), Eggs(p), Bird(p), Beak(p)});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Beak(p) < 3) return Hex(kOrange);
    if (Bird(p) < 3) {
      const glm::vec2 eye(std::abs(p.x) - 27, p.y - 172);
      return Hex(p.z > 30 && glm::length(eye) < 11 ? kInk : kSun);
    }
    if (Eggs(p) < 3) return Hex(p.x < 0 ? kMint : kCream);
    return Hex(0xB98550) * (0.84f + 0.16f * std::sin(p.y * 0.35f + std::atan2(p.x, p.z) * 9));
  }

 private:
  static float Eggs(const glm::vec3& p) {
    return std::min(Egg(p, {-96, 88, 34}, {44, 54, 44}), Egg(p, {96, 88, 34}, {44, 54, 44}));
  }
  static float Bird(const glm::vec3& p) {
    return Join(Egg(p, {0, 90, 0}, {76, 64, 76}), Ball(p, {0, 158, 16}, 62), 16);
  }
  static float Beak(const glm::vec3& p) { return Cone(p, {0, 150, 74}, {0, 146, 104}, 17, 5); }
};

// An ice cream that fell upside down, and runs.
class IceCream {
 public:
  float operator()(const glm::vec3& p) const { return std::min(Scoop(p), Wafer(Lean(p))); }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3 q = Lean(spot.point);
    if (Wafer(q) < 3) {
      Colour colour = Hex(0xEDB15C);
      const float turn = std::atan2(q.x, q.z) * 45, lines = 0.36f * q.y;
      const float line = std::min(Wave(turn + lines * 1.6f), Wave(turn - lines * 1.6f));
      Lay(colour, Hex(0xC07F35), line - 4, spot.soft);
      return colour;
    }
    Colour colour = Hex(0xFF9CC4);
    for (int i = 0; i < kSprinkles; ++i)
      Lay(colour, Hex(kSprinkleColours[i % 4]), Sprinkle(spot.point, i), spot.soft);
    return colour;
  }

 private:
  static glm::vec3 Lean(const glm::vec3& p) { return Roll(p - glm::vec3(0, 130, 0), 9); }

  static float Wafer(const glm::vec3& q) {
    return std::min(Cone(q, {0, 10, 0}, {0, 300, 0}, 104, 12), Ring(q, glm::vec2(110), 15));
  }
  static float Scoop(const glm::vec3& p) {
    const float turn = std::atan2(p.x, p.z);
    const float edge = -22 - 26 * std::sin(4 * turn + 1.1f) - 16 * std::sin(7 * turn);
    return Meet(Egg(p, {0, 20, 0}, {186, 138, 178}), 0.6f * (edge - p.y), 26);
  }
  // Way to the middle of the nearest of parallel lines.
  static float Wave(float x) { return std::abs(x - 36 * std::round(x / 36)); }

  static constexpr int kSprinkles = 46;
  static constexpr std::uint32_t kSprinkleColours[] = {kSun, kWhite, kTeal, kViolet};
  // They lie on the scoop like seeds of a sunflower, each in a direction of its own.
  static float Sprinkle(const glm::vec3& p, int number) {
    const float turn = 2.4f * static_cast<float>(number);
    const float height = 1 - 1.25f * (static_cast<float>(number) + 0.5f) / kSprinkles;
    const float across = std::sqrt(1 - height * height);
    const glm::vec3 place(186 * across * std::sin(turn), 20 + 138 * height, 178 * across * std::cos(turn));
    const glm::vec3 way(std::cos(turn), 0, -std::sin(turn));
    const glm::vec3 half = 13.0f * (way * std::cos(turn * 3) + glm::vec3(0, std::sin(turn * 3), 0));
    return Cone(p, place - half, place + half, 6, 6);
  }
};

// Its water leaves to the front. Players see it from behind, with the handle towards them.
class ShowerHead {
 public:
  float operator()(const glm::vec3& p) const {
    const float disc = Meet(Egg(p, {0, 0, -6}, {43, 43, 24}), p.z - 8, 5);
    return Join(disc, Cone(p, {0, -14, -18}, {16, -108, -40}, 10, 12), 12);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (p.y < -52) return Hex(kSun);
    if (p.z < 4) {
      Colour colour = Hex(kTeal);
      Lay(colour, Hex(kWhite), std::abs(glm::length(glm::vec2(p)) - 26) - 3.5f, spot.soft);
      return colour;
    }
    const float holes = std::max(std::sin(p.x * 0.55f) * std::sin(p.y * 0.55f), 0.0f);
    return glm::mix(Hex(kWhite), Hex(kNavy), Ramp(0.45f, 0.7f, holes));
  }
};

// Lies on the floor below a loudspeaker.
std::string Shadow(float x) {
  return fmt::format(
      ",\n    {{ \"name\": \"Shadow\", \"transform\": {{ \"position\": [{:g}, 0.012, -4.1], \"scale\": "
      "[1.3, 1, 0.95] }},\n      \"components\": [ {{ \"ModelRenderer\": {{ \"mesh\": \"stage/shadow\", "
      "\"materials\": [\"role/role_shadow\"] }} }} ] }}",
      x);
}

// The beat shakes it.
constexpr std::string_view kBeat =
    R"(,
      { "MivoTweenScale": { "scaleRange": { "from": [1.44, 1.42, 1.44], "to": [1.48, 1.53, 1.48] },
        "tweenTime": 0.25, "tweenEaseType": "QuadOut", "ignoreTimeScale": false } })";

void MakeSpeaker(const Package& package, int number) {
  const Speaker speaker(kSpeakers[number - 1]);
  const std::string path = fmt::format("Contest_Scene/speaker_{:03}", number);
  const Made made =
      Make(package, speaker, {path, {{-450, -10, -260}, {450, speaker.Top() + 10, 300}}, 17, 700});
  // Behind the dancers, who have the middle for themselves, and behind the crew that watches: it stands
  // before the right one.
  SaveTemplate(
      package, path,
      Child("Left", path,
            R"("position": [2.05, 0, -4.3], "angles": [0, -18, 0], "scale": [1.45, 1.45, 1.45])", kBeat) +
          ",\n" +
          Child("Right", path,
                R"("position": [-2.05, 0, -4.3], "angles": [0, 18, 0], "scale": [1.45, 1.45, 1.45])", kBeat) +
          Shadow(2.05f) + Shadow(-2.05f) + ",\n    { \"name\": \"Effect\", \"extends\": \"effects/fade\" }",
      R"( "components": [ { "ShowModelFadeView": { "effectObj": "Effect", "initParticlePos": [2.05, 0.8, -3.7], "targetParticlePos": [-2.05, 0.8, -3.7] } } ],)");
  package.Save(fmt::format("sprite/stage/setting_audio_{:02}", number),
               DrawThumbnail({made.part}, made.texture, {.turn = 24, .rise = 8}));
}

// Its states are named after the referee's, whose hand it follows.
void MakeMicrophone(const Package& package) {
  Make(package, Microphone(), {"mic", {{-50, -90, -50}, {50, 145, 50}}, 5, 260});
  package.SaveText("Animator/mic.animator.json", R"({ "start": "show_standby",
  "states": { "show_standby": { "clip": "mic_way/show_standby" }, "show_pose": { "clip": "mic_way/show_pose" } } }
)");
  SaveTemplate(package, "mic", Child("Held", "mic", ""),
               R"( "components": [ { "Animator": { "controller": "Animator/mic" } } ],)");
}

template <class Headgear>
void MakeHeadgear(const Package& package, int number) {
  const std::string path = fmt::format("headgear_{:03}", number);
  Make(package, Headgear(), {path, {{-215, -90, -220}, {285, 520, 260}}, 8, 1200});
  // The game puts it a whole unit beside the bone of the head, lying on its side; this brings it back onto
  // the head.
  SaveTemplate(package, path, Child("Thing", path, R"("position": [0, 1, 0.24], "angles": [0, 270, 270])"));
}

}  // namespace

std::vector<std::function<void()>> MakeProps(const Package& package) {
  std::vector<std::function<void()>> work = {
      [&] { MakeMicrophone(package); },
      Thing(package, "Spa/nozzle", ShowerHead(), {{-50, -130, -60}, {50, 50, 20}}, 4, 500)};
  for (int i = 1; i <= std::ssize(kSpeakers); ++i) work.push_back([&package, i] { MakeSpeaker(package, i); });
  work.push_back([&package] { MakeHeadgear<FriedEgg>(package, 1); });
  work.push_back([&package] { MakeHeadgear<Nest>(package, 2); });
  work.push_back([&package] { MakeHeadgear<IceCream>(package, 3); });
  return work;
}

}  // namespace art
