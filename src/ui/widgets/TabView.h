#pragma once
#include "core/StringTable.h"
#include "engine/Parts.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/SpritePackManager.h"

/// A row of tabs, made from a list.
class TabButtonGroup : public Component {
 public:
  Ref<SceneObject> tabArea;
  Ref<ButtonTextPair> tabButton;
  std::vector<Ref<ButtonTextPair>> buttonList;
  /// Whether to switch to this tab.
  Function<bool(int32_t)> OnClickEvent;

  void Init(const std::vector<std::string>& buttonStrings, Function<bool(int32_t)> onClick, int32_t firstSelect = 0);
  /// Tabs with pictures, such as the kinds of items; `setIcon` gets the number of a tab and its image.
  void Init(size_t count, const Function<void(int32_t, Image*)>& setIcon, Function<bool(int32_t)> onClick,
            int32_t firstSelect = 0);
  /// Beside the words.
  void SetIcons(std::initializer_list<const char*> icons);
  void OnClick(int32_t index, bool force = false);
  void SetTabWithoutEvent(int32_t index);
  void SetNotice(int32_t index, bool enable);
  void ClearTabButtons();
  int32_t currentIndex() const { return current; }
  void Widgets(Template& t) override;

 private:
  void Begin(Function<bool(int32_t)> onClick);
  ButtonTextPair* AddTab();
  int32_t current = 0;
};

/// Tabs by number, each with its own handler.
class TabView : public Component {
 public:
  /// False refuses the switch.
  using OnClick = Function<bool(int32_t)>;
  struct TabButtonData {
    int32_t id = 0;
    Ref<ButtonTextPair> tabButton;
    OnClick onClickAction;
    bool interactive = true;
  };
  Ref<LayoutGroup> tabListView;
  Ref<ButtonTextPair> tabButtonTemplate;

  /// A tab that is there gets a new text and handler.
  void AddTab(int32_t id, const std::string& text, OnClick onClick = {}, bool interactive = true);
  /// Null when the tabs have no icons.
  ButtonIconText* AddTab(int32_t id, SpritePackManager::AtlasType iconType, const std::string& iconName,
                         const std::string& text, OnClick onClick = {}, bool interactive = true);
  void SetTab(int32_t id);
  void SetTabWithoutEvent(int32_t id);
  ButtonTextPair* GetTab(int32_t id) const;
  void SetActive(int32_t id, bool active);
  int32_t currentSelected() const { return selected; }
  bool isSelected() const { return selected >= 0; }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  OrderedMap<int32_t, TabButtonData> tabList;
  int32_t selected = -1;
};

/// A toggle with a text, in a list of them.
class TogglePanel : public Component {
 public:
  int32_t index = 0;
  Ref<Toggle> toggle;
  Ref<Label> label;
  Event<bool, int32_t> onValueChanged;

  void Init(int32_t index, TextKey key, bool enable) { Init(index, Say(key), enable); }
  void Init(int32_t index, const std::string& text, bool enable);
  bool isOn() const { return toggle->isOn(); }
  bool interactable() const { return toggle->interactable(); }
  void interactable(bool value);
  void SetToggleGroup(ToggleGroup* group) { toggle->group(group); }
  void SetIsOnWithoutNotify(bool enable) { toggle->SetSilently(enable); }
  void OnCreated() override;
  void Widgets(Template& t) override;
};
