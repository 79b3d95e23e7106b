/*
 * Declares the recipe list window, the crafting window it opens, and the views and cells they
 * fill. The list window owns the data object through a shared pointer and hands it on, so a
 * refresh after crafting reaches both. Each Create sets the fields that OnStarted and
 * OnStartContent later read, so the windows are to be made through it.
 */
#pragma once
#include "improvement/CreateItemDataController.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/RowList.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class AvatarViewer;
class ItemAmountIcon;
class ItemAmountIconButton;
class SliderInput;

/// A recipe of the list.
class CreateItemCell : public ButtonControlBase<CreateItemCell> {
 public:
  Ref<ItemDetailsIcon> itemIcon;
  Ref<Label> itemName, materialAmountLabelText, materialAmountText, resetTimeText, soldoutText;
  Ref<ItemAmountIcon> materialIcon;
  Ref<SceneObject> soldoutRoot;
  // Also disables the button when the data gives a reason to refuse the recipe.
  void Set(const ClientRecipesElement& recipe, const CreateItemDataController& data);
  void Widgets(Template& t) override;
};

class RecipeCategoryContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/CreateItem/RecipeCategoryContentView";
  Ref<ScrollView> recipeScroll;
  Ref<CreateItemCell> cell;
  // Rows made from the cell above, as many as the chosen category has recipes.
  RowList<CreateItemCell> cells;
  void Widgets(Template& t) override;
};

/// A crafting shop: its recipes by category.
class RecipeCategoryWindowController : public FrameWindowController {
 public:
  static RecipeCategoryWindowController* Create(int32_t shopNo);
  Task OnStarted() override;

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;

 private:
  void UpdateRecipeList();
  /// What the player has of the materials of these recipes.
  void ShowMaterials(const std::vector<CreateItemDataController::Recipe>& recipes);
  /// Until the first of the materials expires.
  Task CountDown();
  // One at a time: returns at once while another crafting window is open.
  Task OpenCreateView(const ClientRecipesElement* recipe);
  const std::shared_ptr<CreateItemDataController> data = std::make_shared<CreateItemDataController>();
  int32_t shopNo = 0;
  // The earliest end among the materials of the current tab; empty when none of them expires, and
  // CountDown then leaves the info line alone.
  std::optional<DateTime> exchangeDeadline;
};

/// How many to make, and what it costs.
class CreateItemView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/CreateItem/CreateItemView";
  Ref<Label> message, createItemName, createItemDescription;
  Ref<Label> heveCountLabel, heveCountBefore, heveCountAfter;
  Ref<SceneObject> heveCountArrow;
  // Active only for recipes that have a limit.
  Ref<SceneObject> createLimitRoot;
  Ref<Label> createLimitLabel, createLimitBefore, createLimitAfter;
  Ref<ItemDetailsIcon> createItemIcon;
  Ref<ItemAmountIconButton> materialIcon;
  Ref<Label> materialCountBefore, materialCountAfter, insufficientMaterialText, countText;
  Ref<SliderInput> slider;
  Ref<ButtonTextPair> okButton, cancelButton;
  Ref<SceneObject> previewPanel;
  Ref<AvatarViewer> avatarViewer;
  Ref<Button> replayButton;
  void Widgets(Template& t) override;
};

class CreateItemViewController : public FrameWindowController {
 public:
  // The most that one crafting can make, also used where a recipe sets no limit.
  static constexpr int32_t MAX_PRODUCTION_COUNT = 99;
  static CreateItemViewController* Create(const ClientRecipesElement* recipe,
                                          std::shared_ptr<CreateItemDataController> data);
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  int32_t CreateMax() const;
  void ShowCount(int32_t count);
  /// The product on a character, if it can be worn or shown.
  Task Preview();
  Task Craft();
  /// Asks the server for what the crafting may have changed.
  Task UpdatePossessions();

  // Not owned, and dereferenced without a check, so it must outlive the window.
  const ClientRecipesElement* recipe = nullptr;
  std::shared_ptr<CreateItemDataController> data;
  // Price and product are taken once in Create; the before and after figures are reckoned from
  // them and do not follow later changes.
  CreateItemDataController::MaterialInfo material;
  CreateItemDataController::CreateInfo product;
  // Set in OnStartContent; ShowCount, Preview and Craft need it.
  Ref<CreateItemView> view;
  ItemDetailPopup itemDetail;
  // Holds the latest preview; a replay puts its own task here.
  TaskHandle<void> preview;
};
