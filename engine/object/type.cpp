/*
 * Keeps a process-wide registry of type descriptions and answers questions by walking them.
 * Register lets a function fill in a new Type, then enters it by id and by name under one lock,
 * which the lookups take too; the Add functions of Detail append the parts of a description.
 * Searches for fields, operations or bases go from a type up its Base links, and ToBase shifts the
 * owner's address at each step so that it fits the class being looked at.
 */
#include "engine/object/type.h"

#include <cxxabi.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <stdexcept>
#include <unordered_map>

namespace Engine {

namespace {

// All owns the types and the maps hold plain pointers to them. Each Type lies on the heap, so
// these stay valid as the vector grows.
struct Registry {
  std::mutex Lock;  // types may be asked for from any thread
  std::vector<std::unique_ptr<Type>> All;
  std::unordered_map<std::type_index, const Type*> ById;
  std::unordered_map<std::string, std::vector<const Type*>> ByName;  // full and short names
  // Described types, listed under each base they do not name, so that a base registered later can
  // still be checked against them.
  std::unordered_map<std::type_index, std::vector<const Type*>> ByOmittedBase;
};

Registry& Known() {
  // Built on the first call, so static initializers elsewhere can register types whatever their
  // order.
  static Registry registry;
  return registry;
}

/// The classes that a class derives from without its description saying so.
void FindOmittedBases(const Type& type, const std::type_info& id, std::vector<std::type_index>& omitted) {
  // Goes on into a base even if it is named, since one further up may still be missing from the
  // Base chain.
  const auto visit = [&](const std::type_info& base) {
    const Type* named = type.Base;
    while (named && named->Id != base) named = named->Base;
    if (!named) omitted.emplace_back(base);
    FindOmittedBases(type, base, omitted);
  };
  if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&id)) visit(*single->__base_type);
  const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&id);
  for (unsigned at = 0; several && at < several->__base_count; ++at) visit(*several->__base_info[at].__base_type);
}

/// What an omitted base wants filled would stay null.
void CheckOmittedBase(const Type& type, const Type& base) {
  if (base.Dependencies.empty() && base.Initializers.empty()) return;
  throw std::logic_error(
      Format("{0} needs the services of {1}, but its Describe lacks type.Base<...>()", type.Name, base.Name));
}

void Replace(std::string& text, std::string_view from, std::string_view to) {
  for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
    text.replace(at, from.size(), to);
}

}  // namespace

std::string Detail::ReadableName(const std::type_info& type) {
  std::unique_ptr<char, void (*)(void*)> demangled(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                   std::free);
  std::string name = demangled ? demangled.get() : type.name();
  // This pattern and the next contain "::", so both must be replaced before it turns into a point.
  Replace(name, "std::__cxx11::basic_string<char, std::char_traits<char>, std::allocator<char> >", "text");
  Replace(name, "(anonymous namespace)::", "");
  Replace(name, "::", ".");
  return name;
}

Type::Field& Detail::AddField(Type& type, std::string_view name, const Type& (*of)(), MemberPlace place) {
  Type::Field& field = type.Fields.emplace_back();
  field.Name = name;
  // Kept as a function and not called here, so the field's type need not be registered yet and
  // types may refer to each other.
  field.Of = of;
  field.Slot = place;
  return field;
}

void Detail::AddMember(Type& type, const ServiceAccess& access, MemberPlace place, bool required,
                       const std::optional<std::string>& tag) {
  Type::Dependency& dependency = type.Dependencies.emplace_back();
  dependency.Service = access.Service;
  dependency.Tag = tag;
  dependency.Required = required;
  dependency.AsList = access.AsList;
  // Captures `access` by reference, so that must outlive the type; `place` is copied and turns the
  // owner's address into the member's.
  dependency.IsFilled = [&access, place](void* owner) { return access.IsFilled(place(owner)); };
  dependency.Fill = [&access, place](void* owner, std::span<Object* const> services) {
    access.Fill(place(owner), services);
  };
}

Type::Operation& Detail::AddOperation(Type& type, std::string_view name) {
  Type::Operation& operation = type.Operations.emplace_back();
  operation.Name = name;
  return operation;
}

void Detail::AddEnumerator(Type& type, std::string_view name, std::int64_t value) {
  type.Enumerators.push_back({name, value, std::nullopt});
}

Type::Type() = default;
Type::~Type() = default;

std::string_view Type::ShortName() const {
  const std::string_view name = Name;
  // Finds the last point before any '<', so "Game.Box<Engine.Item>" gives "Box<Engine.Item>".
  const std::size_t dot = name.rfind('.', name.find('<'));
  return dot == std::string_view::npos ? name : name.substr(dot + 1);
}

bool Type::Is(const Type& other) const {
  for (const Type* type = this; type; type = type->Base) {
    // Compares ids and not addresses, since an id that is registered again gets a second Type.
    if (type->Id == other.Id) return true;
  }
  return false;
}

void* Type::Upcast(const Type& base, void* owner) const {
  // The owner is shifted by the current type's ToBase before `type` moves up; the other order
  // would apply the wrong class's shift.
  for (const Type* type = this; type; owner = type->Base ? type->ToBase(owner) : nullptr, type = type->Base) {
    if (type->Id == base.Id) return owner;
  }
  return nullptr;
}

void Type::EachField(void* owner, const std::function<void(const Field&, void*)>& visit) const {
  for (const Type* type = this; type; owner = type->Base ? type->ToBase(owner) : nullptr, type = type->Base) {
    for (const Field& field : type->Fields) visit(field, owner);
  }
}

void Type::CallAfterRead(void* owner) const {
  // Bases run first, so a class's own AfterRead finds its base part finished.
  if (Base) Base->CallAfterRead(ToBase(owner));
  if (AfterRead) AfterRead(owner);
}

// The most derived class with the name wins, and the owner returned is that class's part of the
// object. A null owner is allowed and stays null.
Type::Found Type::FindField(void* owner, std::string_view name) const {
  for (const Type* type = this; type; owner = type->Base && owner ? type->ToBase(owner) : nullptr, type = type->Base) {
    for (const Field& field : type->Fields) {
      if (field.Name == name) return {&field, owner};
    }
  }
  return {};
}

// Moves the caller's `owner` to the class that has the operation; if none has it, `owner` ends as
// null.
const Type::Operation* Type::FindOperation(std::string_view name, void*& owner) const {
  for (const Type* type = this; type; owner = type->Base && owner ? type->ToBase(owner) : nullptr, type = type->Base) {
    for (const Operation& operation : type->Operations) {
      if (operation.Name == name) return &operation;
    }
  }
  return nullptr;
}

const Type::Enumerator* Type::FindValue(std::int64_t value) const {
  const auto found =
      std::find_if(Enumerators.begin(), Enumerators.end(), [&](auto& known) { return known.Value == value; });
  return found == Enumerators.end() ? nullptr : &*found;
}

bool Type::HoldsReferences() const {
  if (_holdsReferences) return *_holdsReferences;
  std::vector<const Type*> seen;
  // `seen` ends the recursion when types contain each other. A repeated type counts as false only
  // within this search, so just the answer for the starting type is stored.
  const std::function<bool(const Type&)> holds = [&](const Type& type) {
    if (type.Reference) return true;
    if (std::find(seen.begin(), seen.end(), &type) != seen.end()) return false;
    seen.push_back(&type);
    if (type.List) return holds(type.List->Element());
    if (type.Map) return holds(type.Map->Value());
    if (type.Optional) return holds(type.Optional->Value());
    if (type.Base && holds(*type.Base)) return true;
    return std::any_of(type.Fields.begin(), type.Fields.end(), [&](const Field& field) { return holds(field.Of()); });
  };
  return *(_holdsReferences = holds(*this));
}

const Type& Type::Register(const std::type_info& id, void (*fill)(Type&)) {
  auto type = std::make_unique<Type>();
  type->Id = id;
  type->Name = Detail::ReadableName(id);
  // Runs before the lock is taken: std::mutex is not recursive, so a `fill` that looks up types
  // through Find would otherwise block on itself.
  if (fill) fill(*type);
  type->WantsServices |=
      !type->Dependencies.empty() || !type->Initializers.empty() || (type->Base && type->Base->WantsServices);
  Registry& known = Known();
  const Type& kept = *type;
  std::vector<std::type_index> omitted;
  if (kept.IsDescribed) FindOmittedBases(kept, id, omitted);
  std::lock_guard guard(known.Lock);
  // Either class may be registered first, so both directions are checked: types that omitted this
  // one, then bases that this one omits. A throw here keeps the new type out of the lookups below.
  for (const Type* derived : known.ByOmittedBase[kept.Id]) CheckOmittedBase(*derived, kept);
  for (const std::type_index base : omitted) {
    if (const auto found = known.ById.find(base); found != known.ById.end()) CheckOmittedBase(kept, *found->second);
  }
  for (const std::type_index base : omitted) known.ByOmittedBase[base].push_back(&kept);
  known.ById[kept.Id] = &kept;
  const auto add = [&](std::string name) {
    auto& same = known.ByName[std::move(name)];
    // A type registered again replaces its former entry, while different types with the same short
    // name stay side by side.
    std::erase_if(same, [&](const Type* other) { return other->Id == kept.Id; });
    same.push_back(&kept);
  };
  add(kept.Name);
  if (kept.ShortName() != kept.Name) add(std::string(kept.ShortName()));
  known.All.push_back(std::move(type));
  return kept;
}

const Type* Type::Find(std::type_index id) {
  Registry& known = Known();
  std::lock_guard guard(known.Lock);
  const auto found = known.ById.find(id);
  return found == known.ById.end() ? nullptr : found->second;
}

std::vector<const Type*> Type::FindAll(std::string_view name) {
  Registry& known = Known();
  std::lock_guard guard(known.Lock);
  const auto found = known.ByName.find(std::string(name));
  return found == known.ByName.end() ? std::vector<const Type*>() : found->second;
}

const Type* Type::Find(std::string_view name) {
  const std::vector<const Type*> found = FindAll(name);
  // A name shared by several types is ambiguous and gives null, just like an unknown one.
  return found.size() == 1 ? found[0] : nullptr;
}

std::vector<const Type*> Type::All() {
  Registry& known = Known();
  std::lock_guard guard(known.Lock);
  std::vector<const Type*> all;
  for (const auto& type : known.All) all.push_back(type.get());
  return all;
}

const Type& Type::Of(const Object& object) {
  const std::type_info& id = typeid(object);
  if (const Type* known = Find(std::type_index(id))) return *known;
  // Find has released the lock by now, which Register needs to take itself.
  return Register(id, nullptr);
}

const Type& Type::Described(const Object& object) {
  const Type& type = Of(object);
  if (type.IsDescribed) return type;
  throw std::logic_error(type.Name + " has no Describe of its own, or is not listed in its folder's types.cpp");
}

template const Type& Type::Of<bool>();
template const Type& Type::Of<int>();
template const Type& Type::Of<std::int64_t>();
template const Type& Type::Of<float>();
template const Type& Type::Of<double>();
template const Type& Type::Of<std::string>();
template const Type& Type::Of<std::vector<int>>();
template const Type& Type::Of<std::vector<std::string>>();
template const Type& Type::Of<Json>();
template const Type& Type::Of<Object>();

}  // namespace Engine
