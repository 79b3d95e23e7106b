#pragma once
#include "data/DataAbstract.h"
#include "types/PageSlotIndex.h"

struct EmotionEffectElement;

struct EmotionElement {
  enum class ReleaseType : int32_t { Free, ItemUse };
  int32_t emotion_no = 0;
  std::string emotion_name, emotion_Description;
  std::string iconPath;
  uint8_t weapon_category = 0;
  std::string motion_type1, motion_type2, motion_type3;  ///< of system motions, one after the other
  float motion1_playTime = 0, motion3_playTime = 0;
  bool loopFlag = false;
  bool weapon_Disp = false;
  bool isCrossFade = true;
  std::string action_tag_name;
  int32_t clear_quest = 0;
  int32_t effect = 0;      ///< a group of start effects
  int32_t itemNumber = 0;  ///< the item that unlocks it
  int32_t lv = 0;          ///< the level at which players learn it
  bool hide = false;
  bool arenaWinSelectable = false, arenaLoseSelectable = false;
  int32_t KeyGet() const { return emotion_no; }
  void Columns(TableRow& row);

  ReleaseType releaseType() const { return itemNumber > 0 ? ReleaseType::ItemUse : ReleaseType::Free; }
  const EmotionEffectElement* GetRandomStartEffect(int32_t random_value) const;
};

class EmotionData : public DataParseAllDicAbstract<int32_t, EmotionElement> {
 public:
  EmotionData();
  const EmotionElement* FindByItemNo(int32_t itemNumber);
  List FindByLearnLv(int32_t playerLv);
  bool IsDebugEmotionMode = false;  ///< menus show every emotion as unlocked
};

/// One of the effects with which an emotion may start.
struct EmotionEffectElement {
  int32_t id = 0;
  std::string effect_id;
  float play_time = 0;
  float probability = 0;  ///< percent
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class EmotionEffectData : public DataParseAllListAbstract<int32_t, EmotionEffectElement> {
 public:
  EmotionEffectData();
  /// Null when the draw fell on none.
  const EmotionEffectElement* GetRandomEffect(int32_t id, int32_t random_value);
};

/// What characters do now and then while they stand.
struct StandbyEmotionElement {
  uint8_t sexNo = 0;
  int32_t emotionNo = 0;
  int32_t probability = 0;  ///< its weight among those of the pose
  int32_t poseId = 0;
  uint8_t KeyGet() const { return sexNo; }
  void Columns(TableRow& row);
};

class StandbyEmotionData : public DataParseAllListAbstract<uint8_t, StandbyEmotionElement> {
 public:
  StandbyEmotionData();
  List FindAll(uint8_t sexNo, int32_t poseId);
  /// Draws one; `seedVal` may be any number.
  const StandbyEmotionElement* GetElement(uint8_t sexNo, int32_t poseId, int32_t seedVal);
};

struct StandbyPoseElement {
  int32_t standbyPoseId = 0;
  int32_t itemNo = 0;
  std::string title;
  std::string motionName;
  int32_t lv = 0;
  void Columns(TableRow& row);
};

class StandbyPoseData : public DataParseRecordDicAbstract<int32_t, StandbyPoseElement> {
 public:
  StandbyPoseData();
  List FindByLearnLv(int32_t playerLv);
  const StandbyPoseElement* FindByItemNo(int32_t itemNo);
};

/// A place among the shortcuts and what stands there.
struct ShortcutElement {
  int32_t pageIndex = 0, slotIndex = 0;
  uint8_t kind = 0;  ///< a `ShortcutKind`
  int32_t id = 0;
  int64_t uid = 0;
};

struct EmotionShortcutElement {
  int32_t pageIndex = 0, slotIndex = 0;
  int32_t emoId = 0;
};

/// Serves both kinds of shortcuts.
struct DefaultShortcutElement : ShortcutElement {
  int32_t emoId = 0;
  void Columns(TableRow& row);
  operator EmotionShortcutElement() const { return {pageIndex, slotIndex, emoId}; }
};

/// The shortcuts of a character that has stored none.
class DefaultShortcutData : public DataAbstract<DefaultShortcutElement> {
 public:
  DefaultShortcutData();
  static PageSlotIndex ExtractionPageSlotIndex(int32_t index);
};
