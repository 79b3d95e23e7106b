#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

/// The small window with a text beside what it explains, towards the middle of the screen. There is only one.
class ToolTipWindow : public Component {
 public:
  /// Gives the number with which it is taken away again.
  static int32_t ShowToolTips(const std::string& text, Vector3 position);
  /// Nothing when another text is shown by now.
  static void RemoveToolTip(int32_t id);
  void OnCreated() override;
  void Widgets(Template& t) override { t(right, "right"), t(left, "left"); }

 private:
  struct ToolTipText : Component {
    Ref<Label> text;
    void Widgets(Template& t) override { t(text, "text"); }
  };
  void Hide();
  static inline Ref<ToolTipWindow> instance;
  Ref<ToolTipText> right, left;
  int32_t showCount = 0;
};
