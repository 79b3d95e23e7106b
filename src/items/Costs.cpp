#include "items/Costs.h"

#include "core/Format.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "ui/framework/UIUtil.h"

int64_t Costs::Gold() { return PlayerController::inst ? PlayerController::inst->playerStatus.money() : 0; }

std::string Costs::Warn(bool warns, const std::string& text) {
  return UIUtil::SetColorTag(warns ? UIUtil::ColorTag::caution : UIUtil::ColorTag::normal, text);
}
std::string Costs::Warn(bool warns, int64_t amount) { return Warn(warns, Format("{0:N0}", amount)); }
