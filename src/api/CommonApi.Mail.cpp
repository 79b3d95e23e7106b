#include "api/CommonApi.h"

void CommonApi::NotifyMailRecieveTask(MailBoxCategory) { NotBuilt("the notice of a new mail"); }
SceneObject* CommonApi::CreateLogoutDialog(Function<void(bool)>) { return NotBuilt("logging out"), nullptr; }
void CommonApi::LogoutTask() { NotBuilt("logging out"); }
