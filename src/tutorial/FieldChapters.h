#pragma once
#include "tutorial/TutorialManager.h"

// The first match, in which players learn to fight. Who comes back later goes on with the chapter that was left: each
// sets the field up anew.

class FieldChapterState : public TutorialChapterState {
 public:
  using TutorialChapterState::TutorialChapterState;

 protected:
  enum class Portal : uint8_t { Hidden, Shown, Open };
  struct Setup {
    size_t room = 0, openDoors = 0;
    Portal portal = Portal::Hidden;
    bool hasArcana = true;
    bool hasLoot = false;  ///< of the things that were opened before
    float walk = 0;        ///< how far the player will go from the room
  };
  /// The first steps of a chapter: nobody can act yet.
  TutorialSteps Begin(const Setup& setup);

 private:
  void Apply(const Setup& setup);
};

/// The story so far.
struct TutorialIntroState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  std::pair<std::string, std::string> bgmName() const override;
  TutorialSteps CreateState() override;
};
struct TutorialTalkState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  std::pair<std::string, std::string> bgmName() const override;
  TutorialSteps CreateState() override;
};
/// Attacks and skills, a new level, and an arcana.
struct TutorialArcanaActionState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  TutorialSteps CreateState() override;
};
/// The skill that takes the whole gauge.
struct TutorialSkillActionState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  TutorialSteps CreateState() override;
};
/// A trap, and the potion after it.
struct TutorialTrapActionState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  TutorialSteps CreateState() override;
};
/// Boxes and ore.
struct TutorialInteractActionState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  TutorialSteps CreateState() override;
};
/// Out, and what was found.
struct TutorialPortalActionState : FieldChapterState {
  using FieldChapterState::FieldChapterState;
  TutorialSteps CreateState() override;
};

/// Through a door into the next room; from the last one to the portal.
class TutorialNextFloorState : public FieldChapterState {
 public:
  TutorialNextFloorState(TutorialGlobalState& global, size_t room) : FieldChapterState(global), room(room) {}
  TutorialSteps CreateState() override;

 private:
  TutorialSteps ToPortal();
  const size_t room;
};
template <size_t from>
struct TutorialNextFloorOf : TutorialNextFloorState {
  explicit TutorialNextFloorOf(TutorialGlobalState& global) : TutorialNextFloorState(global, from) {}
};
using TutorialNextFloorState1 = TutorialNextFloorOf<0>;
using TutorialNextFloorState2 = TutorialNextFloorOf<1>;
using TutorialNextFloorState3 = TutorialNextFloorOf<2>;
using TutorialNextFloorState4 = TutorialNextFloorOf<3>;
