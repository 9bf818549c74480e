#pragma once

#include <vector>

#include "framework/core/container/contracts.h"

namespace Veltrane {

/// Disposes services when the container is cleared, highest priority first.
///
/// It is notified of every service that is bound under IDisposable, usually as a lookup (see BindDisposable). The
/// binding's metadata, an int, is the priority; 0 without one.
class DisposableManager final : public IListener, public IDisposable {
 public:
  static BindingKey Key() { return BindingKey::Create<IDisposable>(); }

  void OnResolved(IResolutionContainer& container, const IBinding& binding, const BindingKey& key,
                  Engine::Object* instance) override;
  /// A failure is logged, and the rest are still disposed.
  void Clear();
  void Dispose() override { Clear(); }

 private:
  struct Item {
    int Priority;
    IDisposable* Disposable;
  };
  std::vector<Item> _items;
};

}  // namespace Veltrane
