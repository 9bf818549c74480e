#pragma once

#include <any>
#include <memory>
#include <vector>

#include "engine/object/object.h"
#include "engine/object/type.h"
#include "framework/core/container/binding_key.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IBinding;
class IDecorator;
class IInstaller;
class IListener;

/// The steps of a start-up, in the order in which they run.
enum class InstallationPhase { Override, Global, Install, Initialization };
void Describe(Engine::EnumBuilder<InstallationPhase>& values);

/// A resolved service: the object, and its address as the requested type.
struct Instance {
  Engine::Object* Object = nullptr;
  void* Address = nullptr;
};

class IBaseContainer {
 public:
  virtual ~IBaseContainer() = default;
  /// True if the key has a binding of its own; indirect ways to resolve it do not count.
  virtual bool HasBinding(const BindingKey& key) const = 0;
};

/// The container as factories, setup actions and initializers see it: they resolve services.
/// container_extensions.h has the typed forms: `Resolve<IShop>(container)`.
class IResolutionContainer : public virtual IBaseContainer {
 public:
  /// Appends the key's highest-priority services to `list`, if given. Returns the number of bound services found.
  virtual int ResolveList(const BindingKey& key, std::vector<Instance>* list) = 0;
  /// The service of a key, created on first request; null when nothing is bound.
  virtual Instance Resolve(const BindingKey& key) = 0;
  /// The metadata passed to AddBinding, or empty.
  virtual std::any GetMetadata(const IBinding& binding, const BindingKey& key) const = 0;
  /// Injects the dependencies declared in the object's type description.
  virtual void Inject(Engine::Object* instance) = 0;
};

class IInstallationContainer {
 public:
  virtual ~IInstallationContainer() = default;
  /// Does nothing if an installer of the same class is already installed.
  virtual void Install(const std::shared_ptr<IInstaller>& installer) = 0;
  virtual bool HasInstalled(const std::type_info& installer) const = 0;
  virtual void OnPhaseStart(InstallationPhase phase) = 0;
  virtual void OnPhaseEnd() = 0;
};

/// The container as installers see it: they define bindings.
class IBindingContainer : public virtual IInstallationContainer, public virtual IBaseContainer {
 public:
  virtual void AddBinding(std::shared_ptr<IBinding> binding, const BindingKey& key, int priority,
                          std::any metadata) = 0;
  /// Records `fromKey` as an alias of `toKey`, so that the alias's listeners are notified of the target's instances.
  virtual void AddLookup(const BindingKey& fromKey, const BindingKey& toKey, const IBinding& binding) = 0;
  virtual void AddListener(std::shared_ptr<IListener> listener, const std::vector<BindingKey>& keys) = 0;
  virtual void AddDecorator(std::shared_ptr<IDecorator> decorator, const BindingKey& key, int priority) = 0;
  virtual void AddDecoratorLookup(const IDecorator& decorator, const BindingKey& fromKey, const BindingKey& toKey) = 0;
  /// Prepares a class for injection. Throws if its members would stay empty, as DependencyInjector::Check says.
  virtual void AddInjectable(const Engine::Type& type) = 0;
};

/// Observes every step of binding and resolution; for diagnostic tools.
class IDependencyBindingListener {
 public:
  virtual ~IDependencyBindingListener() = default;
  virtual void OnBind(const BindingKey& key, const Engine::TypeKey& bound) = 0;
  virtual void OnAlias(const BindingKey& from, const BindingKey& to) = 0;
  virtual void OnResolve(const BindingKey& key) = 0;
  virtual void BeforeCreation(const BindingKey& key) = 0;
  virtual void AfterCreation(const BindingKey& key, Engine::Object* instance) = 0;
  virtual void BeforeSetup(const BindingKey& key) = 0;
  virtual void AfterSetup(const BindingKey& key) = 0;
};

/// Produces the one instance of a key.
class IBinding : public virtual IDisposable {
 public:
  virtual void OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) = 0;
  /// True to be resolved eagerly, when the container initializes.
  virtual bool Initialize(IResolutionContainer& container) = 0;
  virtual std::shared_ptr<Engine::Object> Resolve(IResolutionContainer& container) = 0;
  /// Sets up the instance, once all services created by the same request exist.
  virtual void OnResolved(IResolutionContainer& container, Engine::Object* instance) = 0;
  virtual std::string ToString() const = 0;
};

/// Wraps the instances of a key.
class IDecorator : public virtual IDisposable {
 public:
  virtual std::shared_ptr<Engine::Object> Decorate(Engine::Object* instance) = 0;
  virtual void OnDecorated(IResolutionContainer& container, Engine::Object* instance) = 0;
  virtual void OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) = 0;
  virtual std::string ToString() const = 0;
};

/// Notified of instances that become available under a key, possibly more than once for the same instance.
class IListener {
 public:
  virtual ~IListener() = default;
  virtual void OnResolved(IResolutionContainer& container, const IBinding& binding, const BindingKey& key,
                          Engine::Object* instance) = 0;
};

/// Adds one feature's bindings to the container.
class IInstaller {
 public:
  virtual ~IInstaller() = default;
  virtual void InstallBindings(IBindingContainer& container) = 0;
};

class IInstallationListener {
 public:
  virtual ~IInstallationListener() = default;
  virtual void BeforeInstall(IInstaller& installer) = 0;
  virtual void AfterInstall(IInstaller& installer) = 0;
};

class IDependencyPhaseListener {
 public:
  virtual ~IDependencyPhaseListener() = default;
  virtual void StartPhase(InstallationPhase phase) = 0;
  virtual void EndPhase() = 0;
};

/// A service that begins its work once all bindings exist. Called once.
class IInitializable {
 public:
  virtual ~IInitializable() = default;
  virtual void Initialize(IResolutionContainer& container) = 0;
};

}  // namespace Veltrane
