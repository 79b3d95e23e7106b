#include "app/AccountInfo.h"

#include <sys/utsname.h>

#include <fstream>

#include "engine/Application.h"
#include "engine/Crypto.h"

namespace {

std::string FirstLine(const char* path) {
  std::string line;
  std::getline(std::ifstream(path), line);
  return line;
}

/// The same on every start, but no number that other programs know this machine by.
std::string DeviceUid() {
  std::string machine = FirstLine("/etc/machine-id");
  return machine.empty() ? "" : Sha256("waylantern " + machine).substr(0, 32);
}

}  // namespace

AccountInfo::AccountInfo()
    : device_uid(DeviceUid()),
      req_model_id(FirstLine("/sys/class/dmi/id/product_name")),
      req_app_version(Application::version) {
  utsname system{};
  uname(&system);
  req_os_version = fmt::format("{} {}", system.sysname, system.release);
}

AccountInfo& AccountInfo::inst() {
  static AccountInfo account;
  return account;
}
