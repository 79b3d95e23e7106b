#pragma once
#include "engine/LetterShade.h"
#include "engine/Template.h"

class PvPvEBattleRoyalController;
struct PvPvEBattleRoyalInGameEventMessageElement;
struct PvPvEBattleRoyalInGameMessageElement;

/// A message with an icon, for as long as it is true.
class PvPvEBattleRoyalInGameMessageCell : public Component {
 public:
  using Element = PvPvEBattleRoyalInGameMessageElement;
  const Element* messageElement = nullptr;
  void Initialize(PvPvEBattleRoyalController& match, const Element& element);
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Task Display();
  void UpdateMessages();
  Ref<SceneObject> iconRoot, messageRoot1, messageRoot2, effectRoot, iconObject, effectObject;
  Ref<Label> message1, message2;
  Ref<PvPvEBattleRoyalController> battleRoyalController;
  TaskHandle<void> display;
  bool isInitalized = false;
};

/// What a field has to say at certain times of a match: one message of each group.
class PvPvEBattleRoyalInGameMessageView : public Component {
 public:
  bool isAnyShown() const;
  Task OnStarted() override;
  void OnUpdate() override;
  void Widgets(Template& t) override { t(listView, "listView"); }

 private:
  using Element = PvPvEBattleRoyalInGameMessageElement;
  void Show(const Element& element);
  Ref<SceneObject> listView;
  Ref<PvPvEBattleRoyalController> battleRoyalController;
  std::vector<std::vector<const Element*>> messageGroupData;
  std::vector<Ref<PvPvEBattleRoyalInGameMessageCell>> messageCells;
  int32_t prevUpdateTime = 0;
};

/// Announces an event of the match on a coloured banner.
class PvPvEBattleRoyalInGameEventMessageView : public Component {
 public:
  using Element = PvPvEBattleRoyalInGameEventMessageElement;
  /// Whether one is on the screen.
  static bool isShown() { return latest && latest->object().active(); }
  void ShowMessage(int32_t messageId);
  void ShowMessage(const Element& element);
  void Widgets(Template& t) override;

 private:
  Ref<Image> icon1, icon2, backgroundImage, backgroundImageEffect;
  Ref<ShadedLabel> message;
  std::vector<Ref<Image>> frameLine, backgroundLine;  // a frame line lies on its outline
  static inline Ref<PvPvEBattleRoyalInGameEventMessageView> latest;
};
