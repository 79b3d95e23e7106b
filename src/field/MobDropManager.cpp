#include "field/MobDropManager.h"

#include "app/GameSystem.h"
#include "avatar/KestroShaders.h"
#include "core/CommonUtilBase.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "engine/Camera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanelRoot.h"
#include "items/ItemUtil.h"
#include "net/AskServer.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Inventory.h"
#include "resources/EffectManager.h"
#include "resources/SoundManager.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIManager.h"

namespace {

constexpr float touchDistance = 2, resendInterval = 5, spread = 2, nearby = 10;
constexpr float groundRange = 1000, beforeWall = 0.5f;
constexpr Vector3 dropObjectSize{4, 0, 0.8f};  // the room that a name takes
constexpr int32_t slots = 18;

// How a drop flies: up and down over its way.
constexpr float flightTime = 0.5f, flightHeight = 0.6f;

/// To the right and to the left by turns, further and further before and behind.
Vector3 SlotOffset(int32_t slot) {
  int32_t row = slot / 2;  // 0, 1, -1, 2, -2 …
  auto depth = static_cast<float>((row + 1) / 2 * (row % 2 ? 1 : -1));
  return {dropObjectSize.x * (slot % 2 ? -0.5f : 0.5f), 0, dropObjectSize.z * depth};
}

const char* LandingSound(uint8_t rarity) {
  return rarity == 3 ? "Sound/166" : rarity == 4 ? "Sound/167" : rarity >= 5 && rarity <= 7 ? "Sound/168" : nullptr;
}

Vector3 PlayerPosition() { return PlayerController::inst ? PlayerController::inst->object().position() : Vector3(); }

/// Where a drop lands that would lie behind a wall, as the player sees it.
std::optional<Vector3> BeforeWall(Vector3 place, float depth) {
  Vector3 player = PlayerPosition();
  auto wall = CommonUtilBase::CheckWall(player, place);
  if (!wall || std::abs(Distance(player, *wall) - Distance(player, place)) >= depth) return {};
  return *wall + (player - *wall).normalized() * beforeWall;
}

Vector3 RandomPosition(Vector3 base, float radius) {
  float angle = Random::Range(-180.f, 180.f) * degrees, away = Random::Range(radius, radius * 1.25f);
  return base + Vector3{std::sin(angle) * away, 0, std::cos(angle) * away};
}

}  // namespace

std::string MobDropObject::overheadName() const {
  return ItemUtil::GetDropItemName(itemElement, itemAmount, relicItemValue);
}

float MobDropObject::toPlayerDistSqr() const { return (place - PlayerPosition()).squaredLength(); }

// --- coming

void MobDropManager::Add(const DropEventPacket& packet) {
  if (Camera* camera = Camera::main()) {
    dropPlaneRotation = Quaternion::Euler(0, -camera->object().rotation().angles().y, 0);
  }
  if (packet.drop_data_array.size() == 1) return Add(packet.drop_data_array.front());
  StartTask([this, data = packet.drop_data_array]() -> Task {
    for (size_t i = 0; i < data.size(); ++i) {
      Add(data[i], static_cast<int32_t>(i));
      co_await Seconds(0.1);
    }
  });
}

void MobDropManager::Add(const DropItemData& data, int32_t index) {
  Remove(data.DropUniqueId);
  auto* item = gr().itemData.Find(data.ItemNo);
  auto drop = std::make_shared<MobDropObject>();
  if (data.relic_box_item_no >= 1) {
    auto* box = gr().itemData.Find(data.relic_box_item_no);
    if (box && item) {
      drop->relicItemValue =
          gr().relicItemValueData.GetValue(box->relicItemValueId, item->rarity, data.build_status_rate);
    }
    item = box;
  }
  if (!item) return;
  float delay = 0, radius = spread;
  if (data.DropReason == DropItemData::DropItemReason_PvPvEBattleRoyalObject) {
    if (auto* source = gr().pvPvEBattleRoyalObjectData.Find(data.DropReasonValue1, 0)) {
      delay = source->dropDelaySec;
      radius = source->collisionSize;
    }
  }
  drop->uid = data.DropUniqueId;
  drop->itemElement = item;
  drop->itemAmount = data.ItemCount;
  drop->place = drop->origPosition = data.DropPos;
  drop->destPosition = GetDropPosition(data.DropPos, radius, index);
  drop->dest2DPosition = dropPlaneRotation * drop->destPosition;
  drop->spawnTime = frameClock.realTime + delay;
  drop->touchEnableStartTime = drop->spawnTime + flightTime;
  drop->touchEnableEndTime = drop->spawnTime + data.DropRemainTimeSec;
  Show(*drop, delay <= 0);
  drops.push_back(drop);
  onAdd(drop.get());
}

void MobDropManager::Show(MobDropObject& drop, bool fliesNow) {
  if (!root) root = SceneObject::Create("spawnMobDropRoot", &object());
  auto* rarity = gr().itemRarityData.Find(drop.itemElement->rarity);
  auto spawn = [&](const std::string& effectId, bool on) -> SceneObject* {
    SceneObject* effect = EffectManager::GetSystemEffectObjectByID(effectId, root);
    if (!effect) return nullptr;
    ApplyColor(*effect, rarity ? rarity->effectColor : colors::white);
    effect->position(drop.place);
    effect->active(on);
    return effect;
  };
  drop.flightObject = spawn("MOB_DROP_PROJECTILE", fliesNow);
  drop.gameObject = rarity ? spawn(rarity->dropEffect, false) : nullptr;
  if (drop.gameObject) drop.gameObject->name(fmt::format("MobDrop:{}", drop.uid));
  if (UIManager::inst && UIManager::inst->overheadRoot) UIManager::inst->overheadRoot->AddPanelMobDrop(&drop);
}

Color MobDropManager::GetColor(const ItemElement& item) { return gr().itemRarityData.GetEffectColor(item.rarity); }

void MobDropManager::ApplyColor(SceneObject& object, Color color) {
  for (auto* renderer : object.GetAllBelow<Renderer>(Inactive::Include)) {
    if (auto* particles = dynamic_cast<ParticleSystem*>(renderer)) {
      particles->startColor = color;
    } else {
      for (auto& material : renderer->materials()) material->Set(KestroShaders::effectElementColorId, color);
    }
  }
}

// --- where it lands: beside the others, so that their names can be read

Vector3 MobDropManager::GetDropPosition(Vector3 base, float radius, int32_t index) const {
  bool isBehindWall = CommonUtilBase::CheckWall(PlayerPosition(), base).has_value();
  if (auto place = BeforeWall(base, 2)) return *place;
  Vector3 place;
  if (auto free = FreeSlot(base, index)) {
    place = *free;
  } else {
    place = RandomPosition(base, radius);
    if (auto height = CommonUtilBase::GetGroundHeight(place, groundRange)) {
      place.y = *height;
    } else {
      place = RandomPosition(base, radius);
      CommonUtilBase::GetNearGroundPosition(place);
    }
  }
  return isBehindWall ? place : BeforeWall(place, 10).value_or(place);
}

std::optional<Vector3> MobDropManager::FreeSlot(Vector3 base, int32_t index) const {
  if (index < 0) return {};
  for (int32_t slot = index; slot < slots; ++slot) {
    Vector3 planePoint = dropPlaneRotation * base + SlotOffset(slot);
    if (!IsFree(planePoint, base)) continue;
    Vector3 place = dropPlaneRotation.Inverse() * planePoint;
    auto height = CommonUtilBase::GetGroundHeight(place, groundRange);
    if (height) return Vector3{place.x, *height, place.z};
  }
  return {};
}

bool MobDropManager::IsFree(Vector3 planePoint, Vector3 base) const {
  constexpr float tight = 0.999f;
  return std::ranges::none_of(drops, [&](auto& drop) {
    Vector3 between = drop->dest2DPosition - planePoint;
    return Distance(drop->destPosition, base) <= nearby && std::abs(between.x) < dropObjectSize.x * tight &&
           std::abs(between.z) < dropObjectSize.z * tight;
  });
}

// --- each frame

void MobDropManager::OnUpdate() {
  candidate = nullptr;
  std::erase_if(drops, [](auto& drop) {
    if (drop->gameObject && frameClock.realTime <= drop->touchEnableEndTime) return false;
    Vanish(*drop);
    return true;
  });
  for (auto& drop : drops) {
    if (frameClock.realTime < drop->spawnTime) continue;
    if (drop->flies) UpdateFlight(*drop);
    if (IsCandidate(*drop) && (!candidate || drop->toPlayerDistSqr() < candidate->toPlayerDistSqr())) candidate = drop;
  }
}

void MobDropManager::UpdateFlight(MobDropObject& drop) {
  float part = static_cast<float>(frameClock.realTime - drop.spawnTime) / flightTime;
  if (part < 1) {
    float height = 4 * part * (1 - part) * flightHeight * Distance(drop.origPosition, drop.destPosition);
    drop.place = Lerp(drop.origPosition, drop.destPosition, part) + Vector3{0, height};
    if (drop.flightObject) drop.flightObject->active(true);
  } else {
    drop.flies = false;
    drop.place = drop.destPosition;
    if (drop.flightObject) DestroyAfter(drop.flightObject, 1);
    drop.gameObject->active(true);
    if (auto* sound = LandingSound(drop.itemElement->rarity)) SoundManager::instance()->AddSound(sound, drop.place);
  }
  for (auto* object : {drop.flightObject.get(), drop.gameObject.get()}) {
    if (object) object->position(drop.place);
  }
}

bool MobDropManager::IsCandidate(const MobDropObject& drop) {
  PlayerController* player = PlayerController::inst;
  bool isFree = player && !player->isDead && !player->isAnyAction() && !GameSystem::isPvPWatching() &&
                !(ShortCutManager::m_inst && ShortCutManager::m_inst->isItemCasting());
  return isFree && !drop.isTouchSent && frameClock.realTime > drop.touchEnableStartTime &&
         drop.toPlayerDistSqr() <= touchDistance * touchDistance;
}

// --- picking it up

void MobDropManager::OnAction(ISelectableObject* chosen) {
  if (chosen && chosen->selectableType() == ISelectableObject::Type::Drop && candidate) Touch(*candidate);
}

void MobDropManager::Touch(MobDropObject& drop) {
  TellServer(DropPickRequest{drop.uid});
  drop.isTouchSent = true;
  drop.touchEnableStartTime = frameClock.realTime + resendInterval;
}

void MobDropManager::Remove(const DropPickResponsePacket& answer) {
  if (answer.result == GAMEAPIRESULT_OK || answer.result == GAMEAPIRESULT_TIMEOUT) return Remove(answer.DropUniqueId);
  auto drop = std::ranges::find(drops, answer.DropUniqueId, &MobDropObject::uid);
  if (drop == drops.end()) return;
  (*drop)->isTouchSent = false;
  (*drop)->itemAmount = answer.leftCount;
}

void MobDropManager::Remove(int32_t uid) {
  std::erase_if(drops, [&](auto& drop) {
    if (drop->uid != uid) return false;
    Vanish(*drop);
    return true;
  });
}

void MobDropManager::Vanish(MobDropObject& drop) {
  for (auto* object : {drop.flightObject.get(), drop.gameObject.get()}) {
    if (object) Destroy(object);
  }
}

void MobDropManager::Reset() {
  while (!drops.empty()) Remove(drops.back()->uid);
  candidate = nullptr;
}

MobDropObject* MobDropManager::GetNearestObject(Vector3 position, float range) const {
  auto away = [&](auto& drop) { return Distance(drop->destPosition, position); };
  auto nearest = std::ranges::min_element(drops, {}, away);
  bool isFound = nearest != drops.end() && (range <= 0 || away(*nearest) <= range);
  return isFound ? nearest->get() : nullptr;
}
