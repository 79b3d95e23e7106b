#include "platform/WebAPIResults.h"

#include "data/DataAbstract.h"
#include "data/DataText.h"
#include "engine/Http.h"

void WebAPIResultAbstract::Parse(const HttpRequest* request) {
  resultCode = request ? ShopApiResultCode(request->status()) : ShopApiResultCode::Unknown;
  if (!request || !request->succeeded()) return SetDefaults();
  if (!ok() || ParseText(request->text())) return;
  try {
    if (auto json = Json::Parse(request->text())) ParseJson(*json);
  } catch (const JsonError& error) {
    LogWarning("{}: {}", request->url, error.what());
  }
}

namespace webapi {
namespace {

/// A code that is sent as a text; `otherwise` for anything else.
template <class Code>
Code ReadCode(const Json& json, Code otherwise) {
  auto number = ParseNumber<int32_t>(json.As<std::string>(""));
  return number ? Code(*number) : otherwise;
}

void ReadLimit(const Json& json, std::string_view key, std::optional<int32_t>& limit) {
  if (json.Has(key)) json.Read(key, limit.emplace());
}

}  // namespace

void ReviewInformationResult::ParseJson(const Json& json) {
  json.Read("is_under_review", is_under_review);
  json.Read("review_version", review_version);
}

void GameMaintenanceResult::ParseJson(const Json& json) {
  json.Read("is_game_maintenance", is_game_maintenance);
  json.Read("content", content);
}

void UpadteInfomationResult::ParseJson(const Json& json) {
  json.Read("is_force_update", is_force_update);
  std::string version;
  json.Read("update_version", version);
  update_version = Version::Parse(version);
}

void OpenBrowserResult::ParseJson(const Json& json) {
  json.Read("is_open_browser", is_open_browser);
  json.Read("open_browser_parameter", open_browser_parameter);
  json.Read("is_ban", ban);
}

void TermsDisplayResult::ParseJson(const Json& json) {
  json.Read("is_terms_display", is_terms_display);
  json.Read("version_number", version_number);
}

void BrowserLoginParameterResult::ParseJson(const Json& json) {
  json.Read("parameter", browser_login_parameter);
  std::string date;
  json.Read("expires_at", date);
  expires_at = DataAbstract<>::ParseDateTime(date, {});
}

void GetCoinDetailResult::ParseJson(const Json& json) {
  coin = json["coin"].As<int32_t>();
  json.Read("free_coin", free_coin);
  json.Read("paid_coin", paid_coin);
}

PurchaseProductResult::ProductInfo PurchaseProductResult::ReadProduct(const Json& json, std::string_view idKey) {
  ProductInfo info;
  json.ReadIfPresent(idKey, info.id);
  json.ReadIfPresent("is_subscription", info.is_subscription);
  json.ReadIfPresent("is_purchasable", info.is_purchasable);
  ReadLimit(json, "purchase_limit", info.purchase_limit);
  ReadLimit(json, "purchase_limit_today", info.purchase_limit_today);
  ReadLimit(json, "purchase_limit_monthly", info.purchase_limit_monthly);
  ReadLimit(json, "purchase_limit_weekly", info.purchase_limit_weekly);
  auto& week = json["week_range"].items();
  if (week.size() > 0) info.week_range_begin = week[0].As<std::string>("");
  if (week.size() > 1) info.week_range_end = week[1].As<std::string>("");
  json["obtains"].ReadIfPresent("paid_coin", info.paid_coin);
  json["obtains"].ReadIfPresent("free_coin", info.free_coin);
  return info;
}

void PurchaseProductResult::ParseJson(const Json& json) {
  for (auto& product : json["product"].items()) productInfos.push_back(ReadProduct(product, "id"));
}

void PurchaseProductSbpsResult::ParseJson(const Json& json) {
  for (auto& product : json.items()) {
    ProductInfo& info = productInfos.emplace_back(ReadProduct(product, "product_id"));
    product.ReadIfPresent("name", info.name);
    product.ReadIfPresent("description", info.description);
    product.ReadIfPresent("currency_code", info.currency_code);
    product.ReadIfPresent("access_url", info.access_url);
    info.price = ParseNumber<double>(product["price"].As<std::string>("")).value_or(0);
  }
}

void PurchaseCheckResult::ParseJson(const Json& json) {
  payment_check_code = ReadCode(json["payment_check_code"], payment_check_code);
}

void PurchaseRegisterResult::ParseJson(const Json& json) {
  for (auto& entry : (json.isList() ? json : json["receipt_result"]).items()) {
    RegisterInfo info;
    entry.Read("transaction_id", info.transaction_id);
    info.payment_code = ReadCode(entry["payment_code"], PaymentCode::OK);
    registerInfos.push_back(std::move(info));
  }
}

void UserCourseResult::ParseJson(const Json& json) {
  for (auto& entry : json.items()) {
    UserCourseInfo info;
    entry.Read("subscription_type", info.subscription_type);
    entry.Read("is_trial", info.is_trial);
    entry.Read("limit_dt", info.limit_dt);
    userCourseInfos.push_back(std::move(info));
  }
}

void GetAgeVerificationCodeResult::ParseJson(const Json& json) {
  ageVerificationCode = ReadCode(json["age_verification_code"], AgeVerificationCode::IgnoreLocation);
  json.ReadIfPresent("birth_date", registedBirthDate);
}

void RegisterAgeverificationCodeResult::ParseJson(const Json& json) {
  ageRegistResult = ReadCode(json["result_code"], AgeRegistResult::IgnoreLocation);
}

}  // namespace webapi
