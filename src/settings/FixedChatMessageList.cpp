#include "settings/FixedChatMessageList.h"

#include "core/StringTable.h"
#include "engine/KeyValueStore.h"

FixedChatMessageList::Messages FixedChatMessageList::GetDefault() const {
  Messages usual;
  for (size_t i = 0; i < usual.size(); ++i) usual[i] = Say(fmt::format("OptionChatSettingUI{}", firstDefault + i));
  return usual;
}

void FixedChatMessageList::LoadAll() {
  data = GetDefault();
  for (size_t i = 0; i < data.size(); ++i) {
    data[i] = KeyValueStore::Local().GetText(PrefsKey + std::to_string(i), data[i]);
  }
  onEdited(data);
}

void FixedChatMessageList::SaveAll(std::span<const std::string> messages) {
  for (size_t i = 0; i < std::min(messages.size(), data.size()); ++i) {
    KeyValueStore::Local().SetText(PrefsKey + std::to_string(i), data[i] = messages[i]);
  }
  KeyValueStore::Local().Save();
  onEdited(data);
}
