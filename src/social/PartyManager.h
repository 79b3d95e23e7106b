#pragma once

/// The party that the player is in.
class PartyManager : public Component {
 public:
  void OnCreated() override { inst = this; }
  static inline Ref<PartyManager> inst;
  /// Asks for the members.
  void GetPartyInfoExec() { NotBuilt("the party"); }
};
