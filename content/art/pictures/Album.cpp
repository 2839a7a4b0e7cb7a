#include "content/art/pictures/Album.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

#include "content/art/common/Files.h"

namespace art {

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
    Canvas canvas(size.width, size.height, size.marginX, size.marginY);
    entry.draw(canvas);
    // Only backgrounds have more colours than a palette holds.
    const bool isBackground = entry.path.starts_with("ui/backgrounds/") || entry.path.starts_with("stage/");
    WritePng(resources / (entry.path + ".png"), canvas.Finish(), isBackground ? Colours::All : Colours::Few);
  });
}

}  // namespace art
