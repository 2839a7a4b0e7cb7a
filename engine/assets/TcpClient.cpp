#include "engine/assets/TcpClient.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <utility>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

[[noreturn]] void Fail(int error) {
  throw SocketError(std::strerror(error));
}

// Waits until the socket takes bytes or has failed.
void WaitUntilReady(int socket, Clock::time_point end) {
  for (;;) {
    const auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
    pollfd entry{socket, POLLOUT, 0};
    const int count = ::poll(&entry, 1, static_cast<int>(std::clamp<long long>(left, 0, 1 << 30)));
    if (count > 0) return;
    if (count == 0) Fail(ETIMEDOUT);
    if (errno != EINTR) Fail(errno);
  }
}

}  // namespace

TcpClient::TcpClient(TcpClient&& other) noexcept
    : socket_(std::exchange(other.socket_, -1)),
      isConnected_(std::exchange(other.isConnected_, false)),
      sendTimeout_(other.sendTimeout_) {}

TcpClient& TcpClient::operator=(TcpClient&& other) noexcept {
  std::swap(socket_, other.socket_);
  std::swap(isConnected_, other.isConnected_);
  std::swap(sendTimeout_, other.sendTimeout_);
  return *this;
}

bool TcpClient::IsAddress(const std::string& ipv4) {
  in_addr address;
  return ::inet_pton(AF_INET, ipv4.c_str(), &address) == 1;
}

void TcpClient::Open() {
  Close();
  socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (socket_ < 0) Fail(errno);
}

void TcpClient::Connect(const std::string& ipv4, std::uint16_t port, std::chrono::milliseconds sendTimeout) {
  if (socket_ < 0 || isConnected_) Open();
  TcpClient fresh = std::move(*this);  // closes the socket when the rest fails
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(port);
  if (::inet_pton(AF_INET, ipv4.c_str(), &address.sin_addr) != 1)
    throw SocketError("no IPv4 address: " + ipv4);
  if (::connect(fresh.socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
    if (errno != EINPROGRESS && errno != EINTR) Fail(errno);
    WaitUntilReady(fresh.socket_, Clock::now() + sendTimeout);
    int error = 0;
    socklen_t size = sizeof error;
    ::getsockopt(fresh.socket_, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error != 0) Fail(error);
  }
  fresh.isConnected_ = true;
  fresh.sendTimeout_ = sendTimeout;
  *this = std::move(fresh);
}

std::size_t TcpClient::Send(std::string_view bytes) {
  if (!Connected()) Fail(ENOTCONN);
  const auto end = Clock::now() + sendTimeout_;
  std::size_t sent = 0;
  while (sent < bytes.size()) {
    // Without MSG_NOSIGNAL a closed server would end the program.
    const ssize_t count = ::send(socket_, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
    if (count >= 0) {
      sent += static_cast<std::size_t>(count);
    } else if (errno == EAGAIN) {
      WaitUntilReady(socket_, end);
    } else if (errno != EINTR) {
      Fail(errno);
    }
  }
  return sent;
}

void TcpClient::Close() {
  if (socket_ >= 0) ::close(socket_);
  socket_ = -1;
  isConnected_ = false;
}

}  // namespace engine
