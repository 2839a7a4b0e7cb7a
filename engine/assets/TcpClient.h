// A plain connection to a server, for sending only.
#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

struct SocketError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class TcpClient {
 public:
  TcpClient() = default;
  ~TcpClient() { Close(); }
  TcpClient(TcpClient&& other) noexcept;
  TcpClient& operator=(TcpClient&& other) noexcept;

  // IPv4, in numbers.
  static bool IsAddress(const std::string& ipv4);

  // Makes the socket for the next Connect, which otherwise makes its own. An open connection is closed first.
  void Open();
  // Waits for the connection, but no longer than the time-out, which then holds for each Send too. An open
  // connection is closed first.
  void Connect(const std::string& ipv4, std::uint16_t port, std::chrono::milliseconds sendTimeout);
  bool Connected() const { return isConnected_; }

  // Waits until all is handed over, and returns the number of bytes.
  std::size_t Send(std::string_view bytes);

  void Close();

 private:
  int socket_ = -1;
  bool isConnected_ = false;
  std::chrono::milliseconds sendTimeout_{};
};

}  // namespace engine
