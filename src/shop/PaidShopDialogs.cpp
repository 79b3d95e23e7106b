/*
 * Builds two small panels: a message with a picture after a purchase, and a button that ends a
 * wait. The bought dialog keeps its image request as a member, since the picture is delivered only
 * while that request exists.
 */
#include "shop/PaidShopDialogs.h"

#include "core/Wordings.h"
#include "core/wordings/shop.h"
#include "shop/PaidShopUtil.h"
#include "ui/framework/UIUtil.h"

void PaidShopBoughtDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(productIcon, "productIcon");
}

PaidShopBoughtDialog* PaidShopBoughtDialog::Create(const ProductDetailData& product, PaidShopImageManager& manager) {
  auto* dialog =
      UIUtil::CreatePanelUI<PaidShopBoughtDialog>("UGUI/PaidShop/PaidShopBoughtDialog", CanvasManager::Layer::Dialog);
  TextKey message = product.sku_id.empty() ? Text::GXShopItemBuyUI13 : Text::GXShopItemBuyUI14;
  dialog->Fill({}, {.title = Say(Text::GXShopItemBuyUI6),
                    .message = Format(Say(message), product.nonBreakName()),
                    .yesText = Say(Text::CloseUI1),
                    .bgType = BackgroundType::TintButton});
  // Must come before the request: a picture that is already loaded arrives inside RequestImage and
  // would otherwise be hidden again.
  dialog->productIcon->object().active(false);
  dialog->picture = manager.RequestImage(PaidShopImageManager::ImageType::Icon, product.icon_img_url,
                                         [icon = dialog->productIcon](auto texture) {
                                           // Without a picture the icon stays hidden, and the
                                           // dialog shows just its text.
                                           if (!icon || !texture) return;
                                           icon->texture(texture);
                                           icon->object().active(true);
                                         });
  return dialog;
}

DirectionSkipPanel* DirectionSkipPanel::Create(Function<void()> action, CanvasManager::Layer layer) {
  auto* panel = UIUtil::CreatePanelUI<DirectionSkipPanel>("UGUI/GachaDirection/DirectionSkipPanel", layer);
  panel->resultAction = std::move(action);
  return panel;
}

void DirectionSkipPanel::OnCreated() {
  UIPanel::OnCreated();
  // Reads resultAction at the click, since Create sets it only once the panel has been built.
  skipButton->clicked.Add(this, [this] { resultAction(); });
}
