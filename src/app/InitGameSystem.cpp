#include "app/InitGameSystem.h"

Task InitGameSystem::OnStarted() {
  co_await Until([this] { return AllowShowDialog; });
}
