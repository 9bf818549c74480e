#pragma once

#include "engine/object/callback.h"
#include "engine/scene/scene_object.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

/// Creates a scene object on first request, empty or from a template: either a root that survives scene loads, or a
/// child of another bound object.
class EnjinSceneObjectBinding final : public Engine::Object, public IBinding {
 public:
  using Setup = Engine::Callback<void(IResolutionContainer&, Engine::SceneObject&)>;

  EnjinSceneObjectBinding() = default;  // for use inside a component binding
  explicit EnjinSceneObjectBinding(BindingKey key) : _key(std::move(key)), _bound(true) {}

  EnjinSceneObjectBinding& WithName(std::string name);
  EnjinSceneObjectBinding& WithTemplate(const Engine::SceneObject& original);
  EnjinSceneObjectBinding& WithTemplate(const Engine::Component& original) { return WithTemplate(original.Host()); }
  EnjinSceneObjectBinding& WithRoot(bool root);
  /// Makes it a child of the scene object bound with this tag.
  EnjinSceneObjectBinding& WithParent(Tag tag);
  EnjinSceneObjectBinding& WithSetup(Setup setup);

  void OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) override;
  bool Initialize(IResolutionContainer&) override { return false; }
  std::shared_ptr<Engine::Object> Resolve(IResolutionContainer& container) override;
  void OnResolved(IResolutionContainer& container, Engine::Object* instance) override;
  void Dispose() override;
  std::string ToString() const override;

 private:
  Engine::SceneObject& Make(IResolutionContainer& container) const;

  Setup _setup;
  Engine::Ref<Engine::SceneObject> _instance;
  BindingKey _key = BindingKey::Create<Engine::SceneObject>();
  bool _bound = false;
  std::shared_ptr<const Engine::Object> _template;
  std::string _name;
  bool _root = true;
  Tag _parentTag;
  IDependencyBindingListener* _listener = nullptr;
};

/// The type-independent part of EnjinComponentBinding<T>.
class EnjinComponentBindingBase : public Engine::Object, public IBinding {
 public:
  EnjinComponentBindingBase(BindingKey key, const Engine::Type& type) : _key(std::move(key)), _type(type) {}

  /// Puts the component on a new object, configured through the result. A setup given there does not run; use the
  /// component's.
  EnjinSceneObjectBinding& ToSceneObject();
  EnjinSceneObjectBinding& ToRootSceneObject(std::string name = "");
  /// Puts the component on the scene object bound with this tag.
  void ToSceneObject(Tag tag) { _sceneObjectTag = std::move(tag); }

  void OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) override;
  bool Initialize(IResolutionContainer&) override { return static_cast<bool>(_instance); }
  std::shared_ptr<Engine::Object> Resolve(IResolutionContainer& container) override;
  void OnResolved(IResolutionContainer& container, Engine::Object* instance) override;
  void Dispose() override;
  std::string ToString() const override;

 protected:
  std::string DefaultSceneObjectName() const;
  virtual void RunSetup(IResolutionContainer& container, Engine::Component& component) = 0;

 private:
  Engine::Component& Make(IResolutionContainer& container);

  BindingKey _key;
  const Engine::Type& _type;
  std::shared_ptr<EnjinSceneObjectBinding> _sceneObjectBinding;
  Tag _sceneObjectTag;
  Engine::Ref<Engine::Component> _instance;
  Engine::Ref<Engine::SceneObject> _sceneObject;  // the default host, if this binding created it
  IDependencyBindingListener* _listener = nullptr;
};

/// Adds a component to a scene object on first request; by default to the "Services" object. An existing component of
/// that class is reused.
template <class T>
class EnjinComponentBinding final : public EnjinComponentBindingBase {
 public:
  explicit EnjinComponentBinding(BindingKey key) : EnjinComponentBindingBase(std::move(key), Engine::Type::Of<T>()) {}

  EnjinComponentBinding& WithSetup(Engine::Callback<void(IResolutionContainer&, T&)> setup) {
    _setup = std::move(setup);
    return *this;
  }
  template <class Template>
  EnjinComponentBinding& WithTemplate(const Template& original) {
    ToSceneObject().WithTemplate(original);
    return *this;
  }
  template <class Template>
  EnjinComponentBinding& WithRootTemplate(const Template& original) {
    ToRootSceneObject().WithTemplate(original);
    return *this;
  }

 protected:
  void RunSetup(IResolutionContainer& container, Engine::Component& component) override {
    _setup(container, static_cast<T&>(component));
  }

 private:
  Engine::Callback<void(IResolutionContainer&, T&)> _setup;
};

template <class T>
EnjinComponentBinding<T>& BindEnjinComponent(IBindingContainer& container, Tag tag = {},
                                             int priority = DependencyContainer::NormalBindingPriority) {
  const BindingKey key = BindingKey::Create<T>(std::move(tag));
  auto binding = std::make_shared<EnjinComponentBinding<T>>(key);
  container.AddBinding(binding, key, priority, {});
  AddInjectable<T>(container);
  return *binding;
}
template <class T>
EnjinComponentBinding<T>& BindEnjinComponentDefault(IBindingContainer& container, Tag tag = {}) {
  return BindEnjinComponent<T>(container, std::move(tag), DependencyContainer::DefaultBindingPriority);
}

EnjinSceneObjectBinding& BindEnjinSceneObject(IBindingContainer& container, Tag tag = {},
                                              int priority = DependencyContainer::NormalBindingPriority);

/// Installs a fresh installer of a class.
template <class T>
void Install(IBindingContainer& container) {
  container.Install(std::make_shared<T>());
}

}  // namespace Veltrane
