#include "World.h"
#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "app/UnattendedPlayer.h"
#include "field/MobManager.h"
#include "net/MadeUp.h"
#include "net/messages/FieldPresence.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "rooms/MatchingManager.h"

namespace {

/// Whole messages with numbers that no sound server would send, wherever the player stands.
struct net_hostile : WorldTest {
  std::mt19937 random{20261223};

  void EnterMatch(int32_t match, int32_t field) {
    ASSERT_TRUE(Enter(lobby));
    client().account->Give(entryTicket, 5);
    Result(GameSystem::inst->matchingManager->MatchingStartExchange(PvpRoomMode::Dungeon, match, false, true));
    ASSERT_TRUE(loop.RunUntil([&] { return IsOn(field) && GameSystem::dungeonController; }, 100));
  }
  /// Numbers that mean somebody or something here.
  std::vector<int32_t> Known() {
    std::vector<int32_t> known{PlayerController::inst->seatId.seatNo, PlayerController::inst->playerNo, OwnField()};
    for (auto& monster : SceneManager::mobManager->spownMonsterList()) {
      if (monster && known.size() < 8) known.push_back(monster->seatId.seatNo);
    }
    return known;
  }
  /// Some of its numbers name what is in the field.
  std::vector<uint8_t> Likely(PacketRegistry::Create create) {
    std::vector<uint8_t> body = MadeUp(create, random);
    auto known = Known();
    for (auto times = random() % 3; times-- && body.size() >= 4;) {
      size_t at = random() % 2 ? 0 : random() % (body.size() - 3);
      auto value = static_cast<uint32_t>(known[random() % known.size()])
                   << (random() % 2 ? 0 : 16);  // four bytes or two
      for (int i = 0; i < 4; ++i) body[at + i] = static_cast<uint8_t>(value >> (24 - 8 * i));
    }
    return body;
  }
  bool isHere() { return !server.clients.empty() && client().account && IsSettled(); }
  /// What some of them do on purpose, as to end the session, is answered as players would.
  bool ComesBack() {
    for (int seconds = 0; !isHere() && seconds < 300; ++seconds) {
      loop.Run(1);
      UIPanel* panel = CanvasManager::instance().focusedUIPanel();
      if (panel && !isHere() && !IsPlace(*panel)) UnattendedPlayer::Act(hand, *panel);
    }
    return isHere();
  }
  /// `HOSTILE=1000000 ./test net` sends as many.
  void Send() {
    const char* wanted = std::getenv("HOSTILE");
    localworld::DataSet().Pack(Configuration::DataFolder() / "dat.zip");
    localworld::ServeArchives(web, Configuration::DataFolder());
    auto messages = Sorted(Packets().responses);
    // An order to go on to another server is obeyed, and there is none.
    std::erase_if(messages, [](auto& message) { return message.first == PACKET_TYPE_MOBFIELDCHANGE; });
    LogCapture log;
    for (int64_t left = wanted ? std::atoll(wanted) : 500; left--;) {
      if (!isHere()) ASSERT_TRUE(ComesBack()) << "with " << left << " messages left";
      auto& [type, create] = messages[random() % messages.size()];
      client().SendBody(type, Likely(create));
      if (random() % 4 == 0) loop.Frame(random() % 50 ? 1.0 / 60 : 0.5);
      log.lines.clear(), log.errors.clear();
    }
    ASSERT_TRUE(ComesBack());
  }
  static constexpr int32_t home = 10101, meadow = 10201, lobby = 10108, entryTicket = 100000011;
};

TEST_F(net_hostile, AtHome) {
  ASSERT_TRUE(Enter(home));
  Send();
}
TEST_F(net_hostile, OnAField) {
  ASSERT_TRUE(Enter(meadow));
  Send();
}
TEST_F(net_hostile, InTheLobby) {
  ASSERT_TRUE(Enter(lobby));
  Send();
}
TEST_F(net_hostile, InAMatch) {
  EnterMatch(1, 60401);
  Send();
}

}  // namespace
