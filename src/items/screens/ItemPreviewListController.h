#pragma once
#include "items/screens/ItemListController.h"

/// Shows items that the player doesn't own, such as what a box may hold.
class ItemPreviewListController : public ItemListController {
 public:
  using Items = std::vector<std::pair<const ItemElement*, int32_t>>;
  static ItemPreviewListController* Create() {
    return FrameWindowControllerAbstract::Create<ItemPreviewListController>("ItemPreviewListController");
  }

  static bool IsBox(const ItemElement& item);
  /// Asks the server what is in a box, and shows it on top of the windows of `navi`.
  static Task BoxContentListTask(const ItemElement* itemElement, Ref<FrameWindowNavigation> navi,
                                 Function<void()> onClosed = {});

  TaskHandle<void> UpdateContent(std::string titleText, Items dispItems, bool dispStack);
  TaskHandle<void> UpdateContent(std::string titleText, const std::vector<int32_t>& dispItemNos);
  /// An entry as if the item were in a bag.
  static Bag CreateBagDataFromItemElement(int64_t uniqueNo, const ItemElement& itemElement, int32_t count);

  std::string frameTitle() const override { return titleText; }
  std::string sortKindSaveKeyName() const override { return "ItemPreviewListController"; }

 protected:
  void SettingFilteringType() override;
  void SetDescription(const Bag& item) override;
  void CreateCommand(const Bag& item) override;

 private:
  Task UpdateContentInternal(std::string titleText, Items dispItems, bool dispStack);
  std::string titleText;
};
