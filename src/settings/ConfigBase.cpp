#include "settings/ConfigBase.h"

#include "engine/KeyValueStore.h"

void OptionStore::number(int32_t& option, const std::string& key, int32_t initial) {
  switch (mode) {
    case Mode::Default:
      option = initial;
      break;
    case Mode::Load:
      option = KeyValueStore::Local().GetInt(key, option);
      break;
    case Mode::Save:
      KeyValueStore::Local().SetInt(key, option);
  }
}

void OptionStore::flag(bool& option, const std::string& key, bool initial) {
  int32_t value = option;
  number(value, key, initial);
  option = value == 1;
}

void OptionStore::pair(Vector2& option, const std::string& key, Vector2 initial) {
  if (mode == Mode::Default) option = initial;
  for (auto [part, end] : {std::pair{&option.x, "X"}, {&option.y, "Y"}}) {
    if (loading()) *part = KeyValueStore::Local().GetFloat(key + end, *part);
    if (saving()) KeyValueStore::Local().SetFloat(key + end, *part);
  }
}

void OptionStore::percent(float& option, const std::string& key, float initial) {
  // Without the hundredth, 0.29 would come back as 0.28.
  auto value = saving() ? static_cast<int32_t>(option * 100 + 0.01f) : 0;
  number(value, key, 0);
  if (loading()) option = static_cast<float>(value) * 0.01f;
  if (mode == Mode::Default) option = initial;
}

void ConfigBase::Load() {
  OptionStore store(OptionStore::Mode::Load);
  Values(store);
}

void ConfigBase::Save() {
  OptionStore store(OptionStore::Mode::Save);
  Values(store);
  KeyValueStore::Local().Save();
}

void ConfigBase::Default() {
  OptionStore store(OptionStore::Mode::Default);
  Values(store);
}
