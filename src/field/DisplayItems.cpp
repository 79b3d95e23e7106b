/*
 * Puts the items that a player exhibits onto the places of a shelf. A refresh fetches the bag,
 * then the table that assigns item numbers to places, and looks up each number in the bag to find
 * its picture. If either request fails, the shelf stays as it was. displayItems keeps the object
 * shown for each index, so that replacing or clearing can destroy it.
 */
#include "field/DisplayItems.h"

#include "api/Containers.h"
#include "api/Exchange.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "engine/Particles.h"
#include "engine/Sprites.h"
#include "net/messages/Progress.h"
#include "resources/EffectManager.h"
#include "ui/framework/SpritePackManager.h"

namespace {

constexpr int32_t glowingTier = 3;

/// A square that shows a sprite and stands on its lower edge.
std::shared_ptr<Mesh> Standing(const Sprite& sprite) {
  auto mesh = std::make_shared<Mesh>();
  Vector2 size = sprite.size() / 100;  // pixels to units
  for (Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
    // Centred in x and starting at y 0: a sprite of 200 by 100 pixels spans x from -1 to 1 and y
    // from 0 to 1.
    mesh->vertices.push_back({{(corner.x - 0.5f) * size.x, corner.y * size.y}, {0, 0, -1}, corner, {}});
  }
  mesh->triangles = {0, 1, 2, 0, 2, 3};
  return mesh;
}

}  // namespace

void DisplayItems::UpdateDisplayItems() { StartTask(Refresh()); }

Task DisplayItems::Refresh() {
  auto bag = co_await CommonApi::GetInventoryItemListStart();
  if (!bag) co_return;
  auto table = co_await Exchange<DisplayItemTableGetResponsePacket>(DisplayItemTableGetRequestPacket());
  if (!table) co_return;
  UnloadAllObject();  // empty places aren't mentioned
  for (auto& entry : table->display_table.table_item_list) {
    auto found = std::ranges::find(bag->inBag, entry.item_unique_no, &InventoryListResponsePacket::Bag::itemUniqueNo);
    // An item that is no longer in the bag gives null, which leaves its place empty.
    GenerateIcon(entry.display_index, found == bag->inBag.end() ? nullptr : found->itemElement());
  }
}

void DisplayItems::GenerateIcon(int32_t index, const ItemElement* item) {
  auto& shown = displayItems[index];
  // Comes before the checks below, so a call without an item still clears the place.
  if (shown) Destroy(shown.get());
  if (!item || index < 0 || index >= std::ssize(shelf) || !shelf[static_cast<size_t>(index)]) return;
  shown = EffectManager::GetDisplayItemEffectObject();
  if (!shown) return;
  shown->parent(shelf[static_cast<size_t>(index)].get());
  if (auto* picture = shown->GetBelow<MeshRenderer>(Inactive::Include)) {
    auto sprite = SpritePackManager::instance()->GetSprite(SpritePackManager::AtlasType::ItemIcon, item->iconPath);
    if (sprite) {
      picture->mesh = Standing(*sprite);
      picture->material().texture = std::make_shared<Texture>(sprite->bitmap());
    }
    // A scale near 0 counts as not set and becomes 1; others are halved, so 1.5 gives 0.75.
    float scale = item->iconScale < 1e-5f ? 1 : item->iconScale * 0.5f;
    picture->object().localScale({scale, scale, scale});
  }
  if (auto* glow = shown->GetBelow<ParticleSystem>(Inactive::Include)) {
    auto* tier = gr().itemTierData.Find(item->tier);
    glow->object().active(item->tier >= glowingTier);
    if (tier) glow->startColor = tier->effectColor;
  }
}

void DisplayItems::UnloadAllObject() {
  // The map is emptied first, so no entry is left that refers to a destroyed object.
  for (auto& [index, shown] : std::exchange(displayItems, {})) {
    if (shown) Destroy(shown.get());
  }
}
