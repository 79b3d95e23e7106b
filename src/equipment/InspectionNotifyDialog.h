#pragma once
#include "items/ItemUtil.h"
#include "ui/framework/Dialogs.h"

class EquipTotalStatusElement;

/// Tells for a moment how a change has made the character stronger or weaker.
class InspectionNotifyDialog : public OkDialog {
 public:
  /// What the character adds up to, before and after the change.
  struct InspectionNotifyData {
    ItemUtil::ItemParameter before, after;

    Task Set_Before() { return Set(&before); }
    Task Set_After() { return Set(&after); }
    /// Shows the change, if there is one and the player wants to know. The next one is then compared with this state.
    /// `co_await Gone(data.Notify())` waits until the player has seen it.
    InspectionNotifyDialog* Notify();
    /// `Set_After` and `Notify`, until the player has seen it.
    Task ShowChange();

   private:
    Task Set(ItemUtil::ItemParameter* parameter);
  };

  bool diffOnly = true;  ///< leaves out what has not changed

  static InspectionNotifyDialog* Create(Function<void(bool)> resultAction, const InspectionNotifyData& data,
                                        DialogOptions options = {});
  void Widgets(Template& t) override;

 private:
  static constexpr float displaySeconds = 2.5f;
  void SetStatusView(const InspectionNotifyData& data);
  Task CloseAutomatically();

  Ref<Label> _inspectionTitle, _inspectionValue, _inspectionDiff, _statusTitle;
  Ref<Image> _inspectionArrow;
  Ref<SceneObject> _statusGrid;
  Ref<EquipTotalStatusElement> _statusTemplate;
};
