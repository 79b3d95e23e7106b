#include "platform/NativeWebview.h"

#include "engine/Input.h"
#include "engine/Links.h"

void NativeWebview::OpenBrowser(const std::string& url) {
  Links::Listen();
  away = true;
  Links::Open(url);
}

void NativeWebview::OnCreated() {
  Links::arrived.Add(this, [this](const std::string& url) {
    away = false;
    URLSchemaHandleDelegate(url);
  });
  Input::focusChanged.Add(this, [this](bool focused) {
    if (focused && away && waiting.ended()) waiting = StartTask(ReturnMainActivity());
  });
}

/// An address that comes along may arrive a little after the player.
Task NativeWebview::ReturnMainActivity() {
  co_await Seconds(2);
  if (std::exchange(away, false)) URLSchemaHandleDelegate("");
}
