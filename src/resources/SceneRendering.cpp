#include "resources/SceneRendering.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto PlanarReflection::OnCreated() -> void {}
auto PlanarReflection::Widgets(Template& t) -> void {}
auto PlanarReflection::DrawReflection(const Camera& camera, View& view, bool mirror) -> void {
  NotBuilt("PlanarReflection::DrawReflection");
}
auto SpWater::OnUpdate() -> void {}
auto SpWater::Widgets(Template& t) -> void {}
auto MirrorReflection::Widgets(Template& t) -> void {}
auto ShadowSetting::ApplySetting(bool isHeightSetting) -> void { NotBuilt("ShadowSetting::ApplySetting"); }
auto MiniMapTexture::Widgets(Template& t) -> void {}
