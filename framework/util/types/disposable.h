#pragma once

namespace Veltrane {

/// Releases its resources on request. The owner calls Dispose once; further calls do nothing.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

}  // namespace Veltrane
