#pragma once

#include <functional>

#include "engine/object/ordered_map.h"
#include "framework/data/io/type_codes.h"
#include "framework/extras/pooling/pooled_collection.h"

namespace Veltrane {

/// Groups the elements of a collection by type code, so that new and old elements can be paired. Groups are in order of
/// first appearance; elements without a code take no part.
class PooledCollectionTypeCodeInfo final : public IDisposable {
 public:
  using Info = PooledCollectionItemInfo;

  void Load(const std::vector<Info>& infos, const ITypeCodeSource& source);
  int Count() const { return _count; }

  /// Visits what has not been popped, group by group: `visit(code, info)`.
  template <class Visitor>
  void ForEach(const Visitor& visit) const {
    for (const auto& [code, group] : _data) {
      for (const std::size_t index : group.Entries) {
        if (!_entries[index].IsPopped) visit(code, _entries[index].Element);
      }
    }
  }

  /// Takes the first info of a group; null when there is none. It is valid until the next Load.
  const Info* Pop(std::uint8_t code);
  /// Takes the first one of the group whose element accepts a copy of the given one.
  bool CopyPop(std::uint8_t code, const Info& info, IObjectPool* pool);

  /// Removes what has not been popped from the collection that was loaded, last first.
  template <class T>
  void RemoveRest(PooledCollection<T>& collection) {
    for (auto entry = _entries.rbegin(); entry != _entries.rend(); ++entry) {
      if (!entry->IsPopped) collection.RemoveAt(CurrentIndex(*entry, collection.Infos()));
    }
    Dispose();
  }
  void Dispose() override;

 private:
  struct Entry {
    Info Element;
    std::size_t Position;  // in the collection, when it was loaded
    bool IsPopped = false;
  };
  struct Group {
    std::vector<std::size_t> Entries;
    std::size_t Next = 0;  // all before it are popped
  };

  /// Delegates may have moved the element since; -1 if it is gone.
  static int CurrentIndex(const Entry& entry, const std::vector<Info>& infos);
  template <class Predicate>
  const Info* PopFirst(std::uint8_t code, const Predicate& accepts);

  std::vector<Entry> _entries;
  Engine::OrderedMap<std::uint8_t, Group> _data;
  int _count = 0;
};

template <class T>
struct PooledCollectionSerializationInfo {
  std::shared_ptr<T> Element;
  const Engine::Type* Type;
  std::uint8_t Code;
};

class PooledCollectionSerializationExtension {
 public:
  using FindCode = std::function<std::optional<std::uint8_t>(const Engine::Type& type)>;

  /// The elements that have a code, in collection order.
  template <class T>
  static std::vector<PooledCollectionSerializationInfo<T>> FindSerializable(const PooledCollection<T>& collection,
                                                                            const FindCode& findCode) {
    std::vector<PooledCollectionSerializationInfo<T>> found;
    for (const PooledCollectionItemInfo& info : collection.Infos()) {
      const auto code = info.Type ? findCode(*info.Type) : std::nullopt;
      if (code) found.push_back({std::static_pointer_cast<T>(info.Item), info.Type, *code});
    }
    return found;
  }
  /// The same, sorted by code, in place of what the list held.
  template <class T>
  static void FindSerializable(const PooledCollection<T>& collection, const FindCode& findCode,
                               std::vector<PooledCollectionSerializationInfo<T>>& list) {
    list = FindSerializable(collection, findCode);
    std::ranges::stable_sort(list, {}, &PooledCollectionSerializationInfo<T>::Code);
  }
};

}  // namespace Veltrane
