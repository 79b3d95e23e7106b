#pragma once

/// Finds characters of the field.
class FieldPlayerManager : public Component {
 public:
  static inline Ref<FieldPlayerManager> inst;
  void OnCreated() override { inst = this; }
  void Reset() { NotBuilt("the characters of the field"); }
};
