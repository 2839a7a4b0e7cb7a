#include "engine/core/Log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
namespace {

// A fault in every frame would write sixty lines a second, and hide all others.
class Repeats {
 public:
  // How often the line has come without a pause of a second. The log's lock guards this.
  int Count(const LogLine& line) {
    const auto now = std::chrono::steady_clock::now();
    std::erase_if(recent_, [now](const Recent& old) { return now - old.time > std::chrono::seconds(1); });
    for (Recent& old : recent_) {
      if (old.kind != line.kind || old.tag != line.tag || old.text != line.text) continue;
      old.time = now;
      return ++old.count;
    }
    recent_.push_back({line.kind, std::string(line.tag), std::string(line.text), now});
    return 1;
  }

 private:
  struct Recent {
    LogKind kind;
    std::string tag, text;
    std::chrono::steady_clock::time_point time;
    int count = 1;
  };
  std::vector<Recent> recent_;
};

// 1, 10, 100 and so on.
bool IsPowerOfTen(int number) {
  while (number % 10 == 0) number /= 10;
  return number == 1;
}

void WriteToConsole(const LogLine& line) {
  static Repeats* const repeats = new Repeats;  // what ends after main may still log
  const int count = line.kind == LogKind::Info ? 1 : repeats->Count(line);
  if (!IsPowerOfTen(count)) return;

  struct Look {
    const char *prefix, *colour;
  };
  static constexpr Look kLooks[] = {
      {"", ""}, {"Warning: ", "\033[33m"}, {"Error: ", "\033[31m"}, {"Exception: ", "\033[31m"}};

  const bool isInfo = line.kind == LogKind::Info;
  const bool isColoured = !isInfo && isatty(STDERR_FILENO);
  const Look& look = kLooks[static_cast<int>(line.kind)];
  std::string text = isColoured ? look.colour : "";
  text += look.prefix;
  if (!line.tag.empty()) text.append("[").append(line.tag).append("] ");
  text += line.text;
  if (count > 1) text += " (" + std::to_string(count) + " times)";
  if (isColoured) text += "\033[0m";
  text += '\n';

  // Each line is out before the next one, so that a crash loses none and both outputs stay in order.
  std::FILE* const out = isInfo ? stdout : stderr;
  std::fwrite(text.data(), 1, text.size(), out);
  std::fflush(out);
}

struct State {
  std::recursive_mutex lock;
  std::shared_ptr<const Log::Handler> handler = std::make_shared<const Log::Handler>(WriteToConsole);
  std::atomic<LogFilter> filter = LogFilter::All;
};

// Never destroyed: what ends after main may still log.
State& Shared() {
  static State* const state = new State;
  return *state;
}

thread_local bool isInHandler = false;

std::string FrameText(void* address) {
  char text[32];
  std::snprintf(text, sizeof text, "%p", address);
  Dl_info info;
  if (!dladdr(address, &info)) return text;
  if (info.dli_sname) {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : info.dli_sname;
  }
  // As tools for debugging information take it.
  std::snprintf(text, sizeof text, "+0x%zx",
                static_cast<std::size_t>(static_cast<char*>(address) - static_cast<char*>(info.dli_fbase)));
  return std::string(info.dli_fname) + text;
}

}  // namespace

std::string LogLine::CallStack() const {
  void* addresses[64];
  const int count = backtrace(addresses, 64);
  std::string stack;
  for (int i = 1; i < count; ++i) stack += FrameText(addresses[i]) + '\n';
  return stack;
}

void Log::Write(LogKind kind, std::string_view tag, std::string_view text) {
  State& state = Shared();
  if (kind == LogKind::Info && state.filter == LogFilter::WarningsAndErrors) return;

  const LogLine line{kind, tag, text};
  const std::lock_guard lock(state.lock);
  if (isInHandler) return WriteToConsole(line);

  const auto handler = state.handler;  // stays alive when it replaces itself
  isInHandler = true;
  try {
    (*handler)(line);
  } catch (...) {
    // Whoever logs is often handling a fault already and must not get another one.
    WriteToConsole(line);
  }
  isInHandler = false;
}

LogFilter Log::Filter() {
  return Shared().filter;
}
void Log::SetFilter(LogFilter filter) {
  Shared().filter = filter;
}

Log::Handler Log::SetHandler(Handler handler) {
  if (!handler) handler = WriteToConsole;
  State& state = Shared();
  const std::lock_guard lock(state.lock);
  const auto previous = std::exchange(state.handler, std::make_shared<const Handler>(std::move(handler)));
  return *previous;
}

Logger& Log::Main() {
  static Logger logger;
  return logger;
}

}  // namespace engine
