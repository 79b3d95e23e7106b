#pragma once
#include "ui/framework/SpritePackManager.h"

class UiParticles;

/// Where flying money lands: a display that counts up from its old amounts to the new ones.
struct IMoneyAndGemParts {
  virtual ~IMoneyAndGemParts() = default;
  virtual Vector3 GetMoneyIconPosition() = 0;
  virtual Vector3 GetGemIconPosition() = 0;
  virtual void StartEffect() = 0;
  /// 0 shows the old amount, 1 the new one.
  virtual void UpdateMoneyEffect(float rate) = 0;
  virtual void SetMoneyIconScale(float rate) = 0;
  virtual void UpdateGemEffect(float rate) = 0;
  virtual void SetGemIconScale(float rate) = 0;
  virtual void EndEffect() = 0;
};

struct AcquisitionOptions {
  std::optional<Vector3> goldStartPos, jewelStartPos;
  float size = 0.5f;
  bool update = true;                    ///< asks the servers for the new balances first
  Ref<IMoneyAndGemParts> targetUI = {};  ///< without one, the display that is seen
};

/// Coins and gems that fly to the player's money.
class AcquisitionEffect : public Component {
 public:
  static void CreateEffect(int64_t gold, int64_t jewel, AcquisitionOptions options = {});
  void OnCreated() override;
  void OnLateUpdate() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  struct Stream {
    Ref<UiParticles> flying, landed;
    SpritePackManager::SpritePtr sprite;
    Vector2 end;
    int totalCount = 0;  ///< 0: there is none of it
    float rate = 0;      ///< the part that has landed
    float scale = 1, toScale = 1;
  };
  Task SetUp(int64_t gold, int64_t jewel, AcquisitionOptions options);
  void Start(Stream& stream, int64_t amount, Vector3 target, std::optional<Vector3> from, float size);
  void Advance(Stream& stream);
  Stream money, gems;
  Ref<IMoneyAndGemParts> moneyAndGem;
  bool initialized = false, isEnd = false;
};
