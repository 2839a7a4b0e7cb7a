// Sends the log to a log server, so that a developer can watch a phone's log on a desktop.
//
// Once its object starts, it takes the place of the log's provider, connects, names the log's modules and
// then sends one line for each message. The provider before it gets all lines too, unless "passthrough" is
// off. A server that is absent, hangs up or does not read never stops the game.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/assets/TcpClient.h"
#include "engine/scene/Component.h"
#include "foundation/CoreLogger.h"
#include "foundation/DataElement.h"
#include "foundation/ServerAddress.h"

namespace Orvane {

class ServerLoggerProvider : public Component, public CoreLogger::ILoggerProvider {
 public:
  // Preferences that hold an address of the developer's own.
  static constexpr std::string_view IP_KEY = "ServerLoggerProvider_IP_KEY";
  static constexpr std::string_view PORT_KEY = "ServerLoggerProvider_PORT_KEY";

  // Finds a configuration by its id; Null when there is none. The application sets it.
  static void SetConfigurationSource(std::function<DataElement(std::string_view id)> source);

  ServerAddress defaultServer{"127.0.0.1", 28777};
  bool passthrough = true;  // read when the provider is installed
  int sendTimeout = 1000;   // in milliseconds

  CoreLogger::LogAction LogTrace() override { return ActionFor(0); }
  CoreLogger::LogAction LogInfo() override { return ActionFor(1); }
  CoreLogger::LogAction LogDebug() override { return ActionFor(2); }
  CoreLogger::LogAction LogNotice() override { return ActionFor(3); }
  CoreLogger::LogAction LogWarning() override { return ActionFor(4); }
  CoreLogger::LogAction LogError() override { return ActionFor(5); }
  CoreLogger::LogAction LogCritical() override { return ActionFor(6); }

  bool HasSavedServerAddress() const;
  // The saved one, else that of the configuration "serverLogger", else the default.
  ServerAddress GetServerAddress() const;
  // The same. Throws a SocketError when that is no IPv4 address with a port; names are not looked up.
  ServerAddress GetRemoteEndPoint() const;
  // For the next Connect.
  void SetServerAddress(const std::string& ip, int port);

  // Closes an open connection first.
  void Connect();
  bool IsConnected() const { return socket_ && socket_->Connected(); }

  void OnStarted() override;
  void OnQuit() override { socket_.reset(); }
  void Members(MemberList& list) override;

 private:
  CoreLogger::LogAction ActionFor(std::size_t severity);
  void SendLine(std::string_view severity, std::string_view module, std::string_view message);
  void NameModules();
  void GiveUp(const std::string& reason);

  std::optional<TcpClient> socket_;
  CoreLogger::LogActions old_;  // of the provider before this one
};

}  // namespace Orvane
