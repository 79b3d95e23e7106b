/*
 * Declares the player row and its variant with buttons. The plain row is filled by setters, from
 * single values or from a guild member at once; the variant adds a root under which buttons,
 * icons, spaces and messages are placed in the order of the calls.
 */
#pragma once
#include "types/DateTime.h"
#include "ui/framework/ButtonWidgets.h"

struct GuildMemberInfo;

/// A row about a player.
class CharacterDetailBarBase : public ButtonControlBase2<int32_t> {
 public:
  // Bound in Widgets or built in OnCreated, and used by the setters without a check.
  Ref<Image> rankIcon, leaderIcon;
  Ref<Label> nameText, rankText, loginText;

  static CharacterDetailBarBase* Create(SceneObject* parent);
  void SetRankIcon(int32_t rank);
  void SetLevel(int32_t level);
  /// In the arena.
  void SetRank(int32_t rank);
  void SetLoginInfo(bool logined, DateTime loginDate);
  // Shows a date in the login label, in the look of a player who is offline.
  void SetRegistDateInfo(DateTime registDate) { SetLoginInfo(false, registDate); }
  /// Of a guild, with a mark for its leaders.
  void SetMember(const GuildMemberInfo& member);
  void Select(bool selected);
  void OnCreated() override;
  void Widgets(Template& t) override;
};

/// With buttons or words at its end. Buttons call with the row's id.
class CharacterDetailBarWithButton : public CharacterDetailBarBase {
 public:
  using Call = Function<void(int32_t)>;
  Ref<SceneObject> buttonsRoot;

  static CharacterDetailBarWithButton* Create(SceneObject* parent);
  // This and the similar methods below differ just in the template they pass to AddButton.
  void AddAddButtonListener(Call call, const std::string& label) { AddButton(std::move(call), "AddButton", label); }
  void AddCancelButtonListener(Call call, const std::string& label) {
    AddButton(std::move(call), "CancelButton", label);
  }
  void AddOkButtonListener(Call call, const std::string& label) { AddButton(std::move(call), "OkButton", label); }
  void AddInvitePartyButtonListener(Call call, const std::string& label) {
    AddButton(std::move(call), "PartyButton", label);
  }
  void AddEditButtonListener(Call call, const std::string& label) { AddButton(std::move(call), "EditButton", label); }
  void AddTextButton(Call call, const std::string& message) { AddButton(std::move(call), "CommonButton", message); }
  void AddIconButton(Call call, std::shared_ptr<const Sprite> sprite);
  void AddSpace();
  void AddMessage(const std::string& message);
  void ClearButtons();
  void Widgets(Template& t) override;

 private:
  // The path is the last part of the template's name: "OkButton" loads
  // "UGUI/Friend/CharacterBarButton/OkButton".
  void AddButton(Call call, const char* path, const std::string& label);
};
