#pragma once

#include <memory>

#include "engine/object/object.h"

namespace Veltrane {

class IObjectPool;

/// Takes over the state of another object; false if that is of a class that it cannot copy.
class ICopyable {
 public:
  virtual ~ICopyable() = default;
  virtual bool Copy(const Engine::Object& other) = 0;
};

/// The same, taking its parts from a pool, which may be null.
class IPoolCopyable {
 public:
  virtual ~IPoolCopyable() = default;
  virtual bool Copy(const Engine::Object& other, IObjectPool* pool) = 0;
};

class ICloneable {
 public:
  virtual ~ICloneable() = default;
  virtual std::shared_ptr<Engine::Object> Clone() const = 0;
};

/// The clone may be null.
class IPoolCloneable {
 public:
  virtual ~IPoolCloneable() = default;
  virtual std::shared_ptr<Engine::Object> Clone(IObjectPool* pool) const = 0;
};

}  // namespace Veltrane
