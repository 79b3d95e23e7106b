#include "social/GuildSearchCell.h"

#include "core/wordings/items.h"
#include "core/wordings/social.h"
#include "engine/Parts.h"
#include "social/GuildData.h"

void GuildSearchCell::Widgets(Template& t) {
  t.optional(profileIconImage, "profileIconImage"), t.optional(commandButton, "commandButton");
  for (auto [label, name] : {std::pair(&nameText, "nameText"),
                             {&descText, "descText"},
                             {&memberLabel, "memberLabel"},
                             {&memberCurrentText, "memberCurrentText"},
                             {&policyLabel, "policyLabel"},
                             {&policyText, "policyText"},
                             {&joinLabel, "joinLabel"},
                             {&joinText, "joinText"},
                             {&rankLabel, "rankLabel"},
                             {&rankText, "rankText"}}) {
    t.optional(*label, name);
  }
}
void GuildSearchCell::OnCreated() {
  if (!nameText) BuildParts(path, *this);
  auto caption = [](Label* label, TextKey key) { label->text(Say(key)); };
  caption(memberLabel, Text::DGuildUI17), caption(policyLabel, Text::DGuildUI19);
  caption(joinLabel, Text::DGuildUI18), caption(rankLabel, Text::DGuildUI27);
  commandButton->button()->clicked.Add(this, [this] { OnClick(); });
  ResetCommand();
}

void GuildSearchCell::UpdateGuildInfo(const GuildRecruitListRespons::GuildRecruitInfo& info) {
  id = info.guild_no;
  nameText->text(info.name);
  descText->text(info.recruit_message);
  memberCurrentText->text(fmt::format("{}/{}", info.num_members, GuildUtil::GuildMemberMax()));
  policyText->text(GuildUtil::GetGuildPolicyName(info.policy));
  joinText->text(GuildUtil::GetGuildAuthName(info.auth_type));
  rankText->text(info.lv_min < 2 ? Say(Text::DGuildUI2) : std::to_string(info.lv_min));
  GuildUtil::ShowEmblem(profileIconImage, info.icon_id);
}

void GuildSearchCell::UpdateGuildInfo(const GuildInfoGetRespons& answer) {
  const GuildInfo& info = answer.info;
  if (info.enable) {
    GuildRecruitListRespons::GuildRecruitInfo summary;
    summary.guild_no = info.guild_no, summary.name = info.name, summary.recruit_message = info.recruit_message;
    summary.num_members = static_cast<int32_t>(answer.member_infoS.size());
    summary.icon_id = info.icon_id, summary.policy = info.policy, summary.auth_type = info.auth_type;
    summary.lv_min = info.recruit_lv_min;
    return UpdateGuildInfo(summary);
  }
  id = info.guild_no;
  nameText->text(Say(Text::DGuildUI87));
  for (auto& label : {descText, memberCurrentText, policyText, joinText, rankText}) label->text("");
}

void GuildSearchCell::AddCommand(const std::string& label, Function<void(int32_t)> action) {
  commandButton->object().active(true);
  commandButton->SetText(label);
  commandButton->interactable(static_cast<bool>(action));
  if (action) onClick.Add(this, std::move(action));
}
void GuildSearchCell::ResetCommand() {
  onClick.Clear();
  commandButton->object().active(false);
}
