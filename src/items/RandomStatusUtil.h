#pragma once
#include "net/messages/Inventory.h"

/// Names and values of the extra statuses of items.
class RandomStatusUtil {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using AdditionalStatus = InventoryListResponsePacket::AdditionalStatus_New;

  static std::string GetStatusText(RandomStatusType statusType) { return Wording("Name_", statusType); }
  static std::string GetStatusShortText(RandomStatusType statusType) { return GetStatusText(statusType); }
  static std::string GetStatusDetailText(RandomStatusType statusType) { return Wording("Detail_", statusType); }
  static bool IsRateDisp(RandomStatusType statusType);
  /// With its sign.
  static std::string GetValueStr(float effectValue, bool isRate);
  static std::string GetValueStr(RandomStatusType statusType, float effectValue) {
    return GetValueStr(effectValue, IsRateDisp(statusType));
  }
  /// The name with the value.
  static std::string GetStatusText(RandomStatusType statusType, float effectValue) {
    return GetStatusText(statusType) + " " + GetValueStr(statusType, effectValue);
  }
  static std::string GetStatusShortText(const AdditionalStatus& status) {
    return GetStatusText(status.status_type, status.status_value);
  }

  /// What it is worth to a fighter, or to a mage.
  static int32_t CalcRandomStatusTypeScore(const AdditionalStatus& status, bool isPhysical);
  static int32_t CalcRandomStatusTypeScore(const std::vector<AdditionalStatus>& statuses, bool isPhysical);
  /// All that these items have, but for locked ones.
  static std::vector<RandomStatusType> GetHaveStatuses(const std::vector<Bag>& bags);

 private:
  static std::string Wording(std::string_view prefix, RandomStatusType statusType);
};
