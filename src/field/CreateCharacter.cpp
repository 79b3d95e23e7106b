/*
 * Small helpers that build bare characters and measure how far they are from the local player.
 */
#include "field/CreateCharacter.h"

#include "core/KestroLayerMask.h"
#include "engine/Physics.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"

SceneObject* SceneRoot(Ref<SceneObject>& root, const std::string& name) {
  if (!root) root = SceneObject::Create(name, &SceneManager::inst->object());
  return root;
}

FieldPlayerController* CreateCharacter(const std::string& name, SceneObject* parent, int32_t layer) {
  auto* object = SceneObject::Create(name, parent);
  object->layer = layer;
  auto* body = object->Add<CharacterController>();
  body->slopeLimit = 89;
  // Walls are the sole layer in this mask.
  body->layers = 1u << KestroLayerMask::WALL;
  return object->Add<FieldPlayerController>();
}

float SquaredDistanceToPlayer(const FieldPlayerController& character) {
  PlayerController* player = PlayerController::inst;
  // The square spares a root: 5 units apart gives 25, so limits must be squared before they are
  // compared with it.
  return player ? (character.object().position() - player->object().position()).squaredLength() : 0;
}
