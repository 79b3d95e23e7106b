#include "api/HttpUtil.h"

TaskOf<std::shared_ptr<HttpRequest>> HttpUtil::StartWebRequest(std::shared_ptr<HttpRequest> request, double timeout) {
  request->Send();
  float progress = 0;
  for (double since = frameClock.realTime; !request->done(); co_await NextFrame()) {
    if (std::exchange(progress, request->progress()) != progress) since = frameClock.realTime;
    if (frameClock.realTime - since > timeout) co_return nullptr;
  }
  co_return request;
}
