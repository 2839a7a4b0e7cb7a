#include "content/art/common/Files.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <thread>
#include <vector>

namespace art {

void WriteFile(const std::filesystem::path& path, std::span<const std::byte> bytes) {
  std::error_code error;
  std::filesystem::create_directories(path.parent_path(), error);
  std::ofstream file(path, std::ios::binary | std::ios::trunc);
  file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  file.close();
  if (file) return;
  std::fprintf(stderr, "cannot write %s\n", path.c_str());
  std::exit(1);
}

void WriteFile(const std::filesystem::path& path, std::string_view text) {
  WriteFile(path, std::as_bytes(std::span(text.data(), text.size())));
}

void Parallel(int count, const std::function<void(int)>& work) {
  std::atomic<int> next = 0;
  auto run = [&] {
    for (int i = next++; i < count; i = next++) work(i);
  };
  std::vector<std::jthread> threads;
  const char* wish = std::getenv("ART_THREADS");
  const int cores = wish ? std::atoi(wish) : static_cast<int>(std::thread::hardware_concurrency());
  const int others = std::min(count, cores) - 1;
  for (int i = 0; i < others; ++i) threads.emplace_back(run);
  run();
}

}  // namespace art
