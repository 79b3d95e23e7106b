#include "Screens.h"
#include "api/Account.h"
#include "app/SceneStart.h"
#include "field/PlayerController.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/WebServer.h"
#include "net/Session.h"
#include "resources/ResourceBundleManager.h"

namespace {

struct WithData {
  WithData() { localworld::LoadData(); }
};

/// A character in the world.
struct field_world : WithData, SessionTest {
  Screens screens{std::getenv("PICTURES") ? 1280 : 320, std::getenv("PICTURES") ? 720 : 180};
  localworld::WebServer web{server};

  field_world() {
    RegisterStartScenes();
    SceneObject* player = SceneObject::Create("Player");
    player->SurviveScenes();
    player->Add<PlayerController>();
    localworld::ServeBundles(web, "/bundles/");
    Result(ResourceBundleManager::instance()->Initialize(web.Url("/bundles/")));
  }
  std::shared_ptr<PlayerInfo> CreateCharacter() {
    ChrAddRequestPacket wishes{.outName = "Mira", .outJobNo = 1, .faceNo = 1, .setNo = 5, .weaponNo = 1};
    auto answer = Result(net->StartTask(CommonApi::MakePlayerStart(wishes)));
    EXPECT_TRUE(answer && answer->inResult == ChrAddResponsePacket::SUCCESS);
    auto& character = server.accounts.SignIn("ann").characters.at(0);
    auto info = std::make_shared<PlayerInfo>();
    info->SetInfo(character.info);
    info->SetInfo(character.look);
    return info;
  }
};

TEST_F(field_world, Enters) {
  auto auth = SignIn();
  printf("auth %d\n", auth);
  net->StartLogin(CreateCharacter(), true, false, 0, 10101, false, false);
  for (int i = 0; i < 12; ++i) {
    double t = clock();
    loop.Run(0.5);
    printf("%d: login %d working %d field %d progress %g sec %g dup %d\n", i, net->isLogin(), net->isLoginWorking, net->fieldNo, 0.0, (clock() - t) / CLOCKS_PER_SEC, net->duringFieldChange);
    fflush(stdout);
  }
}

}  // namespace
