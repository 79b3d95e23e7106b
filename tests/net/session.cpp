/*
 * Runs the network session against a local server in the same process, with a loop that plays
 * frames and a link that can be slow, split into single bytes or cut. A test usually signs in, for
 * which 16 is success, gives the server its answers, and then runs the loop until a condition
 * holds. Together they cover the clock, commands, exchanges, the order and timing of delivery,
 * lost connections and repeated sign-ins. Handlers capture locals by reference, so those have to
 * live as long as the loop may call them.
 */
#include "net/Session.h"
#include "core/KestroLayerMask.h"
#include "engine/Physics.h"
#include "engine/Window.h"
#include "field/ObjectManager.h"
#include "net/Bodies.h"
#include "net/NetManager.h"

namespace {

using net_session = SessionTest;
using Numbers = std::vector<int32_t>;

/// A message that nobody handles: the plain answer to some request.
ServerDebugResponsePacket Version(int32_t number) { return {std::to_string(number)}; }

TEST_F(net_session, SignsInPingsAndKnowsTheServersTime) {
  ASSERT_EQ(SignIn(), 16);
  EXPECT_EQ(net->hostAndPort, (HostAndPort{"127.0.0.1", server.port()}));
  EXPECT_EQ(SignIn(), 16);
  EXPECT_EQ(server.clients.size(), 1u) << "an open connection is used again";

  ComeOnline();
  std::vector<int64_t> pings;
  net->onPingUpdated.Add(net, [&](int64_t milliseconds) { pings.push_back(milliseconds); });
  server.link.delay = 0.2;
  ASSERT_TRUE(loop.RunUntil([&] { return pings.size() == 2; }, 60));
  // The delay of 0.2 seconds should be measured as 200 milliseconds; the margin of 60 leaves room
  // for the frames in between.
  EXPECT_NEAR(static_cast<double>(pings[0]), 200, 60);

  // This is half a second into 2025 in UTC, and the game's time is nine hours ahead of that.
  server.OnCommand("GetSrvTimeMs", [](auto&, auto&) { return "1735689600500"; });
  auto& clock = *SceneManager::serverTimeManager;
  clock.UpdateSeverTimeChace();
  ASSERT_TRUE(loop.RunUntil([&] { return !clock.isReqest(); }));
  DateTime newYear{std::chrono::local_days{std::chrono::year{2025} / 1 / 1} + std::chrono::hours(9)};
  DateTime started = clock.EmulationTime();
  EXPECT_GE(started, newYear);
  EXPECT_LT(started, newYear + std::chrono::seconds(10)) << "the answer's way takes longer on a busy machine";
  loop.Run(30);
  // Between answers the clock goes on by itself with the loop's time, so 30 seconds give exactly
  // 30 more.
  EXPECT_EQ(clock.EmulationTime(), started + std::chrono::seconds(30));
  // Text that is no number must not reset the clock: 30 and 25 seconds still add up to 55.
  server.OnCommand("GetSrvTimeMs", [](auto&, auto&) { return "soon"; });
  loop.Run(25);
  EXPECT_EQ(clock.EmulationTime(), started + std::chrono::seconds(55)) << "a bad answer changes nothing";
}

TEST_F(net_session, ACommandIsAnsweredByName) {
  ASSERT_EQ(SignIn(), 16);
  server.OnNotice("GetHomeInfo", [](localworld::Client& client, const TextCommand& command) {
    // Another command arrives first and must not be taken for the answer. The two spaces in the
    // right one make an empty word, which has to stay so that later words keep their places.
    client.Send(CommandPacket{{"other", "7"}});
    client.Send(CommandPacket{{"GetHomeInfo", "10201  3 " + command.all_args}});
  });
  auto answer = Result(GameCommandApi::CallCommand("GetHomeInfo", 1.5f, "x"));
  EXPECT_EQ(MessageIn<CommandPacket>(answer)->words(), (std::vector<std::string>{"10201", "", "3", "1.5", "x"}));
}

TEST_F(net_session, ExchangesTakeTheAnswersTheyWaitFor) {
  ASSERT_EQ(SignIn(), 16);
  int32_t asked = 0;
  // Answers are numbered as requests come in, so the lists show which answer each exchange took.
  server.On<ServerDebugRequestPacket>([&](localworld::Client& client, auto&) { client.Send(Version(++asked)); });
  Numbers first, second, trapped, parallel, late;
  auto into = [](Numbers& list) {
    return [&list](const std::shared_ptr<ServerDebugResponsePacket>& answer) {
      list.push_back(std::stoi(answer->serverVersion));
    };
  };
  using Answer = ServerDebugResponsePacket;
  ServerDebugRequestPacket request;
  net->ExchangePacket<Answer>(into(first), request);
  net->ExchangePacket<Answer>(into(second), request);
  // The trap turns down 1 and 2 and keeps waiting, so this exchange ends with the third answer.
  net->ExchangePacketWithTrap<Answer>(into(trapped), request,
                                      [](const Answer& answer) { return answer.serverVersion == "3"; });
  loop.Run(1);
  EXPECT_EQ(first, Numbers{1});
  EXPECT_EQ(second, Numbers{1}) << "both take the first answer of their class";
  EXPECT_EQ(trapped, Numbers{3});
  net->ExchangePacketParallel<Answer>(into(parallel), request, 3);
  loop.Run(1);
  // Three requests went out, since the server counts one per request, and each answer is passed
  // on.
  EXPECT_EQ(parallel, (Numbers{4, 5, 6}));

  // From here on the server is silent. The exchanges have to end by their time limit, by the
  // closed socket, or at once without a connection, and none of them may call back.
  server.On<ServerDebugRequestPacket>([&](auto&, auto&) {});
  double start = frameClock.realTime;
  auto silent = net->ExchangePacket<Answer>(into(late), request, 5);
  ASSERT_TRUE(loop.RunUntil([&] { return silent.ended(); }));
  EXPECT_NEAR(frameClock.realTime - start, 5, 0.1);
  auto cut = net->ExchangePacket<Answer>(into(late), request);
  loop.Frame();
  net->CloseSocket();
  loop.Frame();
  EXPECT_TRUE(cut.ended());
  EXPECT_TRUE(net->ExchangePacket<Answer>(into(late), request).ended()) << "without a connection";
  EXPECT_EQ(late, Numbers{});
}

TEST_F(net_session, WhatAFrameHasNoTimeForComesFirstInTheNext) {
  Window::frameRate = 60;
  ASSERT_EQ(SignIn(), 16);
  loop.Frame();
  using ForceLogoutType = ForceDisconnectEventPacket::ForceLogoutType;
  Numbers seen;
  net->packetRecieveEvent.Add(net, [&](int32_t type, const PacketPtr&) {
    seen.push_back(type);
    // Ten milliseconds in the first handler use up what a frame at this rate has for messages, so
    // the other two must wait.
    for (Stopwatch slow; type == PACKET_TYPE_FORCE_DISCONNECT_EVENT && slow.milliseconds() < 10;) {
    }
    // The exception comes after each message is noted; it must stop neither the remaining messages
    // nor the loop.
    throw std::runtime_error("a bad subscriber");
  });
  LogCapture log;
  client().Send(ForceDisconnectEventPacket{ForceLogoutType::DuplicateLogin});
  client().Send(PingResponsePacket());
  client().Send(Version(1));
  ASSERT_TRUE(loop.RunUntil([&] { return !seen.empty(); }));
  EXPECT_EQ(seen, Numbers{PACKET_TYPE_FORCE_DISCONNECT_EVENT});
  EXPECT_EQ(net->forceLogoutType, ForceLogoutType::DuplicateLogin);
  // This one is sent while two are still waiting, and has to come after them.
  client().Send(Version(2));
  Window::frameRate = 1;  // time enough
  loop.Run(0.1);
  Window::frameRate = 60;
  EXPECT_EQ(seen, (Numbers{PACKET_TYPE_FORCE_DISCONNECT_EVENT, PACKET_TYPE_PING, PACKET_TYPE_GET_SERVER_VERSION,
                           PACKET_TYPE_GET_SERVER_VERSION}));
}

TEST_F(net_session, TheServersLastWordsCountBeforeTheLinkIsLost) {
  ASSERT_EQ(SignIn(), 16);
  ComeOnline();
  client().Send(ForceDisconnectEventPacket{ForceDisconnectEventPacket::ForceLogoutType::DuplicateLogin});
  // The notice is sent before the cut, so its reason must already be stored when the lost link
  // leads to the login question.
  server.link.cutAfter = 16;
  ASSERT_TRUE(loop.RunUntil([&] { return net->reloginState == NetManager::ReloginState::WaitInput; }));
  EXPECT_EQ(net->forceLogoutType, ForceDisconnectEventPacket::ForceLogoutType::DuplicateLogin);
}

TEST_F(net_session, WhoSignsInOnAnotherDeviceEndsTheFirstSession) {
  ASSERT_EQ(SignIn(), 16);
  ComeOnline();
  TcpSocket other;
  other.Connect("127.0.0.1", server.port());
  ASSERT_TRUE(loop.RunUntil([&] { return server.clients.size() == 2; }));
  AuthRequest request{._unique_id = AccountInfo::inst().unique_id};
  // The second device is only a bare socket, so its sign-in is handed straight to the server, with
  // the same account id, as if it had come from the newest connection.
  server.Answer(*server.clients.back(), AuthRequest::packetId, Bytes(Written(request)));
  ASSERT_TRUE(loop.RunUntil([&] { return net->reloginState == NetManager::ReloginState::WaitInput; }));
  EXPECT_EQ(net->forceLogoutType, ForceDisconnectEventPacket::ForceLogoutType::DuplicateLogin);
}

TEST_F(net_session, AHandlerMayCloseTheConnection) {
  ASSERT_EQ(SignIn(), 16);
  int seen = 0;
  net->packetRecieveEvent.Add(net, [&](int32_t, const PacketPtr&) {
    ++seen;
    net->CloseSocket();
  });
  // All ten may arrive together, yet after the handler closes the socket for the first, the other
  // nine must not be delivered.
  for (int i = 0; i < 10; ++i) client().Send(Version(i));
  loop.Run(0.5);
  EXPECT_EQ(seen, 1);
}

TEST_F(net_session, KnowsTheLoadedMap) {
  auto* map = SceneObject::Create("map");
  for (int32_t layer : {KestroLayerMask::GROUND, KestroLayerMask::GROUND, KestroLayerMask::WALL}) {
    auto* part = SceneObject::Create("part", map);
    part->layer = layer;
    part->Add<Collider>()->Sphere({}, 1);
  }
  // The tag is set before the map is handed over, because that is when the object becomes findable
  // by it.
  map->tag = "Chair";
  int changes = 0;
  net->onMapObjectUpdate.Add(net, [&](SceneObject*) { ++changes; });
  net->currentMapObj(map);
  EXPECT_EQ(SceneManager::objectManager->GetNearPosObject({}, 1, "Chair"), map) << "one can sit on it";
  net->currentMapObj(map);
  // Of the two ground parts the later one is the map's collider; the wall doesn't count.
  EXPECT_EQ(net->currentMapCol(), map->children()[1]);
  net->currentMapObj(nullptr);
  // Setting the same map twice tells subscribers once; the second change is the step to no map.
  EXPECT_EQ(changes, 2);
  EXPECT_EQ(NetManager::EncodeResourceName("maps/abc"), "1626-36");
}

TEST_F(net_session, HitsDoNotCountForAWhile) {
  net->SpecifiedSecondDamageAnnul(5, false);
  net->SpecifiedSecondDamageAnnul(2, false);
  loop.Run(4);
  EXPECT_TRUE(net->isDamageAnnul()) << "a shorter time cuts nothing short";
  net->SpecifiedSecondDamageAnnul(10, false);
  // Set after 4 seconds, the ten reach to 14. At 10 the first five are long over, so only the
  // extension can still hold.
  loop.Run(6);
  EXPECT_TRUE(net->isTimedDamageAnnul());
  // With true the new time replaces the old one even if it is shorter, so 0 ends the protection at
  // once.
  net->SpecifiedSecondDamageAnnul(0, true);
  EXPECT_FALSE(net->isDamageAnnul());
}

/// Whatever the link does to the bytes, messages arrive whole and in order.
TEST_F(net_session, SlowLinksAndBursts) {
  for (auto link : {localworld::Link{.delay = 0.5}, localworld::Link{.bytesAtATime = 1}, localworld::Link{}}) {
    server.link = link;
    ASSERT_EQ(SignIn(), 16);
    // Single bytes take many frames, so 50 messages are enough there; the other links get a burst
    // of 10,000.
    int count = link.bytesAtATime ? 50 : 10'000;
    Numbers seen;
    auto listening = net->packetRecieveEvent.Listen([&](int32_t, const PacketPtr& packet) {
      if (auto version = MessageIn<ServerDebugResponsePacket>(packet))
        seen.push_back(std::stoi(version->serverVersion));
    });
    for (int i = 0; i < count; ++i) client().Send(Version(i));
    // The unknown message has to be skipped by its full length, or the one behind it would never
    // be recognised.
    client().SendBody(9999, Bytes("01 02 03"));  // a number that nobody knows
    client().Send(Version(count));
    ASSERT_TRUE(loop.RunUntil([&] { return seen.size() == static_cast<size_t>(count) + 1; }, 1e4)) << seen.size();
    // The number of messages is already known to be right, so sorted also means that none came
    // twice in place of another.
    EXPECT_TRUE(std::ranges::is_sorted(seen));
    net->CloseSocket();
    // The server must have noticed the end first, so that the next round begins without an old
    // client.
    ASSERT_TRUE(loop.RunUntil([&] { return server.clients.empty(); }));
  }
}

/// Wherever the link is cut, everything that waits comes to an end, and the next connection works.
TEST_F(net_session, TheLinkIsCutAtEveryStep) {
  for (size_t bytes = 0;; ++bytes) {
    server.link.cutAfter = bytes;
    // The result tells how far the session got: 0 without a sign-in, 1 without an answer to the
    // command, 2 when both worked.
    auto session = net->StartTask([this]() -> TaskOf<int> {
      if (co_await net->StartAuth({}, true) != 16) co_return 0;
      if (!co_await GameCommandApi::CallCommand("GetSrvTimeMs")) co_return 1;
      co_return 2;
    });
    ASSERT_TRUE(loop.RunUntil([&] { return session.ended(); }, 1e4)) << "cut after " << bytes;
    server.link = {};
    net->CloseSocket();
    ASSERT_TRUE(loop.RunUntil([&] { return server.clients.empty(); }));
    // Each round lets one more byte through, so the loop passes every point of the exchange and
    // stops at the first limit that no longer disturbs it.
    if (session.result() == 2) break;
  }
  EXPECT_EQ(SignIn(), 16);
}

TEST_F(net_session, SigningInTriesFourTimes) {
  struct Case {
    std::string name;
    std::vector<AuthResponse> answers;
    int32_t result;
    size_t attempts;
  };
  // Only bad timing and silence are tried again. Maintenance and an unknown account are final
  // after one attempt, even if a good answer would come next.
  AuthResponse busy{.inResult = AuthResponse::RESULT_BADTIMING}, fine{.inResult = 16}, closed{.inResult = 3};
  AuthResponse master{.inResult = 3, .gmFlag = true}, unknown{.inResult = AuthResponse::RESULT_NOT_FOUND};
  for (auto& [name, answers, result, attempts] : std::vector<Case>{
           {"busy three times", {busy, busy, busy, fine}, 16, 4},
           {"busy for ever", {busy, busy, busy, busy, fine}, 4097, 4},
           {"maintenance", {closed, fine}, 3, 1},
           {"a game master during maintenance", {master, fine}, 3, 1},
           {"refused", {unknown, fine}, 4097, 1},
           {"never an answer", {}, 3, 4},
       }) {
    size_t asked = 0;
    server.On<AuthRequest>([&](localworld::Client& client, const AuthRequest& request) {
      EXPECT_EQ(request._unique_id, "ann");
      // Once the prepared answers are used up the server keeps silent but still counts the
      // attempt, which is how the case without answers reaches four.
      if (asked < answers.size()) client.Send(answers[asked]);
      ++asked;
    });
    EXPECT_EQ(SignIn(), result) << name;
    EXPECT_EQ(asked, attempts) << name;
    // A game master counts as signed in although the result is 3, so the result alone doesn't
    // decide.
    EXPECT_EQ(net->isAuthLogin(), result == 16 || CommonApi::isLastAuthGm) << name;
    net->CloseSocket();
  }
  server.On<AuthRequest>([](auto&, auto&) {});
  // Behind the first port is a bare listener that never answers, so the attempts have to move on
  // to the second address.
  EXPECT_EQ(Result(net->StartAuth({{"127.0.0.1", TcpListener().port()}, {"127.0.0.1", server.port()}}, true)), 3)
      << "the second server is asked, and says nothing";
  ServerInfo::currentServerInfo->serverMappingInfoList.clear();
  EXPECT_EQ(SignIn(), 3) << "no server";
  AccountInfo::inst().unique_id.clear();
  EXPECT_EQ(SignIn(), 3) << "no account";
}

}  // namespace
