/*
 * Gives window, input, text and drawing bodies that work without a screen. Drawing only counts:
 * each call adds one empty quad to its list, and a batch adds up the lists' sizes. Text is
 * measured by a rule, every byte half as wide as the text's size, so layouts still get steady
 * numbers. Input reports no keys or touches, the window is closed but has a size, and there is no
 * camera or sprite to be found.
 */
#include "engine/Application.h"
#include "engine/Camera.h"
#include "engine/Font.h"
#include "engine/Input.h"
#include "engine/Mesh.h"
#include "engine/Painter.h"
#include "engine/Sprites.h"
#include "engine/Texture.h"
#include "engine/Window.h"

// The bodies are being written; until then everything draws nothing and nothing is pressed.
namespace engine {

// The colour is not used: all elements are zero, four for each pixel, so 2 by 3 pixels take 24.
Bitmap::Bitmap(int width, int height, Color) : width(width), height(height), pixels(width * height * 4) {}
Texture::Texture(Bitmap bitmap) : size{bitmap.width, bitmap.height} {}
Texture::~Texture() = default;
Sprite::Sprite(Bitmap bitmap, Border border, Vector2 size) : pixels(std::move(bitmap)), edges(border), extent(size) {}
Sprite* Sprites::Find(std::string_view) { return nullptr; }
bool Sprites::Has(std::string_view) { return false; }

void DrawList::Clear() { quads.clear(); }
void DrawList::Box(Rect, const Paint&, Corners) { quads.emplace_back(); }
void DrawList::Picture(Rect, const Sprite&, const Paint&) { quads.emplace_back(); }
void DrawList::Frame(Rect, const Sprite&, const Paint&, bool) { quads.emplace_back(); }
void DrawList::Filled(Rect, const Sprite&, Fill, float, const Paint&) { quads.emplace_back(); }
void DrawList::Filled(Rect, Fill, float, const Paint&) { quads.emplace_back(); }
void DrawList::Picture(Rect, std::shared_ptr<const Texture>, const Paint&, Rect) { quads.emplace_back(); }

// Defined before the constructor, since make_unique has to know the whole type.
struct DrawBatch::Joined {
  size_t quads = 0;
};
DrawBatch::DrawBatch() : joined(std::make_unique<Joined>()) {}
DrawBatch::~DrawBatch() = default;
void DrawBatch::Clear() { joined->quads = 0; }
// Matrix, colour and clip are ignored, so quads outside the clip count too.
void DrawBatch::Add(const DrawList& list, const Matrix&, Color, const Rect*) { joined->quads += list.quads.size(); }
void DrawBatch::Draw(const Matrix&) {}
size_t DrawBatch::quadCount() const { return joined->quads; }
int DrawBatch::drawCalls() const { return 1; }
uint32_t DrawBatch::textureVersion() { return 1; }

void Fonts::SetFallback(std::vector<Face>) {}
void TextLayout::Set(std::string_view text, const TextStyle& value) { shown = source = text, style = value; }
// 10 bytes at size 20 are 100 wide; with a line height of 1.2 they are 24 high.
Vector2 TextLayout::preferred() const { return {shown.size() * style.size * 0.5f, style.size * style.lineHeight}; }
// The same text in a width of 40 takes 100 / 40, rounded up to 3 lines, so 72. `width` must not be
// 0.
float TextLayout::HeightFor(float width) const { return std::ceil(preferred().x / width) * preferred().y; }
void TextLayout::Fit(Rect value) { box = value; }
Rect TextLayout::bounds() const { return {box.x, box.top() - preferred().y, preferred().x, preferred().y}; }
int TextLayout::lineCount() const { return 1; }
int TextLayout::characterCount() const { return static_cast<int>(shown.size()); }
void TextLayout::Draw(DrawList& list, int) const { list.quads.emplace_back(); }
Rect TextLayout::Caret(size_t byte) const { return {box.x + byte * style.size * 0.5f, box.y, 2, style.size}; }
size_t TextLayout::ByteAt(Vector2) const { return 0; }
size_t TextLayout::ByteInLine(size_t byte, int) const { return byte; }
// Both steps go by bytes, not characters, and stop at the ends of the text.
size_t NextCharacter(std::string_view text, size_t byte) { return std::min(byte + 1, text.size()); }
size_t PreviousCharacter(std::string_view, size_t byte) { return byte ? byte - 1 : 0; }

void Window::Open(const Options&) {}
bool Window::isOpen() { return false; }
int Window::width() { return 1280; }
int Window::height() { return 720; }
// The whole window; it has to agree with width and height above.
Rect Window::safeArea() { return {0, 0, 1280, 720}; }

bool Input::Held(Key) { return false; }
bool Input::Pressed(Key) { return false; }
bool Input::Released(Key) { return false; }
Vector2 Input::mouse() { return {}; }
bool Input::mousePresent() { return true; }
Vector2 Input::scroll() { return {}; }
const std::vector<Touch>& Input::touches() {
  // Static, because the caller gets a reference.
  static std::vector<Touch> none;
  return none;
}
const std::vector<Pad>& Input::pads() {
  static std::vector<Pad> none;
  return none;
}
void Input::StartTyping(Rect) {}
void Input::StopTyping() {}
const std::string& Input::typed() {
  static std::string none;
  return none;
}
const std::string& Input::composing() { return typed(); }

Camera* Camera::main() { return nullptr; }
void Camera::OnEnabled() {}
void Camera::OnDisabled() {}

}  // namespace engine
