#include "app/LoadingWindow.h"

#include <fstream>

#include "app/ServerInfo.h"
#include "core/CommonUtilBase.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/TutorialData.h"
#include "engine/Application.h"
#include "engine/Configuration.h"
#include "engine/Http.h"
#include "field/SceneManager.h"
#include "ui/framework/UIUtil.h"

// --- how the device is connected

void NetIndicator::Widgets(Template& t) {
  t(notReachableObj, "notReachableObj");
  t(reachableViaCarrierDataNetworkObj, "reachableViaCarrierDataNetworkObj");
  t(reachableViaLocalAreaNetworkObj, "reachableViaLocalAreaNetworkObj");
}

void NetIndicator::Init() {
  for (auto& turning : {reachableViaCarrierDataNetworkObj, reachableViaLocalAreaNetworkObj}) {
    TweenRotation::Begin(*turning, {}, {0, 0, -180}, 1)->style = Tween::Style::Loop;
  }
  UpdateState(NetworkReachability());
}

void NetIndicator::ConfirmState() {
  if (!object().active() || frameClock.realTime < nextCheck) return;
  nextCheck = frameClock.realTime + 1;
  Reachability now = NetworkReachability();
  if (now != preState) UpdateState(now);
}

void NetIndicator::UpdateState(Reachability now) {
  preState = now;
  notReachableObj->active(now == Reachability::None);
  reachableViaCarrierDataNetworkObj->active(now == Reachability::Carrier);
  reachableViaLocalAreaNetworkObj->active(now == Reachability::LocalArea);
}

// --- tips

void TipsSelecter::SetElements(int32_t loginFieldNo) {
  m_elements = gr().tipsData.FindAll(loginFieldNo);
  m_index = Random::Range(0, static_cast<int32_t>(m_elements.size()));
}

void TipsSelecter::Move(int step) {
  auto count = static_cast<int32_t>(m_elements.size());
  if (count) m_index = (m_index + count + step) % count;
}

const TipsElement* TipsSelecter::At(int step) const {
  auto count = static_cast<int32_t>(m_elements.size());
  return count ? m_elements[static_cast<size_t>((m_index + count + step) % count)] : nullptr;
}

void TipsViewer::Widgets(Template& t) {
  t(centerImage, "centerImage");
  t(messageBoxObj, "messageBoxObj");
  t(titleText, "titleText");
  t(messageText, "messageText");
}

void TipsViewer::OnCreated() { SetMainSprite(nullptr); }

bool TipsViewer::InitSetting(int32_t loginFieldNo) {
  tipsSelecter.SetElements(loginFieldNo);
  const TipsElement* element = tipsSelecter.Next();
  if (!element) return false;
  SetMessageText(*element);
  StartTask([this, path = element->image_resource_path]() -> Task { SetMainSprite(co_await LoadTipsImage(path)); });
  return true;
}

void TipsViewer::SetMessageText(const TipsElement& element) {
  titleText->text(element.title);
  messageText->text(element.text);
  messageBoxObj->active(!element.title.empty() || !element.text.empty());
}

void TipsViewer::SetMainSprite(std::shared_ptr<const Texture> texture) {
  centerImage->object().active(texture != nullptr);
  if (texture) {
    auto* fitter = centerImage->object().GetOrAdd<AspectFitter>();
    fitter->mode(AspectFitter::Mode::AroundParent);
    fitter->ratio(static_cast<float>(texture->width()) / static_cast<float>(texture->height()));
  }
  centerImage->texture(std::move(texture));
}

TaskOf<std::shared_ptr<const Texture>> LoadTipsImage(std::string resource_path) {
  if (resource_path.empty()) co_return nullptr;
  const GraphicConfig& graphics = SceneManager::inst->graphicConfig;
  auto folder = Configuration::DataFolder() / "TipsImage";
  auto kept = folder / (std::filesystem::path(resource_path).filename().string() + graphics.LowImageSuffix());
  auto picture = std::filesystem::exists(kept) ? Bitmap::Load(kept) : std::nullopt;
  if (!picture) {
    HttpRequest request(ServerInfo::currentServerInfo->ResourceServerXmlUrl() + resource_path);
    request.Send();
    co_await Until([&] { return request.done(); });
    if (request.succeeded()) picture = Bitmap::FromPng(request.answer());
    if (!picture) co_return nullptr;
    int width = graphics.GetImageSize(picture->width), height = graphics.GetImageSize(picture->height);
    if (width != picture->width || height != picture->height) picture = picture->Resized(width, height);
    std::filesystem::create_directories(folder);
    picture->Save(kept);
  }
  co_return std::make_shared<Texture>(std::move(*picture));
}

// --- the window

LoadingWindow* LoadingWindow::Create(CanvasManager::Layer layer) {
  return UIUtil::CreatePanelUI<LoadingWindow>("UGUI/Loading/LoadingWindow", layer);
}

void LoadingWindow::Widgets(Template& t) {
  t.optional(fullscreenImage, "fullscreenImage", Backdrop);
  t(tipsViewer, "tipsViewer");
  t(messageText, "messageText");
  t(mainProgress, "mainProgress");
  t(netIndicator, "netIndicator");
  t(appVersion, "appVersion");
}

void LoadingWindow::OnCreated() {
  SetMainProgress(0.01f);
  tipsViewer->Hide();
  SetNetIndicatorView(false);
  SetAppVersionView(false);
}

Task LoadingWindow::OnStarted() {
  netIndicator->Init();
  appVersion->text(fmt::format("Ver. {}", Application::version));
  return {};
}

void LoadingWindow::DisplayTips(int32_t loginFieldNo) {
  messageText->object().active(false);
  tipsViewer->Show();
  TipsSetting(loginFieldNo);
}

// --- dots

void LoadProgressText::Widgets(Template& t) {
  t(targetText, "targetText");
  t.value(intervalSec, "intervalSec"), t.value(dotCountMin, "dotCountMin"), t.value(dotCountMax, "dotCountMax");
}

void LoadProgressText::OnUpdate() {
  if (targetText->text().empty()) return;
  progressTime += frameClock.realDelta;
  if (progressTime < intervalSec) return;
  progressTime = 0;
  if (baseText.empty()) baseText = targetText->text();
  auto dots = static_cast<size_t>(std::min(currentDotCount + 1, dotCountMax));
  targetText->text(baseText + std::string(dots, '.') + std::string(static_cast<size_t>(dotCountMax) - dots, ' '));
  if (++currentDotCount > dotCountMax) currentDotCount = dotCountMin;
}
