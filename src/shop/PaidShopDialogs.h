#pragma once
#include "shop/PaidShopImageManager.h"
#include "ui/framework/Dialogs.h"

struct ProductDetailData;

/// Says that a product was bought, with its picture.
class PaidShopBoughtDialog : public OkDialog {
 public:
  static PaidShopBoughtDialog* Create(const ProductDetailData& product, PaidShopImageManager& manager);
  void Widgets(Template& t) override;

 private:
  Ref<RawImage> productIcon;
  PaidShopImageManager::Request picture;
};

/// A large button over something that runs, with which the player ends the wait. Its owner destroys it.
class DirectionSkipPanel : public UIPanel {
 public:
  static DirectionSkipPanel* Create(Function<void()> action, CanvasManager::Layer layer);
  void OnCreated() override;
  bool OnBackKey() override { return resultAction(), true; }
  void SelectFirstObject() override { skipButton->Select(); }
  void Widgets(Template& t) override { t(skipButton, "skipButton"); }

 private:
  Ref<Button> skipButton;
  Function<void()> resultAction;
};
