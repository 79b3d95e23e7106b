/*
 * Gives the WORDING macro a short list of names for pause, maintenance notices, pins and a few
 * other prefixes.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(PauseUI1) WORDING(NextUI1) WORDING(PartyMenuUI42) WORDING(MaintenannceNoticeUI1) WORDING(MaintenannceNoticeUI2)
WORDING(MaintenannceNoticeUI3) WORDING(MaintenannceNoticeUI4) WORDING(DInteractUI3) WORDING(DLobbyUI1)
WORDING(DLobbyUI65) WORDING(DPinUI1) WORDING(DPinUI2) WORDING(DPinUI3) WORDING(DPinUI4)
}  // namespace Text
