#pragma once
#include "items/DiffParameter.h"

/// A line that shows what a change makes of a number.
class ItemParameterDiffView : public Component {
 public:
  void SetValue(const DiffParameter& diff);
  void SetValue(std::string valueName, std::string beforeValue, std::string afterValue,
                DiffParameter::DiffType diffType) {
    SetValue({std::move(valueName), std::move(beforeValue), std::move(afterValue), diffType});
  }
  void Widgets(Template& t) override;

 private:
  Ref<Label> _parameterNameText, _beforeValueText, _afterValueText;
  Ref<SceneObject> _arrowObject;
};
