/*
 * Offers the web API's questions as methods, grouped by start-up, shop, money and pictures. The
 * class keeps no data of its own: account, link and language are read when a method is called, so
 * a call reflects what is known at that moment. Questions to the usual host go through the private
 * Ask, which relies on SendWebAPIRequest for the token; that one is public and takes any address.
 * Callers await a WebAPIAnswer and check it before they use its fields.
 */
#pragma once
#include "platform/HttpService.h"
#include "platform/WebAPIResults.h"

/// Asks the maker's web API: about maintenance, terms, coins, the shop's products and purchases.
///     auto coins = co_await Services::shopWebApiService().GetCoinDetail();
///     if (coins.ok()) Show(coins.coin);
class ShopWebApiService : public HttpServiceAbstract {
 public:
  /// Platform and distribution.
  static PostData CreateBasePostDicNoAuth();
  /// With the account's id and token.
  static PostData CreateBasePostDic();
  /// Gets a new token when the server refuses the old one, and asks again, up to twice.
  static TaskOf<Request> SendWebAPIRequest(std::string address, std::string path, PostData postData,
                                           double patience = usualPatience);
  // Needs neither an instance nor a request; CommonApiBase does the work.
  static std::string GetWebAPIResponseText(std::string_view text);

  // --- the start-up
  WebAPIAnswer<webapi::ReviewInformationResult> ReviewInformation();
  // Asked without the account, unlike ShopMaintenance, which sends its id and token.
  WebAPIAnswer<webapi::GameMaintenanceResult> GameMaintenance();
  WebAPIAnswer<webapi::UpadteInfomationResult> UpadteInfomation();
  // Call it after the dynamic link has been handled: inviter and event are taken from
  // DynamicLinkService during the call and aren't sent later.
  WebAPIAnswer<webapi::OpenBrowserResult> OpenBrowser();
  WebAPIAnswer<webapi::DisplayTitleResult> DisplayTitle();
  WebAPIAnswer<webapi::RegisterReviewUserResult> RegisterReviewUser(const std::string& review_version);
  WebAPIAnswer<webapi::TermsDisplayResult> TermsDisplay();
  // The number is sent as given, together with the region and the current time; nothing is stored
  // on the device here.
  WebAPIAnswer<webapi::TermsAgreeResult> TermsAgree(int32_t version_number);
  // The page goes to the server as "open_path"; this method opens nothing itself.
  WebAPIAnswer<webapi::BrowserLoginParameterResult> BrowserLoginParameter(const std::string& redirectPage);

  // --- the shop
  WebAPIAnswer<webapi::ShopMaintenanceResult> ShopMaintenance();
  WebAPIAnswer<webapi::ShopInformationUpdateResult> ShopInformationUpdate();
  WebAPIAnswer<webapi::GetCoinResult> GetCoin();
  WebAPIAnswer<webapi::GetCoinDetailResult> GetCoinDetail();
  // A page of 1 or less is the same as giving none, and an empty code is left out.
  WebAPIAnswer<webapi::ProductResult> Product(const std::string& categoryCode, const std::string& subCategoryCode,
                                              int32_t page);
  WebAPIAnswer<webapi::ProductDetailResult> ProductDetail(int32_t product_id);
  WebAPIAnswer<webapi::ProductCategoryResult> ProductCategory();
  // Has the same result type as Product, so both can be shown in the same way.
  WebAPIAnswer<webapi::ProductResult> ProductSituation(const std::string& situationCode);
  // An empty campaign or character means none. A stalled purchase takes 30 seconds to come back
  // without an answer, so the caller has to bridge a longer wait than with other shop questions.
  WebAPIAnswer<webapi::ProductPurchaseResult> ProductPurchase(int32_t product_id, int32_t purchase_number,
                                                              const std::string& discount_campaign_id,
                                                              const std::string& character_id);
  WebAPIAnswer<webapi::GachaResult> Gacha(const std::string& categoryCode, const std::string& typeCode, int32_t page);
  WebAPIAnswer<webapi::GachaDetailResult> GachaDetail(int32_t gacha_id);
  struct GachaChoice {
    int32_t gacha_id = 0, set_id = 0, revolving_type_code = 0;
    int32_t discount_campaign_id = 0, group_gacha_id = 0, site_group_gacha_id = 0;  ///< 0: none
    std::string character_id;
  };
  WebAPIAnswer<webapi::GachaPurchaseResult> GachaPurchase(const GachaChoice& choice);

  // --- purchases for money
  WebAPIAnswer<webapi::PurchaseProductResult> PurchaseProduct();
  /// Answers without a request that all is well.
  webapi::PurchaseCheckResult PurchaseCheck(const std::string& product);
  using Receipts = std::vector<std::pair<std::string, std::string>>;  ///< transaction and receipt
  WebAPIAnswer<webapi::UserCourseResult> PurchaseRegisterApple(const Receipts& payment_data,
                                                               const std::string& payment_data_binary,
                                                               const std::string& payment_type, bool force_restore);
  // Pass receipt_data exactly as the store signed it; a text changed in any way no longer fits its
  // signature.
  WebAPIAnswer<webapi::UserCourseResult> PurchaseRegisterGoogle(const std::string& receipt_data,
                                                                const std::string& signature,
                                                                const std::string& payment_type, bool force_restore);
  WebAPIAnswer<webapi::UserCourseResult> UserCourse();
  WebAPIAnswer<webapi::GetAgeVerificationCodeResult> GetAgeVerificationCode();
  // The caller is responsible for the form of birthDate, which is passed on unchanged.
  WebAPIAnswer<webapi::RegisterAgeverificationCodeResult> RegisterAgeverificationCode(const std::string& birthDate);

  // --- pictures that players make
  WebAPIAnswer<webapi::CharacterImageUploadResult> CharacterImageUpload(int32_t charaNo, const std::string& imageData,
                                                                        const std::string& imageName,
                                                                        const std::string& tag);
  // Needs the character's number as well as the guild's; both are sent.
  WebAPIAnswer<webapi::GuildImageUploadResult> GuildImageUpload(int32_t charaNo, int32_t guildNo,
                                                                const std::string& imageData,
                                                                const std::string& imageName, const std::string& tag);

  /// Whether the device is in the maker's own network.
  TaskOf<bool> CheckIntranet();

 private:
  // Takes its arguments by value so that they can be moved into the coroutine SendWebAPIRequest,
  // which must own them while it waits.
  static TaskOf<Request> Ask(std::string path, PostData postData, double patience = usualPatience);
};
