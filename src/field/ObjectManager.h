#pragma once

/// Marked objects of the field's layout.
class ObjectManager : public Component {
 public:
  void Reset() {}
};
