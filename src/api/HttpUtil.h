#pragma once
#include "engine/Http.h"

namespace HttpUtil {

/// Sends the request and gives it back with its answer. Null when nothing more of an answer arrived for `timeout`
/// seconds; a download that goes on may take as long as it likes.
TaskOf<std::shared_ptr<HttpRequest>> StartWebRequest(std::shared_ptr<HttpRequest> request, double timeout);

/// Also for a request that there isn't.
inline bool IsError(const HttpRequest* request) { return !request || !request->succeeded(); }

}  // namespace HttpUtil
