#include "hud/OverheadIconCtrl.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "engine/Layout.h"
#include "engine/Tween.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/ChatBaloon.h"
#include "hud/OverheadIcons.h"
#include "resources/UISoundManager.h"
#include "social/ChatDatas.h"
#include "ui/framework/UIUtil.h"

namespace {

constexpr int32_t firstShownEffect = 200'001;  // lesser ones are only on the player's own bar

/// What it is or was turned into.
const MonsterElement* MonsterOf(const FieldPlayerController& character) {
  return character.isMonsterModel() ? character.monster : nullptr;
}

}  // namespace

void OverheadIconCtrl::Widgets(Template& t) {
  constexpr const char* names[] = {
      "Left", "Right",      "NameLeft",    "NameRight", "CharacterTitleLeft", "CharacterTitleRight",
      "Top",  "BottomLeft", "BottomRight", "ChatBaloon"};
  for (size_t i = 0; i < anchors.size(); ++i) t(anchors[i], names[i]);
}

// --- any icon

void OverheadIconCtrl::AddIcon(IconPositionType place, const std::string& spriteName, IconType type,
                               std::optional<Vector2> size) {
  auto* icon = UIUtil::CreateUI<OverheadIcon>(
      type & (KEY_ITEM | PROPERTY) ? OverheadIcon::framed : OverheadIcon::normal, GetAnchor(place));
  icon->Show(SpritePackManager::AtlasType::Icon, spriteName);
  if (size) icon->Resize(*size);
  iconList.push_back({&icon->object(), type});
}

void OverheadIconCtrl::ClearIcon() { ClearIcon(~0, 0); }

void OverheadIconCtrl::ClearIcon(int32_t iconType, int32_t typeId) {
  std::erase_if(iconList, [&](const LifeBarIcon& icon) {
    if (!(icon.type & iconType) || (typeId != 0 && icon.typeId != typeId)) return false;
    if (icon.imageObject) Destroy(icon.imageObject.get());
    return true;
  });
}

bool OverheadIconCtrl::ExistIcon(int32_t iconType) const {
  return std::ranges::any_of(iconList, [&](const LifeBarIcon& icon) { return icon.type & iconType; });
}

void OverheadIconCtrl::SetAllEnable(bool shown) {
  for (auto& icon : iconList) icon.imageObject->active(shown);
}

// --- what it is

void OverheadIconCtrl::AddPropertyIcon(const FieldPlayerController& character, bool isForceUpdate) {
  if (initialized && !isForceUpdate) return;
  ClearIcon(PROPERTY, 0);
  int32_t attack = MonsterOf(character) && character.monsterStatus ? character.monsterStatus->attackType : 0;
  if (attack == 1) AddIcon(IconPositionType::NameRight, "status_ATK", PROPERTY);
  if (attack == 2) AddIcon(IconPositionType::NameRight, "status_MATK", PROPERTY);
  HasKeyUpdate(character);
}

void OverheadIconCtrl::AddBossIcon(const FieldPlayerController& character, bool isForceUpdate) {
  if (initialized && !isForceUpdate) return;
  ClearIcon(BOSS, 0);
  const MonsterElement* monster = MonsterOf(character);
  if (!monster) return;
  std::string sprite =
      monster->iconType == MonsterElement::IconType::END_BOSS ? "mmap_mission2" : monster->overheadIconPath;
  if (!sprite.empty()) AddIcon(IconPositionType::Left, sprite, BOSS, bossIconSize);
}

void OverheadIconCtrl::HasKeyUpdate(const FieldPlayerController& character) {
  ClearIcon(KEY_ITEM, 0);
  bool hasKey = false;
  if (const MonsterElement* monster = MonsterOf(character)) {
    const FieldElement* field = SceneManager::currentField();
    int32_t key = field ? gr().monsterDropData.GetDropKeyItem(field->field_no, monster->monster_no) : 0;
    hasKey = key != 0 && gr().itemData.Find(key);
  } else if (!character.IsOwnPC()) {
    auto* match = GameSystem::battleRoyal();
    hasKey = match && match->HasKeyItem(character.playerNo);
  }
  if (hasKey) AddIcon(IconPositionType::BottomRight, "key2", KEY_ITEM);
}

// --- what it did in a match

void OverheadIconCtrl::AddEndBossRank(const FieldPlayerController& character) {
  ClearIcon(ENDBOSS_RANKING, 0);
  auto* match = GameSystem::battleRoyal();
  if (!match || MonsterOf(character)) return;
  int32_t rank = match->HighestEndBossRanking(static_cast<int32_t>(character.teamType), character.playerNo);
  if (rank == 0) return;
  AddIcon(IconPositionType::Top, rank < 0 ? "EndBossUnqualified" : fmt::format("EndBossRank{}", rank), ENDBOSS_RANKING,
          bossIconSize);
}

void OverheadIconCtrl::KillIconUpdate(const FieldPlayerController& character) {
  auto* match = GameSystem::battleRoyal();
  int32_t count = match && !character.isFixedAvatarMonster() ? match->KillCount(character.playerNo) : 0;
  if (std::exchange(currentKillCount, count) == count) return;
  if (count > 0 && !overheadPanelKillCount) {
    auto* widget = UIUtil::CreateUI<KillCountIcon>(KillCountIcon::path, GetAnchor(IconPositionType::NameLeft));
    overheadPanelKillCount = widget->countText;
  }
  if (count > 0) {
    overheadPanelKillCount->text(fmt::format("x{}", count));
  } else if (overheadPanelKillCount) {
    Destroy(overheadPanelKillCount->object().parent());
  }
}

// --- what it says

void OverheadIconCtrl::ToggleBoxUpdate(std::optional<bool> ready) {
  if (!ready) {
    if (overheadPanelToggle) Destroy(&overheadPanelToggle->object());
    return;
  }
  if (!overheadPanelToggle) {
    overheadPanelToggle =
        UIUtil::CreateUI<OverheadPanelToggle>(OverheadPanelToggle::path, GetAnchor(IconPositionType::Left));
  }
  overheadPanelToggle->SetToggle(*ready);
}

void OverheadIconCtrl::AddChatMessage(const ChatElement& element) {
  ClearIcon(CHAT, 0);
  bool isOwn = element.character_id == PlayerController::inst->playerNo;
  auto* baloon = ChatBaloon::Create(*GetAnchor(IconPositionType::ChatBaloon), element.message, !isOwn);
  baloon->onFinished.Add(this, [this] { ClearIcon(CHAT, 0); });
  iconList.push_back({&baloon->object(), CHAT});
}

// --- what acts on it

void OverheadIconCtrl::StatusEffectCreate(const StatusEffectData::Element& element) {
  if (element.id < firstShownEffect) return;
  auto* icon = UIUtil::CreateUI<ConditionIcon>(ConditionIcon::path, GetAnchor(IconPositionType::BottomLeft));
  icon->Show(element.texName, element.endTime > 0 ? static_cast<float>(element.remainTime()) : 0);
  iconList.push_back({&icon->object(), STATUS_EFFECT, element.id});
}

void OverheadIconCtrl::StatusEffectDelete(int32_t id) {
  if (id >= firstShownEffect) ClearIcon(STATUS_EFFECT, id);
}

// --- readiness

void OverheadPanelToggle::Widgets(Template& t) {
  t(baseIcon, "baseIcon"), t(checkIcon, "checkIcon"), t(effectObject, "effectObject");
}

void OverheadPanelToggle::SetToggle(bool isOn) {
  auto before = std::exchange(currentState, isOn);
  if (before == isOn) return;
  if (before) UISoundManager::PlaySound(isOn ? UISoundManager::SoundType::Decide : UISoundManager::SoundType::No);
  effectObject->active(before && isOn);
  if (before && isOn) UIUtil::PlayTween(effectObject.get());
  baseIcon->enabled(isOn);
  checkIcon->enabled(isOn);
}
