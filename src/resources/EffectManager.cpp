#include "resources/EffectManager.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto EffectManager::ClearCache() -> void { NotBuilt("EffectManager::ClearCache"); }
auto EffectManager::GetEffectPath(const EffectElement& element, GraphicConfig::QualityType quality) -> std::string {
  NotBuilt("EffectManager::GetEffectPath");
  return {};
}
auto EffectManager::LoadEffectResource(const EffectElement* element, bool isResident) -> TaskHandle<Asset> {
  NotBuilt("EffectManager::LoadEffectResource");
  return {};
}
auto EffectManager::LoadEffectsBySkillItem(const SkillItemElement* skillItem, FieldPlayerController* ownerFpc,
                                           std::string elementFooter) -> void {
  NotBuilt("EffectManager::LoadEffectsBySkillItem");
}
auto EffectManager::LoadEffectsBySkillIds(const std::vector<std::string>& skillIds, FieldPlayerController* ownerFpc,
                                          std::string elementFooter) -> void {
  NotBuilt("EffectManager::LoadEffectsBySkillIds");
}
auto EffectManager::GetEffectObject(const std::string& effectId) -> EffectController* {
  NotBuilt("EffectManager::GetEffectObject");
  return {};
}
auto EffectManager::GetEffectObject(const EffectElement* element) -> EffectController* {
  NotBuilt("EffectManager::GetEffectObject");
  return {};
}
auto EffectManager::GetEffectObject(const std::string& effectId, float stayTime, float startTime, float speed)
    -> EffectController* {
  NotBuilt("EffectManager::GetEffectObject");
  return {};
}
auto EffectManager::GetEffectObject(const EffectElement* element, float stayTime, float startTime, float speed)
    -> EffectController* {
  NotBuilt("EffectManager::GetEffectObject");
  return {};
}
auto EffectManager::MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target) -> EffectController* {
  NotBuilt("EffectManager::MakeEffect");
  return {};
}
auto EffectManager::MakeEffect(const EffectElement* element, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target) -> EffectController* {
  NotBuilt("EffectManager::MakeEffect");
  return {};
}
auto EffectManager::MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target,
                               FieldPlayerController* targetController) -> EffectController* {
  NotBuilt("EffectManager::MakeEffect");
  return {};
}
auto EffectManager::MakeEffect(const EffectElement* element, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target,
                               FieldPlayerController* targetController) -> EffectController* {
  NotBuilt("EffectManager::MakeEffect");
  return {};
}
auto EffectManager::StartEffect(std::string effectId, float stayTime, float startTime)
    -> TaskHandle<Ref<EffectController>> {
  NotBuilt("EffectManager::StartEffect");
  return {};
}
auto EffectManager::RemoveEffect(EffectController* effect) -> void { NotBuilt("EffectManager::RemoveEffect"); }
auto EffectManager::ApplyScale(EffectController* effect, float scale) -> void { NotBuilt("EffectManager::ApplyScale"); }
auto EffectManager::ApplyScale(SceneObject* object, float scale) -> void { NotBuilt("EffectManager::ApplyScale"); }
auto EffectManager::Reset() -> void { NotBuilt("EffectManager::Reset"); }
auto EffectManager::GetSystemEffectObject(const std::string& path, SceneObject* parent) -> SceneObject* {
  NotBuilt("EffectManager::GetSystemEffectObject");
  return {};
}
auto EffectManager::GetSystemEffectObjectByID(const std::string& effectId, SceneObject* parent) -> SceneObject* {
  NotBuilt("EffectManager::GetSystemEffectObjectByID");
  return {};
}
auto EffectManager::SetChargeObject(SceneObject* parent, int32_t chargeIndex) -> SceneObject* {
  NotBuilt("EffectManager::SetChargeObject");
  return {};
}
auto EffectManager::GetPortalEffectID(int32_t looksType) -> std::string {
  NotBuilt("EffectManager::GetPortalEffectID");
  return {};
}
auto EffectManager::GetPortalObject(const std::string& effectFileName) -> SceneObject* {
  NotBuilt("EffectManager::GetPortalObject");
  return {};
}
auto EffectManager::LoadSystemEffect(std::string path) -> TaskHandle<std::string> {
  NotBuilt("EffectManager::LoadSystemEffect");
  return {};
}
auto EffectManager::LoadShadowEffect() -> TaskHandle<std::string> {
  NotBuilt("EffectManager::LoadShadowEffect");
  return {};
}
auto EffectManager::BackgroundLoadSystemEffectStart(Progress progress) -> TaskHandle<std::string> {
  NotBuilt("EffectManager::BackgroundLoadSystemEffectStart");
  return {};
}
auto EffectManager::BackgroundLoadFirstLoadEffectStart(Progress progress) -> TaskHandle<std::string> {
  NotBuilt("EffectManager::BackgroundLoadFirstLoadEffectStart");
  return {};
}
auto EffectManager::BackgroundLoadAfterLoadEffectStart(Progress progress) -> TaskHandle<std::string> {
  NotBuilt("EffectManager::BackgroundLoadAfterLoadEffectStart");
  return {};
}
auto EffectManager::ChangeSystemEffectQualityTask() -> Task {
  NotBuilt("EffectManager::ChangeSystemEffectQualityTask");
  return {};
}
auto EffectManager::StartUIEffect(const std::string& effectId, float durationTime_s) -> bool {
  NotBuilt("EffectManager::StartUIEffect");
  return {};
}
auto EffectManager::StartUIEffect(const std::string& effectId, float durationTime_s, float rot, float scale,
                                  int32_t sortingOrder, SceneObject* parent) -> SceneObject* {
  NotBuilt("EffectManager::StartUIEffect");
  return {};
}
auto EffectManager::SetSortingLayer(SceneObject* obj, int32_t sortingOrder) -> void {
  NotBuilt("EffectManager::SetSortingLayer");
}
auto EffectManager::OnUpdate() -> void {}
auto EffectManager::SearchTemplateCache(const std::string& id) -> Cached* {
  NotBuilt("EffectManager::SearchTemplateCache");
  return {};
}
auto EffectManager::RemoveFromCaches(const std::string& id) -> void { NotBuilt("EffectManager::RemoveFromCaches"); }
auto EffectManager::LoadEffectPrehabTry(const EffectElement& element) -> Asset {
  NotBuilt("EffectManager::LoadEffectPrehabTry");
  return {};
}
auto EffectManager::LoadTemplate(const EffectElement* element, bool isResident) -> TaskOf<Asset> {
  NotBuilt("EffectManager::LoadTemplate");
  return {};
}
auto EffectManager::Start(const EffectElement* element, float stayTime, float startTime)
    -> TaskOf<Ref<EffectController>> {
  NotBuilt("EffectManager::Start");
  return {};
}
auto EffectManager::Spawn(const EffectElement& element, const Asset& effect) -> EffectController* {
  NotBuilt("EffectManager::Spawn");
  return {};
}
auto EffectManager::spownEffectRoot() -> SceneObject& {
  NotBuilt("EffectManager::spownEffectRoot");
  return *SceneObject::Create("");
}
auto EffectManager::LoadSystem(std::string path) -> TaskOf<std::string> {
  NotBuilt("EffectManager::LoadSystem");
  return {};
}
auto EffectManager::LoadSystemEffects(std::vector<const EffectElement*> elements, Progress progress)
    -> TaskOf<std::string> {
  NotBuilt("EffectManager::LoadSystemEffects");
  return {};
}
auto EffectManager::ApplyOverWriteColor(const EffectElement& element, SceneObject& effect) -> void {
  NotBuilt("EffectManager::ApplyOverWriteColor");
}
