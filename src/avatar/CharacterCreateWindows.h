#pragma once
#include "avatar/SalonMenuWindowController.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

struct CharacterCreateWeaponElement;
struct WeaponCategoryElement;

/// Where the look of a new character is made. Nothing uses it yet.
class CharacterCreateEditWindowManager : public FrameWindowControllerWithCacheContentView {
 public:
  static CharacterCreateEditWindowManager* Create();
  Function<void()> onNext, onBack;
  Event<> OnDelete;
  const AvatarDisplay& EditAvatar() const { return m_salonData->EditAvatar(); }
  void SetEnablePreview(bool enable);

  bool canReturnToHome() const override { return false; }
  std::string frameTitle() const override;
  Task OnStarted() override;
  void OnDestroyed() override;

 protected:
  FrameContentViewAbstract* CreateContent(CategoryInfo&) override { return &m_editController->View(); }
  void OnStartContent(CategoryInfo&) override { m_editController->Change(SalonUtil::SalonType::GenderType); }
  void GoBack() override;

 private:
  Task OnOk();
  std::shared_ptr<SalonDataObject> m_salonData;
  Ref<SalonMenuWindowController> m_editController;
};

/// A kind of weapon to begin with.
class CharacterCreateWeaponTypeCell : public ButtonControlBase<CharacterCreateWeaponTypeCell> {
 public:
  static constexpr const char* Path = "UGUI/CharacterCreate/CharacterCreateWeaponTypeCell";
  const CharacterCreateWeaponElement* weapon = nullptr;
  const WeaponCategoryElement* weaponCategory = nullptr;
  void Set(const CharacterCreateWeaponElement& element);
  void Widgets(Template& t) override { t(icon, "icon"), t(categoryText, "categoryText"); }

 private:
  Ref<Image> icon;
  Ref<Label> categoryText;
};

/// Shows the new character with each kind of weapon, and what it can do with it.
class CharacterCreateWeaponSelectionWindow : public UIPanel {
 public:
  static CharacterCreateWeaponSelectionWindow* Create();
  Function<void()> onBack;
  Function<void(uint8_t)> onNext;  ///< with the weapon as the server knows it

  Task Init(AvatarDisplay look);
  Task FadeIn(float seconds);
  Task FadeOut(float seconds);

  void OnUpdate() override;
  bool OnBackKey() override { return onBack(), true; }
  void SelectFirstObject() override { okButton->button()->Select(); }
  void SelectCancelObject() override { backButton->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  void OnSelect(CharacterCreateWeaponTypeCell* cell);
  /// One skill after the other.
  void OnTap();
  Task Next();
  /// What a new character wears.
  void Dress();

  Ref<Label> titleLabel, descriptionText, weaponTypeChangeableText;
  Ref<SceneObject> descriptionPanel;
  Ref<ButtonTextPair> backButton, skillButton, okButton;
  Ref<ScrollView> weaponListView;
  Ref<SkillAvatarViewer> viewer;
  Ref<Image> fadeImage;
  Ref<CharacterCreateWeaponTypeCell> currentSelect;
  AvatarDisplay avatarDisplay;
  size_t skillIndex = 0;
};
