#pragma once
#include "avatar/avatargen.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "localworld/Bundles.h"
#include "resources/ResourceBundleManager.h"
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
    account().web.token = AccountInfo::inst().token = "key";
    localworld::ServeBundles(web, "/");
    Result(ResourceBundleManager::instance()->Initialize(web.Url("/")));
    avatargen::Init();
    ComeOnline();
    player.playerNo = player.playerStatus.charaNo = number;
    player.playerName = "Ann";
    player.playerStatus.level = 20;
    MainMenuExec::ForgetUnlocked();
    MainMenuExec::ClearAllNotice();
  }
  bool Soon(Function<bool()> condition) { return loop.RunUntil(condition, 100); }
  /// An answer is waited for half a minute.
  bool Late(Function<bool()> condition) {
    for (int i = 0; i < 300 && !condition(); ++i) loop.Frame(0.2);
    return condition();
  }
  template <class T>
  static T* Find() {
    return CanvasManager::instance().object().GetBelow<T>();
  }
  /// A button in the row that says this, or null.
  template <class Row>
  static Button* FindIn(const std::string& row, const std::string& caption) {
    auto holds = [](Row* one, const std::string& text) {
      return std::ranges::any_of(one->object().template GetAllBelow<Label>(),
                                 [&](Label* label) { return label->text() == text; });
    };
    for (Row* one : CanvasManager::instance().object().GetAllBelow<Row>()) {
      if (!holds(one, row)) continue;
      for (Button* button : one->object().template GetAllBelow<Button>()) {
        auto* label = button->object().GetBelow<Label>();
        if (label && label->text() == caption) return button;
      }
    }
    return nullptr;
  }
  template <class Row>
  void PressIn(const std::string& row, const std::string& caption) {
    if (!Soon([&] { return FindIn<Row>(row, caption); })) FAIL() << row << " has no button " << caption;
    FindIn<Row>(row, caption)->Click();
    Settle();
  }
};
