#pragma once
#include "field/PlayerController.h"
#include "tests/items/Menus.h"

/// The player has a character, which other people know.
struct PersonTest : MenuTest {
  static constexpr int32_t number = 5;
  PlayerController& player = *SceneObject::Create("player")->Add<PlayerController>();
  PersonTest() {
    localworld::Character ann;
    ann.info.inCharaNo = number, ann.info.inCharaName = "Ann", ann.info.inLv = 20;
    account().characters = {ann}, account().playing = number;
    account().web.freeCoin = 3000;
    net->isLogined = true;
    player.playerNo = player.playerStatus.charaNo = number;
    player.playerName = "Ann";
    player.playerStatus.level = 20;
  }
  /// Whether this can be read anywhere, in a text of its own or inside one.
  static bool Shows(const std::string& text) {
    return std::ranges::any_of(CanvasManager::instance().object().GetAllBelow<Label>(),
                               [&](Label* label) { return label->text().find(text) != std::string::npos; });
  }
  bool Soon(Function<bool()> condition) { return loop.RunUntil(condition); }
  template <class T>
  static T* Find() {
    return CanvasManager::instance().object().GetBelow<T>();
  }
};
