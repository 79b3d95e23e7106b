#include "settings/RecordStorageService.h"

#include "core/Format.h"
#include "data/DataAbstract.h"
#include "data/DataText.h"
#include "engine/KeyValueStore.h"

using Block = RecordStorageService::RecordBlock;

class LocalPrefsService : public RecordStorageService {
  RecordBlock GetRecordBlock(std::string key) const override { return {std::move(key), true}; }
};

std::unique_ptr<RecordStorageService> RecordStorageService::CreateLocalPrefsService() {
  return std::make_unique<LocalPrefsService>();
}
Block RecordStorageService::GetRecordBlock(std::string key) const { return {std::move(key), false}; }

bool Block::HasKey(const std::string& key) const { return keeps && KeyValueStore::Local().Has(ToFullKey(key)); }
void Block::Delete(const std::string& key) {
  if (keeps) KeyValueStore::Local().Delete(ToFullKey(key));
}
void Block::DeleteAll() {
  if (keeps) KeyValueStore::Local().DeleteAll();
}
void Block::Save() {
  if (keeps) KeyValueStore::Local().Save();
}

// --- values that the store knows itself

template <>
int32_t Block::Read(const std::string& key, const int32_t& defaultValue) const {
  return keeps ? KeyValueStore::Local().GetInt(ToFullKey(key), defaultValue) : defaultValue;
}
template <>
void Block::Write(const std::string& key, const int32_t& value) {
  if (keeps) KeyValueStore::Local().SetInt(ToFullKey(key), value);
}
template <>
float Block::Read(const std::string& key, const float& defaultValue) const {
  return keeps ? KeyValueStore::Local().GetFloat(ToFullKey(key), defaultValue) : defaultValue;
}
template <>
void Block::Write(const std::string& key, const float& value) {
  if (keeps) KeyValueStore::Local().SetFloat(ToFullKey(key), value);
}
template <>
std::string Block::Read(const std::string& key, const std::string& defaultValue) const {
  return keeps ? KeyValueStore::Local().GetText(ToFullKey(key), defaultValue) : defaultValue;
}
template <>
void Block::Write(const std::string& key, const std::string& value) {
  if (keeps) KeyValueStore::Local().SetText(ToFullKey(key), value);
}

// --- values that stand in these

template <>
uint8_t Block::Read(const std::string& key, const uint8_t& defaultValue) const {
  return static_cast<uint8_t>(Read<int32_t>(key, defaultValue));
}
template <>
void Block::Write(const std::string& key, const uint8_t& value) {
  Write<int32_t>(key, value);
}
template <>
int16_t Block::Read(const std::string& key, const int16_t& defaultValue) const {
  return static_cast<int16_t>(Read<int32_t>(key, defaultValue));
}
template <>
void Block::Write(const std::string& key, const int16_t& value) {
  Write<int32_t>(key, value);
}

template <>
bool Block::Read(const std::string& key, const bool& defaultValue) const {
  return ParseBool(Read<std::string>(key, {})).value_or(defaultValue);
}
template <>
void Block::Write(const std::string& key, const bool& value) {
  Write<std::string>(key, value ? "True" : "False");
}
template <>
int64_t Block::Read(const std::string& key, const int64_t& defaultValue) const {
  return ParseNumber<int64_t>(Read<std::string>(key, {})).value_or(defaultValue);
}
template <>
void Block::Write(const std::string& key, const int64_t& value) {
  Write(key, std::to_string(value));
}
template <>
double Block::Read(const std::string& key, const double& defaultValue) const {
  return ParseNumber<double>(Read<std::string>(key, {})).value_or(defaultValue);
}
template <>
void Block::Write(const std::string& key, const double& value) {
  Write(key, fmt::format("{}", value));
}
template <>
DateTime Block::Read(const std::string& key, const DateTime& defaultValue) const {
  return DataAbstract<>::ParseDateTime(Read<std::string>(key, {}), defaultValue);
}
template <>
void Block::Write(const std::string& key, const DateTime& value) {
  Write(key, FormatDate(value, "yyyy-MM-dd HH:mm:ss"));
}

template <>
Vector2 Block::Read(const std::string& key, const Vector2& defaultValue) const {
  return {Read(key + ".x", defaultValue.x), Read(key + ".y", defaultValue.y)};
}
template <>
void Block::Write(const std::string& key, const Vector2& value) {
  Write(key + ".x", value.x);
  Write(key + ".y", value.y);
}
template <>
Vector3 Block::Read(const std::string& key, const Vector3& defaultValue) const {
  return {Read(key + ".x", defaultValue.x), Read(key + ".y", defaultValue.y), Read(key + ".z", defaultValue.z)};
}
template <>
void Block::Write(const std::string& key, const Vector3& value) {
  Write(key + ".x", value.x);
  Write(key + ".y", value.y);
  Write(key + ".z", value.z);
}
