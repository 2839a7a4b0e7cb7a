#include "content/art/common/Files.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

namespace art {
namespace {

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
  std::fprintf(stderr, "%s %s\n", what, path.c_str());
  std::_Exit(1);  // other threads are still at work
}

}  // namespace

void WriteFile(const std::filesystem::path& path, std::span<const std::byte> bytes) {
  static std::mutex mutex;
  static std::set<std::filesystem::path> written;
  if (std::scoped_lock lock(mutex); !written.insert(path).second) Fail("two descriptions make", path);
  std::error_code error;
  std::filesystem::create_directories(path.parent_path(), error);
  std::ofstream file(path, std::ios::binary | std::ios::trunc);
  file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  file.close();
  if (!file) Fail("cannot write", path);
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
