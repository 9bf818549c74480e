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

/// The storage type for an integer type: int32 if all its values fit, else int64.
template <class T>
using WholeFor =
    std::conditional_t<(sizeof(T) < 4 || (sizeof(T) == 4 && std::is_signed_v<T>)), std::int32_t, std::int64_t>;

template <AttrPlain T>
auto ToHeld(const T& value) {
  if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
    return static_cast<WholeFor<T>>(value);
  } else if constexpr (std::is_pointer_v<T>) {
    return value ? std::string_view(value) : std::string_view();
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    return std::string_view(value);
  } else {
    return value;
  }
}
/// Defined for each AttrVariant type, with strings passed as views.
template <class Held>
AttrNode* MakeValue(Held value);

}  // namespace Detail

/// A node of the JSON-like tree used for configuration, payloads, events and stored values: a scalar, a dictionary or a
/// list.
///
///   AttrDic config = JsonAttrParser::SimpleParse(text).AsDic();
///   int price = config["boosters"]["boost_hint_price"].ToInt();
///   for (const auto& [id, level] : config["levels"].AsDic()) Load(id, level["words"].AsList().ToList<std::string>());
///
///   AttrDic event{{"mode", "crossed"}, {"level", 12}, {"words", AttrList(words)}};
///   event.Set("seconds", 3.5);
///
/// Reading is lenient: a missing or mismatched node reads as an empty value (0, false, "" or no entries), and every
/// scalar type converts to every other.
///
/// An Attr is a reference-counted handle, as cheap to pass as a pointer. Copies share the node, so a change through one
/// is visible through all. `Clone` makes a deep copy.
class Attr {
 public:
  /// A null handle, as in an empty slot of a container. It reads as an empty value.
  Attr() = default;
  template <Detail::AttrPlain T>
  Attr(const T& value) : _node(Detail::MakeValue(Detail::ToHeld(value))) {}
  /// Unsigned 64-bit integers are not supported: cast, or store a string.
  template <Detail::UnsignedLong T>
  Attr(T value) = delete;

  Attr(const Attr& other) noexcept : _node(other._node) {
    if (_node) _node->Owners.fetch_add(1, std::memory_order_relaxed);
  }
  Attr(Attr&& other) noexcept : _node(std::exchange(other._node, nullptr)) {}
  // Lvalues only: `dic["key"] = 5` would only change a temporary handle. Use Set.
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
  /// True for a null handle, as opposed to an empty value.
  bool IsNone() const { return !_node; }
  /// True for a null handle or an empty value, but not for an empty dictionary.
  static bool IsNullOrEmpty(const Attr& attr);

  /// This same node if the type matches, else a new empty one. Lists and dictionaries convert to each other by copying
  /// their elements, keyed "0", "1", ... or in order.
  AttrValue AsValue() const;
  AttrDic AsDic() const;
  AttrList AsList() const;

  /// A child by key or index; an empty value if missing. Throws std::out_of_range for a negative index.
  Attr operator[](std::string_view key) const;
  Attr operator[](int index) const;

  /// Converts the value; 0 or false for unparsable strings and for containers.
  bool ToBool() const;
  std::int32_t ToInt() const;
  std::int64_t ToLong() const;
  float ToFloat() const;
  double ToDouble() const;
  Decimal ToDecimal() const;
  /// The text of a value; containers as {"a":1, "b":[x,y]}, for logs and hashes. JsonAttrSerializer writes JSON.
  std::string ToString() const;
  void AppendToStringBuilder(std::string& builder) const;
  /// Converts to one of the types above; a null handle or a container gives T's default.
  template <class T>
  T ToValue() const;

  /// A deep copy.
  Attr Clone() const;

  /// Not stable across runs; depends on the order of a dictionary's entries.
  std::int32_t GetHashCode() const;

  /// Compares type and content: the INT 1 is not the LONG 1. Dictionary order is ignored.
  bool operator==(const Attr& other) const;
  /// Converts this value to T, then compares.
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

  // The node's children; empty if it is of another type.
  const Engine::OrderedMap<std::string, Attr>& Entries() const;
  const std::vector<Attr>& Items() const;

  Detail::AttrNode* _node = nullptr;
};

/// A scalar. Its type is fixed at construction; the setters convert to that type.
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

/// Nodes by string key, in insertion order. Do not add or remove entries while iterating.
class AttrDic : public Attr {
 public:
  using Entry = std::pair<std::string, Attr>;

  AttrDic();
  AttrDic(std::initializer_list<std::pair<std::string_view, Attr>> entries);
  /// From a map with string keys. Nodes are deep-copied.
  template <Detail::AnyMap Map>
  explicit AttrDic(const Map& entries) : AttrDic() {
    for (const auto& [key, value] : entries) Set(key, Attr(value).Clone());
  }

  int Count() const { return static_cast<int>(Entries().size()); }
  const Entry* begin() const { return Entries().empty() ? nullptr : &*Entries().begin(); }
  const Entry* end() const { return begin() + Count(); }
  std::vector<std::string> Keys() const;
  bool ContainsKey(std::string_view key) const { return Entries().contains(key); }

  /// A null handle for an empty slot; an empty value for a missing key.
  Attr Get(std::string_view key) const { return (*this)[key]; }
  AttrValue GetValue(std::string_view key) const { return Get(key).AsValue(); }
  bool TryGet(std::string_view key, Attr& attr) const;

  /// Stores the node itself, not a copy; an existing key keeps its position. Always true.
  bool Set(std::string_view key, Attr attr);
  bool SetValue(std::string_view key, AttrValue value) { return Set(key, std::move(value)); }
  bool Remove(std::string_view key);
  void Clear();

  /// Whether any entry equals the given node, or holds the given string.
  bool ContainsValue(const Attr& attr) const;

  /// Converts each value to V.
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

/// A list of nodes. Do not add or remove elements while iterating.
class AttrList : public Attr {
 public:
  AttrList();
  /// Nodes are deep-copied.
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

  /// When false, nodes equal to an existing element are rejected. Clones allow duplicates again.
  bool AllowDuplicates() const;
  void SetAllowDuplicates(bool allow);

  int Count() const { return static_cast<int>(Items().size()); }
  const Attr* begin() const { return Items().data(); }
  const Attr* end() const { return begin() + Count(); }

  /// A null handle for an empty slot; an empty value past the end.
  Attr Get(int index) const { return (*this)[index]; }
  /// Throws std::out_of_range for an invalid index.
  AttrValue GetValue(int index) const;
  template <class V>
  V Get(int index) const {
    return Get(index).ToValue<V>();
  }

  /// These store the node itself, not a copy; false if it is rejected as a duplicate. For an invalid index, Set throws
  /// std::out_of_range and Insert returns false.
  bool Add(Attr attr);
  bool Set(int index, Attr attr);
  bool Insert(int index, Attr attr);
  bool AddValue(AttrValue value) { return Add(std::move(value)); }
  bool SetValue(int index, AttrValue value) { return Set(index, std::move(value)); }
  bool InsertValue(int index, AttrValue value) { return Insert(index, std::move(value)); }

  /// These compare by value. IndexOf returns -1 if there is no match; Remove removes the first match.
  int IndexOf(const Attr& attr) const;
  bool Contains(const Attr& attr) const { return IndexOf(attr) >= 0; }
  bool Remove(const Attr& attr);
  /// Throws std::out_of_range for an invalid index.
  void RemoveAt(int index);
  void Clear();

  /// Converts each element to V.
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

/// A value of an explicit type, where the argument would imply another: `data.Set("id", AttrLong(5))`.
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
    return ToValue<std::string>() == Detail::ToHeld(value);
  } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
    return ToValue<Detail::WholeFor<T>>() == value;
  } else {
    return ToValue<T>() == value;
  }
}

}  // namespace Veltrane
