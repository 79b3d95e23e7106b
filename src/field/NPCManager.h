/*
 * Keeps the list of a field's NPCs and takes each from an empty object to a loaded model,
 * announcing it through onAdd before the model is there. Holders of npcList can meet Refs that
 * have died since the last OnUpdate, so they must test them.
 */
#pragma once

class NPCController;
struct NPCElement;

/// The people of the field.
class NPCManager : public Component {
 public:
  static constexpr auto DEFAULT_NPC_MODEL_PATH = "npc/f_mng_0001/f_mng_0001_low";
  Event<NPCController*> onAdd;
  const std::vector<Ref<NPCController>>& npcList() const { return people; }

  /// Null where it isn't shown in this language. `InitEmptyNPCTask` gives it its model.
  NPCController* CreateEmptyNPC(const NPCElement* element);
  Task InitEmptyNPCTask(Function<void(NPCController*)> callback, Ref<NPCController> npc);
  TaskHandle<void> AddNewNPCStart(Function<void(NPCController*)> callback, const NPCElement* element);
  Task AddNPCTask(Function<void(NPCController*)> callback, const NPCElement* element);
  NPCController* GetFieldPlayerByScreenPosition(Vector2 scPos, float limDist, float adjustRadius,
                                                const Function<bool(NPCController&)>& condition) const;
  void Reset();

  void OnUpdate() override;

 private:
  Task LoadModel(Ref<NPCController> npc);
  Task BuildCustomModel(Ref<NPCController> npc);
  std::vector<Ref<NPCController>> people;
  // Handed to SceneRoot as the parent slot whenever an NPC object is created.
  Ref<SceneObject> spownNpcRoot;
  // Seconds of real time since the last visibility check.
  float checkTime = 0;
};
