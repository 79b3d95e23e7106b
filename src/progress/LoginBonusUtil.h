#pragma once

class ItemGetDialog;
struct ItemElement;
struct LoginBonusDetailElement;

enum class LoginBonusExtractionKind : int32_t { None, Item, MagicStone, GachaTicket, Gold };

/// One thing that a login bonus brings.
struct LoginBonusExtractionData {
  LoginBonusExtractionKind kind = LoginBonusExtractionKind::None;
  const ItemElement* itemElement = nullptr;
  int32_t count = 0;
};

class LoginBonusUtil {
 public:
  static constexpr int32_t continuousLoginBonusMaxCount = 7;

  /// 360 for a bonus without rewards.
  static int32_t GetFinalDay(int32_t bonus_id);
  /// The day of the running round, from 1.
  static int32_t GetTotalGainCount(int32_t bonus_id, int32_t total_gain);
  /// The same for rounds of a week; 0 before the first day.
  static int32_t GetGainCount(int32_t total_gain);
  static bool Is2ndCycle(int32_t bonus_id, int32_t total_gain) { return GetFinalDay(bonus_id) < total_gain; }

  /// Gems, then items, then gold. Nothing without a day.
  static std::vector<LoginBonusExtractionData> ExtractionLoginBonusData(const LoginBonusDetailElement* day);
  static ItemGetDialog* CreateLoginBonusDialog(const std::string& title, const std::string& message,
                                               const LoginBonusDetailElement* day);
};
