// Web requests. They run beside the game, at most eight at once, and are polled or awaited. Local files are
// read the same way: by a plain absolute path, or by "file://" and the path as it is.
//
// Every status is a result, 404 as much as 200. Redirects are not followed, since headers carry the session
// token, and certificates are always checked. A request fails when nothing comes for 30 seconds.
#pragma once

#include <chrono>
#include <cstddef>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace engine {

class SoundClip;
class Texture;

// Header names do not mind case.
struct HeaderLess {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const;
};
using WebHeaders = std::map<std::string, std::string, HeaderLess>;

class WebRequest {
 public:
  // Starts at once. All given headers are sent, empty ones too. A given Content-Length is sent with the true
  // length.
  static WebRequest Get(std::string address, WebHeaders headers = {});
  static WebRequest Post(std::string address, std::string body, WebHeaders headers = {});

  // Without a request: done, with an error.
  WebRequest();
  // Aborts it, unless it is done.
  ~WebRequest();
  WebRequest(WebRequest&& other) noexcept;
  WebRequest& operator=(WebRequest other) noexcept;

  // Fails the request when its answer is longer.
  void SetLimit(std::size_t bytes);
  // It is then done, with an error.
  void Abort();

  // May change at any moment, also while the caller polls in a loop.
  bool Done() const;
  // How many bytes of the answer have come so far, or had come when the transfer broke.
  std::size_t Received() const;

  // The rest is filled once it is done.

  // Empty unless the transfer broke or never began.
  const std::string& Error() const;
  // 200 for local files; 0 when no answer came.
  int Status() const;
  // The entry "NULL" holds the status line, always as "HTTP/1.1 404 Not Found". A header that came several
  // times has its values joined by commas.
  const WebHeaders& Headers() const;
  // The answer, whatever its status; empty when the transfer broke.
  const std::string& Text() const;
  std::span<const std::byte> Bytes() const;
  // The answer as a PNG or JPEG picture, and as an OGG Vorbis or WAV sound: a new one for each call, none
  // when it is no such thing. They are defined where pictures and sounds are, so that this folder needs
  // neither.
  std::shared_ptr<Texture> Picture() const;
  std::shared_ptr<SoundClip> Sound() const;

  // Whether it is an address like "http://127.0.0.1:8080/". What goes there does not leave the machine: no
  // proxy is asked for it.
  static bool StaysHere(std::string_view address);
  // How many requests are under way. Tests that simulate time let some real time pass for them.
  static int Running();
  // For tests that will not wait so long.
  static void SetTimeout(std::chrono::seconds timeout);

  struct State;  // shared with the thread that does the work

 private:
  WebRequest(std::string address, std::optional<std::string> body, WebHeaders headers);
  void Drop();
  const State& Result() const;

  std::shared_ptr<State> state_;
};

}  // namespace engine
