#pragma once
#include "core/StringTable.h"
#include "platform/TypeUtil.h"

namespace engine {
struct XmlElement;
}

/// Values that operators set on the resource server. Each has variants for platforms, shops and languages.
namespace XMLSetting {

struct Item {
  std::string platformCode, distroCode, langCode;  ///< empty: fits all
  void Read(const XmlElement& element);
};
struct ItemOneParam : Item {
  std::string textValue;
  void Read(const XmlElement& element);
};
struct Item_Str : ItemOneParam {
  operator const std::string&() const { return textValue; }
};
// What isn't of the kind reads as false or 0.
struct Item_Bool : ItemOneParam {
  bool value() const;
  operator bool() const { return value(); }
};
struct Item_Int : ItemOneParam {
  int32_t value() const;
  operator int32_t() const { return value(); }
};
struct Item_Float : ItemOneParam {
  float value() const;
  operator float() const { return value(); }
};

/// Whom a variant is for.
struct Audience {
  std::string platformCode, distroCode, langCode;
  Audience(std::string_view platformCode, std::string_view distroCode, std::string_view langCode)
      : platformCode(platformCode), distroCode(distroCode), langCode(langCode) {}
  Audience(PlatformCode platform, DistributionCode distribution, LanguageType language);
  /// This client, with the display language.
  static Audience Current();
};
/// Which of the items fit best, in their order: platform and shop must match where any variant names them; the language
/// may fall back to English, and then to variants without one.
std::vector<const Item*> FindAll(std::vector<const Item*> items, const Audience& audience);
/// The "Value" elements of a "Values" or "General" element below this one.
std::vector<const XmlElement*> ValuesIn(const XmlElement& block, std::string_view list = "Values");

template <class T>
struct Block {
  std::vector<T> values;

  std::vector<T> FindAll(const Audience& audience) const { return FindAll(values, audience); }
  /// The first that fits; without one, a new item.
  T Find(const Audience& audience) const { return Find(values, audience); }
  T currentValue() const { return Find(Audience::Current()); }
  std::vector<T> currentValues() const { return FindAll(Audience::Current()); }
  void Read(const XmlElement& block) { Read(block, "Values", values); }

 protected:
  static std::vector<T> FindAll(const std::vector<T>& items, const Audience& audience) {
    std::vector<const Item*> all;
    for (auto& item : items) all.push_back(&item);
    std::vector<T> found;
    for (const Item* item : XMLSetting::FindAll(std::move(all), audience)) {
      found.push_back(static_cast<const T&>(*item));
    }
    return found;
  }
  static T Find(const std::vector<T>& items, const Audience& audience) {
    auto found = FindAll(items, audience);
    return found.empty() ? T() : std::move(found.front());
  }
  static void Read(const XmlElement& block, std::string_view list, std::vector<T>& items) {
    for (const XmlElement* element : ValuesIn(block, list)) items.emplace_back().Read(*element);
  }
};

}  // namespace XMLSetting

/// A world that can be chosen at the first start.
struct SelectServerItem : XMLSetting::Item {
  int32_t originGroupNo = 0, groupNo = 0;
  std::string name, host;
  int32_t port = 0;
  void Read(const XmlElement& element);
};
struct MaintenanceInfoItem : XMLSetting::Item {
  bool enable = false;
  std::string infoUrl, snsUrl, text;
  void Read(const XmlElement& element);
};
struct OtherLinkAppInfoItem : XMLSetting::Item {
  std::string linkUrl, imgUrl;
  float imgWidth = 0;
  void Read(const XmlElement& element);
};

/// What the variant leaves out comes from the general ones.
struct MaintenanceInfoBlock : XMLSetting::Block<MaintenanceInfoItem> {
  std::vector<MaintenanceInfoItem> generalSettings;
  MaintenanceInfoItem Find(const XMLSetting::Audience& audience) const;
  MaintenanceInfoItem currentValue() const { return Find(XMLSetting::Audience::Current()); }
  void Read(const XmlElement& block);
};

// The documents. Reading throws when a value has the wrong form.
struct LoginServerSetting {
  static constexpr const char* rootName = "LoginServer";
  XMLSetting::Block<XMLSetting::Item_Str> appUpdateUrl;
  XMLSetting::Block<SelectServerItem> selectServerInfos;
  void Read(const XmlElement& root);
};
struct MentenansSetting {
  static constexpr const char* rootName = "Maintenance";
  MaintenanceInfoBlock emergencyInfo;
  void Read(const XmlElement& root);
};
struct OperationSetting {
  static constexpr const char* rootName = "Operation";
  XMLSetting::Block<OtherLinkAppInfoItem> otherLinkAppInfo;
  XMLSetting::Block<XMLSetting::Item_Int> timeDifferenceFromUTC;
  XMLSetting::Block<XMLSetting::Item_Bool> disableHttpsRequest, disableeSerialCode, disableStoreReview, disableGxShop,
      enablePurchaseRestore;
  XMLSetting::Block<XMLSetting::Item_Str> sctaUrl, tosUrl, privacyUrl, penaltyUrl;
  void Read(const XmlElement& root);
};
