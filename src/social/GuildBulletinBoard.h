#pragma once
#include "net/messages/GuildBoard.h"
#include "social/GuildBulletinBoardView.h"
#include "social/GuildWindows.h"

/// Where the guild's members write to each other.
class GuildBulletinBoardContentController : public GuildPage<GuildBulletinBoardContentView> {
 public:
  static constexpr int32_t GetCountPerPacket = 50;
  static constexpr double RequestInterval = 5;
  Task OnStarted() override;
  void OnUpdate() override;

 private:
  using Posts = std::vector<GuildMessageElement>;
  Task GetBulletinBoard();
  TaskOf<Posts> FetchAll();
  TaskOf<Posts> FetchNew();
  Task RemarkTask(std::string message);
  Posts messageElements;  // the newest first
  size_t LogDispMaxCount = 50;
  double nextGetTime = std::numeric_limits<double>::max();
};
