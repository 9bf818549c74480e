/*
 * Creates services on request in two stages, creation and setup. Resolve and ResolveList pick
 * bindings by priority and pass them to TryResolve, where Produce makes the object and its
 * wrappers; when the outermost creation ends, Complete runs the setups and tells the listeners,
 * those of aliases included. The stages share `_pendingBindings` and a count of running creations,
 * which holds setup back while a factory is still at work. An object whose setup fails is
 * remembered in `_failures`, and HandOut throws for it. Bindings are added first, then Initialize
 * creates the eager ones, and Clear or Dispose ends the run.
 */
#include "framework/core/container/dependency_container.h"

#include <algorithm>

#include "engine/object/text.h"

namespace Veltrane {

struct DependencyContainer::BindingData {
  std::shared_ptr<IBinding> Binding;
  BindingKey Key;
  int Priority = 0;
  BindingStateType State = BindingStateType::Pending;
  std::shared_ptr<Engine::Object> InternalInstance;  // before decoration
  std::shared_ptr<Engine::Object> Instance;          // after decoration
  void* Address = nullptr;                           // Instance, cast to the key's type
  std::any Metadata;
};

struct DependencyContainer::DecoratorData {
  std::shared_ptr<IDecorator> Decorator;
  BindingKey Key;
  int Priority = 0;
  // Owns the wrappers made so far. In a chain, BindingData holds only the outermost, so this list
  // is what keeps an inner one.
  std::vector<std::shared_ptr<Engine::Object>> Instances;
};

namespace {

/// Inserts after entries of equal priority, so that the earliest wins.
template <class Data>
void InsertByPriority(std::vector<std::shared_ptr<Data>>& list, std::shared_ptr<Data> data) {
  // The order is descending: adding 5 to 10, 5, 0 stops at the 0 and gives 10, 5, 5, 0.
  const auto place =
      std::find_if(list.begin(), list.end(), [&](const auto& other) { return other->Priority < data->Priority; });
  list.insert(place, std::move(data));
}

// Gives the address as the key's type, which can differ from the Object's under multiple
// inheritance; the typed Resolve relies on this when it casts the void pointer back. Null passes
// through.
void* Cast(const BindingKey& key, Engine::Object* object) {
  void* address = object ? key.Type->Cast(object) : nullptr;
  if (object && !address) throw std::bad_cast();
  return address;
}

}  // namespace

void Describe(Engine::EnumBuilder<InstallationPhase>& values) {
  using enum InstallationPhase;
  values.Values<Override, Global, Install, Initialization>();
}

DependencyLoopException::DependencyLoopException(const BindingKey& key)
    : std::runtime_error(Engine::Format("Detected dependency loop while resolving {0}", key.ToString())), Keys{key} {}

DependencyContainer::DependencyContainer(Fallback fallback) : _resolveFallback(std::move(fallback)) {
  AddListener(_disposables, {DisposableManager::Key()});
}

DependencyContainer::~DependencyContainer() {
  Dispose();
}

// ---------------------------------------------------------------- adding

void DependencyContainer::AddBinding(std::shared_ptr<IBinding> binding, const BindingKey& key, int priority,
                                     std::any metadata) {
  auto data = std::make_shared<BindingData>();
  data->Binding = binding;
  data->Key = key;
  data->Priority = priority;
  data->Metadata = std::move(metadata);
  InsertByPriority(_bindings[key], std::move(data));
  binding->OnAdded(*this, *this);
}

void DependencyContainer::AddLookup(const BindingKey& fromKey, const BindingKey& toKey, const IBinding& binding) {
  _lookups[toKey].push_back({fromKey, &binding});
}

void DependencyContainer::AddListener(std::shared_ptr<IListener> listener, const std::vector<BindingKey>& keys) {
  for (const BindingKey& key : keys) {
    auto& listeners = _listeners[key];
    if (std::find(listeners.begin(), listeners.end(), listener) == listeners.end()) listeners.push_back(listener);
  }
}

void DependencyContainer::AddDecorator(std::shared_ptr<IDecorator> decorator, const BindingKey& key, int priority) {
  auto data = std::make_shared<DecoratorData>();
  data->Decorator = decorator;
  data->Key = key;
  data->Priority = priority;
  InsertByPriority(_decorators[key], std::move(data));
  decorator->OnAdded(*this, *this);
}

void DependencyContainer::AddDecoratorLookup(const IDecorator& decorator, const BindingKey& fromKey,
                                             const BindingKey& toKey) {
  const auto* decorators = _decorators.Find(fromKey);
  if (!decorators) return;
  for (const auto& data : *decorators) {
    if (data->Decorator.get() != &decorator) continue;
    _decoratorLookups[toKey].push_back(data);
    return;
  }
}

bool DependencyContainer::HasBinding(const BindingKey& key) const {
  return _bindings.contains(key);
}

std::any DependencyContainer::GetMetadata(const IBinding& binding, const BindingKey& key) const {
  if (const auto* records = _bindings.Find(key)) {
    for (const auto& data : *records) {
      if (data->Binding.get() == &binding) return data->Metadata;
    }
  }
  return {};
}

// ---------------------------------------------------------------- resolving

Instance DependencyContainer::Resolve(const BindingKey& key) {
  if (const auto* records = _bindings.Find(key); records && !records->empty()) {
    const std::shared_ptr<BindingData> data = records->front();  // a copy: resolving may add bindings
    TryResolve(data);
    // Still Resolving means that this request came from within the binding's own creation, for
    // which TryResolve returns at once.
    if (data->State != BindingStateType::Resolved) throw DependencyLoopException(key);
    return HandOut(*data);
  }
  if (const auto* lookups = _decoratorLookups.Find(key)) {
    const auto decorators = *lookups;
    for (const auto& decorator : decorators) {
      // Asking for the wrapped service makes the decorator produce its wrapper, and the first
      // wrapper is the answer. If nothing was wrapped, Instances is empty and the next decorator
      // is tried.
      Resolve(decorator->Key);
      if (decorator->Instances.empty()) continue;
      Engine::Object* wrapper = decorator->Instances.front().get();
      return {wrapper, Cast(key, wrapper)};
    }
  }
  if (!_resolveFallback) return {};
  const std::shared_ptr<Engine::Object> other = _resolveFallback(key);
  // Instance carries raw pointers, so the container must hold the object itself.
  _fallbackInstances.insert(other);
  return {other.get(), Cast(key, other.get())};
}

int DependencyContainer::ResolveList(const BindingKey& key, std::vector<Instance>* list) {
  int count = 0;
  if (const auto* found = _bindings.Find(key)) {
    const Bindings records = *found;
    std::optional<int> priority;
    Engine::FirstFailure failure;  // one that cannot be created keeps none of the others from it
    for (const auto& data : records) {
      // With priorities 10, 10 and 0, the first sets the limit, both 10s are taken and the 0 ends
      // the loop.
      if (priority && data->Priority != *priority) break;
      if (data->State == BindingStateType::Resolving) continue;  // being created further up the stack
      priority = data->Priority;
      failure.Guard([&] {
        TryResolve(data);
        ++count;
        const Instance instance = HandOut(*data);
        if (list) list->push_back(instance);
      });
    }
    failure.Rethrow();
  }
  if (const auto* lookups = _decoratorLookups.Find(key)) {
    const auto decorators = *lookups;
    for (const auto& decorator : decorators) {
      ResolveList(decorator->Key, nullptr);
      if (!list) continue;
      for (const auto& wrapper : decorator->Instances) list->push_back({wrapper.get(), Cast(key, wrapper.get())});
    }
  }
  return count;
}

Instance DependencyContainer::HandOut(const BindingData& data) const {
  const auto failure = _failures.find(data.Instance.get());
  // The object exists but its setup failed; later requests throw the same failure until Clear.
  if (data.Instance && failure != _failures.end()) std::rethrow_exception(failure->second);
  return {data.Instance.get(), data.Address};
}

void DependencyContainer::TryResolve(const std::shared_ptr<BindingData>& data) {
  if (data->State != BindingStateType::Pending) return;
  std::exception_ptr failure;
  _pendingBindings.push_back(data);
  data->State = BindingStateType::Resolving;
  ++_resolvingBindingsCount;
  try {
    Produce(*data);
  } catch (DependencyLoopException& loop) {
    // If A's factory needs B and B's needs A, the inner request for A throws with the key A; B's
    // frame and then A's add theirs, giving A, B, A.
    loop.Keys.push_back(data->Key);
    failure = std::current_exception();
  } catch (...) {
    failure = std::current_exception();
  }
  --_resolvingBindingsCount;
  if (failure) {  // roll back; dependencies already created stay and are set up
    data->State = BindingStateType::Pending;
    data->InternalInstance = nullptr;
    std::erase(_pendingBindings, data);
  } else {
    data->State = BindingStateType::Resolved;
    if (const auto* found = _decorators.Find(data->Key)) {
      ++_completions;  // a service that a wrapper asks for may have a listener that fails, which does not spoil the wrapper
      try {
        const auto decorators = *found;
        for (const auto& decorator : decorators) {
          for (std::size_t at = 0; at < decorator->Instances.size(); ++at) {
            const std::shared_ptr<Engine::Object> wrapper = decorator->Instances[at];
            // In the outermost request the count is already 0, so a service first asked for here
            // runs Complete itself, and that call also sets up the current binding.
            decorator->Decorator->OnDecorated(*this, wrapper.get());
          }
        }
      } catch (...) {
        failure = std::current_exception();
        // Unlike a failed creation, this is not retried: the state stays Resolved, and the entry
        // makes HandOut throw.
        _failures.emplace(data->Instance.get(), failure);
      }
      --_completions;
    }
  }
  Engine::FirstFailure first;
  first.Add(failure);
  // If A's factory resolves B and B's resolves C, the count falls from 3 to 2 and 1 without
  // completing; at 0, Complete handles A, B and C in the order they were requested.
  if (_resolvingBindingsCount == 0) first.Guard([this] { Complete(); });
  first.Rethrow();
}

void DependencyContainer::Produce(BindingData& data) {
  data.InternalInstance = data.Binding->Resolve(*this);
  std::shared_ptr<Engine::Object> instance = data.InternalInstance;
  if (const auto* found = _decorators.Find(data.Key)) {
    const auto decorators = *found;
    std::vector<std::shared_ptr<Engine::Object>> wrappers;
    // The highest priority wraps first and ends up innermost: with 5 and 1, the 5 wraps the
    // service, the 1 wraps that wrapper, and callers get the outer one.
    for (const auto& decorator : decorators)
      wrappers.push_back(instance = decorator->Decorator->Decorate(instance.get()));
    // Recorded only after the whole chain is made, so a decorator that throws leaves no wrapper of
    // this attempt in the lists.
    for (std::size_t at = 0; at < decorators.size(); ++at) decorators[at]->Instances.push_back(wrappers[at]);
  }
  data.Address = Cast(data.Key, instance.get());
  data.Instance = std::move(instance);
}

// Goes by type, since a binding in creation may have no object recorded yet: an object that can be
// cast to such a binding's key type counts.
bool DependencyContainer::IsCreating(Engine::Object& object) const {
  return std::any_of(_pendingBindings.begin(), _pendingBindings.end(), [&](const auto& data) {
    return data->State == BindingStateType::Resolving && data->Key.Type->Cast(&object);
  });
}

// The bindings handled here are already Resolved, so services may ask for each other in their
// setups, while factories that do so would loop.
void DependencyContainer::Complete() {
  Engine::FirstFailure failure;
  ++_completions;
  for (const auto& data : std::exchange(_pendingBindings, {})) {  // setups may resolve further services
    try {
      data->Binding->OnResolved(*this, data->InternalInstance.get());
    } catch (...) {
      // Filed under the decorated instance, the one HandOut looks up. Listeners are not told of
      // this service, but the rest of the batch goes on.
      _failures.emplace(data->Instance.get(), std::current_exception());
      failure.Add(std::current_exception());
      continue;
    }
    Announce(*data);
  }
  // Thrown inside the setup of another service, a listener's failure would spoil that one.
  if (--_completions == 0) failure.Guard([heard = std::exchange(_listenerFailure, {})] { heard.Rethrow(); });
  failure.Rethrow();
}

void DependencyContainer::Announce(const BindingData& data) {
  Notify(data.Key, *data.Binding, data.Instance.get());
  WalkAliases(data.Key, [&](const LookupData& lookup) {
    const LookupData alias = lookup;  // a copy: a listener may add bindings
    Notify(alias.Key, *alias.Binding, data.Instance.get());
    return true;
  });
}

void DependencyContainer::Notify(const BindingKey& key, const IBinding& binding, Engine::Object* instance) {
  const auto* found = _listeners.Find(key);
  if (!found) return;
  // Copied because a listener may add another to this list. A failure is stored rather than
  // thrown, so the remaining listeners are still called.
  for (const auto& listener : std::vector(*found)) {
    _listenerFailure.Guard([&] { listener->OnResolved(*this, binding, key, instance); });
  }
}

// Goes depth first: with B an alias of A and C an alias of B, a walk from A visits B, then C, then
// A's next alias. Returns false once `visit` does.
bool DependencyContainer::WalkAliases(const BindingKey& key,
                                      const std::function<bool(const LookupData&)>& visit) const {
  for (std::size_t at = 0;; ++at) {
    const auto* lookups = _lookups.Find(key);  // looked up again: visitors may add aliases
    if (!lookups || at >= lookups->size()) return true;
    const BindingKey alias = (*lookups)[at].Key;
    if (!visit((*lookups)[at])) return false;
    // Tells a refusal by `visit` from a stop at a cycle; only the refusal ends the walk at this
    // level.
    bool goOn = true;
    WalkAliases(alias, [&](const LookupData& further) {
      if (further.Key == key) return false;  // a cycle
      return goOn = visit(further);
    });
    if (!goOn) return false;
  }
}

// ---------------------------------------------------------------- lifecycle

void DependencyContainer::Initialize() {
  // Goes by index and over copied lists, because creating an eager service may add bindings
  // meanwhile. A failure ends the loop.
  for (std::size_t key = 0; key < _bindings.size(); ++key) {
    const Bindings records = (_bindings.begin() + static_cast<std::ptrdiff_t>(key))->second;
    for (const auto& data : records) {
      if (data->Binding->Initialize(*this)) TryResolve(data);
    }
  }
}

bool DependencyContainer::HasInstalled(const std::type_info& installer) const {
  return std::find(_installed.begin(), _installed.end(), installer) != _installed.end();
}

void DependencyContainer::Install(const std::shared_ptr<IInstaller>& installer) {
  if (!installer || HasInstalled(typeid(*installer))) return;
  _installListeners.Call(&IInstallationListener::BeforeInstall, *installer);
  _installers.push_back(installer);
  installer->InstallBindings(*this);
  // Noted only once the bindings are in: HasInstalled is false while the installer runs, and one
  // that throws can be installed again.
  _installed.push_back(typeid(*installer));
  _installListeners.Call(&IInstallationListener::AfterInstall, *installer);
}

// Keeps the listeners, so the container can be filled anew, and forgets the installed classes, so
// they can be installed again.
void DependencyContainer::Clear() {
  // Kept alive until the end of this call: services may use each other while being disposed.
  const auto bindings = std::exchange(_bindings, {});
  const auto decorators = std::exchange(_decorators, {});
  for (const auto& [key, records] : bindings) {
    for (const auto& data : records) data->Binding->Dispose();
  }
  for (const auto& [key, records] : decorators) {
    for (const auto& data : records) data->Decorator->Dispose();
  }
  _lookups.clear();
  _decoratorLookups.clear();
  _pendingBindings.clear();
  _installed.clear();
  _disposables->Clear();
  _failures.clear();
  _fallbackInstances.clear();
}

void DependencyContainer::Dispose() {
  Clear();
  _listeners.clear();
  _installers.clear();
  _bindingListeners.Clear();
  _phaseListeners.Clear();
  _installListeners.Clear();
}

// The container is itself the listener that OnAdded hands out. This and the methods below pass
// each step on, so a listener registered late still hears of bindings added earlier.
void DependencyContainer::OnBind(const BindingKey& key, const Engine::TypeKey& bound) {
  _bindingListeners.Call(&IDependencyBindingListener::OnBind, key, bound);
}
void DependencyContainer::OnAlias(const BindingKey& from, const BindingKey& to) {
  _bindingListeners.Call(&IDependencyBindingListener::OnAlias, from, to);
}
void DependencyContainer::OnResolve(const BindingKey& key) {
  _bindingListeners.Call(&IDependencyBindingListener::OnResolve, key);
}
void DependencyContainer::BeforeCreation(const BindingKey& key) {
  _bindingListeners.Call(&IDependencyBindingListener::BeforeCreation, key);
}
void DependencyContainer::AfterCreation(const BindingKey& key, Engine::Object* instance) {
  _bindingListeners.Call(&IDependencyBindingListener::AfterCreation, key, instance);
}
void DependencyContainer::BeforeSetup(const BindingKey& key) {
  _bindingListeners.Call(&IDependencyBindingListener::BeforeSetup, key);
}
// Not reached when a decorator's setup or injection throws, so a BeforeSetup can stay without its
// match.
void DependencyContainer::AfterSetup(const BindingKey& key) {
  _bindingListeners.Call(&IDependencyBindingListener::AfterSetup, key);
}

}  // namespace Veltrane
