#include "resources/DownloadResourceBundle.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto DownloadResourceBundle::LoadPvpRequireEffects() -> Task {
  NotBuilt("DownloadResourceBundle::LoadPvpRequireEffects");
  return {};
}
auto DownloadResourceBundle::OnCreated() -> void {}
auto DownloadResourceBundle::OnStarted() -> Task { return {}; }
auto DownloadResourceBundle::Advance(int32_t next) -> void { NotBuilt("DownloadResourceBundle::Advance"); }
auto DownloadResourceBundle::Progress(int32_t max, int32_t num) -> void {
  NotBuilt("DownloadResourceBundle::Progress");
}
