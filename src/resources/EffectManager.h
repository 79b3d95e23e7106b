#pragma once
#include <list>

#include "core/SingletonBehaviour.h"
#include "engine/Bundle.h"
#include "resources/EffectController.h"
#include "settings/GraphicConfig.h"

struct EffectElement;
struct SkillElement;
struct SkillItemElement;

/// Spawns the visual effects, out of templates that it keeps. What isn't loaded yet is loaded in the background, and is
/// there the next time.
class EffectManager : public SingletonBehaviour<EffectManager> {
 public:
  using Progress = Function<void(int32_t max, int32_t done)>;
  static bool existInstance() { return hasInstance(); }
  /// The quality was changed: the next field loads the templates anew.
  static inline bool needChangeEffectQuality = false;

  // --- templates
  bool IsCached(const std::string& effectId) { return SearchTemplateCache(effectId); }
  void ClearCache();
  static std::string GetEffectPath(const EffectElement& element, GraphicConfig::QualityType quality);
  TaskHandle<Asset> LoadEffectResource(const EffectElement* element, bool isResident);
  void LoadEffectsBySkillItem(const SkillItemElement* skillItem, FieldPlayerController* ownerFpc,
                              std::string elementFooter);
  void LoadEffectsBySkillIds(const std::vector<std::string>& skillIds, FieldPlayerController* ownerFpc,
                             std::string elementFooter);

  // --- spawning; null while the template isn't there
  EffectController* GetEffectObject(const std::string& effectId);
  EffectController* GetEffectObject(const EffectElement* element);
  EffectController* GetEffectObject(const std::string& effectId, float stayTime, float startTime, float speed);
  EffectController* GetEffectObject(const EffectElement* element, float stayTime, float startTime, float speed);
  EffectController* MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation,
                               SceneObject* target = nullptr) {
    return MakeEffect(effectId, pos, rotation, 10, 0, 1, target);
  }
  EffectController* MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target = nullptr);
  EffectController* MakeEffect(const EffectElement* element, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target = nullptr);
  /// Ends with the character.
  EffectController* MakeEffect(const std::string& effectId, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target,
                               FieldPlayerController* targetController);
  EffectController* MakeEffect(const EffectElement* element, Vector3 pos, Quaternion rotation, float stayTime,
                               float startTime, float speed, SceneObject* target,
                               FieldPlayerController* targetController);
  /// Waits for the template. Null when there is none.
  TaskHandle<Ref<EffectController>> StartEffect(std::string effectId, float stayTime, float startTime);
  void RemoveEffect(EffectController* effect);
  static void ApplyScale(EffectController* effect, float scale);
  static void ApplyScale(SceneObject* object, float scale);
  void Reset();

  // --- system effects: always loaded, owned by who asks for them; null when they aren't there
  static SceneObject* GetSystemEffectObject(const std::string& path, SceneObject* parent = nullptr);
  static SceneObject* GetSystemEffectObjectByID(const std::string& effectId, SceneObject* parent = nullptr);
  static SceneObject* SetShadowObject(SceneObject* parent) { return GetSystemEffectObjectByID("SHADOW", parent); }
  static SceneObject* GetWaterRippleObject() { return GetSystemEffectObjectByID("SHADOW_WATER_RIPPLE"); }
  static SceneObject* GetWaterSplashObject() { return GetSystemEffectObjectByID("SHADOW_WATER_SPLASH"); }
  static SceneObject* SetChargeObject(SceneObject* parent, int32_t chargeIndex);
  static SceneObject* GetRevivalEffectObject() { return GetSystemEffectObjectByID("REVIVAL"); }
  static SceneObject* GetMobDropEffectObject() { return GetSystemEffectObjectByID("MOB_DROP_02"); }
  static SceneObject* GetDisplayItemEffectObject() { return GetSystemEffectObjectByID("DISPLAY_ITEM"); }
  /// By the portal's looks.
  static std::string GetPortalEffectID(int32_t looksType);
  static SceneObject* GetPortalObject(const std::string& effectFileName);

  /// Their results: what went wrong, or an empty text.
  static TaskHandle<std::string> LoadSystemEffect(std::string path);
  static TaskHandle<std::string> LoadShadowEffect();
  static TaskHandle<std::string> BackgroundLoadSystemEffectStart(Progress progress = {});
  static TaskHandle<std::string> BackgroundLoadFirstLoadEffectStart(Progress progress = {});
  static TaskHandle<std::string> BackgroundLoadAfterLoadEffectStart(Progress progress = {});
  static Task ChangeSystemEffectQualityTask();

  // --- effects on the user interface
  static bool StartUIEffect(const std::string& effectId, float durationTime_s);
  /// Without a duration it stays. Null when it isn't loaded.
  static SceneObject* StartUIEffect(const std::string& effectId, float durationTime_s, float rot, float scale,
                                    int32_t sortingOrder = 0, SceneObject* parent = nullptr);
  static void SetSortingLayer(SceneObject* obj, int32_t sortingOrder);
  static void StartSuccessEffect() { StartUIEffect("SUCCESS", 2); }
  static void StartFailedEffect() { StartUIEffect("FAILED", 2); }

  void OnUpdate() override;

 private:
  struct Cached {
    std::string id;
    Asset effect;  // none while it loads
  };
  using Cache = std::list<Cached>;
  Cached* SearchTemplateCache(const std::string& id);
  Asset LoadEffectPrehabTry(const EffectElement& element);
  TaskOf<Asset> LoadTemplate(const EffectElement* element, bool isResident);
  TaskOf<Ref<EffectController>> Start(const EffectElement* element, float stayTime, float startTime);
  EffectController* Spawn(const EffectElement& element, const Asset& effect);
  SceneObject& spownEffectRoot();
  TaskOf<std::string> LoadSystem(std::string path);
  TaskOf<std::string> LoadSystemEffects(std::vector<const EffectElement*> elements, Progress progress);

  Cache transientCacheList, residentCacheList;  // most recently used first
  Ref<SceneObject> effectRoot;
  std::vector<Ref<EffectController>> spownEffectList;
  static constexpr int maxTryCount = 3;
  std::unordered_map<std::string, Asset> sysEffectPrehabTable;  // by path; none while it loads, or when it failed
};
