#include "equipment/EquipPartsSelectView.h"
#include "equipment/MyEquipmentSetView.h"
#include "equipment/SkillMenu.h"
#include "field/PlayerController.h"
#include "tests/items/Menus.h"

namespace {

struct equipment_windows : MenuTest {
  PlayerController* player = SceneObject::Create("player")->Add<PlayerController>();
  template <class View>
  View* OpenMenu(UIManagerKind kind) {
    MainMenuExec::Open(MainMenuExec::CreateUIManagerForce(kind));
    View* view = nullptr;
    EXPECT_TRUE(loop.RunUntil([&] { return view = CanvasManager::instance().object().GetBelow<View>(); }));
    Settle();
    return view;
  }
  int64_t On(EquipParts part) { return account().equipment.inEquipItemList[part]; }
};

TEST_F(equipment_windows, ARingMovesFromOneHandToTheOther) {
  int64_t ring = Uid(3050011);
  account().equipment.inEquipItemList[EquipParts::ACCESSARY3] = ring;
  auto* view = OpenMenu<EquipPartsSelectView>(UIManagerKind::EQUIP);
  view->GetEquipIcon(EquipParts::ACCESSARY2)->icon()->button()->Click();
  Settle();
  screens.Picture("equipment");
  Press("Equip");
  screens.Picture("equipment-choose");
  Press("Equip");
  Press("Yes");
  EXPECT_TRUE(loop.RunUntil([&] { return On(EquipParts::ACCESSARY2) == ring; }));
  EXPECT_EQ(On(EquipParts::ACCESSARY3), 0);
  Settle();
  screens.Picture("equipment-changed");
}

TEST_F(equipment_windows, TheBestEquipmentIsPutOn) {
  auto* view = OpenMenu<EquipPartsSelectView>(UIManagerKind::EQUIP);
  Press("Best");
  screens.Picture("equipment-wish");
  Press("Any");
  Press("Equip");
  EXPECT_TRUE(loop.RunUntil([&] { return view->GetEquipIcon(EquipParts::ACCESSARY4)->icon()->itemNo == 3060021; }));
  EXPECT_EQ(On(EquipParts::RIGHT), Uid(2010032)) << "the highest tier";
  screens.Picture("equipment-best");
}

TEST_F(equipment_windows, Sets) {
  OpenMenu<MyEquipmentSetView>(UIManagerKind::MY_SET);
  screens.Picture("sets");
}

TEST_F(equipment_windows, Skills) {
  OpenMenu<SkillMenuBar>(UIManagerKind::SKILL);
  screens.Picture("skills");
}

}  // namespace
