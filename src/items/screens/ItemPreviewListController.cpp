#include "items/screens/ItemPreviewListController.h"

#include "api/CommonUtil.h"
#include "api/Equipment.h"
#include "api/Items.h"
#include "core/Connecting.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/FrameWindowNavigation.h"

using SubKind = ItemElement::NewItemSubKind;

bool ItemPreviewListController::IsBox(const ItemElement& item) {
  return item.itemSubKindType() == SubKind::RANDOM_BOX || item.itemSubKindType() == SubKind::SETS_BOX;
}

Task ItemPreviewListController::BoxContentListTask(const ItemElement* itemElement, Ref<FrameWindowNavigation> navi,
                                                   Function<void()> onClosed) {
  if (!itemElement) co_return;
  auto connecting = std::make_unique<Connecting>();
  auto answer = co_await CommonApi::ItemBoxContentListGetStart(itemElement->itemNo);
  connecting.reset();
  if (!answer || answer->Result != GAMEAPIRESULT_OK || !navi) co_return;

  Items items;
  for (auto& info : answer->dataS) items.emplace_back(gr().itemData.Find(info.itemNo), info.amount);
  auto kind = itemElement->itemSubKindType();
  auto* window = Create();
  navi->PushFrameWindow(window);
  window->UpdateContent(kind == SubKind::SETS_BOX     ? Say(Text::BoxItemContentsUI2)
                        : kind == SubKind::RANDOM_BOX ? Say(Text::BoxItemContentsUI1)
                                                      : "",
                        std::move(items), true);
  if (onClosed) window->onCloseWindowEvent.Add(window, std::move(onClosed));
}

TaskHandle<void> ItemPreviewListController::UpdateContent(std::string title, Items dispItems, bool dispStack) {
  return StartTask(UpdateContentInternal(std::move(title), std::move(dispItems), dispStack));
}

TaskHandle<void> ItemPreviewListController::UpdateContent(std::string title, const std::vector<int32_t>& dispItemNos) {
  Items items;
  for (int32_t itemNo : dispItemNos) items.emplace_back(gr().itemData.Find(itemNo), 1);
  return UpdateContent(CommonUtil::ToFlatText(std::move(title), true), std::move(items), false);
}

Task ItemPreviewListController::UpdateContentInternal(std::string title, Items dispItems, bool dispStack) {
  titleText = std::move(title);
  frameWindowNavigation().UpdateTitle(*this);
  AddCategory<ItemListContentView>(0, "", CONTENT_VIEW_PATH);
  SelectCategoryById(0);
  co_await EndOfFrame();
  if (currentContent()->FrameLabelText()) currentContent()->FrameLabelText()->object().active(false);
  Bags entries;
  for (auto& [element, count] : dispItems) {
    if (element) entries.push_back(CreateBagDataFromItemElement(element->itemNo, *element, count));
  }
  itemList()->iconDisplayFlags = ItemDetailsIcon::_Preview;
  itemList()->isDisplayStack = dispStack;
  itemList()->AddRangeItem(entries, SortKind::CATEGORY, false);
}

ItemPreviewListController::Bag ItemPreviewListController::CreateBagDataFromItemElement(int64_t uniqueNo,
                                                                                       const ItemElement& itemElement,
                                                                                       int32_t count) {
  Bag item;
  item.itemUniqueNo = uniqueNo;
  item.itemNo = itemElement.itemNo;
  item.itemCount = count;
  item.equip_status = CommonUtil::CalcParam(itemElement, 0, 0);
  return item;
}

void ItemPreviewListController::SettingFilteringType() {
  filteringTypes = {FilteringType::ASTERISK,  FilteringType::WEAPON, FilteringType::ARMOR,
                    FilteringType::ACCESSORY, FilteringType::AVATAR, FilteringType::COLLECTION};
}

void ItemPreviewListController::SetDescription(const Bag& item) {
  CreateCommand(item);
  if (auto* element = item.itemElement()) currentContent()->DescriptionText()->SetData(*element, 0, 0);
}

void ItemPreviewListController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  auto* element = item.itemElement();
  if (!element || !IsBox(*element)) return;
  AddButton(Say(Text::ItemDetailUI82), item,
            [this](const Bag& box) { StartTask(BoxContentListTask(box.itemElement(), &frameWindowNavigation())); });
}
