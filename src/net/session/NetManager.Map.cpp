#include "net/NetManager.h"
#include "api/Containers.h"
#include "api/Equipment.h"
#include "app/LoadingWindow.h"
#include "avatar/AvatarUtil.h"
#include "core/KestroLayerMask.h"
#include "engine/Physics.h"
#include "field/ObjectManager.h"
#include "field/SceneManager.h"
#include "net/messages/Account.h"
#include "settings/LocalRecords.h"

const uint32_t NetManager::cameraCullingMask =
    ~(1u << KestroLayerMask::UGUI | 1u << KestroLayerMask::WORK | 1u << KestroLayerMask::PREVIEW);

void NetManager::currentMapObj(SceneObject* value) {
  if (value == mapObject.get()) return;
  mapObject = value;
  if (SceneManager::objectManager) SceneManager::objectManager->AddObject(value);
  if (value) {
    for (Collider* collider : value->GetAllBelow<Collider>()) {
      if (collider->object().layer == KestroLayerMask::GROUND) mapGround = &collider->object();
    }
  }
  onMapObjectUpdate(value);
}

// --- the window over its loading

void NetManager::CreateLoadingWindow(std::optional<int32_t> forField) {
  DestroyLoadingWindowNow();
  loadingComponent = LoadingWindow::Create(CanvasManager::Layer::Fade);
  if (forField) loadingComponent->DisplayTips(*forField);
}

void NetManager::DestroyLoadingWindow() {
  if (!loadingComponent) return;
  loadingComponent->SetMainProgress(1);
  DestroyAfter(&loadingComponent->object(), 0.1);
  loadingComponent = nullptr;
}

void NetManager::DestroyLoadingWindowNow() {
  if (loadingComponent) Destroy(&loadingComponent->object());
}

void NetManager::UpdateProgress() {
  if (progress_max < 1 || !loadingComponent) return;
  loadingComponent->SetMainProgress(Clamp01(static_cast<float>(progress_current) / static_cast<float>(progress_max)));
}

std::string NetManager::EncodeResourceName(const std::string& name) {
  std::string file = std::filesystem::path(name).filename(), code;
  for (size_t i = 0; i < file.size(); ++i) {
    auto c = static_cast<uint8_t>(file[i]);
    code += fmt::format("{:X}{:X}{}", c & 0xF, c >> 4, i % 2 && i + 1 < file.size() ? "-" : "");
  }
  return code;
}

namespace {

TaskOf<bool> BuildLook(Ref<FieldPlayerController> character, std::shared_ptr<PlayerInfo> info) {
  auto equipment = co_await CommonApi::GetEquipInfoListStart();
  if (!equipment) co_return false;
  AvatarUtil::Bags items;
  for (auto list : {CommonApi::GetEquipItemListStart(), CommonApi::GetAvatarItemListStart()}) {
    auto answer = co_await list;
    if (!answer) co_return false;
    std::ranges::copy(answer->inBag, std::back_inserter(items));
  }
  if (!character) co_return true;
  if (!info) {
    co_await AvatarUtil::SetAvatarTask(character, *equipment, items);
    co_return true;
  }
  auto look = std::make_shared<AvatarDisplay>(AvatarUtil::DisplayOf(info->charaAvatar2Info));
  co_await AvatarUtil::SetAvatarTask(character, look, *equipment, items,
                                     SceneManager::inst->graphicConfig.GetAvatarQuality(character));
  co_return true;
}

}  // namespace

TaskHandle<bool> NetManager::AvatarUpdate(Ref<FieldPlayerController> fieldPlayerCtrl,
                                          std::shared_ptr<PlayerInfo> info) {
  return StartTask(BuildLook(fieldPlayerCtrl, std::move(info)));
}

DateTime NetManager::lastInfomationDispDate() {
  std::string seconds = CharacterConfig::lastInfomationDisp_DateTimeBin();
  return DateTime(std::chrono::seconds(std::atoll(seconds.c_str())));
}
void NetManager::lastInfomationDispDate(DateTime value) {
  CharacterConfig::lastInfomationDisp_DateTimeBin(std::to_string(value.time_since_epoch().count()));
}
std::string NetManager::lastInfomationDispDatRevision() { return CharacterConfig::lastInfomationDisp_DatRev(); }
void NetManager::lastInfomationDispDatRevision(const std::string& value) {
  CharacterConfig::lastInfomationDisp_DatRev(value);
}
