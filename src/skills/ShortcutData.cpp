/*
 * Fills in the parts of the shortcut contents that need the full item, emotion and skill tables. A
 * small table links the four special kinds to their skill triggers and is searched in both
 * directions, and Create uses it to find the skill behind a kind.
 */
#include "skills/ShortcutData.h"

#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "items/ItemInstance.h"

namespace {

using Trigger = SkillItemElement::SkillTrigger;
// Each kind and each trigger appears once, so the two lookups are exact inverses of each other.
constexpr std::pair<ShortcutKind, Trigger> triggers[] = {{ShortcutKind::Attack, Trigger::ATTACK},
                                                         {ShortcutKind::Jump, Trigger::JUMP},
                                                         {ShortcutKind::Step, Trigger::STEP},
                                                         {ShortcutKind::Mount, Trigger::MOUNT}};

}  // namespace

void ItemShortcutData::SetItemInfo(std::shared_ptr<ItemInstance> item) {
  itemInstance = std::move(item);
  // Reads through the new instance, so neither the item nor its element may be null.
  itemUniqueID = itemInstance->element->itemNo;
}

int64_t EmotionShortcutData::uniqueId() const { return emotionEle ? emotionEle->emotion_no : 0; }

SpecialShortcutData::SkillTrigger SpecialShortcutData::GetSkillTrigger(ShortcutKind kind) {
  auto* found = std::ranges::find(triggers, kind, &std::pair<ShortcutKind, Trigger>::first);
  return found == std::end(triggers) ? Trigger::NONE : found->second;
}

ShortcutKind SpecialShortcutData::GetShortcutKind(SkillTrigger trigger) {
  auto* found = std::ranges::find(triggers, trigger, &std::pair<ShortcutKind, Trigger>::second);
  return found == std::end(triggers) ? ShortcutKind::Non : found->first;
}

std::shared_ptr<SpecialShortcutData> SpecialShortcutData::Create(ShortcutKind kind) {
  Trigger trigger = GetSkillTrigger(kind);
  if (trigger == Trigger::NONE) return nullptr;
  const SkillItemElement* element = gr().skillItemData.FindByTriggerType(trigger);
  // A skill that is found but not meant for shortcuts counts as missing, so callers must expect
  // null.
  if (!element || !element->isShortcut()) return nullptr;
  return std::make_shared<SpecialShortcutData>(element, kind);
}
