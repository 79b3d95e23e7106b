#include "hud/BannerListView.h"

#include "app/GameSystem.h"
#include "platform/WWWUtil.h"
#include "ui/framework/UIUtil.h"

// --- one

void BannerView::Refresh(const BannerElement& banner) {
  element = &banner;
  bannerImage->SetAlpha(0);
  bannerButton->clicked.Add(this, [this] { GameSystem::inst->bannerData->OnClickBanner(*element); });
  OnEnabled();
}

/// A menu that opened meanwhile has stopped the download.
void BannerView::OnEnabled() {
  if (element && !bannerImage->texture()) StartTask(LoadPicture());
}

Task BannerView::LoadPicture() {
  auto loaded = co_await WWWUtil::LoadWWWTexture(BannerListData::AddressOf(element->GetBannerURL()));
  if (!loaded.texture) co_return;
  bannerImage->texture(loaded.texture);
  bannerImage->color(colors::white);
}

// --- all

void BannerListViewController::RegistEvent() {
  Show(GameSystem::inst->bannerData->data);
  GameSystem::inst->bannerData->onUpdate.Add(this, &BannerListViewController::Show);
}

void BannerListViewController::UnregistEvent() { GameSystem::inst->bannerData->onUpdate.Remove(this); }

/// Banners that were there before keep their pictures.
void BannerListViewController::Show(const BannerListData::Banners& elements) {
  object().active(!elements.empty());
  auto before = std::exchange(banners, {});
  for (auto* element : std::span(elements).first(std::min(elements.size(), MaxBannerNum))) {
    auto known = std::ranges::find(before, element, [](auto& view) { return view->element; });
    if (known != before.end()) {
      banners.push_back(*known);
      before.erase(known);
    } else {
      banners.push_back(UIUtil::CreateUI<BannerView>("UGUI/HomeUI/BannerView", &bannerScroll->object()));
      banners.back()->Refresh(*element);
    }
  }
  for (auto& gone : before) Destroy(&gone->object());
  for (auto& dot : std::exchange(dots, {})) Destroy(&dot->object());
  dotTemplate->object().active(false);
  for (size_t i = 0; i < banners.size() && banners.size() > 1; ++i) AddDot(i);
  shownPlace = 0;
  Choose(0);
}

void BannerListViewController::AddDot(size_t index) {
  auto* dot = dotTemplate->object().Copy(dotTemplate->object().parent())->Get<Button>();
  dot->object().active(true);
  dot->clicked.Add(this, [this, index] { Choose(index); });
  dots.push_back(dot);
}

/// Keys reach the one that is seen, and turn on with it.
void BannerListViewController::Choose(size_t index) {
  bool isHeld = std::ranges::any_of(banners, [](auto& one) { return one->bannerButton->selected(); });
  for (size_t i = 0; i < banners.size(); ++i) banners[i]->bannerButton->navigable = i == index;
  if (isHeld) banners[index]->bannerButton->Select();
  chosen = index;
  nextTurn = frameClock.realTime + shownFor;
  for (size_t i = 0; i < dots.size(); ++i) {
    dots[i]->object().GetBelow<Graphic>()->color(i == index ? colors::white : colors::gray);
  }
  Place();
}

void BannerListViewController::OnUpdate() {
  if (banners.size() < 2 || isDragged) return;
  if (frameClock.realTime > nextTurn) Choose((chosen + 1) % banners.size());
  auto count = static_cast<float>(banners.size());
  float way = std::remainder(static_cast<float>(chosen) - shownPlace, count);  // the shorter one around
  if (way == 0) return;
  shownPlace += std::abs(way) < 0.002f ? way : way * Clamp01(frameClock.realDelta * 8);
  Place();
}

void BannerListViewController::Place() {
  auto count = static_cast<float>(banners.size());
  for (size_t i = 0; i < banners.size(); ++i) {
    float offset = std::remainder(static_cast<float>(i) - shownPlace, count);
    banners[i]->object().rect()->anchoredPosition({offset * bannerScroll->width(), 0});
  }
}

void BannerListViewController::OnBeginDrag(PointerEvent&) { isDragged = banners.size() > 1; }

void BannerListViewController::OnDrag(PointerEvent& event) {
  if (!isDragged) return;
  float pixels = bannerScroll->ToScreen({bannerScroll->width(), 0}).x - bannerScroll->ToScreen().x;
  shownPlace -= event.delta.x / std::max(pixels, 1.f);
  Place();
}

void BannerListViewController::OnEndDrag(PointerEvent&) {
  if (!std::exchange(isDragged, false)) return;
  auto count = static_cast<float>(banners.size());
  Choose(static_cast<size_t>(std::fmod(std::fmod(std::round(shownPlace), count) + count, count)));
}
