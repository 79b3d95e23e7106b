#include "engine/Template.h"

#include <charconv>

#include "engine/Binder.h"
#include "engine/Canvas.h"
#include "engine/Shapes.h"
#include "engine/World.h"

namespace engine {

// --- values in layout files

bool ReadValue(int& value, std::string_view text) {
  return std::from_chars(text.data(), text.data() + text.size(), value).ptr == text.data() + text.size();
}
bool ReadValue(float& value, std::string_view text) {
  return std::from_chars(text.data(), text.data() + text.size(), value).ptr == text.data() + text.size();
}
bool ReadValue(bool& value, std::string_view text) {
  value = text == "1" || text == "true";
  return value || text == "0" || text == "false";
}
bool ReadValue(std::string& value, std::string_view text) { return value = text, true; }

bool ReadValue(Color& value, std::string_view text) {
  static const std::map<std::string_view, Color> tokens{
      {"ground", look::ground}, {"board", look::board}, {"raised", look::raised}, {"line", look::line},
      {"bone", look::bone},     {"mist", look::mist},   {"lamp", look::lamp},     {"brass", look::brass},
      {"ember", look::ember},   {"good", look::good},   {"bad", look::bad},       {"link", look::link}};
  auto token = tokens.find(text);
  auto color = token == tokens.end() ? Color::FromHtml(text) : token->second;
  if (color) value = *color;
  return color.has_value();
}

bool ReadValue(Vector2& value, std::string_view text) {
  size_t space = text.find(' ');
  return space != std::string_view::npos && ReadValue(value.x, text.substr(0, space)) &&
         ReadValue(value.y, text.substr(space + 1));
}

// --- tying fields to objects

Component* Binder::Add(SceneObject& object, const ComponentType& type) {
  size_t place = World::assembled.size();
  Component* component = object.Add(type);
  Template fields(*component);
  Fill(*component, fields);
  // A component hears of its creation after those that it names.
  auto& waiting = World::assembled;
  auto own = std::find(waiting.begin() + static_cast<ptrdiff_t>(place), waiting.end(), component);
  if (own != waiting.end()) std::rotate(own, own + 1, waiting.end());
  return component;
}

bool Binder::Bind(void* address, const ReferenceType& type, SceneObject& object) {
  if (type.bind(address, object)) return true;
  if (!type.component) return false;
  Add(object, *type.component);
  return type.bind(address, object);
}

// --- copies

void CopyFields(Component& from, Component& to, const Function<SceneObject*(SceneObject*)>& counterpart) {
  Template originals(from), copies(to);
  auto point = [&](void* address, const void* source, const ReferenceType& type) {
    if (SceneObject* target = type.object(source)) type.bind(address, *counterpart(target));
  };
  for (auto& source : originals.fields) {
    auto field = std::ranges::find_if(copies.fields, [&](auto& f) { return f.name == std::string_view(source.name); });
    if (field == copies.fields.end() || field->value != source.value || field->list != source.list) continue;
    if (field->value) {
      field->value->copy(field->address, source.address);
    } else if (field->list) {
      size_t count = field->list->size(source.address);
      if (field->list->resize) field->list->resize(field->address, count);
      for (size_t n = 0; n < count; ++n) {
        point(field->list->at(field->address, n), field->list->at(source.address, n), *field->reference);
      }
    } else {
      point(field->address, source.address, *field->reference);
    }
  }
}

namespace {

struct Twin {
  Component *original, *copy;
};

SceneObject* CopyTree(SceneObject& original, SceneObject* parent, std::map<const SceneObject*, SceneObject*>& twins,
                      std::vector<Twin>& components) {
  SceneObject* copy = SceneObject::Create(original.name(), parent);
  twins[&original] = copy;
  copy->tag = original.tag;
  copy->layer = original.layer;
  copy->localRotation(original.localRotation());
  copy->localScale(original.localScale());
  if (!original.rect()) copy->localPosition(original.localPosition());
  for (Component* component : original.components()) {
    if (component == original.rect()) {
      components.push_back({component, &RectTransform::Of(*copy)});
    } else if (const ComponentType& type = World::TypeOf(*component); type.create) {
      components.push_back({component, copy->Add(type)});
      if (!component->enabled()) components.back().copy->enabled(false);
    }
  }
  for (SceneObject* child : original.children()) CopyTree(*child, copy, twins, components);
  copy->active(original.activeSelf());
  return copy;
}

}  // namespace

SceneObject* SceneObject::Copy(SceneObject* parent) {
  Assembly assembly;
  std::map<const SceneObject*, SceneObject*> twins;
  std::vector<Twin> components;
  SceneObject* copy = CopyTree(*this, parent, twins, components);
  for (auto [from, to] : components) {
    CopyFields(*from, *to, [&](SceneObject* target) {
      auto twin = twins.find(target);
      return twin == twins.end() ? target : twin->second;  // what lies outside is shared
    });
  }
  copy->Moved();
  copy->Reshaped();
  return copy;
}

}  // namespace engine
