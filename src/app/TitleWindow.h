#pragma once
#include "app/CharacterListDatas.h"
#include "engine/Layout.h"
#include "platform/XMLSetting.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/UIPanel.h"

class AvatarViewer;
class DrawerControl;
struct AvatarDisplay;

/// A picture that leads to another game.
class TitleBanner : public ButtonControlBase<TitleBanner> {
 public:
  const OtherLinkAppInfoItem& data() const { return item; }
  void data(OtherLinkAppInfoItem value);
  void Widgets(Template& t) override;

 private:
  Task LoadImage(std::string url);
  Ref<RawImage> image;
  Ref<LayoutElement> layout;
  OtherLinkAppInfoItem item;
};

/// The title screen: starts the game, and opens the drawer with everything else.
class TitleWindow : public UIPanel {
 public:
  static constexpr const char* UI_PATH = "UGUI/TitleWindow/TitleWindow";
  Event<> onClickStart, onClickInfo, onClickBackKey;
  Event<const OtherLinkAppInfoItem&> onClickBanner;

  void SetVersion(const std::string& ver);
  void SetCharaInfo(const CharacterListDatas::CharaInfo& charaInfo);
  void ShowCharacter(const AvatarDisplay& look);
  void AddLeftButton(const std::string& title, Function<void()> clickAction);
  void AddBanner(OtherLinkAppInfoItem data);
  void RemoveAllFuncButton();
  /// True when a drawer was open; it closes now.
  bool CloseDrawer();

  bool OnBackKey() override;
  void SelectFirstObject() override { tapToStartButton->Select(); }
  void SelectCancelObject() override { menuButton->button()->Select(); }
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Task ShowLights();
  Ref<SceneObject> lights;
  Ref<AvatarViewer> avatarViewer;
  Ref<Button> tapToStartButton;
  Ref<Label> tapToStartText, versionText, characterInfoText;
  Ref<ButtonTextPair> menuButton, faqButton, funcButtonTemplate;
  Ref<TitleBanner> bannerTemplate;
  Ref<DrawerControl> menuDrawerLeft;
  Ref<SceneObject> contentLeftRoot;
};
