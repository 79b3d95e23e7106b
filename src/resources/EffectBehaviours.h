#pragma once
#include "engine/Particles.h"

// What templates of effects carry to make them behave. Their fields come with the templates.

/// Named moments of an effect, for the screens that play it.
class EventTime : public Component {
 public:
  struct Element {
    std::string name;
    float time = 0;
  };
  std::vector<Element> eventElements;
  void Widgets(Template& t) override;
};

/// Stays with the local player, and shows what is below while the player lives.
class PlayerPursuit : public Component {
 public:
  void OnCreated() override;
  void OnLateUpdate() override { Follow(false); }

 private:
  void Follow(bool first);
  bool isActive = false;
};

/// Lets particles start on a character's body.
class SkinnedMeshShape : public Component {
 public:
  std::vector<Ref<ParticleSystem>> particles;
  void SetSkinnedMeshRenderer(SkinnedMeshRenderer* skinnedMesh) { StartOn(skinnedMesh); }
  void SetMeshRenderer(MeshRenderer* meshRenderer) { StartOn(meshRenderer); }
  void Widgets(Template& t) override;

 private:
  void StartOn(Renderer* surface);
};

/// Shows a frozen copy of a character, after a while.
class SkinnedMeshToMeshFilter : public Component {
 public:
  std::vector<Ref<MeshRenderer>> meshFilters;
  float bakeTime = 0;
  void SetSkinnedMeshRenderer(SkinnedMeshRenderer* skinnedMesh);
  void SetMeshRenderer(MeshRenderer* mesh);
  void OnCreated() override { startTime = frameClock.gameTime; }
  void OnLateUpdate() override;  // whoever it follows has moved
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  Ref<SkinnedMeshRenderer> skinnedMeshRenderer;
  Ref<MeshRenderer> meshRenderer;
  double startTime = 0;
  std::shared_ptr<Mesh> bakedMesh;
};

class activateWithDelay : public Component {
 public:
  Ref<SceneObject> activateThis;
  float delay = 2;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  float delayTime = 0;
};

/// Scales an effect, but for some parts on some axes.
class ApplyScaleToChildren : public Component {
 public:
  std::vector<Ref<SceneObject>> ignoreChildren;
  std::string ignoredAxes;  ///< one word for each of them, such as "y xz"
  void SetScale(float scale);
  void Widgets(Template& t) override;
};

/// Faces the camera, or turns to it about the vertical axis only.
class BillBoardObject : public Component {
 public:
  bool m_yRotation = false;
  /// The main one when none was set.
  Camera* TargetCamera() const { return targetCamera ? targetCamera.get() : Camera::main(); }
  void TargetCamera(Camera* value) { targetCamera = value; }
  void OnLateUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Camera> targetCamera;
};

class CustomBillBoardObject : public Component {
 public:
  enum class BillBoardType : int32_t {
    Parallel,
    ParallelSyncUp,
    ParallelX,
    ParallelY,
    LookAt,
    LookAtSyncUp,
    LookAtAxisX,
    LookAtAxisY
  };
  Ref<SceneObject> m_billBoardObject, m_targetCameraObject;
  BillBoardType m_billBoardType = BillBoardType::ParallelSyncUp;
  Task OnStarted() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};

/// Shows an object later than itself.
class DelayStartObject : public Component {
 public:
  Ref<SceneObject> TargetObject;
  float DelayTime = 0;
  Task OnStarted() override;
  void OnFixedUpdate() override;
  void Widgets(Template& t) override;

 private:
  float elapsedTime = 0;
};

/// Ends its object some seconds after it was made.
class DeadTime : public Component {
 public:
  float deadTime = 0;
  void OnCreated() override { DestroyAfter(&object(), deadTime); }
  void Widgets(Template& t) override;
};

class destroyThisTimed : public Component {
 public:
  float destroyTime = 5;
  Task OnStarted() override;
  void Widgets(Template& t) override;
};

/// What an animated effect's surface looks like right now.
class EffectMaterialProperty : public Component {
 public:
  Ref<Renderer> targetRenderer;
  Vector4 tilingOffset{1, 1, 0, 0};
  float tintColorAlpha = 1, distortionPower = 1;
  Vector2 scrollSpeed;
  void Apply();
  void Widgets(Template& t) override;

 private:
  std::optional<Color> tintColor;
};

/// Applies them each frame, or each second one where the graphics are set lower.
class EffectMaterialPropertyController : public Component {
 public:
  std::vector<Ref<EffectMaterialProperty>> properties;
  void OnCreated() override;
  void OnLateUpdate() override;
  void Widgets(Template& t) override;

 private:
  static inline bool halfUpdateFlg = false;
  std::optional<bool> updateNow;
};

/// Lays particles along their way.
class EmissionRotationAdjustment : public Component {
 public:
  void OnCreated() override;
  void OnUpdate() override;

 private:
  Ref<ParticleSystem> ps;
};

/// Looks at the main camera while it is seen.
class FuelCellGlowLookAt : public Component {
 public:
  void OnUpdate() override;
};

// --- movement and particles

class moveThis : public Component {
 public:
  float translationSpeedX = 0, translationSpeedY = 1, translationSpeedZ = 0;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};

/// Ends its object once all particles below it are gone.
class ParticleController : public Component {
 public:
  bool AutoDestroy = false;
  std::vector<Ref<ParticleSystem>> ParticleSystemTable;
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  static constexpr int NestLimit = 10;
  void Collect(SceneObject& parent, int level);
};

class ParticleScale : public Component {
 public:
  float particleScale = 1;
  Task OnStarted() override;
  void Widgets(Template& t) override;
};

/// Starts its particles some seconds after it was switched on.
class ParticleStartTime : public Component {
 public:
  float m_waitTime_Second = 0;
  void OnEnabled() override;
  void Widgets(Template& t) override;
};

/// Spawns copies of its templates, one after the other.
class TemplateGenerator : public Component {
 public:
  std::vector<Ref<SceneObject>> createThis;
  int32_t thisManyTimes = 3;
  float overThisTime = 1;
  float xWidth = 0, yWidth = 0, zWidth = 0;
  float xRotMax = 0, yRotMax = 180, zRotMax = 0;
  bool allUseSameRotation = false, detachToWorld = true;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  void Spawn();
  std::optional<Vector3> rotation;
  float timeCounter = 0;
  int32_t effectCounter = 0;
};

/// Lets its particles grow fewer after a while.
class rampDownParticle : public Component {
 public:
  float delayTime = 0, delayPlusTime = 0, rampDownTime = 1;
  Task OnStarted() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<ParticleSystem> ps;
  Vector2 origEmission;
};

class RandomRotationStart : public Component {
 public:
  Vector2 m_xRotationRange, m_yRotationRange, m_zRotationRange;
  void OnCreated() override;
  void Widgets(Template& t) override;
};

/// Only carries its settings.
class scaleThisTimed : public Component {
 public:
  float scale = 0, delayBeforeBegin = 0, scaleUpTime = 0, remainScaled = 0, scaleDownTime = 0;
  void Widgets(Template& t) override;
};

/// Makes all of these known to templates.
void RegisterEffectBehaviours();

/// Moves the pictures of materials.
class UVScroller : public Component {
 public:
  struct MaterialScrollData {
    std::string material;  ///< in a template: the name of the target
    std::shared_ptr<Material> TargetMaterial;
    std::vector<std::string> TargetTextureNames;
    Vector2 OffsetAnimeValue, ScaleAnimeValue{1, 1};  ///< a second
    bool AddTargetTexture(std::string texturePropertyName);
    void RemoveAtTargetTexture(size_t index);
    bool CompareMaterial(const Material* material) const { return TargetMaterial.get() == material; }
    void Step() const;
  };
  std::vector<MaterialScrollData> m_MaterialScrollDatas;
  bool MaterialInstantiate = true;  ///< only this object's own copies move
  void OnCreated() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};

/// Tells its targets when an object shrinks to nothing and when it grows back: effects on a weapon that is put away.
class ZeroScaleAction : public Component {
 public:
  using Action = Function<void(SceneObject*, bool isZero)>;
  void AddTargetObject(SceneObject* target) { m_TargetObjectList.push_back(target); }
  void SetAction(Action action) { m_Action = std::move(action); }
  void SetScaleObject(SceneObject* scaleObject) { m_ScaleObject = scaleObject; }
  void OnCreated() override;
  void OnUpdate() override;

 private:
  static constexpr float m_ZeroValue = 0.0005f;
  Ref<SceneObject> m_ScaleObject;
  std::vector<Ref<SceneObject>> m_TargetObjectList;
  Action m_Action;
  bool m_LastZeroFlag = false;
};
