#include "engine/assets/TcpClient.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <utility>

namespace engine {
namespace {

using namespace std::chrono_literals;

// Listens on this machine. Connections wait until they are accepted.
class Listener {
 public:
  explicit Listener(int waiting) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    EXPECT_EQ(::bind(socket_, reinterpret_cast<sockaddr*>(&address), size), 0);
    EXPECT_EQ(::listen(socket_, waiting), 0);
    EXPECT_EQ(::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size), 0);
    port = ntohs(address.sin_port);
  }
  ~Listener() { ::close(socket_); }
  int Accept() const { return ::accept(socket_, nullptr, nullptr); }

  std::uint16_t port = 0;

 private:
  const int socket_;
};

TEST(TcpClientTest, SendsAllAndSurvivesAServerThatHangsUp) {
  const Listener listener(4);
  TcpClient client;
  client.Connect("127.0.0.1", listener.port, 1s);
  const int server = listener.Accept();
  EXPECT_EQ(client.Send("hello\n"), 6u);
  char received[16];
  EXPECT_EQ(::recv(server, received, sizeof received, 0), 6);

  ::close(server);
  EXPECT_THROW(for (int i = 0; i < 100; ++i) client.Send("more"), SocketError);
  client.Close();
  EXPECT_FALSE(client.Connected());
  EXPECT_THROW(client.Send("more"), SocketError);
}

TEST(TcpClientTest, WaitsNoLongerThanTheTimeOut) {
  const Listener listener(0);
  TcpClient client, next;
  client.Connect("127.0.0.1", listener.port, 200ms);
  EXPECT_THROW(client.Send(std::string(64 << 20, 'x')), SocketError);  // nobody reads
  // The one place in the queue is taken, so that nobody answers.
  EXPECT_THROW(next.Connect("127.0.0.1", listener.port, 200ms), SocketError);
  EXPECT_FALSE(next.Connected());
}

TEST(TcpClientTest, WhatCannotBeReachedFails) {
  TcpClient client;
  const std::uint16_t port = Listener(1).port;
  EXPECT_THROW(client.Connect("127.0.0.1", port, 1s), SocketError);
  EXPECT_THROW(client.Connect("localhost", port, 1s), SocketError);
  EXPECT_FALSE(client.Connected());
}

}  // namespace
}  // namespace engine
