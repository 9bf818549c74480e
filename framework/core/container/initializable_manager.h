#pragma once

#include <vector>

#include "framework/core/container/contracts.h"
#include "framework/core/container/unique_list.h"

namespace Veltrane {

class IInitializationListener {
 public:
  virtual ~IInitializationListener() = default;
  virtual void BeforeInitialize(IInitializable& initializable) = 0;
  virtual void AfterInitialize(IInitializable& initializable) = 0;
};

/// Initializes every service that is bound as IInitializable, once per container. An exception reaches the caller; the
/// failed service and those after it are tried again by the next call.
class InitializableManager final : public IDisposable {
 public:
  /// Resolves the services of the highest priority and initializes them in binding order.
  void Initialize(IResolutionContainer& container);
  void Initialize(IResolutionContainer& container, const std::vector<IInitializable*>& initializables);

  void AddListener(IInitializationListener* listener) { _listeners.Add(listener); }
  void Clear();
  void Dispose() override;

 private:
  std::vector<IInitializable*> _initialized;
  IResolutionContainer* _container = nullptr;
  UniqueList<IInitializationListener> _listeners;
};

}  // namespace Veltrane
