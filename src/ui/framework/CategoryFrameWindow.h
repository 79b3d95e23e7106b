#pragma once
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/IMenuButton.h"

struct MainMenuElement;
class UiParticles;

/// The frame of a hub, whose tabs are large buttons that open other screens.
class CategoryFrameWindow : public FrameWindowAbstract {
 public:
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
};

/// A button of a hub.
class CategoryFrameCategoryView : public FrameCategoryViewAbstract, public IMenuButton {
 public:
  Ref<Image> selectImage, frameImage;
  Ref<SceneObject> lockIcon, unlockAnimationObject;
  Ref<UiParticles> particles;

  bool buttonEnable() const override { return isEnabled; }
  void buttonEnable(bool value);
  /// The colours of a screen that can be opened, or can't.
  void Tint(bool available);
  bool buttonDisp() const override { return object().activeSelf(); }
  const MainMenuElement* element() const override { return menuElement.get(); }
  void SetElement(const MainMenuElement& element);
  void CheckEnable() override;
  Task PlayUnlockAnimation() override;
  /// Comes in from the side (0), or lights up (1); any other index does nothing.
  Task PlayAnimation(int32_t index, float delayTime);

  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  std::shared_ptr<const MainMenuElement> menuElement;
  bool isEnabled = true;
};

/// What both kinds of hubs share.
class CategoryFrameWindowBase : public FrameWindowController {
 protected:
  std::string helpBook;  ///< the address of the hub's help page
  void SetHelpBook(UIManagerKind helpBookId);
  void OnClickHelpButton() override { OpenHelp(helpBook); }
  FrameWindowAbstract* CreateFrameWindow() override;
  FrameCategoryViewAbstract* CreateCategory(CategoryInfo& category) override;
};

/// A hub that adds its buttons by the kind of the screen.
class CategoryFrameWindowControllerAbstract : public CategoryFrameWindowBase {
 protected:
  /// Not for screens that are not shown. Without a message the button bears the screen's name, without an action it
  /// opens the screen.
  void AddButton(UIManagerKind id, std::string message = {}, Function<void()> action = {});
  void AddButton(int32_t id, std::string message, Function<void()> action, bool enable);
  void SetEnable(int32_t id, bool enable);
};

/// A hub that adds its buttons by menu entries, with pictures.
class CategoryFrameWindowController2Abstract : public CategoryFrameWindowBase {
 public:
  /// Shows what has been unlocked since it was shown last.
  Task CheckMenuButtonUnlock();

 protected:
  /// Without an action it opens the entry's screen.
  CategoryFrameCategoryView* AddButton(const MainMenuElement& element, Function<void()> action = {});
  FrameWindowAbstract* CreateFrameWindow() override;
};
