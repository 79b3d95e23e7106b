#pragma once
#include "engine/Mesh.h"

/// Leads a map's fog and light from stage to stage, such as through a day.
class SceneRenderChangeSettings : public Component {
 public:
  struct ChangeRenderSettings {
    Color fogColor;
    float fogStartDistance = 0, fogEndDistance = 0;
    Color ambientLight;
    float changeTime = 0;  ///< seconds until the scene looks like this
  };
  bool isLoop = false;
  std::vector<ChangeRenderSettings> renderSetting;
  /// Jumps to this moment.
  void SetChangeRenderSettings(float totalTime);

  Task OnStarted() override;
  void OnFixedUpdate() override;
  void Widgets(Template& t) override;

 private:
  static ChangeRenderSettings Now();
  static void SetRenderSetting(const ChangeRenderSettings& look);
  void Begin(size_t stage);
  ChangeRenderSettings secondsChangeVar;  // what changes in a second, and how long the stage takes
  float cntTimer = 0;
  size_t nowSelect = 0;
};

/// Moves a picture along a curve.
class TweenUV : public Component {
 public:
  enum class Style : int32_t { Once, Loop };
  struct TweenUVData {
    bool enabled = true;
    std::string material;  ///< in a template: the name of the target
    std::shared_ptr<Material> targetMat;
    Vector2 to;
    float deltaTime = 0;
    Style style = Style::Loop;
    Curve animationCurve = Curve::Linear(0, 0, 1, 1);
    void Step();
  };
  std::vector<TweenUVData> TweenUVDataList;
  Task OnStarted() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};

/// The same with a curve for each axis; those that loop follow the clock.
class TweenUV2 : public Component {
 public:
  using Style = TweenUV::Style;
  struct Axis {
    bool enabled = true;
    float deltaTime = 0;
    Curve curve = Curve::Linear(0, 0, 1, 1);
    /// Nothing once it is over.
    std::optional<float> Step(Style style);
  };
  struct TweenUVData {
    std::string material;
    std::shared_ptr<Material> targetMat;
    Vector2 to, result_uv;
    Style style = Style::Loop;
    Axis u, v;
  };
  std::vector<TweenUVData> m_DataList = std::vector<TweenUVData>(1);
  Task OnStarted() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};

/// Makes these known to templates.
void RegisterSceneTimeline();

/// The picture stays where it is in the world while the object moves.
class UVAnimScript : public Component {
 public:
  void OnUpdate() override;
};
