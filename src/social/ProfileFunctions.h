#pragma once
#include "social/ProfilePages.h"

/// Something that the player can do about another one.
class ProfileFunctionCell : public Component {
 public:
  Ref<Label> _desc;
  Ref<ButtonTextPair> _button;
  void Widgets(Template& t) override;
};

class ProfileFunctionContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Profile/ProfileFunctionContentView";
  Ref<SceneObject> _functionCellRoot;
  Ref<ProfileFunctionCell> _functionCellTemplate;
  void Widgets(Template& t) override;
};

/// Friendship and party.
class ProfileFunctionContentViewController : public ProfilePage<ProfileFunctionContentView> {
 public:
  enum class FunctionType : int32_t {
    InviteFriend,
    RemoveFriend,
    MyRoom,
    ChatRoomKick,
    InviteParty,
    KickParty,
    Report,
    AddBlackList,
    RemoveBlackList
  };
  using Functions = std::vector<FunctionType>;
  /// What suits the player now.
  static Functions GetFunctions(const ProfileParam& param);
  Task OnStarted() override;

 protected:
  virtual Functions Suitable() { return GetFunctions(param()); }

 private:
  using Action = Task (ProfileFunctionContentViewController::*)();
  void AddFunction(FunctionType type);
  /// Asks for the profile again, and builds the window's pages anew.
  Task Reload();
  Task InviteFriend();
  Task RemoveFriend();
  Task InviteParty();
  Task KickParty();
  Task Report();
  Task AddBlackList();
  Task RemoveBlackList();
};

/// Blocking and reporting.
class ProfileNegativeFunctionContentViewController : public ProfileFunctionContentViewController {
 public:
  static Functions GetFunctions(const ProfileParam& param);

 protected:
  Functions Suitable() override { return GetFunctions(param()); }
};
