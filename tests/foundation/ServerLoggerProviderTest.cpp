#include "foundation/ServerLoggerProvider.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/scene/Time.h"
#include "foundation/QvPlayerPrefs.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;

class LogServer {
 public:
  LogServer() : listener_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    // So small that a client soon has to wait.
    const int room = 4096;
    ::setsockopt(listener_, SOL_SOCKET, SO_RCVBUF, &room, sizeof room);
    if (::bind(listener_, any, size) != 0 || ::listen(listener_, 4) != 0) ADD_FAILURE() << "no server";
    ::getsockname(listener_, any, &size);
    port_ = ntohs(address.sin_port);
  }
  ~LogServer() {
    HangUp();
    ::close(listener_);
  }

  int Port() const { return port_; }
  void Accept() {
    HangUp();
    client_ = ::accept(listener_, nullptr, nullptr);
  }
  void HangUp() {
    if (client_ >= 0) ::close(std::exchange(client_, -1));
  }
  // All that comes until the text ends so.
  std::string ReadUntil(std::string_view ending) {
    std::string text;
    pollfd entry{client_, POLLIN, 0};
    while (!text.ends_with(ending) && ::poll(&entry, 1, 2000) == 1) {
      char part[4096];
      const auto count = ::recv(client_, part, sizeof part, 0);
      if (count <= 0) break;
      text.append(part, static_cast<std::size_t>(count));
    }
    return text;
  }

 private:
  int listener_, client_ = -1, port_ = 0;
};

class ServerLoggerProviderTest : public GameTest {
 protected:
  ~ServerLoggerProviderTest() override {
    static ConsoleLoggerProvider console;
    CoreLogger::SetProvider(console);
    ServerLoggerProvider::SetConfigurationSource(nullptr);
    QvPlayerPrefs::DeleteAll();
  }

  Ref<ServerLoggerProvider> Start(int port, bool passthrough = true) {
    const auto provider = SceneObject::Create("logger")->Add<ServerLoggerProvider>();
    provider->defaultServer.port = port;
    provider->passthrough = passthrough;
    provider->sendTimeout = 100;
    Frames(1);
    return provider;
  }
};

TEST_F(ServerLoggerProviderTest, NamesModulesThenSendsLines) {
  LogServer server;
  const auto provider = Start(server.Port());
  server.Accept();
  EXPECT_TRUE(provider->IsConnected());
  const std::string greeting = server.ReadUntil("provider set\r\n");
  EXPECT_THAT(greeting, StartsWith("+node|Default|OrvaneLog\r\n"));
  EXPECT_THAT(greeting, HasSubstr("\r\n+log|OrvaneLog|ServerLoggerProvider|debug|"));

  ForgetLog();
  CoreLogger::LogWarning("Café", "late | é");
  const std::string time = Format("{0}", Time::Now());
  EXPECT_EQ(server.ReadUntil("\r\n"), "+log|OrvaneLog|Caf?|warning|" + time + ":late | ?\r\n");
  EXPECT_TRUE(HasLogged("Café:late | é")) << "the console gets it too";

  provider->Connect();
  server.Accept();
  EXPECT_THAT(server.ReadUntil("provider set\r\n"), StartsWith("+node|Default|OrvaneLog\r\n"));
}

TEST_F(ServerLoggerProviderTest, GoesOnWithoutAServer) {
  int port = 0;
  { port = LogServer().Port(); }
  EXPECT_FALSE(Start(port)->IsConnected());
  EXPECT_TRUE(HasLogged("failed to connect to socket: "));
  CoreLogger::LogError("still here");
  EXPECT_TRUE(HasLogged("Default:still here"));
}

TEST_F(ServerLoggerProviderTest, TellsTheConsoleOnlyOfItsFailureWithoutPassthrough) {
  int port = 0;
  { port = LogServer().Port(); }
  Start(port, false);
  CoreLogger::LogError("lost");
  ASSERT_EQ(Logged().size(), 1u);
  EXPECT_THAT(Logged()[0].text, StartsWith("ServerLoggerProvider: socket.Send fail 2 "));
}

TEST_F(ServerLoggerProviderTest, GoesOnWithAnAddressThatIsNone) {
  QvPlayerPrefs::SetValue(ServerLoggerProvider::IP_KEY, "my desktop");
  QvPlayerPrefs::SetValue(ServerLoggerProvider::PORT_KEY, 28777);
  EXPECT_FALSE(Start(1)->IsConnected());
  EXPECT_TRUE(HasLogged("failed to connect to socket: "));
}

TEST_F(ServerLoggerProviderTest, GoesOnWhenTheServerHangsUp) {
  LogServer server;
  Start(server.Port());
  server.Accept();
  server.HangUp();
  for (int i = 0; i < 3; ++i) CoreLogger::LogError(Format("line {0}", i));
  EXPECT_TRUE(HasLogged("ServerLoggerProvider: socket.Send fail 1 "));
  EXPECT_TRUE(HasLogged("Default:line 2"));
}

TEST_F(ServerLoggerProviderTest, WaitsOnlyOnceForAServerThatDoesNotRead) {
  LogServer server;
  const auto provider = Start(server.Port());
  server.Accept();
  const std::string line(1 << 20, 'x');
  for (int i = 0; i < 100 && provider->IsConnected(); ++i) CoreLogger::LogError(line);
  EXPECT_FALSE(provider->IsConnected());
}

TEST_F(ServerLoggerProviderTest, ChoosesTheSavedThenTheConfiguredAddress) {
  const auto provider = SceneObject::Create("logger")->Add<ServerLoggerProvider>();
  EXPECT_EQ(provider->GetServerAddress().ToString(), "127.0.0.1:28777");
  ServerLoggerProvider::SetConfigurationSource([](std::string_view id) {
    return id == "serverLogger" ? DataElement::Parse(R"({"ip": "10.0.0.1", "port": 7})")
                                : DataElement::Null();
  });
  EXPECT_EQ(provider->GetServerAddress().ToString(), "10.0.0.1:7");
  provider->SetServerAddress("10.0.0.2", 0);
  EXPECT_EQ(provider->GetServerAddress().ToString(), "10.0.0.1:7") << "without a port it does not count";
  provider->SetServerAddress("10.0.0.2", 8);
  EXPECT_EQ(provider->GetServerAddress().ToString(), "10.0.0.2:8");
}

}  // namespace
}  // namespace Orvane
