#pragma once

#include <atomic>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/object/ordered_map.h"
#include "framework/data/attr/numbers/decimal.h"

namespace Veltrane {

class AttrValue;
class AttrDic;
class AttrList;

enum class AttrType : std::uint8_t { VALUE, DICTIONARY, LIST };
enum class AttrValueType : std::uint8_t { EMPTY, STRING, BOOL, INT, LONG, FLOAT, DECIMAL, DOUBLE };

/// What a value holds: one alternative for each AttrValueType, in its order.
using AttrVariant = std::variant<std::monostate, std::string, bool, std::int32_t, std::int64_t, float, Decimal, double>;

namespace Detail {

class AttrMaker;

struct AttrNode {
  explicit AttrNode(Veltrane::AttrType type) : Type(type) {}
  std::atomic<std::uint32_t> Owners = 1;
  const Veltrane::AttrType Type;
  bool IsInBlock = false;  // allocated in an AttrBlock, not on its own
};
void FreeNode(AttrNode* node) noexcept;

template <class T>
concept UnsignedLong = std::is_integral_v<T> && std::is_unsigned_v<T> && sizeof(T) == 8;
template <class T>
concept Character = std::is_same_v<T, char> || std::is_same_v<T, char8_t> || std::is_same_v<T, char16_t> ||
    std::is_same_v<T, char32_t> || std::is_same_v<T, wchar_t>;

/// The plain values that a tree can hold.
template <class T>
concept AttrPlain = (std::is_arithmetic_v<T> && !UnsignedLong<T> && !Character<T> && !std::is_same_v<T, long double>) ||
                    std::is_same_v<T, Decimal> ||
                    (std::is_convertible_v<const T&, std::string_view> && !std::is_null_pointer_v<T>);

template <class T>
concept AnyMap = requires {
  typename T::mapped_type;
};

/// What holds a whole number of some type: an INT when all its values fit.
template <class T>
using WholeFor =
    std::conditional_t<(sizeof(T) < 4 || (sizeof(T) == 4 && std::is_signed_v<T>)), std::int32_t, std::int64_t>;

template <AttrPlain T>
auto ToHeld(const T& value) {
  if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
    return static_cast<WholeFor<T>>(value);
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    return std::string_view(value);
  } else {
    return value;
  }
}
/// For each type of AttrVariant; a text as a view.
template <class Held>
AttrNode* MakeValue(Held value);

}  // namespace Detail

/// A node of the data tree in which configuration, payloads, events and stored values are handed around: a plain value,
/// a dictionary of named nodes or a list of nodes, the shapes of JSON.
///
///   AttrDic config = JsonAttrParser::SimpleParse(text).AsDic();
///   int price = config["boosters"]["boost_hint_price"].ToInt();
///   for (const auto& [id, level] : config["levels"].AsDic()) Load(id, level["words"].AsList().ToList<std::string>());
///
///   AttrDic event{{"mode", "crossed"}, {"level", 12}, {"words", AttrList(words)}};
///   event.Set("seconds", 3.5);
///
/// Reading is lenient: what is missing or of another shape reads as an empty value, that is as 0, false, "" or without
/// entries, and every kind of value turns into every other.
///
/// An Attr is a handle, as cheap to pass as a pointer. Copies are the same node: a change made through one is seen
/// through all, wherever it is stored. `Clone` makes a node of its own. A node lives as long as anyone holds it.
class Attr {
 public:
  /// No node at all: an empty slot of a container. It reads as an empty value.
  Attr() = default;
  template <Detail::AttrPlain T>
  Attr(const T& value) : _node(Detail::MakeValue(Detail::ToHeld(value))) {}
  /// Trees know no unsigned 64-bit numbers: cast it, or store its text.
  template <Detail::UnsignedLong T>
  Attr(T value) = delete;

  Attr(const Attr& other) noexcept : _node(other._node) {
    if (_node) _node->Owners.fetch_add(1, std::memory_order_relaxed);
  }
  Attr(Attr&& other) noexcept : _node(std::exchange(other._node, nullptr)) {}
  // Only for variables: `dic["key"] = 5` would change nothing but the handle that was just returned. Use Set.
  Attr& operator=(const Attr& other) & noexcept { return *this = Attr(other); }
  Attr& operator=(Attr&& other) & noexcept {
    Attr taken(std::move(other));
    std::swap(_node, taken._node);
    return *this;
  }
  ~Attr() {
    if (Detail::AttrNode* last = Abandon()) Detail::FreeNode(last);
  }

  Veltrane::AttrType AttrType() const { return _node ? _node->Type : Veltrane::AttrType::VALUE; }
  bool IsValue() const { return AttrType() == Veltrane::AttrType::VALUE; }
  bool IsDic() const { return AttrType() == Veltrane::AttrType::DICTIONARY; }
  bool IsList() const { return AttrType() == Veltrane::AttrType::LIST; }
  /// No node, as opposed to an empty value.
  bool IsNone() const { return !_node; }
  /// No node, or an empty value. A dictionary without entries is neither.
  static bool IsNullOrEmpty(const Attr& attr);

  /// This very node as what it is; for one of another shape a new empty one. Only lists and dictionaries turn into each
  /// other: with copies of what they hold, under "0", "1", ... or in order.
  AttrValue AsValue() const;
  AttrDic AsDic() const;
  AttrList AsList() const;

  /// A node of a dictionary or of a list; an empty value when it has none there. Throws std::out_of_range below 0.
  Attr operator[](std::string_view key) const;
  Attr operator[](int index) const;

  /// The value as another kind; 0 or false for text that does not read so, and for containers.
  bool ToBool() const;
  std::int32_t ToInt() const;
  std::int64_t ToLong() const;
  float ToFloat() const;
  double ToDouble() const;
  Decimal ToDecimal() const;
  /// The text of a value; containers as {"a":1, "b":[x,y]}, for logs and hashes. JsonAttrSerializer writes JSON.
  std::string ToString() const;
  void AppendToStringBuilder(std::string& builder) const;
  /// To one of the types above; an empty slot or a container gives that type's default.
  template <class T>
  T ToValue() const;

  /// A copy of its own, down to the last node.
  Attr Clone() const;

  /// Good within this run only; follows the order of a dictionary's entries.
  std::int32_t GetHashCode() const;

  /// Equal in kind and content: the INT 1 is not the LONG 1. The order of a dictionary's entries does not count.
  bool operator==(const Attr& other) const;
  /// The value, turned into the other's type, is equal to it.
  template <Detail::AttrPlain T>
  bool operator==(const T& value) const;

  /// Raw access for parsers and serializers; see attr_node.h.
  const Detail::AttrNode* Node() const { return _node; }

 protected:
  friend class AttrDic;
  friend class AttrList;
  friend class Detail::AttrMaker;
  friend void Detail::FreeNode(Detail::AttrNode* node) noexcept;

  explicit Attr(Detail::AttrNode* owned) : _node(owned) {}

  /// Drops this reference. Returns the node if it was the last one.
  Detail::AttrNode* Abandon() noexcept {
    Detail::AttrNode* node = std::exchange(_node, nullptr);
    if (!node) return nullptr;
    const bool isLast =
        node->Owners.load(std::memory_order_acquire) == 1 || node->Owners.fetch_sub(1, std::memory_order_acq_rel) == 1;
    return isLast ? node : nullptr;
  }

  static const Attr& Empty();

  // What the node holds; nothing for one of another shape.
  const Engine::OrderedMap<std::string, Attr>& Entries() const;
  const std::vector<Attr>& Items() const;

  Detail::AttrNode* _node = nullptr;
};

/// A plain value. Its kind is fixed when it is made; the setters turn what they are given into that kind.
class AttrValue : public Attr {
 public:
  /// The empty value.
  AttrValue() : Attr(Empty()) {}
  template <Detail::AttrPlain T>
  AttrValue(const T& value) : Attr(value) {}

  Veltrane::AttrValueType AttrValueType() const;
  AttrVariant GetValue() const;

  void SetBool(bool value) { Store(value); }
  void SetInt(std::int32_t value) { Store(value); }
  void SetLong(std::int64_t value) { Store(value); }
  void SetFloat(float value) { Store(value); }
  void SetDouble(double value) { Store(value); }
  void SetDecimal(const Decimal& value) { Store(value); }
  void SetString(std::string_view value) { Store(value); }

 private:
  friend class Attr;
  explicit AttrValue(const Attr& value) : Attr(value) {}
  template <class T>
  void Store(const T& value);
};

/// Nodes by text key, in insertion order. Do not add or remove entries while iterating.
class AttrDic : public Attr {
 public:
  using Entry = std::pair<std::string, Attr>;

  AttrDic();
  AttrDic(std::initializer_list<std::pair<std::string_view, Attr>> entries);
  /// From a map of texts to anything that a tree can hold. Nodes are copied.
  template <Detail::AnyMap Map>
  explicit AttrDic(const Map& entries) : AttrDic() {
    for (const auto& [key, value] : entries) Set(key, Attr(value).Clone());
  }

  int Count() const { return static_cast<int>(Entries().size()); }
  const Entry* begin() const { return Entries().empty() ? nullptr : &*Entries().begin(); }
  const Entry* end() const { return begin() + Count(); }
  std::vector<std::string> Keys() const;
  bool ContainsKey(std::string_view key) const { return Entries().contains(key); }

  /// The node of a key, none for an empty slot; an empty value when there is no such key.
  Attr Get(std::string_view key) const { return (*this)[key]; }
  AttrValue GetValue(std::string_view key) const { return Get(key).AsValue(); }
  bool TryGet(std::string_view key, Attr& attr) const;

  /// Stores the node itself, not a copy; an existing key keeps its position. Always true.
  bool Set(std::string_view key, Attr attr);
  bool SetValue(std::string_view key, AttrValue value) { return Set(key, std::move(value)); }
  bool Remove(std::string_view key);
  void Clear();

  /// Whether one of these equals the given node, or holds the given text.
  bool ContainsValue(const Attr& attr) const;

  /// Each value as a plain one.
  template <class V>
  Engine::OrderedMap<std::string, V> ToDictionary() const {
    Engine::OrderedMap<std::string, V> map;
    for (const auto& [key, attr] : *this) map.Set(key, attr.template ToValue<V>());
    return map;
  }

 private:
  friend class Attr;
  friend class Detail::AttrMaker;
  explicit AttrDic(Attr dictionary) : Attr(std::move(dictionary)) {}
  Engine::OrderedMap<std::string, Attr>& Edit();
};

/// Nodes in order. Do not add or remove any during a walk over them.
class AttrList : public Attr {
 public:
  AttrList();
  /// From anything that a tree can hold. Nodes are copied.
  template <class T>
  explicit AttrList(const std::vector<T>& items) : AttrList() {
    for (const auto& item : items) Add(Attr(item).Clone());
  }
  /// `AttrList::Of("sun", 3, dictionary)`
  template <class... Items>
  static AttrList Of(Items&&... items) {
    AttrList list;
    (list.Add(std::forward<Items>(items)), ...);
    return list;
  }

  /// When off, no node is taken that equals one already here. Copies allow duplicates again.
  bool AllowDuplicates() const;
  void SetAllowDuplicates(bool allow);

  int Count() const { return static_cast<int>(Items().size()); }
  const Attr* begin() const { return Items().data(); }
  const Attr* end() const { return begin() + Count(); }

  /// The node at an index, none for an empty slot; an empty value past the end.
  Attr Get(int index) const { return (*this)[index]; }
  /// Throws std::out_of_range for an index that is not there.
  AttrValue GetValue(int index) const;
  template <class V>
  V Get(int index) const {
    return Get(index).ToValue<V>();
  }

  /// These take that very node; false when it is refused as a duplicate. Set throws std::out_of_range for an index
  /// that is not there, Insert returns false.
  bool Add(Attr attr);
  bool Set(int index, Attr attr);
  bool Insert(int index, Attr attr);
  bool AddValue(AttrValue value) { return Add(std::move(value)); }
  bool SetValue(int index, AttrValue value) { return Set(index, std::move(value)); }
  bool InsertValue(int index, AttrValue value) { return Insert(index, std::move(value)); }

  /// These compare by equality. IndexOf gives -1 when there is no match; Remove takes out the first match.
  int IndexOf(const Attr& attr) const;
  bool Contains(const Attr& attr) const { return IndexOf(attr) >= 0; }
  bool Remove(const Attr& attr);
  /// Throws std::out_of_range for an index that is not there.
  void RemoveAt(int index);
  void Clear();

  /// Each element as a plain value.
  template <class V>
  std::vector<V> ToList() const {
    std::vector<V> list;
    list.reserve(Items().size());
    for (const Attr& attr : *this) list.push_back(attr.ToValue<V>());
    return list;
  }

 private:
  friend class Attr;
  friend class Detail::AttrMaker;
  explicit AttrList(Attr list) : Attr(std::move(list)) {}
  std::vector<Attr>& Edit();
  bool Refuses(const Attr& attr) const;
  void Check(int index) const;
};

/// A value of one kind, where the type of the plain value would choose another: `data.Set("id", AttrLong(5))`.
template <class Plain>
class AttrOf : public AttrValue {
 public:
  explicit AttrOf(Plain value = {}) : AttrValue(value) {}
};
using AttrString = AttrOf<std::string>;
using AttrBool = AttrOf<bool>;
using AttrInt = AttrOf<std::int32_t>;
using AttrLong = AttrOf<std::int64_t>;
using AttrFloat = AttrOf<float>;
using AttrDecimal = AttrOf<Decimal>;
using AttrDouble = AttrOf<double>;
using AttrEmpty = AttrValue;

template <class T>
T Attr::ToValue() const {
  if constexpr (std::is_same_v<T, bool>) {
    return ToBool();
  } else if constexpr (std::is_same_v<T, std::int32_t>) {
    return ToInt();
  } else if constexpr (std::is_same_v<T, std::int64_t>) {
    return ToLong();
  } else if constexpr (std::is_same_v<T, float>) {
    return ToFloat();
  } else if constexpr (std::is_same_v<T, double>) {
    return ToDouble();
  } else if constexpr (std::is_same_v<T, Decimal>) {
    return ToDecimal();
  } else {
    static_assert(std::is_same_v<T, std::string>, "A value turns into one of the types that a tree holds");
    return IsValue() ? ToString() : std::string();
  }
}

template <Detail::AttrPlain T>
bool Attr::operator==(const T& value) const {
  if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    return ToValue<std::string>() == std::string_view(value);
  } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
    return ToValue<Detail::WholeFor<T>>() == value;
  } else {
    return ToValue<T>() == value;
  }
}

}  // namespace Veltrane
