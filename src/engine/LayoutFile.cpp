#include <pugixml.hpp>

#include "engine/Canvas.h"
#include "engine/Shapes.h"

namespace engine {
namespace {

using shapes::Child;

std::filesystem::path FileOf(std::string_view path) { return fmt::format("assets/ui/{}.xml", path); }

bool Load(pugi::xml_document& file, std::string_view path) {
  if (!std::filesystem::exists(FileOf(path))) return false;
  auto result = file.load_file(FileOf(path).c_str());
  if (!result) LogError("{}: {}", FileOf(path).string(), result.description());
  return static_cast<bool>(result);
}

/// Builds the objects of a layout file, then gives the declared widgets to the elements of their names.
class FileScreen : public Binder {
 public:
  FileScreen(std::string_view path, SceneObject* parent, pugi::xml_node root) : path(path) { top = Make(root, parent); }
  SceneObject* top;

  void NameUnused() {
    for (auto& [object, node] : nodes) {
      if (object != top && node.attribute("name") && !used.contains(object)) {
        problems.push_back(fmt::format("{}: nothing asks for \"{}\"", path, object->name()));
      }
    }
  }

 protected:
  void Fill(Component& component, Template& fields) override;

 private:
  SceneObject* Make(pugi::xml_node node, SceneObject* parent);
  void Place(pugi::xml_node node, SceneObject& object, const SceneObject* parent);
  void Set(pugi::xml_node node, Component& component);
  std::vector<SceneObject*> Named(SceneObject& below, std::string_view name) const;

  std::string path;
  std::map<SceneObject*, pugi::xml_node> nodes;
  std::set<SceneObject*> used;
};

/// One number for all sides, two for the sides and for above and below, or left, top, right, bottom.
Padding ReadPadding(pugi::xml_attribute attribute) {
  std::array<float, 4> n{};
  int count = std::sscanf(attribute.value(), "%f %f %f %f", &n[0], &n[1], &n[2], &n[3]);
  if (count == 4) return {n[0], n[2], n[1], n[3]};
  if (count < 2) n[1] = n[0];
  return {n[0], n[0], n[1], n[1]};
}

float Aligned(std::string_view word) {
  return word == "center" || word == "middle" ? 0.5f : word == "right" || word == "bottom" ? 1 : 0;
}

std::string TextOf(pugi::xml_node node) {
  if (auto key = node.attribute("key")) return Template::wording ? Template::wording(key.value()) : "";
  return node.attribute("text").value();
}

template <class Layout>
void MakeStack(pugi::xml_node node, SceneObject& object) {
  auto* layout = shapes::Stack<Layout>(object, node.attribute("gap").as_float(), ReadPadding(node.attribute("pad")));
  Vector2 place = layout->align();
  if (auto align = node.attribute("align")) place.x = Aligned(align.value());
  if (auto row = node.attribute("row")) place.y = Aligned(row.value());
  layout->align(place);
}

void MakeLabel(pugi::xml_node node, SceneObject& object) {
  auto* label = object.Add<Label>();
  label->text(TextOf(node));
  label->fontSize(node.attribute("font").as_float(26) * look::px);
  label->bold(node.attribute("bold").as_bool());
  label->italic(node.attribute("italic").as_bool());
  label->wrap(node.attribute("wrap").as_bool(true));
  label->align(static_cast<TextAlign>(Aligned(node.attribute("align").value()) * 2));
  label->row(static_cast<TextRow>(node.attribute("row") ? Aligned(node.attribute("row").value()) * 2 : 1));
  if (auto outline = node.attribute("outline")) label->outline(outline.as_float() * look::px);
}

void MakeButton(pugi::xml_node node, SceneObject& object) {
  object.Add<Button>()->look(node.attribute("look").as_string("btn"));
  if (!node.first_child()) shapes::Content(object, TextOf(node), node.attribute("icon").value());
  if (!node.attribute("height")) shapes::Size(object, node.attribute("width").as_float(-1), 88);
}

void MakeGrid(pugi::xml_node node, SceneObject& object) {
  auto* grid = object.Add<GridLayout>();
  Vector2 cell{104, 104};
  ReadValue(cell, node.attribute("cell").value());
  float gap = node.attribute("gap").as_float(8) * look::px;
  Padding pad = ReadPadding(node.attribute("pad"));
  grid->cellSize(cell * look::px);
  grid->spacing({gap, gap});
  grid->padding({pad.left * look::px, pad.right * look::px, pad.top * look::px, pad.bottom * look::px});
}

void MakeImage(pugi::xml_node node, SceneObject& object) {
  auto* image = object.Add<Image>();
  image->look(node.attribute("look").value());
  image->preserveAspect(node.attribute("aspect").as_bool(image->sprite() && image->sprite()->border().none()));
}

void MakeIcon(pugi::xml_node node, SceneObject& object) {
  MakeImage(node, object);
  object.Get<Image>()->inked = true;
  object.Get<Image>()->raycastTarget = false;
  float size = node.attribute("size").as_float(34);
  if (!node.attribute("width")) shapes::Size(object, size, size);
}

/// What each tag makes on its object.
const std::map<std::string_view, void (*)(pugi::xml_node, SceneObject&)> tags{
    {"box", [](pugi::xml_node, SceneObject&) {}},
    {"row", &MakeStack<HorizontalLayout>},
    {"column", &MakeStack<VerticalLayout>},
    {"grid", &MakeGrid},
    {"label", &MakeLabel},
    {"image", &MakeImage},
    {"icon", &MakeIcon},
    {"picture", [](pugi::xml_node, SceneObject& object) { object.Add<RawImage>(); }},
    {"button", &MakeButton},
    {"input",
     [](pugi::xml_node node, SceneObject& object) {
       object.Add<InputField>()->fontSize(node.attribute("font").as_float(28) * look::px);
     }},
    {"slider", [](pugi::xml_node, SceneObject& object) { object.Add<Slider>(); }},
    {"toggle", [](pugi::xml_node, SceneObject& object) { object.Add<Toggle>(); }},
    {"dropdown", [](pugi::xml_node, SceneObject& object) { object.Add<Dropdown>(); }},
    {"scroll", [](pugi::xml_node, SceneObject& object) { object.Add<ScrollView>(); }},
    {"mask", [](pugi::xml_node, SceneObject& object) { object.Add<RectMask>(); }},
    {"cutout", [](pugi::xml_node, SceneObject& object) { object.Add<CutoutMask>(); }},
};

SceneObject* FileScreen::Make(pugi::xml_node node, SceneObject* parent) {
  SceneObject* object = Child(parent, node.attribute("name").as_string(node.name()));
  nodes[object] = node;
  auto tag = tags.find(node.name());
  if (tag == tags.end()) {
    problems.push_back(fmt::format("{}: there is no tag <{}>", path, node.name()));
  } else {
    tag->second(node, *object);
  }
  // Any other shape can have a picture behind it.
  if (node.attribute("look") && !object->Get<Image>() && !object->Get<Selectable>()) {
    object->Add<Image>()->look(node.attribute("look").value());
  }
  Place(node, *object, parent);
  for (Component* component : std::vector(object->components())) {
    if (component != object->rect()) Set(node, *component);
  }
  SceneObject* inner = object;
  if (auto* view = object->Get<ScrollView>()) {
    inner = shapes::Scroll(*view);
    node.attribute("cell") ? MakeGrid(node, *inner) : MakeStack<VerticalLayout>(node, *inner);
  }
  for (pugi::xml_node child : node.children()) {
    if (child.type() == pugi::node_element) Make(child, inner);
  }
  if (node.attribute("hidden").as_bool()) object->active(false);
  return object;
}

void FileScreen::Place(pugi::xml_node node, SceneObject& object, const SceneObject* parent) {
  auto measure = [&](const char* name) { return node.attribute(name).as_float() * look::px; };
  bool wide = node.attribute("width"), high = node.attribute("height");
  auto* around = parent ? parent->Get<LayoutGroup>() : nullptr;
  if (around) {
    if (!wide && !high && !node.attribute("grow")) return;
    auto* element = object.GetOrAdd<LayoutElement>();
    Vector2 size = element->wanted();
    if (wide) size.x = measure("width");
    if (high) size.y = measure("height");
    element->least(size);
    element->wanted(size);
    if (auto grow = node.attribute("grow")) {
      bool across = dynamic_cast<VerticalLayout*>(around);
      element->grow(across ? Vector2{-1, grow.as_float()} : Vector2{grow.as_float(), -1});
    }
    return;
  }
  // Edges that are named hold on to those of the parent; without any, a size stands in the middle.
  RectTransform& rect = *object.rect();
  auto along = [&](const char* low, const char* high, const char* length, float Vector2::*axis) {
    bool atLow = node.attribute(low), atHigh = node.attribute(high), sized = node.attribute(length);
    Vector2 min = rect.anchorMin(), max = rect.anchorMax(), pivot = rect.pivot(), size = rect.sizeDelta(),
            offset = rect.anchoredPosition();
    if (sized && !(atLow && atHigh)) {
      min.*axis = max.*axis = pivot.*axis = atLow ? 0.f : atHigh ? 1.f : 0.5f;
      size.*axis = measure(length);
      offset.*axis = atLow ? measure(low) : -measure(high);
    } else {
      size.*axis = -measure(low) - measure(high);
      offset.*axis = (measure(low) - measure(high)) / 2;
    }
    rect.Anchors(min, max), rect.pivot(pivot), rect.sizeDelta(size), rect.anchoredPosition(offset);
  };
  along("left", "right", "width", &Vector2::x);
  along("bottom", "top", "height", &Vector2::y);
}

void FileScreen::Set(pugi::xml_node node, Component& component) {
  for (auto& field : Template(component).fields) {
    pugi::xml_attribute attribute = node.attribute(field.name);
    // These stand in the look's pixels or names, and are read with their tags.
    static const std::set<std::string_view> own{"text", "look", "align", "least", "wanted", "grow", "wrap"};
    if (!field.value || !attribute || own.contains(field.name)) continue;
    if (!field.value->read || !field.value->read(field.address, attribute.value())) {
      problems.push_back(fmt::format("{}: {}=\"{}\" can't be read", path, field.name, attribute.value()));
    }
  }
  if (auto color = node.attribute("color")) {
    Color value;
    auto* graphic = dynamic_cast<Graphic*>(&component);
    if (graphic && ReadValue(value, color.value())) graphic->color(value);
  }
}

std::vector<SceneObject*> FileScreen::Named(SceneObject& below, std::string_view name) const {
  // The nearest ones first, so that a row's own "text" is not taken for the screen's.
  std::vector<SceneObject*> level(below.children()), found;
  while (!level.empty() && found.empty()) {
    std::vector<SceneObject*> next;
    for (SceneObject* object : level) {
      if (shapes::SameName(object->name(), name)) found.push_back(object);
      next.insert(next.end(), object->children().begin(), object->children().end());
    }
    level = std::move(next);
  }
  return found;
}

void FileScreen::Fill(Component& component, Template& template_) {
  for (auto& field : template_.fields) {
    if (field.value) {
      auto node = nodes.find(&component.object());
      auto attribute = node == nodes.end() ? pugi::xml_attribute() : node->second.attribute(field.name);
      if (attribute && field.value->read) field.value->read(field.address, attribute.value());
      continue;
    }
    std::vector<SceneObject*> found;
    if (field.own) {
      found = {&component.object()};
    } else {
      found = Named(component.object(), field.name);
    }
    used.insert(found.begin(), found.end());
    bool bound = !found.empty();
    if (field.list) {
      if (field.list->resize) field.list->resize(field.address, found.size());
      for (size_t i = 0; i < std::min(found.size(), field.list->size(field.address)); ++i) {
        bound &= Bind(field.list->at(field.address, i), *field.reference, *found[i]);
      }
    } else if (bound) {
      bound = Bind(field.address, *field.reference, *found[0]);
    }
    if (!bound && field.required) {
      problems.push_back(fmt::format("{}: there is no \"{}\" for {}", path, field.name, component.object().name()));
    }
  }
}

}  // namespace

SceneObject* CreateUI(std::string_view path, SceneObject* parent) {
  pugi::xml_document file;
  if (!Load(file, path)) return nullptr;
  Assembly assembly;
  return FileScreen(path, parent, file.document_element()).top;
}

Component* BuildPlain(std::string_view path, SceneObject* parent, const ComponentType& type, bool wholeScreen);

Component* BuildUI(std::string_view path, SceneObject* parent, const ComponentType& type, bool wholeScreen) {
  Assembly assembly;
  pugi::xml_document file;
  Component* component;
  if (Load(file, path)) {
    FileScreen screen(path, parent, file.document_element());
    component = screen.Add(*screen.top, type);
    for (auto& problem : screen.problems) LogWarning("{}", problem);
  } else {
    component = BuildPlain(path, parent, type, wholeScreen);
  }
  SceneObject& object = component->object();
  object.name(std::string(path.substr(path.rfind('/') + 1)));
  if (wholeScreen && parent) object.GetOrAdd<Canvas>();
  return component;
}

std::vector<std::string> LayoutProblems(std::string_view path, const ComponentType& type) {
  pugi::xml_document file;
  if (!Load(file, path)) return {};
  SceneObject* top;
  std::vector<std::string> problems;
  {
    Assembly assembly;
    FileScreen screen(path, nullptr, file.document_element());
    screen.Add(*screen.top, type);
    screen.NameUnused();
    problems = screen.problems;
    top = screen.top;
    Destroy(top);
  }
  return problems;
}

}  // namespace engine
