#include "foundation/ServerLoggerProvider.h"

#include <chrono>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/StringExtensions.h"

namespace Orvane {
namespace {

constexpr std::string_view kName = "ServerLoggerProvider";

std::function<DataElement(std::string_view)> configuration;

}  // namespace

void ServerLoggerProvider::SetConfigurationSource(std::function<DataElement(std::string_view)> source) {
  configuration = std::move(source);
}

void ServerLoggerProvider::OnStarted() {
  Scenes::KeepAlive(Host());
  oldProvider_ = CoreLogger::Provider();
  CoreLogger::SetProvider(*this);
  Connect();
}

CoreLogger::LogAction ServerLoggerProvider::LogTrace() {
  return ActionFor("trace", oldProvider_->LogTrace());
}
CoreLogger::LogAction ServerLoggerProvider::LogInfo() {
  return ActionFor("info", oldProvider_->LogInfo());
}
CoreLogger::LogAction ServerLoggerProvider::LogDebug() {
  return ActionFor("debug", oldProvider_->LogDebug());
}
CoreLogger::LogAction ServerLoggerProvider::LogNotice() {
  return ActionFor("notice", oldProvider_->LogNotice());
}
CoreLogger::LogAction ServerLoggerProvider::LogWarning() {
  return ActionFor("warning", oldProvider_->LogWarning());
}
CoreLogger::LogAction ServerLoggerProvider::LogError() {
  return ActionFor("error", oldProvider_->LogError());
}
CoreLogger::LogAction ServerLoggerProvider::LogCritical() {
  return ActionFor("critical", oldProvider_->LogCritical());
}

// The log keeps its actions to the end of the program, longer than this object lives.
CoreLogger::LogAction ServerLoggerProvider::ActionFor(std::string_view severity,
                                                      CoreLogger::LogAction fallback) {
  if (!passthrough) fallback = nullptr;
  return [self = Ref(this), severity, fallback = std::move(fallback)](std::string_view module,
                                                                      std::string_view message) {
    if (self) self->SendLine(severity, module, message);
    if (fallback) fallback(module, message);
  };
}

void ServerLoggerProvider::SendLine(std::string_view severity, std::string_view module,
                                    std::string_view message) {
  if (!IsConnected()) return;
  using Clock = std::chrono::steady_clock;
  const auto start = Clock::now();
  try {
    socket_.Send(
        ToByteArray(Format("+log|OrvaneLog|{0}|{1}|{2}:{3}\r\n", module, severity, Time::Now(), message)));
  } catch (const SocketError& error) {
    Log::Info(Format("ServerLoggerProvider: socket.Send fail {0} {1}", passthrough ? 1 : 2, error.what()));
    // A server that does not read would hold the game up at every line.
    if (Clock::now() - start >= std::chrono::milliseconds(sendTimeout)) socket_.Close();
  }
}

bool ServerLoggerProvider::HasSavedServerAddress() const {
  return !QvPlayerPrefs::GetValue(IP_KEY, "").empty() && QvPlayerPrefs::GetValue(PORT_KEY, 0) != 0;
}

ServerAddress ServerLoggerProvider::GetServerAddress() const {
  if (HasSavedServerAddress())
    return {QvPlayerPrefs::GetValue(IP_KEY, ""), QvPlayerPrefs::GetValue(PORT_KEY, 0)};
  const DataElement found = configuration ? configuration("serverLogger") : DataElement::Null();
  return found.IsNull() ? defaultServer : ServerAddress{found["ip"], found["port"]};
}

void ServerLoggerProvider::SetServerAddress(const std::string& ip, int port) {
  QvPlayerPrefs::SetValue(IP_KEY, ip);
  QvPlayerPrefs::SetValue(PORT_KEY, port);
}

void ServerLoggerProvider::Connect() {
  socket_.Close();
  CoreLogger::LogDebug(kName, "creating socket...");
  try {
    const ServerAddress address = GetServerAddress();
    CoreLogger::LogInfo(kName, "server is in " + address.ToString());
    if (address.port <= 0 || address.port > 0xFFFF) throw SocketError("no port: " + address.ToString());
    socket_.Connect(address.ip, static_cast<std::uint16_t>(address.port),
                    std::chrono::milliseconds(sendTimeout));
    for (const std::string& module : CoreLogger::Modules())
      socket_.Send(ToByteArray(Format("+node|{0}|OrvaneLog\r\n", module)));
  } catch (const std::exception& error) {
    socket_.Close();
    CoreLogger::LogWarning(kName, std::string("failed to connect to socket: ") + error.what());
    return;
  }
  // Whatever the log lets through.
  LogDebug()(kName, "provider set");
}

void ServerLoggerProvider::Members(MemberList& list) {
  Component::Members(list);
  list("defaultServer", defaultServer);
  list("passthrough", passthrough);
  list("sendTimeout", sendTimeout);
}

}  // namespace Orvane
