#pragma once

class EquipSetManager;
class FrameWindowControllerAbstract;

/// Dresses the character in what only shows.
class AvatarSetController {
 public:
  static FrameWindowControllerAbstract* Create(EquipSetManager*) {
    NotBuilt("the avatar's equipment");
    return nullptr;
  }
};
