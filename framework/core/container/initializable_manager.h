#pragma once

#include <span>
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

/// Initializes every service that is bound as IInitializable, each once for a container. A failure goes to the caller;
/// the one that failed may be tried again, those behind it were not reached.
class InitializableManager final : public IDisposable {
 public:
  /// Those of the highest priority, in the order of their bindings. This makes them, if nobody did before.
  void Initialize(IResolutionContainer& container);
  void Initialize(IResolutionContainer& container, std::span<IInitializable* const> initializables);

  void AddListener(IInitializationListener* listener) { _listeners.Add(listener); }
  void Clear();
  void Dispose() override;

 private:
  std::vector<IInitializable*> _initialized;
  IResolutionContainer* _container = nullptr;
  UniqueList<IInitializationListener> _listeners;
};

}  // namespace Veltrane
