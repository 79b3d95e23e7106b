#pragma once
#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/Packed.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"

namespace engine {

class AudioClip;
class Sprite;
class Texture;
class ZipArchive;
struct Material;
struct XmlElement;

/// Anything out of a bundle: mostly a template, a scene object outside the world that is there to be copied. Whoever
/// holds it keeps it.
class Asset {
 public:
  Asset() = default;
  Asset(std::nullptr_t) {}
  template <class T>
  Asset(std::shared_ptr<T> value) : kept(std::move(value)), type(&typeid(T)) {}
  explicit operator bool() const { return bool(kept); }
  /// Null when it is something else.
  template <class T>
  std::shared_ptr<T> As() const {
    return kept && *type == typeid(T) ? std::static_pointer_cast<T>(kept) : nullptr;
  }
  /// A copy of a template; null when it is none.
  SceneObject* Create(SceneObject* parent = nullptr) const {
    auto object = As<SceneObject>();
    return object ? object->Copy(parent) : nullptr;
  }

 private:
  std::shared_ptr<void> kept;
  const std::type_info* type = nullptr;
};

/// A file of assets: a zip archive whose entries are named after their asset and its kind.
///
/// A template (.object) is XML: `<object name at turn scale layer off>` holds further ones and components by their
/// class, whose attributes are the fields that their `Widgets` name. Fields that refer to objects take names, those
/// that take meshes, motions, pictures or sounds the names of assets. The `<material>` elements that renderers name
/// stand in the top object.
class Bundle : public std::enable_shared_from_this<Bundle> {
 public:
  /// Null when it isn't a bundle.
  static std::shared_ptr<Bundle> FromBytes(std::vector<uint8_t> file);
  ~Bundle();

  const std::set<std::string, std::less<>>& names() const { return contents; }  ///< without their kind
  bool Contains(std::string_view name) const { return contents.contains(name); }
  /// Null when there is none of that name and kind. Asked for again, it is the same one.
  template <class T>
  std::shared_ptr<T> Load(std::string_view name) {
    if (Asset known = Known(name, typeid(T))) return known.As<T>();
    std::shared_ptr<T> asset;
    if constexpr (requires { T::assetExtension; }) {
      if (auto bytes = Read(name, T::assetExtension)) {
        Packed packed(*bytes);
        asset = std::make_shared<T>();
        asset->Fields(packed);
        if (!packed.good()) asset = nullptr;
      }
    } else {
      asset = Make(name, static_cast<T*>(nullptr));
    }
    if (asset) Keep(name, typeid(T), asset);
    return asset;
  }
  /// A template that ships with the client: assets/<path>.object. Null when there is none.
  static std::shared_ptr<SceneObject> BuiltIn(std::string_view path);
  /// Of whatever kind it is; a template if there is one of that name.
  Asset LoadAny(std::string_view name);
  /// It gives nothing any more. What it gave lives on with those that hold it.
  void Unload();
  bool loaded() const { return bool(archive); }

  /// Makes a component usable in templates. Those of the engine are known.
  template <std::derived_from<Component> T>
  static void Register(std::string name) {
    Register(std::move(name), componentType<T>);
  }
  /// How a field of a type of its own is read from a template.
  template <class T>
  static void RegisterValue(bool (*read)(T& value, std::string_view text)) {
    RegisterValue(&valueType<T>,
                  [read](void* field, std::string_view text) { return read(*static_cast<T*>(field), text); });
  }

 private:
  Bundle();
  struct Reader;
  static void Register(std::string name, const ComponentType& type);
  static void RegisterValue(const ValueType* type, Function<bool(void*, std::string_view)> read);
  std::optional<std::vector<uint8_t>> Read(std::string_view name, std::string_view extension);
  Asset Known(std::string_view name, const std::type_info& type) const;
  void Keep(std::string_view name, const std::type_info& type, Asset asset);
  std::shared_ptr<SceneObject> Make(std::string_view name, SceneObject*);
  std::shared_ptr<SceneObject> MakeTemplate(std::string_view text);
  std::shared_ptr<Texture> Make(std::string_view name, Texture*);
  std::shared_ptr<Sprite> Make(std::string_view name, Sprite*);
  std::shared_ptr<AudioClip> Make(std::string_view name, AudioClip*);
  std::unique_ptr<ZipArchive> archive;
  std::set<std::string, std::less<>> contents;
  std::map<std::pair<std::string, std::type_index>, Asset> known;
};

}  // namespace engine
