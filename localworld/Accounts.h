#pragma once
#include "net/messages/Account.h"
#include "net/messages/Equipment.h"
#include "net/messages/Inventory.h"

namespace localworld {

struct Character {
  ChrListResponsePacket::LoginCharacterInfo info;
  Vector3 position;
  float angle = 0;
  void Fields(Wire& w);
};

struct Container {
  InventoryType type{};
  int32_t capacity = 100;
  std::vector<InventoryListResponsePacket::Bag> items;
  void Fields(Wire& w);
};

struct Account {
  std::string unique_id;
  std::vector<Character> characters;
  std::vector<Container> containers;
  int64_t money = 50000;
  EquipListResponsePacket equipment;
  std::map<int32_t, EquipSetLoadResponse> equipSets;  ///< by number
  void Fields(Wire& w);

  Container& Items(InventoryType type);
  /// Into the container where such items are kept, unless another is named.
  const InventoryListResponsePacket::Bag& Give(int32_t itemNo, int32_t count, std::optional<InventoryType> type = {});
};

/// Everybody who has ever signed in. With a file they are there again the next time.
class Accounts {
 public:
  explicit Accounts(std::filesystem::path file);
  /// A new account starts with a few things in its bag.
  Account& SignIn(const std::string& unique_id);
  void Save();

 private:
  void Fields(Wire& w);
  std::filesystem::path file;
  std::vector<std::unique_ptr<Account>> accounts;  // clients point at them
};

}  // namespace localworld
