/*
 * Downloads shop pictures and shares each one among those who ask for it. RequestImage answers at
 * once if the picture is there and queues it otherwise; OnUpdate starts the downloads, and
 * GetGxShopImg fetches, resizes and hands out. The map, the queue and the waiting list hold weak
 * pointers, so the caller's Request keeps image and callback alive, and dropping it ends the wait.
 */
#include "shop/PaidShopImageManager.h"

#include "app/GameConstants.h"
#include "engine/Names.h"
#include "engine/PictureFile.h"
#include "engine/Texture.h"
#include "field/SceneManager.h"
#include "platform/WWWUtil.h"
#include "settings/GraphicConfig.h"

struct PaidShopImageInfo {
  std::string path;
  PaidShopImageManager::ImageType type;
  PaidShopImageManager::Picture texture;
  bool started = false, finished = false;
  std::vector<std::weak_ptr<Function<void(PaidShopImageManager::Picture)>>> waiting;
};

PaidShopImageManager::Request PaidShopImageManager::RequestImage(ImageType type, const std::string& path,
                                                                 Function<void(Picture)> loaded) {
  Request request;
  if (path.empty()) return loaded(nullptr), Request();
  request.image = images[path].lock();
  // A load that finished without a texture has failed, and a new request tries it again.
  if (!request.image || (request.image->finished && !request.image->texture)) {
    images[path] = request.image = std::make_shared<PaidShopImageInfo>(PaidShopImageInfo{path, type});
    // Keeps the queue sorted by type and, within a type, by arrival: a banner goes before waiting
    // icons but behind other banners.
    auto place = std::ranges::find_if(reserveQueueList, [&](auto& queued) {
      Image other = queued.lock();
      return other && other->type > type;
    });
    reserveQueueList.insert(place, request.image);
  }
  if (request.image->finished) return loaded(request.image->texture), std::move(request);
  request.loaded = std::make_shared<Function<void(Picture)>>(std::move(loaded));
  request.image->waiting.push_back(request.loaded);
  return request;
}

void PaidShopImageManager::OnUpdate() {
  std::erase_if(reserveQueueList, [](auto& image) { return image.expired(); });
  // Starts one download per update at most, and none while ParallelLoadCount are running.
  if (loading < ParallelLoadCount && !reserveQueueList.empty()) {
    Image next = reserveQueueList.front().lock();
    reserveQueueList.erase(reserveQueueList.begin());
    ++loading;
    StartTask(GetGxShopImg(next));
  }
  if (isLoading != (loading > 0)) onLoadStateChanged(isLoading = loading > 0);
}

Task PaidShopImageManager::GetGxShopImg(Image image) {
  constexpr const char* folders[] = {"CategoryImg", "BannerImg", "IconImg"};
  static_assert(hasRowForEach<ImageType, std::size(folders)>);
  std::string url = fmt::format("{}web_res/hlvk_gxshop/{}/{}", GameConstants::WebResURL(),
                                folders[static_cast<size_t>(image->type)], image->path);
  std::weak_ptr<PaidShopImageInfo> wanted = image;
  image.reset();  // nobody may want it any more when it is here
  auto bytes = co_await WWWUtil::LoadWWW(url, 5, 6);
  // Must come before the early return, or an abandoned image would occupy its slot for good.
  --loading;
  image = wanted.lock();
  if (!image) co_return;
  if (auto picture = bytes.succeeded ? ReadPicture(bytes.bytes) : std::nullopt) {
    const GraphicConfig& quality = SceneManager::inst->graphicConfig;
    int width = quality.GetImageSize(picture->width), height = quality.GetImageSize(picture->height);
    bool same = width == picture->width && height == picture->height;
    image->texture = std::make_shared<Texture>(same ? std::move(*picture) : picture->Resized(width, height));
  }
  // Set after a failure too, so those waiting are told with a null texture.
  image->finished = true;
  for (auto& waiting : std::exchange(image->waiting, {})) {
    if (auto loaded = waiting.lock()) (*loaded)(image->texture);
  }
}
