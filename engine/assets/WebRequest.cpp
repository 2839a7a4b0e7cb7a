#include "engine/assets/WebRequest.h"

#include <curl/curl.h>
#include <signal.h>

#include <algorithm>
#include <atomic>
#include <boost/beast/http/status.hpp>
#include <deque>
#include <limits>
#include <list>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>
#include <vector>

#include "engine/assets/TcpClient.h"
#include "engine/core/Files.h"
#include "engine/core/Text.h"

namespace engine {

// The worker writes the result and then sets isDone, the game reads it only afterwards: it needs no lock.
struct WebRequest::State {
  // What is sent.
  std::string address;
  WebHeaders sentHeaders;
  std::optional<std::string> body;

  // What both sides see at any time.
  std::atomic<std::size_t> limit = std::numeric_limits<std::size_t>::max();
  std::atomic<std::size_t> received = 0;
  std::atomic<bool> isDropped = false;
  std::atomic<bool> isDone = false;

  // The result.
  std::string error;
  int status = 0;
  WebHeaders headers;
  std::string text;
};

namespace {

using State = WebRequest::State;

constexpr std::size_t kMostTransfers = 8;
constexpr std::string_view kFileScheme = "file://";
constexpr int kLongestWaitMs = 60'000;  // starting, dropping and ending wake the worker earlier

std::atomic<long> timeout = 30;
std::atomic<int> running = 0;

// Servers word it as they like, and newer protocols send no words at all.
std::string StatusLine(int status) {
  std::string line = "HTTP/1.1 " + std::to_string(status);
  const auto known = boost::beast::http::int_to_status(static_cast<unsigned>(status));
  if (known == boost::beast::http::status::unknown) return line;
  return line.append(" ").append(boost::beast::http::obsolete_reason(known));
}

std::string TooLong(std::size_t limit) {
  return "the answer is longer than " + std::to_string(limit) + " bytes";
}

void Finish(State& state) {
  --running;
  state.isDone = true;
}

void Finish(State& state, std::string error) {
  state.error = std::move(error);
  state.text.clear();
  Finish(state);
}

void ReadLocalFile(State& state, const std::string& path) {
  auto text = Files::ReadText(path);
  if (!text) return Finish(state, "cannot read " + path);
  state.text = std::move(*text);
  state.received = state.text.size();
  state.status = 200;
  Finish(state);
}

// One request while it is with curl.
class Transfer {
 public:
  Transfer(CURLM* multi, std::shared_ptr<State> state) : multi_(multi), state_(std::move(state)) {}
  Transfer(const Transfer&) = delete;
  ~Transfer() {
    curl_multi_remove_handle(multi_, easy_);
    curl_easy_cleanup(easy_);
    curl_slist_free_all(headers_);
    curl_url_cleanup(address_);
  }

  State& Request() const { return *state_; }
  bool Is(CURL* easy) const { return easy_ == easy; }

  // Returns why it cannot be sent, or an empty text.
  std::string Begin() {
    if (std::string error = SetAddress(); !error.empty()) return error;
    if (std::string error = SetHeaders(); !error.empty()) return error;
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_CONNECTTIMEOUT, timeout.load());
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, timeout.load());
    if (state_->body) {
      Set(CURLOPT_POST, 1L);
      Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(state_->body->size()));
      Set(CURLOPT_POSTFIELDS, state_->body->c_str());
    }
    Set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    Set(CURLOPT_HEADERDATA, state_.get());
    Set(CURLOPT_WRITEFUNCTION, &TakeBytes);
    Set(CURLOPT_WRITEDATA, state_.get());
    Set(CURLOPT_ERRORBUFFER, error_);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L);  // a name server that does not answer must not keep the game from ending
    const CURLMcode code = curl_multi_add_handle(multi_, easy_);
    return code == CURLM_OK ? "" : curl_multi_strerror(code);
  }

  void End(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    state_->status = static_cast<int>(status);
    if (status != 0) state_->headers["NULL"] = StatusLine(state_->status);
    if (code == CURLE_OK) return Finish(*state_);
    if (state_->received > state_->limit) return Finish(*state_, TooLong(state_->limit));
    Finish(*state_, *error_ ? error_ : curl_easy_strerror(code));
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(easy_, option, value);
  }

  // Addresses are put together from texts of all kinds: blanks and letters beyond ASCII are escaped here.
  std::string SetAddress() {
    const CURLUcode code =
        curl_url_set(address_, CURLUPART_URL, state_->address.c_str(), CURLU_URLENCODE | CURLU_ALLOW_SPACE);
    if (code != CURLUE_OK) return curl_url_strerror(code);
    Set(CURLOPT_CURLU, address_);
    if (WebRequest::StaysHere(state_->address)) Set(CURLOPT_PROXY, "");
    return "";
  }

  std::string SetHeaders() {
    AddHeader("Expect:");  // without a value: do not send it
    for (const auto& [name, value] : state_->sentHeaders) {
      if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
        return "a header has a line break";
      }
      // The caller may have counted wrongly, and the server would wait for the rest.
      const bool isLength = EqualsIgnoreCase(name, "Content-Length");
      const std::string sent = isLength ? std::to_string(state_->body ? state_->body->size() : 0) : value;
      AddHeader(Trim(sent).empty() ? name + ";" : name + ": " + sent);  // ";" is how curl sends an empty one
    }
    Set(CURLOPT_HTTPHEADER, headers_);
    return "";
  }
  void AddHeader(const std::string& line) { headers_ = curl_slist_append(headers_, line.c_str()); }

  static std::size_t TakeHeader(const char* bytes, std::size_t, std::size_t size, State* state) {
    const std::string_view line(bytes, size);
    if (line.starts_with("HTTP/")) state->headers.clear();  // what came before was a "100 Continue"
    const std::size_t colon = line.find(':');
    if (colon == std::string_view::npos) return size;
    const std::string_view value = Trim(line.substr(colon + 1));
    const auto [entry, isNew] = state->headers.emplace(Trim(line.substr(0, colon)), value);
    if (!isNew) entry->second.append(", ").append(value);
    return size;
  }

  static std::size_t TakeBytes(const char* bytes, std::size_t, std::size_t size, State* state) {
    state->received += size;
    if (state->received > state->limit) return 0;
    state->text.append(bytes, size);
    return size;
  }

  CURLM* const multi_;
  const std::shared_ptr<State> state_;
  CURL* const easy_ = curl_easy_init();
  CURLU* const address_ = curl_url();
  curl_slist* headers_ = nullptr;
  char error_[CURL_ERROR_SIZE] = "";
};

// The thread that does all requests.
class Worker {
 public:
  Worker();
  ~Worker();

  void Start(std::shared_ptr<State> state) {
    {
      const std::lock_guard lock(mutex_);
      incoming_.push_back(std::move(state));
    }
    Wake();
  }
  void Wake() { curl_multi_wakeup(multi_); }

 private:
  void Run();
  void TakeIncoming();
  void ForgetDropped();
  void BeginWaiting();
  void EndFinished();

  CURLM* const multi_;
  std::mutex mutex_;
  std::vector<std::shared_ptr<State>> incoming_;
  std::atomic<bool> isEnding_ = false;

  // Only the thread itself touches these.
  std::deque<std::shared_ptr<State>> waiting_;
  std::list<Transfer> transfers_;

  std::thread thread_;
};

// None before the first request, and again once the program ends: requests in static objects may outlive it.
Worker* worker = nullptr;

Worker::Worker() : multi_((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())) {
  thread_ = std::thread([this] { Run(); });
  worker = this;
}

Worker::~Worker() {
  worker = nullptr;
  isEnding_ = true;
  Wake();
  thread_.join();
  transfers_.clear();
  curl_multi_cleanup(multi_);
  curl_global_cleanup();
}

void Worker::Run() {
  // A server that hangs up in the middle of an encrypted request would end the program.
  sigset_t signals;
  sigemptyset(&signals);
  sigaddset(&signals, SIGPIPE);
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);

  while (!isEnding_) {
    TakeIncoming();
    ForgetDropped();
    BeginWaiting();
    int count = 0;
    curl_multi_perform(multi_, &count);
    EndFinished();
    const bool canBegin = !waiting_.empty() && transfers_.size() < kMostTransfers;
    if (!canBegin) curl_multi_poll(multi_, nullptr, 0, kLongestWaitMs, nullptr);
  }
}

void Worker::TakeIncoming() {
  const std::lock_guard lock(mutex_);
  std::move(incoming_.begin(), incoming_.end(), std::back_inserter(waiting_));
  incoming_.clear();
}

void Worker::ForgetDropped() {
  // The game may drop a request at any moment: the flag is read once.
  const auto ends = [](State& state) {
    if (!state.isDropped) return false;
    Finish(state);
    return true;
  };
  std::erase_if(waiting_, [&](const auto& state) { return ends(*state); });
  transfers_.remove_if([&](const Transfer& transfer) { return ends(transfer.Request()); });
}

void Worker::BeginWaiting() {
  while (!waiting_.empty() && transfers_.size() < kMostTransfers) {
    const std::shared_ptr<State> state = std::move(waiting_.front());
    waiting_.pop_front();
    if (state->address.starts_with('/')) {
      ReadLocalFile(*state, state->address);
    } else if (state->address.starts_with(kFileScheme)) {
      ReadLocalFile(*state, state->address.substr(kFileScheme.size()));
    } else if (std::string error = transfers_.emplace_back(multi_, state).Begin(); !error.empty()) {
      transfers_.pop_back();
      Finish(*state, std::move(error));
    }
  }
}

void Worker::EndFinished() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    const auto transfer = std::find_if(transfers_.begin(), transfers_.end(),
                                       [&](const Transfer& one) { return one.Is(message->easy_handle); });
    transfer->End(message->data.result);
    transfers_.erase(transfer);
  }
}

std::shared_ptr<State> Failed(std::string error, std::size_t received) {
  auto state = std::make_shared<State>();
  state->error = std::move(error);
  state->received = received;
  state->isDone = true;
  return state;
}

}  // namespace

bool HeaderLess::operator()(std::string_view a, std::string_view b) const {
  return Lower(a) < Lower(b);
}

WebRequest::WebRequest() {
  static const std::shared_ptr<State> none = Failed("there is no request", 0);
  state_ = none;
}

WebRequest::WebRequest(std::string address, std::optional<std::string> body, WebHeaders headers)
    : state_(std::make_shared<State>()) {
  state_->address = std::move(address);
  state_->body = std::move(body);
  state_->sentHeaders = std::move(headers);
  ++running;
  static Worker shared;
  shared.Start(state_);
}

WebRequest WebRequest::Get(std::string address, WebHeaders headers) {
  return WebRequest(std::move(address), {}, std::move(headers));
}

WebRequest WebRequest::Post(std::string address, std::string body, WebHeaders headers) {
  return WebRequest(std::move(address), std::move(body), std::move(headers));
}

WebRequest::~WebRequest() {
  Drop();
}

WebRequest::WebRequest(WebRequest&& other) noexcept : WebRequest() {
  std::swap(state_, other.state_);
}

WebRequest& WebRequest::operator=(WebRequest other) noexcept {
  std::swap(state_, other.state_);
  return *this;
}

void WebRequest::Drop() {
  if (state_->isDone) return;
  state_->isDropped = true;
  if (worker) worker->Wake();
}

void WebRequest::Abort() {
  if (Done()) return;
  Drop();
  state_ = Failed("aborted", Received());
}

void WebRequest::SetLimit(std::size_t bytes) {
  state_->limit = bytes;
}

bool WebRequest::Done() const {
  return state_->isDone;
}
std::size_t WebRequest::Received() const {
  return state_->received;
}

// The limit may have been set after the last byte had come.
const WebRequest::State& WebRequest::Result() const {
  static const State unfinished;
  if (!Done()) return unfinished;
  if (state_->text.size() > state_->limit) {
    state_->error = TooLong(state_->limit);
    state_->text.clear();
  }
  return *state_;
}

const std::string& WebRequest::Error() const {
  return Result().error;
}
int WebRequest::Status() const {
  return Result().status;
}
const WebHeaders& WebRequest::Headers() const {
  return Result().headers;
}
const std::string& WebRequest::Text() const {
  return Result().text;
}
std::span<const std::byte> WebRequest::Bytes() const {
  return std::as_bytes(std::span(Text()));
}

bool WebRequest::StaysHere(std::string_view address) {
  constexpr std::string_view kSchemes[] = {"http://", "https://"};
  const auto scheme = std::ranges::find_if(kSchemes, [&](auto one) { return address.starts_with(one); });
  if (scheme == std::end(kSchemes)) return false;
  std::string_view host = address.substr(scheme->size());
  host = host.substr(0, host.find_first_of("/?#"));
  if (host.find('@') != std::string_view::npos) return false;  // the host stands behind it
  if (host.starts_with("[::1]")) return true;
  host = host.substr(0, host.find(':'));
  return host == "localhost" || (host.starts_with("127.") && TcpClient::IsAddress(std::string(host)));
}

int WebRequest::Running() {
  return running;
}
void WebRequest::SetTimeout(std::chrono::seconds time) {
  timeout = time.count();
}

}  // namespace engine
