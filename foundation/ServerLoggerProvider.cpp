#include "foundation/ServerLoggerProvider.h"

#include <chrono>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/CaughtError.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/StringExtensions.h"
#include "foundation/Task.h"

namespace Orvane {
namespace {

constexpr std::string_view kName = "ServerLoggerProvider";
constexpr std::string_view kSeverities[] = {"trace",   "info",  "debug",   "notice",
                                            "warning", "error", "critical"};

std::function<DataElement(std::string_view)> configuration;

}  // namespace

void ServerLoggerProvider::SetConfigurationSource(std::function<DataElement(std::string_view)> source) {
  configuration = std::move(source);
}

void ServerLoggerProvider::OnStarted() {
  Scenes::KeepAlive(Host());
  old_ = CoreLogger::Actions();
  CoreLogger::SetProvider(*this);
  Connect();
}

// The log keeps its actions to the end of the program, longer than this object lives.
CoreLogger::LogAction ServerLoggerProvider::ActionFor(std::size_t severity) {
  return [self = Ref(this), word = kSeverities[severity], fallback = passthrough ? old_[severity] : nullptr](
             std::string_view module, std::string_view message) {
    if (self) self->SendLine(word, module, message);
    if (fallback) fallback(module, message);
  };
}

void ServerLoggerProvider::SendLine(std::string_view severity, std::string_view module,
                                    std::string_view message) {
  if (!socket_) return;
  using Clock = std::chrono::steady_clock;
  const auto start = Clock::now();
  try {
    socket_->Send(
        ToByteArray(Format("+log|OrvaneLog|{0}|{1}|{2}:{3}\r\n", module, severity, Time::Now(), message)));
  } catch (const SocketError& error) {
    Log::Info(Format("ServerLoggerProvider: socket.Send fail {0} {1}", passthrough ? 1 : 2, error.what()));
    // A server that does not read would hold the game up at every line.
    const bool isSlow = Clock::now() - start >= std::chrono::milliseconds(sendTimeout);
    if (isSlow && IsConnected()) socket_.reset();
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

ServerAddress ServerLoggerProvider::GetRemoteEndPoint() const {
  const ServerAddress server = GetServerAddress();
  if (!TcpClient::IsAddress(server.ip) || server.port <= 0 || server.port > 0xFFFF)
    throw SocketError("no address with a port: " + server.ToString());
  return server;
}

void ServerLoggerProvider::SetServerAddress(const std::string& ip, int port) {
  QvPlayerPrefs::SetValue(IP_KEY, ip);
  QvPlayerPrefs::SetValue(PORT_KEY, port);
}

void ServerLoggerProvider::Connect() {
  socket_.reset();
  CoreLogger::LogDebug(kName, "creating socket...");
  try {
    socket_.emplace().Open();
    CoreLogger::LogInfo(kName, "socket created");
  } catch (const SocketError&) {
    const auto [message, stack] = CaughtError::Now();
    return GiveUp(
        Format("failed to create socket: {0}, stack: {1} - reverting to previous logger", message, stack));
  }
  try {
    const ServerAddress server = GetRemoteEndPoint();
    CoreLogger::LogInfo(kName, "server is in " + server.ToString());
    socket_->Connect(server.ip, static_cast<std::uint16_t>(server.port),
                     std::chrono::milliseconds(sendTimeout));
    NameModules();
  } catch (const std::exception& error) {
    return GiveUp(std::string("failed to connect to socket: ") + error.what());
  }
  // Whatever the log lets through.
  LogDebug()(kName, "provider set");
}

void ServerLoggerProvider::NameModules() {
  for (const std::string& module : CoreLogger::Modules()) {
    try {
      socket_->Send(ToByteArray(Format("+node|{0}|OrvaneLog\r\n", module)));
    } catch (const SocketError&) {
      SafeFire(old_[4], kName, "failed to send registraion of module " + module);
      throw;
    }
  }
}

// From then on all lines go to the provider before this one. The warning still fails at the closed socket:
// without "passthrough", that is all the console ever hears of it.
void ServerLoggerProvider::GiveUp(const std::string& reason) {
  socket_->Close();
  CoreLogger::LogWarning(kName, reason);
  socket_.reset();
}

void ServerLoggerProvider::Members(MemberList& list) {
  Component::Members(list);
  list("defaultServer", defaultServer);
  list("passthrough", passthrough);
  list("sendTimeout", sendTimeout);
}

}  // namespace Orvane
