#pragma once

namespace engine {
class Texture;
}

/// Loads the shop's pictures while somebody shows them: categories first, then banners, then icons.
class PaidShopImageManager : public Component {
 public:
  enum class ImageType : int32_t { Category, Banner, Icon };
  static constexpr int ParallelLoadCount = 3;
  using Picture = std::shared_ptr<const Texture>;

  /// The picture is called for, and kept, as long as this exists.
  class Request {
   public:
    Request() = default;
    Request(Request&&) = default;
    Request& operator=(Request&&) = default;

   private:
    friend class PaidShopImageManager;
    std::shared_ptr<struct PaidShopImageInfo> image;
    std::shared_ptr<Function<void(Picture)>> loaded;
  };
  /// `loaded` is called once, at once if the picture is there; with null when it can't be had.
  [[nodiscard]] Request RequestImage(ImageType type, const std::string& path, Function<void(Picture)> loaded);
  Event<bool> onLoadStateChanged;

  void OnUpdate() override;

 private:
  using Image = std::shared_ptr<struct PaidShopImageInfo>;
  Task GetGxShopImg(Image image);
  std::map<std::string, std::weak_ptr<struct PaidShopImageInfo>> images;
  std::vector<std::weak_ptr<struct PaidShopImageInfo>> reserveQueueList;
  int loading = 0;
  bool isLoading = false;
};
