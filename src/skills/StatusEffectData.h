#pragma once

/// The icons of a character's buffs, changed values and conditions. It knows nothing of what they mean.
class StatusEffectData {
 public:
  struct Element {
    int32_t id = 0;
    std::string texName;  ///< the icon's sprite
    double endTime = 0;   ///< real seconds; 0: it stays
    double remainTime() const { return endTime - frameClock.realTime; }
  };
  OrderedMap<int32_t, Element> dictionary;
  Event<const Element&> onAddStatusEffect;
  Event<int32_t> onRemoveStatusEffect;

  /// An icon that is there already stays as it is. Without a time it stays until it is deleted.
  void Add(int32_t id, const std::string& texName, float dispTime);
  void AddBuff(int32_t, int32_t index, const std::string& texName, float dispTime) {
    Add(index + 1, texName, dispTime);
  }
  void AddStatusValue(int32_t id, const std::string& texName) { Add(id, texName, 0); }
  void AddCondition(int32_t id, const std::string& texName, float dispTime) { Add(id, texName, dispTime); }
  void Delete(int32_t id);
  void DeleteBuff(int32_t, int32_t index) { Delete(index + 1); }
  void DeleteStatusValue(int32_t id) { Delete(id); }
  void DeleteCondition(int32_t id) { Delete(id); }
  /// Removes what has run out.
  void Update();
  void OnRevive();
  void Clear();

 private:
  std::vector<int32_t> ids() const;
};
