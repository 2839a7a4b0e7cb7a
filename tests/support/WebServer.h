// A web server for tests, on this machine only. It answers what the test has told it, and keeps what it was
// sent.
//
// Every connection serves one request. The test goes on beside the server; all functions may be called at any
// time.
#pragma once

#include <chrono>
#include <condition_variable>
#include <cstddef>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

#include "engine/assets/WebRequest.h"

namespace engine {

struct WebAnswer {
  enum class Drop { Never, BeforeAnswer, WithinBody };

  int status = 200;
  std::string body = {};
  std::vector<std::pair<std::string, std::string>> headers = {};
  std::chrono::milliseconds delay{0};
  Drop drop = Drop::Never;  // hangs up without a word, or after half of the body
};

class WebServer {
 public:
  struct Request {
    std::string raw;     // as it came
    std::string method;  // "GET"
    std::string target;  // "/players/1?x=2"
    WebHeaders headers;
    std::string body;
  };

  // On a free port unless one is given.
  explicit WebServer(int port = 0);
  ~WebServer() { Stop(); }
  WebServer(const WebServer&) = delete;

  // Hangs up on everybody and answers nobody from now on.
  void Stop();

  // "http://127.0.0.1:40321" and the path.
  std::string Address(std::string_view path = "/") const;

  // Answers for one path, without its query, are given in this order, and the last one until there is
  // another. The path "" is for all that have none of their own. Without any, the answer is 404.
  void Answer(const std::string& path, WebAnswer answer);

  // Answers for all paths that have none of their own. It runs on threads of the server, several at a time.
  using Handler = std::function<WebAnswer(const Request&)>;
  void SetHandler(Handler handler);

  // Between the two, requests are taken but not answered.
  void Hold();
  void Release();
  // How many answers, of all servers, are late because a test wants them to be.
  static int HeldBack();

  // All requests that have come completely, in this order.
  std::vector<Request> Requests() const;
  // Waits until so many have come; false after five seconds.
  bool WaitForRequests(std::size_t count);

 private:
  void Listen();
  void Serve(int socket);
  void Reply(int socket, Request request);
  std::optional<WebAnswer> Choose(const std::string& target);
  void LetGo();

  int listener_ = -1;
  int port_ = 0;

  mutable std::mutex mutex_;
  std::condition_variable changed_;
  struct Script {
    std::deque<WebAnswer> left;
    bool isLastGiven = false;
  };
  std::map<std::string, Script> answers_;
  Handler handler_;
  std::vector<Request> requests_;
  std::vector<int> open_;  // sockets
  bool isHeld_ = false;
  int held_ = 0;  // requests
  bool isEnding_ = false;

  std::vector<std::thread> connections_;
  std::thread thread_;
};

}  // namespace engine
