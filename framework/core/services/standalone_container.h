#pragma once

#include "framework/core/container/container_extensions.h"
#include "framework/core/container/initializable_manager.h"

namespace Veltrane {

/// A container for tools and tests that run without a game.
///
///   StandaloneContainer container;  // owns the services
///   IShop* shop = nullptr;
///   container.Install(installer).AddInstance<IClock>(clock).Resolve(shop);
class StandaloneContainer {
 public:
  explicit StandaloneContainer(DependencyContainer::Fallback fallback = {}) : _container(std::move(fallback)) {}
  static StandaloneContainer Create() { return StandaloneContainer(); }

  StandaloneContainer& Install(const std::shared_ptr<IInstaller>& installer) {
    CheckOpen();
    _container.Install(installer);
    return *this;
  }
  template <class T, class Value>
  StandaloneContainer& AddInstance(Value instance, Tag tag = {}) {
    CheckOpen();
    Bind<T>(_container, std::move(tag)).ToInstance(std::move(instance));
    return *this;
  }
  template <class F, class T>
  StandaloneContainer& AddLookup(Tag tag = {}) {
    CheckOpen();
    Bind<F>(_container).template ToLookup<T>(std::move(tag));
    return *this;
  }
  StandaloneContainer& Initialize() {
    CheckOpen();
    _initialized = true;
    _container.Initialize();
    _initializables.Initialize(_container);
    return *this;
  }
  /// Initializes first if needed.
  template <class T>
  StandaloneContainer& Resolve(T*& instance, Tag tag = {}) {
    if (!_initialized) Initialize();
    instance = Veltrane::Resolve<T>(_container, std::move(tag));
    return *this;
  }

 private:
  void CheckOpen() const {
    if (_initialized) throw std::logic_error("Container already initialized");
  }

  DependencyContainer _container;
  InitializableManager _initializables;
  bool _initialized = false;
};

}  // namespace Veltrane
