#pragma once
#include "avatar/AvatarUtil.h"
#include "equipment/EquipPartsBar.h"

class EquipDetailView;
class EquipSetManager;
class FilterAndSort;
class ItemListGrid;

class AvatarSetContentView : public FrameContentViewAbstract {
 public:
  Ref<EquipPartsListView> equipPartsListView;
  Ref<FilterAndSort> sortDropdownWrapper;
  Ref<ItemListGrid> itemList;
  Ref<EquipDetailView> equipDetailView;
  void Widgets(Template& t) override;
};

/// Dresses the character in what only shows.
class AvatarSetController : public PartsSetController {
 public:
  static AvatarSetController* Create(EquipSetManager* manager);
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;
  /// A composite piece covers several parts.
  static bool Covers(const ItemElement& item, AvatarParts part);

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  static constexpr int32_t defaultExtendNum = 2;

  void InitControls();
  /// Once the manager's lists have changed.
  void UpdateInfo();
  Task UpdateTask();
  int32_t OpenAccessories() const;
  void CreatePartsBarList();
  void UpdateAvatarDisplay();

  const Bag* WornOn(AvatarParts part) const;
  /// The composite piece that covers the part comes before what hangs there.
  const Bag* ShownOn(AvatarParts part) const;
  bool IsOffered(const Bag& item, AvatarParts part) const;
  AvatarParts TargetPart(const Bag& item, AvatarParts part) const;

  /// Unless `anew`, the list stays as the player has filtered and scrolled it.
  void SelectAvatarParts(AvatarParts part, bool anew = true);
  void Offer(AvatarParts part);
  void ApplyFilter(bool toTop);
  void SelectAvatarItem(const Bag& item);
  void ShowPreview(const Bag& item, AvatarParts part);
  void PreviewEnable(bool value);
  Task OnPartsBar(AvatarParts part, AccessaryKind kind);
  Task OnEquipmentChangeButton();
  void OnMySetButtonClicked();

  Ref<EquipSetManager> manager;
  Ref<AvatarSetContentView> view;
  std::map<AvatarParts, Ref<EquipPartsBar>> partsBarDic;
  std::shared_ptr<AvatarDisplay> avatarDisplay = std::make_shared<AvatarDisplay>();
  AvatarParts selectingParts = AvatarParts::RIGHT;
  Bag selectingItem;
};
