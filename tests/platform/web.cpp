#include "Screens.h"
#include "core/ScreenResolution.h"
#include "engine/HtmlPage.h"
#include "engine/Links.h"
#include "platform/DnmPushService.h"
#include "platform/DynamicLinkService.h"
#include "platform/NetworkResourceService.h"
#include "platform/Platform.h"
#include "platform/WWWUtil.h"
#include "platform/WebViewWindow.h"

namespace {

using platform_web = PlatformTest;
using localworld::WebAnswer;
using localworld::WebRequest;

TEST_F(platform_web, DownloadsAreKeptAsFiles) {
  int asked = 0;
  web.On("/a/b.txt", [&](auto&) { return ++asked, WebAnswer("text"); });
  auto load = [&](const char* query, bool force) {
    return Result([&] { return NetworkResourceService::LoadResource(web.Url("/a/b.txt") + query, force); });
  };
  std::string path = load("?v=1", false);
  EXPECT_TRUE(path.ends_with("LoadingImage/127.0.0.1/a/b.txt"));
  EXPECT_EQ(load("?v=2", false), path);
  EXPECT_EQ(asked, 1);
  web.On("/a/b.txt", [](auto&) { return WebAnswer::Error(500); });
  EXPECT_EQ(load("", true), "");
  EXPECT_EQ(NetworkResourceService::GetResourcePath(web.Url("/a/b.txt")), path) << "the old copy stays";
  EXPECT_THROW(NetworkResourceService::CreateCachePathFromUrl("http://host/../../secret"), std::invalid_argument);
  NetworkResourceService::ClearCache();
  EXPECT_FALSE(NetworkResourceService::ExistCacheFromUrl(web.Url("/a/b.txt")));
}

TEST_F(platform_web, AReadyFormIsSentAgainWithANewToken) {
  SignIn();
  std::vector<std::string> bodies;
  web.On("/utility/serial_code/", [&](const WebRequest& request) {
    bodies.push_back(request.body);
    return bodies.size() < 2 ? WebAnswer::Error(401) : WebAnswer("fine");
  });
  auto ask = [&](std::string form) {
    return Result(
        [=] { return WWWUtil::WebAPIRequestTask(GameConstants::WebAPIHttpHost(), "/utility/serial_code/", form); });
  };
  std::string old = AccountInfo::inst().token;
  EXPECT_EQ(ask(WWWUtil::GetWebAPIRequestParamBase() + "&event_code=a+b").text, "fine");
  ASSERT_EQ(bodies.size(), 2u);
  EXPECT_NE(bodies[0].find(old), std::string::npos);
  EXPECT_NE(bodies[1].find(AccountInfo::inst().token), std::string::npos);
  EXPECT_TRUE(bodies[1].ends_with("&event_code=a+b"));
  EXPECT_EQ(ask("dunmere_id=123456789&dunmere_token=x").error, "Invalid DunmereID or Token.");
  EXPECT_EQ(bodies.size(), 2u);
}

TEST_F(platform_web, APageShowsItsTextsAndFollowsItsLinks) {
  Screens screens;
  std::vector<std::string> opened, back;
  Links::browser = [&](const std::string& url) { opened.push_back(url); };
  web.On("/next/", [](auto&) { return WebAnswer("<title>Second</title>"); });
  SceneObject* panel = shapes::Child(CanvasManager::instance().GetLayer(CanvasManager::Layer::Dialog), "panel");
  auto* window = panel->Add<WebViewWindow>();
  window->SetSize(0.8f, 0.8f);
  window->OpenWebView(web.Url("/shop_information/"));
  window->SetTransitionStateSetFunc([&](const std::string& state) { back.push_back(state); }, {});
  WebView& view = *window->webViewObject();
  auto loaded = [&](const char* title) { return loop.RunUntil([&] { return view.page().title() == title; }, 3); };
  ASSERT_TRUE(loaded("News"));
  screens.Picture("webpage");
  auto& page = const_cast<HtmlPage&>(view.page());
  page.linkClicked(HtmlPage::Resolve(web.Url("/shop_information/"), "../next/"));
  ASSERT_TRUE(loaded("Second"));
  EXPECT_EQ(window->URL(), web.Url("/next/"));
  window->GoBackPage();
  ASSERT_TRUE(loaded("News"));
  EXPECT_EQ(back, (std::vector<std::string>{"true", "false"}));

  page.linkClicked("dunmerebrowser://https://microblog.invalid/intent/tweet?text=a%26b%20c");
  page.linkClicked("mailto:ann@example.org");
  page.linkClicked("dunmerebrowser://FILE:///etc/hostname");
  EXPECT_EQ(opened, (std::vector<std::string>{"https://microblog.invalid/intent/tweet?text=a%26b%20c",
                                              "mailto:ann@example.org"}));
  Links::browser = {};
}

TEST_F(platform_web, TheViewStandsWhereItsNumbersSay) {
  Window::Open({.width = 1080, .height = 2400, .offscreen = true});
  auto* window = SceneObject::Create("")->Add<WebViewWindow>();
  EXPECT_EQ(window->GetMargins(), (WebViewWindow::Margins{0, 0, 0, 0}));
  window->IsSizeParCtrl(false), window->IsPosParCtrl(false);
  window->SetSize(800, 1000), window->SetPos(100, -200);
  EXPECT_EQ(window->GetMargins(), (WebViewWindow::Margins{190, 90, 800, 600}));
  window->ChangeSizeParCtrl(true), window->ChangePosParCtrl(true);
  EXPECT_EQ(window->GetMargins(), (WebViewWindow::Margins{190, 90, 800, 600}));
  window->SetMargins(0.125f, 0.25f, 0.25f, 0.375f);
  EXPECT_EQ(window->GetMargins(), (WebViewWindow::Margins{135, 270, 600, 900}));
}

TEST_F(platform_web, LinksBringTheirCodesAlong) {
  auto* service = SceneObject::Create("")->Add<DynamicLinkService>();
  EXPECT_FALSE(service->inviter_id);
  service->OnDynamicLink("waylantern://start?influx_route_code=7&event_id=1&inviter_id=42=x&event_id=2&alone");
  service->OnDynamicLink("dunmerehalvoken://linkage");  // from an account's linkage, which has none
  EXPECT_EQ(service->influx_route_code, "7");
  EXPECT_EQ(service->inviter_id, "42");
  EXPECT_EQ(service->event_id, "2");
}

TEST_F(platform_web, PushEventsWaitForTheRegistration) {
  std::vector<std::string> told;
  for (auto name : {"api-regist_user", "api-regist_event", "api-open_delivery"}) {
    web.On(fmt::format("/push/{}/", name), [&told, name](const WebRequest& request) {
      told.push_back(name + request.Field("event_id") + request.Field("delivery_id"));
      return WebAnswer("ok");
    });
  }
  dnmPushSDK& push = Services::dnmPushService();
  push.FirstLaunch();
  push.Purchase();
  ASSERT_TRUE(loop.RunUntil([&] { return !push.pushDeviceToken().empty(); }, 1e3));
  HttpRequest message(web.Url("/messaging/send"));
  message.Form({{"device", push.pushDeviceToken()}, {"delivery_id", "9"}});
  message.Send();
  push.LoginWithInitialize(22, 2, "12345678901");
  EXPECT_TRUE(loop.RunUntil([&] { return told.size() == 4; }, 1e3));
  EXPECT_EQ(told[0], "api-regist_user");
  std::ranges::sort(told);
  EXPECT_EQ(told, (std::vector<std::string>{"api-open_delivery9", "api-regist_event1", "api-regist_event2",
                                            "api-regist_user"}));
}

}  // namespace
