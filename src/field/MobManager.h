#pragma once
#include "engine/Bundle.h"
#include "types/SeatNo.h"

class FieldPlayerController;

/// The monsters of the field.
class MobManager : public Component {
 public:
  static constexpr float drawMonsterDistance = 20;
  /// Once a monster stands there and is set up.
  Event<FieldPlayerController*> onAdd;
  using List = std::vector<Ref<FieldPlayerController>>;
  const List& spownMonsterList() const { return monsters; }

  FieldPlayerController* AddNewMob(SeatNo seat, int32_t summonerCharaNo, Vector3 position, Vector3 rotation);
  void RemoveSpownMonster(FieldPlayerController* monster);
  FieldPlayerController* FindSpownMonsterBySeatId(SeatNo seat) const;
  FieldPlayerController* GetFieldPlayerByScreenPosition(Vector2 scPos, float limDist, float adjustRadius,
                                                        const Function<bool(FieldPlayerController&)>& condition) const;
  void UpdateLifeBarPanel(bool updateName, bool updateIcon);
  /// Removes all monsters; the models used last stay loaded.
  void Reset();

  // --- models, by their names
  Asset GetMonsterMesh(const std::string& mesh);
  /// The same; a model that isn't there yet is being loaded from now on.
  Asset GetMonsterMeshOrLoad(const std::string& mesh);
  Task LoadMonsterResourceToCache(std::string mesh);
  void ClearCache() { models.clear(); }

  void OnUpdate() override;

 private:
  struct Model {
    std::string mesh;
    Asset asset;  // none while it is being loaded
  };
  Model* SearchMonsterModelCache(const std::string& mesh);
  static std::string ModelPath(const std::string& mesh);
  static bool IsGone(const FieldPlayerController& monster);
  static void UpdateRendering(FieldPlayerController& monster);
  List monsters;
  std::vector<Model> models;  // the newest first
  Ref<SceneObject> spownMonsterRoot;
};
