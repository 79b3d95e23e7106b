#include "platform/XMLSetting.h"

#include "app/Environment.h"
#include "data/DataText.h"
#include "engine/Xml.h"
#include "platform/DnmAuthService.h"

namespace {

template <class T>
void ReadChild(const XmlElement& element, std::string_view name, T& value) {
  const XmlElement* child = element.Child(name);
  if (!child) return;
  if constexpr (std::is_same_v<T, std::string>) {
    value = child->text;
    return;
  } else if constexpr (std::is_same_v<T, bool>) {
    if (child->text == "1" || child->text == "0") return void(value = child->text == "1");
    if (child->text != "true" && child->text != "false") throw std::runtime_error(child->text + " is no boolean");
    value = child->text == "true";
  } else {
    auto number = ParseNumber<T>(child->text);
    if (!number) throw std::runtime_error(child->text + " is no such number");
    value = *number;
  }
}

template <class Block>
void ReadBlock(const XmlElement& root, std::string_view name, Block& block) {
  if (const XmlElement* element = root.Child(name)) block.Read(*element);
}

using Items = std::vector<const XMLSetting::Item*>;

/// Those with this code; without any, those that have none.
Items Matching(const Items& items, std::string XMLSetting::Item::*code, const std::string& wanted) {
  if (wanted.empty()) return items;
  Items found;
  for (const std::string& text : {wanted, std::string()}) {
    if (!found.empty()) break;
    std::ranges::copy_if(items, std::back_inserter(found), [&](auto* item) { return item->*code == text; });
  }
  return found;
}

}  // namespace

namespace XMLSetting {

void Item::Read(const XmlElement& element) {
  auto read = [&](std::string_view name, std::string& code) {
    if (auto* value = element.Attribute(name)) code = *value;
  };
  read("PlatformCode", platformCode);
  read("DistroCode", distroCode);
  read("LangCode", langCode);
}

void ItemOneParam::Read(const XmlElement& element) {
  Item::Read(element);
  textValue = element.text;
}

bool Item_Bool::value() const { return ParseBool(textValue).value_or(false); }
int32_t Item_Int::value() const { return ParseNumber<int32_t>(textValue).value_or(0); }
float Item_Float::value() const { return ParseNumber<float>(textValue).value_or(0); }

Audience::Audience(PlatformCode platform, DistributionCode distribution, LanguageType language)
    : Audience(TypeUtil::ToRuntimePlatformCode(platform), TypeUtil::ToDistributionCode(distribution),
               DnmAuthService::ToLanguageTypeForDnmAuth(language)) {}

Audience Audience::Current() {
  return {Environment::currentPlatformCode(), Environment::currentDistributionCode(), StringTable::languageType()};
}

std::vector<const Item*> FindAll(std::vector<const Item*> items, const Audience& audience) {
  items = Matching(items, &Item::platformCode, audience.platformCode);
  items = Matching(items, &Item::distroCode, audience.distroCode);
  if (audience.langCode.empty()) return items;
  for (const std::string& language : {audience.langCode, std::string("en")}) {
    Items found;
    std::ranges::copy_if(items, std::back_inserter(found), [&](auto* item) { return item->langCode == language; });
    if (!found.empty()) return found;
  }
  std::erase_if(items, [](auto* item) { return !item->langCode.empty(); });
  return items;
}

std::vector<const XmlElement*> ValuesIn(const XmlElement& block, std::string_view list) {
  std::vector<const XmlElement*> found;
  if (const XmlElement* values = block.Child(list)) {
    for (auto& child : values->children) {
      if (child.name == "Value") found.push_back(&child);
    }
  }
  return found;
}

}  // namespace XMLSetting

void SelectServerItem::Read(const XmlElement& element) {
  Item::Read(element);
  ReadChild(element, "OriginGroupNo", originGroupNo);
  ReadChild(element, "GroupNo", groupNo);
  ReadChild(element, "Name", name);
  ReadChild(element, "Host", host);
  ReadChild(element, "Port", port);
}

void MaintenanceInfoItem::Read(const XmlElement& element) {
  Item::Read(element);
  ReadChild(element, "Enable", enable);
  ReadChild(element, "InfoUrl", infoUrl);
  ReadChild(element, "SNSUrl", snsUrl);
  ReadChild(element, "Text", text);
}

void OtherLinkAppInfoItem::Read(const XmlElement& element) {
  Item::Read(element);
  ReadChild(element, "LinkUrl", linkUrl);
  ReadChild(element, "ImgUrl", imgUrl);
  ReadChild(element, "ImgWidth", imgWidth);
}

MaintenanceInfoItem MaintenanceInfoBlock::Find(const XMLSetting::Audience& audience) const {
  MaintenanceInfoItem item = Block::Find(audience), general = Block::Find(generalSettings, audience);
  item.enable |= general.enable;
  if (item.snsUrl.empty()) item.snsUrl = general.snsUrl;
  if (item.infoUrl.empty()) item.infoUrl = general.infoUrl;
  if (item.text.empty()) item.text = general.text;
  return item;
}

void MaintenanceInfoBlock::Read(const XmlElement& block) {
  Block::Read(block);
  Block::Read(block, "General", generalSettings);
}

void LoginServerSetting::Read(const XmlElement& root) {
  ReadBlock(root, "AppUpdateUrl", appUpdateUrl);
  ReadBlock(root, "SelectServerInfo", selectServerInfos);
}

void MentenansSetting::Read(const XmlElement& root) { ReadBlock(root, "EmergencyInfo", emergencyInfo); }

void OperationSetting::Read(const XmlElement& root) {
  ReadBlock(root, "OtherLinkApp", otherLinkAppInfo);
  ReadBlock(root, "TimeDifferenceFromUTC", timeDifferenceFromUTC);
  ReadBlock(root, "DisableHttpsRequest", disableHttpsRequest);
  ReadBlock(root, "DisableeSerialCode", disableeSerialCode);
  ReadBlock(root, "DisableStoreReview", disableStoreReview);
  ReadBlock(root, "DisableGxShop", disableGxShop);
  ReadBlock(root, "EnablePurchaseRestore", enablePurchaseRestore);
  ReadBlock(root, "SctaUrl", sctaUrl);
  ReadBlock(root, "TosUrl", tosUrl);
  ReadBlock(root, "PrivacyUrl", privacyUrl);
  ReadBlock(root, "PenaltyUrl", penaltyUrl);
}
