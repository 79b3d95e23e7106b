#include "api/WebPages.h"

TaskHandle<void> CommonUtil::CreateAndOpenWebView(std::string, std::string, PageLayer) {
  return NotBuilt("web pages"), TaskHandle<void>();
}
TaskHandle<void> CommonUtil::LoginWebShop(std::string, PageLayer) { return NotBuilt("web pages"), TaskHandle<void>(); }
TaskHandle<void> CommonUtil::ShowInfomation() { return NotBuilt("web pages"), TaskHandle<void>(); }
TaskOf<std::string> CommonUtil::GuildImageUpload(int32_t, int32_t, std::vector<uint8_t>, std::string) {
  return NotBuilt("uploads"), TaskOf<std::string>();
}
TaskOf<std::string> CommonUtil::ShopImageUpload(int32_t, std::vector<uint8_t>, std::string) {
  return NotBuilt("uploads"), TaskOf<std::string>();
}
TaskOf<const ItemElement*> CommonUtil::GetItemElementByGameProductId(int32_t) {
  return NotBuilt("products of the web shop"), TaskOf<const ItemElement*>();
}
Task CommonUtil::SerialCodeInputTask() { return NotBuilt("gift codes"), Task(); }
