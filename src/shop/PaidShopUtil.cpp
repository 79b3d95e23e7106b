#include "shop/PaidShopUtil.h"

#include "api/CommonUtil.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "data/DataAbstract.h"
#include "data/DataText.h"
#include "platform/ShopWebApiService.h"

namespace {

/// Reads members that may all be missing. Numbers lose what stands behind the point.
struct Reader {
  const Json& json;
  void operator()(const char* key, bool& field) const { field = json[key].As(field); }
  void operator()(const char* key, int32_t& field) const {
    field = static_cast<int32_t>(std::clamp(json[key].As<double>(field), -2147483648.0, 2147483647.0));
  }
  void operator()(const char* key, std::string& field) const { field = json[key].As<std::string>(""); }
  /// A text for the player.
  void Text(const char* key, std::string& field) const {
    field = CommonApiBase::GetWebAPIResponseText(json[key].As<std::string>(""));
  }
  void Icon(std::string& field) const {
    if (auto id = json["icon_id"].As<double>()) field = fmt::format("icon_{}.png", *id);
  }
};

/// An item's number, or the name under which the store sells the product.
void ReadGameId(const Json& json, ShopProduct& product) {
  const Json& id = json["game_id"];
  std::string text = id.As<std::string>("");
  if (auto number = text.empty() ? id.As<int32_t>() : ParseNumber<int32_t>(text)) {
    product.game_id = *number;
  } else {
    product.sku_id = text;
  }
}

void ReadProduct(const Json& json, ShopProduct& product) {
  Reader read{json};
  read("product_id", product.product_id);
  ReadGameId(json, product);
  read.Icon(product.icon_img_url);
  read("new_flg", product.new_flg), read("campaign_flg", product.campaign_flg);
  read("recommend_flg", product.recommend_flg), read("popular_flg", product.popular_flg);
  read("price", product.price), read("discount_price", product.discount_price);
  read("stack", product.stack), read("purchase_number", product.purchase_number);
  read("coin_expense_type_code", product.coin_expense_type_code);
  read("product_obtain_code", product.product_obtain_code);
}

std::vector<PackContent> ReadContents(const Json& json, const char* nameKey) {
  std::vector<PackContent> contents;
  for (auto& entry : json["product_contents"].items()) {
    PackContent& content = contents.emplace_back();
    ShopProduct product;
    ReadProduct(entry, product);
    content.product_id = product.product_id, content.game_id = product.game_id;
    content.stack = product.stack, content.icon_img_url = product.icon_img_url;
    Reader{entry}.Text(nameKey, content.name);
    Reader{entry}.Text("explain1", content.explain1);
  }
  return contents;
}

/// "2025/12/31 23:59:59"; a sale until the year 9999 has no end.
std::optional<DateTime> ReadSaleEnd(const std::string& text) {
  constexpr DateTime never{std::chrono::local_days{std::chrono::year(9999) / 1 / 1}};
  bool form = text.size() == 19 && text[4] == '/' && text[7] == '/' && text[10] == ' ';
  DateTime end = form ? DataAbstract<>::ParseDateTime(text, never) : never;
  return end < never ? std::optional(end) : std::nullopt;
}

std::string CacheFile() {
  return (std::filesystem::temp_directory_path() / "hlvk_gxshop" / "ShopInfoDatas.xml").string();
}

}  // namespace

std::string ProductDetailData::nonBreakName() const { return CommonUtil::ToFlatText(name, true); }

// --- the answers

std::optional<std::vector<ProductCategoryData>> PaidShopUtil::ReadCategories(std::string_view text) {
  auto json = Json::Parse(text);
  if (!json || !json->isList()) return {};
  std::vector<ProductCategoryData> categories;
  for (auto& entry : json->items()) {
    ProductCategoryData& category = categories.emplace_back();
    Reader read{entry};
    read.Text("category_code", category.category_code);
    read.Text("category_name", category.category_name);
    read("order", category.order);
    if (auto order = ParseNumber<int32_t>(entry["order"].As<std::string>(""))) category.order = *order;
    category.icon_img_url = "icon_" + entry["category_icon"].As<std::string>("") + ".png";
  }
  std::ranges::sort(categories, {}, &ProductCategoryData::order);
  return categories;
}

std::optional<PaidShopUtil::Products> PaidShopUtil::ReadProducts(std::string_view text) {
  auto json = Json::Parse(text);
  if (!json || !json->isList()) return {};
  Products products;
  for (auto& entry : json->items()) {
    PaidShop::ProductData product;
    product.order = static_cast<int32_t>(products.size());
    ReadProduct(entry, product);
    Reader read{entry};
    read.Text("product_name", product.product_name);
    read.Text("category_code", product.category_code);
    read.Text("sub_category_code", product.sub_category_code);
    read.Text("product_type", product.product_type);
    read("timelimited_flg", product.timelimited_flg);
    read("purchase_limit", product.purchase_limit);
    read("reset_type", product.reset_type);
    read("sale_end_dt", product.sale_end_str);
    product.sale_end_dt = ReadSaleEnd(product.sale_end_str);
    product.product_contents = ReadContents(entry, "product_name");
    products.push_back(std::move(product));
  }
  return products;
}

std::optional<ProductDetailData> PaidShopUtil::ReadDetail(std::string_view text) {
  auto json = Json::Parse(text);
  if (!json || !json->isObject()) return {};
  ProductDetailData detail;
  ReadProduct(*json, detail);
  Reader read{*json};
  read.Text("name", detail.name);
  read.Text("category", detail.category), read.Text("sub_category", detail.sub_category);
  read.Text("product_type", detail.product_type);
  read("product_discount_campaign_id", detail.product_discount_campaign_id);
  read.Text("explain1", detail.explain1), read.Text("explain2", detail.explain2);
  read.Text("explain3", detail.explain3), read.Text("explain4", detail.explain4);
  detail.product_contents = ReadContents(*json, "name");
  return detail;
}

PurchaseResult PaidShopUtil::GetPurchaseResult(std::string_view code) {
  if (code == "10000") return PurchaseResult::PurchaseOk;
  if (code == "20001") return PurchaseResult::SaleNot;
  if (code == "20002") return PurchaseResult::PurchaseLimitOver;
  if (code == "20003") return PurchaseResult::PointShortage;
  return code == "99999" ? PurchaseResult::Fail : PurchaseResult::Non;
}

const char* PaidShopUtil::GetSituationCode(Situation situation) {
  constexpr const char* codes[] = {"",
                                   "character_death",
                                   "confirm_treasure",
                                   "character_select",
                                   "warehouse_normal",
                                   "warehouse_premium",
                                   "skill",
                                   "second_job_change",
                                   "hair_salon",
                                   "quest_open",
                                   "dp_repair",
                                   "inventory_expand",
                                   "furniture_create",
                                   "farm"};
  auto index = static_cast<size_t>(situation);
  return index < std::size(codes) ? codes[index] : "";
}

// --- the questions

TaskOf<bool> PaidShopUtil::GetIsGXShopMaintenance() {
  auto answer = co_await Services::shopWebApiService().ShopMaintenance();
  co_return answer.is_shop_maintenance;
}

TaskOf<std::optional<std::vector<ProductCategoryData>>> PaidShopUtil::GetProductCategory() {
  auto answer = co_await Services::shopWebApiService().ProductCategory();
  co_return answer.ok() ? ReadCategories(answer.resultJson) : std::nullopt;
}

TaskOf<std::optional<PaidShopUtil::Products>> PaidShopUtil::GetProduct(Situation situation) {
  ShopWebApiService& shop = Services::shopWebApiService();
  auto answer = co_await (situation == Situation::NOT_SITUATION ? shop.Product("", "", 1)
                                                                : shop.ProductSituation(GetSituationCode(situation)));
  co_return answer.ok() ? ReadProducts(answer.resultJson) : std::nullopt;
}

TaskOf<std::optional<ProductDetailData>> PaidShopUtil::GetProductDetail(int32_t productId) {
  auto answer = co_await Services::shopWebApiService().ProductDetail(productId);
  co_return answer.ok() ? ReadDetail(answer.resultJson) : std::nullopt;
}

TaskOf<std::optional<PaidShopUtil::StoreProducts>> PaidShopUtil::GetPurchaseProduct() {
  auto answer = co_await Services::shopWebApiService().PurchaseProduct();
  if (!answer.ok()) co_return std::nullopt;
  StoreProducts products;
  for (auto& product : answer.productInfos) products[product.id] = product;
  co_return products;
}

TaskOf<PurchaseResult> PaidShopUtil::PurchaseExec(int32_t product_id, int32_t num, std::string discount_campaign_id) {
  auto answer = co_await Services::shopWebApiService().ProductPurchase(product_id, num, discount_campaign_id, "");
  bool isRefused =
      answer.resultCode >= ShopApiResultCode::ErrorRequest && answer.resultCode < ShopApiResultCode::ErrorAPIExecute;
  if (isRefused) co_return PurchaseResult::Fail;
  auto json = Json::Parse(answer.resultJson);
  if (!json) co_return PurchaseResult::Non;
  const Json& code = (*json)["product_obtain_code"];
  auto number = code.As<int64_t>();
  co_return GetPurchaseResult(number ? std::to_string(*number) : code.As<std::string>(""));
}

void PaidShopUtil::DeleteCache() {
  std::error_code failed;
  std::filesystem::remove(CacheFile(), failed);
}
