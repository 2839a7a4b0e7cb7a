#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <set>
#include <string>
#include <vector>

#include "content/art/common/Files.h"
#include "content/art/common/Glb.h"
#include "content/art/pictures/Album.h"

// Effects made of particles. A row is one shower of one picture; rows of one name belong together. Lengths
// are units of the stage. All rise from where the effect stands.
namespace art {
namespace {

struct Shower {
  std::string_view effect, picture, colour;
  float rate;  // a second
  int burst;   // at once
  float seconds;
  float life, speed, size, spread, gravity;
  glm::vec3 place{0};  // where it starts
  float lean = 0;      // degrees, towards +x
};

constexpr std::string_view kPinkTint = "#F0609E", kSunTint = "#FFC92E", kWhiteTint = "#FFFFFF",
                           kGoldTint = "#FF9D1E";

// clang-format off
const Shower kShowers[] = {
    // Round one dancer.
    {"stars",     "party-star-sun",     kWhiteTint, 9, 8,   1.8f, 1.2f, 1.9f, 0.26f, 60, 1.3f, {0, 0.75f, -0.25f}},
    {"stars",     "party-star-teal",    kWhiteTint, 6, 5,   1.8f, 1.2f, 1.7f, 0.20f, 70, 1.3f, {0, 0.75f, -0.25f}},
    {"hearts",    "party-heart-pink",   kWhiteTint, 4, 2,   2.6f, 1.4f, 0.75f, 0.27f, 16, -0.1f, {-0.34f, 0.6f, -0.1f}, -4},
    {"hearts",    "party-heart-violet", kWhiteTint, 3, 1,   2.6f, 1.4f, 0.75f, 0.21f, 16, -0.1f, {0.32f, 0.6f, -0.1f}, 4},
    {"hearts",    "party-heart-pink",   kWhiteTint, 2, 1,   2.6f, 1.4f, 0.75f, 0.25f, 16, -0.1f, {0.38f, 0.7f, -0.1f}, 4},
    // Behind something that moves.
    {"trail",     "sparkle",            kGoldTint,  40, 0,  3.4f, 0.7f, 0.12f, 0.18f, 180, 0.2f},
    {"trail",     "sparkle",            kWhiteTint, 30, 0,  3.4f, 0.7f, 0.16f, 0.13f, 180, 0.2f},
    {"trail",     "party-star-sun",     kWhiteTint, 12, 0,  3.4f, 0.8f, 0.12f, 0.17f, 180, 0.4f},
    {"step",      "party-star-teal",    kWhiteTint, 0, 5,   0.1f, 0.6f, 1.1f, 0.16f, 70, 1.6f},
    {"step",      "sparkle",            kGoldTint,  0, 9,   0.1f, 0.5f, 0.9f, 0.14f, 80, 1},
    // Over the whole stage. Confetti flies up behind everybody and rains down, but not into the camera.
    {"confetti",  "party-confetti-1", kWhiteTint, 3, 8, 2.4f, 3.4f, 3.1f, 0.62f, 16, 1.7f, {-2.1f, 0.2f, -1.5f}, 8},
    {"confetti",  "party-confetti-2", kWhiteTint, 3, 8, 2.4f, 3.4f, 3.2f, 0.62f, 16, 1.7f, {-1.2f, 0.2f, -1.5f}, -4},
    {"confetti",  "party-confetti-3", kWhiteTint, 3, 8, 2.4f, 3.4f, 2.9f, 0.62f, 16, 1.7f, {-0.4f, 0.2f, -1.5f}, -12},
    {"confetti",  "party-confetti-3", kWhiteTint, 3, 8, 2.4f, 3.4f, 3.1f, 0.62f, 16, 1.7f, {2.1f, 0.2f, -1.5f}, -8},
    {"confetti",  "party-confetti-1", kWhiteTint, 3, 8, 2.4f, 3.4f, 3.2f, 0.62f, 16, 1.7f, {1.2f, 0.2f, -1.5f}, 4},
    {"confetti",  "party-confetti-2", kWhiteTint, 3, 8, 2.4f, 3.4f, 2.9f, 0.62f, 16, 1.7f, {0.4f, 0.2f, -1.5f}, 12},
    // Round those who have won: confetti from above, but not over the faces, and balloons.
    {"victory",   "party-confetti-1", kWhiteTint, 14, 14, 9, 3.8f, 1.5f, 0.55f, 88, 1.1f, {-1.9f, 2.7f, -0.9f}},
    {"victory",   "party-confetti-2", kWhiteTint, 14, 14, 9, 3.8f, 1.5f, 0.55f, 88, 1.1f, {0.1f, 2.8f, -1.3f}},
    {"victory",   "party-confetti-3", kWhiteTint, 14, 14, 9, 3.8f, 1.5f, 0.55f, 88, 1.1f, {2.1f, 2.8f, -0.9f}},
    {"victory",   "party-confetti-3", kWhiteTint, 8, 6, 9, 3.4f, 1, 0.4f, 45, 1.1f, {-1.2f, 2.3f, 0.9f}},
    {"victory",   "party-confetti-1", kWhiteTint, 8, 6, 9, 3.4f, 1, 0.4f, 45, 1.1f, {1.2f, 2.3f, 0.7f}},
    {"victory",   "party-balloon-pink", kWhiteTint, 1.6f, 2, 9, 4.2f, 1.1f, 0.56f, 8, -0.05f, {-0.9f, 0.15f, -1.6f}},
    {"victory",   "party-balloon-blue", kWhiteTint, 1.6f, 2, 9, 4.2f, 1.2f, 0.56f, 8, -0.05f, {-0.5f, 0.15f, -1.8f}},
    {"victory",   "party-balloon-sun",  kWhiteTint, 1.6f, 2, 9, 4.2f, 1.2f, 0.56f, 14, -0.05f, {0.8f, 0.15f, -1.8f}},
    {"victory",   "party-balloon-pink", kWhiteTint, 1.6f, 2, 9, 4.2f, 1.1f, 0.56f, 14, -0.05f, {1.4f, 0.15f, -1.6f}},
    {"bubbles",   "party-bubble", kWhiteTint, 5, 4, 3.2f, 3, 0.8f, 0.42f, 34, -0.1f, {-1.4f, 0.1f, -0.4f}},
    {"bubbles",   "party-bubble", kWhiteTint, 5, 4, 3.2f, 3, 0.9f, 0.34f, 34, -0.1f, {-0.7f, 0.1f, -1.3f}},
    {"bubbles",   "party-bubble", kWhiteTint, 5, 4, 3.2f, 3, 0.9f, 0.34f, 34, -0.1f, {0.7f, 0.1f, -1.3f}},
    {"bubbles",   "party-bubble", kWhiteTint, 5, 4, 3.2f, 3, 0.8f, 0.42f, 34, -0.1f, {1.4f, 0.1f, -0.4f}},
    {"fountains", "sparkle",         kGoldTint,  70, 20, 2.8f, 1.1f, 4.2f, 0.24f, 9, 3, {-1.35f, 0, -0.7f}},
    {"fountains", "party-star-sun",  kWhiteTint, 16, 6,  2.8f, 1.1f, 4.3f, 0.24f, 9, 3, {-1.35f, 0, -0.7f}},
    {"fountains", "sparkle",         kPinkTint,  60, 20, 2.8f, 1.1f, 4.0f, 0.22f, 9, 3, {-0.7f, 0, -1.5f}},
    {"fountains", "party-star-teal", kWhiteTint, 12, 4,  2.8f, 1.1f, 4.1f, 0.22f, 9, 3, {-0.7f, 0, -1.5f}},
    {"fountains", "sparkle",         kPinkTint,  60, 20, 2.8f, 1.1f, 4.0f, 0.22f, 9, 3, {0.7f, 0, -1.5f}},
    {"fountains", "party-star-teal", kWhiteTint, 12, 4,  2.8f, 1.1f, 4.1f, 0.22f, 9, 3, {0.7f, 0, -1.5f}},
    {"fountains", "sparkle",         kGoldTint,  70, 20, 2.8f, 1.1f, 4.2f, 0.24f, 9, 3, {1.35f, 0, -0.7f}},
    {"fountains", "party-star-sun",  kWhiteTint, 16, 6,  2.8f, 1.1f, 4.3f, 0.24f, 9, 3, {1.35f, 0, -0.7f}},
    {"notes",     "party-note-violet", kWhiteTint, 3, 2, 3, 2.2f, 0.95f, 0.42f, 26, -0.1f, {-1.2f, 0.5f, -0.7f}, 6},
    {"notes",     "party-note-pink",   kWhiteTint, 3, 1, 3, 2.2f, 0.95f, 0.34f, 26, -0.1f, {-1.2f, 0.5f, -0.7f}, -8},
    {"notes",     "party-note-teal",   kWhiteTint, 3, 2, 3, 2.2f, 0.95f, 0.42f, 26, -0.1f, {1.2f, 0.5f, -0.7f}, -6},
    {"notes",     "party-note-pink",   kWhiteTint, 3, 1, 3, 2.2f, 0.95f, 0.34f, 26, -0.1f, {1.2f, 0.5f, -0.7f}, 8},
    // Out of the stage's loudspeakers, no higher than they are.
    {"song",      "party-note-violet", kWhiteTint, 0.7f, 1, -1, 2, 0.5f, 0.42f, 30, -0.05f, {-2.05f, 1.2f, -3.7f}, -14},
    {"song",      "party-note-pink",   kWhiteTint, 0.6f, 0, -1, 2, 0.5f, 0.38f, 30, -0.05f, {-2.05f, 0.7f, -3.7f}, 14},
    {"song",      "party-note-teal",   kWhiteTint, 0.7f, 1, -1, 2, 0.5f, 0.42f, 30, -0.05f, {2.05f, 1.2f, -3.7f}, 14},
    {"song",      "party-note-pink",   kWhiteTint, 0.6f, 0, -1, 2, 0.5f, 0.38f, 30, -0.05f, {2.05f, 0.7f, -3.7f}, -14},
    // Dust in the light.
    {"gleam",     "sparkle", kWhiteTint, 9, 4, 8, 1.5f, 0.65f, 0.15f, 140, 0.05f, {-0.2f, 0.9f, -0.25f}},
    {"gleam",     "sparkle", kWhiteTint, 9, 4, 8, 1.5f, 0.65f, 0.15f, 140, 0.05f, {0.2f, 1.3f, -0.25f}},
    // Along a part of the stage that changes.
    {"fade",      "sparkle", kSunTint,   70, 0, 1, 0.8f, 1.1f, 0.26f, 180, 0.5f},
    {"fade",      "sparkle", kWhiteTint, 50, 0, 1, 0.7f, 0.9f, 0.20f, 180, 0.5f},
    {"fade",      "party-star-sun", kWhiteTint, 24, 0, 1, 0.9f, 1.2f, 0.30f, 180, 0.8f},
    // Care, close to the camera: out of a steamer, a flask and a shower, and round a face that is well again.
    {"steam",     "puff",    kWhiteTint,    22, 0,  -1, 1.1f, 0.42f, 0.17f, 16, -0.1f},
    {"perfume",   "puff",    "#FFC4E2", 18, 0,  -1, 0.8f, 0.50f, 0.10f, 24, 0},
    {"perfume",   "sparkle", kWhiteTint,    10, 0,  -1, 0.7f, 0.50f, 0.05f, 36, 0},
    {"water",     "drop",    kWhiteTint,    70, 0,  -1, 0.5f, 1.3f,  0.04f, 9,  1.5f},
    {"well",      "sparkle", kSunTint,      24, 10, 0.8f, 0.8f, 0.35f, 0.09f, 180, 0},
    {"well",      "star",    kWhiteTint,    10, 6,  0.8f, 0.8f, 0.40f, 0.05f, 180, 0},
    {"well",      "party-star-sun",   kWhiteTint, 0, 7, 0.1f, 1, 0.5f, 0.075f, 180, 0.2f},
    {"well",      "party-heart-pink", kWhiteTint, 0, 5, 0.1f, 1, 0.5f, 0.075f, 180, 0.1f},
    // For any scene: round the feet of the chosen.
    {"feet",      "sparkle", kSunTint,   18, 0, -1, 1.2f, 0.35f, 0.10f, 60, -0.1f},
    {"feet",      "dot",     kWhiteTint, 12, 0, -1, 1.3f, 0.30f, 0.06f, 70, -0.1f},
    // Something is done well: from behind whoever is happy about it.
    {"reward",    "party-star-sun",   kWhiteTint, 0, 9,  0.1f, 1.1f, 2.1f, 0.17f, 80, 1.6f},
    {"reward",    "party-heart-pink", kWhiteTint, 0, 6,  0.1f, 1.2f, 1.8f, 0.16f, 80, 1.2f},
    {"reward",    "party-star-teal",  kWhiteTint, 0, 6,  0.1f, 1.1f, 2.0f, 0.14f, 80, 1.6f},
    {"reward",    "sparkle",          kGoldTint,  0, 12, 0.1f, 0.8f, 2.2f, 0.12f, 180, 0.6f},
};
// clang-format on

std::string Text(const Shower& shower, int number) {
  const bool isEndless = shower.seconds < 0;
  // Nothing vanishes at once, and one sees through a mist.
  const std::string colours =
      shower.picture == "puff"
          ? fmt::format(R"("colours": ["{0}40", "{0}A0", "{0}80", "{0}00"])", shower.colour)
          : fmt::format(R"("colours": ["{0}", "{0}", "{0}", "{0}00"])", shower.colour);
  return fmt::format(
      "    {{ \"name\": \"Shower {}\", \"transform\": {{ \"position\": [{:g}, {:g}, {:g}], \"angles\": "
      "[{:g}, "
      "{}, 0] }},\n"
      "      \"components\": [ {{ \"Particles\": {{ \"materials\": [\"effects/particle-{}\"], \"rate\": "
      "{:g}, \"burst\": {}, "
      "\"duration\": {:g}, \"looping\": {},\n        \"lifetime\": [{:g}, {:g}], \"speed\": [{:g}, {:g}], "
      "\"startSize\": "
      "[{:g}, {:g}], \"spread\": {:g}, \"gravity\": {:g}, {},\n        \"sizeOverLife\": [[0, 0.3], [0.15, "
      "1], [1, 0.6]], "
      "\"localSpace\": false }} }} ] }}",
      number, shower.place.x, shower.place.y, shower.place.z, std::abs(shower.lean) - 90,
      shower.lean < 0 ? -90 : 90, shower.picture, shower.rate, shower.burst, isEndless ? 1 : shower.seconds,
      isEndless, shower.life * 0.7f, shower.life, shower.speed * 0.6f, shower.speed, shower.size * 0.6f,
      shower.size, shower.spread, shower.gravity, colours);
}

void Save(const std::filesystem::path& resources, std::string_view name,
          const std::vector<std::string>& children) {
  WriteFile(
      resources / fmt::format("effects/{}.template.json", name),
      fmt::format("{{ \"name\": \"{}\",\n  \"children\": [\n{} ] }}\n", name, fmt::join(children, ",\n")));
}

// The hands of the audience come up, wave on the beat and sink again.
void WriteFans(const std::filesystem::path& resources) {
  constexpr int kFans = 8;
  constexpr float kSeconds = 5, kBeat = 0.5f, kStep = 1.0f / 12, kWay = 340, kComing = 0.45f;
  Glb file;
  Glb::Animation clip;
  clip.name = "fans";
  for (int fan = 0; fan < kFans; ++fan) {
    // Those in the middle are lower: dancers have feet.
    const float aside = (static_cast<float>(fan) - 3.5f) / 3.5f,
                late = 0.06f * static_cast<float>(fan * 3 % 8);
    const glm::vec3 place(-620 * aside, -180 + 90 * std::abs(aside) + (fan % 2 ? 16.0f : 0.0f), 0);
    const int node = static_cast<int>(file.nodes.size());
    file.nodes.push_back({.name = fmt::format("Fan {}", fan + 1), .position = place});
    Glb::Track way, turn;
    way.node = turn.node = node, turn.path = Glb::Path::Rotation;
    for (float time = 0; time <= kSeconds + kStep / 2; time += kStep) {
      const float in = std::clamp((time - late) / kComing, 0.0f, 1.0f),
                  out = std::clamp((kSeconds - late - time) / kComing, 0.0f, 1.0f), there = std::min(in, out);
      const float beat = time / kBeat * std::numbers::pi_v<float>;
      const float height = kWay * (there * (2 - there) - 1) + 12 * std::abs(std::sin(beat)),
                  angle = 0.24f * std::sin(beat + (fan % 2 ? 0.0f : 1.2f));
      way.times.push_back(time), turn.times.push_back(time);
      way.values.emplace_back(place + glm::vec3(0, height, 0), 0);
      turn.values.emplace_back(0, 0, std::sin(angle / 2), std::cos(angle / 2));
    }
    clip.tracks.push_back(std::move(way)), clip.tracks.push_back(std::move(turn));
  }
  file.animations.push_back(std::move(clip));
  WriteGlb(resources / "effects/fans.glb", file);
}

}  // namespace

void WriteSparks(const std::filesystem::path& resources) {
  std::map<std::string_view, std::vector<std::string>> effects;
  std::set<std::string_view> pictures;
  for (const Shower& shower : kShowers) {
    std::vector<std::string>& children = effects[shower.effect];
    children.push_back(Text(shower, static_cast<int>(children.size()) + 1));
    pictures.insert(shower.picture);
  }
  // For templates with particles of their own.
  pictures.insert({"party-balloon-pink", "party-balloon-sun", "party-balloon-blue"});
  for (const std::string_view picture : pictures) {
    WriteFile(
        resources / fmt::format("effects/particle-{}.material.json", picture),
        fmt::format("{{ \"shader\": \"Transparent\", \"queue\": 3100, \"_MainTex\": \"ui/particles/{}\" }}\n",
                    picture));
  }
  for (const auto& [name, children] : effects) Save(resources, name, children);

  // Seen by day too, where more light would only be white.
  const std::string_view colours[] = {"#FF7AB8", "#4FDDE8", "#FFE36E"};
  for (int i = 0; i < 3; ++i) {
    for (const std::string_view part : {"beam", "pool"}) {
      WriteFile(resources / fmt::format("effects/{}-{}.material.json", part, i + 1),
                fmt::format("{{ \"shader\": \"Transparent\", \"_MainTex\": \"ui/effects/{}\", \"_Color\": "
                            "\"{}\" }}\n",
                            part, colours[i]));
    }
  }
  WriteFans(resources);
}

}  // namespace art
