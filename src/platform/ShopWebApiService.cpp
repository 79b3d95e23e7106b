/*
 * Turns questions to the web API into a form and a path, and sends them through Ask to the host
 * that GameConstants names. Forms start with platform and distribution; Account adds the account's
 * id and token, then the call's own fields. SendWebAPIRequest does the sending and repeats it when
 * the server answers 401, so the methods that use it needn't deal with stale tokens themselves.
 * The typed answers are made from the task that Ask returns. CheckIntranet stands apart: it sends
 * a plain GET to a host from the settings.
 */
#include "platform/ShopWebApiService.h"

#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/Services.h"
#include "core/CommonApiBase.h"
#include "engine/Configuration.h"
#include "engine/Crypto.h"
#include "platform/DnmAuthService.h"
#include "platform/DynamicLinkService.h"
#include "platform/PlatformUtil.h"

using namespace webapi;

namespace {

// Follows the language of the game's texts, not the device's country as PluginUtility::CountryCode
// does.
std::string Region() { return CommonUtilBase::GetLocaleCode(StringTable::languageType()); }

/// The account's form with these fields behind it.
PostData Account(std::initializer_list<std::pair<std::string, std::string>> fields = {}) {
  // Id and token are read at this moment, so the form is built anew for each call rather than
  // kept.
  PostData form = ShopWebApiService::CreateBasePostDic();
  // Set replaces a field of the same name, so a call's own field would win over the base form's.
  for (auto& [key, value] : fields) form.Set(key, value);
  return form;
}

}  // namespace

PostData ShopWebApiService::CreateBasePostDicNoAuth() {
  return {{"platform_code", GameConstants::WebAPIPlatformCode()},
          {"distribution_code", GameConstants::WebAPIDistributionCode()}};
}

PostData ShopWebApiService::CreateBasePostDic() {
  PostData form = CreateBasePostDicNoAuth();
  // Id and token are sent even when they are empty, since Set, unlike SetIfAny, leaves nothing
  // out.
  form.Set("dunmere_id", AccountInfo::inst().unique_id);
  form.Set("dunmere_token", AccountInfo::inst().token);
  return form;
}

TaskOf<HttpServiceAbstract::Request> ShopWebApiService::SendWebAPIRequest(std::string address, std::string path,
                                                                          PostData postData, double patience) {
  // Makes three requests at most. If each gets a 401, a form with a token has it refreshed twice,
  // and the third 401 goes to the caller.
  constexpr int mostResends = 2;
  for (int resends = 0;; ++resends) {
    // The form becomes text again in each round, so a token changed below goes out with the next
    // request. Protocol gets no leave for plain HTTP, so anything but the local machine is asked
    // over "https".
    auto answer = co_await SendPostRequest(CreateUrl(Protocol(address), address, path), postData, patience);
    // Only a 401 leads to another try. A null answer, from a request that stood still too long,
    // goes back at once, so a purchase that the server may already have carried out isn't sent a
    // second time.
    if (!answer || answer->status() != 401 || resends == mostResends) co_return answer;
    // Without a token there is nothing to renew, so the same form is simply sent again.
    if (!postData.Has("dunmere_token")) continue;
    // Has to finish before the next line reads the token. Its outcome isn't looked at here; the
    // next answer shows whether the server accepts the token.
    co_await DnmAuthService::RefreshToken();
    // Replaces the value in its old place, so the order of the fields stays as it was.
    postData.Set("dunmere_token", DnmAuthService::dunmereToken());
  }
}

TaskOf<HttpServiceAbstract::Request> ShopWebApiService::Ask(std::string path, PostData postData, double patience) {
  // CreateUrl puts the slash between host and path, which is why the paths given to Ask have none
  // in front.
  return SendWebAPIRequest(GameConstants::WebAPIHttpHost(), std::move(path), std::move(postData), patience);
}

std::string ShopWebApiService::GetWebAPIResponseText(std::string_view text) {
  return CommonApiBase::GetWebAPIResponseText(text);
}

// --- the start-up

WebAPIAnswer<ReviewInformationResult> ShopWebApiService::ReviewInformation() {
  // Carries no account fields, so it doesn't depend on an account being there; the same holds for
  // the next two questions.
  return Ask("ignition/reviewinformation/", CreateBasePostDicNoAuth());
}
WebAPIAnswer<GameMaintenanceResult> ShopWebApiService::GameMaintenance() {
  return Ask("ignition/gamemaintenance/", CreateBasePostDicNoAuth());
}
WebAPIAnswer<UpadteInfomationResult> ShopWebApiService::UpadteInfomation() {
  return Ask("ignition/updateinformation/", CreateBasePostDicNoAuth());
}
WebAPIAnswer<OpenBrowserResult> ShopWebApiService::OpenBrowser() {
  // The codes are read during this call, so those of a link that arrives later aren't in the
  // request.
  const DynamicLinkService& link = Services::dynamicLinkService();
  PostData form = Account();
  // A code that no link has brought turns into an empty text, and SetIfAny then leaves the field
  // out.
  form.SetIfAny("inviter_id", link.inviter_id.value_or(""));
  form.SetIfAny("event_id", link.event_id.value_or(""));
  form.Set("region_code", Region());
  form.Set("terminal_id", AccountInfo::inst().device_uid);
  // The same device id as above but with dashes, or noId when it hasn't 32 digits. Neither is
  // empty, so the field is sent in both cases.
  form.SetIfAny("advertisement_id", PlatformUtil::WidevideUUID());
  return Ask("ignition/openbrowser/", std::move(form));
}
WebAPIAnswer<DisplayTitleResult> ShopWebApiService::DisplayTitle() { return Ask("ignition/displaytitle/", Account()); }
WebAPIAnswer<RegisterReviewUserResult> ShopWebApiService::RegisterReviewUser(const std::string& review_version) {
  return Ask("utility/registerreviewuser/", Account({{"review_version", review_version}}));
}
WebAPIAnswer<TermsDisplayResult> ShopWebApiService::TermsDisplay() {
  // TermsAgree sends Region() too, so the terms shown and the terms agreed to belong to the same
  // code as long as the language doesn't change in between.
  return Ask("terms/display/", Account({{"country_code", Region()}}));
}
WebAPIAnswer<TermsAgreeResult> ShopWebApiService::TermsAgree(int32_t version_number) {
  // The time is that of the device's clock in UTC, to the second, taken when the form is built.
  return Ask("terms/agree/", Account({{"country_code", Region()},
                                      {"version_number", std::to_string(version_number)},
                                      {"agreement_dt", PostData::Now()}}));
}
WebAPIAnswer<BrowserLoginParameterResult> ShopWebApiService::BrowserLoginParameter(const std::string& redirectPage) {
  return Ask("open_browser/get_parameters/", Account({{"open_path", redirectPage}}));
}

// --- the shop

WebAPIAnswer<ShopMaintenanceResult> ShopWebApiService::ShopMaintenance() {
  return Ask("ignition/shopmaintenance/", Account());
}
WebAPIAnswer<ShopInformationUpdateResult> ShopWebApiService::ShopInformationUpdate() {
  return Ask("utility/shop_information_update/", CreateBasePostDicNoAuth());
}
WebAPIAnswer<GetCoinResult> ShopWebApiService::GetCoin() { return Ask("utility/getcoin/", Account()); }
WebAPIAnswer<GetCoinDetailResult> ShopWebApiService::GetCoinDetail() {
  return Ask("utility/getcoin_detail/", Account());
}
WebAPIAnswer<ProductResult> ShopWebApiService::Product(const std::string& categoryCode,
                                                       const std::string& subCategoryCode, int32_t page) {
  PostData form = Account();
  // Empty codes and the first page leave no trace in the form: Product("", "", 1) sends just the
  // account's fields, while page 3 adds "page=3".
  form.SetIfAny("product_category_code", categoryCode);
  form.SetIfAny("product_sub_category_code", subCategoryCode);
  if (page > 1) form.Set("page", page);
  return Ask("product/", std::move(form));
}
WebAPIAnswer<ProductDetailResult> ShopWebApiService::ProductDetail(int32_t product_id) {
  return Ask("product/detail/", Account({{"product_id", std::to_string(product_id)}}));
}
WebAPIAnswer<ProductCategoryResult> ShopWebApiService::ProductCategory() {
  return Ask("product/category_list/", Account());
}
WebAPIAnswer<ProductResult> ShopWebApiService::ProductSituation(const std::string& situationCode) {
  // With an empty code only the account's fields are sent.
  PostData form = Account();
  form.SetIfAny("situation_code", situationCode);
  return Ask("product/situation/", std::move(form));
}
WebAPIAnswer<ProductPurchaseResult> ShopWebApiService::ProductPurchase(int32_t product_id, int32_t purchase_number,
                                                                       const std::string& discount_campaign_id,
                                                                       const std::string& character_id) {
  // Product and number are sent whatever their values, even 0; the two fields below are left out
  // when empty.
  PostData form =
      Account({{"product_id", std::to_string(product_id)}, {"purchase_number", std::to_string(purchase_number)}});
  form.SetIfAny("discount_campaign_id", discount_campaign_id);
  form.SetIfAny("character_id", character_id);
  // Waits through 30 seconds of standstill instead of 5, because giving up early would leave the
  // player not knowing whether the purchase went through.
  return Ask("product/purchase/", std::move(form), patienceOfBuyers);
}
WebAPIAnswer<GachaResult> ShopWebApiService::Gacha(const std::string& categoryCode, const std::string& typeCode,
                                                   int32_t page) {
  PostData form = Account();
  form.SetIfAny("gacha_category_code", categoryCode);
  form.SetIfAny("gacha_type_code", typeCode);
  // The first page goes without a number, as in Product.
  if (page > 1) form.Set("page", page);
  return Ask("gacha/", std::move(form));
}
WebAPIAnswer<GachaDetailResult> ShopWebApiService::GachaDetail(int32_t gacha_id) {
  // Uses the same path as Gacha; the gacha_id, which Gacha never sends, tells the two questions
  // apart.
  return Ask("gacha/", Account({{"gacha_id", std::to_string(gacha_id)}}));
}
// Nothing calls it yet.
WebAPIAnswer<GachaPurchaseResult> ShopWebApiService::GachaPurchase(const GachaChoice& choice) {
  PostData form = Account({{"gacha_id", std::to_string(choice.gacha_id)},
                           {"set_id", std::to_string(choice.set_id)},
                           {"revolving_type_code", std::to_string(choice.revolving_type_code)}});
  if (choice.discount_campaign_id > 0) form.Set("discount_campaign_id", choice.discount_campaign_id);
  if (choice.group_gacha_id > 0) form.Set("group_gacha_id", choice.group_gacha_id);
  if (choice.site_group_gacha_id > 0) form.Set("site_group_gacha_id", choice.site_group_gacha_id);
  form.SetIfAny("character_id", choice.character_id);
  return Ask("gacha/purchase/", std::move(form), patienceOfBuyers);
}

// --- purchases for money

WebAPIAnswer<PurchaseProductResult> ShopWebApiService::PurchaseProduct() {
  return Ask("purchase_register/google_in_app_billing_product/", Account());
}
PurchaseCheckResult ShopWebApiService::PurchaseCheck(const std::string&) {
  // The result comes back directly, so callers don't await it, and the product given makes no
  // difference.
  PurchaseCheckResult result;
  result.Parse(nullptr);
  return result;
}
// Nothing calls it yet.
WebAPIAnswer<UserCourseResult> ShopWebApiService::PurchaseRegisterApple(const Receipts& payment_data,
                                                                        const std::string& payment_data_binary,
                                                                        const std::string& payment_type,
                                                                        bool force_restore) {
  Json::List receipts;
  for (auto& [transaction, receipt] : payment_data) {
    receipts.push_back({{"transaction_id", transaction}, {"receipt_data", receipt}});
  }
  return Ask("purchase_register/apple_in_app_purchase/",
             Account({{"receipt_data", ToBase64(Json(std::move(receipts)).ToText())},
                      {"payment_data_binary", payment_data_binary},
                      {"payment_type", payment_type},
                      {"force_restore", force_restore ? "1" : "0"}}));
}
WebAPIAnswer<UserCourseResult> ShopWebApiService::PurchaseRegisterGoogle(const std::string& receipt_data,
                                                                         const std::string& signature,
                                                                         const std::string& payment_type,
                                                                         bool force_restore) {
  // All values in a form are texts, so the flag goes out as "1" for true and "0" for false.
  return Ask("purchase_register/googleplay_in_app_billing/", Account({{"receipt_data", receipt_data},
                                                                      {"signature", signature},
                                                                      {"payment_type", payment_type},
                                                                      {"force_restore", force_restore ? "1" : "0"}}));
}
WebAPIAnswer<UserCourseResult> ShopWebApiService::UserCourse() {
  // Gives the same type of result as registering a purchase, so callers can read both alike.
  return Ask("utility/usercourse_integration/", Account());
}
WebAPIAnswer<GetAgeVerificationCodeResult> ShopWebApiService::GetAgeVerificationCode() {
  return Ask("utility/get_age_verification_status/", Account());
}
WebAPIAnswer<RegisterAgeverificationCodeResult> ShopWebApiService::RegisterAgeverificationCode(
    const std::string& birthDate) {
  // The date goes out just as the caller wrote it; its format isn't checked here.
  return Ask("utility/register_age_verification_status/", Account({{"birth_date", birthDate}}));
}

// --- pictures

WebAPIAnswer<CharacterImageUploadResult> ShopWebApiService::CharacterImageUpload(int32_t charaNo,
                                                                                 const std::string& imageData,
                                                                                 const std::string& imageName,
                                                                                 const std::string& tag) {
  // The picture is an ordinary form field, not a file part of its own, so all of it is copied into
  // the request's text.
  return Ask("ImageUpload/post/", Account({{"character_no", std::to_string(charaNo)},
                                           {"image_name", imageName},
                                           {"attachment", imageData},
                                           {"world_tag", tag}}));
}
WebAPIAnswer<GuildImageUploadResult> ShopWebApiService::GuildImageUpload(int32_t charaNo, int32_t guildNo,
                                                                         const std::string& imageData,
                                                                         const std::string& imageName,
                                                                         const std::string& tag) {
  // A guild's picture has its own path and names the guild besides the character.
  return Ask("ImageUpload/post_at_guild/", Account({{"character_no", std::to_string(charaNo)},
                                                    {"guild_no", std::to_string(guildNo)},
                                                    {"image_name", imageName},
                                                    {"attachment", imageData},
                                                    {"world_tag", tag}}));
}

TaskOf<bool> ShopWebApiService::CheckIntranet() {
  // Goes over "https" whatever the host, without the account's form and without the repeats of
  // SendWebAPIRequest.
  auto answer =
      co_await SendGetRequest(CreateUrl("https", Configuration::Text("intranetHost"), ".internal-access/inhouse.json"));
  // Only success counts; the body isn't read, and no answer at all means false.
  co_return answer && answer->succeeded();
}
