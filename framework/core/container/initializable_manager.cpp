/*
 * Resolves a container's initializable services and runs those not yet on the list of finished
 * ones, calling listeners before and after each.
 */
#include "framework/core/container/initializable_manager.h"

#include <algorithm>

#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void InitializableManager::Initialize(IResolutionContainer& container) {
  // What was finished for one container does not count for another, so the list starts afresh.
  if (&container != _container) {
    _initialized.clear();
    _container = &container;
  }
  Initialize(container, ResolveList<IInitializable>(container));
}

void InitializableManager::Initialize(IResolutionContainer& container,
                                      const std::vector<IInitializable*>& initializables) {
  for (IInitializable* initializable : initializables) {
    if (!initializable || std::find(_initialized.begin(), _initialized.end(), initializable) != _initialized.end())
      continue;
    _listeners.Call(&IInitializationListener::BeforeInitialize, *initializable);
    initializable->Initialize(container);
    // Added only after success: a throw above leaves the service out, to be retried, while a
    // throwing AfterInitialize ends the loop but causes no retry.
    _initialized.push_back(initializable);
    _listeners.Call(&IInitializationListener::AfterInitialize, *initializable);
  }
}

void InitializableManager::Clear() {
  _initialized.clear();
}

void InitializableManager::Dispose() {
  Clear();
  _listeners.Clear();
}

}  // namespace Veltrane
