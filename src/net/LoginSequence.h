#pragma once
#include "net/NetManager.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/PvpRoom.h"

/// The way of a character into a field: from the title, after its creation, and again at every change of field or
/// channel and after a lost link. It runs as a task of the session; whoever stops that stops it.
struct LoginSequence {
  NetManager& net;
  std::shared_ptr<PlayerInfo> info;  ///< null for the character that plays already
  bool isLogin = false;              ///< not only a change of field
  bool isTitleLogin = false;         ///< the first one since the title
  int32_t requestChannel = 0;        ///< 0 leaves the choice to the server
  int32_t mapNo = 0;                 ///< where it is likely to lead
  bool isAvaUpdate = false;          ///< the character's look may have changed
  bool isCheckAppVersion = false;
  int32_t account_room_no = 0;
  bool skipBackTitle = false;  ///< new master data is loaded at once

  Task Run();

  // --- the steps; some tell whether the next one follows
  TaskOf<bool> CheckData();
  void Reset();
  TaskOf<bool> WaitForDownload();
  TaskOf<bool> EnterServer();
  Task Uncover();
  TaskOf<bool> GiveUp(std::string text, bool backToTitle = true);
  TaskOf<bool> GiveUpUnanswered();
  TaskOf<bool> Arrive();
  TaskOf<bool> SetUpCharacter();
  TaskOf<bool> SetUpLook();
  TaskOf<bool> LoadField();
  Task RefreshData();
  Task EnterRoom();
  void PlacePortals();
  TaskOf<bool> ShowMainUI();
  Task Welcome();
  Task ShowNews();
  Task Finish();
  static void GreetInChat();

  std::string maintenanceText;  // for a game master, who is let in all the same
  std::shared_ptr<MobfieldInResponse> entry;
  std::shared_ptr<ChrInfoResponsePacket> character;
  std::shared_ptr<PvpRoomDetailInfo> room;  // null outside rooms
};
