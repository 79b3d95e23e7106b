#pragma once
#include "avatar/AvatarViewer.h"
#include "avatar/ColorSelectView.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/items/ItemIconImage.h"

class SalonMenuEditContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/Salon/SalonMenuEditContentView";
  Ref<TabView> m_categoryTab;
  Ref<SceneObject> m_colorArea, m_gridArea, m_gridViewContent, m_genderArea;
  Ref<ButtonIconText> partsButton, m_maleButton, m_femaleButton;
  Ref<Label> m_listViewTitle, m_genderText, m_colorTitle;
  Ref<SceneObject> salonGenderRoot, costItemRoot;
  Ref<Button> _salonMaleButton, _salonFemaleButton;
  Ref<Label> _costItemTitle, _costItemName;
  Ref<ItemIconImage> _costItemIcon;
  Ref<AvatarViewer> m_viewer;
  Ref<ColorSelectView> m_colorSelectView;
  Ref<ButtonTextPair> m_resetButton, m_headEquipButton, m_okButton;
  Vector3 faceViewCameraPos{-0.35f, 1.47f, -2.1f}, wholeViewCameraPos{0, 1, -5};  ///< the face beside the panel

  void SetNoneView();
  /// What belongs to a category.
  void SetView(SalonUtil::SalonType type);
  /// Moves the camera to the face, or back to see everything.
  void SetPreviewCameraPos(bool face);
  void Widgets(Template& t) override;

 private:
  Task MoveCamera(Vector3 target);
  TaskHandle<void> cameraMove;
};

/// Changes hair, face, colours and sex of a look, in the salon and for new characters.
class SalonMenuWindowController : public Component {
 public:
  using SalonType = SalonUtil::SalonType;
  Function<void()> OnOkButtonClicked;
  Function<void(SalonType)> OnSalonTypeChanged;

  /// Can't be seen at first; whoever made it fades it in. `background` gives way to the preview.
  static SalonMenuWindowController* Create(SceneObject* viewArea, Image* background, bool characterCreate,
                                           Function<void()> onOk);
  void PreInitialize();
  Task Initialize(std::shared_ptr<SalonDataObject> salonData);

  SalonType CurrentType() const { return m_currentType; }
  SalonMenuEditContentView& View() const { return *m_view; }
  /// Shows a category again.
  void Change(SalonType type);
  /// Shows the data again after they were changed from outside.
  void Refresh();
  void OnClickTabButton(SalonType type);
  /// False when it has led back to the choice of the sex.
  bool OnClickBackButton();
  /// The item for a change of sex, and how many the player has.
  void SetSlaonGenderChangeStatus(const ItemElement* item, int32_t haveCount);

 private:
  void InitButtons();
  void InitTabs();
  void OnOkClicked();
  void OnGenderButtonClicked(int32_t gender);
  void OnClickPartsButton(size_t id);
  void OnColorChanged(SalonType type, size_t index, Color32 color);
  void CreatePartsButtons();
  void ShowListTitle();
  void ShowPreview();
  void ShowHeadButton();
  Task CreateAvatarResetDialog();

  std::shared_ptr<SalonDataObject> m_salonData;
  Ref<SalonMenuEditContentView> m_view;
  Ref<ColorSelectViewController> m_colorSelectViewController;
  Ref<Image> backgroundImage;
  std::vector<Ref<ButtonIconText>> partsButtonList;
  SalonType m_currentType{};
  int32_t m_selectedIndex = -1;
  bool isCharacterCreate = false;
};
