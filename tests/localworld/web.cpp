/*
 * Runs a WebServer beside a GameServer and asks it over HTTP for handler answers, files from a
 * folder and the news page. Requests only advance while the loop runs, so each one is awaited
 * before its status or text is read.
 */
#include <unistd.h>

#include <fstream>

#include "localworld/GameServer.h"
#include "localworld/WebServer.h"

TEST(localworld_web, AnswersFormsAndServesFolders) {
  TestLoop loop;
  localworld::GameServer game;
  localworld::WebServer web(game);
  // The process number keeps test runs that happen at the same time out of each other's folder.
  auto folder = std::filesystem::temp_directory_path() / fmt::format("web {}", getpid());
  std::filesystem::create_directories(folder / "files");
  std::ofstream(folder / "files/a.txt") << "a file";
  // Lies beside the served folder; "%2e%2e" is an encoded "..", and a request that climbs out this
  // way must get 404.
  std::ofstream(folder / "secret.txt") << "a secret";
  web.Folder("/files/", folder / "files");
  web.On("/greet", [](const localworld::WebRequest& request) {
    // Field finds "page" in the address and "name" in the form alike.
    return localworld::WebAnswer{request.method + " " + request.Field("page") + " " + request.Field("name")};
  });
  struct {
    std::string path;
    HttpRequest::Pairs form;
    int status;
    std::string answer;
  } cases[] = {
      {"/greet?page=2", {{"name", "a&b = ü+"}}, 200, "POST 2 a&b = ü+"},
      {"/files/a.txt", {}, 200, "a file"},
      {"/files/%2e%2e/secret.txt", {}, 404, "not found"},
      {"/files/", {}, 404, "not found"},
  };
  for (auto& test : cases) {
    HttpRequest request(web.Url(test.path));
    if (!test.form.empty()) request.Form(test.form);
    request.Send();
    ASSERT_TRUE(loop.RunUntil([&] { return request.done(); }, 1e4));
    EXPECT_EQ(request.status(), test.status) << test.path;
    EXPECT_EQ(request.text(), test.answer);
  }
  std::filesystem::remove_all(folder);
}

TEST(localworld_web, PagesComeInTheLanguageOfTheDevice) {
  TestLoop loop;
  localworld::GameServer game;
  localworld::WebServer web(game);
  // "ja-JP" and "ja" both lead to the Japanese page; German and an empty language get the English
  // title.
  for (auto [language, title] : {std::pair("ja-JP", "お知らせ"), {"ja", "お知らせ"}, {"de-DE", "News"}, {"", "News"}}) {
    HttpRequest request(web.Url("/news/"));
    request.headers = {{"Accept-Language", language}};
    request.Send();
    ASSERT_TRUE(loop.RunUntil([&] { return request.done(); }, 1e4));
    EXPECT_NE(request.text().find(title), std::string::npos) << language;
  }
}
