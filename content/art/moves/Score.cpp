#include "content/art/moves/Score.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <string>

namespace art {
namespace {

// Legs, hips and what the body above does to keep its balance. Rows are for the left side.
struct Stance {
  std::string_view name;
  Hips hips;
  Turn chest, head;
  Foot left, right;
};

// Each row has first the body, then both feet.
// clang-format off
const Stance kStances[] = {
    // The easy stand: most weight on the left foot, the right knee soft. Every motion begins and ends in it.
    {"stand", {{24, -12, 0}, {0, 0, -5}}, {-3, -6, 6}, {0, 2, -5},
     {}, {14, 0, 8, 6, 10, 4}},
    {"even", {{0, -5, 0}, {}}, {}, {},
     {}, {}},
    {"shift", {{36, -12, 0}, {0, 0, -5}}, {0, 0, 4}, {0, 0, -3},
     {}, {0, 0, 0, 4, 16, -4}},
    // The dance stance has the feet a little wider. Whichever leg moves, the other foot stays where it is.
    {"step", {{66, -18, 0}, {0, -10, -10}}, {-2, -8, 16}, {0, 4, -8},
     {30, 0, 0, 10, 0, 4}, {30, 0, 0, 0, 26, -12}},
    {"close", {{72, -38, 0}, {4, 16, -8}}, {2, 24, 15}, {0, 2, -8},
     {30, 0, 0, 6, 0, 12}, {-92, 0, 12, 0, 28, 6}},
    {"sway", {{48, -44, 0}, {2, 0, -12}}, {0, 0, 20}, {0, 0, -9},
     {30, 0, 0, 14, 0, 14}, {30, 0, 0, 14, 10, 4}},
    {"squat", {{0, -66, -14}, {8, 0, 0}}, {6, 0, 0}, {-4, 0, 0},
     {30, 0, 0, 26, 0, 38}, {30, 0, 0, 26, 0, 38}},
    {"bounce", {{0, -32, 0}, {4, 0, 0}}, {4, 0, 0}, {4, 0, 0},
     {30, 0, 0, 12, 0, 14}, {30, 0, 0, 12, 0, 14}},
    {"wide", {{0, -46, 0}, {2, 0, 0}}, {0, 0, 0}, {},
     {76, 0, 0, 16, 0, 12}, {76, 0, 0, 16, 0, 12}},
    {"lunge", {{88, -64, 0}, {4, 13, -8}}, {4, 16, 21}, {0, 6, -10},
     {112, 0, 20, 18, 0, 10}, {30, 0, 0, 6, 12, 0}},
    {"tiptoe", {{0, 14, 6}, {}}, {-3, 0, 0}, {-3, 0, 0},
     {30, 0, 0, 4, 34, 0}, {30, 0, 0, 4, 34, 0}},
    {"pivot", {{0, 24, 0}, {}}, {-3, 0, 0}, {-3, 0, 0},
     {-93, 0, -62, 0, 34, 0}, {-56, 120, 14, 0, 34, 44}},
    {"knee", {{-72, -8, 0}, {-4, -13, 10}}, {4, -28, -10}, {0, 0, 8},
     {6, 150, 96, 0, 24, 4}, {30, 0, 0, 8, 0, 4}},
    {"kick", {{-72, -14, -6}, {-8, 0, 8}}, {-6, 0, -8}, {4, 0, 2},
     {20, 96, 196, 4, -4, 0}, {30, 0, 0, 10, 0, 6}},
    {"aloft", {{-80, -12, 0}, {0, 0, 20}}, {0, 0, -18}, {0, 0, 6},
     {190, 92, 20, 20, 10, 0}, {30, 0, 0, 10, 0, 6}},
    {"highkick", {{-84, -6, 0}, {0, 0, 24}}, {0, 0, -22}, {0, 0, 7},
     {290, 225, 20, 20, 10, 0}, {30, 0, 0, 10, 0, 6}},
    {"flick", {{-70, -14, 4}, {6, 13, 8}}, {4, 28, -8}, {0, -6, 4},
     {10, 150, -130, 0, 60, 0}, {30, 0, 0, 8, 0, 6}},
    {"heel", {{-58, -28, -16}, {4, 10, 7}}, {4, 12, -15}, {0, 0, 8},
     {40, 0, 116, 12, -28, 0}, {30, 0, 0, 12, 0, 14}},
    {"tap", {{-68, -18, 0}, {0, 0, 10}}, {0, 8, -15}, {0, 0, 7},
     {92, 0, 16, 14, 34, 6}, {30, 0, 0, 8, 0, 6}},
    {"vine", {{-50, -36, 0}, {4, 22, 10}}, {2, 36, -14}, {0, 2, 4},
     {-130, 0, -88, -10, 34, 4}, {30, 0, 0, 16, 0, 12}},
    {"cross", {{-50, -30, 6}, {0, -22, 8}}, {0, -20, -10}, {0, 2, 4},
     {-126, 0, 78, 6, 0, 8}, {30, 0, 0, 6, 26, 6}},
    {"ahead", {{52, -18, 50}, {0, -13, -8}}, {-2, -8, 8}, {0, 0, -3},
     {26, 0, 90, 6, 0, 4}, {30, 0, 0, 8, 28, 0}},
    {"back", {{-56, -26, -26}, {4, 13, 8}}, {8, 8, -6}, {0, 0, 3},
     {36, 0, -96, 10, 30, 4}, {30, 0, 0, 8, 0, 10}},
    {"jump", {{0, -24, 0}, {}, 85}, {-4, 0, 0}, {-6, 0, 0},
     {18, 0, -14, 8, 34, 16}, {18, 0, -14, 8, 34, 16}},
    {"star", {{0, -8, 0}, {}, 95}, {-4, 0, 0}, {-6, 0, 0},
     {96, 14, 0, 16, 30, 8}, {96, 14, 0, 16, 30, 8}},
    {"tuck", {{0, -34, 0}, {6, 0, 0}, 110}, {6, 0, 0}, {-4, 0, 0},
     {0, 74, -40, 4, 50, 8}, {0, 74, -40, 4, 50, 8}},
    {"slump", {{6, -22, -6}, {4, 0, -3}}, {17, 0, 4}, {24, 0, 5},
     {}, {4, 0, 8, 2, 0, -8}},
    // On a seat that is 270 high, with feet that do not reach the floor.
    {"sit", {{0, -150, -60}, {-6, 0, 0}}, {2, 0, 0}, {0, 0, 0},
     {4, 47, 152, 4, 14, 4}, {4, 47, 152, 4, 14, 4}},
    {"ache", {{0, -152, -60}, {2, 0, -3}}, {16, 0, 4}, {20, 0, 5},
     {4, 47, 152, 4, 14, 4}, {4, 47, 152, 4, 14, 4}},
    {"dangle", {{6, -150, -60}, {-6, 0, -3}}, {0, 0, 5}, {0, 0, -4},
     {6, 92, 214, 6, -24, 4}, {4, 47, 140, 4, 18, 4}},
};
// clang-format on

// One arm, or both where the hands meet. Rows are for the left side.
struct Reach {
  std::string_view name;
  Arm arm;
  std::optional<Arm> other = std::nullopt;
};

const Reach kReaches[] = {
    {"hang", {}},
    {"loose", {{0.34f, -0.84f, 0.22f}, {0.6f, 0, -1}}},
    {"high", {{0.72f, 0.62f, 0.32f}, {0.7f, -0.5f, -0.3f}, 40}},
    {"top", {{0.58f, 0.76f, 0.34f}, {1, 0.1f, -0.2f}, 40}},
    {"wave", {{0.58f, 0.50f, 0.34f}, {0.7f, -1, -0.2f}, 80, 0.15f}},
    // Beside the cheek, for cameras that see the head alone: further away it would seem to be another's arm.
    {"greet", {{0.36f, 0.48f, 0.46f}, {0.25f, -1, 0}, 80, 0.07f}},
    {"hip", {{0.17f, -0.63f, 0.08f}, {1, 0, -0.45f}, -50, 0, Grip::Fist}},
    {"side", {{0.95f, 0.04f, 0.14f}, {0.2f, -0.7f, -0.7f}}},
    {"low", {{0.78f, -0.56f, 0.16f}, {0.3f, 0, -1}}},
    {"point", {{0.34f, 0.10f, 0.90f}, {0.7f, -0.7f, 0}, 20, 0, Grip::Point}},
    {"fist", {{0.14f, 0.10f, 0.52f}, {0.7f, -0.8f, -0.1f}, 30, 0, Grip::Fist}},
    {"swing", {{0.10f, -0.50f, 0.66f}, {0.5f, -0.6f, -0.6f}, 20, 0, Grip::Fist}},
    {"rear", {{0.38f, -0.76f, -0.42f}, {0.5f, 0.2f, -1}}},
    {"thumb", {{0.20f, 0.02f, 0.66f}, {0.8f, -0.7f, -0.1f}, 90, 0, Grip::Thumb}},
    {"cheek", {{0.20f, 0.24f, 0.48f}, {0.8f, -1, 0.1f}, 70}},
    {"chin", {{-0.10f, 0.12f, 0.58f}, {0.5f, -1, 0.2f}, 70}},
    {"ear", {{0.36f, 0.76f, 0.20f}, {1, -0.1f, 0}, 70}},
    {"mouth", {{-0.16f, 0.14f, 0.64f}, {0.8f, -0.9f, 0}, 60, 0, Grip::Fist}},
    {"mic", {{-0.02f, -0.08f, 0.56f}, {0.8f, -0.9f, 0}, 76, 0, Grip::Fist}},
    {"belly", {{-0.20f, -0.52f, 0.44f}, {1, -0.3f, -0.2f}}},
    {"collar", {{-0.06f, -0.12f, 0.46f}, {0.9f, -0.6f, -0.2f}, 40, 0, Grip::Fist}},
    {"heart", {{-0.24f, -0.16f, 0.50f}, {1, -0.5f, 0}, 40}},
    {"open", {{0.62f, -0.36f, 0.46f}, {0.5f, -0.8f, -0.4f}, -70}},
    {"shrug", {{0.60f, -0.10f, 0.46f}, {0.4f, -1, -0.3f}, -100}},
    {"thigh", {{0.06f, -0.90f, 0.30f}, {0.7f, 0, -0.8f}}},
    {"floss",
     {{0.70f, -0.66f, 0.10f}, {0.3f, 0, -1}, 0, 0, Grip::Fist},
     Arm{{-0.60f, -0.58f, 0.46f}, {0.8f, -0.2f, 0.3f}, 0, 0, Grip::Fist}},
    {"clap", {{-0.25f, -0.06f, 0.66f}, {0.9f, -0.6f, 0}, 60}},
    {"folded",
     {{-0.44f, -0.30f, 0.46f}, {0.8f, -0.5f, 0.1f}},
     Arm{{-0.40f, -0.42f, 0.56f}, {0.8f, -0.5f, 0.2f}}},
    {"roll",
     {{-0.18f, -0.10f, 0.56f}, {1, -0.3f, 0}, 0, 0, Grip::Fist},
     Arm{{-0.22f, -0.36f, 0.52f}, {1, -0.3f, 0}, 0, 0, Grip::Fist}},
    {"aside",
     {{0.04f, 0.04f, 0.62f}, {0.8f, -0.7f, 0}, 60},
     Arm{{-0.56f, 0.04f, 0.64f}, {0.6f, -0.8f, 0.1f}, 60}},
    {"dab", {{0.90f, 0.36f, 0.10f}, {0.3f, -0.8f, -0.4f}}, Arm{{-0.36f, 0.10f, 0.56f}, {1, 0.3f, 0}}},
};

// For arms that reach somewhere else: "highL aimL" points to the sky.
struct Hold {
  std::string_view name;
  Grip grip;
};

const Hold kHolds[] = {
    {"palm", Grip::Open}, {"grip", Grip::Fist}, {"aim", Grip::Point}, {"okay", Grip::Thumb}};

// Chest and head on top of what the stance does with them.
struct Bend {
  std::string_view name;
  Turn chest, head;
};

const Bend kBends[] = {
    {"look", {0, 5, 0}, {0, 24, 0}},  {"glance", {0, 0, 0}, {2, 14, 3}}, {"tilt", {0, 0, 2}, {0, 0, 10}},
    {"twist", {0, 22, 0}, {0, 4, 0}}, {"down", {5, 0, 0}, {20, 0, 0}},   {"up", {-4, 0, 0}, {-13, 0, 0}},
    {"nod", {2, 0, 0}, {13, 0, 0}},   {"proud", {-7, 0, 0}, {-5, 0, 0}}, {"bend", {16, 0, 0}, {4, 0, 0}},
};

struct Mien {
  std::string_view name;
  Face face;
};

const Mien kFaces[] = {
    {"laugh", {{}, Mouth::Laugh, 2}},
    {"joy", {{Eye::Closed, Eye::Closed}, Mouth::Laugh, 4}},
    {"bliss", {{Eye::Closed, Eye::Closed}, Mouth::Smile, 1}},
    {"wink", {{Eye::Closed, Eye::Open}, Mouth::Laugh, 2}},
    {"oh", {{Eye::Wide, Eye::Wide}, Mouth::Oh, 7, 8}},
    {"talk", {{}, Mouth::Talk, 2}},
    {"sad", {{}, Mouth::Frown, 3, 16}},
    {"ouch", {{Eye::Closed, Eye::Closed}, Mouth::Oh, 2, 16}},
    {"sulk", {{Eye::Closed, Eye::Closed}, Mouth::Frown, -3, -4}},
};

void Add(Turn& turn, const Turn& more, float side) {
  turn.nod += more.nod;
  turn.yaw += more.yaw * side;
  turn.lean += more.lean * side;
}

template <class Row, std::size_t size>
const Row* Find(const Row (&rows)[size], std::string_view name) {
  for (const Row& row : rows) {
    if (row.name == name) return &row;
  }
  return nullptr;
}

[[noreturn]] void Fail(std::string_view word, std::string_view score) {
  std::fprintf(stderr, "unknown word \"%.*s\" in the score \"%.*s\"\n", static_cast<int>(word.size()),
               word.data(), static_cast<int>(score.size()), score.data());
  std::exit(1);
}

std::optional<float> Number(std::string_view text) {
  float value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

std::string_view NextPart(std::string_view& text, char separator) {
  const std::size_t end = text.find(separator);
  const std::string_view part = text.substr(0, end);
  text = end == std::string_view::npos ? "" : text.substr(end + 1);
  return part;
}

void Stand(Pose& pose, const Stance& stance, bool right) {
  Pose stood;
  stood.hips = stance.hips;
  stood.chest = stance.chest;
  stood.head = stance.head;
  stood.feet = {stance.left, stance.right};
  if (right) stood = Mirrored(stood);
  pose.hips = stood.hips;
  pose.chest = stood.chest;
  pose.head = stood.head;
  pose.feet = stood.feet;
}

// Where the dancer is; it stays from count to count.
struct Place {
  float x = 0, z = 0, spin = 0;
};

bool Apply(std::string_view word, Pose& pose, Place& place) {
  if (const std::size_t colon = word.find(':'); colon != std::string_view::npos) {
    const std::string_view name = word.substr(0, colon);
    const std::optional<float> value = Number(word.substr(colon + 1));
    if (!value) return false;
    if (name == "x") return place.x = *value, true;
    if (name == "z") return place.z = *value, true;
    if (name == "spin") return place.spin += *value, true;
    return false;
  }

  const char last = word.back();
  const bool sided = last == 'L' || last == 'R', right = last == 'R';
  const std::string_view name = sided ? word.substr(0, word.size() - 1) : word;
  const std::size_t own = right ? 1 : 0;

  if (const Stance* stance = Find(kStances, name)) {
    Stand(pose, *stance, right);
    return true;
  }
  if (const Reach* reach = Find(kReaches, name)) {
    if (!sided || reach->other) pose.arms[1 - own] = reach->other.value_or(reach->arm);
    pose.arms[own] = reach->arm;
    return true;
  }
  if (const Hold* hold = Find(kHolds, name)) {
    if (!sided) pose.arms[1 - own].grip = hold->grip;
    pose.arms[own].grip = hold->grip;
    return true;
  }
  if (const Bend* bend = Find(kBends, name)) {
    Add(pose.chest, bend->chest, right ? -1.0f : 1.0f);
    Add(pose.head, bend->head, right ? -1.0f : 1.0f);
    return true;
  }
  if (const Mien* mien = Find(kFaces, name)) {
    pose.face = mien->face;
    if (right) std::swap(pose.face.eyes[0], pose.face.eyes[1]);
    return true;
  }
  return false;
}

Pose ReadPose(std::string_view words, Place& place, std::string_view score) {
  Pose pose;
  Stand(pose, kStances[0], false);
  while (!words.empty()) {
    const std::string_view word = NextPart(words, ' ');
    if (!word.empty() && !Apply(word, pose, place)) Fail(word, score);
  }
  pose.hips.centre = {place.x, 0, place.z};
  pose.hips.place += pose.hips.centre;
  pose.hips.spin = place.spin;
  for (int side = 0; side < 2; ++side) {
    pose.feet[side].out += side == 0 ? place.x : -place.x;
    pose.feet[side].forward += place.z;
  }
  return pose;
}

}  // namespace

std::vector<Count> ReadScore(std::string_view score) {
  std::vector<Count> counts;
  Place place;
  float beat = 0;
  for (std::string_view rest = score; !rest.empty();) {
    std::string_view words = NextPart(rest, '/');
    while (words.starts_with(' ')) words.remove_prefix(1);
    while (words.ends_with(' ')) words.remove_suffix(1);
    std::string_view after = words;
    const std::string_view first = NextPart(after, ' ');
    if (first == "from") {
      counts.push_back({0, ReadPose(after, place, score)});
      continue;
    }
    if (counts.empty()) counts.push_back({0, ReadPose("", place, score)});
    const std::optional<float> beats = Number(first);
    beat += beats.value_or(1);
    counts.push_back({beat, ReadPose(beats ? after : words, place, score)});
  }
  return counts;
}

}  // namespace art
