#pragma once

#include <functional>
#include <typeindex>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/object/first_failure.h"
#include "engine/object/ordered_map.h"
#include "framework/core/container/contracts.h"
#include "framework/core/container/dependency_injector.h"
#include "framework/core/container/disposable_manager.h"
#include "framework/core/container/unique_list.h"

namespace Veltrane {

/// A circular dependency: creating a service requires the service itself.
class DependencyLoopException : public std::runtime_error {
 public:
  explicit DependencyLoopException(const BindingKey& key);
  /// The key that loops, then the chain back to the outermost request.
  std::vector<BindingKey> Keys;
};

/// The resolution state of a binding.
enum class BindingStateType { Pending, Resolving, Resolved };

/// Owns every service: one instance per binding, created on first request and kept until Clear.
///
/// Installers bind keys and code resolves them through container_extensions.h. The instances created by one request are
/// set up, injected and announced to listeners once all of them exist, so services may depend on each other in members
/// and setups, but not in factories.
///
/// If a key has several bindings, the highest priority wins, then the earliest. If a factory throws, the next request
/// tries again. A service whose setup threw is never returned: every later request rethrows that exception. A listener's
/// exception reaches only the request that caused it, once all its services are set up.
class DependencyContainer final : public IResolutionContainer,
                                  public IBindingContainer,
                                  public IDependencyBindingListener,
                                  public IDisposable {
 public:
  static constexpr int DefaultBindingPriority = 0;  // for a feature's fallback bindings
  static constexpr int NormalBindingPriority = 1;

  using Fallback = std::function<std::shared_ptr<Engine::Object>(const BindingKey&)>;
  /// The fallback resolves keys that have no binding. What it returns is kept until Clear.
  explicit DependencyContainer(Fallback fallback = {});
  ~DependencyContainer() override;
  DependencyContainer(const DependencyContainer&) = delete;  // bindings point to their container

  void AddInstallListener(IInstallationListener* listener) { _installListeners.Add(listener); }
  void AddBindListener(IDependencyBindingListener* listener) { _bindingListeners.Add(listener); }
  void AddPhaseListener(IDependencyPhaseListener* listener) { _phaseListeners.Add(listener); }
  void AddInjectListener(IInjectionListener* listener) { _injector.AddListener(listener); }

  bool HasBinding(const BindingKey& key) const override;
  int ResolveList(const BindingKey& key, std::vector<Instance>* list) override;
  Instance Resolve(const BindingKey& key) override;
  std::any GetMetadata(const IBinding& binding, const BindingKey& key) const override;
  void Inject(Engine::Object* instance) override { _injector.Inject(*this, instance); }
  /// True for what may be the service that is being created at the moment, and is injected when its request ends.
  bool IsCreating(Engine::Object& object) const;

  void Install(const std::shared_ptr<IInstaller>& installer) override;
  bool HasInstalled(const std::type_info& installer) const override;
  void OnPhaseStart(InstallationPhase phase) override {
    _phaseListeners.Call(&IDependencyPhaseListener::StartPhase, phase);
  }
  void OnPhaseEnd() override { _phaseListeners.Call(&IDependencyPhaseListener::EndPhase); }

  void AddBinding(std::shared_ptr<IBinding> binding, const BindingKey& key, int priority, std::any metadata) override;
  void AddLookup(const BindingKey& fromKey, const BindingKey& toKey, const IBinding& binding) override;
  void AddListener(std::shared_ptr<IListener> listener, const std::vector<BindingKey>& keys) override;
  void AddDecorator(std::shared_ptr<IDecorator> decorator, const BindingKey& key, int priority) override;
  void AddDecoratorLookup(const IDecorator& decorator, const BindingKey& fromKey, const BindingKey& toKey) override;
  void AddInjectable(const Engine::Type& type) override { DependencyInjector::Check(type); }

  /// Resolves the instance bindings, so that their setups and listeners run.
  void Initialize();
  /// Disposes all services and removes all bindings; listeners stay. Services are freed only after all are disposed, so
  /// they may call each other until then.
  void Clear();
  /// Clear, and removes the listeners as well.
  void Dispose() override;

  // Forwarded to the registered binding listeners.
  void OnBind(const BindingKey& key, const Engine::TypeKey& bound) override;
  void OnAlias(const BindingKey& from, const BindingKey& to) override;
  void OnResolve(const BindingKey& key) override;
  void BeforeCreation(const BindingKey& key) override;
  void AfterCreation(const BindingKey& key, Engine::Object* instance) override;
  void BeforeSetup(const BindingKey& key) override;
  void AfterSetup(const BindingKey& key) override;

 private:
  struct BindingData;
  struct DecoratorData;
  struct LookupData {
    BindingKey Key;  // the alias
    const IBinding* Binding;
  };
  template <class T>
  using Table = Engine::OrderedMap<BindingKey, std::vector<T>>;  // keys in order of first use
  using Bindings = std::vector<std::shared_ptr<BindingData>>;

  /// Rethrows if the instance's setup failed.
  Instance HandOut(const BindingData& data) const;
  void TryResolve(const std::shared_ptr<BindingData>& data);
  void Produce(BindingData& data);
  void Complete();
  void Announce(const BindingData& data);
  void Notify(const BindingKey& key, const IBinding& binding, Engine::Object* instance);
  /// Visits the direct and indirect aliases of a key until the visitor returns false. Lazy, since aliases may form a
  /// cycle.
  bool WalkAliases(const BindingKey& key, const std::function<bool(const LookupData&)>& visit) const;

  std::vector<std::type_index> _installed;
  std::vector<std::shared_ptr<IInstaller>> _installers;  // failed ones too: their bindings may refer to them
  Table<std::shared_ptr<DecoratorData>> _decorators;     // highest priority first
  Table<std::shared_ptr<DecoratorData>> _decoratorLookups;
  Table<std::shared_ptr<BindingData>> _bindings;  // highest priority first
  Table<LookupData> _lookups;                     // by target key
  Table<std::shared_ptr<IListener>> _listeners;
  UniqueList<IInstallationListener> _installListeners;
  UniqueList<IDependencyBindingListener> _bindingListeners;
  UniqueList<IDependencyPhaseListener> _phaseListeners;
  std::shared_ptr<DisposableManager> _disposables = std::make_shared<DisposableManager>();
  Bindings _pendingBindings;                                                // started, but not set up yet
  std::unordered_map<const Engine::Object*, std::exception_ptr> _failures;  // setup failures, by instance
  Engine::FirstFailure _listenerFailure;                                    // of this request
  int _resolvingBindingsCount = 0;
  int _completions = 0;  // calls that a failing listener must not end, nested
  DependencyInjector _injector;
  Fallback _resolveFallback;
  std::unordered_set<std::shared_ptr<Engine::Object>> _fallbackInstances;
};

}  // namespace Veltrane
