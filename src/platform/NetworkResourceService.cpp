/*
 * Turns an address into a file path below the cache folder; lookups and downloads go by that path
 * alone, and no other record says what is cached. LoadResource gives back the existing file or
 * fetches it, and writes only after a successful answer. Addresses that differ only in scheme,
 * port, query or fragment share one file.
 */
#include "platform/NetworkResourceService.h"

#include "app/Environment.h"
#include "engine/File.h"

std::string NetworkResourceService::CreateCachePathFromUrl(const std::string& resourceUrl) {
  size_t host = resourceUrl.find("://");
  if (host == std::string::npos || host == 0) throw std::invalid_argument(resourceUrl + " is no address");
  std::string place = resourceUrl.substr(host + 3);
  // "host:8080/a/b.png?v=2" loses "?v=2" here; below, the server becomes "host" and the path
  // "/a/b.png".
  place.resize(std::min(place.size(), place.find_first_of("?#")));
  size_t slash = std::min(place.size(), place.find('/'));
  std::string server = place.substr(0, std::min(slash, place.find(':')));
  std::string path = slash == place.size() ? "/" : place.substr(slash);
  // Goes part by part, so ".." is refused as a folder but "a..b" passes. The path is at least "/",
  // so the loop runs at least once and catches an empty server too.
  for (auto& part : std::filesystem::path(server + path)) {
    if (part == ".." || server.empty()) throw std::invalid_argument(resourceUrl + " is no address");
  }
  return Environment::networkResourceCacheDir() + "/" + server + path;
}

bool NetworkResourceService::ExistCacheFromUrl(const std::string& resourceUrl) {
  // With an error code, a file that can't be examined counts as not cached instead of throwing; a
  // bad address still throws.
  std::error_code unreadable;
  return std::filesystem::is_regular_file(CreateCachePathFromUrl(resourceUrl), unreadable);
}

std::string NetworkResourceService::GetResourcePath(const std::string& resourceUrl) {
  return ExistCacheFromUrl(resourceUrl) ? CreateCachePathFromUrl(resourceUrl) : "";
}

TaskOf<std::string> NetworkResourceService::LoadResource(std::string resourceUrl, bool isForceLoad) {
  std::string path = CreateCachePathFromUrl(resourceUrl);
  if (!isForceLoad && ExistCacheFromUrl(resourceUrl)) co_return path;
  auto answer = co_await SendGetRequest(resourceUrl);
  // An empty body counts as a failure, so it never takes the place of a cached file.
  if (!answer || !answer->succeeded() || answer->answer().empty()) co_return "";
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
  co_return engine::ReplaceFile(path, answer->answer()) ? path : "";
}

void NetworkResourceService::ClearCache() {
  std::error_code unimportant;
  std::filesystem::remove_all(Environment::networkResourceCacheDir(), unimportant);
}
