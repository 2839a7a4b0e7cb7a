#include <fmt/format.h>

#include "content/art/dolls/Cloth.h"
#include "content/art/dolls/Prop.h"
#include "content/art/dolls/Rooms.h"
#include "content/art/dolls/Thumbnail.h"

namespace art {
namespace {

constexpr std::uint32_t kLeaf = 0x57BE83, kDeepLeaf = 0x3C9C68, kPale = 0xFFF8EA, kBeech = 0xE9B27C,
                        kBear = 0xC98A55, kBearPale = 0xF6DDB8;

// The patient sits in a bear's lap: its head rests behind the patient's, its arms are the chair's. The seat
// lies 375 above the chair's place and 168 before it, so that girls fit as it is, and boys at 1.33 times the
// size.
class Chair {
 public:
  float operator()(const glm::vec3& p) const {
    const float seat = Block(p, {0, kSeat - 44, 170}, {172, 44, 160}, 40),
                back = Block(p, {0, kSeat + 210, -8}, {158, 300, 46}, 44);
    const float ear = Egg(Left(p), {182, kSeat + 735, -12}, {72, 72, 42});
    const float head = Join(Egg(p, {0, kSeat + 560, -12}, {236, 206, 52}), ear, 22);
    const float arm = Cone(Left(p), {206, kSeat + 70, 10}, {214, kSeat + 84, 236}, 38, 42),
                paw = Egg(Left(p), {214, kSeat + 88, 262}, {56, 56, 46});
    const float side = Block(Left(p), {205, kSeat + 10, 112}, {33, 82, 128}, 26);
    const float post = Cone(p, {0, kSeat - 80, 150}, {0, kFloor + 40, 150}, 58, 66),
                foot = Egg(p, {0, kFloor + 14, 150}, {230, 44, 210});
    const float body = Join(Join(seat, back, 30), head, 40);
    return std::min(
        {Join(body, Join(Join(arm, side, 20), paw, 16), 24), Meet(Join(post, foot, 40), kFloor - p.y, 6)});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (p.y < kSeat - 84) return Hex(0xCFE9DA);
    Colour colour = Hex(kLeaf);
    const glm::vec2 front(p.x, p.y);
    if (p.z > 10 && p.z < 70 && p.y > kSeat) {
      Lay(colour, Hex(kPale), flat::Oval(front - glm::vec2(0, kSeat + 556), {190, 160}), spot.soft);
      Lay(colour, Hex(kPale), std::max(std::abs(p.x) - 118, p.y - kSeat - 440), spot.soft);
      Lay(colour, Hex(0xFFC3C9), flat::Oval({std::abs(p.x) - 184, p.y - kSeat - 738}, {42, 42}), spot.soft);
    }
    if (p.z > 40 && p.y < kSeat + 20)
      Lay(colour, Hex(kPale), std::max(std::abs(p.x) - 138, kSeat - 62 - p.y), spot.soft);
    if (p.z > 270 && std::abs(p.x) > 150) {  // pads
      const glm::vec2 paw(std::abs(p.x) - 214, p.y - kSeat - 88);
      Lay(colour, Hex(kPale), flat::Oval(paw - glm::vec2(0, -10), {24, 18}), spot.soft);
      for (const float x : {-24.0f, 0.0f, 24.0f})
        Lay(colour, Hex(kPale), glm::length(paw - glm::vec2(x, x == 0 ? 26 : 18)) - 8.5f, spot.soft);
    }
    return colour;
  }

  static constexpr float kSeat = 375, kFloor = -240;
};

// What lies on the patient's lap: over both thighs, and down before the knees.
class LapTowel {
 public:
  explicit LapTowel(Doll doll) : size_(doll == Doll::Girl ? 1 : 1.13f) {}
  float operator()(const glm::vec3& place) const {
    const glm::vec3 p = place / size_, leg = Left(p);
    const float thigh = Cone(leg, {72, 328, -60}, {74, 322, 142}, 74, 66),
                shin = Cone(leg, {76, 318, 146}, {88, 190, 156}, 64, 74);
    // It sags between them.
    const float lap = Cone(p, {0, 330, -50}, {0, 306, 126}, 72, 58),
                front = Cone(p, {0, 300, 130}, {0, 190, 146}, 56, 66);
    const float fold = 4 * std::sin(p.x * 0.09f + 0.6f) * (1 - Ramp(250, 330, p.y));
    const float cloth = Join(Join(thigh, shin, 24), Join(lap, front, 20), 30) + fold;
    return size_ * 0.9f * Meet(cloth, -AboveHem(p), 10);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const float height = AboveHem(spot.point / size_);
    Colour colour = Hex(0xFFDC86);
    Lay(colour, Hex(kWhite), std::min(std::abs(height - 24) - 8, std::abs(height - 44) - 3.5f), spot.soft);
    return colour;
  }

 private:
  static float AboveHem(const glm::vec3& p) { return p.y - 252 - 6 * std::sin(p.x * 0.045f + 0.6f); }

  float size_;
};

// Another patient, who is well again: with a bandage round the head and one on the foot.
class Teddy {
 public:
  float operator()(const glm::vec3& p) const {
    const glm::vec3 q = Left(p);
    const float belly = Egg(p, {0, 128, 0}, {98, 118, 86}),
                head = Join(Egg(p, {0, 306, 8}, {112, 100, 94}), Ball(q, {88, 386, 0}, 38), 12);
    const float arm = Cone(q, {82, 196, 16}, {132, 120, 70}, 33, 35),
                leg = Cone(q, {54, 52, 30}, {92, 50, 142}, 45, 42),
                foot = Egg(q, {96, 62, 172}, {47, 54, 26});
    const float all = Join(Join(belly, head, 18), Join(arm, Join(leg, foot, 12), 8), 14);
    return Join(all, Egg(p, {0, 280, 92}, {46, 36, 30}), 8) - (IsBandage(p) ? 4.0f : 0.0f);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    const glm::vec2 side(std::abs(p.x), p.y);
    Colour colour = Hex(kBear);
    if (IsBandage(p)) {
      colour = Hex(kWhite) * (0.95f + 0.05f * std::sin((p.y - 0.3f * p.x) * 0.55f));
      const glm::vec2 cross = glm::abs(glm::vec2(p.x + 50, p.y - 354));
      const float plus = std::max(std::min(cross.x, cross.y) - 5, std::max(cross.x, cross.y) - 15);
      if (p.z > 0) Lay(colour, Hex(kRed), plus, spot.soft);
      return colour;
    }
    if (p.z > 150) Lay(colour, Hex(kBearPale), flat::Oval(side - glm::vec2(96, 60), {30, 36}), spot.soft);
    if (p.z < 30) return colour;
    if (p.y < 230 && p.z < 110)
      Lay(colour, Hex(kBearPale), flat::Oval({p.x, p.y - 130}, {62, 76}), spot.soft);
    Lay(colour, Hex(kBearPale), flat::Oval({p.x, p.y - 280}, {47, 37}), spot.soft);
    Lay(colour, Hex(kBearPale), flat::Oval(side - glm::vec2(90, 388), {20, 20}), spot.soft);
    const glm::vec2 eye = side - glm::vec2(46, 318);
    Lay(colour, Hex(kInk), flat::Oval(eye, {12, 14}), spot.soft);
    Lay(colour, Hex(kWhite), flat::Oval(glm::vec2(p.x < 0 ? -eye.x : eye.x, eye.y) - glm::vec2(4, 5), {4, 4}),
        spot.soft);
    Lay(colour, Hex(kInk), flat::Oval({p.x, p.y - 296}, {15, 10}), spot.soft);
    Lay(colour, Hex(kInk), std::max(std::abs(glm::length(glm::vec2(p.x, p.y - 280)) - 17) - 2.4f, p.y - 272),
        spot.soft);
    Lay(colour, Hex(0xF29A84), flat::Oval(side - glm::vec2(76, 284), {15, 11}), spot.soft);
    return colour;
  }

 private:
  static bool IsBandage(const glm::vec3& p) {
    const bool isHead = p.y > 300 && std::abs(p.y - 360 - 0.22f * p.x) < 24 && std::abs(p.x) < 104;
    const bool isFoot = p.x > 40 && p.y < 96 && p.z > 100 && p.z < 142;
    return isHead || isFoot;
  }
};

// With a smile, since it is cold.
class IceBag {
 public:
  float operator()(const glm::vec3& p) const { return std::min(Bag(p), Cap(p)); }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Cap(p) < Bag(p)) return Hex(0x23B5C0);
    Colour colour = Hex(0xA9DCFA);
    if (p.z < 0) return colour;
    const glm::vec2 face(std::abs(p.x), p.y + 8);
    Lay(colour, Hex(kInk), flat::Oval(face - glm::vec2(24, 8), {6, 8}), spot.soft);
    Lay(colour, Hex(kInk), std::max(std::abs(glm::length(face) - 14) - 2.6f, face.y + 3), spot.soft);
    Lay(colour, Hex(0xFFB3C1), flat::Oval(face - glm::vec2(40, -8), {9, 6}), spot.soft);
    return colour;
  }

 private:
  static float Bag(const glm::vec3& p) {
    return Join(Egg(p, {0, -12, 0}, {92, 64, 44}), Cone(p, {0, 40, 0}, {0, 66, 0}, 30, 26), 26);
  }
  static float Cap(const glm::vec3& p) { return Tin(p, {0, 78, 0}, 36, 15, 9); }
};

class Cup {
 public:
  float operator()(const glm::vec3& p) const {
    const float glass = Meet(Cone(p, {0, -50, 0}, {0, 50, 0}, 36, 46), std::abs(p.y) - 58, 8);
    return Meet(glass, -Cone(p, {0, 30, 0}, {0, 90, 0}, 33, 40), 4);
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    Colour colour = Hex(0xEAF7FD);
    const bool isInside = glm::length(glm::vec2(p.x, p.z)) < 36 && p.y > -20;
    if (isInside) return Hex(0x7CCBF2);
    Lay(colour, Hex(0x7CCBF2), std::max(p.y - 16 - 3 * std::sin(p.x * 0.12f), -44 - p.y), spot.soft);
    return colour;
  }
};

class Capsule {
 public:
  float operator()(const glm::vec3& p) const { return Cone(p, {-20, 0, 0}, {20, 0, 0}, 17, 17); }
  Colour Paint(const Atlas::Spot& spot) const {
    Colour colour = Hex(kPale);
    Lay(colour, Hex(kRed), spot.point.x, spot.soft);
    return colour;
  }
};

// One door wide; they stand side by side along the wall.
class Cupboard {
 public:
  float operator()(const glm::vec3& p) const {
    const float body = Block(p, {0, 240, 0}, {kHalf, 236, 170}, 8),
                top = Block(p, {0, 494, 8}, {kHalf + 2, 22, 196}, 14);
    const float door = Block(p, {0, 236, 150}, {kHalf - 16, 206, 40}, 24);
    return std::min({Join(body, door, 3), top, Ball(p, {0, 392, 204}, 21)});
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (p.y > 466)
      return Hex(kBeech) * (0.97f + 0.03f * std::sin(p.z * 0.12f + 1.5f * std::sin(p.x * 0.012f)));
    if (Ball(p, {0, 392, 204}, 23) < 2) return Hex(kLeaf);
    Colour colour = Hex(0xE3F3E6);
    if (p.z > 150) Lay(colour, Hex(kWhite), flat::Heart({p.x, p.y - 265}, 103), spot.soft);
    return colour;
  }

  static constexpr float kHalf = 250;
};

// Sweets for the brave.
class Lollipops {
 public:
  float operator()(const glm::vec3& p) const {
    const float cup = Meet(Cone(p, {0, 20, 0}, {0, 120, 0}, 56, 66), std::abs(p.y - 66) - 62, 10);
    float all = Meet(cup, -Egg(p, {0, 140, 0}, {54, 60, 54}), 6);
    for (const Sweet& sweet : kSweets) {
      const glm::vec3 tip(sweet.x, sweet.y, sweet.z);
      all = std::min({all, Cone(p, {sweet.x * 0.2f, 60, 0}, tip, 6, 6), Disc(p, sweet)});
    }
    return all;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    for (const Sweet& sweet : kSweets) {
      if (Disc(p, sweet) > 2) continue;
      const glm::vec2 q(p.x - sweet.x, p.y - sweet.y);
      const float swirl = std::sin(std::atan2(q.y, q.x) * 2 + glm::length(q) * 0.16f);
      return glm::mix(Hex(sweet.colour), Hex(kWhite), 0.85f * Ramp(0.25f, 0.55f, swirl));
    }
    if (p.y > 128) return Hex(kWhite);
    Colour colour = Hex(0xFF9DB5);
    Lay(colour, Hex(kWhite), std::abs(p.y - 96) - 6, spot.soft);
    return colour;
  }

 private:
  struct Sweet {
    float x, y, z;
    std::uint32_t colour;
  };
  static constexpr Sweet kSweets[] = {
      {-62, 214, 8, 0xF2545B}, {4, 262, -8, 0xFFB52E}, {70, 222, 4, 0x2F9CEB}, {-18, 196, 44, 0x9B61E0}};
  static float Disc(const glm::vec3& p, const Sweet& sweet) {
    return Egg(p, {sweet.x, sweet.y, sweet.z}, {40, 40, 17});
  }
};

class ClinicPlant {
 public:
  float operator()(const glm::vec3& p) const { return std::min(Pot(p), Leaves(p)); }
  Colour Paint(const Atlas::Spot& spot) const {
    const glm::vec3& p = spot.point;
    if (Pot(p) < Leaves(p)) {
      Colour colour = Hex(kSun);
      Lay(colour, Hex(kWhite), std::abs(p.y - 66) - 11, spot.soft);
      return p.y > 118 && glm::length(glm::vec2(p.x, p.z)) < 60 ? Hex(kBrown) : colour;
    }
    return glm::mix(Hex(kDeepLeaf), Hex(0x7AD596), Ramp(120, 430, p.y));
  }

 private:
  static float Pot(const glm::vec3& p) {
    return Meet(Cone(p, {0, 0, 0}, {0, 130, 0}, 62, 82), std::abs(p.y - 64) - 62, 8);
  }
  static float Leaves(const glm::vec3& p) {
    float all = 1e9f;
    for (int i = 0; i < 9; ++i) {
      const float share = static_cast<float>(i) / 8 - 0.5f, away = static_cast<float>(i % 3) * 22 - 20;
      const glm::vec3 q = Tilt(Roll(p - glm::vec3(0, 110, 0), -118 * share), away);
      const float long_ = 165 - 60 * std::abs(share) - (i % 2 == 0 ? 0.0f : 34.0f);
      all = std::min(all, Egg(q, {0, long_, 0}, {40, long_, 11}));
    }
    return all;
  }
};

// Hangs from the ceiling and turns: its place is where its string ends above.
class Mobile {
 public:
  float operator()(const glm::vec3& p) const {
    float all =
        std::min(Ring(p - glm::vec3(0, -150, 0), {178, 178}, 9), Cone(p, {0, 0, 0}, {0, -110, 0}, 5, 5));
    for (int i = 0; i < 4; ++i) {
      const glm::vec3 q = Turned(p, i);
      all = std::min({all, Cone(q, {0, -108, 0}, {0, -150, 178}, 5, 5),
                      Cone(q, {0, -150, 178}, {0, -270, 178}, 4.5f, 4.5f),
                      Hung(q - glm::vec3(0, -320, 178), i)});
    }
    return all;
  }
  Colour Paint(const Atlas::Spot& spot) const {
    constexpr std::uint32_t kColours[] = {0xFFFFFF, kSun, 0x8ED2F8, 0xFF8FA8};
    for (int i = 0; i < 4; ++i)
      if (Hung(Turned(spot.point, i) - glm::vec3(0, -320, 178), i) < 2) return Hex(kColours[i]);
    return Hex(kWhite);
  }

 private:
  static glm::vec3 Turned(const glm::vec3& p, int quarters) {
    glm::vec3 q = p;
    for (int i = 0; i < quarters; ++i) q = {-q.z, q.y, q.x};
    return q;
  }
  // Cloud, star, drop, heart, each as thick as a biscuit.
  static float Hung(const glm::vec3& p, int kind) {
    const glm::vec2 q(std::abs(p.x), p.y);
    float outline = 0;
    if (kind == 0) {
      outline = std::min({glm::length(glm::vec2(p.x, p.y - 14)) - 42, glm::length(q - glm::vec2(48, -8)) - 30,
                          std::max(q.x - 48, std::abs(p.y + 16) - 22)});
    } else if (kind == 1) {
      outline = flat::Star({p.x, p.y}, 66);
    } else if (kind == 2) {
      outline = Join(glm::length(glm::vec2(p.x, p.y + 12)) - 40,
                     std::max(q.x * 0.86f + (p.y - 66) * 0.5f, -p.y), 10);
    } else {
      outline = flat::Heart({p.x, p.y + 1}, 98);
    }
    return Meet(outline, std::abs(p.z) - 15, 14);
  }
};

// What comes to the patient's face, with its ways there.
template <class Prop>
void AddCare(std::vector<std::function<void()>>& work, const Package& package, const std::string& name,
             const Prop& prop, const Box& box, std::size_t triangles) {
  work.push_back([=, &package] {
    const std::string path = "Clinic/" + name;
    Make(package, prop, {path, box, 4, triangles});
    SaveTemplate(package, path, Child("Held", path, ""),
                 fmt::format(R"( "components": [ {{ "ClipPlayer": {{ "clips": ["Clinic/care_way/{0}", )"
                             R"("Clinic/boy_care_way/boy_{0}"] }} }} ],)",
                             name));
  });
}

}  // namespace

std::vector<std::function<void()>> MakeClinic(const Package& package) {
  constexpr float kWide = Cupboard::kHalf + 12;
  std::vector<std::function<void()>> work = {
      Thing(package, "Clinic/chair", Chair(), {{-330, Chair::kFloor - 20, -90}, {330, 1200, 380}}, 11, 3600,
            512),
      Thing(package, "Clinic/cupboard", Cupboard(), {{-kWide, -10, -200}, {kWide, 530, 240}}, 10, 1500, 512,
            7),
      Thing(package, "Clinic/lollipops", Lollipops(), {{-120, -10, -80}, {130, 320, 90}}, 5, 2600),
      Thing(package, "Clinic/plant", ClinicPlant(), {{-330, -10, -180}, {330, 500, 180}}, 7, 1200),
      Thing(package, "Clinic/mobile", Mobile(), {{-270, -410, -270}, {270, 20, 270}}, 6, 1800),
      [&package] {
        const std::string path = "Clinic/teddy";
        const Made teddy = Make(package, Teddy(), {path, {{-190, -10, -110}, {190, 440, 220}}, 7, 1600, 512});
        SaveTemplate(package, path, Child("Thing", path, ""));
        package.Save("Clinic/teddy-picture",
                     DrawThumbnail({teddy.part}, teddy.texture, {.turn = 8, .rise = 4}));
      }};
  AddCare(work, package, "ice_bag", IceBag(), {{-110, -90, -60}, {110, 110, 60}}, 1600);
  AddCare(work, package, "cup", Cup(), {{-60, -70, -60}, {60, 70, 60}}, 900);
  AddCare(work, package, "pill", Capsule(), {{-50, -30, -30}, {50, 30, 30}}, 400);
  for (const Doll doll : {Doll::Girl, Doll::Boy}) {
    work.push_back([&package, doll] {
      const std::string name = doll == Doll::Girl ? "lap" : "boy_lap", path = "Clinic/" + name;
      Make(package, LapTowel(doll), {path, {{-210, 210, -130}, {210, 470, 270}}, 7, 1100});
      SaveTemplate(
          package, path, Child("Held", path, ""),
          fmt::format(R"( "components": [ {{ "Animator": {{ "controller": "Animator/{}" }} }} ],)", name));
    });
  }
  return work;
}

}  // namespace art
