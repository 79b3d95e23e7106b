#include "hud/MapBase.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/MonsterData.h"
#include "field/FieldObjectManager.h"
#include "field/MobDropManager.h"
#include "field/MobManager.h"
#include "field/NPCController.h"
#include "field/NPCManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/MapOverlays.h"
#include "hud/PortalManager.h"
#include "net/NetManager.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {
constexpr double IconUpdateInterval = 0.2, IconTypeUpdateInterval = 1;
constexpr const char *pinIcon = "UGUI/MainUI/MinimapPinIcon", *teamIcon = "UGUI/MainUI/MinimapTeamIcon";

void Turn(SceneObject& object, float degrees) { object.localRotation(Quaternion::Euler(0, 0, degrees)); }

/// An icon on a plate, which isn't used again.
struct PlateIcon : Component {
  Ref<Image> image;
  void Widgets(Template& t) override { t(image, "image"); }
};
}  // namespace

void MapBase::Widgets(Template& t) {
  t(_mapOffsetRoot, "_mapOffsetRoot"), t(_mapImage, "_mapImage"), t(_iconLayerRoot, "_iconLayerRoot");
  t(_iconTemplate, "_iconTemplate"), t(_playerIcon, "_playerIcon");
  t.optional(_viewport, "_viewport"), t.optional(_rimRoot, "_rimRoot");
}

void MapBase::Init() {
  _iconTemplate->object().active(false);
  _playerIcon->object().parent(&GetLayer(Layer::PLAYER));
  SetScale(1);
  SetAlpha(1);
}

/// Where each thing comes from: those that are there, and those to come.
void MapBase::RegistEvent() {
  auto follow = [this](auto& subjects, auto& added, auto handler) {
    for (auto& subject : subjects) {
      if (subject) (this->*handler)(subject.get());
    }
    added.Add(this, handler);
  };
  follow(OPCManager::inst->opcList(), OPCManager::inst->onAdd, &MapBase::OnAddOPC);
  follow(SceneManager::mobManager->spownMonsterList(), SceneManager::mobManager->onAdd, &MapBase::OnAddMob);
  follow(SceneManager::npcManager->npcList(), SceneManager::npcManager->onAdd, &MapBase::OnAddNPC);
  follow(SceneManager::portalManager->portals(), SceneManager::portalManager->onAdd, &MapBase::OnAddPortal);
  follow(SceneManager::fieldObjectManager->fieldObjectList(), SceneManager::fieldObjectManager->onAdd,
         &MapBase::OnAddFieldObject);
  follow(SceneManager::mobDropManager->objectList(), SceneManager::mobDropManager->onAdd, &MapBase::OnAddMobDrop);
  follow(SceneManager::battleRoyalObjectManager->objectList, SceneManager::battleRoyalObjectManager->onAdd,
         &MapBase::OnAddBattleRoyalObject);
  GameSystem& game = *GameSystem::inst;
  for (auto& pin : game.pinManager->memberPinInfos()) OnAddPin(pin);
  game.pinManager->onUpdate.Add(this, &MapBase::OnAddPin);
  OnUpdateRadar();
  NetManager::inst->onRadarUpdate.Add(this, &MapBase::OnUpdateRadar);
  game.minimapFillManager->onFill.Add(this, &MapBase::OnMapFill);
  OnUpdateMap(game.minimapTextureManager->map());
  game.minimapTextureManager->onUpdateTexture.Add(this, &MapBase::OnUpdateMap);
}

void MapBase::UnregistEvent() {
  OPCManager::inst->onAdd.Remove(this);
  SceneManager::mobManager->onAdd.Remove(this);
  SceneManager::npcManager->onAdd.Remove(this);
  SceneManager::portalManager->onAdd.Remove(this);
  SceneManager::fieldObjectManager->onAdd.Remove(this);
  SceneManager::mobDropManager->onAdd.Remove(this);
  SceneManager::battleRoyalObjectManager->onAdd.Remove(this);
  NetManager::inst->onRadarUpdate.Remove(this);
  GameSystem& game = *GameSystem::inst;
  game.pinManager->onUpdate.Remove(this);
  game.minimapFillManager->onFill.Remove(this);
  game.minimapTextureManager->onUpdateTexture.Remove(this);
}

// --- the picture

void MapBase::SetScale(float scale) {
  adjustScale = scale;
  enlarged = Enlarged();
  _mapImage->object().localScale({scale * enlarged, scale * enlarged, 1});
}

/// At its lowest zoom the full map shows the whole field, however small that is. At the highest it is as large as any
/// other, since its picture is no finer.
float MapBase::Enlarged() const {
  constexpr float lowestZoom = 2, highestZoom = 20;
  if (_viewport || !_mapImage->texture()) return 1;
  auto& texture = *_mapImage->texture();
  auto widest = static_cast<float>(std::max(texture.width(), texture.height()));
  float most = std::max(1.f, object().rect()->height() / (lowestZoom * widest));
  return std::pow(most, std::log(highestZoom / adjustScale) / std::log(highestZoom / lowestZoom));
}

void MapBase::OnUpdateMap(const MiniMapTextureManager::Map& map) {
  _mapImage->texture(map.texture);
  _mapImage->enabled(map.texture != nullptr);
  mapImagePixelPerMetric = 1 / map.textureScale;
  if (!map.texture) return;
  Vector2 size{static_cast<float>(map.texture->width()), static_cast<float>(map.texture->height())};
  Vector2 base = map.basePoint * mapImagePixelPerMetric;
  _mapImage->rect().sizeDelta(size);
  _mapImage->rect().pivot({base.x / size.x, base.y / size.y + 1});
}

Vector2 MapBase::ToMap(Vector3 place) const {
  Vector3 flat = Quaternion::Euler(0, 0, cameraRotateY + 180) * (Vector3{place.x, place.z, 0} * worldToMapScale());
  return {flat.x, flat.y};
}

/// The player stays in the middle.
void MapBase::OnLateUpdate() {
  Camera* camera = Camera::main();
  if (!camera || !PlayerController::inst) return;
  PlayerController& player = *PlayerController::inst;
  if (!_viewport) SetScale(adjustScale);  // the panel may have grown
  cameraRotateY = camera->object().localRotation().angles().y;
  Vector2 place = ToMap(player.object().position());
  float zoom = IconScale(-worldToMapScale());
  Turn(_playerIcon->object(), cameraRotateY - player.object().localRotation().angles().y);
  _playerIcon->rect().anchoredPosition(place);
  _playerIcon->object().localScale({zoom, zoom, 1});
  _playerIcon->enabled(!player.isDead);
  for (auto& root : {_mapOffsetRoot, _iconLayerRoot, _rimRoot}) {
    if (root) root->rect()->anchoredPosition({-place.x, -place.y});
  }
  Turn(_mapImage->object(), cameraRotateY + 180);

  auto* match = GameSystem::battleRoyal();
  if (!safeCircle && match) safeCircle = MinimapSafeCircle::Create(*this, GetLayer(Layer::PORTAL), *match);
  Refresh();
  if (!radarEffectEndTime || frameClock.realTime <= *radarEffectEndTime) return;
  radarEffectEndTime = {};
  for (auto& icon : std::exchange(radar.list, {})) Release(icon);
}

// --- icons

SceneObject& MapBase::GetLayer(Layer kind) {
  if (!layers[0]) {
    for (auto& layer : layers) {
      layer = SceneObject::Create("Layer", _iconLayerRoot.get());
      RectTransform::Of(*layer).Fill();
    }
  }
  return *layers[static_cast<size_t>(kind)];
}

template <class Target, class Subject>
void MapBase::Add(Icons& icons, Subject&& subject, const char* path) {
  Icon icon{.target = std::make_unique<Target>(std::forward<Subject>(subject)), .keepsColor = path == teamIcon};
  if (path) {
    auto* plate = UIUtil::CreateUI<PlateIcon>(path, &GetLayer(icon.target->layer()));
    icon.image = plate->image, icon.body = &plate->object();
  } else if (!iconPool.empty()) {
    icon.image = iconPool.back();
    iconPool.pop_back();
  } else {
    icon.image = _iconTemplate->object().Copy(&GetLayer(icon.target->layer()))->Get<Image>();
  }
  if (!icon.body) icon.body = &icon.image->object();
  Dress(icon);
  icons.list.push_back(std::move(icon));
  // A map that isn't seen forgets what is gone only now and then.
  if (!object().active() && frameClock.realTime > nextIconUpdateTime + 60) Refresh();
}

void MapBase::Release(Icon& icon) {
  if (!icon.image) return;
  SceneObject& body = *icon.body;
  if (&body != &icon.image->object()) return Destroy(&body);
  body.active(false);
  body.localRotation({});
  iconPool.push_back(icon.image);
}

void MapBase::Remove(Icons& icons, int32_t id) {
  std::erase_if(icons.list, [&](Icon& icon) {
    bool matches = icon.target->id() == id;
    if (matches) Release(icon);
    return matches;
  });
}

void MapBase::Dress(Icon& icon) {
  auto looks = icon.target->looks();
  SceneObject& body = *icon.body;
  using Atlas = SpritePackManager::AtlasType;
  bool isWeapon = icon.keepsColor && looks.kind == MapTarget::IconKind::TEAM;
  SpritePackManager::instance()->ShowSprite(icon.image.get(), isWeapon ? Atlas::ItemIcon : Atlas::Icon, looks.iconName);
  if (!icon.keepsColor) icon.image->color(looks.color);
  float size = icon.target->isBig() ? 30 : 16;
  body.rect()->sizeDelta({size, size});
  icon.kind = looks.kind;
}

void MapBase::Refresh() {
  double now = frameClock.realTime;
  bool typeCheck = now > nextIconTypeUpdateTime;
  crowded.clear();
  for (Icons* icons : {&opcs, &pins, &radar, &npcs, &portals, &mobs, &battleRoyalObjects, &fieldObjects, &mobDrops}) {
    std::erase_if(icons->list, [&](Icon& icon) {
      if (icon.target->enable()) return false;
      Release(icon);
      return true;
    });
    for (Icon& icon : icons->list) {
      Place(icon);
      if (!typeCheck || !icons->changes || !icon.target->visible()) continue;
      auto before = icon.kind;
      if (before == icon.target->looks().kind) continue;
      Dress(icon);
      if (before == MapTarget::IconKind::NONE && !icon.keepsColor && !icon.target->fixAngle()) Reveal(*icon.image);
    }
  }
  nextIconUpdateTime = now + IconUpdateInterval;
  if (typeCheck) nextIconTypeUpdateTime = now + IconTypeUpdateInterval;
}

void MapBase::Place(Icon& icon) {
  MapTarget& target = *icon.target;
  target.Update(radarEffectEndTime.has_value(), _viewport.alive());
  SceneObject& body = *icon.body;
  Vector2 place = target.enable() ? ToMap(target.position()) : Vector2();
  bool shown = target.visible();
  // What waits at the rim isn't cut off there.
  SceneObject& home = _rimRoot && target.visibleOutside() ? *_rimRoot : GetLayer(target.layer());
  if (body.parent() != &home) body.parent(&home);
  if (shown && _viewport) {
    // Beyond the window's rim things are hidden, or wait there.
    Vector2 away = place - _playerIcon->rect().anchoredPosition();
    float layer = static_cast<float>(target.layer());
    float radius = (4 - layer) * 7 + 3 + (_viewport->width() - body.rect()->width()) / 2;
    float half = _viewport->width() / 2;
    if (!target.visibleOutside()) {
      shown = std::abs(away.x) < half && std::abs(away.y) < half;
    } else if (away.length() > radius) {
      place = _playerIcon->rect().anchoredPosition() + away * (radius / away.length());
    }
  }
  body.active(shown && !IsHeaped(icon, place));
  if (!body.activeSelf()) return;
  float zoom = target.fixAngle() ? worldToMapScale() / -3.5f : IconScale(-worldToMapScale());
  body.rect()->anchoredPosition(place);
  body.localScale({zoom, zoom, 1});
  if (target.fixAngle()) Turn(body, cameraRotateY - *target.fixAngle());
}

/// One stands for all of its kind around it, and for whatever lies on the same spot. Every player counts.
bool MapBase::IsHeaped(const Icon& icon, Vector2 place) {
  if (icon.keepsColor || icon.target->fixAngle()) return false;
  constexpr float apart = 24, beside = 14;
  const Sprite* sprite = icon.image->sprite();
  bool isPlayer = icon.target->layer() == MapTarget::LayerKind::OPC;
  bool heaped = !isPlayer && std::ranges::any_of(crowded, [&](auto& other) {
    float room = other.first == sprite ? apart : beside;
    return (other.second - place).squaredLength() < room * room;
  });
  if (!heaped) crowded.emplace_back(sprite, place);
  return heaped;
}

/// Draws the eye to what has just been found.
void MapBase::Reveal(Image& image) {
  image.SetAlpha(0);
  TweenAlpha::Begin(image.object(), 0, 1, 0.5f, 0.6f);
  if (SceneObject* flash = engine::CreateUI("UGUI/MainUI/MinimapOpenIconFlash", &image.object())) {
    TweenScale::Begin(*flash, {0.5f, 0.5f, 1}, {2, 2, 1}, 0.6f);
    TweenAlpha::Begin(*flash, 1, 0, 0.6f)->finished.Add(flash, [flash] { Destroy(flash); });
  }
}

// --- what comes

void MapBase::OnAddOPC(FieldPlayerController* character) {
  Remove(radar, static_cast<int32_t>(character->seatId));
  bool isTeam = GameSystem::dungeonController && character->teamType == PlayerController::inst->teamType;
  isTeam ? Add<TargetTeam>(opcs, character, teamIcon) : Add<TargetOPC>(opcs, character);
}

void MapBase::OnAddMob(FieldPlayerController* character) {
  if (!character->monster || !character->monster->isCreateMinimapIcon()) return;
  Remove(radar, static_cast<int32_t>(character->seatId));
  Add<TargetMOB>(mobs, character);
}

void MapBase::OnAddPortal(PortalController* portal) {
  if (!GameSystem::dungeonController) Add<TargetPortal>(portals, portal);
}

void MapBase::OnAddNPC(NPCController* npc) {
  if (npc->npcElement() && !npc->npcElement()->iconName.empty()) Add<TargetNPC>(npcs, npc);
}

void MapBase::OnAddFieldObject(FieldObjectController* object) {
  if (!object->element->icon_name.empty()) Add<TargetFieldObject>(fieldObjects, object);
}

void MapBase::OnAddMobDrop(MobDropObject* drop) {
  if (!GameSystem::dungeonController) Add<TargetMobDrop>(mobDrops, *drop);
}

void MapBase::OnAddBattleRoyalObject(PvPvEBattleRoyalObjectController* object) {
  if (object->element->isCreateMinimapIcon()) Add<TargetBattleRoyalObject>(battleRoyalObjects, object);
}

void MapBase::OnAddPin(const PinManager::PinInfo& info) {
  Remove(pins, info.charaNo);
  if (info.type != PinType::Cancel) Add<TargetPin>(pins, info, pinIcon);
}

/// Those whom the radar found stay where they were.
void MapBase::OnUpdateRadar() {
  NetManager& net = *NetManager::inst;
  if (!net.radar || net.radarEndTime < frameClock.realTime) return;
  radarEffectEndTime = net.radarEndTime;
  for (auto& icon : std::exchange(radar.list, {})) Release(icon);
  auto isKnown = [](const Icons& icons, int32_t seat) {
    return std::ranges::any_of(icons.list,
                               [&](auto& icon) { return icon.target->enable() && icon.target->id() == seat; });
  };
  for (auto& found : net.radar->dataS) {
    auto seat = static_cast<int32_t>(found.seatNo);
    if (found.seatNo != net.m_seatNo && !isKnown(opcs, seat) && !isKnown(mobs, seat)) Add<TargetRaderOPC>(radar, found);
  }
}

void MapBase::OnMapFill(const std::vector<MinimapFillManager::Cell>& cells) {
  auto& filling = *GameSystem::inst->minimapFillManager;
  float width = filling.grid().unitSize * std::sqrt(static_cast<float>(cells.size()));
  MinimapSonarActive::Create(*this, GetLayer(Layer::PLAYER), filling.CenterOf(cells), width * 2);
}
