#include "api/Account.h"

#include "net/NetManager.h"

using Answer = std::shared_ptr<ChrAddResponsePacket>;

TaskOf<Answer> CommonApi::MakePlayerStart(ChrAddRequestPacket request) {
  Ref<NetManager> net = NetManager::inst;
  if (!net) co_return nullptr;
  bool wasInField = net->isLogin();
  co_await net->StartAuth();
  Answer answer = co_await Exchange<ChrAddResponsePacket>(std::move(request));
  if (!wasInField && net) net->EndAuth();
  co_return answer;
}
