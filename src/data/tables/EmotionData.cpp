/*
 * Reads the tables of emotions, their start effects, standby emotions, standby poses and default
 * shortcuts, and makes the weighted draws among them. An emotion names a group of effects by
 * number, and GetRandomStartEffect passes that group to EmotionEffectData. The random numbers come
 * from the caller, so the same number and table give the same result.
 */
#include "data/tables/EmotionData.h"

#include "app/GameConstants.h"
#include "data/tables/GlobalResources.h"

void EmotionElement::Columns(TableRow& row) {
  row.skip(1);
  row.uint8(weapon_category, "weapon_category");
  row.translated(emotion_name, "emotion_name", 1);
  row.text(motion_type1, "motion_type1");
  row.text(motion_type2, "motion_type2");
  row.text(motion_type3, "motion_type3");
  row.float32(motion1_playTime, "motion1_playTime");
  row.translatedLong(emotion_Description, "emotion_Description", 2);
  row.text(iconPath, "iconPath");
  row.boolean(weapon_Disp, "weapon_Disp");
  row.boolean(loopFlag, "loopFlag");
  row.skip(4);
  row.float32(motion3_playTime, "motion3_playTime");
  row.text(action_tag_name, "action_tag_name");
  row.skip(1);
  row.int32(clear_quest, "clear_quest");
  row.int32(effect, "effect");
  row.int32(itemNumber, "itemNumber");
  row.int32(emotion_no, "emotion_no");
  // The number comes late in the row, so what depends on it, textId and isCrossFade, has to wait
  // until here.
  row.textId(emotion_no);
  isCrossFade = emotion_no != GameConstants::DungeonCountDownEmoitonPre &&
                emotion_no != GameConstants::DungeonCountDownEmoitonAfter;
  row.int32(lv, "lv");
  row.boolean(hide, "hide");
  row.boolean(arenaLoseSelectable, "arenaLoseSelectable");
  row.boolean(arenaWinSelectable, "arenaWinSelectable");
}

const EmotionEffectElement* EmotionElement::GetRandomStartEffect(int32_t random_value) const {
  return gr().emotionEffectData.GetRandomEffect(effect, random_value);
}

EmotionData::EmotionData() : DataParseAllDicAbstract("Emotion") {}

const EmotionElement* EmotionData::FindByItemNo(int32_t itemNumber) {
  // Emotions that no item unlocks hold 0 here, so callers should pass a real item number.
  return Find([=](const EmotionElement& emotion) { return emotion.itemNumber == itemNumber; });
}

EmotionData::List EmotionData::FindByLearnLv(int32_t playerLv) {
  return FindAll([=](const EmotionElement& emotion) { return emotion.lv == playerLv; });
}

void EmotionEffectElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.text(effect_id, "effect_id");
  row.float32(play_time, "play_time");
  row.float32(probability, "probability");
}

EmotionEffectData::EmotionEffectData() : DataParseAllListAbstract("EmotionEffects") {}

const EmotionEffectElement* EmotionEffectData::GetRandomEffect(int32_t id, int32_t random_value) {
  // Percentages become parts of a million, and for a random_value of 0 or more the roll lies
  // between 1 and 1000000. With effects of 30 and 50 percent, 299999 rolls 300000 and takes the
  // first, 300000 rolls 300001 and takes the second, and 800000 rolls 800001, which leaves 1 after
  // both and gives null.
  int32_t roll = random_value % 1000000 + 1;
  return First(Find(id), [&](auto& effect) {
    roll -= static_cast<int32_t>(effect.probability * 10000);
    return roll <= 0;
  });
}

void StandbyEmotionElement::Columns(TableRow& row) {
  row.uint8(sexNo, "sexNo");
  row.int32(emotionNo, "emotionNo");
  row.int32(probability, "probability");
  // Rows of revision 0 have no pose and keep poseId 0.
  if (row.revision() >= 1) row.int32(poseId, "poseId");
}

StandbyEmotionData::StandbyEmotionData() : DataParseAllListAbstract("StandbyEmotion") {}

StandbyEmotionData::List StandbyEmotionData::FindAll(uint8_t sexNo, int32_t poseId) {
  List emotions = Find(sexNo);
  // Erases from a local copy of the list, so the table keeps its entries.
  std::erase_if(emotions, [=](auto* emotion) { return emotion->poseId != poseId; });
  return emotions;
}

const StandbyEmotionElement* StandbyEmotionData::GetElement(uint8_t sexNo, int32_t poseId, int32_t seedVal) {
  if (sexNo > 1) return nullptr;
  List emotions = FindAll(sexNo, poseId);
  int32_t total = 0;
  for (auto* emotion : emotions) total += emotion->probability;
  // Converting to float before taking the absolute value avoids the overflow that abs has for the
  // smallest int32_t.
  float share = std::abs(static_cast<float>(seedVal)) / 2147483648.f;
  int32_t drawn = static_cast<int32_t>(share * static_cast<float>(total));
  // Weights 10, 30 and 60 with a share of 0.5 draw 50, which falls to 40, 10 and then -50: the
  // third is taken. The draw counts from 0, hence `< 0`, and an entry of weight 0 is passed over.
  return First(emotions, [&](auto& emotion) { return (drawn -= emotion.probability) < 0; });
}

void StandbyPoseElement::Columns(TableRow& row) {
  row.int32(standbyPoseId, "standbyPoseId");
  row.int32(itemNo, "itemNo");
  row.translated(title, "title", 1);
  row.text(motionName, "motionName");
  row.int32(lv, "lv");
}

StandbyPoseData::StandbyPoseData() : DataParseRecordDicAbstract("StandbyPose") {}

StandbyPoseData::List StandbyPoseData::FindByLearnLv(int32_t playerLv) {
  return FindAll([=](const StandbyPoseElement& pose) { return pose.lv == playerLv; });
}

const StandbyPoseElement* StandbyPoseData::FindByItemNo(int32_t itemNo) {
  return Find([=](const StandbyPoseElement& pose) { return pose.itemNo == itemNo; });
}

void DefaultShortcutElement::Columns(TableRow& row) {
  int32_t position = 0;
  row.uint8(position, "position");
  // The stored position is not kept; just the page and slot derived from it are.
  auto [page, slot] = DefaultShortcutData::ExtractionPageSlotIndex(position);
  pageIndex = page;
  slotIndex = slot;
  row.uint8(kind, "kind");
  row.int32(id, "id");
  row.int32(emoId, "emoId");
}

DefaultShortcutData::DefaultShortcutData() : DataAbstract("DefaultShortcut") {}

PageSlotIndex DefaultShortcutData::ExtractionPageSlotIndex(int32_t index) {
  // Slots that came later stand behind the first ones.
  constexpr int32_t slots = GameConstants::oldSlotMax, pages = GameConstants::oldPageMax;
  constexpr int32_t places = GameConstants::old_ShortcutMaxCount;
  // The first places fill page after page; later ones add a slot to each page in turn. If there
  // were 5 slots, 3 pages and 15 places, 7 would give page 1 slot 2, 16 page 1 slot 5, and 18 page
  // 0 slot 6.
  if (index < places) return {index / slots, index % slots};
  return {(index - places) % pages, slots + (index - places) / pages};
}
