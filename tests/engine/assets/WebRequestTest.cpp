#include "engine/assets/WebRequest.h"

#include <gmock/gmock.h>

#include <chrono>
#include <cstdio>
#include <string>
#include <thread>
#include <vector>

#include "engine/core/Files.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Texture.h"
#include "tests/support/EnvironmentVariable.h"
#include "tests/support/TestFolder.h"
#include "tests/support/WebServer.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;
using testing::StrCaseEq;

// Polls as the game may do: in a loop that lets no frame pass.
const WebRequest& Wait(const WebRequest& request) {
  const auto end = std::chrono::steady_clock::now() + 10s;
  while (!request.Done() && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(1ms);
  EXPECT_TRUE(request.Done()) << "it takes too long";
  return request;
}

std::size_t Count(std::string_view text, std::string_view part) {
  std::size_t count = 0;
  for (std::size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
  return count;
}

TEST(WebRequestTest, EveryStatusIsAResult) {
  WebServer server;
  const struct {
    int status;
    const char* line;
  } cases[] = {
      {200, "HTTP/1.1 200 OK"},        {301, "HTTP/1.1 301 Moved Permanently"},
      {404, "HTTP/1.1 404 Not Found"}, {500, "HTTP/1.1 500 Internal Server Error"},
      {555, "HTTP/1.1 555"},
  };
  for (const auto& [status, line] : cases) {
    server.Answer("/", {.status = status,
                        .body = "body",
                        .headers = {{"Location", server.Address("/elsewhere")}, {"X-A", "1"}, {"x-a", "2"}}});
    WebRequest request = WebRequest::Get(server.Address());
    Wait(request);
    EXPECT_THAT(request.Error(), IsEmpty());
    EXPECT_EQ(request.Status(), status);
    EXPECT_EQ(request.Text(), "body");
    EXPECT_EQ(request.Received(), 4u);
    EXPECT_THAT(request.Headers(), Contains(Pair("NULL", line)));
    EXPECT_EQ(request.Headers().find("X-a")->second, "1, 2");
  }
  EXPECT_EQ(server.Requests().size(), std::size(cases)) << "a redirect was followed";
}

TEST(WebRequestTest, AnswersCanBePicturesAndSounds) {
  // Four samples, 8,000 a second.
  const std::string sound(
      "RIFF\x2c\0\0\0WAVEfmt "
      "\x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\x08\0\0\0\0\1\0\2\0\3\0\4",
      52);
  Texture source(3, 2);
  source.SetPixel(2, 1, Colour(1, 0, 0));
  const std::vector<std::byte> picture = source.EncodePng();
  WebServer server;
  server.Answer("/sound", {.body = sound});
  server.Answer("/picture", {.body = {reinterpret_cast<const char*>(picture.data()), picture.size()}});
  server.Answer("/neither", {.body = "neither of them, but long enough for both"});

  const auto shown = Wait(WebRequest::Get(server.Address("/picture"))).Picture();
  ASSERT_TRUE(shown);
  EXPECT_EQ(shown->Width(), 3);
  EXPECT_EQ(shown->Pixel(2, 1), Colour(1, 0, 0));
  const auto heard = Wait(WebRequest::Get(server.Address("/sound"))).Sound();
  ASSERT_TRUE(heard);
  EXPECT_NEAR(heard->Length(), 4 / 8000.0f, 1e-6f);
  for (const char* path : {"/neither", "/missing"}) {
    const WebRequest request = WebRequest::Get(server.Address(path));
    Wait(request);
    EXPECT_FALSE(request.Picture() || request.Sound()) << path;
  }
}

TEST(WebRequestTest, SendsAllHeadersOnce) {
  WebServer server;
  const std::string body(3000, 'x');  // long enough for an "Expect" header
  const WebHeaders headers{{"token", ""}, {"Content-Type", "application/json"}, {"Content-Length", "1"}};
  Wait(WebRequest::Get(server.Address("/a path?a=b c&d=\xc3\xa4"), headers));
  Wait(WebRequest::Post(server.Address("/post"), body, headers));
  Wait(WebRequest::Post(server.Address("/empty"), ""));

  const auto requests = server.Requests();
  ASSERT_EQ(requests.size(), 3u);
  const std::string lengths[] = {"0", "3000", "0"};
  for (std::size_t i = 0; i < 3; ++i) {
    SCOPED_TRACE(requests[i].raw);
    EXPECT_EQ(Count(requests[i].raw, "Content-Length: " + lengths[i] + "\r\n"), 1u);
    EXPECT_EQ(Count(requests[i].raw, "Content-Length"), 1u);
    EXPECT_THAT(requests[i].raw, Not(HasSubstr("Expect")));
    if (i == 2) break;
    EXPECT_THAT(requests[i].raw, HasSubstr("\r\ntoken:\r\n"));
    EXPECT_EQ(Count(requests[i].raw, "Content-Type: application/json\r\n"), 1u);
  }
  EXPECT_EQ(requests[0].method, "GET");
  EXPECT_THAT(requests[0].target, StrCaseEq("/a%20path?a=b+c&d=%C3%A4"));
  EXPECT_EQ(requests[1].method, "POST");
  EXPECT_EQ(requests[1].body, body);
}

TEST(WebRequestTest, BrokenTransfersAreErrors) {
  WebServer server;
  server.Answer("/before", {.drop = WebAnswer::Drop::BeforeAnswer});
  server.Answer("/within", {.body = "12345678", .drop = WebAnswer::Drop::WithinBody});
  server.Answer("/long", {.body = "12345678"});
  std::string unreachable;
  { unreachable = WebServer().Address(); }
  const struct {
    std::string address;
    std::size_t received;
  } cases[] = {
      {server.Address("/before"), 0},
      {server.Address("/within"), 4},
      {unreachable, 0},
      {"ftp://127.0.0.1/", 0},
      {"", 0},
      {"no address", 0},
      {"file:///no/such/file", 0},
  };
  for (const auto& [address, received] : cases) {
    SCOPED_TRACE(address);
    const WebRequest request = WebRequest::Get(address);
    Wait(request);
    EXPECT_THAT(request.Error(), Not(IsEmpty()));
    EXPECT_THAT(request.Text(), IsEmpty());
    EXPECT_EQ(request.Received(), received);
  }

  WebRequest limited = WebRequest::Get(server.Address("/long"));
  limited.SetLimit(7);
  EXPECT_THAT(Wait(limited).Error(), HasSubstr("longer than 7 bytes"));
  WebRequest fitting = WebRequest::Get(server.Address("/long"));
  Wait(fitting);
  fitting.SetLimit(8);
  EXPECT_THAT(fitting.Error(), IsEmpty());
  fitting.SetLimit(7);
  EXPECT_THAT(fitting.Error(), HasSubstr("longer than 7 bytes"));

  const std::size_t before = server.Requests().size();
  EXPECT_THAT(Wait(WebRequest::Get(server.Address(), {{"token", "a\r\nother: b"}})).Error(),
              HasSubstr("line break"));
  EXPECT_EQ(server.Requests().size(), before);
}

TEST(WebRequestTest, UnknownCertificatesAreRefused) {
  const TestFolder folder;
  const std::string command =
      "cd '" + folder.Path().string() +
      "' && openssl req -x509 -newkey rsa:2048 -nodes -keyout key -out certificate -days 1"
      " -subj /CN=127.0.0.1 -addext subjectAltName=IP:127.0.0.1 2>&1 && exec timeout 10"
      " openssl s_server -accept 127.0.0.1:0 -naccept 1 -www -cert certificate -key key 2>&1";
  FILE* const server = ::popen(command.c_str(), "r");
  std::string output;
  int port = 0;
  for (char line[256]; port == 0 && std::fgets(line, sizeof line, server); output += line) {
    std::sscanf(line, "ACCEPT 127.0.0.1:%d", &port);
  }
  ASSERT_NE(port, 0) << output;
  EXPECT_THAT(Wait(WebRequest::Get("https://127.0.0.1:" + std::to_string(port))).Error(),
              HasSubstr("certificate"));
  ::pclose(server);
}

TEST(WebRequestTest, EightRunAtOnceAndDroppedOnesMakeRoom) {
  WebServer server;
  server.Answer("", {.body = "x"});
  server.Hold();
  std::vector<WebRequest> requests;
  for (int i = 0; i < 12; ++i) requests.push_back(WebRequest::Get(server.Address("/" + std::to_string(i))));
  ASSERT_TRUE(server.WaitForRequests(8));
  std::this_thread::sleep_for(50ms);
  EXPECT_EQ(server.Requests().size(), 8u);
  EXPECT_EQ(WebRequest::Running(), 12);

  requests[0].Abort();
  EXPECT_TRUE(requests[0].Done());
  EXPECT_THAT(requests[0].Error(), Not(IsEmpty()));
  requests.erase(requests.begin());
  ASSERT_TRUE(server.WaitForRequests(9));
  requests.pop_back();  // still in the queue

  server.Release();
  for (const WebRequest& request : requests) EXPECT_EQ(Wait(request).Text(), "x");
  EXPECT_EQ(server.Requests().size(), 11u);
  EXPECT_EQ(WebRequest::Running(), 0);
}

TEST(WebRequestTest, NoProxyIsAskedForThisMachine) {
  const EnvironmentVariable proxy("http_proxy", "http://127.0.0.1:1"), none("no_proxy", std::nullopt);
  WebServer server;
  server.Answer("/", {.body = "body"});
  const WebRequest request = WebRequest::Get(server.Address());
  EXPECT_EQ(Wait(request).Text(), "body") << request.Error();
}

TEST(WebRequestTest, AServerThatStaysSilentTimesOut) {
  WebServer server;
  server.Hold();
  WebRequest::SetTimeout(1s);
  const WebRequest request = WebRequest::Get(server.Address());
  EXPECT_THAT(Wait(request).Error(), Not(IsEmpty()));
  EXPECT_EQ(request.Received(), 0u);
  WebRequest::SetTimeout(30s);
}

TEST(WebRequestTest, LocalFilesAreReadByTheirRawPath) {
  const TestFolder folder;
  const std::string path = folder / "a%20b c#d?.png";
  const std::string bytes("\x89PNG\0\n", 6);
  ASSERT_TRUE(Files::Write(path, bytes));
  for (const std::string& address : {path, "file://" + path}) {
    const WebRequest request = WebRequest::Get(address);
    Wait(request);
    EXPECT_THAT(request.Error(), IsEmpty());
    EXPECT_EQ(request.Text(), bytes);
    EXPECT_EQ(request.Received(), bytes.size());
  }
}

}  // namespace
}  // namespace engine
