#pragma once
#include "core/StringTable.h"

namespace engine {
class Animation;
class AudioSource;
}  // namespace engine

/// What many screens show alike.
namespace CommonUtil {

/// "1,234,567", or "1M" in the short form where the game uses it. Colours tell large amounts apart.
std::string GetColoredAmountText(int64_t number, bool isColored = false, bool isShortFormat = false);
/// An amount that is needed, in red when less of it is there.
std::string ToStringWithColor(int64_t num, int64_t current);
int64_t GetMaxMoney();
std::string GetRankingText(int32_t ranking);

/// The time left in its largest unit; empty in the last minute.
std::string GetLimitString(std::optional<DateTime> limitDate);
/// Days, hours, minutes and seconds.
std::string GetLimitStringFull(std::optional<DateTime> limitDate);

/// The text in one line: languages that need it get a space where a line ended.
std::string ToFlatText(std::string text, bool nonBreak = false);

// --- may the client run?

/// The operators can stop every client at once: then this one ends after a message.
Task CheckEmergencyStop(Function<Task()> preStopAction = {});
/// True while the game is in maintenance, once the player has read about it.
TaskOf<bool> CheckMentenans();
/// Ends when the game is not, or no longer, in maintenance.
Task CheckMentenansLoop();
/// A client that is too old ends, and shows where a new one is.
Task CheckForceVersionUp();
/// Until the client is started for the second time.
bool isFirstLogin();
void isFirstLogin(bool value);
/// Both checks, then whether the server has new master data. With `notUpdateOnChanged` it only tells so; else it loads
/// them, and the answer is always no.
TaskOf<bool> CheckKestroSettingTask(bool notUpdateOnChanged);

// --- the end of the client

/// Forgets all that was downloaded.
void CleanCache();
Task AppQuitAfterCacheDelete();
TaskHandle<void> ApplicationQuitByDataUpdate();
/// Says that the client will end, and ends it.
Task ApplicationCloseDialog();

// --- small things

/// No more than so many characters, as players count them.
std::string StringLengthCheck(const std::string& in_text, int32_t textMax);
// Large numbers in the device's own store.
void SetLong(const std::string& key, int64_t value);
int64_t GetLong(const std::string& key);
void DeleteLongKey(const std::string& key);
/// Where characters arrive who come from near there.
Vector3 GetNearFieldEntrancePosition(int32_t fldId, Vector3 pos);
/// What plays goes to this moment, or to its end. All three take null.
void SeekToAnimation(Animation* animation, std::optional<float> time = {});
void SeekToAnimations(const std::vector<Ref<Animation>>& animations, std::optional<float> time = {});
void SeekToAudioSource(AudioSource* source, std::optional<float> time = {});
/// The named moment of an effect, or its first one.
float GetEventTime(SceneObject* effect, float defaultTime, std::string_view key = {});
/// The main camera draws first, the others of the scene over it.
void ConvertPipelineCamera();

}  // namespace CommonUtil
