#pragma once
#include "core/TaskBlockGroup.h"
#include "net/messages/Inventory.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/CanvasManager.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemDetailsIcon;
struct ItemElement;

/// A box that shows what was in it when it is opened.
class LuckyBoxIcon : public ButtonControlBase<LuckyBoxIcon> {
 public:
  static constexpr const char* Path = "UGUI/LuckyBox/LuckyBoxIcon";
  using Bag = InventoryListResponsePacket::Bag;
  static constexpr float flashTime = 0.2f, length = 0.7f;  ///< seconds from the tap to the item, and to the end

  /// With `isOverrideIcon` the closed box hints at what is inside.
  void Init(const ItemElement* boxItem, const Bag& gained, bool isOverrideIcon);
  void Open();
  const Bag& gainItem() const { return item; }
  int32_t tier() const;
  void Widgets(Template& t) override;

 private:
  Task OpenWait();
  Ref<ItemDetailsIcon> afterIcon;
  Ref<Image> flashEffect;
  Bag item;
};

/// The widgets of the direction.
class LuckyBoxDirection : public Component {
 public:
  Ref<Label> resultTitleText, resultMessageText;
  Ref<SceneObject> resultRoot;
  Ref<ButtonTextPair> skipButton;
  Ref<SceneObject> iconGrid;
  std::vector<Ref<LuckyBoxIcon>> iconList;
  void Widgets(Template& t) override;
};

/// Opens boxes before the player's eyes: they arrive, are opened one after the other, and can be looked at. Set `layer`
/// and `taskBlockGroup`, listen to `onStateChanged`, start it once, and call `SetItems` in `SelectSpin`.
class LuckyBoxDirectionController : public Component {
 public:
  enum class State : int32_t { SelectSpin, BoxGain, Unopen, Opening, Opened };
  static constexpr int32_t MultiSpinMax = 10;
  using Bag = LuckyBoxIcon::Bag;

  CanvasManager::Layer layer = CanvasManager::Layer::SceneUI;  ///< of an item's description
  TaskBlockGroup taskBlockGroup;
  Event<State> onStateChanged;
  State state() const { return current; }

  void StartContent_LuckyBox(LuckyBoxDirection* contentView);
  void StartContent_RandomBox(LuckyBoxDirection* contentView, const ItemElement* boxItem);
  /// Away with the boxes.
  void UpdateContent();
  /// `haveMore`: other boxes follow these.
  Task SetItems(std::vector<Bag> gainItems, bool haveMore);
  /// Opens them, hurries, or goes on.
  void OnClickButton();

 private:
  void Start(LuckyBoxDirection* contentView, const ItemElement* boxItem, TextKey title, TextKey message, TextKey close);
  void SetState(State state);
  Task AllOpenTask();
  /// Unless the player is in a hurry.
  Task Wait(float seconds);
  void OnClickIcon(LuckyBoxIcon* icon);

  Ref<LuckyBoxDirection> contentView;
  const ItemElement* boxItemElement = nullptr;
  bool isOverrideIcon = false, skipOpen = false, haveMore = false;
  TextKey closeText{};
  double tapValidTime = 0;  // from then on the results can be left
  State current = State::SelectSpin;
  std::optional<ItemDetailPopup> itemDetail;
};
