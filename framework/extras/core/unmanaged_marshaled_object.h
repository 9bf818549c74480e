#pragma once

#include <memory>

#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Keeps a copy of a structure at a fixed address for native calls, until it is disposed or destroyed.
template <class T>
class UnmanagedMarshaledObject final : public IDisposable {
 public:
  explicit UnmanagedMarshaledObject(const T& value) : _copy(std::make_unique<T>(value)) {}

  operator T*() const { return _copy.get(); }
  void Dispose() override { _copy = nullptr; }

 private:
  std::unique_ptr<T> _copy;
};

}  // namespace Veltrane
