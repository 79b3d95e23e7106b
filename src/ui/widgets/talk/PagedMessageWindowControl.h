#pragma once
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/PanelControls.h"
#include "ui/widgets/talk/PagedMessageTags.h"

class PagedMessageWindowBase;
class SoundController;

/// Lets people talk, page by page. Who waits for the end waits until the controller's object is gone:
///     auto* talk = PagedMessageWindowControl::Create();
///     talk->SetMessageInfo(text);
///     co_await Gone(Ref(talk));
class PagedMessageWindowControl : public UIPanelControl {
 public:
  using Cell = PagedMessageCell;
  static PagedMessageWindowControl* Create() { return Make<PagedMessageWindowControl>(); }

  void SetMessageInfo(std::string text);

  int32_t pageIndex = 0;
  size_t pageMax() const { return cellList.size(); }
  std::vector<Cell> cellList;
  bool autoDestroy = true;           ///< closes after the last page
  Function<void()> resuleAction;     ///< once, when the last page was read or the talk was skipped
  Ref<SceneObject> lastFocusObject;  ///< what the last page pointed at
  Ref<SoundController> playSound;

  // --- the times of a page, in seconds since it was shown; below 0: never
  float skippableTime = -1, autoNextTime = -1, pageDispTimer = 0;
  bool autoNextPage = false, skippableAuto = false;

  void OnUpdate() override;
  void OnDestroyed() override;

 protected:
  template <class T>
  static T* Make() {
    return SceneObject::Create("PagedMessageWindowControl")->template Add<T>();
  }
  virtual Task InitSetting(std::string text);
  virtual PagedMessageWindowBase* CreateWindow();
  virtual void SetNPCName(const std::string& name);
  virtual Task SkipTask();
  void ChangeNextPage();
  Ref<PagedMessageWindowBase> window;

 private:
  Task LoadResource();
  void UpdateScene(int32_t index);
  void SetMessageText(const std::string& text);
  void Apply(const PagedMessageTag& tag);
  void AddImage(const std::string& path);
  void EachImage(const std::string& path, const Function<void(Image&)>& change);
  void FadeImage(const std::string& path, float from, float to, float seconds);
  void FadeWindow(bool in, float seconds);
  void FocusObject(const PagedMessageTag& tag, bool withFinger);
  void WaitAtLeast(float seconds);
  void OnClickNext();
  void OnSkipButton();
  void ReadyToNextPage();
  void InteractableLastFocus();
  void AwaitTap();
  bool awaitsTap = false;  // on the last focus
  OrderedMap<std::string, SpritePackManager::SpritePtr> spriteDictionary;
};

/// Can't be skipped.
class PagedMessageWindowControl2 : public PagedMessageWindowControl {
 public:
  static PagedMessageWindowControl2* Create() { return Make<PagedMessageWindowControl2>(); }

 protected:
  PagedMessageWindowBase* CreateWindow() override;
  Task SkipTask() override { return {}; }
};

/// Speaks while the player plays: its pages turn by themselves, and it makes room for notices.
class PagedMessageWindowControl3 : public PagedMessageWindowControl {
 public:
  enum class Place : uint8_t { Default, ExistNotice };
  static constexpr float autoPageInterval = 3;
  static PagedMessageWindowControl3* Create() { return Make<PagedMessageWindowControl3>(); }
  void OnCreated() override {}
  void OnUpdate() override;
  void OnLateUpdate() override;

 protected:
  Task InitSetting(std::string text) override;
  PagedMessageWindowBase* CreateWindow() override;
  void SetNPCName(const std::string& name) override;
  Task SkipTask() override { return {}; }

 private:
  void SetPlace(Place value);
  Place place = Place::Default;
};
