#pragma once
#include "field/FieldPlayerController.h"

/// The object that holds all characters of a kind, made when it is first needed.
SceneObject* SceneRoot(Ref<SceneObject>& root, const std::string& name);
/// A character that isn't anybody yet.
FieldPlayerController* CreateCharacter(const std::string& name, SceneObject* parent, int32_t layer);
/// 0 without a local player.
float SquaredDistanceToPlayer(const FieldPlayerController& character);
