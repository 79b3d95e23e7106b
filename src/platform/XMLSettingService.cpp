#include "platform/XMLSettingService.h"

#include "api/DateUtil.h"
#include "app/Environment.h"
#include "engine/Xml.h"

namespace {

/// Changes every ten seconds, so that a cache in between keeps its copy no longer.
std::string Url(std::string_view fileName) {
  return fmt::format("{}{}?magic={}", Environment::entryResourceServerUrl(), fileName,
                     DateUtil::GetUnixTime() / 10 * 10);
}

}  // namespace

template <class T>
TaskOf<bool> XMLSettingServiceAbstract<T>::Refresh(bool isForceUpdate) {
  if (present && !isForceUpdate) co_return true;
  auto answer = co_await SendGetRequest(Url(fileName));
  current = {};
  present = true;
  if (!answer || !answer->succeeded()) co_return false;
  auto root = XmlElement::Parse(answer->text());
  if (!root || root->name != T::rootName) co_return false;
  try {
    current.Read(*root);
    co_return true;
  } catch (const std::exception& error) {
    LogWarning("{}: {}", fileName, error.what());
    current = {};
  }
  co_return false;
}
template class XMLSettingServiceAbstract<MentenansSetting>;
template class XMLSettingServiceAbstract<LoginServerSetting>;
template class XMLSettingServiceAbstract<OperationSetting>;

MentenansSettingService::MentenansSettingService()
    : XMLSettingServiceAbstract(Environment::maintenanceSettingFileName) {}
EnvConfigSettingService::EnvConfigSettingService() : XMLSettingServiceAbstract(Environment::envConfigSettingFileName) {}
OperationSettingService::OperationSettingService() : XMLSettingServiceAbstract(Environment::operationSettingFileName) {}
