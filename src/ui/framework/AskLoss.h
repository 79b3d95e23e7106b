#pragma once
#include "ui/framework/Dialogs.h"

/// `AskYesNo` about something that can't be undone: "yes" has the colour of danger.
TaskOf<bool> AskLoss(DialogOptions options);
