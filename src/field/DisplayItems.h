#pragma once

struct ItemElement;

/// The shelves on which the player's exhibited items stand.
class DisplayItems : public Component {
 public:
  std::vector<Ref<SceneObject>> shelf;
  void UpdateDisplayItems();
  /// Without an item the place becomes empty.
  void GenerateIcon(int32_t index, const ItemElement* item);
  void UnloadAllObject();
  Task OnStarted() override { return UpdateDisplayItems(), Task(); }
  void OnDestroyed() override { UnloadAllObject(); }
  void Widgets(Template& t) override { t.list(shelf, "shelf"); }

 private:
  Task Refresh();
  std::unordered_map<int32_t, Ref<SceneObject>> displayItems;
};
