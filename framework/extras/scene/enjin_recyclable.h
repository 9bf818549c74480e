#pragma once

namespace Veltrane {

/// A component that is notified when its pooled object is spawned and recycled.
class IEnjinRecyclable {
 public:
  virtual ~IEnjinRecyclable() = default;
  /// Called after it is placed and activated.
  virtual void OnSpawn() = 0;
  /// Called while the object is still active.
  virtual void OnRecycle() = 0;
};

}  // namespace Veltrane
