#pragma once

struct ItemElement;

/// Pages of the maker's web platform, in a window of the client.
namespace CommonUtil {

enum class PageLayer : uint8_t { Dialog, Alert };

// These end when the player closes the page.
/// With a form, the page is asked for by sending it.
Task CreateAndOpenWebViewTask(std::string url, std::string postParam = {}, PageLayer layer = PageLayer::Dialog);
/// The same for whoever may end before the player does; only once the game is there.
TaskHandle<void> CreateAndOpenWebView(std::string url, std::string postParam = {}, PageLayer layer = PageLayer::Dialog);
/// Signed in with the player's account.
TaskHandle<void> LoginWebShop(std::string redirect_page_uri, PageLayer layer = PageLayer::Dialog);
TaskHandle<void> ShowInfomation();

// They give what went wrong, or an empty text.
TaskOf<std::string> GuildImageUpload(int32_t charaNo, int32_t guildNo, std::vector<uint8_t> imageBytes,
                                     std::string imageName);
TaskOf<std::string> ShopImageUpload(int32_t charaNo, std::vector<uint8_t> imageBytes, std::string imageName);
/// Null when the web shop doesn't know the product, or the game the item.
TaskOf<const ItemElement*> GetItemElementByGameProductId(int32_t product_id);
/// The player types a gift code and learns what it gave.
Task SerialCodeInputTask();

}  // namespace CommonUtil
