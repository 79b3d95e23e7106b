#include "hud/ToolTipWindow.h"

#include "engine/Tween.h"
#include "ui/framework/UIUtil.h"

void ToolTipWindow::OnCreated() {
  UIExtension::CanvasGroup(object()).blocksRaycasts = false;
  Hide();
}

void ToolTipWindow::Hide() {
  for (auto& side : {right, left}) side->object().active(false);
}

int32_t ToolTipWindow::ShowToolTips(const std::string& text, Vector3 position) {
  if (!instance) {
    instance = UIUtil::CreateUI<ToolTipWindow>("UGUI/ToolTipWindow/ToolTipWindow", CanvasManager::Layer::Notify);
  }
  instance->Hide();
  ToolTipText& side = position.x < 0 ? *instance->right : *instance->left;
  side.text->text(text);
  side.object().position(position);
  side.object().active(true);
  TweenAlpha::Begin(side.object(), 0, 1, 0.1f);
  return ++instance->showCount;
}

void ToolTipWindow::RemoveToolTip(int32_t id) {
  if (instance && instance->showCount == id) instance->Hide();
}
