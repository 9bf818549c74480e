#pragma once

#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/object/callback.h"
#include "engine/object/object.h"
#include "engine/object/type_key.h"

namespace Engine {

class Json;
template <class T>
class TypeBuilder;
template <class T>
class EnumBuilder;

/// Attributes of a class or a field, looked up by their type: `field.Mark<TableColumn>()`.
class Marked {
 public:
  template <class M>
  const M* Mark() const {
    for (const std::any& mark : Marks) {
      if (const M* found = std::any_cast<M>(&mark)) return found;
    }
    return nullptr;
  }
  std::vector<std::any> Marks;
};

/// Run-time type information, written once per class: its designer-set fields, what the container fills, the operations a template may
/// bind, its base and marks. The container, the template loader, records as JSON, copies, the tabular mapping and names
/// at run time all read this one description. It is made at the first `Type::Of<T>()`.
///
///   class HomeScreen : public Engine::Component {
///    public:
///     static void Describe(Engine::TypeBuilder<HomeScreen>& type) {
///       type.Base<Engine::Component>()
///           .Field("title", &HomeScreen::_title)     // set in the screen's template
///           .Required(&HomeScreen::_player)          // filled by the container
///           .Operation("Play", &HomeScreen::Play);   // a button of the template calls it
///     }
///
/// Enumerations and third-party types have a free function instead, beside them: `void Describe(EnumBuilder<Mode>&)`.
/// "Owner" and "slot" are the addresses of a value of the described type and of one of its fields.
class Type : public Marked {
 public:
  Type();
  Type(const Type&) = delete;
  ~Type();

  struct Field : Marked {
    std::string Name;
    const Type& (*Of)() = nullptr;           // lazy, since a class may contain its own type
    std::function<void*(void* owner)> Slot;  // the field's address
  };

  /// A member that the container fills, or an argument of an initializer.
  struct Dependency {
    const TypeKey* Service = nullptr;
    std::optional<std::string> Tag;
    bool Inject = true;  // false: only checked, not injected
    bool Required = false;
    bool AsList = false;      // every service of the key, in a list
    bool IsProperty = false;  // filled before the plain members
    std::function<bool(void* owner)> IsFilled;
    std::function<void(void* owner, std::span<Object* const> services)> Fill;
    std::shared_ptr<void> (*MakeSlot)() = nullptr;  // empty storage for an argument; Fill takes it as owner
  };

  /// Called once all members are filled.
  struct Initializer {
    std::vector<Dependency> Arguments;
    std::function<void(void* owner, std::span<void* const> arguments)> Call;
  };

  /// Something a template's event may call, with one argument at most.
  struct Operation {
    std::string Name;
    const Type& (*Argument)() = nullptr;  // null: no argument
    std::function<void(void* owner, const void* argument)> Call;
  };

  struct Enumerator {
    std::string_view Name;
    std::int64_t Value;
    std::optional<std::string> Description;
  };

  struct ListAccess {
    const Type& (*Element)();
    std::size_t (*Size)(const void* list);
    void* (*At)(void* list, std::size_t index);
    void* (*Append)(void* list);
    void (*Clear)(void* list);
  };
  struct MapAccess {
    const Type& (*Key)();
    const Type& (*Value)();
    void (*Each)(void* map, const std::function<void(const void* key, void* value)>& visit);
    void (*Add)(void* map, const std::function<bool(void* key, void* value)>& fill);  // false: nothing is added
    void (*Clear)(void* map);
  };
  struct OptionalAccess {
    const Type& (*Value)();
    void* (*Get)(void* optional);  // null when it holds nothing
    void* (*Emplace)(void* optional);
    void (*Reset)(void* optional);
  };
  struct ReferenceAccess {
    const Type& (*Target)();
    bool Owns;  // a shared_ptr; a Ref does not
    Object* (*Get)(const void* slot);
    bool (*Set)(void* slot, Object* object);  // false: the object is of another type
  };

  std::string Name;  // "Game.HomeScreen"
  std::string_view ShortName() const;
  std::type_index Id = typeid(void);
  bool IsDescribed = false;
  bool IsAbstract = false;
  bool WantsServices = false;  // it or a base names something for the container to fill

  // Classes
  const Type* Base = nullptr;
  void* (*ToBase)(void* owner) = nullptr;  // the base's own members want the base's address
  std::vector<Field> Fields;               // its own, as declared
  std::vector<Dependency> Dependencies;
  std::vector<Initializer> Initializers;
  std::vector<Operation> Operations;
  std::function<void(void* owner)> BeforeWrite;  // before the fields are written as JSON
  std::function<void(void* owner)> AfterRead;    // after fields were set from outside
  /// Expands a designer's shorthand into the full form; null if the JSON is not a shorthand.
  std::optional<Json> (*Expand)(const Json& json) = nullptr;
  std::string TextField;  // the field that a text alone stands for

  // Objects: reached by reference, made by name
  std::shared_ptr<Object> (*Create)() = nullptr;  // null without a default constructor
  void* (*Address)(Object* object) = nullptr;     // downcasts an object of this type or a derived one

  // Values
  std::shared_ptr<void> (*New)() = nullptr;
  void (*Assign)(void* to, const void* from) = nullptr;
  Json (*Write)(const void* slot) = nullptr;             // simple values only
  bool (*Read)(void* slot, const Json& json) = nullptr;  // false: the JSON is of another kind
  std::vector<Enumerator> Enumerators;
  const ListAccess* List = nullptr;
  const MapAccess* Map = nullptr;
  const OptionalAccess* Optional = nullptr;
  const ReferenceAccess* Reference = nullptr;

  /// This type or one of its bases.
  bool Is(const Type& other) const;
  /// Adjusts an owner's address to this type or one of its bases; null for any other type.
  void* Upcast(const Type& base, void* owner) const;
  /// A field by name, here or in a base, with the owner's address there.
  struct Found {
    const Field* Member = nullptr;
    void* Owner = nullptr;
  };
  Found FindField(void* owner, std::string_view name) const;
  /// All fields: its own, then its base's, and so on; each with the address its Slot wants.
  void EachField(void* owner, const std::function<void(const Field&, void* owner)>& visit) const;
  /// Notifies an owner that its fields were set from outside, bases first.
  void CallAfterRead(void* owner) const;
  /// Finds an operation by name, here or in a base, and adjusts the owner's address. Null if there is none.
  const Operation* FindOperation(std::string_view name, void*& owner) const;
  /// The first enumerator with that value, or null.
  const Enumerator* FindValue(std::int64_t value) const;
  /// True when values of it may hold references, themselves or deeper.
  bool HoldsReferences() const;

  template <class T>
  static const Type& Of();
  /// The type of an object at run time; an undescribed class has only a name.
  static const Type& Of(const Object& object);
  /// The same for whoever needs its description: throws when there is none.
  static const Type& Described(const Object& object);
  /// By full name, or by short name where only one class has it. Only types known so far are found: each library has a
  /// function that lists its classes.
  static const Type* Find(std::string_view name);
  static const Type* Find(std::type_index id);
  /// All types with that full or short name.
  static std::vector<const Type*> FindAll(std::string_view name);
  /// All types known so far, in order of registration.
  static std::vector<const Type*> All();

 private:
  template <class T>
  static void Fill(Type& type);
  static const Type& Register(const std::type_info& id, void (*fill)(Type& type));

  mutable std::optional<bool> _holdsReferences;  // cached
};

/// The full name of a type, for messages and keys.
template <class T>
std::string NameOf() {
  return Type::Of<T>().Name;
}

/// The name of an enumeration's value, as the code has it; its number when it has none.
template <class E>
requires std::is_enum_v<E> std::string ToText(E value) {
  const Type::Enumerator* known = Type::Of<E>().FindValue(static_cast<std::int64_t>(value));
  return known ? std::string(known->Name) : std::to_string(static_cast<std::int64_t>(value));
}

}  // namespace Engine

#include "engine/object/type_builder.h"
