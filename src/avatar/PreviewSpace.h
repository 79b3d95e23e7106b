#pragma once
#include "avatar/PreviewPanel.h"
#include "engine/Bundle.h"

struct PreviewSettingElement;

/// A small stage far away from everything, with a camera of its own.
class PreviewSpace : public Component {
 public:
  struct PreviewSetting {
    bool enableLight = true, enableZoom = true, enableMove = true, enableRotate = true;
    bool orthographic = true;
    Vector3 defaultCameraPos{0, 1, -5}, defaultCameraAngle, defaultModelAngle{0, 180, 0};
    float defaultZoomValue = 1.5f;  ///< half the height that it sees; with perspective its angle on a 16:9 screen
    float cameraZoomInMax = 0.43f, cameraZoomOutMax = 2.8f;
    float cameraMoveUpMax = 1, cameraMoveDownMax = -1;
  };
  std::shared_ptr<PreviewSetting> previewSetting = std::make_shared<PreviewSetting>();
  Ref<Camera> previewCamera;
  Ref<SceneObject> cameraPivot;  ///< its width follows the zoom
  Ref<SceneObject> modelRoot, previewLights;

  static PreviewSpace* Create(const std::string& viewerPath, std::shared_ptr<PreviewSetting> setting);
  /// Whether the camera draws a preview for the user interface.
  static bool IsPreviewCamera(const Camera* camera);

  /// Without a texture the camera is off.
  void SetRenderTexture(const std::shared_ptr<RenderTexture>& texture);
  void SetPreviewSetting(std::shared_ptr<PreviewSetting> setting);
  void ResetPreviewSpace();
  void Zoom(float speed);
  void Rotate(float delta);
  void Move(float delta);
  bool enablePreview() const { return isEnabled; }
  void enablePreview(bool value);
  Vector3 CalcCameraPosition(float moveValue, float zoomValue) const;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void AdjustFOV();
  void UpdateCameraPivotPosition();
  float zoomValue = 0, moveValue = 0, defaultDistance = 0;
  bool isEnabled = true;
  static inline std::vector<Ref<PreviewSpace>> allViewerList;
};

/// Shows something of the 3D world on a rectangle of the user interface.
class BaseViewer : public Component {
 public:
  Ref<SceneObject> previewModelObj;
  std::shared_ptr<PreviewSpace::PreviewSetting> previewSetting = std::make_shared<PreviewSpace::PreviewSetting>();

  PreviewPanel& previewPanel();
  PreviewSpace& space();
  bool enablePreview() const { return isEnabled; }
  void enablePreview(bool value);
  void ResetPreviewSpace() { space().ResetPreviewSpace(); }
  void SetCameraPos(Vector3 position);
  Vector3 GetCurrentCameraPos() { return space().previewSetting->defaultCameraPos; }

  void OnCreated() override;
  void OnDestroyed() override;

 protected:
  /// The stage's layout, and how it looks at first.
  virtual std::string spacePath() const = 0;
  virtual PreviewSpace::PreviewSetting defaultSetting() const { return {}; }
  Ref<PreviewSpace> stage;

 private:
  Ref<PreviewPanel> panel;
  bool isEnabled = true;
};

class ModelViewer;

/// Gives a model to show.
struct IPreviewStarter {
  const PreviewSettingElement* previewSettingElement = nullptr;
  virtual ~IPreviewStarter() = default;
  /// Null when it can't be had.
  virtual TaskOf<Ref<SceneObject>> PreviewStartTask(Ref<ModelViewer> viewer, Ref<Camera> camera) = 0;
};

/// Nothing uses it yet.
class PreviewStarterResourceBundle : public IPreviewStarter, public std::enable_shared_from_this<IPreviewStarter> {
 public:
  std::string resource_path;
  bool change_preview_shader = true;
  TaskOf<Ref<SceneObject>> PreviewStartTask(Ref<ModelViewer> viewer, Ref<Camera> camera) override;
};

/// Nothing uses it yet.
class ModelViewer : public BaseViewer {
 public:
  std::shared_ptr<IPreviewStarter> currentPreviewStarter;
  void PreviewStart(std::shared_ptr<IPreviewStarter> starter);
  void Clear();

 protected:
  std::string spacePath() const override { return "UGUI/Preview/FurnitureViewer"; }
  PreviewSpace::PreviewSetting defaultSetting() const override;
};

/// Nothing uses it yet.
class PetViewer : public BaseViewer {
 public:
  std::string modelPath;
  void ShaderChange();

 protected:
  std::string spacePath() const override { return "UGUI/Preview/PetViewer"; }
  PreviewSpace::PreviewSetting defaultSetting() const override;
};

/// Nothing uses it yet.
class RoomViewer : public BaseViewer {
 public:
  std::shared_ptr<IPreviewStarter> currentPreviewStarter;

 protected:
  std::string spacePath() const override { return "UGUI/Preview/RoomViewer"; }
  PreviewSpace::PreviewSetting defaultSetting() const override;
};
