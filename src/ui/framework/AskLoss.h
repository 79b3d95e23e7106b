#pragma once
#include "ui/framework/Dialogs.h"

/// `AskYesNo` about something that can't be undone.
TaskOf<bool> AskLoss(DialogOptions options);
