#include "improvement/CreateItemDirectionDialog.h"

#include "shop/LuckyBoxDirection.h"
#include "ui/framework/UIUtil.h"

CreateItemDirectionDialog* CreateItemDirectionDialog::Create(const ItemElement* boxItemElement, Bags gainItems) {
  auto* dialog = UIUtil::CreatePanelUI<CreateItemDirectionDialog>("UGUI/CreateItem/CreateItemDirectionDialog",
                                                                  CanvasManager::Layer::Dialog);
  dialog->SetBackgroundType(BackgroundType::Tint);
  dialog->gainItems = std::move(gainItems);
  dialog->controller = dialog->object().Add<LuckyBoxDirectionController>();
  dialog->controller->layer = CanvasManager::Layer::Dialog;
  dialog->controller->onStateChanged.Add(dialog, [dialog](LuckyBoxDirectionController::State state) {
    if (state == LuckyBoxDirectionController::State::SelectSpin) dialog->ShowNext();
  });
  dialog->controller->StartContent_RandomBox(dialog->contentView.get(), boxItemElement);
  return dialog;
}

void CreateItemDirectionDialog::Widgets(Template& t) {
  DialogBase::Widgets(t);
  t(contentView, "contentView");
}

/// On with it, as its button does.
bool CreateItemDirectionDialog::OnBackKey() {
  controller->OnClickButton();
  return true;
}

void CreateItemDirectionDialog::ShowNext() {
  if (gainItems.empty()) return Close();
  auto end = gainItems.begin() + std::min<ptrdiff_t>(std::ssize(gainItems), LuckyBoxDirectionController::MultiSpinMax);
  Bags page(gainItems.begin(), end);
  gainItems.erase(gainItems.begin(), end);
  StartTask(controller->SetItems(std::move(page), !gainItems.empty()));
}
