#include "app/ResourceDownload.h"

#include "app/GameConstants.h"
#include "app/PluginUtil.h"
#include "core/Wordings.h"
#include "core/wordings/app.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/SceneManager.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"

namespace {

const GraphicConfig& Graphics() { return SceneManager::inst->graphicConfig; }

}  // namespace

ResourceDownload* ResourceDownload::Create() {
  return SceneObject::Create("ResourceDownload")->Add<ResourceDownload>();
}

void ResourceDownload::OnCreated() { StartTask(Execute()); }

void ResourceDownload::Cancel() {
  SetState(State::Cancelled);
  Destroy(&object());
}

Task ResourceDownload::Execute() {
  if (co_await CreateComfirmDialog()) {
    CreateWindow();
    std::string error = co_await DownloadTask(co_await BundleCachedCheck(co_await NeedResourceCheck()));
    DestroyWindow();
    co_await (error.empty() ? CreateSuccessDialog() : CreateFailureDialog());
  }
  Destroy(&object());
}

TaskOf<bool> ResourceDownload::CreateComfirmDialog() {
  return AskYesNo({.title = Say(Text::DataDownloadUI1), .message = Say(Text::DataDownloadUI2)});
}
Task ResourceDownload::CreateSuccessDialog() {
  return ShowOk({.title = Say(Text::DataDownloadUI5), .message = Say(Text::DataDownloadUI6)});
}
Task ResourceDownload::CreateFailureDialog() {
  return ShowOk({.title = Say(Text::DataDownloadUI7), .message = Say(Text::DataDownloadUI8)});
}

void ResourceDownload::CreateWindow() {
  window = UIUtil::CreatePanelUI<ResourceDownloadWindow>("UGUI/ResourceDownload/ResourceDownloadWindow",
                                                         CanvasManager::Layer::SceneUI);
  window->UpdateState(_state);
  onCheckProgressChanged.Add(window.get(), &ResourceDownloadWindow::UpdateCheckProgress);
  onDownloadProgressChanged.Add(window.get(), &ResourceDownloadWindow::UpdateDownloadProgress);
  onStateChanged.Add(window.get(), &ResourceDownloadWindow::UpdateState);
  window->onCloseClicked().Add(this, [this] { Cancel(); });
}

void ResourceDownload::DestroyWindow() {
  if (window) Destroy(&window->object());
}

void ResourceDownload::CountOne(Count& count, ProgressChangeEvent& changed) {
  ++count.current;
  changed(static_cast<float>(count.current) / static_cast<float>(count.max));
}

void ResourceDownload::SetState(State state) {
  if (std::exchange(_state, state) != state) onStateChanged(state);
}

auto ResourceDownload::NeedResourceCheck() -> TaskOf<Paths> {
  check = {0, gr().fieldData.elementCount() + gr().monsterData.elementCount() + gr().effectData.elementCount()};
  SetState(State::PathCheck);
  co_return co_await TargetEffectCheck(co_await TargetMonsterCheck(co_await TargetMapCheck({})));
}

auto ResourceDownload::TargetMapCheck(Paths found) -> TaskOf<Paths> {
  auto fields = gr().fieldData.values();
  return Scan(std::move(found), fields.size(),
              [fields](size_t i) { return fields[i]->landscape + Graphics().LowMapSuffix(); });
}
auto ResourceDownload::TargetMonsterCheck(Paths found) -> TaskOf<Paths> {
  auto monsters = gr().monsterData.values();
  return Scan(std::move(found), monsters.size(), [monsters](size_t i) {
    auto& name = monsters[i]->msh_name;
    return GameConstants::RESOURCE_PATH_MOB + name + "/" + name + Graphics().LowMonsterSuffix();
  });
}
auto ResourceDownload::TargetEffectCheck(Paths found) -> TaskOf<Paths> {
  auto effects = gr().effectData.values();
  return Scan(std::move(found), effects.size(), [effects](size_t i) {
    if (effects[i]->is_sys_effect) return std::string();
    return GameConstants::RESOURCE_PATH_EFFECT + EffectManager::GetEffectPath(*effects[i], Graphics().quality_Effect);
  });
}

auto ResourceDownload::Scan(Paths found, size_t records, Function<std::string(size_t)> pathOf) -> TaskOf<Paths> {
  auto& bundles = *ResourceBundleManager::instance();
  std::unordered_set<std::string> known(found.begin(), found.end());
  Stopwatch slice;
  for (size_t i = 0; i < records; ++i) {
    CountOne(check, onCheckProgressChanged);
    if (slice.milliseconds() > CheckTimeMaxPerFrameMs) {
      co_await NextFrame();
      slice.Restart();
    }
    std::string path = pathOf(i);
    if (path.empty() || !bundles.ContainsKeyVersionTable(path + ResourceBundleManager::FileExtension)) continue;
    if (known.insert(path).second) found.push_back(std::move(path));
  }
  co_return found;
}

auto ResourceDownload::BundleCachedCheck(Paths paths) -> TaskOf<Paths> {
  download = {0, static_cast<int32_t>(paths.size())};
  SetState(State::PrevLoad);
  Stopwatch slice;
  for (std::string& path : paths) {
    if (slice.milliseconds() > CheckTimeMaxPerFrameMs) {
      co_await NextFrame();
      slice.Restart();
    }
    if (!ResourceBundleManager::instance()->CheckExistAtLocal(path)) continue;
    CountOne(download, onDownloadProgressChanged);
    path.clear();
  }
  co_return paths;
}

TaskOf<std::string> ResourceDownload::DownloadTask(Paths paths) {
  using Bundles = ResourceBundleManager;
  SetState(State::Download);
  for (const std::string& path : paths) {
    if (path.empty()) continue;
    if (PluginUtil::AvailableStorageMB() < NeedFreeSpaceMb) {
      SetState(State::Failure);
      co_return "StorageSpaceNotAvailable";
    }
    auto loaded = co_await Bundles::instance()->LoadResourceBundle(path, Bundles::LoadPriority::Normal,
                                                                   Bundles::CacheLifeTime::Transient);
    if (loaded) Bundles::instance()->RemoveMemoryCache(path);
    CountOne(download, onDownloadProgressChanged);
  }
  SetState(State::Success);
  co_return "";
}

// --- ResourceDownloadWindow

void ResourceDownloadWindow::Widgets(Template& t) {
  t(titleLabel, "titleLabel", Title);
  t(descriptionLabel, "descriptionLabel");
  t(cautionLabel, "cautionLabel");
  t(mainProgress, "mainProgress");
  t(closeButton, "closeButton", WidgetRole::Cancel);
}

void ResourceDownloadWindow::OnCreated() {
  titleLabel->text(Say(Text::DataDownloadUI1));
  descriptionLabel->text("");
  cautionLabel->text(Say(Text::DataDownloadUI4));
  closeButton->SetText(Text::CancelUI1);
  UpdateProgressBar(0);
}

Event<>& ResourceDownloadWindow::onCloseClicked() const { return closeButton->button()->clicked; }

void ResourceDownloadWindow::UpdateProgressBar(float value) { mainProgress->SetProgressValue(value); }

void ResourceDownloadWindow::UpdateState(State value) {
  state = value;
  auto describe = [this](TextKey text) { descriptionLabel->text(Say(text)); };
  if (state == State::PathCheck) describe(Text::DataDownloadUI10);
  if (state == State::PrevLoad) describe(Text::DataDownloadUI11);
  if (state == State::Download) describe(Text::DataDownloadUI3);
  if (state <= State::PrevLoad) UpdateProgressBar(0);
  if (state == State::Success) UpdateProgressBar(1);
}

bool ResourceDownloadWindow::OnBackKey() {
  onCloseClicked()();
  return true;
}

void ResourceDownloadWindow::SelectFirstObject() { closeButton->button()->Select(); }
