#pragma once

#include <optional>

#include "engine/object/type.h"
#include "framework/extras/pooling/copyable.h"
#include "framework/util/pool/object_pool.h"

namespace Veltrane {

/// An element of a PooledCollection with its declared type and what it is capable of.
class PooledCollectionItemInfo {
 public:
  PooledCollectionItemInfo() = default;
  /// Without a type, the item's run-time type is declared.
  explicit PooledCollectionItemInfo(std::shared_ptr<Engine::Object> item, const Engine::Type* type = nullptr);

  std::shared_ptr<Engine::Object> Item;  // null only in the empty info
  /// The key for the pool, for typed queries and for the type code.
  const Engine::Type* Type = nullptr;

  bool Matches(const Engine::Type& type) const { return Type && Type->Is(type); }
  /// Recycles the item if it is recyclable and there is a pool, else disposes it if it is disposable.
  void Dispose(IObjectPool* pool) const;
  /// The item takes over the state of the other one; false if it cannot.
  bool Copy(const PooledCollectionItemInfo& other, IObjectPool* pool) const;
  /// By the pool clone, else by a new object and Copy, else, unless strict, by the plain clone. Null if none works.
  std::optional<PooledCollectionItemInfo> Clone(IObjectPool* pool, bool strict) const;
  std::string ToString() const { return Type ? std::string(Type->ShortName()) : ""; }

 private:
  IRecyclable* _recyclable = nullptr;
  ICopyable* _copyable = nullptr;
  IPoolCopyable* _poolCopyable = nullptr;
  ICloneable* _cloneable = nullptr;
  IPoolCloneable* _poolCloneable = nullptr;
  IDisposable* _disposable = nullptr;
};

}  // namespace Veltrane
