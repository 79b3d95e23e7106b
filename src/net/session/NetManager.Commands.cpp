/*
 * Carries out the commands that the server sends, either as a name with words or as numbered
 * binary records. DoCommand looks a name up in three tables in turn: portals, characters, then
 * everything else. The command "syschatlog" leads on to a fourth table, the notices. Handlers read
 * their arguments through Words, which throws on a missing or malformed word, so a handler stops
 * at that point and keeps what it has already done. Names found in no table are ignored. Binary
 * commands skip the tables: std::visit picks the overload of Do that fits each one.
 */
#include "net/NetManager.h"
#include "api/Account.h"
#include "api/AttackCollisions.h"
#include "api/CommonApi.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "battleroyale/TutorialDungeonGuideManager.h"
#include "core/CommonApiBase.h"
#include "core/wordings/items.h"
#include "core/wordings/net.h"
#include "core/wordings/social.h"
#include "data/DataText.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/SkillData.h"
#include "field/AttackCollisionManager.h"
#include "field/FieldPlayerManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "hud/ExpView.h"
#include "hud/PortalManager.h"
#include "hud/TweenMessageManager.h"
#include "net/messages/BinaryCommand.h"
#include "net/messages/Mail.h"
#include "resources/EffectManager.h"
#include "resources/UISoundManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "rooms/WorldSpecialBonus.h"
#include "skills/ShortCutManager.h"
#include "social/Chat.h"
#include "social/MailMenuWindow.h"
#include "social/PartyManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/Toast.h"

namespace {

/// The words of a command, the first being number 1. A missing or wrong one ends the command.
class Words {
 public:
  // Only a reference is kept, so the vector must outlive this object. Handlers therefore use it
  // during their call and don't store it.
  explicit Words(const std::vector<std::string>& words) : words(words) {}
  size_t size() const { return words.size(); }
  // Numbers start at 1. The bounds check of at() turns a missing word into an exception, and
  // number 0 also fails because the subtraction wraps to a huge index.
  const std::string& Text(size_t number) const { return words.at(number - 1); }
  template <class T = int32_t>
  T Number(size_t number) const {
    // Text that can't be parsed as T gives an empty result, which is turned into an exception
    // here.
    auto value = ParseNumber<T>(Text(number));
    if (!value) throw BadMessage("a command's word is no number");
    return *value;
  }
  template <class T = int32_t>
  T NumberOr(size_t number, T missing) const {
    // The default covers only an absent word. One that is present but no number still throws.
    return size() >= number ? Number<T>(number) : missing;
  }
  // Takes three words in a row, so Place(5) reads words 5, 6 and 7 and throws if one is missing.
  Vector3 Place(size_t from) const { return {Number<float>(from), Number<float>(from + 1), Number<float>(from + 2)}; }
  // May be null when nobody with that seat is known here, so handlers test the result before using
  // it.
  FieldPlayerController* Character(size_t number) const {
    return FieldPlayerManager::inst->GetFieldPlayerBySeatId(Number(number));
  }
  // The minimum keeps the start within the vector: From(2) on a single word starts at the end and
  // gives an empty list.
  std::vector<std::string> From(size_t number) const {
    return {words.begin() + std::min(number - 1, size()), words.end()};
  }

 private:
  const std::vector<std::string>& words;
};

PortalManager& Portals() { return *SceneManager::portalManager; }

// --- portals

void MakePortal(const Words& w) {
  // Words 1 to 3 are the portal's place, word 4 the destination, 5 to 7 a position there and 9 a
  // further number. Word 8 is skipped.
  PortalDestination to{w.NumberOr(4, 0)};
  // The position is set only when all three of its words are there; with fewer it keeps its
  // default.
  if (w.size() >= 7) to.position = w.Place(5);
  Portals().AddNewPortal(w.size() < 3 ? Vector3() : w.Place(1), to, w.NumberOr(9, 0));
}

void MakeFloorPortal(const Words& w) {
  // A missing word 4 counts as 0 and so gives the exit looks, just as a negative one does.
  auto looks = w.NumberOr(4, 0) > 0 ? PortalLooksType::PvPvENext : PortalLooksType::PvPvEExit;
  Portals().AddNewPortal(w.size() < 3 ? Vector3() : w.Place(1), {}, 0, looks);
}

void ShowPortal(const Words& w) {
  // An id without a table row is ignored. The second test keeps a repeated command from placing
  // the same portal twice.
  const FieldPortalElement* element = gr().fieldPortalData.FindFromPortalId(w.Number(1));
  if (element && !Portals().ExistFromPortalId(element->portal_id)) Portals().AddNewPortal(*element);
}

/// Those of the entrance come first; what the server says before that waits.
const std::map<std::string_view, void (*)(const Words&)> portalCommands = {
    {"makePortal", MakePortal},
    {"makeFloorPortal", MakeFloorPortal},
    {"ShowPortal", ShowPortal},
    {"HidePortal", [](const Words& w) { Portals().RemoveFromPortalId(w.Number(1)); }},
    {"HidePortalNear", [](const Words& w) { Portals().Remove(Portals().GetNear(w.Place(1), w.Number<float>(4))); }},
    {"SetPortalDisableNear",
     [](const Words& w) { Portals().SetPortalDisableNear(w.Place(1), w.Number<float>(4), w.Number(5) != 0); }},
    {"SetPortalFloorIdNear",
     [](const Words& w) { Portals().SetPortalFloorIdNear(w.Place(1), w.Number<float>(4), w.Number(5)); }},
};

// --- characters; the first word is a seat

void Warp(FieldPlayerController& character, const Words& w) {
  // Places the character one unit above the given point and keeps its facing. The words "7 10 0 5"
  // put seat 7 at (10, 1, 5).
  character.SetMoveImmediate(w.Place(2) + Vector3{0, 1, 0}, character.object().rotation().angles());
}

void SystemWarp(FieldPlayerController& character, const Words& w) {
  Warp(character, w);
  // Only the player's own warp affects portals. The place is raised by the same unit as in Warp,
  // so the search starts where the character now stands.
  if (character.IsOwnPC()) Portals().ChangeNearPortal(w.Place(2) + Vector3{0, 1, 0}, PortalLooksType::Field);
}

void Invincible(FieldPlayerController& character, const Words& w) {
  // More lenient than Words::Number: a missing or unreadable duration becomes 0 instead of ending
  // the command.
  float seconds = w.size() < 2 ? 0 : ParseNumber<float>(w.Text(2)).value_or(0);
  character.InvincibleStart(seconds, true);
}

using CharacterCommand = void (*)(FieldPlayerController&, const Words&);
// DoCommand has already resolved word 1 to a character before it calls one of these, so a
// handler's own arguments begin at word 2 and the reference is valid.
const std::map<std::string_view, CharacterCommand> characterCommands = {
    {"SetPlType", [](FieldPlayerController& character,
                     const Words& w) { character.playerType = static_cast<PlayerType>(w.Number(2)); }},
    {"test_set_owner", [](FieldPlayerController& character, const Words& w) { character.ownerSeatId = w.Number(2); }},
    {"invincibel", Invincible},
    {"forcekill", [](FieldPlayerController& character, const Words&) { character.Kill(); }},
    {"blow",
     [](FieldPlayerController& character, const Words& w) { character.StartBlowed(w.Place(2), w.Number<float>(5)); }},
    {"swarp", Warp},
    {"syswarp", SystemWarp},
    {"SetPlDirection", [](FieldPlayerController& character,
                          const Words& w) { character.object().rotation(Quaternion::LookRotation(w.Place(2))); }},
};

// --- volumes that hit

struct Blow {
  size_t skill;               ///< the word with its number; its direction may follow two words later
  FieldPlayerController* of;  ///< whose skill it is
  // The place is where the skill lands and from is where it starts. The direction is a fallback
  // for commands that carry no aim of their own.
  Vector3 place, from, direction;
};

// Shared end of all the volume commands. Word 1 is the team and word 2 the owner's seat; the
// position of the skill word differs and comes with the Blow. An unknown skill or a missing
// character means that nothing is generated.
void Hit(const Words& w, const Blow& blow) {
  const SkillElement* skill = gr().skillData.Find(w.Number(blow.skill));
  if (!skill || !blow.of) return;
  // One word after the skill is skipped before the direction. With the skill at word 6, eight or
  // more words count as aimed and the direction is read from words 8, 9 and 10; a command that
  // breaks off inside them throws.
  bool aimed = w.size() > blow.skill + 1;
  AttackCollisionParam use{.skill = skill,
                           .startTime = frameClock.realTime,
                           .owner_teamType = static_cast<TeamType>(w.Number(1)),
                           .owner_seatId = w.Number(2),
                           .owner_opt = w.Character(2),
                           .targetLandPos = blow.place,
                           .isPosTarget = true,
                           .startOwnerPos = blow.from,
                           .startOwnerAngles = aimed ? w.Place(blow.skill + 2) : blow.direction};
  CommonApi::GenerateSkillAttackCollisions(*GameSystem::inst->attackCollisionManager, use);
}

// Words 3 to 5 serve as both start and landing place, so the volume appears where the server says,
// not where its owner stands.
void Explode(const Words& w) { Hit(w, {6, w.Character(2), w.Place(3), w.Place(3), {0, 0, 1}}); }

void Projectile(const Words& w) {
  if (auto* owner = w.Character(2)) {
    // The start is the owner's position as this client shows it. Words 3 to 5 aren't read, yet the
    // skill stays at word 6 as in Explode.
    Vector3 place = owner->object().position();
    Hit(w, {6, owner, place, place, {0, 0, 1}});
  }
}

void ExplodeTarget(const Words& w) {
  // The target's seat takes word 6, which moves the skill to word 7. The volume starts at the
  // target and, without an aim, follows the target's forward direction; its owner is still the
  // seat in word 2.
  if (auto* target = w.Character(6)) {
    Hit(w, {7, target, w.Place(3), target->object().position(), target->object().forward()});
  }
}

// --- everything else

void Revive(const Words& w) {
  // The rate is a percentage of full health. Zero and negative values become 1, so that nobody is
  // revived with a rate of nothing.
  float rate = std::max(w.Number<float>(2), 0.f);
  if (rate <= 0) rate = 1;
  if (auto* character = w.Character(1)) {
    if (character->IsOwnPC()) {
      PlayerStatus& status = PlayerController::inst->playerStatus;
      // Hit points are computed only for the player's own character: a rate of 50 with a maximum
      // of 2000 gives 1000. For others just the rate is passed on.
      status.hp(static_cast<int32_t>(rate / 100 * static_cast<float>(status.maxHp())));
      CommonApi::GetCharaStatusStart();
    }
    character->Revive(static_cast<int32_t>(rate));
    NetManager::inst->onPlayerHpUpdate(character->playerNo, static_cast<int32_t>(rate));
  }
  // Stands outside the test above, so the dungeon controller hears of the revival even when this
  // client doesn't know the character.
  if (GameSystem::dungeonController) GameSystem::dungeonController->OnRevive(w.Number(1));
}

void UpdateDungeonLevel(const Words& w) {
  // The first word is a player number, not a seat as in the character commands. All three are read
  // before anything changes, so a malformed command leaves no half-applied level.
  int32_t playerNo = w.Number(1), level = w.Number(2), hpRate = w.Number(3);
  PlayerController& own = *PlayerController::inst;
  if (playerNo == own.playerNo) {
    // Level and health rate are stored before the level-up starts, so whatever it reads is already
    // new. This branch returns early, and the two player events below are raised for other players
    // only.
    own.playerStatus.dungeonLv = level;
    own.stHpRate = hpRate;
    own.StartDungeonLvUp();
    // Sounds still playing are stopped first; after PlaySound the same call would cut off the
    // level-up sound.
    UISoundManager::Stop();
    UISoundManager::PlaySound(UISoundManager::SoundType::DungeonLevelUp);
    if (ShortCutManager::m_inst) ShortCutManager::m_inst->OnDungeonLevelUp(level, true);
    TutorialDungeonGuideManager::AddEvent(TutorialDungeonGuideManager::Type::Lv);
    return;
  }
  if (auto* other = OPCManager::inst->GetOPCByPlayerNo(playerNo)) {
    other->stHpRate = hpRate;
    other->dungeonLv(level);
  }
  // Raised even when the other player isn't shown as a character, so listeners can follow players
  // who are out of sight.
  NetManager::inst->onPlayerHpUpdate(playerNo, hpRate);
  NetManager::inst->onPlayerDLevelUpdate(playerNo, level);
}

void Escape(const Words& w) {
  // Outside a battle royal the command has no effect. The escape of the own player finishes the
  // match for this client, while that of another merely takes the character off the field.
  auto* match = GameSystem::battleRoyal();
  if (!match) return;
  if (w.Number(1) == PlayerController::inst->playerNo) return match->OnPlayerFinish(true);
  if (auto* other = OPCManager::inst->GetOPCByPlayerNo(w.Number(1))) OPCManager::inst->Remove(other, false);
}

void Creation(const Words& w) {
  bool succeeded = w.Number(1) == GAMEAPIRESULT_OK;
  // The item is looked up only after a success, and an id missing from the table is shown as
  // question marks. A failure needs just word 1, the result code that its message prints.
  const ItemElement* item = succeeded ? gr().itemData.Find(w.Number(2)) : nullptr;
  CommonApiBase::MessageBoxStart(succeeded
                                     ? fmt::format("生成成功:{} x {}", item ? item->fullName() : "????", w.Text(3))
                                     : fmt::format("生成失敗:{}", w.Number(1)));
}

void DestroyPortal(const Words& w) {
  // During login the portal may not have been placed yet, so its id is noted instead. This is a
  // list apart from the one in which DoCommand keeps portalCommands, which is why the command has
  // its entry in the last table.
  if (NetManager::inst->isLoginWorking) {
    NetManager::deletePortalId.push_back(w.Number(1));
  } else {
    Portals().RemoveFromPortalId(w.Number(1));
  }
}

void GuildNameUpdate(const Words&) {
  // The player may not exist yet, but the event is raised either way.
  if (PlayerController::inst) PlayerController::inst->GuildInfoUpdate();
  NetManager::inst->onGuildUpdated();
}

// Several names may share a handler, as the three explode commands do. For "syschatlog", word 1
// names the notice and From(2) passes on the rest, so the command's word 2 becomes the notice's
// word 1.
const std::map<std::string_view, void (*)(const Words&)> otherCommands = {
    {"DestroyPortal", DestroyPortal},
    {"revive", Revive},
    {"UpdateDungeonLevel", UpdateDungeonLevel},
    {"PvPvEBattleRoyalEscape", Escape},
    {"explode", Explode},
    {"explode_land", Explode},
    {"explode_test", Explode},
    {"projectile", Projectile},
    {"projectile_test", Projectile},
    {"explode_tgt", ExplodeTarget},
    {"creation", Creation},
    {"guild_name_update", GuildNameUpdate},
    {"SetRecentChatLog", [](const Words& w) { NetManager::inst->lastChatHistoryNo = w.Number<int64_t>(1); }},
    {"setMapSpcShStfHp", [](const Words& w) { NetManager::inst->mapSpcState.show_staff_hitpoint = w.Number(1) != 0; }},
    {"forceeffect", [](const Words& w) { EffectManager::instance()->MakeEffect(w.Text(1), w.Place(2), {}); }},
    {"syschatlog", [](const Words& w) { NetManager::inst->DoSystemNotifyChatLog(w.Text(1), w.From(2)); }},
};

}  // namespace

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_COMMAND(const CommandPacket& message) {
  DoCommand(message.command, message.words());
}

void NetManager::DoCommand(const std::string& command, const Arguments& argS) {
  Words words(argS);
  if (auto found = portalCommands.find(command); found != portalCommands.end()) {
    // Until the field is in place a portal command is put aside with its raw words. A Words object
    // couldn't be kept, since it only refers to the caller's vector.
    if (isLoginWorking && !Portals().isMobFieldInPlaced)
      return void(reservePortralCommands.emplace_back(command, argS));
    return found->second(words);
  }
  if (auto found = characterCommands.find(command); found != characterCommands.end()) {
    // A seat unknown here drops the command. Nothing is queued or requested, unlike for movement
    // messages.
    if (auto* character = words.Character(1)) found->second(*character, words);
    return;
  }
  if (auto found = otherCommands.find(command); found != otherCommands.end()) found->second(words);
}

// --- notices

namespace {

// For notices that change something in the guild: besides the toast, listeners are told to
// refresh. The table calls Toast directly where no refresh is wanted, as for applications.
void GuildToast(TextKey text, const std::string& name) {
  Toast(text, name);
  NetManager::inst->onGuildUpdated();
}
// Writes to the party chat and tells the party manager that something happened. The name stays
// empty for texts that mention nobody.
void PartyNotice(TextKey text, const std::string& name = {}) {
  Chat::AddPartyLogMessage(Say(text, name));
  PartyManager::inst->OnNoticeSomePartyCommand();
}

void ExpelledFromParty(const Words&) {
  PartyNotice(Text::PartyManagerUI3);
  // The notice goes out before the party data is reset, and the reset is left out when the session
  // isn't logged in.
  if (NetManager::inst->isLogin()) PartyManager::inst->MyPartyInfoReset();
}

void MailFromStaff(const Words&) {
  // Sets three signals: a queued message on the screen, the mark on the mail menu entry and the
  // flag of the staff category inside the mail window.
  SceneManager::tweenMessageManager->AddApplyMessageQueue({Say(Text::MailMenuUI17), ApplyMessage::TYPE::GM_MAIL});
  MainMenuExec::SetNoticeState(UIManagerKind::MAIL, true);
  MailNotifyWindow::SetNotifyFlag(MailBoxCategory_GM, true);
}

void RemovedFromGuild(const Words&) {
  PlayerController& own = *PlayerController::inst;
  // Must come before the name is cleared, since the toast shows the name of the guild just left.
  Toast(Text::DGuildUI71, own.guildName);
  own.guildName.clear();
  own.guildNo = 0;
  // With no guild left, this field takes the server's time of the removal. The life bar is updated
  // after the name and number are gone, so it can't draw the old guild.
  own.guildJoinedTime = SceneManager::serverTimeManager->EmulationTime();
  own.LifeBarUpdate(true, true);
  NetManager::inst->onGuildUpdated();
}

void NoExperience(const Words& w) {
  constexpr Color yellow{1, 235 / 255.f, 4 / 255.f};
  constexpr int32_t fromMonsters = 769, fromItems = 3;
  // Word 1 is the reason why no experience was gained. Only these two have a text; other numbers
  // are passed over silently.
  if (w.Number(1) == fromMonsters) {
    InformTextWindow::ShowText(Say(Text::LevelUpUI1), true, yellow);
  } else if (w.Number(1) == fromItems) {
    InformTextWindow::ShowText(Say(Text::ItemDetailUI46), true, yellow);
  }
}

void WorldLoginBonus(const Words& w) {
  // While notices are disabled the message is dropped, not kept for later.
  if (!SceneManager::NotifyEnable()) return;
  OkDialog::Create({}, {.message = w.Text(1), .bgType = DialogBase::BackgroundType::InvisibleButton});
}

const std::map<std::string_view, void (*)(const Words&)> notices = {
    {"notify_party_join", [](const Words& w) { PartyNotice(Text::PartyManagerUI2, w.Text(1)); }},
    {"notify_party_leave", [](const Words& w) { PartyNotice(Text::PartyManagerUI4, w.Text(1)); }},
    {"notify_party_expel", ExpelledFromParty},
    {"notify_mail_recieve", [](const Words&) { CommonApi::NotifyMailRecieveTask(MailBoxCategory_Main); }},
    {"notify_gm_mail_recieve", MailFromStaff},
    {"notify_guild_sub_master_disable", [](const Words& w) { GuildToast(Text::DGuildUI68, w.Text(1)); }},
    {"notify_guild_sub_master_enable", [](const Words& w) { GuildToast(Text::DGuildUI67, w.Text(1)); }},
    {"notify_guild_info_master_change", [](const Words& w) { GuildToast(Text::DGuildUI66, w.Text(1)); }},
    {"notify_character_removed_guild", RemovedFromGuild},
    {"notify_guild_add", [](const Words& w) { Toast(Text::DGuildUI47, w.Text(1)); }},
    {"notify_guild_application", [](const Words& w) { Toast(Text::DGuildUI9, w.Text(1)); }},
    {"notify_portal_unlock_check", [](const Words&) { Portals().PortalUnlockCheck(); }},
    {"exec_gain_exp_rate", NoExperience},
    {"notify_worldbuf_all", [](const Words& w) { WorldSpecialBonus::AddMsg(w.From(1)); }},
    {"notify_world_login_bonus", WorldLoginBonus},
};

}  // namespace

void NetManager::DoSystemNotifyChatLog(const std::string& command, const Arguments& argS) {
  // The temporary Words lives until the handler returns, which is long enough because handlers
  // store nothing of it.
  if (auto found = notices.find(command); found != notices.end()) found->second(Words(argS));
}

// --- numbered commands

namespace {

using Character = FieldPlayerController;

// One line for each: what the command does to the character.
void Do(const Command_UNKNOWN&, Character&) {}
// Commands without an effect here still need an overload: std::visit must be able to call Do for
// each alternative of the variant, or the code won't compile.
void Do(const Command_setExtendAuto&, Character&) {}
void Do(const Command_setCastSpeed&, Character&) {}
void Do(const Command_setChargeSpeed&, Character&) {}
void Do(const Command_sp_costAdd& c, Character& who) { who.SetStatus_SpCostAdd(c.AddSp); }
void Do(const Command_sp_costAdd_rate& c, Character& who) { who.SetStatus_SpCostAddRate(c.AddSpRate); }
void Do(const Command_set_rollong_bonus& c, Character& who) { who.SetStatus_RollingInvincibleTimeAdd(c.RollongBonus); }
void Do(const Command_set_rollong_penalty& c, Character& who) { who.SetStatus_RollingCoolTimeAdd(c.RollongPenalty); }
// Base and current move speed go through the same setter; they differ only in the field they read.
void Do(const Command_setBaseMoveSpeed& c, Character& who) { who.SetStatus_MoveSpeed(c.PassiveMoveSpeedRate); }
void Do(const Command_setMoveSpeed& c, Character& who) { who.SetStatus_MoveSpeed(c.MoveSpeedRate); }
void Do(const Command_setAttackSpeed& c, Character& who) { who.SetStatus_attackSpeed(c.AttackSpeed); }
void Do(const Command_setCoolSpeed& c, Character& who) { who.SetStatus_CoolSpeed(c.CoolSpeed); }
void Do(const Command_setRangeRate& c, Character& who) { who.SetStatus_RangeRate(c.RangeRate); }
void Do(const Command_setAvatarScale& c, Character& who) { who.SetStatus_AvatarScaleAdd(c.AvatarScale); }
void Do(const Command_setBuff& c, Character& who) {
  who.BuffIconSet(c.buff_index, c.status_type, c.status_value, c.time_sec);
}
void Do(const Command_setInteractSpeed& c, Character& who) { who.SetStatus_InteractSpeed(c.InteractSpeed); }
void Do(const Command_setOneHitKill& c, Character& who) { who.SetStatus_OneHitKill(static_cast<float>(c.time_sec)); }
void Do(const Command_setCollisionRate& c, Character& who) { who.SetStatus_CollisionRate(c.CollisionRate); }
void Do(const Command_setBulletNum& c, Character& who) { who.SetStatus_BulletNum(c.BulletNum); }
// Concerns an object, not the character, and has an effect only in a PvPvE dungeon.
void Do(const Command_indicateTreasureLocation& c, Character&) {
  if (GameSystem::isPvPvEDungeon()) SceneManager::battleRoyalObjectManager->CreateTreasureBoxEffect(c.object_id);
}
// One vector carries both direction and strength: (3, 0, 4) becomes the direction (0.6, 0, 0.8)
// with strength 5.
void Do(const Command_knockback& c, Character& who) { who.StartKnockback(c.dir.normalized(), c.dir.length()); }
void Do(const Command_add_d_exp& c, Character& who) { ExpView::Instance().AddExpDisp(c.add_d_exp, &who); }
void Do(const Command_knockback_pos& c, Character& who) { who.StartKnockbackPos(c.pos); }
void Do(const Command_setRageMode& c, Character& who) { who.SetStatus_Rage(c.in_rage_mode); }
void Do(const Command_setInteractSpeed_TreasureBox& c, Character& who) {
  who.SetStatus_InteractSpeedTreasureBox(c.InteractSpeed);
}
void Do(const Command_setInteractSpeed_Door& c, Character& who) { who.SetStatus_InteractSpeedDoor(c.InteractSpeed); }
void Do(const Command_setInteractSpeed_TreasureBoxDisappearVersion& c, Character& who) {
  who.SetStatus_InteractSpeedTreasureBoxDisappearVersion(c.InteractSpeed);
}
// Despite its own name the bonus is applied as an interaction speed, like the treasure box and
// door commands above.
void Do(const Command_setReviveBonus& c, Character& who) { who.SetStatus_InteractSpeedReviveBonus(c.ReviveBonus); }
void Do(const Command_setNormalAttackMoveSpeedRate& c, Character& who) {
  who.SetStatus_DefaultAttackSpeed(c.NormalAttackMoveSpeedRate);
}
// The length rate of a dodge is handed over as the speed of the roll.
void Do(const Command_setDodgeMoveLengthRate& c, Character& who) { who.SetStatus_RollingSpeed(c.DodgeMoveLengthRate); }
void Do(const Command_setHidding& c, Character& who) { who.SetStatus_hidding(c.is_hidding, c.hide_tactical_id); }
void Do(const Command_setSuperArmorSkill& c, Character& who) { who.SetStatus_SuperArmor(c.is_super_armor_skill); }
void Do(const Command_setShield& c, Character& who) { who.SetStatus_ShieldEnable(c.shield_count); }

}  // namespace

void NetManager::ExecuteSystemPacketEvent_PACKET_TYPE_COMMAND_BIN(const CommandBinaryPacket& message) {
  // One seat applies to the whole packet, so it is looked up once. The reference is tested again
  // before each command, and the commands run in the order in which they arrived.
  Ref<Character> who = FieldPlayerManager::inst->GetFieldPlayerBySeatId(message.session_no);
  for (auto& command : message.commands) {
    if (who) std::visit([&](auto& one) { Do(one, *who); }, command);
  }
}
