#include "hud/StatusEffectIcons.h"

#include "engine/Tween.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {

struct BuffIcon : Component {
  static constexpr const char* path = "UGUI/OverheadPanel/BuffIcon";
  static constexpr double countedSeconds = 5;  // the last ones
  Ref<Image> icon;
  Ref<Label> count;
  void Widgets(Template& t) override { t(icon, "icon"), t(count, "count"); }

  void Show(const StatusEffectData::Element& element) {
    SpritePackManager::instance()->ShowSprite(icon.get(), SpritePackManager::AtlasType::Icon, element.texName);
    double remaining = element.remainTime();
    if (element.endTime <= 0 || remaining <= 0) return;
    double counted = std::min(remaining, countedSeconds);
    TweenNumber::Begin(count->object(), counted, 0, static_cast<float>(counted),
                       static_cast<float>(remaining - counted));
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
