#include "engine/Http.h"
#include "engine/TcpSocket.h"

namespace {

struct engine_http : testing::Test {
  TestLoop loop;
  TcpListener listener;
  std::unique_ptr<TcpSocket> server;
  std::string asked;  // what the server received

  std::string Url(std::string_view path) { return fmt::format("http://127.0.0.1:{}{}", listener.port(), path); }
  void Answer(std::string_view text) { server->Send({reinterpret_cast<const uint8_t*>(text.data()), text.size()}); }
  /// Steps until the server has received `end`.
  bool Receive(std::string_view end) {
    return loop.RunUntil(
        [&] {
          if (!server) server = listener.Accept();
          if (server) asked.assign(server->received().begin(), server->received().end());
          return asked.ends_with(end);
        },
        1e4);
  }
};

TEST_F(engine_http, AnswersArriveWithTheirProgress) {
  HttpRequest request(Url("/a file?magic=1"));
  request.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
  request.Send();
  ASSERT_TRUE(Receive("\r\n\r\n"));
  EXPECT_TRUE(asked.starts_with("GET /a%20file?magic=1 HTTP/1.1\r\n"));
  EXPECT_NE(asked.find("Content-Type: application/x-www-form-urlencoded\r\n"), asked.npos);
  Answer("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
  ASSERT_TRUE(loop.RunUntil([&] { return request.progress() == 0.5f; }, 1e4));
  EXPECT_FALSE(request.done());
  Answer("full");
  ASSERT_TRUE(loop.RunUntil([&] { return request.done(); }, 1e4));
  EXPECT_TRUE(request.succeeded());
  EXPECT_EQ(request.text(), "halffull");
  EXPECT_EQ(request.progress(), 1);
}

TEST_F(engine_http, FormsAreEscapedAndErrorsKeepTheirBody) {
  HttpRequest request(Url("/form"));
  request.Form({{"name", "a&b = ü"}, {"page", "2"}});
  request.Send();
  ASSERT_TRUE(Receive("\r\n\r\nname=a%26b%20%3D%20%C3%BC&page=2"));
  EXPECT_TRUE(asked.starts_with("POST /form "));
  Answer("HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\nno such page");
  server->Close();
  ASSERT_TRUE(loop.RunUntil([&] { return request.done(); }, 1e4));
  EXPECT_FALSE(request.succeeded());
  EXPECT_EQ(request.status(), 404);
  EXPECT_EQ(request.text(), "no such page");
}

/// What a form asks for may cost money.
TEST_F(engine_http, AFormIsSentOnceWhateverHappensToItsConnection) {
  HttpRequest page(Url("/"));
  page.Send();
  ASSERT_TRUE(Receive("\r\n\r\n"));
  Answer("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  ASSERT_TRUE(loop.RunUntil([&] { return page.done(); }, 1e4));  // the connection is kept

  HttpRequest order(Url("/buy"));
  order.Form({{"item", "1"}});
  order.Send();
  std::vector<std::unique_ptr<TcpSocket>> links;
  links.push_back(std::move(server));
  size_t orders = 0;
  loop.RunUntil(
      [&] {
        if (auto link = listener.Accept()) links.push_back(std::move(link));
        orders += std::erase_if(links, [](auto& link) {  // it breaks when all has arrived
          auto bytes = link->received();
          return std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()).ends_with("item=1");
        });
        return order.done();
      },
      1e4);
  EXPECT_EQ(orders, 1u);
  EXPECT_EQ(order.status(), 0);
}

TEST_F(engine_http, WithoutAnAnswerTheErrorTellsWhy) {
  HttpRequest silent(Url("/")), refused("http://127.0.0.1:1/"), local("file:///etc/hostname");
  silent.timeout = 5;
  for (auto* request : {&silent, &refused, &local}) request->Send();
  {
    HttpRequest cancelled(Url("/"));
    cancelled.Send();
    loop.Frame();
  }
  loop.Run(4.9);
  EXPECT_FALSE(silent.done());
  loop.Run(0.2);
  for (auto* request : {&silent, &refused, &local}) {
    EXPECT_TRUE(request->done());
    EXPECT_EQ(request->status(), 0);
    EXPECT_NE(request->error(), "");
  }
}

}  // namespace
