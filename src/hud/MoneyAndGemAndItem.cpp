#include "hud/MoneyAndGemAndItem.h"

#include "core/StringTable.h"
#include "hud/FrameWindow_Headers.h"

FrameWindowAbstract* MoneyAndGemAndItem::CreateFrame() {
  auto* frame = FrameWindowAbstract::Create<FrameWindow_Headers>("UGUI/FrameWindow/FrameWindow_MoneyAndGemAndItem");
  frame->AddHeaderPart<MoneyAndGemAndItem>(path);
  return frame;
}
MoneyAndGemAndItem* MoneyAndGemAndItem::Of(const FrameWindowAbstract* frame) {
  return frame ? frame->object().GetBelow<MoneyAndGemAndItem>() : nullptr;
}

void MoneyAndGemAndItem::Widgets(Template& t) {
  MoneyAndGem::Widgets(t);
  t(_info, "_info"), t(_goldRoot, "_goldRoot"), t(_gemRoot, "_gemRoot");
  t(_itemsRoot, "_itemsRoot"), t(itemTemplate, "itemTemplate");
}
void MoneyAndGemAndItem::OnCreated() {
  MoneyAndGem::OnCreated();
  itemTemplate->object().active(false);
  ShowInfo(false);
}

void MoneyAndGemAndItem::AddOrUpdateIcon(int32_t id, const std::string& iconName, int64_t amount) {
  auto& item = items[id];
  if (!item) {
    item = itemTemplate->object().Copy(_itemsRoot.get())->Get<IconTextPair>();
    item->object().active(true);
  }
  SpritePackManager::instance()->GetSprite(item->image.get(), SpritePackManager::AtlasType::ItemIcon, iconName);
  UpdateAmount(id, amount);
}
void MoneyAndGemAndItem::UpdateAmount(int32_t id, int64_t amount) {
  if (auto* item = items.Find(id)) (*item)->SetText(Format("{0:N0}", amount));
}
void MoneyAndGemAndItem::RemoveIcon(int32_t id) {
  auto* item = items.Find(id);
  if (!item) return;
  if (*item) Destroy(&(*item)->object());
  items.erase(id);
}
void MoneyAndGemAndItem::RemoveAllItemIcon() {
  while (!items.empty()) RemoveIcon(items.begin()->first);
}

void MoneyAndGemAndItem::ShowInfo(bool visible, const std::string& text,
                                  std::optional<SpritePackManager::AtlasType> iconType, const std::string& iconName) {
  _info->object().active(visible);
  if (!visible) return;
  _info->SetText(text);
  _info->image->object().active(iconType.has_value());
  if (iconType) SpritePackManager::instance()->GetSprite(_info->image.get(), *iconType, iconName);
}
