#include "engine/KeyValueStore.h"

#include <sqlite3.h>

#include "engine/Configuration.h"

namespace engine {
namespace {

struct StoreError : std::runtime_error {
  int code;
  explicit StoreError(sqlite3* database) : runtime_error(sqlite3_errmsg(database)), code(sqlite3_errcode(database)) {}
  /// Whatever isn't the device's fault is the file's.
  bool damaged() const {
    constexpr int ofDevice[] = {SQLITE_BUSY, SQLITE_LOCKED,   SQLITE_FULL,  SQLITE_READONLY,
                                SQLITE_PERM, SQLITE_CANTOPEN, SQLITE_IOERR, SQLITE_NOMEM};
    return !std::ranges::count(ofDevice, code);
  }
};

}  // namespace

struct KeyValueStore::Database {
  sqlite3* handle = nullptr;
  ~Database() { sqlite3_close(handle); }
  void Open(const std::filesystem::path& file) {
    Check(sqlite3_open(file.c_str(), &handle));
    sqlite3_busy_timeout(handle, 100);
    // Changes are appended to a journal, so saving doesn't wait for the disk.
    Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
        "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
  }
  /// Only the file itself, without its journal, which needs room.
  void OpenToRead(const std::filesystem::path& file) {
    std::string address = "file:";
    for (char c : file.string()) {
      bool special = c == '%' || c == '?' || c == '#';
      address += special ? fmt::format("%{:02x}", static_cast<int>(c)) : std::string(1, c);
    }
    Check(
        sqlite3_open_v2((address + "?immutable=1").c_str(), &handle, SQLITE_OPEN_READONLY | SQLITE_OPEN_URI, nullptr));
  }
  void Check(int result) const {
    if (result != SQLITE_OK && result != SQLITE_DONE) throw StoreError(handle);
  }
  void Run(const char* commands) const { Check(sqlite3_exec(handle, commands, nullptr, nullptr, nullptr)); }
};

namespace {

struct Statement {
  sqlite3_stmt* handle = nullptr;
  Statement(sqlite3* database, const char* text) { sqlite3_prepare_v2(database, text, -1, &handle, nullptr); }
  ~Statement() { sqlite3_finalize(handle); }
  Statement(const Statement&) = delete;

  void Bind(int place, int32_t value) { sqlite3_bind_int(handle, place, value); }
  void Bind(int place, float value) { sqlite3_bind_double(handle, place, value); }
  void Bind(int place, const std::string& value) {
    sqlite3_bind_text(handle, place, value.data(), static_cast<int>(value.size()), SQLITE_STATIC);
  }
  std::string Text(int column) {
    auto* text = reinterpret_cast<const char*>(sqlite3_column_text(handle, column));
    return {text, static_cast<size_t>(sqlite3_column_bytes(handle, column))};
  }
};

}  // namespace

KeyValueStore::KeyValueStore(std::filesystem::path place) : file(std::move(place)) {
  auto open = [this](auto how) -> std::optional<StoreError> {
    values.clear();
    auto opened = std::make_unique<Database>();
    try {
      (opened.get()->*how)(file);
      ReadAll(*opened);
    } catch (const StoreError& error) {
      LogError("the local store {}: {}", file.string(), error.what());
      return error;
    }
    if (how == &Database::Open) database = std::move(opened);
    return {};
  };
  auto error = open(&Database::Open);
  if (!error) return;
  if (!error->damaged()) {
    if (std::filesystem::exists(file)) open(&Database::OpenToRead);
    return;
  }
  lostAll = true;
  std::error_code ignored;
  std::filesystem::rename(file, file.string() + ".damaged", ignored);
  for (auto journal : {"-wal", "-shm"}) std::filesystem::remove(file.string() + journal, ignored);
  open(&Database::Open);
}
KeyValueStore::~KeyValueStore() = default;

KeyValueStore& KeyValueStore::Local() {
  if (!local) local = std::make_unique<KeyValueStore>(Configuration::DataFolder() / "local.db");
  return *local;
}

void KeyValueStore::ReadAll(Database& from) {
  Statement rows(from.handle, "SELECT key, value FROM entries");
  int result;
  while ((result = sqlite3_step(rows.handle)) == SQLITE_ROW) {
    Value& value = values[rows.Text(0)];
    switch (sqlite3_column_type(rows.handle, 1)) {
      case SQLITE_INTEGER:
        value = sqlite3_column_int(rows.handle, 1);
        break;
      case SQLITE_TEXT:
        value = rows.Text(1);
        break;
      default:
        value = static_cast<float>(sqlite3_column_double(rows.handle, 1));
    }
  }
  from.Check(result);
}

void KeyValueStore::Set(std::string_view key, Value value) {
  auto found = values.find(key);
  if (found != values.end() && found->second == value) return;
  values.insert_or_assign(std::string(key), std::move(value));
  changed.emplace(key);
}

void KeyValueStore::Delete(std::string_view key) {
  auto found = values.find(key);
  if (found == values.end()) return;
  values.erase(found);
  changed.emplace(key);
}

void KeyValueStore::DeleteAll() {
  values.clear();
  changed.clear();
  cleared = true;
}

bool KeyValueStore::Save() {
  if (changed.empty() && !cleared) return true;
  try {
    if (!database) {
      auto opened = std::make_unique<Database>();
      opened->Open(file);
      database = std::move(opened);
    }
    database->Run("BEGIN IMMEDIATE");
    if (cleared) database->Run("DELETE FROM entries");
    Statement write(database->handle, "INSERT OR REPLACE INTO entries VALUES (?, ?)");
    Statement remove(database->handle, "DELETE FROM entries WHERE key = ?");
    for (auto& key : changed) {
      auto found = values.find(key);
      Statement& statement = found == values.end() ? remove : write;
      statement.Bind(1, key);
      if (found != values.end()) std::visit([&](auto& value) { statement.Bind(2, value); }, found->second);
      database->Check(sqlite3_step(statement.handle));
      sqlite3_reset(statement.handle);
    }
    database->Run("COMMIT");
  } catch (const std::exception& error) {
    if (!std::exchange(failing, true)) LogError("the local store can't be saved: {}", error.what());
    if (database) sqlite3_exec(database->handle, "ROLLBACK", nullptr, nullptr, nullptr);
    return false;
  }
  changed.clear();
  cleared = failing = false;
  return true;
}

}  // namespace engine
