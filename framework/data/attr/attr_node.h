#pragma once

#include <memory>

#include "framework/data/attr/attr.h"

namespace Veltrane::Detail {

struct ValueNode : AttrNode {
  template <class... Arguments>
  explicit ValueNode(Arguments&&... arguments)
      : AttrNode(Veltrane::AttrType::VALUE), Value(std::forward<Arguments>(arguments)...) {}
  AttrVariant Value;
};

struct DicNode : AttrNode {
  DicNode() : AttrNode(Veltrane::AttrType::DICTIONARY) {}
  Engine::OrderedMap<std::string, Attr> Entries;
};

struct ListNode : AttrNode {
  ListNode() : AttrNode(Veltrane::AttrType::LIST) {}
  std::vector<Attr> Items;
  bool AllowDuplicates = true;
};

/// The memory of nodes that are read together, one behind the other: that is what makes reading a large document and
/// walking over it fast. It lives as long as any of them. AttrMaker fills it.
class AttrBlock {
 public:
  void* Allocate(std::size_t size);
  void Release(std::int64_t nodes) {
    if (_nodes.fetch_sub(nodes, std::memory_order_acq_rel) == nodes) delete this;
  }

  static constexpr std::int64_t kBeingFilled = std::int64_t(1) << 60;  // nodes that go meanwhile do not end the block

 private:
  std::atomic<std::int64_t> _nodes = kBeingFilled;
  std::vector<std::unique_ptr<std::byte[]>> _memory;
  std::byte* _free = nullptr;
  std::size_t _left = 0, _next = 1024;
};

/// Makes nodes that share a block.
class AttrMaker {
 public:
  AttrMaker() = default;
  AttrMaker(const AttrMaker&) = delete;
  AttrMaker& operator=(const AttrMaker&) = delete;
  ~AttrMaker() { _block->Release(AttrBlock::kBeingFilled - _made); }

  template <class T, class Argument>
  Attr Value(const Argument& value) {
    return Make<ValueNode>(std::in_place_type<T>, value);
  }
  /// These take the last of the given nodes, from an index on.
  AttrDic Dic(std::vector<std::pair<std::string, Attr>>& entries, std::size_t begin);
  AttrList List(std::vector<Attr>& items, std::size_t begin);

 private:
  template <class Node, class... Arguments>
  Attr Make(Arguments&&... arguments) {
    static_assert(alignof(Node) == alignof(void*));
    auto* node = new (_block->Allocate(sizeof(Node))) Node(std::forward<Arguments>(arguments)...);
    node->Block = _block;
    ++_made;
    return Attr(node);
  }

  AttrBlock* _block = new AttrBlock();
  std::int64_t _made = 0;
};

}  // namespace Veltrane::Detail
