// The program's log: one line each, informations on the standard output, warnings and errors on the error
// output. There a line that repeats frame after frame is written once, then at the tenth, hundredth, ...
// time. Any thread may log. A handler can take the console's place: a log window, a file, a test.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/core/Object.h"

namespace engine {

class Logger;

enum class LogKind { Info, Warning, Error, Exception };
enum class LogFilter { All, WarningsAndErrors };

struct LogLine {
  LogKind kind = LogKind::Info;
  std::string_view tag;  // empty for lines without one
  std::string_view text;

  // The calls that led here, one a line. It takes a while, so that only who wants it pays.
  std::string CallStack() const;
};

class Log {
 public:
  // Gets each line that passes the filter, on the thread that logs, one line at a time. The line lives for
  // the call only. To show it on the console as well, call the previous handler.
  using Handler = std::function<void(const LogLine&)>;

  static void Info(std::string_view text) { Write(LogKind::Info, {}, text); }
  static void Info(std::string_view tag, std::string_view text) { Write(LogKind::Info, tag, text); }
  static void Warning(std::string_view text) { Write(LogKind::Warning, {}, text); }
  static void Warning(std::string_view tag, std::string_view text) { Write(LogKind::Warning, tag, text); }
  static void Error(std::string_view text) { Write(LogKind::Error, {}, text); }
  static void Error(std::string_view tag, std::string_view text) { Write(LogKind::Error, tag, text); }
  static void Exception(std::string_view text) { Write(LogKind::Exception, {}, text); }
  static void Exception(std::string_view tag, std::string_view text) { Write(LogKind::Exception, tag, text); }

  static void Write(LogKind kind, std::string_view tag, std::string_view text);

  static LogFilter Filter();
  static void SetFilter(LogFilter filter);

  // Returns the previous handler, which is never empty: the first one writes to the console. An empty handler
  // brings the console back. Once this returns, the previous one runs on no other thread. What a handler logs
  // itself goes to the console only.
  static Handler SetHandler(Handler handler);

  // The same as an object, for code that gets its log injected.
  static Logger& Main();
};

class Logger : public Object {
 public:
  void Info(std::string_view text) { Log::Info(text); }
  void Info(std::string_view tag, std::string_view text) { Log::Info(tag, text); }
  void Warning(std::string_view text) { Log::Warning(text); }
  void Warning(std::string_view tag, std::string_view text) { Log::Warning(tag, text); }
  void Error(std::string_view text) { Log::Error(text); }
  void Error(std::string_view tag, std::string_view text) { Log::Error(tag, text); }
  void Exception(std::string_view text) { Log::Exception(text); }
  void Exception(std::string_view tag, std::string_view text) { Log::Exception(tag, text); }

  LogFilter Filter() const { return Log::Filter(); }
  void SetFilter(LogFilter filter) { Log::SetFilter(filter); }
  Log::Handler SetHandler(Log::Handler handler) { return Log::SetHandler(std::move(handler)); }
};

}  // namespace engine
