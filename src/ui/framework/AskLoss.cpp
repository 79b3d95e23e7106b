#include "ui/framework/AskLoss.h"

TaskOf<bool> AskLoss(DialogOptions options) {
  options.isLoss = true;
  return AskYesNo(std::move(options));
}
