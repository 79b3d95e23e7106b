#pragma once
#include "engine/Tween.h"
#include "ui/framework/ButtonWidgets.h"

/// A notice that slides over the game, until its animation is over or somebody taps it.
class TweenMessageBase : public ButtonControlBase<TweenMessageBase> {
 public:
  const double startTime = frameClock.realTime;
  double passedTime() const { return frameClock.realTime - startTime; }
  virtual double dispTime() const;
  virtual bool finished() const { return passedTime() >= dispTime(); }
  /// Whether a tap did something.
  virtual bool OnTap() = 0;

 protected:
  /// It comes from above, stays for a while and fades.
  void Slide();
};

/// Something has come for the player to look at.
class ApplyMessage : public TweenMessageBase {
 public:
  enum class TYPE : int32_t { NONE, Apply_Friend, Apply_Party, Apply_Guild, HELP, MAIL, QUEST, GM_MAIL };
  struct Info {
    std::string message;
    TYPE type{};
    bool operator==(const Info&) const = default;
  };
  TYPE type{};
  static bool IsPermit();
  static ApplyMessage* Create(const Info& info, SceneObject* parent);
  bool OnTap() override;
  void Widgets(Template& t) override { t(message, "message"); }

 private:
  Ref<Label> message;
};

/// The player has achieved something.
class AchieveMessage : public TweenMessageBase {
 public:
  struct Info {
    std::string message;
    int32_t achieveNo = 0;
  };
  static bool IsPermit();
  static AchieveMessage* Create(const Info& info, SceneObject* parent);
  bool OnTap() override;
  void Widgets(Template& t) override { t(message, "message"); }

 private:
  Ref<Label> message;
  int32_t achieveNo = 0;
};

/// Something begins in a battle royale. It says so with a text and an effect.
class SafeCircleMessage : public TweenMessageBase {
 public:
  enum class TYPE : int32_t {
    None,
    SafeCircle,
    Event_MAGICBOX,
    Event_GUARDIAN,
    Event_SCARAB,
    Event_BERSERK,
    Event_ENDBOSS,
    Event_DAMAGEUP
  };
  struct Info {
    TYPE type{};
  };
  static bool IsPermit();
  static SafeCircleMessage* Create(const Info& info, SceneObject* parent);
  double dispTime() const override { return 3; }
  bool finished() const override { return TweenMessageBase::finished() || !IsPermit(); }
  bool OnTap() override { return true; }
  void Widgets(Template& t) override { t(message, "message"); }

 private:
  Ref<Label> message;
  Task ShowEffect(TYPE type);
};
