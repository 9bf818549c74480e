#pragma once

#include <cstring>
#include <utility>

#include "framework/data/attr/attr.h"

namespace Veltrane::Detail {

/// A compact scalar, since documents hold hundreds of thousands of them. Short texts are stored inline.
class ValueNode : public AttrNode {
 public:
  /// Held is one of the AttrVariant types, with strings as std::string_view.
  template <class Held>
  explicit ValueNode(Held value) : AttrNode(Veltrane::AttrType::VALUE), _kind(KindOf<Held>) {
    Set(value);
  }
  ~ValueNode() { FreeText(); }
  ValueNode(const ValueNode&) = delete;
  ValueNode& operator=(const ValueNode&) = delete;

  AttrValueType Kind() const { return _kind; }

  /// Calls back with the value, as one of those types.
  template <class Visitor>
  decltype(auto) Visit(Visitor&& visitor) const {
    switch (_kind) {
      case AttrValueType::STRING:
        return visitor(Text());
      case AttrValueType::BOOL:
        return visitor(Get<bool>());
      case AttrValueType::INT:
        return visitor(Get<std::int32_t>());
      case AttrValueType::LONG:
        return visitor(Get<std::int64_t>());
      case AttrValueType::FLOAT:
        return visitor(Get<float>());
      case AttrValueType::DECIMAL:
        return visitor(Get<Decimal>());
      case AttrValueType::DOUBLE:
        return visitor(Get<double>());
      default:
        return visitor(std::monostate());
    }
  }

  /// The value, when the type is known.
  template <class Held>
  Held Get() const {
    if constexpr (std::is_same_v<Held, std::string_view>) {
      return Text();
    } else {
      Held value;
      std::memcpy(&value, _content, sizeof value);
      return value;
    }
  }

  /// Replaces the value with another of the same type.
  template <class Held>
  void Set(const Held& value) {
    static_assert(std::is_trivially_copyable_v<Held> && sizeof value <= sizeof _content);
    std::memcpy(_content, &value, sizeof value);
  }
  void Set(std::string_view text);

 private:
  struct LongText {
    char* Letters;
    std::size_t Length;
  };
  static constexpr std::uint8_t kIsLong = 255;

  template <class Held>
  static constexpr auto KindOf = static_cast<AttrValueType>(
      std::variant<std::monostate, std::string_view, bool, std::int32_t, std::int64_t, float, Decimal, double>(
          std::in_place_type<Held>)
          .index());

  std::string_view Text() const {
    if (_length != kIsLong) return {_content, _length};
    const auto text = Get<LongText>();
    return {text.Letters, text.Length};
  }
  void FreeText() {
    if (_length == kIsLong) delete[] Get<LongText>().Letters;
  }

  const AttrValueType _kind;
  std::uint8_t _length = 0;  // of an inline text
  alignas(8) char _content[16];
};
static_assert(sizeof(ValueNode) == 24);

struct DicNode : AttrNode {
  DicNode() : AttrNode(Veltrane::AttrType::DICTIONARY) {}
  Engine::OrderedMap<std::string, Attr> Entries;
};

struct ListNode : AttrNode {
  ListNode() : AttrNode(Veltrane::AttrType::LIST) {}
  bool AllowDuplicates = true;
  std::vector<Attr> Items;
};

/// An arena for nodes that are parsed together; contiguous nodes make large documents fast to read and traverse. A
/// block lives as long as any node in it. It is aligned to its size, so a node's address identifies its block.
class AttrBlock {
 public:
  static AttrBlock* Create();
  static AttrBlock* Of(AttrNode* node) {
    return reinterpret_cast<AttrBlock*>(reinterpret_cast<std::uintptr_t>(node) & ~(kSize - 1));
  }
  /// Null when the block is full.
  void* Allocate(std::size_t size) {
    if (kSize - _used < size) return nullptr;
    return reinterpret_cast<char*>(this) + std::exchange(_used, _used + size);
  }
  void Release(std::int64_t nodes);

  static constexpr std::int64_t kBeingFilled = std::int64_t(1)
                                               << 60;  // a bias that keeps the block alive while it is filled

 private:
  static constexpr std::uintptr_t kSize = 256 * 1024;
  std::atomic<std::int64_t> _nodes = kBeingFilled;
  std::size_t _used = sizeof(AttrBlock);
};

/// Allocates the nodes of one document.
class AttrMaker {
 public:
  AttrMaker() = default;
  AttrMaker(const AttrMaker&) = delete;
  AttrMaker& operator=(const AttrMaker&) = delete;
  ~AttrMaker() { Close(); }

  template <class Held>
  Attr Value(Held value) {
    return Attr(Make<ValueNode>(value));
  }
  /// These move the elements from index `begin` onward into a new container.
  AttrDic Dic(std::vector<std::pair<std::string, Attr>>& entries, std::size_t begin);
  AttrList List(std::vector<Attr>& items, std::size_t begin);

 private:
  template <class Node, class... Arguments>
  Node* Make(Arguments... arguments) {
    static_assert(alignof(Node) == alignof(void*));
    if (_alone > 0) {  // a small document is not worth a block
      --_alone;
      return new Node(arguments...);
    }
    void* place = _block ? _block->Allocate(sizeof(Node)) : nullptr;
    if (!place) {
      Close();
      _block = AttrBlock::Create();
      place = _block->Allocate(sizeof(Node));
    }
    auto* node = new (place) Node(arguments...);
    node->IsInBlock = true;
    ++_made;
    return node;
  }
  void Close() {
    if (_block) std::exchange(_block, nullptr)->Release(AttrBlock::kBeingFilled - std::exchange(_made, 0));
  }

  int _alone = 200;
  AttrBlock* _block = nullptr;
  std::int64_t _made = 0;
};

}  // namespace Veltrane::Detail
