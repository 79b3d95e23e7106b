#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// A block below a heading that folds it away. Nothing uses it yet.
class FoldingBlockView : public Component {
 public:
  Ref<Toggle> unfoldToggle;
  Ref<SceneObject> foldingHeaderRoot, childRoot;
  Ref<Image> unfoldImage, foldImage;
  Ref<LayoutGroup> childLayoutGroup;
  void Widgets(Template& t) override;
};

/// Nothing uses it yet.
class FoldingBlockViewController : public Component {
 public:
  static FoldingBlockViewController* Create(SceneObject* parent = nullptr);
  FoldingBlockView* contentView() const { return view ? view.get() : object().Get<FoldingBlockView>(); }
  void contentView(FoldingBlockView* value) { view = value; }
  const std::vector<Ref<SceneObject>>& childElements() const { return elements; }
  /// Takes the place of what stood in the block.
  void childElements(std::vector<Ref<SceneObject>> value);
  void OnChageFolding(bool isOn);
  void OnCreated() override;

 private:
  Ref<FoldingBlockView> view;
  std::vector<Ref<SceneObject>> elements;
};
