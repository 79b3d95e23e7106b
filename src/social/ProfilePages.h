#pragma once
#include "avatar/AvatarViewer.h"
#include "social/ProfileWindowController.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/RankInfo.h"

/// A page of a player's profile.
template <class View>
class ProfilePage : public FrameContentViewControllerAbstract<View> {
 protected:
  ProfileWindowController& window() { return static_cast<ProfileWindowController&>(*this->frameWindowController); }
  ProfileParam& param() { return window().param; }
};

/// A value of the profile, with a button that copies it.
class ProfileInfoRow : public LabelTextPair {
 public:
  Ref<Button> copyButton;
  void Widgets(Template& t) override;
};

/// What the player is called, says and shows.
class ProfileContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Profile/ProfileContentView";
  Ref<SceneObject> _infoAreaRoot, _titleRoot;
  Ref<ProfileInfoRow> _infoTextTemplate;
  Ref<ButtonTextPair> _guildInfoButton;
  Ref<RankInfo> _rankIcon;
  Ref<InputField> _introductionInput;
  Ref<ScrollView> _introductionScrollRect;
  Ref<Label> _introductionText;
  Ref<AvatarViewer> _avatarViewer;
  Ref<Label> _titleLabel, _characterTitleAdjectiveText, _characterTitleNounText;
  Ref<Button> _titleSettingButton;
  void SetTitle(int32_t adjective, int32_t noun);
  void Widgets(Template& t) override;
};

class ProfileContentViewController : public ProfilePage<ProfileContentView> {
 public:
  Task OnStarted() override;
  void OnDestroyed() override;

 private:
  void AddInfoText(const std::string& label, const std::string& text);
  void AddInfoTexts();
  void SetTitleAndMessage();
  void OnSubmitIntroductMessage(const std::string& typed);
  Task ShowGuild();
  int32_t introductionMaxCharacter = 255;
  std::string savedMessage;
  bool editable = false;
};

/// What the player wears.
class ProfileAvatarContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Profile/ProfileAvatarContentView";
  Ref<AvatarViewer> _avatarViewer;
  Ref<ScrollView> _scrollRect;
  Ref<Label> _playerNameText, _avatarListTitleLabel;
  void Widgets(Template& t) override;
};

class ProfileAvatarContentViewController : public ProfilePage<ProfileAvatarContentView> {
 public:
  Task OnStarted() override;
};
