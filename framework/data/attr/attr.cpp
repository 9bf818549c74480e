#include "framework/data/attr/attr.h"

#include <bit>
#include <cmath>
#include <cstring>
#include <limits>
#include <new>
#include <stdexcept>

#include "engine/object/text.h"
#include "framework/data/attr/attr_node.h"
#include "framework/data/attr/numbers/number_text.h"
#include "framework/util/crypto/cryptography_utils.h"

namespace Veltrane {

using Detail::DicNode, Detail::ListNode, Detail::ValueNode;

// ---------------------------------------------------------------- nodes

namespace Detail {

void ValueNode::Set(std::string_view text) {
  char content[sizeof _content] = {};  // the text may alias this node
  const bool isLong = text.size() > sizeof content;
  if (isLong) {
    const LongText copy{new char[text.size()], text.size()};
    std::memcpy(copy.Letters, text.data(), text.size());
    std::memcpy(content, &copy, sizeof copy);
  } else {
    std::memcpy(content, text.data(), text.size());
  }
  FreeText();
  std::memcpy(_content, content, sizeof content);
  _length = isLong ? kIsLong : static_cast<std::uint8_t>(text.size());
}

AttrBlock* AttrBlock::Create() {
  return new (::operator new(kSize, std::align_val_t(kSize))) AttrBlock();
}

void AttrBlock::Release(std::int64_t nodes) {
  if (_nodes.fetch_sub(nodes, std::memory_order_acq_rel) == nodes) ::operator delete(this, std::align_val_t(kSize));
}

template <class Held>
AttrNode* MakeValue(Held value) {
  return new ValueNode(value);
}
template AttrNode* MakeValue(std::string_view);
template AttrNode* MakeValue(bool);
template AttrNode* MakeValue(std::int32_t);
template AttrNode* MakeValue(std::int64_t);
template AttrNode* MakeValue(float);
template AttrNode* MakeValue(double);
template AttrNode* MakeValue(Decimal);

AttrDic AttrMaker::Dic(std::vector<std::pair<std::string, Attr>>& entries, std::size_t begin) {
  AttrDic dictionary{Attr(Make<DicNode>())};
  auto& map = dictionary.Edit();
  map.reserve(entries.size() - begin);
  for (std::size_t at = begin; at < entries.size(); ++at)
    map.Set(std::move(entries[at].first), std::move(entries[at].second));
  entries.resize(begin);
  return dictionary;
}

AttrList AttrMaker::List(std::vector<Attr>& items, std::size_t begin) {
  AttrList list{Attr(Make<ListNode>())};
  const auto first = items.begin() + static_cast<std::ptrdiff_t>(begin);
  list.Edit().assign(std::make_move_iterator(first), std::make_move_iterator(items.end()));
  items.resize(begin);
  return list;
}

void FreeNode(AttrNode* node) noexcept {
  // Iterative, since a tree may be deep. Nodes of one block are released together, in one atomic step.
  std::vector<AttrNode*> dead;
  AttrBlock* block = nullptr;
  std::int64_t count = 0;
  const auto destroy = [&](auto* known) {
    if (!known->IsInBlock) {
      delete known;
      return;
    }
    if (AttrBlock* own = AttrBlock::Of(known); own != block) {
      if (block) block->Release(count);
      block = own;
      count = 0;
    }
    ++count;
    std::destroy_at(known);
  };
  const auto abandon = [&](Attr& attr) {
    AttrNode* last = attr.Abandon();
    if (!last) return;
    if (last->Type == AttrType::VALUE) {
      destroy(static_cast<ValueNode*>(last));
    } else {
      dead.push_back(last);
    }
  };
  for (;;) {
    if (node->Type == AttrType::VALUE) {
      destroy(static_cast<ValueNode*>(node));
    } else if (node->Type == AttrType::LIST) {
      auto* list = static_cast<ListNode*>(node);
      for (Attr& item : list->Items) abandon(item);
      destroy(list);
    } else {
      auto* dictionary = static_cast<DicNode*>(node);
      for (auto& [key, item] : dictionary->Entries) abandon(item);
      destroy(dictionary);
    }
    if (dead.empty()) break;
    node = dead.back();
    dead.pop_back();
  }
  if (block) block->Release(count);
}

}  // namespace Detail

// ---------------------------------------------------------------- scalar conversions

namespace {

template <class T>
constexpr bool IsText = std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>;

template <class Whole>
Whole Truncate(double number) {
  if (std::isnan(number)) return 0;
  // The maximum may not be representable as a double, so compare with max + 1, which is.
  constexpr double limit = static_cast<double>(std::numeric_limits<Whole>::min());
  if (number >= -limit) return std::numeric_limits<Whole>::max();
  return number <= limit ? std::numeric_limits<Whole>::min() : static_cast<Whole>(number);
}

template <class To>
To FromText(std::string_view text) {
  if constexpr (std::is_same_v<To, bool>) {
    return Engine::EqualsIgnoringCase(Engine::Trim(text), "true");
  } else if constexpr (std::is_same_v<To, Decimal>) {
    return NumberText::Read<Decimal>(text).value_or(*Decimal::Parse("0.0"));
  } else {
    return NumberText::Read<To>(text).value_or(To());
  }
}

template <class From>
std::string ToText(const From& value) {
  if constexpr (std::is_same_v<From, bool>) {
    return value ? "true" : "false";
  } else if constexpr (std::is_same_v<From, Decimal>) {
    return value.ToString();
  } else if constexpr (std::is_floating_point_v<From>) {
    return NumberText::General(value);
  } else {
    return Engine::ToText(value);
  }
}

template <class To, class From>
To Convert(const From& value) {
  if constexpr (std::is_same_v<From, std::monostate>) {
    return To();
  } else if constexpr (std::is_same_v<To, From>) {
    return value;
  } else if constexpr (IsText<From> && IsText<To>) {
    return To(value);
  } else if constexpr (IsText<From>) {
    return FromText<To>(value);
  } else if constexpr (IsText<To>) {
    return ToText(value);
  } else if constexpr (std::is_same_v<To, Decimal>) {
    return Decimal(value);
  } else if constexpr (std::is_same_v<From, Decimal>) {
    if constexpr (std::is_same_v<To, bool>) return !value.IsZero();
    if constexpr (std::is_same_v<To, std::int32_t>) return value.ToInt();
    if constexpr (std::is_same_v<To, std::int64_t>) return value.ToLong();
    if constexpr (std::is_same_v<To, float>) return value.ToFloat();
    if constexpr (std::is_same_v<To, double>) return value.ToDouble();
  } else if constexpr (std::is_same_v<To, bool> && std::is_floating_point_v<From>) {
    return std::abs(value) > std::numeric_limits<From>::denorm_min();  // false for NaN
  } else if constexpr (std::is_integral_v<To> && std::is_floating_point_v<From>) {
    return Truncate<To>(value);
  } else {
    return static_cast<To>(value);
  }
}

/// What a setter stores: like Convert, except for a few pairs of types.
template <class To, class From>
To ConvertToStore(const From& value) {
  if constexpr (IsText<From> && std::is_same_v<To, bool>) {
    const std::string_view text = Engine::Trim(value);
    return !text.empty() && text != "false" && text != "0";
  } else if constexpr (IsText<From> && !IsText<To>) {
    return NumberText::ReadGrouped<To>(value).value_or(To());
  } else if constexpr (std::is_same_v<From, bool> && IsText<To>) {
    return value ? "True" : "False";
  } else if constexpr (std::is_same_v<From, bool> && std::is_same_v<To, Decimal>) {
    return *Decimal::Parse(value ? "1.0" : "0.0");
  } else {
    return Convert<To>(value);
  }
}

std::int32_t Fold(std::uint64_t bits) {
  return static_cast<std::int32_t>(bits ^ bits >> 32);
}

template <class T>
std::int32_t Hash(const T& value) {
  if constexpr (IsText<T>) {
    return Fold(std::hash<std::string_view>()(value));
  } else if constexpr (std::is_floating_point_v<T>) {
    return value == 0 ? 0
                      : Fold(std::bit_cast<std::conditional_t<sizeof(T) == 4, std::uint32_t, std::uint64_t>>(value));
  } else if constexpr (std::is_integral_v<T>) {
    return sizeof(T) == 8 ? Fold(static_cast<std::uint64_t>(value)) : static_cast<std::int32_t>(value);
  } else {
    return 0;
  }
}

/// Converts a scalar node; the default for null and for containers.
template <class To>
To ConvertNode(const Detail::AttrNode* node) {
  if (!node || node->Type != AttrType::VALUE) return To();
  return static_cast<const ValueNode*>(node)->Visit([](const auto& value) { return Convert<To>(value); });
}

}  // namespace

// ---------------------------------------------------------------- Attr

const Attr& Attr::Empty() {
  static const Attr empty(new ValueNode(std::monostate()));  // immutable, so it can be shared
  return empty;
}

const Engine::OrderedMap<std::string, Attr>& Attr::Entries() const {
  static const Engine::OrderedMap<std::string, Attr> empty;
  return IsDic() ? static_cast<const DicNode*>(_node)->Entries : empty;
}

const std::vector<Attr>& Attr::Items() const {
  static const std::vector<Attr> empty;
  return IsList() ? static_cast<const ListNode*>(_node)->Items : empty;
}

bool Attr::IsNullOrEmpty(const Attr& attr) {
  return attr.IsNone() || (attr.IsValue() && static_cast<const ValueNode*>(attr._node)->Kind() == AttrValueType::EMPTY);
}

AttrValue Attr::AsValue() const {
  return _node && IsValue() ? AttrValue(*this) : AttrValue();
}

AttrDic Attr::AsDic() const {
  if (IsDic()) return AttrDic(*this);
  AttrDic dictionary;
  int index = 0;
  for (const Attr& item : Items()) dictionary.Set(Engine::ToText(index++), item.Clone());
  return dictionary;
}

AttrList Attr::AsList() const {
  if (IsList()) return AttrList(*this);
  AttrList list;
  for (const auto& [key, item] : Entries()) list.Add(item.Clone());
  return list;
}

Attr Attr::operator[](std::string_view key) const {
  if (IsList()) {  // like AsDic()[key], without the copy
    const auto index = Engine::ParseNumber<int>(key);
    return index && *index >= 0 && Engine::ToText(*index) == key ? (*this)[*index] : AttrValue();
  }
  const Attr* found = Entries().Find(key);
  return found ? *found : AttrValue();
}

Attr Attr::operator[](int index) const {
  if (index < 0) throw std::out_of_range(Engine::Format("A list has no index {0}", index));
  const auto at = static_cast<std::size_t>(index);
  if (IsDic()) return at < Entries().size() ? (Entries().begin() + index)->second : AttrValue();
  return at < Items().size() ? Items()[at] : AttrValue();
}

bool Attr::ToBool() const {
  return ConvertNode<bool>(_node);
}
std::int32_t Attr::ToInt() const {
  return ConvertNode<std::int32_t>(_node);
}
std::int64_t Attr::ToLong() const {
  return ConvertNode<std::int64_t>(_node);
}
float Attr::ToFloat() const {
  return ConvertNode<float>(_node);
}
double Attr::ToDouble() const {
  return ConvertNode<double>(_node);
}
Decimal Attr::ToDecimal() const {
  return ConvertNode<Decimal>(_node);
}

std::string Attr::ToString() const {
  if (IsValue()) return ConvertNode<std::string>(_node);
  std::string text;
  AppendToStringBuilder(text);
  return text;
}

void Attr::AppendToStringBuilder(std::string& builder) const {
  const char* separator = "";
  if (IsDic()) {
    builder += '{';
    for (const auto& [key, item] : Entries()) {
      builder.append(std::exchange(separator, ", ")).append(1, '"').append(key).append("\":");
      item.AppendToStringBuilder(builder);
    }
    builder += '}';
  } else if (IsList()) {
    builder += '[';
    for (const Attr& item : Items()) {
      builder += std::exchange(separator, ",");
      item.AppendToStringBuilder(builder);
    }
    builder += ']';
  } else if (_node) {
    static_cast<const ValueNode*>(_node)->Visit([&](const auto& value) {
      if constexpr (IsText<std::decay_t<decltype(value)>>) {
        builder += value;
      } else {
        builder += Convert<std::string>(value);
      }
    });
  }
}

Attr Attr::Clone() const {
  if (!_node) return Attr();
  if (IsValue()) {
    return static_cast<const ValueNode*>(_node)->Visit([](const auto& value) { return Attr(new ValueNode(value)); });
  }
  if (IsList()) {
    AttrList copy;
    for (const Attr& item : Items()) copy.Add(item.Clone());
    return copy;
  }
  AttrDic copy;
  for (const auto& [key, item] : Entries()) copy.Set(key, item.Clone());
  return copy;
}

std::int32_t Attr::GetHashCode() const {
  const auto shape = static_cast<std::int32_t>(AttrType());
  std::int32_t hash = 0;
  if (IsValue()) {
    if (!_node) return 0;
    const auto* value = static_cast<const ValueNode*>(_node);
    return static_cast<std::int32_t>(value->Kind()) ^ value->Visit([](const auto& held) { return Hash(held); });
  }
  for (const auto& [key, item] : Entries()) {
    hash = CryptographyUtils::HashCombine(CryptographyUtils::HashCombine(hash, Hash(key)), item.GetHashCode());
  }
  for (const Attr& item : Items()) hash = CryptographyUtils::HashCombine(hash, item.GetHashCode());
  return hash ^ shape;
}

bool Attr::operator==(const Attr& other) const {
  if (!_node || !other._node) return _node == other._node;
  if (AttrType() != other.AttrType()) return false;
  if (IsValue()) {
    const auto *left = static_cast<const ValueNode*>(_node), *right = static_cast<const ValueNode*>(other._node);
    if (left->Kind() != right->Kind()) return false;
    return left->Visit([&](const auto& value) { return value == right->Get<std::decay_t<decltype(value)>>(); });
  }
  if (_node == other._node) return true;
  if (IsList()) return Items() == other.Items();
  const auto& entries = Entries();
  return entries.size() == other.Entries().size() &&
         std::all_of(entries.begin(), entries.end(), [&](const auto& entry) {
           const Attr* found = other.Entries().Find(entry.first);
           return found && entry.second == *found;
         });
}

// ---------------------------------------------------------------- AttrValue

AttrValueType AttrValue::AttrValueType() const {
  return IsNone() || !IsValue() ? Veltrane::AttrValueType::EMPTY : static_cast<const ValueNode*>(_node)->Kind();
}

AttrVariant AttrValue::GetValue() const {
  if (IsNone() || !IsValue()) return {};
  return static_cast<const ValueNode*>(_node)->Visit([](const auto& value) -> AttrVariant {
    using Value = std::decay_t<decltype(value)>;
    return std::conditional_t<IsText<Value>, std::string, Value>(value);
  });
}

template <class T>
void AttrValue::Store(const T& value) {
  if (IsNone() || !IsValue()) return;
  auto* node = static_cast<ValueNode*>(_node);
  node->Visit([&](const auto& old) {
    using Kind = std::decay_t<decltype(old)>;
    if constexpr (IsText<Kind>) {
      node->Set(std::string_view(ConvertToStore<std::string>(value)));
    } else if constexpr (!std::is_same_v<Kind, std::monostate>) {
      node->Set(ConvertToStore<Kind>(value));
    }
  });
}
template void AttrValue::Store(const bool&);
template void AttrValue::Store(const std::int32_t&);
template void AttrValue::Store(const std::int64_t&);
template void AttrValue::Store(const float&);
template void AttrValue::Store(const double&);
template void AttrValue::Store(const Decimal&);
template void AttrValue::Store(const std::string_view&);

// ---------------------------------------------------------------- AttrDic

AttrDic::AttrDic() : Attr(new DicNode()) {}

AttrDic::AttrDic(std::initializer_list<std::pair<std::string_view, Attr>> entries) : AttrDic() {
  for (const auto& [key, attr] : entries) Set(key, attr);
}

Engine::OrderedMap<std::string, Attr>& AttrDic::Edit() {
  if (!IsDic()) *this = AttrDic();  // moved-from
  return static_cast<DicNode*>(_node)->Entries;
}

std::vector<std::string> AttrDic::Keys() const {
  std::vector<std::string> keys;
  keys.reserve(Entries().size());
  for (const auto& [key, attr] : Entries()) keys.push_back(key);
  return keys;
}

bool AttrDic::TryGet(std::string_view key, Attr& attr) const {
  const Attr* found = Entries().Find(key);
  if (found) attr = *found;
  return found;
}

bool AttrDic::Set(std::string_view key, Attr attr) {
  Edit().Set(std::string(key), std::move(attr));
  return true;
}

bool AttrDic::Remove(std::string_view key) {
  return Edit().erase(key);
}
void AttrDic::Clear() {
  Edit().clear();
}

bool AttrDic::ContainsValue(const Attr& attr) const {
  return std::any_of(Entries().begin(), Entries().end(), [&](const Entry& entry) { return entry.second == attr; });
}

// ---------------------------------------------------------------- AttrList

AttrList::AttrList() : Attr(new ListNode()) {}

std::vector<Attr>& AttrList::Edit() {
  if (!IsList()) *this = AttrList();  // moved-from
  return static_cast<ListNode*>(_node)->Items;
}

void AttrList::Check(int index) const {
  if (index < 0 || index >= Count()) {
    throw std::out_of_range(Engine::Format("A list of {0} has no index {1}", Count(), index));
  }
}

bool AttrList::AllowDuplicates() const {
  return !IsList() || static_cast<const ListNode*>(_node)->AllowDuplicates;
}
void AttrList::SetAllowDuplicates(bool allow) {
  Edit();
  static_cast<ListNode*>(_node)->AllowDuplicates = allow;
}
bool AttrList::Refuses(const Attr& attr) const {
  return !AllowDuplicates() && Contains(attr);
}

AttrValue AttrList::GetValue(int index) const {
  Check(index);
  return Get(index).AsValue();
}

bool AttrList::Add(Attr attr) {
  return Insert(Count(), std::move(attr));
}

bool AttrList::Set(int index, Attr attr) {
  if (Refuses(attr)) return false;
  Check(index);
  Edit()[static_cast<std::size_t>(index)] = std::move(attr);
  return true;
}

bool AttrList::Insert(int index, Attr attr) {
  if (index < 0 || index > Count() || Refuses(attr)) return false;
  Edit().insert(Edit().begin() + index, std::move(attr));
  return true;
}

int AttrList::IndexOf(const Attr& attr) const {
  const auto found = std::find(Items().begin(), Items().end(), attr);
  return found == Items().end() ? -1 : static_cast<int>(found - Items().begin());
}

bool AttrList::Remove(const Attr& attr) {
  const int index = IndexOf(attr);
  if (index >= 0) RemoveAt(index);
  return index >= 0;
}

void AttrList::RemoveAt(int index) {
  Check(index);
  Edit().erase(Edit().begin() + index);
}

void AttrList::Clear() {
  Edit().clear();
}

}  // namespace Veltrane
