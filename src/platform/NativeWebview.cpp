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
    if (focused) ComeBack();
  });
}

/// A browser may open beside the game, which then keeps the focus.
void NativeWebview::OnUpdate() {
  auto begins = [](const Touch& touch) { return touch.phase == Touch::Phase::Began; };
  if (Input::Pressed(Key::Mouse0) || Input::Pressed(Key::Escape) || std::ranges::any_of(Input::touches(), begins)) {
    ComeBack();
  }
}

void NativeWebview::ComeBack() {
  if (away && waiting.ended()) waiting = StartTask(ReturnMainActivity());
}

/// An address that comes along may arrive a little after the player.
Task NativeWebview::ReturnMainActivity() {
  co_await Seconds(2);
  if (std::exchange(away, false)) URLSchemaHandleDelegate("");
}
