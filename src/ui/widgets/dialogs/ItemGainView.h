/*
 * Declares two displays for picked-up items, both fed through AddGetDisp with an item, a relic
 * value and a count, and both reached through a static reference. The first keeps all its labels
 * in one list, where an entry can exist before it has a scene object. The second keeps optional
 * entries beside its slot objects, with a separate deque for labels in reserve.
 */
#pragma once
#include <deque>

#include "ui/widgets/items/ItemIconImage.h"

/// Names of picked-up items that rise above the player's head.
class ItemGainView : public Component {
 public:
  static constexpr float viewTime = 1, createInterval = 0.25f;
  static ItemGainView* Instance();
  void AddGetDisp(const ItemElement& itemElement, int32_t relicItemValue, int32_t itemCnt);
  void DestroyAll();
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  struct DispLabel {
    Ref<SceneObject> objTrans;  ///< none until it is shown
    Ref<Label> label;
    float lifeTime = 0;
    // Holds finished text, icon name and colour instead of a pointer to the item, unlike the
    // dungeon's DispLabel.
    std::string text, iconName;
    Color color;
  };
  void Follow();
  bool RemoveCheckOrUpdate(DispLabel& label);
  void Show(DispLabel& label);
  static inline Ref<ItemGainView> instance;
  Ref<RectTransform> rootRecttra;
  Ref<SceneObject> labelTemplate;
  std::vector<DispLabel> dispLabelList;
  double lastCreateTime = -1;
  bool createdThisFrame = false;
};

/// The same in a dungeon, in slots of its screen.
class DungeonItemGainView : public Component {
 public:
  static constexpr float viewTime = 3;
  static inline Ref<DungeonItemGainView> Instance;
  void AddGetDisp(const ItemElement& itemElement, int32_t relicItemValue, int32_t itemCnt);
  void DestroyAll();
  /// Empty below 1.
  std::string GetRelicValueClassIcon(int32_t val) const;
  /// A better sound for a higher tier.
  static void PlaySe(int32_t rare, float seekTime = 0);
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  struct LabelView : Component {
    Ref<Label> Name;
    Ref<Image> Flash, Highlight;
    Ref<ItemIconImage> icon;
    void Widgets(Template& t) override {
      t(Name, "Name"), t(Flash, "Flash"), t(Highlight, "Highlight"), t(icon, "icon");
    }
  };
  struct DispLabel {
    Ref<LabelView> objTrans;
    float lifeTime = 0;
    // Borrowed, not owned: the element must outlive the label, including any time spent in
    // reserveLabels.
    const ItemElement* itemElement = nullptr;
    int32_t relicItemValue = 0, itemnCount = 0;
  };
  void Show(DispLabel& label, SceneObject* slot);
  std::vector<Ref<SceneObject>> rootRecttra;
  Ref<LabelView> labelTemplate;
  // An empty optional marks an entry without a label, so one can be cleared without shifting the
  // indexes of the others.
  std::vector<std::optional<DispLabel>> dispLabelList;
  std::deque<DispLabel> reserveLabels;
  std::vector<int32_t> relicValueClasses{50, 75, 100};
};
