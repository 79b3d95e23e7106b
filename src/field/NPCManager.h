#pragma once

/// The people of the field.
class NPCManager : public Component {
 public:
  void Reset() { NotBuilt("the people of the field"); }
};
