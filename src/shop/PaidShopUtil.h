#pragma once
#include "platform/WebAPIResults.h"
#include "types/DateTime.h"

/// What a product of the shop grants, if it is a pass.
enum class PassType : int32_t { None, PremiumPassType_BagPass, PremiumPassType_GoldPass, BattlePass = 1001 };

struct ProductCategoryData {
  std::string category_code, category_name;
  int32_t order = 0;
  std::string icon_img_url;
};

/// What every product has, in the list and in its own answer. Sold for gems, or, with a `sku_id`, by the store.
struct ShopProduct {
  int32_t product_id = 0;
  int32_t game_id = 0;  ///< the item; 0 when there is none
  std::string sku_id, icon_img_url;
  bool new_flg = false, campaign_flg = false, recommend_flg = false, popular_flg = false;
  int32_t price = 0, discount_price = 0, stack = 0, purchase_number = 0;
  std::string coin_expense_type_code;  ///< which gems pay: "both", "free" or "paid"
  std::string product_obtain_code;
};

struct PackContent {
  int32_t product_id = 0, game_id = 0, stack = 0;
  std::string name, icon_img_url, explain1;
};

namespace PaidShop {

using PassType = ::PassType;

struct ProductData : ShopProduct {
  int32_t order = 0;  ///< in the shop's answer
  bool outOfStock = false;
  std::string product_name, category_code, sub_category_code, product_type;
  bool timelimited_flg = false;
  int32_t purchase_limit = 0;
  std::vector<PackContent> product_contents;
  std::optional<DateTime> sale_end_dt;  ///< nothing when the sale doesn't end
  std::string sale_end_str, reset_type;
  int32_t remaining() const { return purchase_limit - purchase_number; }
};

}  // namespace PaidShop

struct ProductDetailData : ShopProduct {
  std::string name, category, sub_category, product_type;
  std::string product_discount_campaign_id;  ///< to be named when it is bought
  std::vector<PackContent> product_contents;
  std::string explain1, explain2, explain3, explain4;
  std::string nonBreakName() const;
};

/// `Non`: without an answer that can be read it may have gone through.
enum class PurchaseResult : int32_t { PurchaseOk = 1, SaleNot, PointShortage, PurchaseLimitOver, Fail, Non };

/// The maker's shop, as the client's screens see it. What the shop doesn't answer is nothing.
class PaidShopUtil {
 public:
  static constexpr int32_t UnlimitedCount = 9999999;
  static constexpr const char *ResetType_Never = "never", *ResetType_Daily = "daily", *ResetType_Weekly = "weekly",
                              *ResetType_Monthly = "monthly";
  static constexpr const char *CoinExpenseType_Both = "both", *CoinExpenseType_Free = "free",
                              *CoinExpenseType_Paid = "paid";
  /// Where in the game a product is offered.
  enum class Situation : int32_t {
    NOT_SITUATION,
    character_death,
    confirm_treasure,
    character_select,
    warehouse_normal,
    warehouse_premium,
    model_room,
    second_job_change,
    hair_salon,
    quest_open,
    dp_repair,
    inventory_expand,
    furniture_create,
    farm,
  };

  /// Also true when the shop doesn't answer.
  static TaskOf<bool> GetIsGXShopMaintenance();
  static TaskOf<std::optional<std::vector<ProductCategoryData>>> GetProductCategory();
  using Products = std::vector<PaidShop::ProductData>;
  static TaskOf<std::optional<Products>> GetProduct(Situation situation = Situation::NOT_SITUATION);
  static TaskOf<std::optional<ProductDetailData>> GetProductDetail(int32_t productId);
  using StoreProduct = webapi::PurchaseProductResult::ProductInfo;
  /// What the store sells for money, by its own ids.
  using StoreProducts = std::map<std::string, StoreProduct>;
  static TaskOf<std::optional<StoreProducts>> GetPurchaseProduct();
  static TaskOf<PurchaseResult> PurchaseExec(int32_t product_id, int32_t num, std::string discount_campaign_id);

  static const char* GetSituationCode(Situation situation);
  static PurchaseResult GetPurchaseResult(std::string_view purchase_code);
  /// Forgets what the shop has kept on this device.
  static void DeleteCache();

  // The answers' texts; nothing for what is no such answer.
  static std::optional<std::vector<ProductCategoryData>> ReadCategories(std::string_view json);
  static std::optional<Products> ReadProducts(std::string_view json);
  static std::optional<ProductDetailData> ReadDetail(std::string_view json);
};
