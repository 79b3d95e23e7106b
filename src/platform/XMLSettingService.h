#pragma once
#include "platform/HttpService.h"
#include "platform/XMLSetting.h"

/// Keeps one settings document of the resource server. Until it has been read, all its values are empty.
template <class T>
class XMLSettingServiceAbstract : public HttpServiceAbstract {
 public:
  explicit XMLSettingServiceAbstract(const char* fileName) : fileName(fileName) {}
  const T& setting() const { return current; }
  /// Gets the document, if there is none or a new one is wanted. False leaves the settings empty.
  TaskOf<bool> Refresh(bool isForceUpdate);

 private:
  const char* fileName;
  T current;
  bool present = false;
};

class MentenansSettingService : public XMLSettingServiceAbstract<MentenansSetting> {
 public:
  MentenansSettingService();
};
class EnvConfigSettingService : public XMLSettingServiceAbstract<LoginServerSetting> {
 public:
  EnvConfigSettingService();
};
class OperationSettingService : public XMLSettingServiceAbstract<OperationSetting> {
 public:
  OperationSettingService();
};

extern template class XMLSettingServiceAbstract<MentenansSetting>;
extern template class XMLSettingServiceAbstract<LoginServerSetting>;
extern template class XMLSettingServiceAbstract<OperationSetting>;
