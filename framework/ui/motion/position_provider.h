#pragma once

#include <stdexcept>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"

namespace Veltrane {

/// A place in the world that may cease to be: the counter that coins fly to, say, may be gone before they arrive. Ask
/// IsValid first. Whoever keeps one holds it as a shared_ptr; a component is lent with Engine::Share.
class IPositionProvider {
 public:
  virtual ~IPositionProvider() = default;
  virtual bool IsValid() const = 0;
  virtual Engine::Vec3 Position() const = 0;
};

/// A fixed place.
class Vector3PositionProvider : public IPositionProvider {
 public:
  explicit Vector3PositionProvider(Engine::Vec3 position = {}) : _position(position) {}
  bool IsValid() const override { return true; }
  Engine::Vec3 Position() const override { return _position; }
  void SetPosition(Engine::Vec3 position) { _position = position; }

 private:
  Engine::Vec3 _position;
};

/// Where an object is, for as long as there is one. Throws when asked later.
class TransformPositionProvider : public IPositionProvider {
 public:
  explicit TransformPositionProvider(Engine::Transform* transform = nullptr) : _transform(transform) {}
  Engine::Transform* Transform() const { return _transform.Get(); }
  bool IsValid() const override { return static_cast<bool>(_transform); }
  Engine::Vec3 Position() const override {
    if (!_transform) throw std::logic_error("");
    return _transform->Position();
  }

 private:
  Engine::Ref<Engine::Transform> _transform;
};

/// The same for the object that it sits on.
class TransformPositionProviderComponent : public Engine::Component, public IPositionProvider {
 public:
  static void Describe(Engine::TypeBuilder<TransformPositionProviderComponent>& type) {
    type.Base<Engine::Component>();
  }
  bool IsValid() const override { return _transformPositionProvider.IsValid(); }
  Engine::Vec3 Position() const override { return _transformPositionProvider.Position(); }

 protected:
  void OnAwake() override { _transformPositionProvider = TransformPositionProvider(&Transform()); }

 private:
  TransformPositionProvider _transformPositionProvider;
};

}  // namespace Veltrane
