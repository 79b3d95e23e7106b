#pragma once
#include "core/TaskBlockGroup.h"
#include "engine/Page.h"
#include "ui/framework/UIPanel.h"

class FrameWindowControllerAbstract;

/// A button that stays lit while it is chosen: one of the tabs at the side of a menu window. Its look is "tab", or that
/// of any button.
class TabButton : public Button {
 public:
  bool chosen() const { return lit; }
  void chosen(bool value) { lit = value, Forget(); }
  void Draw(DrawList& list) override;

 protected:
  void Dress(Graphic& graphic) const override;

 private:
  bool lit = false;
};

/// The tab of a category.
class FrameCategoryViewAbstract : public Component {
 public:
  Ref<TabButton> button;
  Ref<Image> newImage;  ///< the mark of new things
  Ref<Image> icon;
  Ref<Label> titleText;
  Ref<Label> descriptionText;  ///< only hubs have it

  /// One of the icons that ship with the client: "sword", "mail" …
  void SetIcon(std::string_view name);
  void SetIcon(std::shared_ptr<const Sprite> sprite);
  void OnCreated() override;
  void Widgets(Template& t) override;
};
class FrameCategoryView : public FrameCategoryViewAbstract {};

/// The frame of a menu window: header, tabs, and the place of the content.
class FrameWindowAbstract : public UIPanel {
 public:
  Ref<Image> backgroundImage;
  Ref<RectTransform> headerArea;
  Ref<Button> backButton, helpButton, homeButton;
  Ref<Label> titleText;
  Ref<RectTransform> categoryArea, extraCategoryArea;
  Ref<ScrollView> categoryScrollRect;
  Ref<RectTransform> viewArea;  ///< pages stand in it
  Ref<SceneObject> categorySelectMarker;
  Ref<Selectable> firstSelectObject;

  /// A frame on the `SceneUI` layer. Without a layout file of its own it looks like every other.
  template <std::derived_from<FrameWindowAbstract> T>
  static T* Create(std::string_view path) {
    return static_cast<T*>(Create(path, componentType<T>));
  }

  /// Where the tabs stand.
  RectTransform* categoryContentArea() const;
  RectTransform* extraCategoryContentArea() const { return extraCategoryArea.get(); }
  void EnableHelpButton(bool enable);
  /// The back button closes the menu, or leads to the window below.
  virtual void ChangeCloseButton() {}
  virtual void ChangeBackButton() {}

  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override;
  /// The row of the page that has taken the place of one that is gone.
  void SelectNear(Vector3 place);
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  /// The object of a button that can be seen, or null.
  static SceneObject* Seen(const Ref<Button>& button);

 private:
  static FrameWindowAbstract* Create(std::string_view path, const ComponentType& type);
};
class FrameWindow : public FrameWindowAbstract {};

/// A page of a menu window: it names the widgets that its controller fills.
class FrameContentViewAbstract : public Component, public IPage {
 public:
  /// The object that a step of the tutorial points out, or null.
  virtual SceneObject* GetTutorialFocusObject(FocusObjectType) { return nullptr; }
};

template <class... View>
class FrameContentViewControllerAbstract;

/// Drives a page, from the page's own object.
template <>
class FrameContentViewControllerAbstract<> : public Component {
 public:
  /// While it holds a key, the window neither closes nor changes its page.
  TaskBlockGroup taskBlockGroup;
  Ref<SceneObject> viewObject;
  Ref<FrameWindowControllerAbstract> frameWindowController;

  virtual bool canClose() const { return !taskBlockGroup.isBlocking(); }
  virtual bool canChangeContent() const { return canClose(); }
  /// The window comes to the top of its stack, or leaves it.
  virtual void OnBecomeActive() {}
  virtual void OnLeaveActive() {}
  void OnDestroyed() override { taskBlockGroup.ClearBlock(); }
};

/// Of a page of this class.
template <class View>
class FrameContentViewControllerAbstract<View> : public FrameContentViewControllerAbstract<> {
 public:
  View* contentView() {
    if (!view) view = object().template GetOrAdd<View>();
    return view.get();
  }
  void contentView(View* value) { view = value; }

 private:
  Ref<View> view;
};
