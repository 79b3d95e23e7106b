#include "shop/RestockDatas.h"

#include "app/GameConstants.h"
#include "data/DataText.h"
#include "engine/KeyValueStore.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"

namespace {

constexpr const char* entry = "PaidShopRestockDatas";

/// It begins with its gift.
std::chrono::year_month_day Today() {
  auto begun = SceneManager::serverTimeManager->SeverTime() - std::chrono::hours(GameConstants::LoginBonusResetHour());
  return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(begun));
}
std::string Day() { return std::to_string(unsigned(Today().day())); }
std::string Month() { return std::to_string(unsigned(Today().month())); }

}  // namespace

void RestockDatas::Load() {
  data.clear();
  for (auto& line : SplitText(KeyValueStore::Local().GetText(entry), '\n')) {
    auto parts = SplitText(line, ',');
    auto id = parts.size() > 1 ? ParseNumber<int32_t>(parts[0]) : std::nullopt;
    if (id.value_or(0) > 0) data[*id] = parts[1];
  }
}

void RestockDatas::Save() const {
  std::string text;
  for (auto& [id, key] : data) text += fmt::format("{},{}\n", id, key);
  KeyValueStore::Local().SetText(entry, text);
}

/// Changes when there is something new; empty for what is always the same.
std::string RestockDatas::KeyOf(const PaidShop::ProductData& product, const StoreProduct* store) {
  if (product.sku_id.empty()) {
    if (product.reset_type == PaidShopUtil::ResetType_Daily) return Day();
    if (product.reset_type == PaidShopUtil::ResetType_Monthly) return Month();
    return product.sale_end_dt ? product.sale_end_str : "";
  }
  if (!store) return "";
  if (store->purchase_limit_today) return Day();
  if (store->purchase_limit_weekly && !store->week_range_begin.empty()) return store->week_range_begin;
  return store->purchase_limit_monthly ? Month() : "";
}

void RestockDatas::Mark(const PaidShop::ProductData& product, const StoreProduct* store) {
  std::string key = KeyOf(product, store);
  if (!key.empty()) data[product.product_id] = key;
}

bool RestockDatas::IsRestock(const PaidShop::ProductData& product, const StoreProduct* store) const {
  std::string key = KeyOf(product, store);
  auto seen = data.find(product.product_id);
  return !key.empty() && (seen == data.end() || seen->second != key);
}

void RestockDatas::RemoveDiscontinueProduct(const PaidShopUtil::Products& products) {
  std::erase_if(data, [&](auto& entry) {
    return std::ranges::none_of(products, [&](auto& product) { return product.product_id == entry.first; });
  });
}
