#pragma once
#include "ui/framework/Dialogs.h"

/// "Yes" takes the colour of danger.
void WarnOfLoss(YesNoDialog& dialog);

/// `AskYesNo` about something that can't be undone: "yes" has the colour of danger.
TaskOf<bool> AskLoss(DialogOptions options);
