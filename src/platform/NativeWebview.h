#pragma once

/// Opens pages in the system's browser and hears how the player comes back from there.
class NativeWebview : public Component {
 public:
  static void OpenBrowser(const std::string& url);
  /// The address that led back; empty when the player returned without one.
  Event<const std::string&> URLSchemaHandleDelegate;
  void OnCreated() override;
  void OnUpdate() override;

 private:
  void ComeBack();
  Task ReturnMainActivity();
  static inline bool away = false;
  TaskHandle<void> waiting;
};
