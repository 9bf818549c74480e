/*
 * Turns a C++ type into the Type record that the rest of the engine reads. Type::Of<T>() hands
 * Fill<T> to Register; Fill picks by compile-time tests the function tables that suit T, then runs
 * the Describe function found in T or beside it, which adds fields, dependencies and operations
 * through TypeBuilder, or enumerators through EnumBuilder. The static type is gone afterwards: the
 * record keeps function pointers and callables that take void* and cast it back. Such an address
 * must therefore point to exactly the type that the callable was made for. What depends on a type
 * is kept in small tables and handed to plain functions, so that little code is repeated per
 * class.
 */
#pragma once

// The templates behind type.h, which includes this file. Nobody else needs to.

#include <algorithm>
#include <bit>
#include <limits>
#include <stdexcept>
#include <typeinfo>

#include "engine/object/json.h"
#include "engine/object/text.h"
#include "engine/object/type.h"

namespace Engine {

namespace Detail {

// Fails for a class that merely inherits Describe: the base's function wants a TypeBuilder of the
// base, and a TypeBuilder<T>& does not convert to that. Fill treats such a class separately.
template <class T>
concept DescribesItself = requires(TypeBuilder<T>& builder) {
  T::Describe(builder);
};
// The unqualified call is looked up in the namespaces of T, since T is a template argument of the
// builder. That is why the free function has to stand beside its type.
template <class T>
concept DescribedBeside = requires(TypeBuilder<T>& builder) {
  Describe(builder);
};
template <class T>
concept EnumDescribedBeside = std::is_enum_v<T> && requires(EnumBuilder<T>& builder) {
  Describe(builder);
};

// Asks for the operations that MapAccessOf needs, not for a certain container, so both ordered and
// hashed maps match.
template <class T>
concept MapLike = requires(T& map) {
  typename T::key_type;
  typename T::mapped_type;
  map.begin()->second;
};
// Maps are ruled out first, so that a container matches one of the two concepts at most. A
// std::string does not match, for want of emplace_back.
template <class T>
concept ListLike = !MapLike<T> && requires(T & list) {
  typename T::value_type;
  list.emplace_back();
  list[0];
};

// Left without a member Type, so that ReferenceLike is false for whatever has no specialization
// below.
template <class T>
struct Pointee {};  // what a reference leads to
template <class T>
struct Pointee<Ref<T>> {
  using Type = T;
  static constexpr bool Owns = false;
};
template <class T>
struct Pointee<std::shared_ptr<T>> {
  using Type = T;
  static constexpr bool Owns = true;
};
template <class T>
concept ReferenceLike = requires {
  typename Pointee<T>::Type;
};

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

std::string ReadableName(const std::type_info& type);

/// The class whose description a function is.
template <class T>
const Type& DescribedBy(void (*)(TypeBuilder<T>&)) {
  return Type::Of<T>();
}

// Enumerations are written as numbers, not names; ReadSimple accepts both. The slot must hold
// exactly a T, since the cast cannot check it.
template <class T>
Json WriteSimple(const void* slot) {
  const T& value = *static_cast<const T*>(slot);
  if constexpr (std::is_enum_v<T>) {
    return Json(static_cast<std::int64_t>(value));
  } else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>) {
    return Json(value);
  } else if constexpr (std::is_floating_point_v<T>) {
    return Json::Number(value);
  } else if constexpr (std::is_same_v<T, std::uint64_t>) {
    // Unsigned values go out as signed ones while they fit, so 5 is written the same way from an
    // int and from a std::uint64_t. Only values from 2^63 upwards keep the unsigned form, which
    // ReadSimple tries separately.
    return value > static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max())
               ? Json(value)
               : Json(static_cast<std::int64_t>(value));
  } else {
    return Json(static_cast<std::int64_t>(value));
  }
}

// Returns false when the JSON does not suit T, and the slot then keeps its former value: each
// branch assigns only after its conversion has succeeded.
template <class T>
bool ReadSimple(void* slot, const Json& json) {
  T& value = *static_cast<T*>(slot);
  if constexpr (std::is_enum_v<T>) {
    // A text must equal a listed name exactly, case included; an unknown name fails without being
    // tried as a number. A number needs no matching enumerator, so a value without a name can be
    // read back as it was written.
    if (const auto* name = json.Get<std::string>()) {
      for (const Type::Enumerator& enumerator : Type::Of<T>().Enumerators) {
        if (enumerator.Name != *name) continue;
        value = static_cast<T>(enumerator.Value);
        return true;
      }
      return false;
    }
    const auto number = json.AsInteger();
    if (number) value = static_cast<T>(*number);
    return number.has_value();
  } else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>) {
    const T* read = json.Get<T>();
    if (read) value = *read;
    return read != nullptr;
  } else if constexpr (std::is_floating_point_v<T>) {
    const auto number = json.AsReal();
    if (number) value = static_cast<T>(*number);
    return number.has_value();
  } else {
    if constexpr (std::is_same_v<T, char16_t>) {
      // A letter may be given as text if it is exactly one UTF-16 unit. An empty text, two letters
      // or a character that needs a surrogate pair is refused here and does not go on to the
      // number branch.
      if (const auto* letter = json.Get<std::string>()) {
        const std::u16string units = ToUtf16(*letter);
        if (units.size() == 1) value = units[0];
        return units.size() == 1;
      }
    }
    // The range is checked before the cast, so 300 for a std::uint8_t or -1 for an unsigned type
    // is refused instead of wrapping. std::in_range does not accept character types, hence
    // std::uint16_t stands in for char16_t.
    if (const auto number = json.AsInteger();
        number && std::in_range<std::conditional_t<std::is_same_v<T, char16_t>, std::uint16_t, T>>(*number)) {
      value = static_cast<T>(*number);
      return true;
    }
    // The counterpart of the large case in WriteSimple: a number above the signed maximum is held
    // in the JSON as std::uint64_t.
    if constexpr (std::is_same_v<T, std::uint64_t>) {
      if (const auto* large = json.Get<std::uint64_t>()) {
        value = *large;
        return true;
      }
    }
    return false;
  }
}

// Element is the address of Of, not its result, so building this table registers nothing and a
// type may contain a list of itself. At checks no bounds. For a vector, Append may move the
// elements, so addresses taken earlier must not be used after it.
template <class T>
const Type::ListAccess ListAccessOf = {
    &Type::Of<typename T::value_type>,
    [](const void* list) { return static_cast<const T*>(list)->size(); },
    [](void* list, std::size_t index) -> void* { return &(*static_cast<T*>(list))[index]; },
    [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); },
    [](void* list) { static_cast<T*>(list)->clear(); },
};

template <class T>
const Type::MapAccess MapAccessOf = {
    &Type::Of<typename T::key_type>,
    &Type::Of<typename T::mapped_type>,
    [](void* map, const std::function<void(const void*, void*)>& visit) {
      for (auto& [key, value] : *static_cast<T*>(map)) visit(&key, &value);
    },
    [](void* map, const std::function<bool(void*, void*)>& fill) {
      // Key and value are filled as locals first, so a failed fill leaves the map untouched. If
      // the key is there already, its value is replaced.
      typename T::key_type key{};
      typename T::mapped_type value{};
      if (fill(&key, &value)) (*static_cast<T*>(map))[key] = std::move(value);
    },
    [](void* map) { static_cast<T*>(map)->clear(); },
};

// Get gives the address inside the optional, valid until the next Reset or Emplace. Emplace drops
// a held value and starts with a default one.
template <class T>
const Type::OptionalAccess OptionalAccessOf = {
    &Type::Of<typename T::value_type>,
    [](void* optional) -> void* {
      return static_cast<T*>(optional)->has_value() ? &**static_cast<T*>(optional) : nullptr;
    },
    [](void* optional) -> void* { return &static_cast<T*>(optional)->emplace(); },
    [](void* optional) { static_cast<T*>(optional)->reset(); },
};

template <class T>
const Type::ReferenceAccess ReferenceAccessOf = {
    &Type::Of<typename Pointee<T>::Type>,
    Pointee<T>::Owns,
    [](const void* slot) -> Object* {
      // The stored pointer may be of an interface type, so Identity is used to reach the Object
      // behind it. The constness is cast away because the table deals in plain Object pointers.
      const T& reference = *static_cast<const T*>(slot);
      if constexpr (Pointee<T>::Owns) {
        return const_cast<Object*>(Identity(reference.get()));
      } else {
        return const_cast<Object*>(Identity(reference.Get()));
      }
    },
    [](void* slot, Object* object) {
      using Target = typename Pointee<T>::Type;
      // The dynamic cast also reaches interfaces that are not on the path from Object. A null
      // object is no mismatch: it passes the test below and clears the reference. A real mismatch
      // returns false and leaves the slot as it was.
      Target* target = dynamic_cast<Target*>(object);
      if (object && !target) return false;
      if constexpr (Pointee<T>::Owns) {
        *static_cast<T*>(slot) = Share(target);
      } else {
        *static_cast<T*>(slot) = target;
      }
      return true;
    },
};

// Cuts the name out of the compiler's own text for this function. For "Value = Game::Mode::STACKS;
// ..." the prefix up to and including the eight characters of "Value = " goes, then all from the
// first ';' or ']', then everything through the last ':', which leaves "STACKS". The view points
// into static storage, so it may be kept.
template <auto Value>
constexpr std::string_view EnumeratorName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... [with auto Value = Game::Mode::STACKS; ..."
  text.remove_prefix(text.find("Value = ") + 8);
  text = text.substr(0, text.find_first_of(";]"));
  return text.substr(text.rfind(':') + 1);
}

/// A member that the container fills: a pointer or a Ref to a service, or a list of pointers.
template <class M>
struct ServiceSlot;
template <class S>
struct ServiceSlot<S*> {
  using Service = S;
  static constexpr bool AsList = false;
  // Reads only the first service. No service, or a null one, gives null, whereas an object of the
  // wrong type throws, so a wrong binding is not mistaken for a missing one.
  static S* Cast(std::span<Object* const> services) {
    if (services.empty() || !services[0]) return nullptr;
    if (S* service = CastTo<S>(services[0])) return service;
    throw std::bad_cast();
  }
  static bool IsFilled(S* member) { return member != nullptr; }
};
// Inherits Cast, which returns a plain pointer that is then assigned to the Ref. Only the test for
// being filled differs.
template <class S>
struct ServiceSlot<Ref<S>> : ServiceSlot<S*> {
  static bool IsFilled(const Ref<S>& member) { return static_cast<bool>(member); }
};
template <class S>
struct ServiceSlot<std::vector<S*>> {
  using Service = S;
  static constexpr bool AsList = true;
  // Each service goes through the single-pointer Cast as a span of one, so a wrong type throws
  // here too, and a null entry stays in the list as null.
  static std::vector<S*> Cast(std::span<Object* const> services) {
    std::vector<S*> list;
    for (Object* service : services) list.push_back(ServiceSlot<S*>::Cast({&service, 1}));
    return list;
  }
  static bool IsFilled(const std::vector<S*>& member) { return !member.empty(); }
};

// Sets only what follows from the member type and the arguments. The caller still has to supply
// Fill, and IsFilled where it is wanted, because these differ between members, properties and
// initializer arguments.
template <class M>
Type::Dependency MakeDependency(bool required, std::optional<std::string> tag) {
  using Slot = ServiceSlot<M>;
  Type::Dependency dependency;
  dependency.Service = &KeyOf<typename Slot::Service>;
  dependency.Tag = std::move(tag);
  dependency.Required = required;
  dependency.AsList = Slot::AsList;
  return dependency;
}

// What follows keeps the builder's templates thin: every class of the program instantiates them.

/// Finds a data member from the address of the described class.
struct MemberPlace {
  // The owner's address is moved to the declaring class before the offset is added. With several
  // bases that class may not start where the owner does, and the offset counts from its own start.
  void* (*ToDeclaring)(void* owner);
  std::ptrdiff_t Offset;
  void* operator()(void* owner) const { return static_cast<char*>(ToDeclaring(owner)) + Offset; }
};
// Both casts are needed: from void* straight to Declaring* the address would be taken unchanged,
// while going through T* lets the compiler add the distance to the base.
template <class T, class Declaring>
void* Upcast(void* owner) {
  return static_cast<Declaring*>(static_cast<T*>(owner));
}
/// In the Itanium ABI a pointer to a data member is its offset.
template <class T, class M, class Declaring>
MemberPlace PlaceOf(M Declaring::*member) {
  // For an inherited member, &T::member has the type of a pointer into the base, so Declaring is
  // deduced as that base, and the offset is kept together with the matching Upcast.
  return {&Upcast<T, Declaring>, std::bit_cast<std::ptrdiff_t>(member)};
}

// One table per member type, not per member: the slot address is passed in, so two members of the
// same pointer type in different classes share it.
struct ServiceAccess {
  const TypeKey* Service;
  bool AsList;
  bool (*IsFilled)(void* slot);
  void (*Fill)(void* slot, std::span<Object* const> services);
};
template <class M>
const ServiceAccess ServiceAccessOf = {
    &KeyOf<typename ServiceSlot<M>::Service>,
    ServiceSlot<M>::AsList,
    [](void* slot) { return ServiceSlot<M>::IsFilled(*static_cast<M*>(slot)); },
    [](void* slot, std::span<Object* const> services) { *static_cast<M*>(slot) = ServiceSlot<M>::Cast(services); },
};

// These take the type-dependent parts as function pointers, tables and offsets, and so need not be
// templates themselves.
Type::Field& AddField(Type& type, std::string_view name, const Type& (*of)(), MemberPlace place);
void AddMember(Type& type, const ServiceAccess& access, MemberPlace place, bool required,
               const std::optional<std::string>& tag);
Type::Operation& AddOperation(Type& type, std::string_view name);
void AddEnumerator(Type& type, std::string_view name, std::int64_t value);

}  // namespace Detail

/// Marks an argument of an initializer: `type.Initializer(&Store::Init, Required(), Optional("tag"))`.
struct Required {
  std::optional<std::string> Tag = std::nullopt;
  static constexpr bool IsRequired = true;
};
struct Optional {
  std::optional<std::string> Tag = std::nullopt;
  static constexpr bool IsRequired = false;
};

/// Builds the description of a class. Each call returns the builder, so that a description reads as one list.
template <class T>
class TypeBuilder {
 public:
  explicit TypeBuilder(Type& type) : _type(type) {}

  /// The described class that this one derives from. Without it the base's members are not seen.
  template <class B>
  TypeBuilder& Base() {
    static_assert(std::is_base_of_v<B, T>);
    // Calls Of<B>() at once, unlike Field, which stores only its address. The base is thus
    // registered while this class is still being described; a class cannot be its own base, so
    // this comes to an end.
    _type.Base = &Type::Of<B>();
    _type.ToBase = &Detail::Upcast<T, B>;
    return *this;
  }

  /// A full name other than the C++ one.
  TypeBuilder& Name(std::string name) {
    _type.Name = std::move(name);
    return *this;
  }

  /// Set by designers and written in records, in this order. Marks are any extra facts.
  template <class F, class Owner, class... Marks>
  TypeBuilder& Field(std::string_view name, F Owner::*member, Marks... marks) {
    // Without marks the fold below is empty and the reference goes unused, hence the attribute.
    [[maybe_unused]] Type::Field& field = Detail::AddField(_type, name, &Type::Of<F>, Detail::PlaceOf<T>(member));
    (field.Marks.emplace_back(std::move(marks)), ...);
    return *this;
  }

  /// A member of a member, as if it was one of its own: .Field("size", &Label::_style, &TextStyle::Size)
  template <class Part, class Owner, class F, class PartOwner>
  TypeBuilder& Field(std::string_view name, Part Owner::*part, F PartOwner::*member) {
    Detail::MemberPlace place = Detail::PlaceOf<T>(part);
    // The inner member may come from a base of Part, so it is first converted to count from the
    // start of Part; only then may the offsets be added. With the part at 16 and the member at 8
    // within it, the field lies at 24.
    place.Offset += std::bit_cast<std::ptrdiff_t>(static_cast<F Part::*>(member));
    Detail::AddField(_type, name, &Type::Of<F>, place);
    return *this;
  }

  /// Filled by the container before the object is used; resolving fails when nothing is bound.
  template <class M, class Owner>
  TypeBuilder& Required(M Owner::*member, const std::optional<std::string>& tag = {}) {
    return Member(member, true, tag);
  }
  /// Filled by the container when something is bound, else left as it is.
  template <class M, class Owner>
  TypeBuilder& Optional(M Owner::*member, const std::optional<std::string>& tag = {}) {
    return Member(member, false, tag);
  }
  /// Not filled by the container, but it must be filled by the time the object is given to it.
  template <class M, class Owner>
  TypeBuilder& Checked(M Owner::*member) {
    // Counts on the new dependency being the last in the list when Member returns; properties are
    // inserted ahead of plain members and so do not disturb that.
    Member(member, true, {});
    _type.Dependencies.back().Inject = false;
    return *this;
  }
  /// The same through a reading and a writing method, for classes that must do something when they are given a service.
  template <class S, class Owner, class OtherOwner>
  TypeBuilder& Required(S* (Owner::*get)() const, void (OtherOwner::*set)(S*), std::optional<std::string> tag = {}) {
    return Property(get, set, true, std::move(tag));
  }
  template <class S, class Owner, class OtherOwner>
  TypeBuilder& Optional(S* (Owner::*get)() const, void (OtherOwner::*set)(S*), std::optional<std::string> tag = {}) {
    return Property(get, set, false, std::move(tag));
  }

  /// Called once the container has filled every member of the object. Each argument needs its mark.
  template <class... Arguments, class Owner, class... Marks>
  TypeBuilder& Initializer(void (Owner::*method)(Arguments...), Marks... marks) {
    static_assert(sizeof...(Arguments) == sizeof...(Marks),
                  "All Initializer parameters must be marked as dependencies");
    // The comma fold below runs from left to right, so the dependencies stand in the order of the
    // method's parameters, on which CallWith relies.
    Type::Initializer initializer;
    (initializer.Arguments.push_back(MakeArgument<Arguments>(Marks::IsRequired, std::move(marks.Tag))), ...);
    initializer.Call = [method](void* owner, std::span<void* const> arguments) {
      CallWith<Arguments...>(static_cast<T*>(owner), method, arguments, std::index_sequence_for<Arguments...>());
    };
    _type.Initializers.push_back(std::move(initializer));
    return *this;
  }

  /// May be bound to a button or another designer event.
  template <class Owner>
  TypeBuilder& Operation(std::string_view name, void (Owner::*method)()) {
    Type::Operation& operation = Detail::AddOperation(_type, name);
    // The owner has to be the address of a T, even if the method belongs to a base. FindOperation
    // adjusts it when the operation is found in a base's description.
    operation.Call = [method](void* owner, const void*) { (static_cast<T*>(owner)->*method)(); };
    return *this;
  }
  template <class Owner, class Argument>
  TypeBuilder& Operation(std::string_view name, void (Owner::*method)(Argument)) {
    Type::Operation& operation = Detail::AddOperation(_type, name);
    // References and const are stripped, so a parameter of const std::string& is described as
    // std::string. The caller must pass the address of such a value; it is dereferenced without a
    // test for null.
    operation.Argument = &Type::Of<std::remove_cvref_t<Argument>>;
    operation.Call = [method](void* owner, const void* argument) {
      (static_cast<T*>(owner)->*method)(*static_cast<const std::remove_cvref_t<Argument>*>(argument));
    };
    return *this;
  }

  template <class M>
  TypeBuilder& Mark(M mark) {
    // Stored under its exact type, and Mark<M>() returns the first match, so a second mark of the
    // same type would not be found that way.
    _type.Marks.emplace_back(std::move(mark));
    return *this;
  }

  template <class Owner>
  TypeBuilder& BeforeWrite(void (Owner::*method)()) {
    // There is one hook per class, and a second call replaces the first. The same goes for
    // AfterRead.
    _type.BeforeWrite = [method](void* owner) { (static_cast<T*>(owner)->*method)(); };
    return *this;
  }
  template <class Owner>
  TypeBuilder& AfterRead(void (Owner::*method)()) {
    _type.AfterRead = [method](void* owner) { (static_cast<T*>(owner)->*method)(); };
    return *this;
  }
  /// Lets designers write something shorter in place of the fields.
  TypeBuilder& Short(std::optional<Json> (*expand)(const Json&)) {
    _type.Expand = expand;
    return *this;
  }
  /// A text alone stands for that field: "sea" for {"path": "sea"}.
  TypeBuilder& Short(std::string textField) {
    _type.TextField = std::move(textField);
    return *this;
  }

 private:
  template <class M, class Owner>
  TypeBuilder& Member(M Owner::*member, bool required, const std::optional<std::string>& tag) {
    Detail::AddMember(_type, Detail::ServiceAccessOf<M>, Detail::PlaceOf<T>(member), required, tag);
    return *this;
  }

  template <class S, class Getter, class Setter>
  TypeBuilder& Property(S* (Getter::*get)() const, void (Setter::*set)(S*), bool required,
                        std::optional<std::string> tag) {
    // A property has no slot of its own: both callables take the owner and go through its methods,
    // so the setter's side effects happen on every fill.
    Type::Dependency dependency = Detail::MakeDependency<S*>(required, std::move(tag));
    dependency.IsProperty = true;
    dependency.IsFilled = [get](void* owner) { return (static_cast<T*>(owner)->*get)() != nullptr; };
    dependency.Fill = [set](void* owner, std::span<Object* const> services) {
      (static_cast<T*>(owner)->*set)(Detail::ServiceSlot<S*>::Cast(services));
    };
    // Inserts behind the properties already there and ahead of the first plain member. With P1,
    // P2, M1 in the list, P3 makes it P1, P2, P3, M1, so properties are filled first and keep
    // their declared order.
    auto place = std::find_if(_type.Dependencies.begin(), _type.Dependencies.end(),
                              [](auto& other) { return !other.IsProperty; });
    _type.Dependencies.insert(place, std::move(dependency));
    return *this;
  }

  template <class Argument>
  static Type::Dependency MakeArgument(bool required, std::optional<std::string> tag) {
    // An argument has no place in the owner. MakeSlot makes storage for it, Fill writes the
    // service there, and CallWith later reads it from that address.
    Type::Dependency dependency = Detail::MakeDependency<Argument>(required, std::move(tag));
    dependency.MakeSlot = &Detail::NewValue<Argument>;
    dependency.Fill = [](void* slot, std::span<Object* const> services) {
      *static_cast<Argument*>(slot) = Detail::ServiceSlot<Argument>::Cast(services);
    };
    return dependency;
  }
  // Matches slots to parameters purely by position: the slot at Index is cast to the parameter
  // type at the same place. Too few slots, or slots in another order, would be read as the wrong
  // type.
  template <class... Arguments, class Owner, std::size_t... Index>
  static void CallWith(T* self, void (Owner::*method)(Arguments...), std::span<void* const> arguments,
                       std::index_sequence<Index...>) {
    (void)arguments;
    (self->*method)(*static_cast<Arguments*>(arguments[Index])...);
  }

  Type& _type;
};

/// Lists the values of an enumeration; their names are taken from the code.
///
///   inline void Describe(Engine::EnumBuilder<Mood>& values) {
///     using enum Mood;
///     values.Values<Calm, Merry>().Value<Wild>("not for children");
///   }
template <class E>
class EnumBuilder {
 public:
  explicit EnumBuilder(Type& type) : _type(type) {}
  // The values are added in the order given, which matters because FindValue returns the first
  // match.
  template <auto... Listed>
  EnumBuilder& Values() {
    (Detail::AddEnumerator(_type, Detail::EnumeratorName<Listed>(), static_cast<std::int64_t>(Listed)), ...);
    return *this;
  }
  template <auto Listed>
  EnumBuilder& Value(std::string description) {
    // Values adds exactly one enumerator here, so the last one in the list is the one to describe.
    Values<Listed>();
    _type.Enumerators.back().Description = std::move(description);
    return *this;
  }

 private:
  Type& _type;
};

template <class T>
void Type::Fill(Type& type) {
  type.IsAbstract = std::is_abstract_v<T>;
  // Objects get neither Assign nor New, as they are reached by reference; Create, further down,
  // makes them instead. Abstract types get none of the three.
  if constexpr (std::is_copy_assignable_v<T> && !std::is_abstract_v<T> && !std::is_base_of_v<Object, T>) {
    type.Assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  }
  if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T> && !std::is_base_of_v<Object, T>) {
    type.New = &Detail::NewValue<T>;
  }
  // The first matching branch wins, so a type is treated as one kind of value only. An enumeration
  // without a Describe function still reads and writes as a number, but has no names and stays
  // undescribed.
  if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>) {
    type.Write = &Detail::WriteSimple<T>;
    type.Read = &Detail::ReadSimple<T>;
    if constexpr (Detail::EnumDescribedBeside<T>) {
      EnumBuilder<T> builder(type);
      Describe(builder);
      type.IsDescribed = true;
    }
  } else if constexpr (std::is_same_v<T, Json>) {  // kept as it stands in the file
    type.Write = [](const void* slot) { return *static_cast<const Json*>(slot); };
    type.Read = [](void* slot, const Json& json) {
      *static_cast<Json*>(slot) = json;
      return true;
    };
  } else if constexpr (Detail::ReferenceLike<T>) {
    type.Reference = &Detail::ReferenceAccessOf<T>;
  } else if constexpr (Detail::IsOptional<T>::value) {
    type.Optional = &Detail::OptionalAccessOf<T>;
  } else if constexpr (Detail::MapLike<T>) {
    type.Map = &Detail::MapAccessOf<T>;
  } else if constexpr (Detail::ListLike<T>) {
    type.List = &Detail::ListAccessOf<T>;
  }
  // A test of its own, not part of the chain above. Create is left null for classes that cannot be
  // made without arguments. Address uses a static cast, so the caller must know that the object
  // really is a T.
  if constexpr (std::is_base_of_v<Object, T>) {
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
      type.Create = &Detail::NewObject<T>;
    }
    type.Address = [](Object* object) -> void* { return static_cast<T*>(object); };
  }
  if constexpr (Detail::DescribesItself<T>) {
    TypeBuilder<T> builder(type);
    T::Describe(builder);
    type.IsDescribed = true;
  } else if constexpr (Detail::DescribedBeside<T>) {
    TypeBuilder<T> builder(type);
    Describe(builder);
    type.IsDescribed = true;
  } else if constexpr (requires { Detail::DescribedBy(&T::Describe); }) {
    // It has no description of its own. If the inherited one wants services, injecting them must fail, not be skipped.
    type.WantsServices = Detail::DescribedBy(&T::Describe).WantsServices;
  }
}

template <class T>
const Type& Type::Of() {
  // The static makes registration happen once per type, even with several threads, and later calls
  // only return the reference. Asking for the same T while this line is still running would
  // re-enter its initialization, which is not allowed; hence fields and access tables store the
  // address of Of and call it later.
  static const Type& type = Register(typeid(T), &Fill<T>);
  return type;
}

// Compiled once, in type.cpp.
extern template const Type& Type::Of<bool>();
// Each of these lines needs a matching explicit instantiation in one source file, or linking can
// fail, since files that include this header do not instantiate the function themselves.
extern template const Type& Type::Of<int>();
extern template const Type& Type::Of<std::int64_t>();
extern template const Type& Type::Of<float>();
extern template const Type& Type::Of<double>();
extern template const Type& Type::Of<std::string>();
extern template const Type& Type::Of<std::vector<int>>();
extern template const Type& Type::Of<std::vector<std::string>>();
extern template const Type& Type::Of<Json>();
extern template const Type& Type::Of<Object>();

}  // namespace Engine
