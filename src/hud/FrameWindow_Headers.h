#pragma once
#include "app/GemManager.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/framework/MainUIPart.h"

/// A frame that shows in its header what the player has.
class FrameWindow_Headers : public FrameWindow {
 public:
  const std::vector<Ref<MainUIPart>>& headerParts() const { return parts; }
  /// `AddHeaderPart<TPHeader>(TPHeader::path)`
  template <std::derived_from<MainUIPart> T>
  T* AddHeaderPart(std::string_view path) {
    T* part = CreateUI<T>(path, place.get());
    Listen(part);
    return part;
  }
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  void Listen(MainUIPart* part);
  Ref<SceneObject> place;
  std::vector<Ref<MainUIPart>> parts;
};

/// An amount of some money. Before the player has signed in there is nothing to show.
class MoneyHeader : public MainUIPart {
 public:
  static constexpr const char* path = "UGUI/FrameWindow/MoneyHeader";
  void Init() override;
  void Widgets(Template& t) override;

 protected:
  explicit MoneyHeader(std::string_view icon) : iconName(icon) {}
  void SetMoney(int64_t value);
  Ref<Label> money;

 private:
  std::string_view iconName;
  Ref<Image> icon;
};

/// Nothing uses it yet.
class GXHeader : public MoneyHeader {
 public:
  GXHeader() : MoneyHeader("crown") {}
  void RegistEvent() override;
  void UnregistEvent() override;
};

/// Nothing uses it yet.
class ShardHeader : public MoneyHeader {
 public:
  ShardHeader() : MoneyHeader("star4") {}
  void RegistEvent() override;
  void UnregistEvent() override;
};

class TPHeader : public MoneyHeader {
 public:
  TPHeader() : MoneyHeader("gift") {}
  void RegistEvent() override;
  void UnregistEvent() override;

 private:
  void SetPoints(int64_t value);
};

/// The frame of the paid shop, with free and paid gems apart.
class PaidShopFrameWindow : public FrameWindowAbstract {
 public:
  void OnCreated() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  void SetGem(const GemManager::GemData& data);
  Ref<Label> freeGem, freeGemName, paidGem, paidGemName;
};
