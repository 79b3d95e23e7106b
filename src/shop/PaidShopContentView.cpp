#include "shop/PaidShopContentView.h"

#include "api/OwnCharacter.h"
#include "core/Collections.h"
#include "core/Connecting.h"
#include "core/StringTable.h"
#include "core/Wordings.h"
#include "engine/Input.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"

bool PaidShopContentViewController::canClose() const {
  return FrameContentViewControllerAbstract::canClose() && !(param && param->detailDialog);
}

void PaidShopContentViewController::Run(const char* key, Function<Task()> procedure) {
  if (taskBlockGroup.isBlocking()) return;
  StartTask([this, key, procedure]() -> Task {
    auto busy = taskBlockGroup.Block(key);
    co_await procedure();
  });
}

void PaidShopContentViewController::Init(Param& shared) {
  param = &shared;
  const std::string& category =
      param->productCategoryDatas[static_cast<size_t>(param->selectedCategoryIndex)].category_code;
  std::ranges::copy_if(param->productDatas, std::back_inserter(productList),
                       [&](auto& product) { return product.category_code == category; });
  for (auto& product : productList) {
    param->MarkSeen(product);
    AddIcon(product);
  }
  param->restockDatas.Save();
  SortIcon();
  Input::focusChanged.Add(this, [this](bool focused) {
    if (focused && IsSignedIn()) Run("PurchaseBilling", [this] { return Refresh(); });
  });
  if (int32_t first = std::exchange(param->firstSelectProduct, 0)) {
    OnClickIcon(first);
    StartTask([this, first]() -> Task {
      co_await EndOfFrame();  // the tiles have their places then
      if (auto& cell = iconList[first]) {
        UIUtil::ScrollVerticalToBeTop(contentView()->scrollRect.get(), cell->object().rect());
      }
    });
  }
}

void PaidShopContentViewController::AddIcon(const Product& product) {
  constexpr float fadeSec = 0.25f, fadeStep = 0.05f;
  SceneObject& place = contentView()->scrollRect->content->object();
  auto* cell = UIUtil::CreateUI<PaidShopIconCell>(PaidShopIconCell::resourcePath, &place);
  cell->onClick.Add(this, [this](int32_t productId) { OnClickIcon(productId); });
  cell->SetData(param->Describe(product));
  cell->iconComponent->RequestResource(*param->imageManager);
  cell->FadeIn(fadeSec, fadeStep * static_cast<float>(iconList.size()));
  iconList[product.product_id] = cell;
}

void PaidShopContentViewController::SortIcon() {
  for (auto& product : productList) {
    auto* store = param->StoreOf(product);
    if (param->PassOf(product.product_id) != PassType::None) continue;
    product.outOfStock = product.sku_id.empty() ? product.remaining() <= 0 : !(store && store->is_purchasable);
  }
  std::ranges::sort(productList, {}, [](auto& product) { return std::pair(product.outOfStock, product.order); });
  int32_t place = 0;
  for (auto& product : productList) iconList[product.product_id]->object().siblingIndex(place++);
}

PaidShop::ProductData* PaidShopContentViewController::Find(int32_t productId) {
  return FindIn(productList, productId, &Product::product_id);
}

// --- one product

void PaidShopContentViewController::OnClickIcon(int32_t productId) {
  if (!param->detailDialog) Run("OnClickIconInternal", [this, productId] { return OpenDetail(productId); });
}

Task PaidShopContentViewController::OpenDetail(int32_t productId) {
  {
    Connecting shown;
    param->selectedProductDetail = co_await PaidShopUtil::GetProductDetail(productId);
  }
  auto* product = Find(productId);
  if (param->selectedProductDetail && product) {
    OpenDetailDialog(*product);
  } else {
    co_await ShowOk({.message = Say(Text::SystemUI1)});
  }
}

void PaidShopContentViewController::OpenDetailDialog(const Product& product) {
  auto* dialog = UIUtil::CreatePanelUI<PaidShopDetailDialog>(PaidShopDetailDialog::Path, CanvasManager::Layer::SceneUI);
  auto* detail = PaidShopDetailDialogController::Create(dialog);
  param->detailDialog = detail;
  detail->onClickItemIcon.Add(this, [this](int32_t itemNo) { param->itemDetailWindow.Open(itemNo, taskBlockGroup); });
  detail->onClickCancel.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) CloseDetail();
  });
  detail->onClickBuy.Add(this, [this](int32_t amount) { OnPurchase(amount); });
  detail->SetData({param->Describe(product), *param->selectedProductDetail});
  detail->RequestResource(*param->imageManager);
}

void PaidShopContentViewController::CloseDetail() {
  if (param->detailDialog) param->detailDialog->Dispose();
  param->detailDialog = nullptr;
  param->selectedProductDetail.reset();
}
