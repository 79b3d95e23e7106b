#pragma once
#include "core/StringTable.h"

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

/// Ends when the game is not, or no longer, in maintenance.
Task CheckMentenansLoop();

}  // namespace CommonUtil
