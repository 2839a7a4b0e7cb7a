#include "content/art/pictures/Album.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <numeric>
#include <string_view>

#include "content/art/common/Files.h"

namespace art {
namespace {

// Large screens have up to two pixels for each unit of the layout, and most pictures too. These gain nothing
// from it: they are large and plain, soft, in motion, or lie on models.
constexpr std::string_view kCoarse[] = {
    "ui/backgrounds/", "photo-", "stage/", "Contest_Scene/", "role/", "ui/particles/",
    // Light.
    "ui/effects/glow", "ui/effects/halo", "ui/effects/rays", "ui/effects/beam", "ui/effects/pool",
    "Bath/ripples", "ui/effects/half", "ui/effects/cheering", "ui/effects/sunburst"};

bool IsFine(std::string_view path) {
  return std::none_of(std::begin(kCoarse), std::end(kCoarse),
                      [path](std::string_view start) { return path.starts_with(start); });
}

}  // namespace

void Album::Add(std::string path, Size size, std::string use, std::function<void(Canvas&)> draw) {
  entries_.push_back({std::move(path), size, std::move(use), std::move(draw)});
}

void Album::Write(const std::filesystem::path& resources) const {
  std::string table = "picture,width,height,piece width,piece height,use\n";
  for (const Entry& entry : entries_) {
    const Size& size = entry.size;
    table += fmt::format("{},{},{},{},{},\"{}\"\n", entry.path, size.width + 2 * size.marginX,
                         size.height + 2 * size.marginY, size.width, size.height, entry.use);
  }
  WriteFile(resources / "ui/pictures.csv", table);

  // The largest first, so that no core is left alone with a background at the end.
  std::vector<int> order(entries_.size());
  std::iota(order.begin(), order.end(), 0);
  auto area = [this](int i) {
    const Size& size = entries_[static_cast<std::size_t>(i)].size;
    return size.width * size.height;
  };
  std::stable_sort(order.begin(), order.end(), [&](int a, int b) { return area(a) > area(b); });
  Parallel(static_cast<int>(order.size()), [&](int i) {
    const Entry& entry = entries_[static_cast<std::size_t>(order[static_cast<std::size_t>(i)])];
    const Size& size = entry.size;
    const bool isFine = IsFine(entry.path);
    Canvas canvas(size.width, size.height, size.marginX, size.marginY, isFine ? 2 : 1);
    entry.draw(canvas);
    // Only backgrounds have more colours than a palette holds.
    const bool isBackground = entry.path.starts_with("ui/backgrounds/") || entry.path.starts_with("photo-") ||
                              entry.path.starts_with("stage/") || entry.path.starts_with("ui/panels/friend-");
    WritePng(resources / (entry.path + (isFine ? "@2.png" : ".png")), canvas.Finish(),
             isBackground ? Colours::All : Colours::Few);
  });
}

}  // namespace art
