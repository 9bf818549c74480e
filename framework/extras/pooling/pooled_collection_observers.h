#pragma once

#include "framework/extras/pooling/pooled_collection.h"

namespace Veltrane {

// Lists that follow a PooledCollection<T>, each for its elements of the class K. They see only later changes.
//
//   PooledCollectionGrouper<Piece, Pawn> pawns;
//   pieces.AddDelegate(&pawns);
//   pieces.Add<Pawn>();
//   for (const std::shared_ptr<Pawn>& pawn : pawns) pawn->Advance();

template <class T, class K>
class PooledCollectionView : public Engine::Object,
                             public IPooledCollectionDelegate<T>,
                             public IDisposable,
                             public IRecyclable {
 public:
  explicit PooledCollectionView(IObjectPool* pool = nullptr) : _pool(pool) {}

  int Count() const { return static_cast<int>(_elements.size()); }
  /// Walks a snapshot.
  PooledWalk<std::shared_ptr<K>> begin() const { return ObjectPoolUtils::Iterate(_pool, _elements).begin(); }
  std::default_sentinel_t end() const { return {}; }

  void Dispose() override { _elements.clear(); }
  void OnSpawn(IObjectPool* pool) override { _pool = pool; }
  void OnRecycle(IObjectPool*) override { Dispose(); }

 protected:
  /// False for an item that is not a K, and when an equal one is listed.
  bool Add(const std::shared_ptr<T>& item) {
    auto typed = std::dynamic_pointer_cast<K>(item);
    if (!typed || Find(*item) != _elements.end()) return false;
    _elements.push_back(std::move(typed));
    return true;
  }
  bool Remove(const std::shared_ptr<T>& item) {
    const auto found = dynamic_cast<K*>(item.get()) ? Find(*item) : _elements.end();
    if (found == _elements.end()) return false;
    _elements.erase(found);
    return true;
  }

 private:
  auto Find(const T& item) {
    return std::ranges::find_if(_elements, [&](const auto& element) { return AreEqualElements<T>(*element, item); });
  }

  std::vector<std::shared_ptr<K>> _elements;
  IObjectPool* _pool;
};

/// What was added since the last Clear and is still there.
template <class T, class K = T>
class PooledCollectionAddedObserver : public PooledCollectionView<T, K> {
 public:
  using PooledCollectionView<T, K>::PooledCollectionView;
  void Clear() { this->Dispose(); }
  void OnAdded(const std::shared_ptr<T>& item) override { this->Add(item); }
  void OnRemoved(const std::shared_ptr<T>& item) override { this->Remove(item); }
};

/// What was removed since the last Clear and not added again.
template <class T, class K = T>
class PooledCollectionRemovedObserver : public PooledCollectionView<T, K> {
 public:
  using PooledCollectionView<T, K>::PooledCollectionView;
  void Clear() { this->Dispose(); }
  void OnAdded(const std::shared_ptr<T>& item) override { this->Remove(item); }
  void OnRemoved(const std::shared_ptr<T>& item) override { this->Add(item); }
};

/// The live set of the collection's elements of that class.
template <class T, class K = T>
class PooledCollectionGrouper final : public PooledCollectionView<T, K> {
 public:
  using PooledCollectionView<T, K>::PooledCollectionView;
  using PooledCollectionView<T, K>::Add;
  using PooledCollectionView<T, K>::Remove;
  void OnAdded(const std::shared_ptr<T>& item) override { this->Add(item); }
  void OnRemoved(const std::shared_ptr<T>& item) override { this->Remove(item); }
};

}  // namespace Veltrane
