/*
 * Pairs the rows of a pulldown with the caller's keys through keyList, whose order matches the
 * rows. AddOptions fills both and must run before a key can be chosen or read. A choice comes in
 * as an index through changed and leaves as a key through onValueChanged.
 */
#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// Gives the choices of the pulldown on its object a key each.
template <class Key>
class DropdownWrapper : public Component {
 public:
  Ref<Dropdown> dropdown;
  Function<void(Key)> onValueChanged;

  void AddOptions(const std::vector<std::pair<Key, std::string>>& options, std::optional<Key> defaultKey = {}) {
    // Clearing drops every listener, so a second call doesn't add the handler twice.
    dropdown->changed.Clear();
    keyList.clear();
    std::vector<std::string> texts;
    for (auto& [key, text] : options) keyList.push_back(key), texts.push_back(text);
    dropdown->options(std::move(texts));
    // The -1 for a default that isn't listed becomes the first row.
    dropdown->SetSilently(defaultKey ? std::max(0, IndexOf(*defaultKey)) : 0);
    if (!keyList.empty()) dropdown->changed.Add(this, &DropdownWrapper::OnValueChanged);
  }
  void OnValueChanged(int index) {
    if (index >= 0 && static_cast<size_t>(index) < keyList.size()) onValueChanged(keyList[index]);
  }
  /// Reports the present choice again.
  void Call() { dropdown->changed(dropdown->value()); }
  /// Chooses this one and reports it, also when it was chosen already.
  void Call(Key key) {
    int index = IndexOf(key);
    if (index < 0) return;
    dropdown->SetSilently(index);
    Call();
  }
  std::optional<Key> GetKey() const {
    // A value of -1 turns into a huge size_t, so the one comparison below also rejects negative
    // values.
    auto index = static_cast<size_t>(dropdown->value());
    return index < keyList.size() ? std::optional(keyList[index]) : std::nullopt;
  }
  void Widgets(Template& t) override { t.own(dropdown, "dropdown"); }

 private:
  int IndexOf(const Key& key) const {
    auto found = std::ranges::find(keyList, key);
    return found == keyList.end() ? -1 : static_cast<int>(found - keyList.begin());
  }
  std::vector<Key> keyList;
};
