#include "engine/Http.h"

#include <curl/curl.h>

#include <thread>

#include "engine/Network.h"

namespace engine {
namespace {

constexpr double longestSilence = 30;  // seconds
constexpr long longestRest = 3;        // of a connection that is used again; servers close them after 5 or more
constexpr size_t largestAnswer = 512 << 20;

}  // namespace

struct HttpRequest::Transfer {
  CURL* easy = curl_easy_init();
  curl_slist* headers = nullptr;
  std::string_view unsent;  // of the body
  void SetBody(HttpRequest& request);
  ~Transfer() {
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }
};

/// All running requests; they share their connections.
struct HttpTransfers {
  CURLM* multi = curl_multi_init();
  std::vector<HttpRequest*> running;
  Subscription polling = Loop::poll.Listen([this] { Poll(); });
  ~HttpTransfers() { curl_multi_cleanup(multi); }
  static HttpTransfers& All() {
    static HttpTransfers all;
    return all;
  }

  void Poll() {
    int count;
    curl_multi_perform(multi, &count);
    while (CURLMsg* message = curl_multi_info_read(multi, &count)) {
      HttpRequest* request;
      long status = 0;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
      curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
      bool answered = message->data.result == CURLE_OK;
      request->Finish(answered ? static_cast<int>(status) : 0,
                      answered ? "" : curl_easy_strerror(message->data.result));
    }
    for (size_t i = running.size(); i--;) {
      HttpRequest* request = running[i];
      curl_off_t sent = 0;
      curl_easy_getinfo(request->transfer->easy, CURLINFO_SIZE_UPLOAD_T, &sent);
      int64_t moved = sent + static_cast<int64_t>(request->content.size());
      if (std::exchange(request->moved, moved) != moved) request->lastMove = frameClock.realTime;
      bool late = request->timeout > 0 && frameClock.realTime > request->deadline;
      if (late || frameClock.realTime > request->lastMove + longestSilence) request->Finish(0, "the time is over");
    }
  }
};

bool HttpRequest::underWay() { return !HttpTransfers::All().running.empty(); }

void HttpRequest::Rest(std::chrono::steady_clock::time_point end) {
  auto& all = HttpTransfers::All();
  std::vector<curl_waitfd> links;
  if (AwaitedAnswer::isDue()) {
    for (int handle : AwaitedAnswer::sources) links.push_back({handle, CURL_WAIT_POLLIN, 0});
  }
  int running = static_cast<int>(all.running.size()), before = running;
  while (running || !links.empty()) {
    auto left = std::chrono::floor<std::chrono::milliseconds>(end - std::chrono::steady_clock::now()).count();
    if (left <= 0) break;
    curl_multi_poll(all.multi, links.data(), static_cast<unsigned>(links.size()), static_cast<int>(left), nullptr);
    curl_multi_perform(all.multi, &running);
    if (running != before || std::ranges::any_of(links, &curl_waitfd::revents)) return;
  }
  std::this_thread::sleep_until(end);
}

HttpRequest::HttpRequest(std::string url) : url(std::move(url)) {}
HttpRequest::~HttpRequest() { Finish(0, "cancelled"); }

void HttpRequest::Form(const Pairs& fields) {
  method = "POST";
  body.clear();
  for (auto& [name, value] : fields) {
    if (!body.empty()) body += '&';
    for (const std::string* text : {&name, &value}) {
      char* escaped = curl_easy_escape(nullptr, text->data(), static_cast<int>(text->size()));
      body += escaped;
      curl_free(escaped);
      if (text == &name) body += '=';
    }
  }
}

void HttpRequest::Send() {
  Finish(0, {});
  content.clear();
  transfer = std::make_unique<Transfer>();
  CURL* easy = transfer->easy;
  for (auto& [name, value] : headers) {
    transfer->headers = curl_slist_append(transfer->headers, fmt::format("{}: {}", name, value).c_str());
  }
  transfer->headers = curl_slist_append(transfer->headers, "Expect:");  // large bodies go at once
  std::string address;
  for (char letter : url) letter == ' ' ? address += "%20" : address += letter;  // names of files have blanks
  curl_easy_setopt(easy, CURLOPT_URL, address.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
  // What was sent in secret isn't sent again in the clear.
  curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("https:") ? "https" : "http,https");
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer->headers);
  if (method != "GET") transfer->SetBody(*this);
  curl_write_callback write = [](char* data, size_t, size_t size, void* request) {
    auto& content = static_cast<HttpRequest*>(request)->content;
    if (content.size() + size > largestAnswer) return size_t{0};  // ends it
    content.insert(content.end(), data, data + size);
    return size;
  };
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, write);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
  curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, 512L << 10);  // it reads one in each frame
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // ending it doesn't wait for a name that is still being looked up
  finished = false;
  deadline = frameClock.realTime + timeout;
  lastMove = frameClock.realTime;
  moved = 0;
  HttpTransfers::All().running.push_back(this);
  curl_multi_add_handle(HttpTransfers::All().multi, easy);
  int count;
  curl_multi_perform(HttpTransfers::All().multi, &count);  // sets off at once, not with the next frame
}

/// On a connection that was kept from earlier, and that breaks, it would be sent again, and done again. So it can be
/// read once, and again only when an answer sends it elsewhere.
void HttpRequest::Transfer::SetBody(HttpRequest& request) {
  unsent = request.body;
  curl_read_callback read = [](char* to, size_t, size_t room, void* request) {
    auto& unsent = static_cast<HttpRequest*>(request)->transfer->unsent;
    size_t count = unsent.copy(to, room);
    unsent.remove_prefix(count);
    return count;
  };
  curl_seek_callback rewind = [](void* request, curl_off_t, int) {
    auto& all = *static_cast<HttpRequest*>(request);
    long status = 0;
    curl_easy_getinfo(all.transfer->easy, CURLINFO_RESPONSE_CODE, &status);
    all.transfer->unsent = all.body;
    return status ? CURL_SEEKFUNC_OK : CURL_SEEKFUNC_FAIL;
  };
  curl_easy_setopt(easy, CURLOPT_POST, 1L);
  curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
  curl_easy_setopt(easy, CURLOPT_READFUNCTION, read);
  curl_easy_setopt(easy, CURLOPT_READDATA, &request);
  curl_easy_setopt(easy, CURLOPT_SEEKFUNCTION, rewind);
  curl_easy_setopt(easy, CURLOPT_SEEKDATA, &request);
  curl_easy_setopt(easy, CURLOPT_MAXAGE_CONN, longestRest);
  curl_easy_setopt(easy, CURLOPT_FRESH_CONNECT, long{request.body.empty()});  // nothing would tell that it went out
  if (request.method != "POST") curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
}

void HttpRequest::Finish(int status, std::string error) {
  if (!transfer) return;
  curl_multi_remove_handle(HttpTransfers::All().multi, transfer->easy);
  std::erase(HttpTransfers::All().running, this);
  transfer.reset();
  finished = true;
  code = status;
  failure = std::move(error);
}

float HttpRequest::progress() const {
  if (finished) return 1;
  curl_off_t length = -1;
  if (transfer) curl_easy_getinfo(transfer->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  double here = static_cast<double>(content.size());
  double total = length > 0 ? static_cast<double>(length) : here + (1 << 20);
  return static_cast<float>(here / total);
}

}  // namespace engine
