#include "ui/framework/HelpContentExec.h"

#include "core/CommonUtilBase.h"

TaskHandle<void> HelpContentExec::Create(Function<void(bool)> resultAction, std::string url) {
  return CommonUtilBase::StartTask([resultAction, url]() -> Task {
    NotBuilt("pages in the web view");
    co_await NextFrame();
    resultAction(true);
  });
}
