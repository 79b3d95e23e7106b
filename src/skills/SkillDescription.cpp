#include "skills/SkillDescription.h"

#include "core/wordings/skills.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"

namespace {

/// What a skill item asks for: the character's level, and other skills first.
std::string ConditionsOf(const SkillItemElement& item) {
  std::string text;
  if (item.limitLv > 0) text += fmt::format("{}: {}\n", Say(Text::SkillDetailUI6), item.limitLv);
  if (item.precondition_skill_item_no[0] == 0) return text;
  text += Say(Text::SkillDetailUI7) + ":\n";
  for (int32_t number : item.precondition_skill_item_no) {
    if (number == 0) break;
    auto* before = gr().skillItemData.Find(number);
    if (before) text += fmt::format("  {} Lv{}\n", before->fullName(), before->skill_level);
  }
  return text;
}

/// A time, and in colour what the player's own bonuses make of it.
std::string TimeLine(TextKey wording, float seconds, float own) {
  if (own == seconds) return fmt::format("{}: {:.2f}", Say(wording), seconds);
  const char* color = own > seconds ? "red" : "#00ffffff";
  return fmt::format("{}: {:.2f} (<color={}>{:.2f}</color>)", Say(wording), seconds, color, own);
}

/// The whole of a skill and of those that follow from it by themselves.
struct Chain {
  const SkillElement* last;
  float castTime, invokeTime;
  explicit Chain(const SkillElement& first)
      : last(&first), castTime(first.spellcasting_time), invokeTime(first.invoke_time) {
    std::set<std::string> visited;
    auto follows = [&] {
      return last->derivation_type == SkillElement::DERIVATION_TYPE_CONTINUOUS ||
             last->derivation_type == SkillElement::DERIVATION_TYPE_COMBINATION;
    };
    while (follows() && visited.insert(last->derivation_skill_id).second) {
      auto* next = gr().skillData.Find(last->derivation_skill_id);
      if (!next) break;
      last = next;
      castTime += next->spellcasting_time;
      invokeTime += next->invoke_time;
    }
  }
};

std::string Joined(const std::vector<std::string>& lines) { return fmt::format("{}", fmt::join(lines, "\n")); }

}  // namespace

std::string SkillDescription::GetLeanConditionText() const { return element ? ConditionsOf(*element) : ""; }

std::string SkillDescription::GetLevelUpCondition() const {
  auto next = element ? gr().skillItemData.FindNextLevelSkill(*element) : SkillItemData::List();
  return next.empty() ? "" : ConditionsOf(*next.front());
}

std::string SkillDescription::GetDescriptionText() const {
  if (!element) return "";
  std::vector<std::string> lines;
  if (element->unlockDungeonLv > 0) {
    lines.push_back(Say(Text::SkillDetailUI80, element->unlockDungeonLv));
  }
  std::string features = SkillFeatureText(element);
  if (!features.empty()) lines.push_back(features);
  lines.push_back("");
  lines.push_back(element->japanese_description);
  return Joined(lines);
}

std::string SkillDescription::SkillFeatureText(const SkillItemElement* element, const SkillElement* skillElement) {
  if (!element || !element->isShowDetailParams()) return "";
  if (!skillElement) skillElement = gr().skillData.Find(element->charge0_normal_skill_id);
  if (!skillElement) return "";
  PlayerController& player = *PlayerController::inst;
  Chain chain(*skillElement);
  const SkillElement& last = *chain.last;
  float speed = player.attackSpeed();

  std::vector<std::string> lines;
  auto add = [&](bool holds, TextKey wording, const auto& value) {
    if (holds) lines.push_back(fmt::format("{}: {}", Say(wording), value));
  };
  auto addTime = [&](TextKey wording, float seconds, float own) {
    if (seconds > 0) lines.push_back(TimeLine(wording, seconds, own));
  };
  std::vector<int32_t> slots = element->GetEquipableSlotIndex();
  for (int32_t& slot : slots) ++slot;
  add(!slots.empty(), Text::SkillDetailUI93, fmt::format("{}", fmt::join(slots, ", ")));
  add(element->rangeType, Text::SkillDetailUI76, element->rangeTypeName());
  add(element->damageType, Text::SkillDetailUI51, element->damageTypeName());
  addTime(Text::SkillDetailUI71, chain.castTime, chain.castTime / speed);
  addTime(Text::SkillDetailUI72, chain.invokeTime, chain.invokeTime / speed);
  addTime(Text::SkillDetailUI73, last.stiffen_time, last.stiffen_time / speed);
  addTime(Text::SkillDetailUI74, last.cool_time, player.CalcSkillCoolTime(last, true));
  if (last.consume_skill_point > 0) {
    lines.push_back(Say(Text::SkillMenuUI3, last.consume_skill_point));
  }
  add(element->hitDamValue > 0, Text::SkillDetailUI54, element->hitDamValue);
  add(element->hitHealValue > 0, Text::SkillDetailUI60, element->hitHealValue);
  add(element->HealValue > 0, Text::SkillDetailUI56, element->HealValue);
  return Joined(lines);
}
