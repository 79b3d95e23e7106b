#pragma once
#include "engine/Template.h"

/// The picture of the overlay that says that the client is connecting.
class ConnectingDialog : public Component {
 public:
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<SceneObject> wheel;
};
