/*
 * Gives the WORDING macro the names for bag and pick-up errors, the revive dialog and the quest
 * portal. Of the DInteractUI names, number 4 is here, 3 in hud.h and 5 in net.h.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(Error_BagCapacityOver) WORDING(Error_ItemStackOver) WORDING(Error_ItemGetFail)
WORDING(Error_RelicBagCapacityOver) WORDING(Error_PickNotYet) WORDING(Label_Bag) WORDING(ReviveDialogUI1)
WORDING(ReviveDialogUI2) WORDING(ReviveDialogUI3) WORDING(ReviveDialogUI4) WORDING(ReviveDialogUI11)
WORDING(ReviveDialogUI13) WORDING(ReviveDialogUI14) WORDING(ReviveDialogUI18) WORDING(ReviveDialogUI19)
WORDING(ReviveDialogUI20) WORDING(ReviveDialogUI23) WORDING(ReviveDialogUI24) WORDING(QuestPortalReleaseUI1)
WORDING(QuestPortalReleaseUI2_D) WORDING(QuestPortalReleaseUI3_D) WORDING(QuestPortalReleaseUI4_D)
WORDING(DInteractUI4)
}  // namespace Text
