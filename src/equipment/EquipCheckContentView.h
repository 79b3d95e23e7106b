/*
 * Pairs a page, which only binds a scroll area and a description, with the controller that loads
 * the equipment list and fills both.
 */
#pragma once
#include "equipment/EquipPartsBar.h"
#include "net/messages/Equipment.h"

class ItemDescriptionView;

/// A page that shows what the player wears.
class EquipCheckContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/EquipSet/EquipCheckContentView";
  Ref<ScrollView> partsScrollRect;
  Ref<ItemDescriptionView> descriptionText;
  void Widgets(Template& t) override;
};

class EquipCheckContentViewController : public FrameContentViewControllerAbstract<EquipCheckContentView> {
 public:
  static EquipCheckContentViewController* Create();
  void UpdateContent() { StartTask(UpdateContentInternal()); }

 private:
  Task UpdateContentInternal();
  void CreatePartsBarList();
  const InventoryListResponsePacket::Bag* ItemOn(EquipParts part) const;
  void OnPartsBar(EquipParts part);

  // Bars stay here between updates and are reused by part.
  std::map<EquipParts, Ref<EquipPartsBar>> partsBarDic;
  // Filled by UpdateContentInternal; ItemOn and OnPartsBar need it to be there.
  std::shared_ptr<EquipListResponsePacket> equipListRes;
  EquipParts selectParts = EquipParts::RIGHT;
};
