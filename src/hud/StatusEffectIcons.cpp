#include "hud/StatusEffectIcons.h"

#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {

struct BuffIcon : Component {
  static constexpr const char* path = "UGUI/OverheadPanel/BuffIcon";
  static constexpr double countedSeconds = 5;  // the last ones
  Ref<Image> icon;
  Ref<Label> count;
  double endTime = 0;  // 0 without one
  void Widgets(Template& t) override { t(icon, "icon"), t(count, "count"); }

  void Show(const StatusEffectData::Element& element) {
    SpritePackManager::instance()->ShowSprite(icon.get(), SpritePackManager::AtlasType::Icon, element.texName);
    if (element.endTime > 0) endTime = frameClock.realTime + element.remainTime();
    OnUpdate();
  }
  void OnUpdate() override {
    double left = endTime - frameClock.realTime;
    bool isCounted = left > 0 && left <= countedSeconds;
    count->text(isCounted ? std::to_string(static_cast<int>(std::ceil(left))) : "");
  }
};

}  // namespace

void StatusEffectIcons::OnAddIcon(const StatusEffectData::Element& element) {
  if (std::ranges::count(iconList, element.id, &Icon::id)) return;
  auto* icon = UIUtil::CreateUI<BuffIcon>(BuffIcon::path, &object());
  UIExtension::RectTransform(icon->object()).sizeDelta(_iconSize);
  icon->Show(element);
  iconList.push_back({element.id, &icon->object()});
  ShowNewest();
}

void StatusEffectIcons::OnDeleteIcon(int32_t id) {
  auto icon = std::ranges::find(iconList, id, &Icon::id);
  if (icon == iconList.end()) return;
  if (icon->image) Destroy(icon->image.get());
  iconList.erase(icon);
  ShowNewest();
}

void StatusEffectIcons::ClearIcons() {
  for (auto& icon : std::exchange(iconList, {})) {
    if (icon.image) Destroy(icon.image.get());
  }
}

void StatusEffectIcons::Follow(StatusEffectData& effects) {
  for (auto& [id, element] : effects.dictionary) OnAddIcon(element);
  effects.onAddStatusEffect.Add(this, &StatusEffectIcons::OnAddIcon);
  effects.onRemoveStatusEffect.Add(this, &StatusEffectIcons::OnDeleteIcon);
}

void StatusEffectIcons::ShowNewest() {
  for (size_t i = 0; i < iconList.size(); ++i) iconList[i].image->active(i + IconCountMax >= iconList.size());
}
