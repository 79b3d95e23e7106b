#pragma once
#include "engine/Controls.h"
#include "engine/Layout.h"
#include "engine/Template.h"

/// How the toolkit's shapes are put together, for layout files and plain screens alike. Measures are the look's pixels.
namespace engine::shapes {

/// A new child that fills its parent.
SceneObject* Child(SceneObject* parent, std::string name);
/// Below 0: not set.
LayoutElement& Size(SceneObject& object, float width, float height, float grow = -1);
template <class T = VerticalLayout>
T* Stack(SceneObject& object, float gap = 0, Padding padding = {}) {
  T* layout = object.Add<T>();
  layout->spacing(gap * look::px);
  layout->padding(
      {padding.left * look::px, padding.right * look::px, padding.top * look::px, padding.bottom * look::px});
  return layout;
}
Label* Text(SceneObject* parent, std::string name, std::string text, float size = 26, bool bold = false);
Image* Icon(SceneObject* parent, std::string name, std::string_view sprite, float size = 34);
Image* Plain(SceneObject* parent, std::string name, Paint paint);
/// The golden mark before a title, and the line below it.
void Diamond(SceneObject& object);
void Rule(SceneObject& object);
/// Icon and text on a control, in the middle or, with `place` 0, from the left.
void Content(SceneObject& control, std::string text, std::string_view icon, float place = 0.5f);
/// A dialog's window: board and shadow, a column for what stands in it, as high as that asks for.
VerticalLayout* Dialog(SceneObject& window);
/// The board at the top of a full screen: a row for what stands on it.
HorizontalLayout* Header(SceneObject& header);
/// A window with the content behind it; gives the content's object, which still needs a layout.
SceneObject* Scroll(ScrollView& view);

/// "_closeButton" and "CloseButton" mean the same.
bool SameName(std::string_view a, std::string_view b);
/// A field's name in words, without the kind of its widget: "_priceInput" reads "Price".
std::string Caption(std::string_view field);

}  // namespace engine::shapes
