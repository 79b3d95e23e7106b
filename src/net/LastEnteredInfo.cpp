#include "net/LastEnteredInfo.h"

#include "api/OwnCharacter.h"
#include "field/PlayerController.h"
#include "settings/LocalRecords.h"

static void Store(int32_t fieldNo, Vector3 position, float angle) {
  CharacterConfig::lastStayFieldNo(fieldNo);
  CharacterConfig::lastStayPosition(position);
  CharacterConfig::lastStayAngle(angle);
}

int32_t LastEnteredInfo::lastFieldNo() { return CharacterConfig::lastStayFieldNo(); }
Vector3 LastEnteredInfo::lastPosition() { return CharacterConfig::lastStayPosition(); }
float LastEnteredInfo::lastAngle() { return CharacterConfig::lastStayAngle(); }

void LastEnteredInfo::SaveLastState() {
  if (!PlayerController::inst) return;
  SceneObject& player = PlayerController::inst->object();
  Store(OwnField(), player.position(), player.rotation().angles().y);
}

void LastEnteredInfo::ResetLastState() { Store(0, {}, 0); }
