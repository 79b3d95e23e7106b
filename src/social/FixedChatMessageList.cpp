#include "social/FixedChatMessageList.h"

#include "engine/KeyValueStore.h"

void FixedChatMessageList::LoadAll() {
  for (size_t i = 0; i < data.size(); ++i) {
    auto usual = static_cast<StringTable::TableData>(firstDefault + i);
    std::string key = PrefsKey + std::to_string(i);
    auto& store = KeyValueStore::Local();
    data[i] = store.Has(key) ? store.GetText(key) : StringTable::GetStringTable(usual);
  }
  onEdited(data);
}

void FixedChatMessageList::SaveAll(std::span<const std::string> messages) {
  for (size_t i = 0; i < std::min(messages.size(), data.size()); ++i) {
    KeyValueStore::Local().SetText(PrefsKey + std::to_string(i), data[i] = messages[i]);
  }
  onEdited(data);
}
