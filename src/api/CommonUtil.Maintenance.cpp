/*
 * Supplies a CheckMentenansLoop that only calls NotBuilt and never loops.
 */
#include "api/CommonUtil.h"

Task CommonUtil::CheckMentenansLoop() {
  NotBuilt("asking the web API about maintenance");
  co_return;
}
