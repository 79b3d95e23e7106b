#pragma once
#include "data/DataAbstract.h"

struct ConstElement {
  std::string const_name;
  std::array<std::string, 3> value;
  void Columns(TableRow& row);

  /// The cell as a number, truth value or text. Nothing when it is empty or holds no such value.
  template <class T>
  std::optional<T> GetValueTry(size_t index = 0) const;
  template <class T>
  T GetValue(size_t index, const T& defaultValue) const {
    return GetValueTry<T>(index).value_or(defaultValue);
  }
  /// The first cells, each with its own default.
  template <class... T>
  std::tuple<T...> GetValue(const std::tuple<T...>& defaults) const {
    return [&]<size_t... column>(std::index_sequence<column...>) {
      return std::tuple<T...>{GetValue(column, std::get<column>(defaults))...};
    }
    (std::index_sequence_for<T...>());
  }
};

/// The named constants of the game. Features read their own with `GetValue`; those that many need are fields:
/// `constData.rareDropRank()`.
class ConstData : public DataAbstract<ConstElement> {
 public:
  ConstData();

  const ConstElement* Find(std::string_view const_name);
  /// A list has a record for each entry.
  List FindList(std::string_view const_name);
  template <class T>
  T GetValue(std::string_view const_name, const T& defaultValue = T()) {
    return GetValue(const_name, 0, defaultValue);
  }
  template <class T>
  T GetValue(std::string_view const_name, size_t index, const T& defaultValue) {
    auto* element = Find(const_name);
    return element ? element->GetValue(index, defaultValue) : defaultValue;
  }
  std::string GetValue(std::string_view const_name, const char* defaultValue) {
    return GetValue(const_name, 0, std::string(defaultValue));
  }
  /// The cells up to the last one that is filled.
  template <class T>
  std::vector<T> GetValue(std::string_view const_name, const std::vector<T>& defaultValue);
  /// The default as a whole, unless all three cells are filled.
  Vector3 GetVector3(std::string_view const_name, Vector3 defaultValue);

 private:
  TableIndex<std::unordered_map<std::string_view, const ConstElement*>> names;

  template <class Value>
  class Constant {
   public:
    Constant(ConstData* table, const char* key, Value defaultValue = {}, size_t index = 0)
        : table(table), key(key), defaultValue(std::move(defaultValue)), index(index) {}
    Constant(const Constant&) = delete;
    const Value& operator()() const {
      return value.Get(*table, [this] { return Read(); });
    }
    operator const Value&() const { return (*this)(); }

   protected:
    ~Constant() = default;
    virtual Value Read() const = 0;

    ConstData* const table;
    const char* const key;
    const Value defaultValue;
    const size_t index;

   private:
    mutable TableIndex<Value> value;
  };

 public:
  /// Several types stand for the first columns of one record, a single one for any column.
  template <class... T>
  class ConstValue : public Constant<std::tuple<T...>> {
    using Constant<std::tuple<T...>>::Constant;
    std::tuple<T...> Read() const override {
      auto* element = this->table->Find(this->key);
      return element ? element->GetValue(this->defaultValue) : this->defaultValue;
    }
  };
  template <class T>
  class ConstValue<T> : public Constant<T> {
    using Constant<T>::Constant;
    T Read() const override { return this->table->GetValue(this->key, this->index, this->defaultValue); }
  };
  class ConstValueVector3 : public Constant<Vector3> {
    using Constant::Constant;
    Vector3 Read() const override { return table->GetVector3(key, defaultValue); }
  };
  class ConstValueColor : public Constant<Color> {
    using Constant::Constant;
    Color Read() const override;
  };
  /// One entry for each record with the key.
  template <class... T>
  class ConstValues : public Constant<std::vector<std::tuple<T...>>> {
    using Constant<std::vector<std::tuple<T...>>>::Constant;
    std::vector<std::tuple<T...>> Read() const override {
      std::vector<std::tuple<T...>> entries;
      for (auto* element : this->table->FindList(this->key)) entries.push_back(element->GetValue(std::tuple<T...>()));
      return entries.empty() ? this->defaultValue : entries;
    }
  };
  /// A list in one cell: "1,2,3".
  template <class T>
  class ConstValuesSplit : public Constant<std::vector<T>> {
    using Constant<std::vector<T>>::Constant;
    std::vector<T> Read() const override;
  };

  ConstValue<int32_t> updateCollisionFrameRate{this, "ClientConst_CollisionFrameRate",
                                               60};  ///< updates of hit volumes in a second
  ConstValue<float> portalTouchInterval{this, "ClientConst_PortalTouchInterval", 5};
  ConstValue<int32_t> mobDispMaxCount{this, "MobDispMaxCount", 25};
  ConstValue<int32_t> effectCashCount{this, "ClientConst_EffectCashCount", 300};
  ConstValue<float> resourcesReleaseInterval{this, "ClientConst_ResourcesReleaseInterval", 300000};  ///< milliseconds
  ConstValue<int32_t> resourcesReleaseThresholdCount{this, "ClientConst_ResourcesReleaseThresholdCount",
                                                     100};  ///< accesses to bundles between two clean-ups
  ConstValue<bool> ignoreResourceBundleVersion{this, "ClientConst_IgnoreResourceBundleVersion"};
  ConstValue<float> lifebarDisplayDistance{this, "ClientConst_LifebarDisplayDistance", 10};
  ConstValue<int32_t> mobModelCashCount{this, "ClientConst_MobModelCashCount", 50};

  // Seconds of invincibility.
  ConstValue<float> invinciblePvpFieldIn{this, "PvFieldInInvincibleTime", 5};
  ConstValue<float> invinciblePvpRevive{this, "PvInvincibleTime", 5};
  ConstValue<float> invincibleDungeonFieldIn{this, "DungeonInvincibleTimeFieldIn", 5};
  ConstValue<float> invincibleDungeonRevive{this, "DungeonInvincibleTimeRevive", 5};
  ConstValue<float> invincibleFieldIn{this, "InvincibleTimeFieldIn", 5};
  ConstValue<float> invincibleRevive{this, "InvincibleTimeRevive", 5};

  ConstValue<bool> enableShortNumberDigit{this, "EnableShortNumberDigit"};

  // The follow camera.
  ConstValueVector3 quarterViewAngle{this, "QuarterViewAngle", {30, 130, 0}};
  ConstValue<float> quarterViewDistanceMin{this, "QuarterViewDistance", 13};
  ConstValue<float> quarterViewDistanceMax{this, "QuarterViewDistance", 13, 1};
  ConstValue<float> quarterViewFOV{this, "QuarterViewFOV", 60};

  // Where players and cameras stand. Angles are in degrees, offsets lie between team members.
  ConstValueVector3 homePlayerPosition{this, "HomePlayerPosition"};
  ConstValueVector3 homePlayerAngle{this, "HomePlayerAngle"};
  ConstValueVector3 lobbyPlayerPosition{this, "LobbyPlayerPosition", {0, -1.9f, -42.5f}};
  ConstValueVector3 lobbyPlayerOffset{this, "LobbyPlayerOffset", {1.2f, 0, 0}};
  ConstValueVector3 lobbyPlayerAngle{this, "LobbyPlayerAngle"};
  ConstValueVector3 homeCameraPosition{this, "HomeCameraPosition", {0, 1, 4}};
  ConstValueVector3 homeCameraAngle{this, "HomeCameraAngle", {-5, 180, 0}};
  ConstValueVector3 lobbyCameraPosition{this, "LobbyCameraPosition", {0, -0.8f, -37.4f}};
  ConstValueVector3 lobbyCameraAngle{this, "LobbyCameraAngle", {-5, 180, 0}};
  ConstValueVector3 pvPvEPreparationCameraPosition{this, "PvPvEPreparationCameraPosition", {0, 1.1f, 3.5f}};
  ConstValueVector3 pvPvEPreparationCameraAngle{this, "PvPvEPreparationCameraAngle", {0, 180, 0}};
  ConstValueVector3 pvPvEPreparationPlayerPosition{this, "PvPvEPreparationPlayerPosition"};
  ConstValueVector3 pvPvEPreparationPlayerAngle{this, "PvPvEPreparationPlayerAngle"};
  ConstValueVector3 pvPvEPreparationPlayerOffset{this, "PvPvEPreparationPlayerOffset", {1.2f, 0, 0}};
  ConstValueVector3 arenaResultCameraPosition{this, "Arena_ResultCameraPosition", {0, 1.1f, 3.5f}};
  ConstValueVector3 arenaResultCameraAngle{this, "Arena_ResultCameraAngle", {0, 180, 0}};
  ConstValueVector3 arenaResultPlayerPosition{this, "Arena_ResultPlayerPosition"};
  ConstValueVector3 arenaResultPlayerAngle{this, "Arena_ResultPlayerAngle"};
  ConstValueVector3 arenaResultPlayerOffset{this, "Arena_ResultPlayerOffset", {1.2f, 0, 0}};

  ConstValue<float> darknessScale{this, "DarknessScale", 1};
  ConstValue<int32_t> pvPvEBattleRoyalObjectDeadBodyNo{this, "PvPvEBattleRoyalObjectDeadBodyNo", 9999};
  ConstValuesSplit<int32_t> dungeonShortcutItemNos{this, "DungeonShortcutItems", {100000002}};
  ConstValue<int32_t> rareDropRank{this, "RareDropThresholdItemRank", 3};
  ConstValue<float> playerRunSpeedBase{this, "PlayerRunSpeedBase", 4.9f};
  ConstValue<float> playerWalkSpeedBase{this, "PlayerWalkSpeedBase", 2};
  ConstValueVector3 autoApproachSetting{
      this,
      "PlayerAutoApproachSetting",
      {12, 0, 1}};  ///< speed, time until a move cancels it, distance at which it ends

  // Map pins.
  ConstValue<float, std::string> mapPin_NearEnemy{this, "MapPin_NearEnemy", {10, "treasure"}};  ///< seconds, icon
  ConstValue<float, std::string> mapPin_Destination{this, "MapPin_Destination", {10, "treasure"}};
  ConstValue<float, std::string> mapPin_InteractObject{this, "MapPin_InteractObject", {10, "treasure"}};
  ConstValue<float, std::string> mapPin_DeadBody{this, "MapPin_DeadBody", {10, ""}};

  ConstValues<int32_t, float> goldBoostItems{this, "GoddessItem"};  ///< item, rate
  ConstValues<int32_t, int32_t> auctionEquipTierBuyConditionAchieveID{
      this, "AuctionEquipTierBuyConditionAchieveID"};  ///< tier, achievement

  // Categories of the paid shop.
  ConstValue<std::string> addGemCategoryCode{this, "AddGemCategoryCode"};
  ConstValue<std::string> soloDungeonCategoryCode{this, "SoloDungeonCategoryCode"};
  ConstValue<std::string> goddessCategoryCode{this, "GoddessCategoryCode"};
  ConstValue<std::string> relotteryRecoverCategoryCode{this, "RelotteryCategoryCode"};

  // Music.
  ConstValue<std::string, std::string> resulBGM{this, "PvPvEBattleRoyalResultBGM"};         ///< won, lost
  ConstValues<float, std::string> dungeonBGMOverrides{this, "PvPvEBattleRoyalPlayingBGM"};  ///< seconds left, music
  ConstValue<std::string, std::string> tutorialTalkBGM{this, "Tutorial_TalkBGM"};           ///< music, ambient sound
  ConstValue<std::string, std::string> tutorialIntroBGM{this, "Tutorial_IntroBGM"};         ///< music, ambient sound

  ConstValueColor silhouetteColorMob{this, "SilhouetteColorMob", colors::clear};
  ConstValueColor silhouetteColorPartyMember{this, "SilhouetteColorPartyMember", colors::clear};
  ConstValueColor silhouetteColorPlayer{this, "SilhouetteColorPlayer", colors::clear};

  // Seconds of the rooms' count-downs.
  ConstValue<float> dungeonCountDownEmotionStartTime{this, "PvPvEBattleRoyal_WarpEmotionStartTimeSec", 7};
  ConstValue<float> dungeonCountDownStartTime{this, "PvPvEBattleRoyal_AllJoinedStartWaitTimeSec", 10};
  ConstValue<int32_t> arenaCountDownStartMilliseconds{this, "Arena_AllJoinedStartWaitTimeMS", 10000};
  ConstValue<float> dungeonForceGiveUpTime{this, "PvPvEBattleRoyal_ForceGiveUpTimeoutSec", 5};

  ConstValue<float> dungeonRericItemDexpUpRate{this, "PvPvEBattleRoyal_RericItemDexpUpRate",
                                               1};  ///< percent for each relic
  ConstValues<int32_t, std::string> conditionPopup_EquipBreakCount{
      this, "ConditionPopup_EquipBreakCount"};  ///< broken pieces, help page
  ConstValue<int32_t> arenaReceptionFieldNo{this, "Arena_ReceptionFieldNo", 10107};

  float arenaCountDownStartTime() { return arenaCountDownStartMilliseconds / 1000.f; }
  float autoApproachSpeed() { return autoApproachSetting().x; }
  float autoApproachCancelTime() { return autoApproachSetting().y; }
  float autoApproachDestThreshold() { return autoApproachSetting().z; }
  const std::string& resulBGM_Win() { return std::get<0>(resulBGM()); }
  const std::string& resulBGM_Lose() { return std::get<1>(resulBGM()); }
  /// Characters of other teams have none.
  std::optional<Color> silhouetteColorOther() { return {}; }
  /// The rate by which the item raises the gold that is found; 0 for other items.
  float GetGoldBoostItemEffect(int32_t itemNo);
  /// Empty when no page explains this count.
  std::string GetEquipBreakHelpUrl(int32_t count);
  /// How characters celebrate and mourn an arena match by default.
  int32_t arenaWinEmotionNo() { return ArenaEmotionNo("1", 15); }
  int32_t arenaLoseEmotionNo() { return ArenaEmotionNo("0", 13); }

 private:
  int32_t ArenaEmotionNo(std::string_view won, int32_t defaultNo);
};
