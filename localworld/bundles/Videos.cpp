#include <theora/theoraenc.h>

#include "engine/Sprites.h"
#include "engine/Video.h"
#include "localworld/bundles/Figures.h"

namespace localworld {
namespace {

constexpr int width = 640, height = 360, stored = 368;  // rows are stored in sixteens
constexpr int perSecond = 15;

/// One picture of a video: brightness, and two colours at half the size.
struct Frame {
  std::vector<uint8_t> light = std::vector<uint8_t>(width * stored),
                       blue = std::vector<uint8_t>(width * stored / 4, 128), red = blue;

  /// With its middle at this place.
  void Paint(const Bitmap& picture, Vector2 place, float alpha = 1) {
    int left = static_cast<int>(place.x) - picture.width / 2, top = static_cast<int>(place.y) - picture.height / 2;
    const uint8_t* from = picture.pixels.data();
    for (int y = top; y < top + picture.height; ++y) {
      for (int x = left; x < left + picture.width; ++x, from += 4) {
        if (x < 0 || y < 0 || x >= width || y >= height || from[3] == 0) continue;
        auto r = static_cast<float>(from[0]), g = static_cast<float>(from[1]), b = static_cast<float>(from[2]);
        float cover = alpha * static_cast<float>(from[3]) / 255;
        auto blend = [cover](uint8_t& value, float other) {
          value = static_cast<uint8_t>(std::lerp(static_cast<float>(value), other, cover));
        };
        blend(light[y * width + x], 16 + r * 0.257f + g * 0.504f + b * 0.098f);
        if (x % 2 || y % 2) continue;
        blend(blue[y / 2 * width / 2 + x / 2], 128 - r * 0.148f - g * 0.291f + b * 0.439f);
        blend(red[y / 2 * width / 2 + x / 2], 128 + r * 0.439f - g * 0.368f - b * 0.071f);
      }
    }
  }
};

/// A sprite that moves and fades; between its keys it goes straight.
struct Actor {
  const char* sprite;  ///< empty: a soft light
  const char* color;
  struct Key {
    float time;
    Vector2 place;
    float alpha;
  };
  std::vector<Key> keys;

  Key At(float time) const {
    auto next = std::ranges::find_if(keys, [time](const Key& key) { return key.time > time; });
    if (next == keys.begin()) return keys.front();
    if (next == keys.end()) return keys.back();
    const Key& last = next[-1];
    float part = (time - last.time) / (next->time - last.time);
    return {time, last.place + (next->place - last.place) * part, std::lerp(last.alpha, next->alpha, part)};
  }
  Bitmap Picture() const {
    Color tone = *Color::FromHtml(color);
    if (!*sprite) return Light(tone);
    Bitmap picture = Sprites::Find(sprite)->bitmap();
    const float factors[] = {tone.r, tone.g, tone.b, 1};
    for (size_t i = 0; i < picture.pixels.size(); ++i)
      picture.pixels[i] = static_cast<uint8_t>(static_cast<float>(picture.pixels[i]) * factors[i % 4]);
    return picture;
  }
  static Bitmap Light(Color tone) {
    constexpr int radius = 80;
    Bitmap light(radius * 2, radius * 2, tone);
    for (int y = -radius; y < radius; ++y) {
      for (int x = -radius; x < radius; ++x) {
        float near = 1 - std::min(std::hypot(static_cast<float>(x), static_cast<float>(y)) / radius, 1.f);
        light.pixels[static_cast<size_t>(((y + radius) * radius * 2 + x + radius) * 4 + 3)] =
            static_cast<uint8_t>(near * near * 200);
      }
    }
    return light;
  }
};

struct Video {
  const char* background;
  float seconds;
  std::vector<Actor> actors;
  std::vector<std::pair<float, float>> notes;
};

const std::map<std::string, Video>& Videos() {
  static const char *bone = "#f6ead0", *lamp = "#ffd890", *flame = "#ff8a4a", *foe = "#e06a5a";
  static const std::map<std::string, Video> videos{
      {"skill",  // a tap strikes who stands near, a drag aims at who stands far
       {"dark",
        5,
        {{"", lamp, {{0, {540, 270}, 1}}},
         {"fire", bone, {{0, {540, 270}, 1}}},
         {"user", bone, {{0, {110, 250}, 1}}},
         {"skull", foe, {{1.5f, {250, 250}, 1}, {1.8f, {250, 250}, 0}}},
         {"skull", foe, {{1.9f, {330, 90}, 0}, {2.2f, {330, 90}, 1}, {4.1f, {330, 90}, 1}, {4.4f, {330, 90}, 0}}},
         {"target", lamp, {{2.7f, {170, 210}, 0}, {2.8f, {170, 210}, 1}, {3.5f, {330, 90}, 1}, {4.1f, {330, 90}, 0}}},
         {"fire", flame, {{1, {110, 250}, 0}, {1.05f, {130, 250}, 1}, {1.5f, {250, 250}, 1}, {1.7f, {250, 250}, 0}}},
         {"fire", flame, {{3.6f, {110, 250}, 0}, {3.65f, {130, 240}, 1}, {4.1f, {330, 90}, 1}, {4.3f, {330, 90}, 0}}},
         {"hand",
          bone,
          {{0.3f, {600, 330}, 0.4f},
           {0.9f, {550, 295}, 1},
           {1.1f, {550, 295}, 1},
           {1.6f, {590, 320}, 0.4f},
           {2.3f, {590, 320}, 0.4f},
           {2.7f, {550, 295}, 1},
           {3.5f, {490, 220}, 1},
           {4, {590, 320}, 0.4f}}}},
        {{1, 12}, {1.5f, 19}, {2.7f, 7}, {3.6f, 12}, {4.1f, 22}}}},
      {"portal",  // who waits in the light is taken home
       {"road",
        4.5f,
        {{"", "#7fd8ff", {{1.6f, {455, 255}, 0.4f}, {3, {455, 255}, 1}, {3.4f, {455, 255}, 0.4f}}},
         {"gate", "#a8e4ff", {{0, {455, 255}, 1}}},
         {"step", bone, {{0.3f, {90, 320}, 1}, {1.6f, {455, 255}, 1}, {2.9f, {455, 255}, 1}, {3.2f, {455, 195}, 0}}},
         {"clock", lamp, {{1.5f, {455, 160}, 0}, {1.7f, {455, 160}, 1}, {2.9f, {455, 160}, 1}, {3, {455, 160}, 0}}},
         {"home", lamp, {{3.1f, {455, 160}, 0}, {3.5f, {455, 150}, 1}}}},
        {{1.7f, 7}, {2.1f, 7}, {2.5f, 7}, {3.1f, 12}, {3.25f, 15}, {3.4f, 19}}}},
  };
  return videos;
}

/// The pages of both tracks, in the order in which a player needs them.
struct Pages {
  std::vector<std::pair<double, std::vector<uint8_t>>> all;
  void Add(const ogg_page& page, double time) {
    auto& bytes = all.emplace_back(ogg_page_bos(&page) ? -1 : time, std::vector<uint8_t>()).second;
    bytes.assign(page.header, page.header + page.header_len);
    bytes.insert(bytes.end(), page.body, page.body + page.body_len);
  }
  std::vector<uint8_t> Join() {
    std::ranges::stable_sort(all, {}, [](auto& page) { return page.first; });
    std::vector<uint8_t> file;
    for (auto& [time, bytes] : all) file.insert(file.end(), bytes.begin(), bytes.end());
    return file;
  }
};

void AddPictures(Pages& pages, const Video& video) {
  th_info info;
  th_info_init(&info);
  info.frame_width = info.pic_width = width;
  info.frame_height = stored, info.pic_height = height;
  info.fps_numerator = perSecond, info.fps_denominator = 1;
  info.quality = 40;
  info.keyframe_granule_shift = 6;
  th_enc_ctx* encoder = th_encode_alloc(&info);
  th_comment comment;
  th_comment_init(&comment);
  ogg_stream_state track;
  ogg_stream_init(&track, 2);
  ogg_packet packet;
  ogg_page page;
  auto take = [&](auto flush) {
    while (flush(&track, &page)) pages.Add(page, th_granule_time(encoder, ogg_page_granulepos(&page)));
  };
  while (th_encode_flushheader(encoder, &comment, &packet) > 0) {
    ogg_stream_packetin(&track, &packet);
    if (packet.b_o_s) take(ogg_stream_flush);
  }
  take(ogg_stream_flush);

  Frame ground;
  auto picture = Bitmap::Load(fmt::format("assets/ui/images/Tutorial/{}.png", video.background));
  ground.Paint(picture->Resized(picture->width * height / picture->height, height), {width / 2, height / 2});
  std::vector<Bitmap> pictures;
  for (const Actor& actor : video.actors) pictures.push_back(actor.Picture());
  int count = static_cast<int>(video.seconds * perSecond);
  for (int i = 0; i < count; ++i) {
    Frame frame = ground;
    for (size_t a = 0; a < pictures.size(); ++a) {
      auto [time, place, alpha] = video.actors[a].At(static_cast<float>(i) / perSecond);
      if (alpha > 0) frame.Paint(pictures[a], place, alpha);
    }
    th_ycbcr_buffer planes{{width, stored, width, frame.light.data()},
                           {width / 2, stored / 2, width / 2, frame.blue.data()},
                           {width / 2, stored / 2, width / 2, frame.red.data()}};
    th_encode_ycbcr_in(encoder, planes);
    while (th_encode_packetout(encoder, i + 1 == count, &packet) > 0) ogg_stream_packetin(&track, &packet);
    take(ogg_stream_pageout);
  }
  take(ogg_stream_flush);
  ogg_stream_clear(&track);
  th_comment_clear(&comment);
  th_encode_free(encoder);
  th_info_clear(&info);
}

void AddSound(Pages& pages, const Video& video) {
  auto file = MakeChimes(video.seconds, video.notes);
  ogg_sync_state reader;
  ogg_sync_init(&reader);
  std::ranges::copy(file, ogg_sync_buffer(&reader, static_cast<long>(file.size())));
  ogg_sync_wrote(&reader, static_cast<long>(file.size()));
  constexpr double samplesPerSecond = 22050;
  for (ogg_page page; ogg_sync_pageout(&reader, &page) == 1;)
    pages.Add(page, static_cast<double>(ogg_page_granulepos(&page)) / samplesPerSecond);
  ogg_sync_clear(&reader);
}

}  // namespace

MadeBundle MakeVideo(const std::string& name) {
  auto video = Videos().find(name);
  if (video == Videos().end()) return {};
  Pages pages;
  AddPictures(pages, video->second);
  AddSound(pages, video->second);
  Package package;
  VideoClip clip(pages.Join());
  package.Add(name, clip);
  return package.Finish();
}

}  // namespace localworld
