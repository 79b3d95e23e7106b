#pragma once
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class AvatarViewer;
class IconTextPair;
struct EmotionElement;

/// An emotion in the list: locked, or with its place among the favourites.
class EmotionMenuBar : public ButtonControlBase<EmotionMenuBar> {
 public:
  static constexpr const char* Path = "UGUI/EmotionMenu/EmotionMenuBar";
  const EmotionElement* element = nullptr;
  void SetElement_List(const EmotionElement* emotion, int32_t playerLv);
  void UpdateFavorite();
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void OnClickFavorite();
  Ref<Label> titleLabel, lockText;
  Ref<SceneObject> lockRoot;
  Ref<ButtonTextPair> favoriteButton;
};

class EmotionMenuContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/EmotionMenu/EmotionMenuContentView";
  Event<const EmotionElement*> onClickBar;
  Ref<AvatarViewer> preview;
  Ref<ButtonTextPair> arenaSettingWinButton, arenaSettingLoseButton;

  void SetEmotionList(const std::vector<const EmotionElement*>& emotions);
  void SetSelect(const EmotionElement* element);
  void SetDetail(const EmotionElement* element);
  /// The names of the emotions after a match, and what the buttons can do with the chosen one.
  void ArenaSelected(int32_t winNo, int32_t loseNo, const EmotionElement* chosen);
  void OnCreated() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  Ref<ScrollView> skillScroll;
  Ref<Label> arenaSettingTitle, winLabel, winText, loseLabel, loseText;
  std::vector<Ref<EmotionMenuBar>> bars;
  bool initializedPreview = false;
};

/// All emotions: the player tries them, marks favourites, and chooses what the character does after a match.
class EmotionMenuController : public FrameWindowController {
 public:
  static EmotionMenuController* Create();
  /// It can be played: the level is high enough, and it is unlocked.
  static bool IsUsable(const EmotionElement& emotion);
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  void SelectEmotion(const EmotionElement* element);
  Task SetArenaEmotion(bool win);
  EmotionMenuContentView* view() const;
  int32_t arenaWinEmotionNo = 0, arenaLoseEmotionNo = 0;
  const EmotionElement* selectEmotion = nullptr;
};

/// The emotions that can be played now, favourites first. A tap plays one.
class EmotionShortcutBar : public ButtonControlBase<EmotionShortcutBar> {
 public:
  static constexpr const char* Path = "UGUI/EmotionMenu/EmotionShortcutBar";
  const EmotionElement* element = nullptr;
  void SetElement(const EmotionElement* emotion);
  void Widgets(Template& t) override { t(titleLabel, "titleLabel"), t(favoriteImage, "favoriteImage"); }

 private:
  Ref<Label> titleLabel;
  Ref<Image> favoriteImage;
};

class EmotionShortcutList : public Component {
 public:
  void OnCreated() override;
  void Widgets(Template& t) override { t(skillScroll, "skillScroll"); }

 private:
  Ref<ScrollView> skillScroll;
};
