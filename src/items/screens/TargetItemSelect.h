#pragma once
#include "items/screens/ItemListController.h"

/// Lets the player choose one of some items, for whoever asks. Open it with `MainMenuExec::Open`, or on a window's
/// navigation.
class TargetItemSelectController : public ItemListController {
 public:
  struct AddOptions {
    bool isViewSort = true, isViewFilter = true;
    int64_t firstSelectUniqueNo = -1;
  };
  /// Null: the player left without choosing.
  using Result = Function<void(const Bag*)>;
  static TargetItemSelectController* Create(Result resultAction, Bags items, std::string title,
                                            std::optional<AddOptions> addOptions = {});

  std::string frameTitle() const override { return title; }
  std::string sortKindSaveKeyName() const override { return "TargetItemSelectController"; }
  Task OnStarted() override;

 protected:
  void CreateFilteringElement() override { currentContent()->HideTabs(); }
  void GoBack() override;
  void CreateCommand(const Bag& item) override;

 private:
  Task OnClickOk(Bag item);
  std::string title;
  Result resultAction;
  Bags items;
  std::optional<AddOptions> addOptions;
};

/// Some items, each with a count. Nothing uses it yet.
class TargetItemMultiSelectController : public ItemListController {
 public:
  /// The chosen items with their counts; nothing when the player left without choosing.
  using Result = Function<void(const std::optional<Bags>&)>;
  static TargetItemMultiSelectController* Create(Result resultAction, Bags items, std::string title) {
    return Create<TargetItemMultiSelectController>(std::move(resultAction), std::move(items), std::move(title));
  }

  std::string frameTitle() const override { return title; }
  std::string sortKindSaveKeyName() const override { return "TargetItemMultiSelectController"; }
  Task OnStarted() override;

 protected:
  template <class T>
  static T* Create(Result resultAction, Bags items, std::string title) {
    T* window = FrameWindowControllerAbstract::Create<T>("TargetItemSelectController");
    window->resultAction = std::move(resultAction);
    window->items = std::move(items);
    window->title = std::move(title);
    return window;
  }
  void CreateFilteringElement() override { currentContent()->HideTabs(); }
  void GoBack() override;
  void CreateCommand(const Bag& item) override;

  std::string title;
  Result resultAction;
  Bags items;

 private:
  Task OnClickOk();
};

/// Until they restore all that is missing. Nothing uses it yet.
class DpRecoverMultiSelectController : public TargetItemMultiSelectController {
 public:
  int64_t currentDp = 0, maxDp = 0;
  static DpRecoverMultiSelectController* Create(Result resultAction, Bags items, std::string title) {
    return TargetItemMultiSelectController::Create<DpRecoverMultiSelectController>(std::move(resultAction),
                                                                                   std::move(items), std::move(title));
  }
  std::string sortKindSaveKeyName() const override { return "DpRecoverMultiSelectController"; }
  Task OnStarted() override;
  void UpdateSelectionCount() override;

 protected:
  void CreateCommand(const Bag& item) override;
};
