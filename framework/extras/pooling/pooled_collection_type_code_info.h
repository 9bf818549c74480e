#pragma once

#include <array>
#include <functional>

#include "framework/extras/io/type_codes.h"
#include "framework/extras/pooling/pooled_collection.h"

namespace Veltrane {

/// Groups the elements of a collection by type code, so that new and old elements can be paired. Groups are in order of
/// first appearance; elements without a code take no part.
class PooledCollectionTypeCodeInfo final : public IDisposable {
 public:
  using Info = PooledCollectionItemInfo;

  /// The infos are borrowed, and must not change until the next Load or Dispose: load a copy of a list that may.
  void Load(const std::vector<Info>& infos, const ITypeCodeSource& source);
  int Count() const { return _count; }

  /// Visits what has not been popped, group by group: `visit(code, info)`.
  template <class Visitor>
  void ForEach(const Visitor& visit) const {
    for (const std::uint8_t code : _codes) {
      for (const std::size_t position : _groups[code].Positions) {
        if (_isLeft[position]) visit(code, _infos[position]);
      }
    }
  }

  /// Takes the first info of a group; null when there is none.
  const Info* Pop(std::uint8_t code);
  /// Takes the first one of the group whose element accepts a copy of the given one.
  bool CopyPop(std::uint8_t code, const Info& info, IObjectPool* pool);

  /// Removes what has not been popped from the collection whose infos were copied and loaded, last first.
  template <class T>
  void RemoveRest(PooledCollection<T>& collection) {
    for (std::size_t position = _infos.size(); _count > 0 && position-- > 0;) {
      if (_isLeft[position]) collection.RemoveAt(CurrentIndex(position, collection.Infos()));
    }
    Dispose();
  }
  void Dispose() override;

 private:
  struct Group {
    std::vector<std::size_t> Positions;  // in _infos
    std::size_t Next = 0;                // all before it are popped
  };

  /// Delegates may have moved the element since; -1 if it is gone.
  int CurrentIndex(std::size_t position, const std::vector<Info>& current) const;
  template <class Predicate>
  const Info* PopFirst(std::uint8_t code, const Predicate& accepts);

  std::span<const Info> _infos;
  std::vector<char> _isLeft;         // for each info: it has a code and is not popped
  std::array<Group, 256> _groups;    // by code
  std::vector<std::uint8_t> _codes;  // in order of first appearance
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
