#include "hud/PremiumPassPanel.h"

#include "app/GameSystem.h"
#include "shop/PremiumPassDatas.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

void PremiumPassPanel::RegistEvent() {
  PremiumPassDatas& passes = *GameSystem::inst->premiumPassDatas;
  Show(passes.data);
  passes.onUpdate.Add(this, &PremiumPassPanel::Show);
}

void PremiumPassPanel::UnregistEvent() { GameSystem::inst->premiumPassDatas->onUpdate.Remove(this); }

void PremiumPassPanel::Show(const std::vector<PremiumPassData>& passes) {
  for (auto& icon : std::exchange(iconList, {})) Destroy(&icon->object());
  for (auto& pass : passes) {
    bool isShown = std::ranges::count(iconList, pass.pass_type, [](auto& icon) { return icon->id; });
    if (isShown || PremiumPassDatas::isExpired(pass.pass_expire_time_span_ms)) continue;
    auto* icon = UIUtil::CreateUI<PremiumPassIcon>("UGUI/MainUI/PremiumPassIcon", &object());
    icon->id = pass.pass_type;
    icon->nameText->text(PremiumPassDatas::GetPassName(pass.pass_type));
    SpritePackManager::instance()->ShowSprite(icon->iconImage.get(), SpritePackManager::AtlasType::MenuIcon,
                                              fmt::format("PremiumPassIcon{}", static_cast<int32_t>(pass.pass_type)));
    icon->onClick.Add(this, [](PremiumPassType type) { GameSystem::inst->premiumPassDatas->ClickDetail(type); });
    iconList.push_back(icon);
  }
}
