#pragma once

namespace Veltrane {

/// Something that lets go of what it holds when told to. Who owns it tells it once; telling it again does nothing.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

}  // namespace Veltrane
