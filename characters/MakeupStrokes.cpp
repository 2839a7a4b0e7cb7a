#include "characters/MakeupStrokes.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/core/Number.h"

namespace Tamsel {
namespace {

constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr int kSteps = 4095;           // two digits for each coordinate
constexpr std::size_t kPointSize = 4;  // in digits
// Minutes of painting. Even one stroke for each point is no longer as a text.
constexpr std::size_t kMostPoints = 20000, kMostText = 20 * kMostPoints;
// So many that minutes pass before the next ones go.
constexpr std::size_t kKeptPoints = 15000;

void WriteNumber(std::string& text, float part) {
  const auto steps = static_cast<std::size_t>(std::lround(part * kSteps));
  text += kDigits[steps / 64];
  text += kDigits[steps % 64];
}

// Below 0 when the two are no digits.
float ReadNumber(std::string_view text) {
  const auto high = kDigits.find(text[0]), low = kDigits.find(text[1]);
  if (high == kDigits.npos || low == kDigits.npos) return -1;
  return static_cast<float>(high * 64 + low) / kSteps;
}

// Calls "take" for each part.
template <class Take>
void Split(std::string_view text, char separator, const Take& take) {
  while (!text.empty()) {
    const std::size_t end = text.find(separator);
    take(text.substr(0, end));
    if (end == text.npos) return;
    text.remove_prefix(end + 1);
  }
}

std::vector<Vector2> ReadStroke(std::string_view text) {
  std::vector<Vector2> points;
  for (; text.size() >= kPointSize; text.remove_prefix(kPointSize)) {
    const Vector2 point(ReadNumber(text), ReadNumber(text.substr(2)));
    if (point.x >= 0 && point.y >= 0) points.push_back(point);
  }
  return points;
}

}  // namespace

bool DropOldest(std::vector<MakeupCoat>& coats) {
  std::size_t count = 0;
  for (const MakeupCoat& coat : coats) {
    for (const auto& stroke : coat.strokes) count += stroke.size();
  }
  if (count <= kMostPoints) return false;
  std::size_t room = kKeptPoints;
  for (MakeupCoat& coat : coats | std::views::reverse) {
    for (auto& stroke : coat.strokes | std::views::reverse) {
      const std::size_t kept = std::min(stroke.size(), room);
      stroke.erase(stroke.begin(), stroke.end() - static_cast<std::ptrdiff_t>(kept));
      room -= kept;
    }
  }
  std::erase_if(coats, [](MakeupCoat& coat) {
    return std::erase_if(coat.strokes, [](const auto& stroke) { return stroke.empty(); }) > 0 &&
           coat.strokes.empty();
  });
  return true;
}

Vector2 SnapStroke(Vector2 point) {
  return glm::round(glm::clamp(point, 0.0f, 1.0f) * static_cast<float>(kSteps)) / static_cast<float>(kSteps);
}

std::string WriteCoats(const std::vector<MakeupCoat>& coats) {
  std::string text;
  for (const MakeupCoat& coat : coats) {
    if (!text.empty()) text += ';';
    text += std::to_string(coat.index);
    char separator = ':';
    for (const auto& stroke : coat.strokes) {
      text += std::exchange(separator, ',');
      for (const Vector2& point : stroke) {
        WriteNumber(text, point.x);
        WriteNumber(text, point.y);
      }
    }
  }
  return text;
}

std::vector<MakeupCoat> ReadCoats(std::string_view text) {
  std::vector<MakeupCoat> coats;
  if (text.size() > kMostText) return coats;
  Split(text, ';', [&](std::string_view part) {
    const std::size_t colon = part.find(':');
    const auto index = ParseInt32(std::string(part.substr(0, colon)));
    if (!index) return;
    MakeupCoat coat{*index, {}};
    if (colon != part.npos) {
      Split(part.substr(colon + 1), ',', [&](std::string_view stroke) {
        if (auto points = ReadStroke(stroke); !points.empty()) coat.strokes.push_back(std::move(points));
      });
      if (coat.strokes.empty()) return;
    }
    coats.push_back(std::move(coat));
  });
  return coats;
}

}  // namespace Tamsel
