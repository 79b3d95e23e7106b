#pragma once
#include <deque>

class PagedMessageWindowControl3;

/// Explains the battle royale while a new player plays the first match: each thing once, when it first comes up.
class TutorialDungeonGuideManager : public Component {
 public:
  enum class Type : int32_t {
    None,
    Intro,
    Relic,
    Lv,
    Boss,
    Dead,
    Portal,
    Circle,
    Potion,
    TactialItem,
    Subbag,
    Wave,
    Sonar,
    RemainingTime
  };
  static constexpr const char* SaveKey = "DungeonGuide";
  static inline Ref<TutorialDungeonGuideManager> inst;
  /// Nothing outside the first match.
  static void AddEvent(Type type);
  static void StartDungeon();
  static void EndDungeon();
  void Init(int64_t roomUID);

  void OnCreated() override { inst = this; }
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void AddEventInternal(Type type);
  Task Times();
  void Save() const;
  std::deque<Type> reserveQueue;
  std::vector<Type> processList, dispedList;  // accepted, and shown
  Ref<PagedMessageWindowControl3> window;
  Type dispType{};
  int64_t dungeonUid = 0;
};
