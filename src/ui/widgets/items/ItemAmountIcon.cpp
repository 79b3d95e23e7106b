/*
 * Gives the plain and the clickable amount icon their shared code in ItemAmountView, while each
 * class keeps its own resource path for Create and for building its parts in OnCreated.
 */
#include "ui/widgets/items/ItemAmountIcon.h"

#include "core/Format.h"
#include "engine/Parts.h"
#include "ui/framework/UIUtil.h"

namespace {
constexpr const char *plain = "UGUI/Common/ItemAmountIcon", *button = "UGUI/Common/ItemAmountIconButton";
}

void ItemAmountView::Parts(Template& t) {
  t.optional(itemIcon, "itemIcon");
  t.optional(amountText, "amountText");
}
// The icon argument is a member pointer, so one body serves each of the setters in the header.
void ItemAmountView::Set(void (ItemIconImage::*icon)(), int64_t amount) {
  (*itemIcon.*icon)();
  amountText->object().active(true);
  amountText->text(Format("{0:N0}", amount));
}
void ItemAmountView::Resize(SceneObject& object, float size) {
  object.GetOrAdd<LayoutElement>()->wanted({size, size});
  RectTransform::Of(object).sizeDelta({size, size});
}
void ItemAmountView::SetNormalColor() {
  itemIcon->SetNormalColor();
  amountText->color(colors::white);
}
void ItemAmountView::SetDarkColor() {
  itemIcon->SetDarkColor();
  amountText->color({0.5f, 0.5f, 0.5f, 1});
}

ItemAmountIcon* ItemAmountIcon::Create(SceneObject* parent) { return UIUtil::CreateUI<ItemAmountIcon>(plain, parent); }
void ItemAmountIcon::OnCreated() {
  if (!itemIcon) BuildParts(plain, *this);
}

ItemAmountIconButton* ItemAmountIconButton::Create(SceneObject* parent) {
  // The :: is needed, since a bare button would name the member inherited from ButtonControlBase.
  return UIUtil::CreateUI<ItemAmountIconButton>(::button, parent);
}
void ItemAmountIconButton::OnCreated() {
  if (!itemIcon) BuildParts(::button, *this);
  ButtonControlBase::OnCreated();
}
