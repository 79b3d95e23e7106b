/*
 * Folds a block's children away under a toggle, and swaps the objects inside the block for a new
 * set.
 */
#include "ui/widgets/FoldingBlockView.h"

#include "ui/framework/UIUtil.h"

void FoldingBlockView::Widgets(Template& t) {
  t(foldingHeaderRoot, "foldingHeaderRoot");
  t(unfoldToggle, "unfoldToggle");
  t.optional(unfoldImage, "unfoldImage");
  t.optional(foldImage, "foldImage");
  t(childRoot, "childRoot");
  t.optional(childLayoutGroup, "childLayoutGroup");
}

FoldingBlockViewController* FoldingBlockViewController::Create(SceneObject* parent) {
  auto* view = UIUtil::CreateUI<FoldingBlockView>("UGUI/Common/FoldingBlockView", parent);
  return view->object().GetOrAdd<FoldingBlockViewController>();
}

void FoldingBlockViewController::OnCreated() {
  if (FoldingBlockView* block = contentView()) {
    block->unfoldToggle->changed.Add(this, &FoldingBlockViewController::OnChageFolding);
  }
}
// On means folded: the children are hidden, unfoldImage is shown and foldImage is not. Both images
// are optional, so each is tested first.
void FoldingBlockViewController::OnChageFolding(bool isOn) {
  FoldingBlockView& block = *contentView();
  if (block.unfoldImage) block.unfoldImage->object().active(isOn);
  if (block.foldImage) block.foldImage->object().active(!isOn);
  block.childRoot->active(!isOn);
}
void FoldingBlockViewController::childElements(std::vector<Ref<SceneObject>> value) {
  elements = std::move(value);
  SceneObject* root = contentView()->childRoot;
  // The loop runs over a copy, as destroying a child may change the list. Children that are also
  // in the new set survive: with A and B inside and B and C given, only A is destroyed.
  for (SceneObject* old : std::vector(root->children())) {
    if (!std::ranges::count(elements, old, &Ref<SceneObject>::get)) Destroy(old);
  }
  for (auto& element : elements) {
    if (element) element->parent(root);
  }
}
