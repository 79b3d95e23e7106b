#include "skills/ShortcutButtons.h"

std::string ShortcutButtons::resourcePath() { return "UGUI/MainUI/ShortcutButtons"; }
void ShortcutButtons::SetScale(Vector2) { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::SetOffset(Vector2) { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::active(bool) { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::Init() { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::RegistEvent() { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::UnregistEvent() { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::UpdateSetting(const MainUIConfig&) { NotBuilt("the shortcut buttons"); }
void ShortcutButtons::OnCreated() {}
void ShortcutButtons::Widgets(Template&) {}
