#include "engine/core/Log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>

namespace engine {
namespace {

void WriteToConsole(const LogLine& line) {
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
