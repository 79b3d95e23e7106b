#include "engine/Video.h"

#include <theora/theoradec.h>

namespace engine {

/// The pictures of a clip, unpacked one after the other.
class VideoPlayer::Film {
 public:
  explicit Film(std::span<const uint8_t> file) : rest(file) {
    ogg_sync_init(&pages);
    ogg_stream_init(&track, 0);
    th_info_init(&info);
    th_comment_init(&comment);
    if (ReadHeaders()) decoder = th_decode_alloc(&info, setup);
  }
  ~Film() {
    th_decode_free(decoder);
    th_setup_free(setup);
    th_comment_clear(&comment);
    th_info_clear(&info);
    ogg_stream_clear(&track);
    ogg_sync_clear(&pages);
  }
  Film(const Film&) = delete;

  double secondsEach() const { return double(info.fps_denominator) / info.fps_numerator; }
  int read = 0;  ///< how many pictures

  /// False at the end.
  bool Next() {
    ogg_packet packet;
    do {
      if (!decoder || !NextPacket(packet)) return false;
      // A damaged one leaves the picture as it was; before the first there is none.
    } while (th_decode_packetin(decoder, &packet, nullptr) < 0 && read == 0);
    return ++read;
  }

  Bitmap Picture() const {
    th_ycbcr_buffer planes;
    th_decode_ycbcr_out(decoder, planes);
    const auto& [light, blue, red] = planes;
    int across = info.pixel_fmt != TH_PF_444, down = info.pixel_fmt == TH_PF_420;
    Bitmap picture(info.pic_width, info.pic_height);
    uint8_t* to = picture.pixels.data();
    for (int y = info.pic_y, bottom = y + picture.height; y < bottom; ++y) {
      const uint8_t* lights = light.data + ptrdiff_t(y) * light.stride;
      const uint8_t* blues = blue.data + ptrdiff_t(y >> down) * blue.stride;
      const uint8_t* reds = red.data + ptrdiff_t(y >> down) * red.stride;
      for (int x = info.pic_x, right = x + picture.width; x < right; ++x, to += 4) {
        int l = 298 * (lights[x] - 16) + 128, b = blues[x >> across] - 128, r = reds[x >> across] - 128;
        to[0] = std::clamp((l + 409 * r) >> 8, 0, 255);
        to[1] = std::clamp((l - 100 * b - 208 * r) >> 8, 0, 255);
        to[2] = std::clamp((l + 516 * b) >> 8, 0, 255);
        to[3] = 255;
      }
    }
    return picture;
  }

 private:
  bool ReadHeaders() {
    constexpr uint32_t largest = 2048;  // a small file may claim any size
    ogg_page page;
    ogg_packet packet;
    bool found = false;
    while (!found && NextPage(page) && ogg_page_bos(&page)) {  // each track begins with such a page
      ogg_stream_reset_serialno(&track, ogg_page_serialno(&page));
      ogg_stream_pagein(&track, &page);
      found = ogg_stream_packetout(&track, &packet) == 1 && th_decode_headerin(&info, &comment, &setup, &packet) > 0;
    }
    for (int i = 0; i < 2 && found; ++i)
      found = NextPacket(packet) && th_decode_headerin(&info, &comment, &setup, &packet) > 0;
    return found && info.frame_width <= largest && info.frame_height <= largest && info.fps_numerator > 0 &&
           info.fps_denominator > 0 && secondsEach() > 1.0 / 1000;
  }
  bool NextPacket(ogg_packet& packet) {
    int found;
    while ((found = ogg_stream_packetout(&track, &packet)) != 1) {
      ogg_page page;
      if (found == 0 && !NextPage(page)) return false;
      if (found == 0) ogg_stream_pagein(&track, &page);  // takes only pages of its own track
    }
    return true;
  }
  bool NextPage(ogg_page& page) {
    while (ogg_sync_pageout(&pages, &page) != 1) {
      size_t count = std::min<size_t>(rest.size(), 4096);
      if (count == 0) return false;
      std::copy_n(rest.data(), count, reinterpret_cast<uint8_t*>(ogg_sync_buffer(&pages, count)));
      ogg_sync_wrote(&pages, count);
      rest = rest.subspan(count);
    }
    return true;
  }

  std::span<const uint8_t> rest;
  ogg_sync_state pages;
  ogg_stream_state track;
  th_info info;
  th_comment comment;
  th_setup_info* setup = nullptr;
  th_dec_ctx* decoder = nullptr;
};

VideoClip::VideoClip(std::vector<uint8_t> file) : sound(AudioClip::FromOgg("video", file)), packed(std::move(file)) {}

void VideoClip::Fields(Packed& p) {
  p(packed);
  if (p.reading()) *this = VideoClip(std::move(packed));
}

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

std::shared_ptr<const Texture> VideoPlayer::Play(std::shared_ptr<VideoClip> next) {
  clip = std::move(next);
  film = nullptr;
  screen = nullptr;
  if (audioOutput) audioOutput->Stop();
  if (clip) Start();
  return screen;
}

void VideoPlayer::Start() {
  film = std::make_unique<Film>(clip->packed);
  if (!film->Next()) return film.reset();
  time = 0;
  if (screen) {
    screen->Replace(film->Picture());
  } else {
    screen = std::make_shared<Texture>(film->Picture());
  }
  if (!audioOutput) return;
  audioOutput->clip = clip->sound;
  audioOutput->Play();
}

void VideoPlayer::OnUpdate() {
  if (!film) return;
  time += frameClock.realDelta;
  // After a long frame it catches up by and by, so that no frame pays for more than two.
  int due = int(time / film->secondsEach()) + 1, before = film->read;
  for (int i = 0; i < 2 && film->read < due; ++i) {
    if (!film->Next()) return Start();
  }
  if (film->read != before) screen->Replace(film->Picture());
}

}  // namespace engine
