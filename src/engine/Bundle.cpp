#include "engine/Bundle.h"

#include <charconv>

#include "engine/Animation.h"
#include "engine/File.h"
#include "engine/Graphics.h"
#include "engine/LightProbes.h"
#include "engine/Names.h"
#include "engine/Particles.h"
#include "engine/Physics.h"
#include "engine/PictureFile.h"
#include "engine/Sound.h"
#include "engine/SpringBones.h"
#include "engine/Sprites.h"
#include "engine/World.h"
#include "engine/Xml.h"
#include "engine/ZipArchive.h"

namespace engine {
namespace {

std::vector<std::string_view> Words(std::string_view text) {
  std::vector<std::string_view> words;
  while (!text.empty()) {
    size_t end = std::min(text.find(' '), text.size());
    if (end) words.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return words;
}

std::vector<float> Numbers(std::string_view text) {
  std::vector<float> numbers;
  for (std::string_view word : Words(text)) {
    if (float number; ReadValue(number, word)) numbers.push_back(number);
  }
  return numbers;
}

bool ReadPoint(Vector3& value, std::string_view text) {
  auto n = Numbers(text);
  if (n.size() == 3) value = {n[0], n[1], n[2]};
  return n.size() == 3;
}
bool ReadFour(Vector4& value, std::string_view text) {
  auto n = Numbers(text);
  if (n.size() == 4) value = {n[0], n[1], n[2], n[3]};
  return n.size() == 4;
}
/// Time and value by turns, with straight lines between them.
bool ReadCurve(Curve& value, std::string_view text) {
  auto n = Numbers(text);
  value.keys.clear();
  for (size_t i = 0; i + 1 < n.size(); i += 2) value.keys.push_back({n[i], n[i + 1]});
  for (size_t i = 0; i + 1 < value.keys.size(); ++i) {
    auto &a = value.keys[i], &b = value.keys[i + 1];
    a.outTangent = b.inTangent = (b.value - a.value) / std::max(b.time - a.time, 1e-5f);
  }
  return true;
}
bool ReadNumber(uint32_t& value, std::string_view text) {
  return std::from_chars(text.data(), text.data() + text.size(), value).ec == std::errc();
}

using Readers = std::map<const ValueType*, Function<bool(void*, std::string_view)>>;
Readers& ValueReaders() {
  static Readers readers;
  return readers;
}

using Types = std::map<std::string, const ComponentType*, std::less<>>;
template <class... Own>
Types Named() {
  return {{std::string(NameOf<Own>()), &componentType<Own>}...};
}
Types& ComponentTypes() {
  static Types types = Named<MeshRenderer, SkinnedMeshRenderer, ParticleSystem, LineRenderer, TrailRenderer, Animation,
                             SpringBones, SpringBone, Animator, AudioSource, Collider, Image>();
  return types;
}

}  // namespace

void Bundle::Register(std::string name, const ComponentType& type) { ComponentTypes()[std::move(name)] = &type; }
void Bundle::RegisterValue(const ValueType* type, Function<bool(void*, std::string_view)> read) {
  ValueReaders()[type] = std::move(read);
}

/// Builds the scene objects of a template.
struct Bundle::Reader {
  Bundle& bundle;
  std::map<std::string, std::shared_ptr<Material>, std::less<>> materials;
  std::vector<std::pair<Component*, const XmlElement*>> components;
  SceneObject* top = nullptr;

  SceneObject* Build(const XmlElement& element, SceneObject* parent) {
    auto* name = element.Attribute("name");
    SceneObject* object = SceneObject::Create(name ? *name : "", parent);
    if (!top) top = object;
    Place(*object, element);
    for (const XmlElement& child : element.children) {
      if (child.name == "object") {
        Build(child, object);
      } else if (child.name == "material") {
        AddMaterial(child);
      } else if (auto type = ComponentTypes().find(child.name); type != ComponentTypes().end()) {
        components.emplace_back(object->Add(*type->second), &child);
      } else {
        LogWarning("a template names the component {}, which there isn't", child.name);
      }
    }
    if (element.Attribute("off")) object->active(false);
    return object;
  }

  static void Place(SceneObject& object, const XmlElement& element) {
    Vector3 value;
    if (auto* at = element.Attribute("at"); at && ReadPoint(value, *at)) object.localPosition(value);
    if (auto* turn = element.Attribute("turn"); turn && ReadPoint(value, *turn)) {
      object.localRotation(Quaternion::Euler(value));
    }
    if (auto* scale = element.Attribute("scale"); scale && ReadPoint(value, *scale)) object.localScale(value);
    if (auto* layer = element.Attribute("layer")) ReadValue(object.layer, *layer);
    if (auto* tag = element.Attribute("tag")) object.tag = *tag;
  }

  void AddMaterial(const XmlElement& element) {
    auto material = std::make_shared<Material>();
    const std::pair<const char*, bool Material::*> switches[] = {{"lit", &Material::lit},
                                                                 {"transparent", &Material::transparent},
                                                                 {"bothSides", &Material::bothSides},
                                                                 {"glows", &Material::glows}};
    for (auto& [name, text] : element.attributes) {
      auto on = std::ranges::find(switches, std::string_view(name), [](auto& s) { return std::string_view(s.first); });
      if (on != std::end(switches)) {
        ReadValue((*material).*on->second, text);
      } else if (name == "name") {
        material->name = text;
      } else if (name == "shader") {
        material->shader = text;
      } else if (name == "color") {
        ReadValue(material->color, text);
      } else if (name == "texture") {
        material->texture = bundle.Load<Texture>(text);
      } else if (name == "keywords" || name == "passes") {
        auto& set = name == "passes" ? material->passes : material->keywords;
        for (std::string_view word : Words(text)) set.emplace(word);
      } else if (text.starts_with('#')) {
        if (auto color = Color::FromHtml(text)) material->Set(Material::Id(name), *color);
      } else {
        auto numbers = Numbers(text);
        numbers.resize(4);
        material->Set(Material::Id(name), Vector4{numbers[0], numbers[1], numbers[2], numbers[3]});
      }
    }
    materials[material->name] = material;
  }

  void Fill(Component& component, const XmlElement& element) {
    Template fields(component);
    for (auto& [name, text] : element.attributes) {
      if (name == "off") {
        component.enabled(false);
        continue;
      }
      auto field =
          std::ranges::find(fields.fields, std::string_view(name), [](auto& f) { return std::string_view(f.name); });
      bool fine = field != fields.fields.end() ? Set(*field, text) : Shape(component, name, text);
      if (!fine) LogWarning("a template's {} can't be {}=\"{}\"", element.name, name, text);
    }
  }

  bool Set(const Template::Field& field, std::string_view text) {
    if (field.value) return SetValue(field, text);
    if (!field.list) return Point(field.address, *field.reference, text);
    auto names = Words(text);
    if (field.list->resize) field.list->resize(field.address, names.size());
    bool fine = true;
    for (size_t i = 0; i < std::min(names.size(), field.list->size(field.address)); ++i) {
      fine &= Point(field.list->at(field.address, i), *field.reference, names[i]);
    }
    return fine;
  }

  bool Point(void* address, const ReferenceType& type, std::string_view name) {
    SceneObject* target = name == "." || name == top->name() ? top : top->FindBelow(name);
    return target && type.bind(address, *target);
  }

  bool SetValue(const Template::Field& field, std::string_view text) {
    if (field.value->read) return field.value->read(field.address, text);
    if (auto own = ValueReaders().find(field.value); own != ValueReaders().end()) {
      return own->second(field.address, text);
    }
    return Plain(field, text, ReadPoint) || Plain(field, text, ReadFour) || Plain(field, text, ReadCurve) ||
           Plain(field, text, ReadNumber) || Asset<Mesh>(field, text) || Asset<AnimationClip, true>(field, text) ||
           Asset<Texture>(field, text) || Asset<Sprite, true>(field, text) || Asset<AudioClip>(field, text) ||
           Asset<LightProbes>(field, text) || Materials(field, text);
  }
  template <class T>
  bool Plain(const Template::Field& field, std::string_view text, bool (*read)(T&, std::string_view)) {
    return field.value == &valueType<T> && read(*static_cast<T*>(field.address), text);
  }
  /// One or several.
  template <class T, bool isConst = false>
  bool Asset(const Template::Field& field, std::string_view text) {
    using Pointer = std::shared_ptr<std::conditional_t<isConst, const T, T>>;
    if (field.value == &valueType<Pointer>) {
      auto& asset = *static_cast<Pointer*>(field.address);
      asset = bundle.Load<T>(text);
      return asset != nullptr;
    }
    if (field.value != &valueType<std::vector<Pointer>>) return false;
    for (std::string_view name : Words(text)) {
      if (auto asset = bundle.Load<T>(name)) static_cast<std::vector<Pointer>*>(field.address)->push_back(asset);
    }
    return true;
  }
  bool Materials(const Template::Field& field, std::string_view text) {
    using List = std::vector<std::shared_ptr<Material>>;
    if (field.value != &valueType<List>) return false;
    for (std::string_view name : Words(text)) {
      auto material = materials.find(name);
      if (material == materials.end()) return false;
      static_cast<List*>(field.address)->push_back(material->second);
    }
    return true;
  }

  /// Colliders take their shape as numbers, or that of a mesh.
  bool Shape(Component& component, std::string_view name, std::string_view text) {
    auto* collider = dynamic_cast<Collider*>(&component);
    if (!collider) return false;
    auto n = Numbers(text);
    if (name == "box" && n.size() == 6) return collider->Box({n[0], n[1], n[2]}, {n[3], n[4], n[5]}), true;
    if (name == "sphere" && n.size() == 4) return collider->Sphere({n[0], n[1], n[2]}, n[3]), true;
    if (name == "cylinder" && n.size() == 5) return collider->Cylinder({n[0], n[1], n[2]}, n[3], n[4]), true;
    auto mesh = name == "mesh" ? bundle.Load<engine::Mesh>(text) : nullptr;
    if (!mesh) return false;
    std::vector<Vector3> corners;
    for (auto& vertex : mesh->vertices) corners.push_back(vertex.position);
    collider->Mesh(std::move(corners), mesh->triangles);
    return true;
  }
};

std::shared_ptr<SceneObject> Bundle::Make(std::string_view name, SceneObject*) {
  auto bytes = Read(name, ".object");
  return bytes ? MakeTemplate({reinterpret_cast<const char*>(bytes->data()), bytes->size()}) : nullptr;
}

std::shared_ptr<SceneObject> Bundle::MakeTemplate(std::string_view text) {
  auto root = XmlElement::Parse(text);
  if (!root) return nullptr;
  Assembly assembly;
  Reader reader{*this};
  SceneObject* object = reader.Build(*root, nullptr);
  for (auto& [component, element] : reader.components) reader.Fill(*component, *element);
  World::MakeTemplate(object);
  return {object, [](SceneObject* gone) { Destroy(gone); }};
}

std::shared_ptr<SceneObject> Bundle::BuiltIn(std::string_view path) {
  return Bundle().MakeTemplate(ReadText(fmt::format("assets/{}.object", path)));
}

static std::optional<Bitmap> Unpacked(const std::optional<std::vector<uint8_t>>& file) {
  return file ? ReadPicture(*file) : std::nullopt;
}

std::shared_ptr<Texture> Bundle::Make(std::string_view name, Texture*) {
  auto bitmap = Unpacked(Read(name, ".png"));
  return bitmap ? std::make_shared<Texture>(std::move(*bitmap)) : nullptr;
}

std::shared_ptr<Sprite> Bundle::Make(std::string_view name, Sprite*) {
  auto bitmap = Unpacked(Read(name, ".png"));
  if (!bitmap) bitmap = Unpacked(Read(name, ".jpg"));
  if (!bitmap) return nullptr;
  auto sprite = std::make_shared<Sprite>(std::move(*bitmap));
  sprite->name = name;
  return sprite;
}

std::shared_ptr<AudioClip> Bundle::Make(std::string_view name, AudioClip*) {
  auto bytes = Read(name, ".ogg");
  return bytes ? AudioClip::FromOgg(std::string(name), std::move(*bytes)) : nullptr;
}

// --- the archive

Bundle::Bundle() = default;
Bundle::~Bundle() = default;

std::shared_ptr<Bundle> Bundle::FromBytes(std::vector<uint8_t> file) {
  std::shared_ptr<Bundle> bundle(new Bundle);
  bundle->archive = std::make_unique<ZipArchive>(std::move(file));
  for (const std::string& entry : bundle->archive->names()) bundle->contents.insert(entry.substr(0, entry.rfind('.')));
  return bundle->contents.empty() ? nullptr : bundle;
}

std::optional<std::vector<uint8_t>> Bundle::Read(std::string_view name, std::string_view extension) {
  return archive ? archive->Read(fmt::format("{}{}", name, extension)) : std::nullopt;
}

Asset Bundle::LoadAny(std::string_view name) {
  if (auto object = Load<SceneObject>(name)) return object;
  if (auto clip = Load<AnimationClip>(name)) return clip;
  if (auto sprite = Load<Sprite>(name)) return sprite;
  if (auto sound = Load<AudioClip>(name)) return sound;
  return {};
}

Asset Bundle::Known(std::string_view name, const std::type_info& type) const {
  auto found = known.find({std::string(name), type});
  return found == known.end() ? Asset() : found->second;
}

void Bundle::Keep(std::string_view name, const std::type_info& type, Asset asset) {
  known[{std::string(name), type}] = std::move(asset);
}

void Bundle::Unload() {
  archive.reset();
  contents.clear();
  known.clear();
}

}  // namespace engine
