#include "framework/extras/pooling/pooled_collection_item_info.h"

#include "framework/util/pool/object_pool_utils.h"

namespace Veltrane {

PooledCollectionItemInfo::PooledCollectionItemInfo(std::shared_ptr<Engine::Object> item, const Engine::Type* type)
    : Item(std::move(item)),
      Type(type || !Item ? type : &Engine::Type::Of(*Item)),
      _recyclable(dynamic_cast<IRecyclable*>(Item.get())),
      _copyable(dynamic_cast<ICopyable*>(Item.get())),
      _poolCopyable(dynamic_cast<IPoolCopyable*>(Item.get())),
      _cloneable(dynamic_cast<ICloneable*>(Item.get())),
      _poolCloneable(dynamic_cast<IPoolCloneable*>(Item.get())),
      _disposable(dynamic_cast<IDisposable*>(Item.get())) {}

void PooledCollectionItemInfo::Dispose(IObjectPool* pool) const {
  if (pool && _recyclable) {
    pool->Recycle(Item, Type->Id);
  } else if (_disposable) {
    _disposable->Dispose();
  }
}

bool PooledCollectionItemInfo::Copy(const PooledCollectionItemInfo& other, IObjectPool* pool) const {
  if (!Item || !other.Item) return false;
  return (_poolCopyable && _poolCopyable->Copy(*other.Item, pool)) || (_copyable && _copyable->Copy(*other.Item));
}

std::optional<PooledCollectionItemInfo> PooledCollectionItemInfo::Clone(IObjectPool* pool, bool strict) const {
  if (!Item) return std::nullopt;
  if (auto clone = _poolCloneable ? _poolCloneable->Clone(pool) : nullptr)
    return PooledCollectionItemInfo(std::move(clone));
  const bool mayClone = _cloneable && !strict;
  if (auto spawned = ObjectPoolUtils::Spawn(pool, Type->Id)) {
    PooledCollectionItemInfo info(std::move(spawned));
    if (info.Copy(*this, pool) || !mayClone) return info;
    info.Dispose(pool);  // it stayed blank
  }
  if (auto clone = mayClone ? _cloneable->Clone() : nullptr) return PooledCollectionItemInfo(std::move(clone));
  return std::nullopt;
}

}  // namespace Veltrane
