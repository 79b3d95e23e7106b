/*
 * Runs a crafting shop: a window that lists its recipes in category tabs, and a second window that
 * crafts one of them. The list window loads the recipes for a shop number, builds one tab for each
 * category and then stays in a loop that refreshes the time left once a second. A press on a cell
 * pushes the crafting window, which works on the same shared data object. There the slider drives
 * the before and after figures, and crafting sends the count, refreshes data and balances, then
 * closes. The list waits for that window to go and is then built again from the refreshed data.
 */
#include "improvement/RecipeWindows.h"

#include "api/Account.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "avatar/AvatarViewer.h"
#include "avatar/ItemPreview.h"
#include "core/CommonUtilBase.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/Wordings.h"
#include "core/wordings/improvement.h"
#include "core/wordings/shop.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "field/SceneManager.h"
#include "hud/MoneyAndGemAndItem.h"
#include "items/Costs.h"
#include "items/ItemCellDispData.h"
#include "items/screens/ItemDescriptionView.h"
#include "skills/EmotionUnlockDatas.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/CountInput.h"
#include "ui/widgets/items/ItemAmountIcon.h"

using AtlasType = SpritePackManager::AtlasType;
using DispType = CreateItemDataController::DispType;

namespace {

std::string Number(int64_t number) { return Format("{0:N0}", number); }

// Shows the price of a single unit; the count chosen on the slider does not enter here.
void ShowPrice(ItemAmountView& icon, const CreateItemDataController::MaterialInfo& price) {
  switch (price.moneyType) {
    case DispType::Gold:
      return icon.SetMoney(price.requireNumPerUnit);
    case DispType::ArenaCoin:
      return icon.SetArenaCoin(price.requireNumPerUnit);
    case DispType::Shard:
      return icon.SetShard(price.requireNumPerUnit);
    case DispType::Gem:
      return icon.SetMagicStone(price.requireNumPerUnit);
    case DispType::Item:
      icon.itemIcon->SetItemInfo(price.itemElement);
      // Without an item element the amount stays blank, so no bare number is left standing.
      icon.amountText->text(price.itemElement ? Number(price.requireNumPerUnit) : "");
  }
}

/// Everybody knows gold and gems.
std::string NameOf(const CreateItemDataController::MaterialInfo& price) {
  // An item's name comes first, whatever the money type. Gold and gems end in an empty string,
  // which the caller uses to leave out the separator.
  return price.itemElement                        ? price.itemElement->jpName
         : price.moneyType == DispType::ArenaCoin ? GameConstants::arenaCoinPrefix()
         : price.moneyType == DispType::Shard     ? GameConstants::shardPrefix()
                                                  : "";
}

std::string ResetText(ClientRecipesElement::ResetType type) {
  using enum ClientRecipesElement::ResetType;
  return type == Daily     ? Say(Text::GXShopMainUI6)
         : type == Weekly  ? Say(Text::GXShopMainUI7)
         : type == Monthly ? Say(Text::GXShopMainUI8)
                           : "";
}

}  // namespace

// --- the list of recipes

void CreateItemCell::Widgets(Template& t) {
  ButtonControlBase::Widgets(t);
  t(itemIcon, "itemIcon"), t(itemName, "itemName"), t(materialIcon, "materialIcon");
  t(materialAmountLabelText, "materialAmountLabelText"), t(materialAmountText, "materialAmountText");
  t(resetTimeText, "resetTimeText"), t(soldoutText, "soldoutText"), t(soldoutRoot, "soldoutRoot");
}

// Fills one row from the recipe and the current data. Texts that do not apply are set to blank, so
// a cell filled earlier for another recipe keeps none of them.
void CreateItemCell::Set(const ClientRecipesElement& recipe, const CreateItemDataController& data) {
  auto* product = gr().itemData.Find(recipe.productInfo_item_no);
  // The icon is given the upper end of the yield: a recipe that makes 1 to 3 passes 3.
  product ? itemIcon->Set(ItemCellDispData(product, recipe.productInfo_max_num)) : itemIcon->SetNonItemIcon();
  itemName->text(product ? product->fullName() : "");
  auto price = data.GetMaterialInfo(recipe);
  ShowPrice(*materialIcon, price);
  // No value means the recipe has no limit, and label and number both stay blank. Zero is a real
  // value: the limit is used up, and the number is shown with a warning.
  auto remaining = data.Remaining(recipe);
  materialAmountLabelText->text(remaining ? Say(Text::CreateUI73) : "");
  materialAmountText->text(remaining ? Costs::Warn(*remaining == 0, *remaining) : "");
  std::string often = ResetText(recipe.resetType), name = NameOf(price);
  // The dot appears only between two texts; a reset period or a price name alone stands without
  // it.
  resetTimeText->text(often + (often.empty() || name.empty() ? "" : " · ") + name);
  // An empty refusal means the recipe can be made. The one string decides the overlay, its text
  // and the button, so the three cannot disagree.
  std::string refusal = data.Refusal(recipe);
  soldoutRoot->active(!refusal.empty());
  soldoutText->text(refusal);
  button()->interactable(refusal.empty());
}

void RecipeCategoryContentView::Widgets(Template& t) { t(recipeScroll, "recipeScroll"), t(cell, "cell"); }

RecipeCategoryWindowController* RecipeCategoryWindowController::Create(int32_t shopNo) {
  auto* window =
      FrameWindowControllerAbstract::Create<RecipeCategoryWindowController>("RecipeCategoryWindowController");
  // OnStarted loads by this number, so it has to be set before the window starts.
  window->shopNo = shopNo;
  return window;
}

Task RecipeCategoryWindowController::OnStarted() {
  // Held by pointer so that it can be dropped as soon as the data is there. A plain local would
  // last as long as this coroutine, which ends in the endless countdown.
  auto connecting = std::make_unique<Connecting>();
  co_await data->Initialize(shopNo);
  connecting.reset();
  // These three are not awaited, so the tabs are built without waiting for the balances.
  CommonApi::GetShardStart();
  CommonApi::GetArenaCoinStart();
  CommonApi::GetCharaMoneyStart();
  // A shop without recipes shows a message and closes once the dialog is gone; no tab is made and
  // the countdown is not started.
  if (data->categorizeRecipeList.empty()) {
    Ref<OkDialog> dialog = OkDialog::Create({}, {.title = Say(Text::CreateUI1), .message = Say(Text::CreateUI31)});
    co_await Gone(dialog);
    co_return Close();
  }
  // The position in the list becomes the tab's id, and UpdateRecipeList uses that id as an index
  // again, so the groups must keep their order while the window is open. Each group needs at least
  // one recipe, since the first one names the tab.
  for (size_t i = 0; i < data->categorizeRecipeList.size(); ++i) {
    auto& first = *data->categorizeRecipeList[i].front();
    auto* category = gr().clientRecipesCategoryData.Find(first.category_id);
    auto& tab = AddCategory<RecipeCategoryContentView>(static_cast<int32_t>(i), category ? category->categoryName : "",
                                                       RecipeCategoryContentView::path);
    auto* product = gr().itemData.Find(first.productInfo_item_no);
    if (product)
      tab.categoryView->SetIcon(SpritePackManager::instance()->GetSprite(AtlasType::ItemIcon, product->iconPath));
  }
  SelectCategoryById(0);
  // CountDown does not return by itself, so a step placed after it would not run.
  co_await CountDown();
}

FrameWindowAbstract* RecipeCategoryWindowController::CreateFrameWindow() { return MoneyAndGemAndItem::CreateFrame(); }

void RecipeCategoryWindowController::OnStartContent(CategoryInfo&) { UpdateRecipeList(); }

void RecipeCategoryWindowController::UpdateRecipeList() {
  auto* category = currentCategoryInfo();
  // The cast also turns a negative id into a huge number, which the range check then refuses.
  if (!category || static_cast<size_t>(category->id) >= data->categorizeRecipeList.size()) return;
  auto& recipes = data->categorizeRecipeList[category->id];
  // Sorts the shared list in place, larger pairs first: craftable before refused, then higher
  // priority. Priorities 2 and 5 that can be made and a refused 9 come out as 5, 2, 9. Equal
  // recipes keep their order.
  std::ranges::stable_sort(recipes, std::greater(), [this](auto* recipe) {
    return std::pair(data->Refusal(*recipe).empty(), recipe->sortPriority);
  });
  auto& view = dynamic_cast<RecipeCategoryContentView&>(*category->contentView);
  view.cells.Show(view.cell, recipes.size(), [&](CreateItemCell& cell, size_t i) {
    cell.Set(*recipes[i], *data);
    // The list is filled again after each crafting window. A reused cell would otherwise keep its
    // old handler and answer one press for two recipes.
    cell.button()->clicked.Clear();
    // Captures the recipe itself and not its row, because a later sort may put another recipe
    // there.
    cell.button()->clicked.Add(this, [this, recipe = recipes[i]] { StartTask(OpenCreateView(recipe)); });
  });
  ShowMaterials(recipes);
}

void RecipeCategoryWindowController::ShowMaterials(const std::vector<CreateItemDataController::Recipe>& recipes) {
  auto* header = MoneyAndGemAndItem::Of(frame.get());
  if (!header) return;
  header->ShowGem(false);
  header->RemoveAllItemIcon();
  // The info line and the deadline are cleared first, or a tab whose materials do not expire would
  // go on showing the countdown of the tab before.
  header->ShowInfo(false);
  exchangeDeadline.reset();
  bool takesGold = false;
  for (auto* recipe : recipes) {
    auto price = data->GetMaterialInfo(*recipe);
    takesGold |= price.moneyType == DispType::Gold;
    auto* material = price.itemElement;
    if (!material) continue;
    header->AddOrUpdateIcon(material->itemNo, material->iconPath, price.possessionNum);
    // The earliest end wins. The first material is compared with itself; after that, ends in 5 and
    // in 2 days leave the one in 2 days.
    if (material->endTime)
      exchangeDeadline = std::min(*material->endTime, exchangeDeadline.value_or(*material->endTime));
  }
  header->ShowGold(takesGold);
}

Task RecipeCategoryWindowController::CountDown() {
  using namespace std::chrono;
  // The wait sits in the loop's step, so the continue below passes through it too and the loop
  // cannot spin.
  for (;; co_await Seconds(1)) {
    // Looked up anew each round, since changing the tab can set, move or remove the deadline.
    auto* header = exchangeDeadline ? MoneyAndGemAndItem::Of(frame.get()) : nullptr;
    if (!header) continue;
    // Once the deadline has passed the time is held at zero and does not turn negative.
    auto left =
        std::max(0s, duration_cast<seconds>(*exchangeDeadline - SceneManager::serverTimeManager->EmulationTime()));
    // Whole days are taken out first, so the hours stay below 24: 93784 seconds read as 1 day, 2
    // hours, 3 minutes and 4 seconds.
    hh_mm_ss time(left % days(1));
    std::string text = Say(Text::Common_TimeFormat5, duration_cast<days>(left).count(), time.hours().count(),
                           time.minutes().count(), time.seconds().count());
    header->ShowInfo(true, Say(Text::CreateUI74, text));
  }
}

Task RecipeCategoryWindowController::OpenCreateView(const ClientRecipesElement* recipe) {
  if (taskBlockGroup.isBlocking()) co_return;
  // The block lasts until this coroutine ends, so further presses are dropped by the check above
  // until the crafting window is gone and the list is rebuilt.
  auto busy = taskBlockGroup.Block("OpenCreateView");
  Ref<CreateItemViewController> window = CreateItemViewController::Create(recipe, data);
  frameWindowNavigation().PushFrameWindow(window);
  co_await Gone(window);
  // Crafting can change limits, refusals and possessions, so rows, order and header are worked out
  // again.
  UpdateRecipeList();
}

// --- making an item

void CreateItemView::Widgets(Template& t) {
  t(message, "message"), t(createItemName, "createItemName"), t(createItemDescription, "createItemDescription");
  t(heveCountLabel, "heveCountLabel"), t(heveCountBefore, "heveCountBefore"), t(heveCountAfter, "heveCountAfter");
  t(heveCountArrow, "heveCountArrow");
  t(createLimitRoot, "createLimitRoot"), t(createLimitLabel, "createLimitLabel");
  t(createLimitBefore, "createLimitBefore"), t(createLimitAfter, "createLimitAfter");
  t(createItemIcon, "createItemIcon"), t(materialIcon, "materialIcon"), t(materialCountBefore, "materialCountBefore");
  t(materialCountAfter, "materialCountAfter"), t(insufficientMaterialText, "insufficientMaterialText");
  t(countText, "countText"), t(slider, "slider"), t(okButton, "okButton"), t(cancelButton, "cancelButton");
  t(previewPanel, "previewPanel"), t(avatarViewer, "avatarViewer"), t(replayButton, "replayButton");
}

UIManagerKind CreateItemViewController::uiManagerKind() const { return UIManagerKind::PRODUCTION; }

CreateItemViewController* CreateItemViewController::Create(const ClientRecipesElement* recipe,
                                                           std::shared_ptr<CreateItemDataController> data) {
  auto* window = FrameWindowControllerAbstract::Create<CreateItemViewController>("CreateItemViewController");
  window->recipe = recipe;
  window->material = data->GetMaterialInfo(*recipe);
  window->product = data->GetCreateInfo(*recipe);
  // Moved last, because the two lookups above still read through it.
  window->data = std::move(data);
  return window;
}

Task CreateItemViewController::OnStarted() {
  AddCategory<CreateItemView>(0, "", CreateItemView::path);
  SelectCategoryById(0);
  return {};
}

// The smallest of what the limit leaves, what the materials allow and the cap. With 10 left and
// material for 4 the answer is 4; without a limit the cap takes its place. It can be 0.
int32_t CreateItemViewController::CreateMax() const {
  auto limit = data->Remaining(*recipe).value_or(MAX_PRODUCTION_COUNT);
  return static_cast<int32_t>(std::min<int64_t>({limit, material.canCreateNum, MAX_PRODUCTION_COUNT}));
}

void CreateItemViewController::OnStartContent(CategoryInfo& category) {
  view = dynamic_cast<CreateItemView*>(category.contentView.get());
  // What comes out of a random box is not known beforehand, so the before and after counts of the
  // product are hidden for it.
  bool isRandom =
      product.itemElement && product.itemElement->itemSubKindType() == ItemElement::NewItemSubKind::RANDOM_BOX;
  view->message->text(Say(Text::CreateUI66));
  view->createLimitLabel->text(Say(Text::CreateUI70));
  std::string name = material.itemElement ? material.itemElement->fullName() + ": " : "";
  view->insufficientMaterialText->text(name + Say(Text::CreateUI67));
  view->okButton->SetText(Text::EnterUI1);
  view->cancelButton->SetText(Text::CancelUI1);
  view->heveCountLabel->text(Say(isRandom ? Text::CreateUI72 : Text::CreateUI68));

  if (auto* element = product.itemElement) {
    view->createItemIcon->Set(ItemCellDispData(element, recipe->productInfo_max_num),
                              [this, element](ItemDetailsIcon*) { itemDetail.Open(*element); });
    view->createItemName->text(element->fullName());
    view->createItemDescription->text(ItemDescriptionView::Summary(*element));
  }
  view->heveCountBefore->text(isRandom ? "" : Number(product.possessionNum));
  view->heveCountArrow->active(!isRandom);
  // ShowCount still writes this text for a random box; hiding the object is what keeps it off the
  // screen.
  view->heveCountAfter->object().active(!isRandom);
  auto remaining = data->Remaining(*recipe);
  view->createLimitRoot->active(remaining.has_value());
  view->createLimitBefore->text(Number(remaining.value_or(0)));

  // Tested against a single unit, so the warning means that not even one can be made.
  bool lacks = material.possessionNum < material.requireNumPerUnit;
  ShowPrice(*view->materialIcon, material);
  view->materialIcon->onClick.Add(this, [this](auto*) {
    if (material.itemElement) itemDetail.Open(*material.itemElement);
  });
  view->materialCountBefore->text(Costs::Warn(lacks, material.possessionNum));
  view->insufficientMaterialText->object().active(lacks);

  // Starts at 1, or at 0 when nothing can be made, and ShowCount then disables the button.
  int32_t count = std::min(CreateMax(), 1);
  view->slider->Initialize(0, CreateMax(), count, [this](int32_t value) { ShowCount(value); });
  ShowCount(count);
  view->okButton->button()->clicked.Add(this, [this] { StartTask(Craft()); });
  view->okButton->WaitUntilRead();
  view->cancelButton->button()->clicked.Add(this, [this] { Close(); });

  bool seen = product.itemElement && ItemPreview::Has(*product.itemElement);
  view->previewPanel->active(seen);
  // Past this point the product has an item element, which Preview dereferences without a check.
  if (!seen) return;
  preview = StartTask(Preview());
  view->replayButton->clicked.Add(this, [this] { preview = StartTask(Preview()); });
}

// Works out the figures as they would stand after making this many. Owning 5, with 1 product per
// unit, a yield of 1 to 2 and a count of 3, it shows 8 - 11; equal ends show one number.
void CreateItemViewController::ShowCount(int32_t count) {
  int64_t low = product.possessionNum + product.createNumPerUnit * count * recipe->productInfo_min_num;
  int64_t high = product.possessionNum + product.createNumPerUnit * count * recipe->productInfo_max_num;
  view->countText->text(Number(count));
  view->heveCountAfter->text(Number(low) + (low == high ? "" : " - " + Number(high)));
  int64_t left = material.possessionNum - material.requireNumPerUnit * count;
  // Warns when the rest would not pay for another unit: 10 owned at 3 each leaves 1 after a count
  // of 3.
  view->materialCountAfter->text(Costs::Warn(left < material.requireNumPerUnit, left));
  // A limit by amount shrinks by the count, other kinds by one for the whole crafting. With 5
  // remaining and a count of 3, the first shows 2 and the second 4.
  bool counted = recipe->limitType == ClientRecipesElement::LimitType::Amount;
  int64_t limit = data->Remaining(*recipe).value_or(0) - (counted ? count : 1);
  view->createLimitAfter->text(Costs::Warn(limit < 1, limit));
  view->okButton->button()->interactable(count > 0);
}

Task CreateItemViewController::Preview() {
  view->replayButton->object().active(false);
  view->avatarViewer->enablePreview(true);
  if (ItemPreview::Start(*view->avatarViewer, *product.itemElement)) co_await ItemPreview::Ended(view->avatarViewer);
  // Only emotions get the replay button back; for other products it stays hidden.
  view->replayButton->object().active(product.itemElement->isEmotion());
}

Task CreateItemViewController::Craft() {
  // Read before the first wait, so moving the slider later does not change what is sent.
  int32_t count = view->slider->currentValue();
  if (taskBlockGroup.isBlocking() || count < 1) co_return;
  {
    // The inner braces release this block and the connecting display before the window closes.
    auto busy = taskBlockGroup.Block("CreationTask");
    co_await data->Create(recipe, count);
    Connecting connecting;
    // The list window reads the same data object, so this refresh is what its rebuild will show.
    co_await data->UpdateInfo();
    co_await UpdatePossessions();  // also when no answer came: it may have been made
  }
  Close();
}

Task CreateItemViewController::UpdatePossessions() {
  if (product.itemElement && product.itemElement->isEmotion()) co_await GameSystem::inst->emoUnlockDatas->Update();
  // A currency counts as changed when it was either the price or the product; the others are not
  // asked for.
  auto changed = [this](DispType type) { return material.moneyType == type || product.moneyType == type; };
  if (changed(DispType::Shard)) co_await CommonApi::GetShardStart();
  if (changed(DispType::ArenaCoin)) co_await CommonApi::GetArenaCoinStart();
  if (changed(DispType::Gold)) co_await CommonApi::GetCharaMoneyStart();
  if (changed(DispType::Gem)) {
    // Runs as a task of its own so that closing the window need not wait for the delay. The lambda
    // captures nothing and so does not depend on the window still being there.
    CommonUtilBase::StartTask([]() -> Task {
      constexpr double shopDelay = 3;  // until the shop knows of them
      co_await Seconds(shopDelay);
      co_await GameSystem::inst->gemManager->Update();
    });
  }
}
