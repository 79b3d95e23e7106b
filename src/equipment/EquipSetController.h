#pragma once
#include "equipment/EquipSetManager.h"
#include "items/screens/ItemListController.h"

class CharmSetView;
class EquipTotalStatusView;
class RandomStatusComparisonView;

/// Items for one part of the character, with what each would change.
class EquipSetContentView : public ItemListContentView {
 public:
  static constexpr const char* templatePath = "UGUI/EquipSet/EquipSetContentView";
  Ref<SceneObject> statusPanel, charmInfoRoot;
  Ref<EquipTotalStatusView> totalStatusView;
  Ref<RandomStatusComparisonView> randomStatusComparisonView;
  Ref<CharmSetView> charmSetView;
  void Widgets(Template& t) override;
};

/// Puts something on a part, or takes it off; then the window closes.
class EquipSetController : public ItemListController {
 public:
  /// Parts for charms beside the main one take only this shape.
  static EquipSetController* Create(EquipSetManager* manager, EquipParts selectParts,
                                    ItemElement::NewItemSubKind shape);

  UIManagerKind uiManagerKind() const override;
  std::string sortKindSaveKeyName() const override { return "EquipSetController"; }
  std::vector<SortKind> sortTypes() const override;
  Task OnStarted() override;

 protected:
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void CreateFilteringElement() override {}  // all of one kind
  void OnSelectItem(const Bag* item) override;
  void SetDescription(const Bag& item) override;
  void CreateCommand(const Bag& item) override;

 private:
  /// What has to leave its part before an item can come to this one.
  struct Displaced {
    EquipParts part{};
    int64_t itemUniqueNo = 0;
    bool swaps = false;  ///< what is worn here goes there
    TextKey question{};
  };
  void ShowChange(const Bag& item);
  bool IsCharmMode() const { return EquipSetManager::IsCharmPart(parts); }
  std::optional<Displaced> FindDisplaced(const Bag& item) const;
  Task Change(Bag item, bool wears);
  TaskOf<bool> EquipmentTask(Bag item);
  TaskOf<bool> UnequipTask(Bag item);

  Ref<EquipSetManager> manager;
  Ref<EquipSetContentView> view;
  EquipParts parts{};
  ItemElement::NewItemSubKind shape{};
};
