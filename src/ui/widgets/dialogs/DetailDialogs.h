#pragma once
#include "ui/framework/Dialogs.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

class ItemDescriptionView;
class ItemParameterDiffView;
class SkillDetailView;
struct DiffParameter;
struct SkillItemElement;

/// An item before and after a change.
class ItemChangeOkDialog : public OkDialog {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  static ItemChangeOkDialog* Create(Function<void(bool)> resultAction, DialogOptions options, const Bag& before,
                                    const Bag& after);
  static ItemChangeOkDialog* Create(Function<void(bool)> resultAction, DialogOptions options,
                                    const ItemCellDispData& beforeDisp, ItemDetailsIcon::InfoType beforeType,
                                    const ItemCellDispData& afterDisp, ItemDetailsIcon::InfoType afterType);
  void Widgets(Template& t) override;

 private:
  Ref<SceneObject> beforeItemContainer, afterItemContainer;
};

/// An item's whole description. Nothing uses it yet.
class ItemDetailsDialog : public OkDialog {
 public:
  static ItemDetailsDialog* CreateItemDetailsDialog(Function<void(bool)> resultAction, DialogOptions options);
  static ItemDetailsDialog* CreateItemDetailsDialog(const InventoryListResponsePacket::Bag& bag,
                                                    Function<void(bool)> resultAction, DialogOptions options);
  static ItemDetailsDialog* CreateItemDetailsDialog(const ItemElement* itemElement, Function<void(bool)> resultAction,
                                                    DialogOptions options);
  /// Null, and true reported at once, when there is no such item.
  static ItemDetailsDialog* CreateItemDetailsDialog(int32_t itemNo, Function<void(bool)> resultAction,
                                                    DialogOptions options);
  void Widgets(Template& t) override;

 private:
  Ref<ItemDescriptionView> itemDescription;
};

class SkillDetailsDialog : public OkDialog {
 public:
  static SkillDetailsDialog* CreateSkillDetailsDialog(Function<void(bool)> resultAction, DialogOptions options);
  static SkillDetailsDialog* CreateSkillDetailsDialog(const SkillItemElement* skillItemElement,
                                                      Function<void(bool)> resultAction, DialogOptions options);
  /// Null, and true reported at once, when there is no such skill.
  static SkillDetailsDialog* CreateSkillDetailsDialog(int32_t skillNo, Function<void(bool)> resultAction,
                                                      DialogOptions options);
  void Widgets(Template& t) override;

 private:
  Ref<SkillDetailView> skillDetail;
};

/// What a new level has brought. It can't be closed before it was read.
class LevelUpDiffOkDialog : public OkDialog {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  static constexpr float MINIMUM_DISPLAY_TIME = 2.5f;
  static LevelUpDiffOkDialog* Create(Function<void(bool)> resultAction, DialogOptions options,
                                     const DiffParameter& diff);
  static LevelUpDiffOkDialog* Create(Function<void(bool)> resultAction, DialogOptions options, const Bag& before,
                                     const Bag& after);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  static LevelUpDiffOkDialog* Make(Function<void(bool)> resultAction, const DialogOptions& options,
                                   const DiffParameter& level, bool hasMore);
  /// Another line like this one.
  template <class T>
  T* Line(const Ref<T>& original);
  void AddUnlockRandomStatusUI(const Bag& before, const Bag& after);
  Ref<ItemParameterDiffView> levelDiffView, parameterTemplate;
  Ref<Image> lineImage1, lineImage2;
  Ref<Label> messageTemplate;
  Ref<SceneObject> itemRoot;
  Ref<ItemDetailsIcon> itemIcon;
};

/// A message over a list of texts.
class OkDialogWithList : public OkDialog {
 public:
  static OkDialogWithList* Create(Function<void(bool)> resultAction, DialogOptions options);
  static OkDialogWithList* CreateWithText(Function<void(bool)> resultAction, DialogOptions options,
                                          const std::string& listMessage);
  /// The item attributes of these ids.
  static OkDialogWithList* CreateWithAttributeDesc(Function<void(bool)> resultAction, DialogOptions options,
                                                   const std::vector<int32_t>& attributes);
  SceneObject* scrollRectContent() const { return content.get(); }
  void Widgets(Template& t) override;

 private:
  Ref<SceneObject> content;
};
