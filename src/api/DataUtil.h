#pragma once
#include "core/StringTable.h"

struct ItemElement;

/// Data as texts.
class DataUtil {
 public:
  /// A line for each item that exists.
  static std::string ItemElementToString(const Function<std::string(const ItemElement&)>& action,
                                         const std::vector<int32_t>& itemNos);
  static std::string ItemElementToNameString(const std::vector<int32_t>& itemNos);
  static std::string RankText(int32_t rank);
  /// "ch3" and whether the player joins parties by themselves, or that they are away.
  static std::string CreateUserLoginText(bool logined, int32_t channel, uint8_t useAutoType);
  /// One character below the other.
  static std::string TextVerticalConvert(std::string_view text);
};

struct FilterUtil {
  /// The choice of a list by gender.
  struct Gender {
    enum class FilterType : int32_t { All, Male, Female };
    static constexpr std::array allFilterTypes{FilterType::All, FilterType::Male, FilterType::Female};
    static const std::string& FilterTitle(FilterType type);
    static FilterType SortTitle(std::string_view name);
  };
};

namespace Kestro::CommonUtil {

/// Minutes and seconds. Hours count as minutes or are left out; days always are.
std::string TimeMinutesToText(float in_time, bool includeHour);
int32_t MaxStringLength(const std::vector<std::string>& texts);
/// The digits of the longest number, perhaps with its separators.
int32_t MaxNumberDigitCount(const std::vector<int64_t>& numbers, bool withConnma = false);

}  // namespace Kestro::CommonUtil
