#include "ui/framework/HelpContentExec.h"

#include "api/WebPages.h"
#include "core/CommonUtilBase.h"

TaskHandle<void> HelpContentExec::Create(Function<void(bool)> resultAction, std::string url) {
  return CommonUtilBase::StartTask([resultAction, url]() -> Task {
    co_await CommonUtil::LoginWebShop(url);
    resultAction(true);
  });
}
