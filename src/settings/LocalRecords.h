#pragma once
#include "core/StringTable.h"
#include "settings/RecordStorageService.h"
#include "types/ShortcutKind.h"
#include "types/Version.h"

// Small facts that last from run to run. They are read from the store each time, and written ones last once someone
// has saved it.

/// One record: `chatLogSize()` reads it, `chatLogSize(206)` writes it.
template <class T>
class LocalRecord {
 public:
  using Block = RecordStorageService::RecordBlock;
  LocalRecord(Block (*block)(), const char* key, T initial = {}) : block(block), key(key), initial(initial) {}
  T operator()() const { return block().Get(key, initial); }
  void operator()(const T& value) const { block().Set(key, value); }

 protected:
  Block (*block)();
  const char* key;
  T initial;
};
/// The same, and saves with each change.
template <class T>
class SavedRecord : public LocalRecord<T> {
 public:
  using LocalRecord<T>::LocalRecord;
  using LocalRecord<T>::operator();
  void operator()(const T& value) const {
    LocalRecord<T>::operator()(value);
    this->block().Save();
  }
};

/// Switches for developers.
class DebugConfig {
  static RecordStorageService::RecordBlock Block();

 public:
  static inline const LocalRecord<int32_t> selectGameServerIndex{Block, "SelectGameServerIndex"};
  static inline const LocalRecord<bool> verifyMasterData{Block, "IsVerifyMasterData"};
  static inline const LocalRecord<bool> verifyResourceData{Block, "IsVerifyResourceData"};
  static inline const LocalRecord<bool> packageCleanerTool{Block, "IsPackageCleanerTool"};
  static inline const LocalRecord<bool> chatLogReDirect{Block, "ChatLogReDirect"};
  static inline const LocalRecord<bool> forceUseDebugConsole{Block, "forceUseDebugConsole", true};
  static inline const LocalRecord<bool> forceUseDebugChatCommand{Block, "forceUseDebugChatCommand", true};
  static inline const LocalRecord<bool> debugConsoleAutoOpen{Block, "DebugConsole_AutoOpen", true};
  static inline const LocalRecord<bool> debugConsoleObserveReqAllPackets{Block, "DebugConsole_ObserveReqAllPackets"};
  static inline const LocalRecord<std::string> debugConsoleObserveReqPackets{Block, "DebugConsole_ObserveReqPackets"};
  static inline const LocalRecord<bool> debugConsoleObserveResAllPackets{Block, "DebugConsole_ObserveResAllPackets"};
  static inline const LocalRecord<std::string> debugConsoleObserveResPackets{Block, "DebugConsole_ObserveResPackets"};
  static inline const LocalRecord<bool> ignoreLocalAssetLoads{Block, "DebugConsole_IgnoreLocalAssetLoadsKey", true};
  static constexpr bool ignoreVersionCheck = false;

  static bool GetDebugConsoleDispTypes(int32_t index, bool defaultValue);
  static void SetDebugConsoleDispTypes(int32_t index, bool value);
  static bool GetDebugConsoleDispStackTraces(int32_t index, bool defaultValue);
  static void SetDebugConsoleDispStackTraces(int32_t index, bool value);
};

/// What the start-up knows of this installation.
class ApplicationConfig {
  static RecordStorageService::RecordBlock Block();

 public:
  enum class FirstLaunchState : int32_t {
    Finish = -1,
    Default,
    FinishLoading,
    TitleDisp,
    BeginCharMake,
    ClickLogin,
    BeginLogin
  };
  static std::string isFirstLaunchKey();
  static FirstLaunchState firstLaunchState();
  static void firstLaunchState(FirstLaunchState value);
  static bool isFirstLaunch() { return firstLaunchState() != FirstLaunchState::Finish; }
  /// Also true as soon as a first launch has begun.
  static bool isInherited();
  static void isInherited(bool value);

  static inline const LocalRecord<bool> isFirstDataDl{Block, "isFirstDataDl"};
  static inline const LocalRecord<float> chatLogSize{Block, "chatLogSizeKey", 206};
  static inline const LocalRecord<bool> isAccountHoldingShow{Block, "IsAccountHoldingShow"};
  static inline const SavedRecord<int32_t> consentTermsVersion{Block, "ConsentTermsVersion"};
  static Version lastCacheAbortVersion();
  static void lastCacheAbortVersion(const Version& value);
  /// The window's size before it filled the screen.
  static Vector2 lastScreenResolution();
  static void lastScreenResolution(Vector2 value);
};

class GameLaunchSetting {
 public:
  static LanguageType selectLanguage() { return StringTable::languageType(); }
};

/// Of the local player's character. Without one, everything reads as its default and nothing is kept.
class CharacterConfig {
 public:
  static RecordStorageService::RecordBlock Block();
  static inline const LocalRecord<int32_t> lastStayFieldNo{Block, "LastStayFieldNo"};
  static inline const LocalRecord<Vector3> lastStayPosition{Block, "LastStayPosition"};
  static inline const LocalRecord<float> lastStayAngle{Block, "LastStayAngle"};
  static inline const LocalRecord<bool> partyMatch{Block, "partyMatch", true};
  static inline const LocalRecord<int32_t> lastSelectNormalDungeonId{Block, "LastSelectExplorationDungeonId"};
  static inline const LocalRecord<int32_t> mostDifficultDungeonInspection{Block, "MostDifficultDungeonInspection"};
  static inline const LocalRecord<std::string> lastInfomationDisp_DateTimeBin{Block, "LastInfomationDisp_DateTimeBin"};
  static inline const LocalRecord<std::string> lastInfomationDisp_DatRev{Block, "LastInfomationDisp_DatRev"};
};

/// The shortcut slots of each character. Where no character is named, it is the local one.
class ShortcutConfig {
 public:
  enum class GroupType : int32_t { Normal, Emotion, Other };
  struct ShortcutInfo {
    ShortcutKind kind{};
    std::string param;
    float coolStartTime = 0, coolEndTime = 0;
    bool operator==(const ShortcutInfo&) const = default;
  };
  static std::string GetGroupKey(GroupType groupType);
  static std::string CreateShortcutBlockBaseKey(int32_t playerNo, GroupType groupType, int32_t pageIndex,
                                                int32_t slotIndex);

  /// Nothing for an empty slot.
  static std::optional<ShortcutInfo> LoadShortcutInfo(const std::string& blockKey);
  static std::optional<ShortcutInfo> LoadShortcutInfo(GroupType groupType, int32_t pageIndex, int32_t slotIndex);
  static std::optional<ShortcutInfo> LoadShortcutInfo(GroupType groupType, int32_t pageIndex, int32_t slotIndex,
                                                      int32_t playerNo);
  static void SaveShortcutInfo(GroupType groupType, int32_t pageIndex, int32_t slotIndex, const ShortcutInfo& info);
  static void SaveShortcutInfo(GroupType groupType, int32_t pageIndex, int32_t slotIndex, int32_t playerNo,
                               const ShortcutInfo& info);
};

/// Links a set of equipment to a set of shortcuts.
class LinkedSetConfig {
 public:
  struct Key {
    int32_t playerNo, index;
  };
  struct Contents {
    std::string name;
    int32_t equipSetIndex = 0, skillShortcutSetIndex = 0;
  };
  static Contents Load(Key key);
  static void Save(Key key, const Contents& contents);

 private:
  static RecordStorageService::RecordBlock GetRecordBlock(Key key);
};

/// Decides when hints pop up: after battles since which a count differs from its checked copy.
class PopUpConditionConfig {
  static RecordStorageService::RecordBlock Block();

  struct Count : LocalRecord<int32_t> {
    using LocalRecord::LocalRecord;
    using LocalRecord::operator();
    void operator()(const int32_t& value) const { LocalRecord::operator()(std::max(value, 0)); }
  };
  /// Lasts for this run and begins with what was stored.
  class Checked {
   public:
    explicit Checked(const Count& count) : count(count) {}
    int32_t operator()() { return value < 0 ? value = count() : value; }
    void operator()(int32_t newValue) { value = newValue; }

   private:
    const Count& count;
    int32_t value = -1;
  };

 public:
  static inline const Count loseCount{Block, "LoseCount"}, winCount{Block, "WinCount"},
      equipBreakCount{Block, "EquipBreakCount"};
  static inline Checked checkedLoseCount{loseCount}, checkedWinCount{winCount}, checkedEquipBreakCount{equipBreakCount};
  /// The last battle whose result the player has seen with this character.
  static inline const LocalRecord<int64_t> ResultDispedDungeonNo{CharacterConfig::Block, "ResultDispedDungeonNo"};
};
