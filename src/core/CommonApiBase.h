#pragma once
#include "core/CommonUtilBase.h"

/// Dialogs for code that has no screen of its own, above everything else. They show at once; waiting for them is up to
/// the caller: `co_await CommonApiBase::MessageBoxTask(message);`
class CommonApiBase : public CommonUtilBase {
 public:
  static Gone MessageBoxTask(std::string message) { return MessageBoxTask(Function<void()>(), "", std::move(message)); }
  static Gone MessageBoxTask(std::string title, std::string message, std::string ok = {}) {
    return MessageBoxTask(Function<void()>(), std::move(title), std::move(message), std::move(ok));
  }
  static Gone MessageBoxTask(Function<void()> callback, std::string message) {
    return MessageBoxTask(std::move(callback), "", std::move(message));
  }
  static Gone MessageBoxTask(Function<void()> callback, std::string title, std::string message, std::string ok = {});

  static Gone YesNoDialogTask(std::string message) {
    return YesNoDialogTask(Function<void(bool)>(), "", std::move(message));
  }
  static Gone YesNoDialogTask(std::string title, std::string message) {
    return YesNoDialogTask(Function<void(bool)>(), std::move(title), std::move(message));
  }
  static Gone YesNoDialogTask(Function<void(bool)> callback, std::string message) {
    return YesNoDialogTask(std::move(callback), "", std::move(message));
  }
  static Gone YesNoDialogTask(Function<void(bool)> callback, std::string title, std::string message,
                              std::string yes = {}, std::string no = {});

  /// The same, with a handle that others can wait for.
  template <class... Args>
  static TaskHandle<void> MessageBoxStart(Args... args) {
    return StartTask([args...]() -> Task { co_await MessageBoxTask(args...); });
  }
  template <class... Args>
  static TaskHandle<void> YesNoDialogStart(Args... args) {
    return StartTask([args...]() -> Task { co_await YesNoDialogTask(args...); });
  }

  static void SetLayer(SceneObject* object, int32_t layer) {
    if (object) object->SetLayerBelow(layer);
  }
  /// The last child first; the object itself is left out.
  static void DoActionRecursivelyChildren(const Function<void(SceneObject&)>& action, SceneObject& object);
  static void DoActionRecursivelyParent(const Function<void(SceneObject&)>& action, SceneObject& object);
  /// Escapes such as "\n" and "\u3042" become what they stand for, and "<br>" a line break.
  static std::string GetWebAPIResponseText(std::string_view text);
};
