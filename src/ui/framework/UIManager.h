#pragma once

class IMainUI;
class LobbyController;
class MatchingMessage;
class OverheadPanelRoot;
class PauseFilter;
class TapEffect;
struct FieldElement;

/// Holds the main UI, decides when it is seen, and knows what has to go when the player leaves a place.
class UIManager : public Component {
 public:
  static inline Ref<UIManager> inst;

  // --- the main UI: on the home screen `HomeUI`, elsewhere `MainUI`
  Ref<IMainUI> mainUI;
  /// In place of the one before. Without a field it is the home screen's.
  void CreateMainUI(const FieldElement* field);
  void SetMainUIMenuSelectMode(bool enable);
  /// Whether menus take the pad's and the keys' input.
  static bool MainUIFocused();
  /// Whether that input moves the player. Else it moves the hand among the buttons.
  static bool MainUIPlays();

  // It is seen while all of these are on.
  static bool MainUIVisible() { return _mainUIVisible; }
  static void MainUIVisible(bool value) { _mainUIVisible = value, SetMainUIVisible(); }
  /// Off, only notes on copyright are left.
  static bool visibleForScreenshot() { return _visibleForScreenshot; }
  static void visibleForScreenshot(bool value);
  static bool visibleForPause() { return _visibleForPause; }
  static void visibleForPause(bool value);
  static void SetMainUIVisible();
  Event<bool> onMainUIVisiblityChanged;
  /// Whether a menu covers the whole screen; in a room, others see it.
  static bool fullScreenUINotification() { return _fullScreenUINotification; }
  static void fullScreenUINotification(bool value);

  // Its parts.
  static bool menuActive();
  static void menuActive(bool value);
  static bool chatActive();
  static void chatActive(bool value);
  static bool statusActive();
  static void statusActive(bool value);
  static bool skillActive();
  static void skillActive(bool value);
  static bool stickActive();
  static void stickActive(bool value);
  static bool touchScreenActive();
  static void touchScreenActive(bool value);
  static bool dungeonPanelActive();
  static void dungeonPanelActive(bool value);

  /// The shortcuts are being arranged.
  static inline bool isShortcutRegist = false;

  // --- what else lies on the screen
  Ref<OverheadPanelRoot> overheadRoot;
  void CreateOverheadUI();
  Ref<MatchingMessage> matchingMessage;
  /// `state` is a `MatchingManager::MatchingState`.
  void SetMatchingState(int32_t state);
  /// The lobby, while it is the open menu window.
  static LobbyController* lobbyController();
  static bool isMatchingLobby() { return lobbyController(); }

  // --- the button that leaves a room
  /// Without an action of its own it leaves the room.
  static void CreateExitButton(Function<void()> action = {});
  static void DestroyExitButton();
  bool canExist() const { return static_cast<bool>(existAction); }
  void OnClickExistButton() { existAction(); }
  Event<bool> onCanExistChanged;

  // --- what is destroyed when the player leaves
  /// Also when the connection is lost, if `deleteConnectionLost`.
  static void AddDeleteUIObject(SceneObject* object, bool deleteConnectionLost);
  static void RemoveDeleteUIObject(SceneObject* object);
  static void AllDeleteUIObject(bool lostConnection);
  /// With all that lies on the layers of the scene.
  void AllUIDelete();

  // --- where the camera and the characters stand behind menus; angles in degrees
  static Vector3 cameraPosition();
  static Vector3 cameraRotation();
  static Vector3 playerPosition();
  static Vector3 playerRotation();
  /// The first stands in the middle, the others by turns at its sides.
  static Vector3 GetLobbyPartyMemberPosition(int32_t index);
  static Vector3 GetPrepareTeamMemberPosition(int32_t index);
  static Vector3 GetArenaResultTeamMemberPosition(int32_t index);

  void OnCreated() override;
  void OnUpdate() override;

 private:
  static inline bool _mainUIVisible = false, _visibleForScreenshot = true, _visibleForPause = true,
                     _fullScreenUINotification = false;
  struct DeleteReserveInfo {
    Ref<SceneObject> go;
    bool deleteConnectionLost;
  };
  static inline std::vector<DeleteReserveInfo> DeleteUIList;
  void SetExistAction(Function<void()> action);
  void UpdateMenuSelect();
  void UpdateTapEffect();
  Ref<TapEffect> tapEffect;
  Ref<PauseFilter> pauseFilter;
  Function<void()> existAction;
};
