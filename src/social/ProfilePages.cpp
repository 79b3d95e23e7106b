#include "social/ProfilePages.h"

#include "api/CommonUtil.h"
#include "api/Friends.h"
#include "api/Guilds.h"
#include "api/OwnCharacter.h"
#include "api/Results.h"
#include "avatar/AvatarEntryContentCell.h"
#include "core/CommonUtilBase.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/wordings/items.h"
#include "core/wordings/progress.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "progress/CharacterTitleEditDialog.h"
#include "social/GuildDialogs.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/Toast.h"

namespace {

void Show(AvatarViewer& viewer, const ProfileParam& param) {
  auto look = param.look();
  if (!look) return;
  viewer.PreviewStart(*look, param.characterLooksResponse->itemAttributeData);
  viewer.enablePreview(true);
}

}  // namespace

void ProfileInfoRow::Widgets(Template& t) {
  LabelTextPair::Widgets(t);
  t(copyButton, "#CopyButton");
}

// --- the profile

void ProfileContentView::Widgets(Template& t) {
  t(_infoAreaRoot, "_infoAreaRoot"), t(_infoTextTemplate, "_infoTextTemplate");
  t(_guildInfoButton, "_guildInfoButton"), t(_rankIcon, "_rankIcon"), t(_avatarViewer, "_avatarViewer");
  t(_introductionInput, "_introductionInput"), t(_introductionScrollRect, "_introductionScrollRect");
  t(_introductionText, "_introductionText");
  t(_titleRoot, "_titleRoot"), t(_titleLabel, "_titleLabel"), t(_titleSettingButton, "_titleSettingButton");
  t(_characterTitleAdjectiveText, "_characterTitleAdjectiveText");
  t(_characterTitleNounText, "_characterTitleNounText");
}

void ProfileContentView::SetTitle(int32_t adjective, int32_t noun) {
  _titleRoot->active(adjective || noun);
  auto show = [](Label* label, int32_t id) {
    auto* word = gr().characterTitleData.Find(id);
    label->text(word ? word->text : "");
  };
  show(_characterTitleAdjectiveText, adjective);
  show(_characterTitleNounText, noun);
}

Task ProfileContentViewController::OnStarted() {
  Connecting overlay;
  auto& view = *contentView();
  auto* field = SceneManager::currentField();
  editable = param().isMyProfile() && field && field->isHomeOrLobby() && !UIManager::isMatchingLobby();
  introductionMaxCharacter = gr().constData.GetValue("ProfileMessageTextMaxCount", introductionMaxCharacter);
  view._titleLabel->text(Say(Text::CharacterTitle1));
  view._guildInfoButton->SetText(Text::GuildMenuUI1);
  view._guildInfoButton->object().active(param().ShowGuildInfo && !param().info().guild_name.empty());
  view._guildInfoButton->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(ShowGuild());
  });
  SetTitleAndMessage();
  AddInfoTexts();
  view._rankIcon->SetInfo(param().info().pvpve_rank_info);
  co_await param().UpdateAvatar();
  Show(*view._avatarViewer, param());
}

void ProfileContentViewController::SetTitleAndMessage() {
  auto& view = *contentView();
  const auto& info = param().info();
  PlayerController* player = param().isMyProfile() ? PlayerController::inst.get() : nullptr;
  view.SetTitle(player ? player->characterTitleAdjectiveId : info.titleIdAdjective,
                player ? player->characterTitleNounId : info.titleIdNoun);
  view._titleSettingButton->object().active(editable);
  view._titleSettingButton->clicked.Add(this, [this] {
    if (taskBlockGroup.isBlocking()) return;
    CharacterTitleEditDialog::Create(Bound<bool, int32_t, int32_t>(this, [this](bool yes, int32_t first, int32_t last) {
      if (yes) contentView()->SetTitle(first, last);
    }));
  });

  savedMessage = info.message;
  view._introductionInput->object().active(editable);
  view._introductionScrollRect->object().active(!editable);
  view._introductionText->text(savedMessage);
  view._introductionInput->placeholder(Say(Text::ProfileUI7, introductionMaxCharacter));
  view._introductionInput->text(savedMessage);
  view._introductionInput->ended.Add(this, &ProfileContentViewController::OnSubmitIntroductMessage);
}

void ProfileContentViewController::AddInfoText(const std::string& label, const std::string& text) {
  SceneObject* row = contentView()->_infoTextTemplate->object().Copy(contentView()->_infoAreaRoot);
  row->active(true);
  row->Get<ProfileInfoRow>()->SetText(label, text);
}

void ProfileContentViewController::AddInfoTexts() {
  const auto& info = param().info();
  bool own = param().isMyProfile();
  contentView()->_infoTextTemplate->object().active(false);
  AddInfoText(Say(Text::ProfileUI2), info.character_name);
  AddInfoText(Say(Text::ProfileUI9), CommonUtil::GetColoredAmountText(info.character_no));
  auto* number = contentView()->_infoAreaRoot->children().back()->Get<ProfileInfoRow>();
  number->copyButton->object().active(true);
  number->copyButton->clicked.Add(this, [this] {
    Input::clipboard(std::to_string(param().info().character_no));
    Toast(Text::ProfileUI40);
  });
  int32_t power = own ? PlayerController::inst->playerStatus.Inspection() : info.inspection_index;
  AddInfoText(Say(Text::Common_CombatPowerLabel),
              own || info.release_enabled ? CommonUtil::GetColoredAmountText(power) : Say(Text::FriendProfileUI16));
  AddInfoText(Say(Text::ProfileUI14), std::to_string(info.level));
  AddInfoText(Say(Text::ProfileUI4), info.guild_name.empty() ? Say(Text::ProfileUI5) : info.guild_name);
  if (!own) return;
  AddInfoText(Say(Text::ProfileUI13),
              FormatDate(CommonUtilBase::UnixTimeStampToDateTime(info.create_date), Say(Text::Common_TimeFormat3)));
}

void ProfileContentViewController::OnSubmitIntroductMessage(const std::string& typed) {
  std::string message =
      CommonUtil::StringLengthCheck(CommonUtilBase::ReplaceUserInputText(typed, true), introductionMaxCharacter);
  if (message == savedMessage) return;
  savedMessage = message;
  contentView()->_introductionInput->text(message);
  // The page may be gone when the answer comes.
  CommonUtilBase::StartTask([](Ref<ProfileContentViewController> page, auto profile, std::string message) -> Task {
    auto answer = co_await CommonApi::SetCharacterProfileStart(message);
    if (answer && answer->result == GAMEAPIRESULT_OK) {
      if (profile) profile->info.message = message;
      co_return;
    }
    Toast(ReasonOf(ResultOf(answer), Text::Common_Error_Title));
    if (page && page->savedMessage == message) page->savedMessage = profile ? profile->info.message : "";
  }(this, param().characterProfileRespons, message));
}

void ProfileContentViewController::OnDestroyed() {
  // What was just typed counts too.
  auto* view = object().Get<ProfileContentView>();
  if (editable && IsOnline() && frameWindowController && view && view->_introductionInput) {
    OnSubmitIntroductMessage(view->_introductionInput->text());
  }
  ProfilePage::OnDestroyed();
}

Task ProfileContentViewController::ShowGuild() {
  auto busy = taskBlockGroup.Block("OnClickGuildInfoButton");
  std::shared_ptr<GuildInfoGetRespons> guild;
  {
    Connecting overlay;
    guild = co_await CommonApi::GetGuildInfoStart(param().info().guild_no, true, true, false);
  }
  if (guild) co_await Gone(Ref(GuildDetailDialog::Create({}, Say(Text::GuildMenuUI1), "", *guild)));
}

// --- the look

void ProfileAvatarContentView::Widgets(Template& t) {
  t(_avatarViewer, "_avatarViewer"), t(_scrollRect, "_scrollRect");
  t(_playerNameText, "_playerNameText"), t(_avatarListTitleLabel, "_avatarListTitleLabel");
}

Task ProfileAvatarContentViewController::OnStarted() {
  Connecting overlay;
  auto& view = *contentView();
  view._avatarListTitleLabel->text(Say(Text::Label_Avatar));
  view._playerNameText->text(param().info().character_name);
  co_await param().UpdateAvatar();
  if (auto look = param().look()) AvatarEntryContentCell::Create(*look, &view._scrollRect->content->object());
  Show(*view._avatarViewer, param());
}
