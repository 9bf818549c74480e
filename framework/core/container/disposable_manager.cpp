/*
 * Records each resolved disposable once with its priority, then empties that record on Clear and
 * disposes what it held.
 */
#include "framework/core/container/disposable_manager.h"

#include <algorithm>

#include "framework/util/log/guarded.h"

namespace Veltrane {

void DisposableManager::OnResolved(IResolutionContainer& container, const IBinding& binding, const BindingKey& key,
                                   Engine::Object* instance) {
  auto* disposable = dynamic_cast<IDisposable*>(instance);
  if (!disposable) return;
  const bool known =
      std::any_of(_items.begin(), _items.end(), [&](const Item& item) { return item.Disposable == disposable; });
  if (known) return;
  const std::any metadata = container.GetMetadata(binding, key);
  // Gives null, not an exception, for missing metadata or another type.
  const int* priority = std::any_cast<int>(&metadata);
  _items.push_back({priority ? *priority : 0, disposable});
}

void DisposableManager::Clear() {
  // Taken out first, so that a nested Clear disposes nothing twice.
  std::vector<Item> items = std::exchange(_items, {});
  // Equal priorities keep their order of arrival: 0, 5, 0 becomes 5, then the two zeros as they
  // came.
  std::stable_sort(items.begin(), items.end(),
                   [](const Item& one, const Item& other) { return one.Priority > other.Priority; });
  for (const Item& item : items) RunGuarded([&] { item.Disposable->Dispose(); });
}

}  // namespace Veltrane
