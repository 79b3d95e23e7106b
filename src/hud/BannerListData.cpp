#include "hud/BannerListData.h"

#include "api/Friends.h"
#include "api/WebPages.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/RaisedFlag.h"
#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/items.h"
#include "data/DataText.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"
#include "platform/WWWUtil.h"
#include "progress/AchievementManager.h"
#include "shop/PaidShopUtil.h"
#include "types/UIManagerKind.h"
#include "ui/framework/AnswerOf.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/dialogs/ImageDialogs.h"

using ContentType = BannerElement::BannerContentType;

namespace {

DateTime Now() { return SceneManager::serverTimeManager->EmulationTime(); }

bool IsProduct(const BannerElement& banner) {
  return banner.contentType == ContentType::GameMenu && banner.contentTypeParameter != 0 &&
         static_cast<UIManagerKind>(banner.contentTypeId) == UIManagerKind::WEB_SHOP;
}

std::string PopupKey(const BannerElement& banner) { return fmt::format("PopupDate_{}", banner.id); }
void RememberPopup(const BannerElement& banner) {
  KeyValueStore::Local().SetText(PopupKey(banner), std::to_string(Now().time_since_epoch().count()));
}

}  // namespace

// --- which ones

Task BannerListData::Update() {
  co_await Until([] { return !SceneManager::achievementManager->isCheckNow(); });
  Banners chosen = gr().bannerData.FindDisplayAll(Now());
  auto profile = co_await CommonApi::GetCharacterProfileStart(PlayerController::inst->playerNo);
  if (!profile) co_return;
  DateTime created = DateTime(std::chrono::seconds(profile->info.create_date)) + std::chrono::hours(9);
  Banners fitting;
  for (auto* banner : chosen) {
    if (co_await IsForPlayer(banner, created)) fitting.push_back(banner);
  }
  popupQueue.clear();
  std::ranges::copy_if(fitting, std::back_inserter(popupQueue),
                       [](auto* banner) { return IsPopupDue(*banner, Now()); });
  data = std::move(fitting);
  onUpdate(data);
}

TaskOf<bool> BannerListData::IsForPlayer(const BannerElement* banner, DateTime created) {
  using Created = BannerElement::CreateDateType;
  if (!std::ranges::all_of(banner->achieveIds, AchievementManager::ContainsCleared)) co_return false;
  if (banner->createDateType == Created::Before && banner->createDateTime < created) co_return false;
  if (banner->createDateType == Created::After && banner->createDateTime > created) co_return false;
  if (!IsProduct(*banner)) co_return true;
  auto product = co_await PaidShopUtil::GetProductDetail(banner->contentTypeParameter);
  co_return product && product->product_id == banner->contentTypeParameter && product->purchase_number <= 0;
}

bool BannerListData::IsPopupDue(const BannerElement& banner, DateTime now) {
  using Popup = BannerElement::PopupDispType;
  if (banner.GetPopupURL().empty() || banner.popupDispType == Popup::None) return false;
  auto shown = ParseNumber<int64_t>(KeyValueStore::Local().GetText(PopupKey(banner)));
  if (!shown) return true;
  return banner.popupDispType == Popup::Everyday &&
         now - DateTime(std::chrono::seconds(*shown)) >= std::chrono::days(1);
}

// --- popping up

std::string BannerListData::AddressOf(const std::string& picture) {
  return picture.find("://") == picture.npos ? GameConstants::WebResURL() + picture : picture;
}

Task BannerListData::PopupDispTask() {
  while (!popupQueue.empty()) {
    auto* banner = popupQueue.front();
    popupQueue.pop_front();
    auto picture = co_await WWWUtil::LoadWWWTexture(AddressOf(banner->GetPopupURL()));
    if (!UIManager::MainUIFocused()) co_return;  // the player went on meanwhile; it comes with the next login
    std::optional<DateTime> limit;
    if (banner->endDateTime - Now() < std::chrono::days(365)) limit = banner->endDateTime;
    if (co_await ShowPopup(banner, picture.texture, limit)) co_return OnClick(*banner);
  }
}

/// Whether the player wants to see what it is about.
TaskOf<bool> BannerListData::ShowPopup(const BannerElement* element, std::shared_ptr<const Texture> picture,
                                       std::optional<DateTime> limit) {
  bool isProduct = IsProduct(*element);
  auto products = isProduct ? co_await PaidShopUtil::GetProduct() : std::nullopt;
  for (auto& product : products.value_or(PaidShopUtil::Products())) {
    if (product.product_id == element->contentTypeParameter && product.sale_end_dt) limit = product.sale_end_dt;
  }
  auto button = isProduct ? Text::DApprisalUI26 : Text::Label_Detail;
  bool wanted = co_await AnswerOf<bool>([&](auto answer) {
    return YesNoImageDialog::Create(answer,
                                    {.title = gr().contentsData.GetName(UIManagerKind::INFORMATION),
                                     .message = element->popupText,
                                     .yesText = Say(button),
                                     .noText = Say(Text::CloseUI1)},
                                    {.texture = std::move(picture)}, limit);
  });
  RememberPopup(*element);
  co_return wanted;
}

// --- following one

void BannerListData::OnClickBanner(const BannerElement& element) {
  if (element.GetPopupURL().empty()) return OnClick(element);
  GameSystem::inst->StartTask(ClickBannerTask(&element));
}

Task BannerListData::ClickBannerTask(const BannerElement* element) {
  std::shared_ptr<const Texture> picture;
  {
    Connecting overlay(0.5f);
    picture = (co_await WWWUtil::LoadWWWTexture(AddressOf(element->GetPopupURL()))).texture;
  }
  std::optional<DateTime> limit;
  constexpr DateTime endless = std::chrono::local_days(std::chrono::year(9001) / 1 / 1);
  if (element->endDateTime < endless) limit = element->endDateTime;
  if (co_await ShowPopup(element, std::move(picture), limit)) OnClick(*element);
}

void BannerListData::OnClick(const BannerElement& element) {
  if (GameSystem::nowWindowManager) return;
  if (element.contentType == ContentType::Notification && !isProcessing) {
    GameSystem::inst->StartTask(OpenNotice(element.contentTypeId));
  }
  auto kind = static_cast<UIManagerKind>(element.contentTypeId);
  if (element.contentType != ContentType::GameMenu || !MainMenuExec::CheckEnable(kind)) return;
  using Arguments = MainMenuExec::Arguments;
  bool isShop = kind == UIManagerKind::WEB_SHOP;
  auto arguments = isShop ? Arguments(false, element.contentTypeParameter) : Arguments(element.contentTypeParameter);
  if (auto* window = MainMenuExec::CreateUIManagerForce(kind, arguments)) MainMenuExec::Open(window);
}

Task BannerListData::OpenNotice(int32_t id) {
  RaisedFlag processing(isProcessing);
  co_await CommonUtil::LoginWebShop(fmt::format("/shop_information/detail/?information_id={}", id));
}
