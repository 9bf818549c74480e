#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>

#include "engine/files/resources.h"
#include "framework/util/collections/identified_item_reference.h"

namespace Engine {
class Picture;
class SceneObject;
class SoundClip;
class Sprite;
}  // namespace Engine

namespace Veltrane {

/// Refers to an asset by path, since object references cannot be serialized. Stored as {"Path": "themes/sea"};
/// designers may write "themes/sea".
class EnjinObjectReferenceParent {
 public:
  template <std::derived_from<EnjinObjectReferenceParent> Reference>
  static void Describe(Engine::TypeBuilder<Reference>& type) {
    type.Field("Path", &EnjinObjectReferenceParent::Path).Short("Path").Mark(TextInTables());
  }
  std::string Path;
  bool IsEmpty() const { return Path.empty(); }

 protected:
  EnjinObjectReferenceParent() = default;
  explicit EnjinObjectReferenceParent(std::string path) : Path(std::move(path)) {}
};

/// Loads its asset on every call; null when there is no such asset.
template <class T>
class EnjinObjectReference : public EnjinObjectReferenceParent {
 public:
  EnjinObjectReference() = default;
  explicit EnjinObjectReference(std::string path) : EnjinObjectReferenceParent(std::move(path)) {}
  std::shared_ptr<T> Get() const { return IsEmpty() ? nullptr : Engine::Resources::Get().Load<T>(Path); }
};

/// Caches the asset, and reloads it if it was destroyed.
template <class T>
class CachedEnjinObjectReference : public EnjinObjectReferenceParent {
 public:
  CachedEnjinObjectReference() = default;
  explicit CachedEnjinObjectReference(std::string path) : EnjinObjectReferenceParent(std::move(path)) {}
  std::shared_ptr<T> Get() const {
    if (!_reference || _reference->IsDestroyed()) _reference = EnjinObjectReference<T>(Path).Get();
    return _reference;
  }

 private:
  mutable std::shared_ptr<T> _reference;
};

using SettingsAssetReference = CachedEnjinObjectReference<Engine::Asset>;
using GameEnjinObjectReference = EnjinObjectReference<Engine::SceneObject>;  // a template
using SpriteReference = EnjinObjectReference<Engine::Sprite>;
using TextureReference = EnjinObjectReference<Engine::Picture>;
using AudioReference = EnjinObjectReference<Engine::SoundClip>;
using TextFileReference = EnjinObjectReference<Engine::TextAsset>;

class EnjinObjectReferenceUtils {
 public:
  /// Turns a file's path into a resource path: the part after the last "Resources/", without the extension. False when
  /// the path has no such folder.
  static bool TryStripResourcesPath(std::string_view fullPath, std::string& strippedPath);
};

}  // namespace Veltrane
