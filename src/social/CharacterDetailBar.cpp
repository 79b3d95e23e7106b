/*
 * Builds a row about a player and fills its icons and labels, optionally with a strip of buttons,
 * spaces and words at its end. Create loads a template, Widgets binds its parts, and OnCreated
 * adds the parts the template lacks, so the setters can be used only after that. SetMember fills a
 * whole row through the smaller setters. Buttons hand the row's id to their callback.
 */
#include "social/CharacterDetailBar.h"

#include "app/GameConstants.h"
#include "core/wordings/widgets.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Parts.h"
#include "social/GuildData.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"

namespace {
constexpr const char *plain = "UGUI/Friend/CharacterDetailInfoBar",
                     *buttons = "UGUI/Friend/CharacterDetailInfoBarWithButton";
}

// --- CharacterDetailBarBase

CharacterDetailBarBase* CharacterDetailBarBase::Create(SceneObject* parent) {
  return UIUtil::CreateUI<CharacterDetailBarBase>(plain, parent);
}
void CharacterDetailBarBase::Widgets(Template& t) {
  // These five are optional because a template may come without them; OnCreated then supplies
  // them.
  t.optional(rankIcon, "rankIcon"), t.optional(leaderIcon, "leaderIcon");
  t.optional(nameText, "nameText"), t.optional(rankText, "rankText"), t.optional(loginText, "loginText");
}
void CharacterDetailBarBase::OnCreated() {
  // nameText stands for all five parts: if it is bound, nothing is built, so a template that has
  // it must bring the other four too. This has to come before the icons are used below.
  if (!nameText) BuildParts(plain, *this);
  ButtonControlBase2::OnCreated();
  // Both icons start hidden, so a row that gets neither a rank nor a guild mark shows no empty
  // image.
  rankIcon->enabled(false);
  leaderIcon->object().active(false);
}

void CharacterDetailBarBase::SetRankIcon(int32_t rank) { SpritePackManager::instance()->SetRankIcon(rankIcon, rank); }
// Writes the same label as SetRank, so whichever is called last is what the row shows.
void CharacterDetailBarBase::SetLevel(int32_t level) {
  rankText->text(fmt::format("{}: {}", GameConstants::playerLvPrefix(), level));
}
void CharacterDetailBarBase::SetRank(int32_t rank) {
  rankText->text(fmt::format("{}: {}", Say(Text::Common_Rank), gr().arenaRankData.GetRankName(rank)));
}
void CharacterDetailBarBase::SetLoginInfo(bool logined, DateTime loginDate) {
  loginText->text(GuildUtil::GetLoginStatus(logined, 0, loginDate));
  loginText->color(logined ? look::good : look::mist);
}
void CharacterDetailBarBase::SetMember(const GuildMemberInfo& member) {
  nameText->text(member.name);
  SetLevel(member.lv);
  SetLoginInfo(member.login_active, member.login_date);
  SetRankIcon(member.rank);
  // 1 gives the crown and 2 the star; with any other value the icon is switched off, which also
  // clears the mark of a member shown in this row before.
  bool marked = member.sub_leader_flg == 1 || member.sub_leader_flg == 2;
  leaderIcon->object().active(marked);
  if (!marked) return;
  SpritePackManager::instance()->GetSprite(leaderIcon, SpritePackManager::AtlasType::Icon,
                                           member.sub_leader_flg == 1 ? "CrownIcon" : "StarIcon");
}
void CharacterDetailBarBase::Select(bool selected) { SelectBar::Select(this, selected); }

// --- CharacterDetailBarWithButton

CharacterDetailBarWithButton* CharacterDetailBarWithButton::Create(SceneObject* parent) {
  return UIUtil::CreateUI<CharacterDetailBarWithButton>(buttons, parent);
}
void CharacterDetailBarWithButton::Widgets(Template& t) {
  CharacterDetailBarBase::Widgets(t);
  // Not optional, unlike the parts of the base: the buttons have no other parent.
  t(buttonsRoot, "buttonsRoot");
}

// An empty call still gives a button, but one that can't be pressed.
void CharacterDetailBarWithButton::AddButton(Call call, const char* path, const std::string& label) {
  auto* pair = UIUtil::CreateUI<ButtonTextPair>(std::string("UGUI/Friend/CharacterBarButton/") + path, buttonsRoot);
  pair->SetText(label);
  pair->interactable(static_cast<bool>(call));
  // The id is read at the click, not now, so it may be set after the buttons are added.
  pair->button()->clicked.Add(this, [this, call] { call(id); });
}
void CharacterDetailBarWithButton::AddIconButton(Call call, std::shared_ptr<const Sprite> sprite) {
  auto* button = UIUtil::CreateUI<ButtonIconText>("UGUI/Friend/CharacterBarButton/IconButton", buttonsRoot);
  button->icon()->sprite(std::move(sprite));
  button->button()->clicked.Add(this, [this, call] { call(id); });
}
void CharacterDetailBarWithButton::AddSpace() { CreateUI("UGUI/Friend/CharacterBarButton/Space", buttonsRoot); }
void CharacterDetailBarWithButton::AddMessage(const std::string& message) {
  UIUtil::CreateUI<Label>("UGUI/Friend/CharacterBarButton/Message", buttonsRoot)->text(message);
}
void CharacterDetailBarWithButton::ClearButtons() {
  // Goes through a copy of the list, since destroying a child may change the list itself. Spaces
  // and messages go as well, as they share this parent.
  for (SceneObject* part : std::vector(buttonsRoot->children())) Destroy(part);
}
