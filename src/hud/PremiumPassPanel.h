#pragma once
#include "net/messages/BattlePass.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/MainUIPart.h"

/// A pass that works now.
class PremiumPassIcon : public ButtonControlBase2<PremiumPassType> {
 public:
  Ref<Image> iconImage;
  Ref<Label> nameText;
  void Widgets(Template& t) override { t(iconImage, "iconImage"), t(nameText, "nameText"); }
};

/// The player's passes.
class PremiumPassPanel : public MainUIPart {
 public:
  void RegistEvent() override;
  void UnregistEvent() override;

 private:
  void Show(const std::vector<PremiumPassData>& passes);
  std::vector<Ref<PremiumPassIcon>> iconList;
};
