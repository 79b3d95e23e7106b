#pragma once
#include "resources/UISoundManager.h"
#include "ui/framework/FrameWindowAbstract.h"

enum class UIManagerKind : int32_t;
class FrameWindowNavigation;

template <class T>
concept CategoryId = std::integral<T> || std::is_enum_v<T>;

/// A full-screen menu window: a frame with tabs, one for each category, and the page of the chosen one. Derived windows
/// add their categories in `OnStarted` and select the first.
class FrameWindowControllerAbstract : public Component {
 public:
  using ContentController = FrameContentViewControllerAbstract<>;

  struct CategoryInfo {
    int32_t id = 0;
    std::string name, description;
    bool isExtra = false;  ///< its tab runs an action and stands apart
    std::string contentViewPath;
    const ComponentType *view = nullptr, *controller = nullptr;  ///< what a page is made of
    Ref<FrameCategoryViewAbstract> categoryView;
    Ref<FrameContentViewAbstract> contentView;  ///< while it is shown
    Ref<ContentController> contentViewController;
  };
  using Category = std::shared_ptr<CategoryInfo>;

  /// A new window, which still has to be opened: `MainMenuExec::Open(window)`.
  template <std::derived_from<FrameWindowControllerAbstract> T>
  static T* Create(std::string name) {
    return SceneObject::Create(std::move(name))->Add<T>();
  }

  // --- what derived windows answer
  /// Whose name, help and sounds the window has; by default those of the screen that opens it.
  virtual UIManagerKind uiManagerKind() const;
  virtual std::string frameTitle() const;
  virtual bool canClose() const;
  virtual bool canReturnToHome() const { return true; }
  virtual bool canGoBack() const;
  virtual UISoundManager::SoundType openSE() const { return UISoundManager::SoundType::Open; }
  virtual bool tintBackgroundInDungeon() const { return true; }

  virtual FrameWindowNavigation& frameWindowNavigation();
  virtual void frameWindowNavigation(FrameWindowNavigation* value);
  FrameWindowAbstract* frameWindow() const { return frame.get(); }

  // --- categories

  /// A page of the class `View`, with a controller of its own if one is named:
  /// `AddCategory<MailListView, MailListController>(Received, "Received", "UGUI/Mail/MailListContentView")`.
  template <std::derived_from<FrameContentViewAbstract> View = FrameContentViewAbstract, class Controller = void>
  CategoryInfo& AddCategory(CategoryId auto id, std::string name, std::string contentViewPath = {}) {
    CategoryInfo info{.id = static_cast<int32_t>(id), .name = std::move(name)};
    info.contentViewPath = std::move(contentViewPath);
    info.view = &componentType<View>;
    if constexpr (!std::is_void_v<Controller>) info.controller = &componentType<Controller>;
    return AddCategory({}, std::move(info));
  }
  void RemoveCategory(CategoryId auto id) { RemoveCategoryById(static_cast<int32_t>(id)); }
  void ClearCategory();

  const std::vector<Category>& categoryInfoList() const { return categories; }
  CategoryInfo* currentCategoryInfo() const { return current.get(); }
  CategoryInfo* FindCategoryInfoById(CategoryId auto id) const { return Find(static_cast<int32_t>(id)).get(); }
  bool ExistsCategory(CategoryId auto id) const { return FindCategoryInfoById(id); }
  void SelectCategoryByIndex(size_t index) { ChangeContent(current, categories.at(index)); }
  void SelectCategoryById(CategoryId auto id) { ChangeContent(current, Find(static_cast<int32_t>(id))); }

  // --- leaving
  void Close() { OnClickBackButton(); }
  /// With every window below it.
  void CloseAll();
  /// The same at once, without asking.
  void ShutDown_Public();
  /// Only this window, with its frame.
  void DestroyWithFrame();
  Event<> onCloseWindowEvent;
  TaskBlockGroup taskBlockGroup;  ///< while it holds a key, the window stays

  // --- called by the stack of windows
  /// The window above was closed.
  virtual void BackController() { OnBackController(); }
  virtual void OnBecomeActiveNavigationWindow();
  virtual void OnLeaveActiveNavigationWindow();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 protected:
  // --- what derived windows may do in their own way
  virtual FrameWindowAbstract* CreateFrameWindow();
  virtual FrameCategoryViewAbstract* CreateCategory(CategoryInfo& category);
  /// Makes the page of a category; it is placed in the frame afterwards.
  virtual FrameContentViewAbstract* CreateContent(CategoryInfo& category);
  /// The page stands and can be filled. It is a new one each time the category is chosen.
  virtual void OnStartContent(CategoryInfo&) {}
  /// Shows the next page in place of the one before; either may be null.
  virtual void OnChangeContent(CategoryInfo* prev, CategoryInfo* next);
  virtual void OnBackController() {}
  /// The player may lose something by leaving: ask him. False keeps the window open.
  virtual TaskOf<bool> AskToLeave() { co_return true; }
  /// Runs once the window may close: save what is to be saved, tell who waits, then call the base's.
  virtual void GoBack();
  virtual void OnClickHelpButton();
  virtual void OnClickCategory(CategoryInfo& category);
  virtual void SetBackground();
  virtual void SetAmbientSound();
  virtual void SetReturnToHomeButton();

  /// A tab that runs an action.
  CategoryInfo& AddCategory(Function<void()> action, CategoryId auto id, std::string name, std::string description = {},
                            bool isExtra = false) {
    CategoryInfo info{static_cast<int32_t>(id), std::move(name), std::move(description), isExtra};
    return AddCategory(std::move(action), std::move(info));
  }
  CategoryInfo& AddExtraCategory(Function<void()> action, CategoryId auto id, std::string name) {
    return AddCategory(std::move(action), id, std::move(name), {}, true);
  }
  /// Without an action it shows its page.
  CategoryInfo& AddCategory(Function<void()> action, CategoryInfo info);

  /// The address of the page that explains a screen; empty when there is none.
  virtual std::string FindHelpBook(UIManagerKind kind) const;
  /// Over the window, until the player closes it.
  void OpenHelp(const std::string& address);
  /// Makes the current page anew.
  void RecursiveCallingSelectingCategory();

  void OnClickBackButton();
  void ChooseTab(CategoryInfo* prev, CategoryInfo* next);

  Ref<FrameWindowAbstract> frame;
  Ref<FrameWindowNavigation> navigation;

 private:
  Task Leave(bool all);
  Category Find(int32_t id) const;
  void RemoveCategoryById(int32_t id);
  void PlaceCategory(Category category);
  void ShowCategoryAreas();
  static void DestroyViews(CategoryInfo& category);
  bool ChangeContent(Category prev, Category next);
  void PlaceContent(CategoryInfo& category);
  void StartContent(CategoryInfo& category);
  /// Then destroys it.
  void FadeOut(Ref<SceneObject> page);
  void MoveSelectMarker(FrameCategoryViewAbstract* prev, FrameCategoryViewAbstract* next);
  Task OnStartAutoHelpBook(CategoryInfo info);
  std::vector<Category> categories;
  Category current;
  double createTime = 0;
};

/// The usual menu window: the main UI is hidden behind it.
class FrameWindowController : public FrameWindowControllerAbstract {
 public:
  using FrameWindowControllerAbstract::frameWindowNavigation;
  FrameWindowNavigation& frameWindowNavigation() override;
};

/// Keeps the pages that it leaves, and shows them again.
class FrameWindowControllerWithCacheContentView : public FrameWindowController {
 protected:
  FrameContentViewAbstract* CreateContent(CategoryInfo& category) override = 0;
  void OnStartContent(CategoryInfo& category) override = 0;
  void OnChangeContent(CategoryInfo* prev, CategoryInfo* next) override;
};
