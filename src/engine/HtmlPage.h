#pragma once
#include "engine/EventSystem.h"
#include "engine/Graphics.h"

namespace engine {

/// Draws a web page: texts, boxes, tables, pictures and links. Scripts and forms don't work.
class HtmlPage : public Widget, public IPointerClick {
 public:
  HtmlPage();
  ~HtmlPage() override;

  /// `address` is the page's own; links and files are looked up from there.
  void Show(const std::string& html, const std::string& address);
  /// Files that the page asked for and hasn't got. Style sheets only count with the next `Show`.
  std::vector<std::string> TakeMissingStyles();
  std::vector<std::string> TakeMissingPictures();
  void AddStyle(const std::string& address, std::string text);
  void AddPicture(const std::string& address, std::shared_ptr<const Texture> picture);

  const std::string& title() const;
  /// The whole address that a link leads to.
  Event<const std::string&> linkClicked;
  Event<> clicked;

  void Measure(Axis axis, Wish& wish) override;
  void Draw(DrawList& list) override;
  bool Catches(Vector2 point) const override { return rect().area().Contains(point); }
  void OnPointerClick(PointerEvent& event) override;

  /// Where a reference on the page at `address` leads.
  static std::string Resolve(const std::string& address, const std::string& reference);

 private:
  struct Content;
  std::unique_ptr<Content> content;
};

}  // namespace engine
