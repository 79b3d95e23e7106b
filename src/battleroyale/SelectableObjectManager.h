#pragma once
#include "types/ISelectableObject.h"

/// Chooses the thing that the player would act on.
class SelectableObjectManager : public Component {
 public:
  Event<ISelectableObject*> onAction;
};
