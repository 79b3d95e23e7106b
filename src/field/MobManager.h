#pragma once

class FieldPlayerController;

/// The monsters of the field.
class MobManager : public Component {
 public:
  Event<FieldPlayerController*> onAdd;
};
