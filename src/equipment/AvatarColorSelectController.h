#pragma once
#include "avatar/AvatarViewer.h"
#include "items/InventoryDataController.h"
#include "net/messages/Equipment.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

/// A colour of the item.
class AvatarColorSelectSiteCell : public ButtonControlBase<AvatarColorSelectSiteCell> {
 public:
  size_t index = 0;
  Ref<Label> titleText;
  Ref<Image> colorImage;
  void Widgets(Template& t) override { t(titleText, "titleText"), t(colorImage, "colorImage"); }
};

/// A part of the character, with what it wears there.
class AvatarSelectButton : public ButtonControlBase<AvatarSelectButton> {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  AvatarParts part{};
  Ref<Label> titleText, buttonText;
  void Set(AvatarParts part, const std::optional<Bag>& item);
  void Widgets(Template& t) override { t(titleText, "titleText"), t(buttonText, "buttonText"); }
};

class AvatarColorSelectContentView : public FrameContentViewAbstract {
 public:
  Ref<Label> titleText, messageText, randomColorText;
  Ref<SceneObject> messagePanel, colorSelectPanel, avatarListLayout;
  Ref<ButtonTextPair> colorAllChangeButton, colorChangeButton, randomColorButton;
  Ref<AvatarColorSelectSiteCell> siteCell;
  Ref<AvatarSelectButton> avatarSelectButton;
  Ref<AvatarViewer> preview;
  void Widgets(Template& t) override;
};

/// Draws new colours for something that only shows, for a ticket. The server decides which.
class AvatarColorSelectContentViewController : public FrameContentViewControllerAbstract<AvatarColorSelectContentView> {
 public:
  enum class TicketType : int32_t { COLOR_CHANGE, ALL_COLOR_CHANGE };
  using Bag = InventoryListResponsePacket::Bag;

  void OnCreated() override;
  void OnUpdate() override;
  Task UpdateContentInternal();

 private:
  Task GetAvatarData();
  void GetTicket();
  void SetAvatarSelectButton();
  void SelectPart(AvatarParts part);
  AvatarColors GetAvatarColor(const Bag& item, AvatarParts part);
  void ShowCells();
  void SelectSite(size_t index);
  void SetSelectTicket(TicketType type);
  /// Gives the character the colour that the cell shows.
  void UpdateColor(size_t index);
  void SetPreviewColor(size_t index, Color color);
  Task OnClickRandomColor();
  Task ApplyColors(std::vector<Color32> changed);
  std::optional<Bag>& Ticket(TicketType type) { return tickets[static_cast<size_t>(type)]; }
  bool Changeable(size_t index) const { return colors[index].has_value(); }

  InventoryDataController inventory{{InventoryType::BAG, InventoryType::AVATAR_GARAGE}};
  std::map<AvatarParts, std::optional<Bag>> avatarItems;  ///< what is worn on the parts that are offered
  std::vector<AvatarParts> avatarPartsArray;
  std::array<std::optional<Bag>, 2> tickets;
  std::vector<Ref<AvatarSelectButton>> avatarButtonList;
  std::vector<Ref<AvatarColorSelectSiteCell>> colorCellList;
  AvatarParts currentSelectAvatar = AvatarParts::RIGHT;
  AvatarColors colors;  ///< none where the item's own can't be changed
  size_t selectIndex = 0;
  TicketType currentSelectTicket{};
  bool initialized = false;
};

class AvatarColorSelectController : public FrameWindowController {
 public:
  static AvatarColorSelectController* Create();
  /// Opens it, and ends when it is closed.
  static Task StartContext();
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;
};
