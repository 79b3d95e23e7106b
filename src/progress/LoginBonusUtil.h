#pragma once

struct ItemElement;

enum class LoginBonusExtractionKind : int32_t { None, Item, MagicStone, GachaTicket, Gold };

/// One thing that a login brings.
struct LoginBonusExtractionData {
  LoginBonusExtractionKind kind{};
  const ItemElement* itemElement = nullptr;  ///< of an item
  int32_t count = 0;
};

class LoginBonusUtil {
 public:
  using LoginBonusExtractionKind = ::LoginBonusExtractionKind;
  using LoginBonusExtractionData = ::LoginBonusExtractionData;
  static constexpr int32_t continuousLoginBonusMaxCount = 7;
};
