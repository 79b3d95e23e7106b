#include "social/CharacterDetailBar.h"

#include "engine/Parts.h"
#include "ui/framework/SpritePackManager.h"

void CharacterDetailBarBase::Widgets(Template& t) {
  t.optional(rankIcon, "rankIcon"), t.optional(leaderIcon, "leaderIcon");
  t.optional(nameText, "nameText"), t.optional(rankText, "rankText"), t.optional(loginText, "loginText");
}
void CharacterDetailBarBase::OnCreated() {
  if (!nameText) BuildParts("UGUI/Friend/CharacterDetailInfoBar", *this);
  ButtonControlBase2::OnCreated();
  rankIcon->enabled(false);
  leaderIcon->object().active(false);
}
void CharacterDetailBarBase::SetRankIcon(int32_t rank) { SpritePackManager::instance()->SetRankIcon(rankIcon, rank); }
