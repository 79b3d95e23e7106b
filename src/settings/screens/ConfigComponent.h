#pragma once
#include "settings/screens/ConfigElement.h"
#include "ui/framework/Dialogs.h"

/// Shows one row of the settings, with the layout of its kind: "UGUI/Config/ConfigComponent_Toggle" …
class ConfigComponent : public Component {
 public:
  static ConfigComponent* Create(SceneObject* parent, const ConfigElementPtr& element);
  virtual void SetInfo(const ConfigElementPtr& element) = 0;
  /// Dims or hides it.
  void SetEditable(ConfigEditableType state);

 private:
  ConfigEditableType editableType{};
};

/// The rows that stand in one place.
class ConfigComponents {
 public:
  /// In place of those before.
  void Set(SceneObject* parent, const ConfigElements& elements);
  void Clear() { Set(nullptr, {}); }
  bool empty() const { return views.empty(); }

 private:
  std::vector<Ref<ConfigComponent>> views;
};

/// A page of rows.
class ConfigWindow_Page : public Component {
 public:
  void SetInfo(ConfigPage page) { pageData = std::move(page); }
  void ActivePage();
  void DeletePage() { components.Clear(); }
  bool initialized() const { return !components.empty(); }
  void Widgets(Template& t) override { t(_scrollRect, "_scrollRect"); }

 private:
  Ref<ScrollView> _scrollRect;
  ConfigPage pageData;
  ConfigComponents components;
};

/// The same in a dialog.
class ConfigDialog : public OkDialog {
 public:
  static ConfigDialog* Create(Function<void(bool)> resultAction, ConfigPage setting,
                              const std::string& closeButtonLabel, CanvasManager::Layer layer);
  void SetSetting(ConfigPage setting);
  void Widgets(Template& t) override;

 private:
  Ref<ConfigWindow_Page> _page;
};
