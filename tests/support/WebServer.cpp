#include "tests/support/WebServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <charconv>
#include <system_error>
#include <utility>

#include "engine/core/Text.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

std::atomic<int> heldBack = 0;

void Check(bool isDone, const char* what) {
  if (!isDone) throw std::system_error(errno, std::generic_category(), what);
}

// Reads the head of a request and, as far as it has come, its body. Returns how long the whole must be.
std::size_t Parse(WebServer::Request& request) {
  constexpr std::size_t kUnknown = static_cast<std::size_t>(-1);
  const std::size_t headEnd = request.raw.find("\r\n\r\n");
  if (headEnd == std::string::npos) return kUnknown;
  const std::vector<std::string> lines = Split(request.raw.substr(0, headEnd), "\r\n");
  const std::vector<std::string> first = Split(lines[0], " ");
  request.method = first[0];
  request.target = first.size() > 1 ? first[1] : "";
  for (std::size_t i = 1; i < lines.size(); ++i) {
    const std::size_t colon = lines[i].find(':');
    if (colon != std::string::npos)
      request.headers[lines[i].substr(0, colon)] = Trim(lines[i].substr(colon + 1));
  }
  request.body = request.raw.substr(headEnd + 4);
  std::size_t length = 0;
  if (const auto given = request.headers.find("Content-Length"); given != request.headers.end()) {
    std::from_chars(given->second.data(), given->second.data() + given->second.size(), length);
  }
  return headEnd + 4 + length;
}

bool HasHungUp(int socket) {
  char next = 0;
  return ::recv(socket, &next, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
}

void Send(int socket, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t sent = ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent <= 0) return;  // the game has hung up
    bytes.remove_prefix(static_cast<std::size_t>(sent));
  }
}

void Send(int socket, const WebAnswer& answer) {
  if (answer.drop == WebAnswer::Drop::BeforeAnswer) return;
  std::string head = "HTTP/1.1 " + std::to_string(answer.status) + " In Own Words\r\nConnection: close\r\n";
  head += "Content-Length: " + std::to_string(answer.body.size()) + "\r\n";
  for (const auto& [name, value] : answer.headers) head += name + ": " + value + "\r\n";
  Send(socket, head + "\r\n");
  const bool isCut = answer.drop == WebAnswer::Drop::WithinBody;
  Send(socket, std::string_view(answer.body).substr(0, isCut ? answer.body.size() / 2 : std::string::npos));
}

}  // namespace

WebServer::WebServer(int port) {
  listener_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  const int isReused = 1;  // also while the connections of the last run are ending
  ::setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &isReused, sizeof isReused);
  socklen_t size = sizeof address;
  Check(::bind(listener_, reinterpret_cast<sockaddr*>(&address), size) == 0, "bind");
  Check(::listen(listener_, 64) == 0, "listen");
  Check(::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size) == 0, "getsockname");
  port_ = ntohs(address.sin_port);
  thread_ = std::thread([this] { Listen(); });
}

void WebServer::Stop() {
  if (!thread_.joinable()) return;
  {
    const std::lock_guard lock(mutex_);
    isEnding_ = true;
    LetGo();
    for (const int socket : open_) ::shutdown(socket, SHUT_RDWR);
  }
  changed_.notify_all();
  ::shutdown(listener_, SHUT_RDWR);
  thread_.join();
  for (std::thread& connection : connections_) connection.join();
  ::close(listener_);
}

std::string WebServer::Address(std::string_view path) const {
  return "http://127.0.0.1:" + std::to_string(port_) + std::string(path);
}

void WebServer::Answer(const std::string& path, WebAnswer answer) {
  const std::lock_guard lock(mutex_);
  Script& script = answers_[path];
  if (std::exchange(script.isLastGiven, false)) script.left.clear();
  script.left.push_back(std::move(answer));
}

void WebServer::SetHandler(Handler handler) {
  const std::lock_guard lock(mutex_);
  handler_ = std::move(handler);
}

void WebServer::Hold() {
  const std::lock_guard lock(mutex_);
  isHeld_ = true;
}

void WebServer::Release() {
  {
    const std::lock_guard lock(mutex_);
    isHeld_ = false;
    LetGo();
  }
  changed_.notify_all();
}

// From now on their answers are on their way, even if their threads still sleep.
void WebServer::LetGo() {
  heldBack -= std::exchange(held_, 0);
}

int WebServer::HeldBack() {
  return heldBack;
}

std::vector<WebServer::Request> WebServer::Requests() const {
  const std::lock_guard lock(mutex_);
  return requests_;
}

bool WebServer::WaitForRequests(std::size_t count) {
  std::unique_lock lock(mutex_);
  return changed_.wait_for(lock, 5s, [&] { return requests_.size() >= count; });
}

void WebServer::Listen() {
  for (;;) {
    const int socket = ::accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
    if (socket < 0 && errno == EINTR) continue;
    if (socket < 0) return;
    const std::lock_guard lock(mutex_);
    open_.push_back(socket);
    if (isEnding_) ::shutdown(socket, SHUT_RDWR);
    connections_.emplace_back([this, socket] { Serve(socket); });
  }
}

void WebServer::Serve(int socket) {
  Request request;
  char piece[4096];
  ssize_t count = 1;
  while (count > 0 && request.raw.size() < Parse(request)) {
    count = ::recv(socket, piece, sizeof piece, 0);
    if (count > 0) request.raw.append(piece, static_cast<std::size_t>(count));
  }
  if (count > 0) Reply(socket, std::move(request));
  const std::lock_guard lock(mutex_);
  std::erase(open_, socket);
  ::close(socket);
}

void WebServer::Reply(int socket, Request request) {
  std::unique_lock lock(mutex_);
  const auto scripted = Choose(request.target);
  const Handler handler = handler_;
  requests_.push_back(request);
  changed_.notify_all();
  if (isHeld_ && !isEnding_) {
    ++held_;
    ++heldBack;
    changed_.wait(lock, [&] { return !isHeld_ || isEnding_; });
  }
  lock.unlock();
  const WebAnswer answer = scripted ? *scripted : handler ? handler(request) : WebAnswer{.status = 404};
  if (answer.delay > 0ms) {
    lock.lock();
    ++heldBack;
    const auto end = std::chrono::steady_clock::now() + answer.delay;
    while (!isEnding_ && std::chrono::steady_clock::now() < end && !HasHungUp(socket))
      changed_.wait_for(lock, 5ms);
    --heldBack;
    lock.unlock();
  }
  Send(socket, answer);
}

std::optional<WebAnswer> WebServer::Choose(const std::string& target) {
  auto found = answers_.find(target.substr(0, target.find('?')));
  if (found == answers_.end()) found = answers_.find("");
  if (found == answers_.end()) return std::nullopt;
  Script& script = found->second;
  const WebAnswer answer = script.left.front();
  script.isLastGiven = script.left.size() == 1;
  if (!script.isLastGiven) script.left.pop_front();
  return answer;
}

}  // namespace engine
