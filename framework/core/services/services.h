#pragma once

#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/scene/scene_object.h"
#include "framework/core/container/container_extensions.h"
#include "framework/core/container/initializable_manager.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// A service was requested before start-up or after shutdown.
class ServicesNotAvailableException : public std::logic_error {
 public:
  ServicesNotAvailableException() : std::logic_error("Services are not available yet") {}
};

/// A container that is filled in phases.
///
/// The first Setup runs the scene's installers, then the global ones; later calls run only their scene's. Each Setup
/// ends by resolving the eager bindings and initializing the new services.
class BaseServices : public Engine::Object {
 public:
  void Setup(const std::vector<std::shared_ptr<IInstaller>>& installers);

  template <class T>
  T* Resolve(Tag tag = {}) {
    return Veltrane::Resolve<T>(*_container, std::move(tag));
  }
  template <class T>
  std::vector<T*> ResolveList(Tag tag = {}) {
    return Veltrane::ResolveList<T>(*_container, std::move(tag));
  }
  DependencyContainer& Container() { return *_container; }

  /// Disposes all services. The next Setup starts from scratch.
  virtual void Clear();

 protected:
  virtual void InitializeServices(IResolutionContainer& container) { _initializables.Initialize(container); }
  virtual void BindServices(IBindingContainer&) {}
  virtual void BindGlobalServices(IBindingContainer&) {}

 private:
  void SetupGlobal(const std::vector<std::shared_ptr<IInstaller>>& installers);
  void SetupLocal(const std::vector<std::shared_ptr<IInstaller>>& installers);

  std::shared_ptr<DependencyContainer> _container = std::make_shared<DependencyContainer>();
  InitializableManager _initializables;
  bool _globalLoaded = false;
};

/// The game's service locator, for code that the container did not create and for what a component needs only once:
///
///   Services::Get().Resolve<IShop>()
///
/// All other dependencies are declared in the description of their class, and injected.
class Services final : public BaseServices {
 public:
  /// Null until the first set-up.
  static Services* Instance() { return _instance.get(); }
  static void SetInstance(std::shared_ptr<Services> instance) { _instance = std::move(instance); }
  /// Throws ServicesNotAvailableException when there is no instance.
  static Services& Get();

  /// Creates the instance if needed, and sets it up.
  static void SetupInstance(const std::vector<std::shared_ptr<IInstaller>>& installers);
  /// Disposes everything and drops the instance: at shutdown, and between tests. Also unloads all scenes, since they
  /// use the services.
  static void ResetStatics();

  void Clear() override;

 protected:
  /// Binds the "Services" scene object, which survives scene loads and hosts component services.
  void BindServices(IBindingContainer& container) override;
  void BindGlobalServices(IBindingContainer& container) override;

 private:
  void Inject(Engine::Component& component);

  static std::shared_ptr<Services> _instance;
  Engine::Ref<Engine::SceneObject> _servicesRoot;
};

/// Resolves a service on first use.
template <class T>
class ServiceLazyResolve {
 public:
  T* Resolve() {
    if (!_service) _service = Services::Get().Resolve<T>();
    return _service.Get();
  }
  T* operator->() { return Resolve(); }

 private:
  Engine::Ref<T> _service;
};

/// Resolves all services of a type on first use. The result, even if empty, is cached per Services instance.
template <class T>
class ServiceLazyResolveList {
 public:
  const std::vector<T*>& Resolve() {
    Services& from = Services::Get();
    if (_from != &from) _services = from.ResolveList<T>();
    _from = &from;
    return _services;
  }

 private:
  Engine::Ref<Services> _from;
  std::vector<T*> _services;
};

/// Installs a scene's installers before any other object of the scene wakes, then destroys its own object.
class DependencyConfigurer final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<DependencyConfigurer>& type);
  std::vector<std::shared_ptr<Installer>> Installers;

 protected:
  void OnAwake() override;
};

}  // namespace Veltrane
