#pragma once
#include "core/StringTable.h"

namespace engine {
class HttpRequest;
}
struct Cone3;
struct Sphere3;

/// Small helpers that the whole client calls. The facades of the game derive from it.
class CommonUtilBase {
 public:
  // --- the device and the language
  static bool IsTouchDevice();
  /// The display language that suits the device.
  static LanguageType GetTerminalLocale();
  static LanguageType LanguageOfLocale(std::string locale);
  /// "jp", "kr", "en" …, as servers and tables know the language; empty for one that there isn't.
  static std::string GetLocaleCode(LanguageType languageType);
  /// Whether a list such as "jp, en" holds the display language; an empty one holds all.
  static bool CheckPermitLocale(std::string_view permitLangCSV);
  static std::string GetSuffixOnLocale(LanguageType languageType);
  static std::string GetCultureCode(SystemLanguage lang);
  /// How dates are written in the display language.
  static const Culture& GetDateCultureInfo();

  // --- distances and hits; angles are in degrees where nothing else is said
  static bool CheckReachedPosition(Vector3 current, Vector3 target, float distance, bool ignoreHeight = false);
  static bool IsDistanceInRangeXZ(Vector3 pos1, Vector3 pos2, float range);
  /// The point at this distance from `pos2` towards `pos1`, or `pos1` when it is nearer.
  static Vector3 GetHitPosition(Vector3 pos1, Vector3 pos2, float rad);
  /// The middle between the two points where circles cross.
  static Vector2 GetCenterCircle(Vector2 p0, float r0, Vector2 p1, float r1);
  static float DistancePointLine(Vector3 lineStart, Vector3 lineEnd, Vector3 point);
  static float line_seg_point_distance(Vector2 a, Vector2 b, Vector2 p);
  /// Touching is no hit, here and below.
  static bool HitTestSphereSphere(Vector3 centerA, float radiusA, Vector3 centerB, float radiusB, float& distance);
  static bool HitTestSquare(Vector3 rectCenter, float halfSize, float squareRotationY, Vector3 center);
  static bool HitTestCapsuleSphere(Vector3 centerSphere, float radiusSphere, Vector3 capsuleStart, Vector3 capsuleEnd,
                                   float radiusCapsule);
  /// The cone's whole opening is in radians. A hit also tells the point between the sphere and the tip.
  static bool HitTestConeSphere(Vector3 centerSphere, float radiusSphere, Vector3 vertexCone, Vector3 axisCone,
                                float angleCone, float heightCone, Vector3& mPoint);
  static bool IntrSphere3Cone3_Find(const Sphere3& sphere, const Cone3& cone, Vector3& mPoint);

  // --- ground, water and walls. All ground lies at the height 0, so it is looked for there, whatever the position's.
  /// A little above the ground, or nothing. The length plays no part, here and below.
  static std::optional<float> GetGroundHeight(Vector3 pos, float length = 0);
  static std::optional<float> GetWaterHeight(Vector3 pos, float length = 0);
  /// Puts the position onto the ground, if there is some.
  static bool AdjustHeight(Vector3& pos, float range = 0);
  static bool AdjustHeightTop(Vector3& pos, float, float) { return AdjustHeight(pos); }
  /// Whether there is ground within the range above and below.
  static bool IsGrounded(Vector3 pos, float range);
  static bool testFooting(Vector3 pos);
  /// Moves the position onto ground that reaches on a little further.
  static bool GetNearGroundPosition(Vector3& pos);
  static bool GetNearGroundPosition(Vector3& pos, float topRange, float btmRange);
  /// Where a wall stands in the way.
  static std::optional<Vector3> CheckWall(Vector3 from, Vector3 to);

  // --- directions
  static Vector3 QuaternionToDirection(Quaternion quat) { return (quat * Vector3{0, 0, 1}).normalized(); }
  static Vector3 EulerAnglesToDirection(Vector3 eulerAngles) {
    return QuaternionToDirection(Quaternion::Euler(eulerAngles));
  }
  /// From the stick into the world, as the main camera looks, and back.
  static Vector3 GetInputDirection(float inputH, float inputV);
  static Vector2 Get3DDirection(Vector3 direction);

  // --- times; the server's clock is nine hours ahead of UTC
  static DateTime UnixTimeStampToDateTime(int64_t seconds);
  static DateTime UnixTimeStampToDateTime_msec(int64_t milliseconds);
  /// Seconds since the start of the year 2000.
  static int32_t TimeToMeSec(DateTime time);
  static DateTime TimeFromMeSec(int32_t seconds);

  // --- numbers and versions
  /// How many digits it has.
  static int32_t GetNumberScale(int32_t value);
  static bool IsUpperVersion(std::string_view ver1, std::string_view ver2);
  /// Digits and thousands separators, held within the bounds; `minCount` for anything else.
  static int32_t StringToInt(int32_t minCount, int32_t maxCount, std::string_view text);
  /// Checks a page number that was typed, and writes the page that can be shown into `label`. False without a text.
  static bool PageInputSubmit(std::string_view text, int32_t minPage, int32_t maxPage, std::string& label);
  static bool PageInputSubmit(std::string_view text, int32_t maxPage, std::string& label) {
    return PageInputSubmit(text, 1, maxPage, label);
  }

  // --- what players type
  /// Without control characters, line breaks included; `*` stands for characters that the game can't show.
  static std::string ReplaceInvalidChars(std::string text);
  /// The same, but line breaks stay, and a typed "\n" becomes one.
  static std::string ReplaceInvalidChars_ExcNewLine(std::string text);
  /// The same, and `*` stands for tags and forbidden words too.
  static std::string ReplaceUserInputText(std::string text, bool permitNewLine);
  static std::string RemoveExceptNumericChar(std::string text);
  static std::string RemoveExceptAlphanumericChar(std::string text);

  // --- taking texts apart
  /// Takes the part before the next `sym` off the text; nothing when the text is empty.
  static std::optional<std::string> StringPopFrontStr(std::string& text, char sym);
  static int32_t StringPopFrontInt(std::string& text, char sym, int32_t defaultValue);
  static float StringPopFrontFloat(std::string& text, char sym, float defaultValue);
  /// The way from the folder of one file to another file.
  static std::string GetRelativePath(const std::string& from, const std::string& dest);
  static std::string GetRelativePath(const std::string& dest);
  /// The bundle of an avatar's motion; nothing for other motions.
  static std::optional<std::string> GetMotionResourceBundlePath(std::string_view path);
  static std::string GetAnimationClipNameByAssetPath(std::string_view path);

  // --- downloads
  /// The server has no such file.
  static bool WwwHasHttpError404(const HttpRequest& www);
  static bool HasTimeoutError(std::string error);

  // --- objects of the scene
  /// Switches on everything below, or switches off only the object itself.
  static void SetActiveRecursively(SceneObject* obj, bool enable);
  static void SetChildActiveRecursively(SceneObject* obj, bool enable);
  static void inactiveChildren(SceneObject* obj);
  /// Switches what is drawn below an object, but not the object's own mesh.
  static void RenderChange(SceneObject* root, bool flag);
  /// The same for what rays and characters meet.
  static void ColliderChange(SceneObject* root, bool flag);
  static bool HasLayer(const SceneObject* root, int32_t layer);
  template <class T>
  static T* FindSceneComponent() {
    T* found = nullptr;
    VisitScenes([&](SceneObject& root) { return !(found = root.GetBelow<T>()); });
    return found;
  }
  template <class T>
  static std::vector<T*> FindSceneComponents() {
    std::vector<T*> found;
    VisitScenes([&](SceneObject& root) {
      std::ranges::copy(root.GetAllBelow<T>(), std::back_inserter(found));
      return true;
    });
    return found;
  }

  // --- tasks that belong to no screen
  template <class T>
  static TaskHandle<T> StartTask(TaskOf<T> task) {
    Component* host = TaskHost();
    return host ? host->StartTask(std::move(task)) : TaskHandle<T>();
  }
  template <std::invocable F>
  static auto StartTask(F procedure) {
    Component* host = TaskHost();
    return host ? host->StartTask(std::move(procedure)) : decltype(host->StartTask(std::move(procedure)))();
  }

  // --- the overlay that says that the client is connecting
  /// Shows it after `wait` seconds, unless it was dropped by then. `DeleteConnectDialog` drops all holds at once.
  static void CreateConnectDialog(float wait);
  static void DeleteConnectDialog();
  static void ResetConnectDialog();
  static bool ExistConnectDialog();

 private:
  static Component* TaskHost();
  /// Calls `visit` for the top objects of all scenes, until it answers false.
  static void VisitScenes(const Function<bool(SceneObject&)>& visit);
};
