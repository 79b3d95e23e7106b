#pragma once

/// Chooses the thing that the player would act on.
class SelectableObjectManager : public Component {
 public:
  Event<SceneObject*> onAction;
};
