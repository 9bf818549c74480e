#pragma once

namespace Veltrane {

/// A component of a pooled object that wants to know when the object is handed out and given back.
class IEnjinRecyclable {
 public:
  virtual ~IEnjinRecyclable() = default;
  /// Called after it is placed and activated.
  virtual void OnSpawn() = 0;
  /// It is still active.
  virtual void OnRecycle() = 0;
};

}  // namespace Veltrane
