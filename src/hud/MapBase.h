#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "hud/MapTargets.h"
#include "hud/MiniMapTextureManager.h"

class MinimapSafeCircle;

/// A map of the field around the local player, turned as the camera looks. The minimap shows a part of it through a
/// window, the full map all of it.
class MapBase : public Component {
 public:
  float adjustScale = 1;             ///< the zoom
  float mapImagePixelPerMetric = 1;  ///< of the field's picture
  void Init();
  void RegistEvent();
  void UnregistEvent();
  void SetScale(float scale);
  void SetAlpha(float alpha) { _mapImage->SetAlpha(alpha); }
  RawImage& mapImage() const { return *_mapImage; }

  /// Where a place of the world lies on the map.
  Vector2 ToMap(Vector3 place) const;
  float worldToMapScale() const { return -adjustScale * enlarged * mapImagePixelPerMetric; }

  void OnLateUpdate() override;
  void Widgets(Template& t) override;
  static constexpr int order = 30;  // after the camera

 private:
  using Layer = MapTarget::LayerKind;
  struct Icon {
    std::unique_ptr<MapTarget> target;
    Ref<Image> image;
    Ref<SceneObject> body = {};  // what is placed: the icon, or the plate that it lies on
    MapTarget::IconKind kind{};
    bool keepsColor = false;  // a weapon
  };
  /// Those that come from one source.
  struct Icons {
    bool changes = false;  // their looks follow what they stand for
    std::vector<Icon> list = {};
  };

  template <class Target, class Subject>
  void Add(Icons& icons, Subject&& subject, const char* path = nullptr);
  void Remove(Icons& icons, int32_t id);
  void Release(Icon& icon);
  void Dress(Icon& icon);
  float Enlarged() const;
  void Refresh();
  void Place(Icon& icon);
  bool IsHeaped(const Icon& icon, Vector2 place);
  void Reveal(Image& image);
  SceneObject& GetLayer(Layer kind);
  static float IconScale(float zoom) { return (1 - std::pow(10.f, -0.1f * zoom)) * 1.8f; }

  void OnAddOPC(FieldPlayerController* character);
  void OnAddMob(FieldPlayerController* character);
  void OnAddPortal(PortalController* portal);
  void OnAddNPC(NPCController* npc);
  void OnAddFieldObject(FieldObjectController* object);
  void OnAddMobDrop(MobDropObject* drop);
  void OnAddBattleRoyalObject(PvPvEBattleRoyalObjectController* object);
  void OnAddPin(const PinManager::PinInfo& info);
  void OnUpdateRadar();
  void OnMapFill(const std::vector<MinimapFillManager::Cell>& cells);
  void OnUpdateMap(const MiniMapTextureManager::Map& map);

  Ref<SceneObject> _mapOffsetRoot, _iconLayerRoot, _rimRoot;
  Ref<RawImage> _mapImage;
  Ref<Image> _iconTemplate, _playerIcon;
  Ref<RectTransform> _viewport;  // only the minimap has one
  std::array<Ref<SceneObject>, 6> layers;
  std::vector<Ref<Image>> iconPool;
  Icons opcs{true}, mobs{true}, npcs, portals, fieldObjects, mobDrops, battleRoyalObjects{true}, pins, radar;
  double nextIconUpdateTime = 0, nextIconTypeUpdateTime = 0;
  std::vector<std::pair<const Sprite*, Vector2>> crowded;  // what stands where since the last refresh
  std::optional<double> radarEffectEndTime;
  float cameraRotateY = 0;
  float enlarged = 1;  // beyond the zoom
  Ref<MinimapSafeCircle> safeCircle;
};
