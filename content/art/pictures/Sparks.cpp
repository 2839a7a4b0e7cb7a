#include <fmt/format.h>
#include <fmt/ranges.h>

#include <map>
#include <set>
#include <string>
#include <vector>

#include "content/art/common/Files.h"
#include "content/art/pictures/Album.h"

// Effects made of particles. A row is one shower of one colour; rows of one name belong together. Lengths are
// units of the stage, and all rise from where the effect stands.
namespace art {
namespace {

struct Shower {
  std::string_view effect, picture, colour;
  float rate;  // a second
  int burst;   // at once
  float seconds;
  float life, speed, size, spread, gravity;
  float wide = 0, high = 0;  // where it starts: this far aside, this far up
};

constexpr std::string_view kPink = "#F0609E", kSun = "#FFC92E", kTeal = "#2CD0C8", kBlue = "#4FB0FF",
                           kWhite = "#FFFFFF", kLilac = "#B58CFF", kLeaf = "#5ADB8C";

// clang-format off
const Shower kShowers[] = {
    // Round one dancer.
    {"body-1", "star",     kSun,   26, 14, 2.2f, 1.1f, 1.3f, 0.11f, 55, 1.2f, 0, 0.5f},
    {"body-1", "star",     kPink,  20, 10, 2.2f, 1.1f, 1.1f, 0.09f, 70, 1.2f, 0, 0.5f},
    {"body-2", "heart",    kPink,  18, 8,  2.4f, 1.4f, 0.8f, 0.13f, 40, -0.1f, 0, 0.7f},
    {"body-2", "heart",    kWhite, 8,  4,  2.4f, 1.2f, 0.9f, 0.08f, 50, -0.1f, 0, 0.7f},
    {"body-3", "sparkle",  kTeal,  34, 16, 2.2f, 0.8f, 0.7f, 0.13f, 180, 0, 0, 0.65f},
    {"body-3", "sparkle",  kWhite, 24, 12, 2.2f, 0.7f, 0.9f, 0.09f, 180, 0, 0, 0.65f},
    // Over the whole stage.
    {"scene-1", "stroke",  kPink,  16, 24, 3, 2.6f, 4.2f, 0.12f, 24, 3.4f, -2.1f},
    {"scene-1", "wave",    kSun,   16, 24, 3, 2.6f, 4.4f, 0.13f, 24, 3.4f, 2.1f},
    {"scene-1", "triangle", kBlue, 16, 24, 3, 2.6f, 4.0f, 0.11f, 24, 3.4f, -2.1f},
    {"scene-1", "dot",     kLeaf,  16, 24, 3, 2.6f, 4.3f, 0.08f, 24, 3.4f, 2.1f},
    {"scene-2", "dot",     kWhite, 30, 10, 3.4f, 3, 0.5f, 0.16f, 80, -0.1f, -1.4f},
    {"scene-2", "ring",    kTeal,  24, 10, 3.4f, 3, 0.6f, 0.20f, 80, -0.1f, 1.4f},
    {"scene-3", "sparkle", kSun,   90, 40, 2.6f, 0.9f, 3.6f, 0.11f, 9, 3, -1.8f},
    {"scene-3", "sparkle", kWhite, 90, 40, 2.6f, 0.9f, 3.6f, 0.09f, 9, 3, 1.8f},
    {"scene-4", "star",    kSun,   22, 30, 3, 2.8f, 3.8f, 0.15f, 36, 2.8f, -1.2f},
    {"scene-4", "star",    kLilac, 22, 30, 3, 2.8f, 3.8f, 0.13f, 36, 2.8f, 1.2f},
    // From the audience.
    {"crowd-1", "heart",   kPink,  16, 10, 3, 2.4f, 1.2f, 0.16f, 26, -0.1f, -1.3f},
    {"crowd-1", "heart",   kSun,   12, 8,  3, 2.4f, 1.3f, 0.12f, 26, -0.1f, 1.3f},
    {"crowd-2", "stroke",  kTeal,  20, 26, 3, 2.4f, 3.2f, 0.12f, 40, 2.6f, -1.3f},
    {"crowd-2", "wave",    kPink,  20, 26, 3, 2.4f, 3.2f, 0.13f, 40, 2.6f, 1.3f},
    // Along a part of the stage that changes.
    {"fade",    "sparkle", kSun,   70, 0, 1, 0.7f, 0.9f, 0.12f, 180, 0.5f},
    {"fade",    "sparkle", kWhite, 50, 0, 1, 0.6f, 0.8f, 0.09f, 180, 0.5f},
    // For any scene: round the feet of the chosen, and a small reward.
    {"feet",    "sparkle", kSun,   18, 0, -1, 1.2f, 0.35f, 0.10f, 60, -0.1f},
    {"feet",    "dot",     kWhite, 12, 0, -1, 1.3f, 0.30f, 0.06f, 70, -0.1f},
    {"reward",  "star",    kSun,   0, 22, 0.6f, 1, 1.6f, 0.13f, 180, 1.4f},
    {"reward",  "sparkle", kWhite, 0, 14, 0.6f, 0.7f, 1.9f, 0.10f, 180, 1},
};
// clang-format on

// What the player sets off during a dance. It goes after these seconds; some stay with a dancer.
struct DanceEffect {
  std::string_view path, effect;
  float seconds;
  bool followsDancer = false;
};
const DanceEffect kDanceEffects[] = {
    {"Character_Effect_001", "body-1", 3.4f, true}, {"Character_Effect_002", "body-2", 3.8f, true},
    {"Character_Effect_003", "body-3", 3, true},    {"scene_effect_001", "scene-1", 5.6f},
    {"scene_effect_002", "scene-2", 6.4f},          {"scene_effect_003", "scene-3", 3.6f},
    {"scene_effect_004", "scene-4", 5.8f},          {"Viewer_Effect_001", "crowd-1", 5.4f},
    {"Viewer_Effect_002", "crowd-2", 5.4f},         {"Light_Effect_001", "light-1", 9, true},
    {"Light_Effect_002", "light-2", 9, true},       {"Light_Effect_003", "light-3", 9, true},
};

std::string Text(const Shower& shower, int number) {
  const bool isEndless = shower.seconds < 0;
  // Nothing vanishes at once.
  const std::string colours = fmt::format(R"("colours": ["{0}", "{0}", "{0}00"])", shower.colour);
  return fmt::format(
      "    {{ \"name\": \"Shower {}\", \"transform\": {{ \"position\": [{:g}, {:g}, 0], \"angles\": [-90, 0, "
      "0] }},\n"
      "      \"components\": [ {{ \"Particles\": {{ \"materials\": [\"effects/particle-{}\"], \"rate\": "
      "{:g}, \"burst\": {}, "
      "\"duration\": {:g}, \"looping\": {},\n        \"lifetime\": [{:g}, {:g}], \"speed\": [{:g}, {:g}], "
      "\"startSize\": "
      "[{:g}, {:g}], \"spread\": {:g}, \"gravity\": {:g}, {},\n        \"sizeOverLife\": [[0, 0.3], [0.15, "
      "1], [1, 0.6]], "
      "\"localSpace\": false }} }} ] }}",
      number, shower.wide, shower.high, shower.picture, shower.rate, shower.burst,
      isEndless ? 1 : shower.seconds, isEndless, shower.life * 0.7f, shower.life, shower.speed * 0.6f,
      shower.speed, shower.size * 0.6f, shower.size, shower.spread, shower.gravity, colours);
}

void Save(const std::filesystem::path& resources, std::string_view name,
          const std::vector<std::string>& children) {
  WriteFile(
      resources / fmt::format("effects/{}.template.json", name),
      fmt::format("{{ \"name\": \"{}\",\n  \"children\": [\n{} ] }}\n", name, fmt::join(children, ",\n")));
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
  for (const std::string_view picture : pictures) {
    WriteFile(
        resources / fmt::format("effects/particle-{}.material.json", picture),
        fmt::format("{{ \"shader\": \"Transparent\", \"queue\": 3100, \"_MainTex\": \"ui/particles/{}\" }}\n",
                    picture));
  }
  for (const auto& [name, children] : effects) Save(resources, name, children);

  // A beam from above on the dancer, its foot on the floor.
  const std::string_view beams[] = {kPink, kTeal, kSun};
  for (int i = 0; i < 3; ++i) {
    const std::string name = fmt::format("light-{}", i + 1);
    WriteFile(resources / fmt::format("effects/{}.material.json", name),
              fmt::format("{{ \"shader\": \"SpotLight\", \"_Color\": \"{}\", \"_ConeStrength\": 1.3 }}\n",
                          beams[i]));
    Save(resources, name,
         {fmt::format(
             "    {{ \"name\": \"Beam\", \"transform\": {{ \"position\": [0, 0, -0.25], \"scale\": [1.9, "
             "3.2, 1] }},\n"
             "      \"components\": [ {{ \"ModelRenderer\": {{ \"mesh\": \"stage/card\", \"materials\": "
             "[\"effects/{}\"] }} }} ] }}",
             name)});
  }
  for (const DanceEffect& effect : kDanceEffects) {
    const std::string_view follow =
        effect.followsDancer
            ? R"(, "flowCharacter": true, "flowerBoneName": ["Bip001"], "flowerObject": ["Effect"])"
            : "";
    WriteFile(
        resources / fmt::format("DanceEffect/{}.template.json", effect.path),
        fmt::format(
            "{{ \"name\": \"{}\",\n  \"components\": [ {{ \"ContestEffect\": {{ \"liftTime\": {:g}{} "
            "}} }} ],\n  \"children\": [ {{ \"name\": \"Effect\", \"extends\": \"effects/{}\" }} ] }}\n",
            effect.path, effect.seconds, follow, effect.effect));
  }
}

}  // namespace art
