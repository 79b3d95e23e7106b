#pragma once

/// A number before and after a change, ready to be shown.
struct DiffParameter {
  enum class DiffType : int32_t { Decreased, Equal, Increase };
  std::string parameterName, beforeValue, afterValue;
  DiffType diffType = DiffType::Equal;

  DiffParameter(std::string parameterName, float beforeValue, float afterValue, int32_t digit);
  DiffParameter(std::string parameterName, std::string beforeValue, std::string afterValue, DiffType diffType)
      : parameterName(std::move(parameterName)),
        beforeValue(std::move(beforeValue)),
        afterValue(std::move(afterValue)),
        diffType(diffType) {}
  static DiffType GetDiffType(float before, float after) {
    return before < after ? DiffType::Increase : before > after ? DiffType::Decreased : DiffType::Equal;
  }
};
