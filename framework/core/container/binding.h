#pragma once

#include <stdexcept>
#include <type_traits>

#include "engine/object/callback.h"
#include "framework/core/container/contracts.h"

namespace Veltrane {

/// How a binding obtains its instance.
enum class ResolutionType { Single, Instance, Lookup, Method };
void Describe(Engine::EnumBuilder<ResolutionType>& values);

/// Converts what a binding is given (a shared object, a new object or a plain value) to a shared Object.
template <class T>
std::shared_ptr<Engine::Object> ToObject(std::shared_ptr<T> instance) {
  Engine::Type::Of<T>();  // registers the type, for injection
  if constexpr (std::is_convertible_v<T*, Engine::Object*>) {
    return instance;
  } else {
    auto* identity = const_cast<Engine::Object*>(Engine::Identity(instance.get()));
    if (instance && !identity) throw std::invalid_argument("A service must be an Engine::Object");
    return {instance, identity};
  }
}
template <class T>
std::shared_ptr<Engine::Object> ToObject(T* instance) {
  return ToObject(Engine::Share(instance));
}
template <Engine::Boxed T>
std::shared_ptr<Engine::Object> ToObject(T value) {
  return std::make_shared<Engine::Box<T>>(std::move(value));
}

/// The class that a factory returns or points to.
template <class Result>
struct ResultOf {
  using Type = Result;
};
template <class T>
struct ResultOf<std::shared_ptr<T>> {
  using Type = T;
};
template <class T>
struct ResultOf<T*> {
  using Type = T;
};

/// The type-independent part of Binding<T>.
class BindingBase : public Engine::Object, public IBinding {
 public:
  explicit BindingBase(BindingKey key);
  ~BindingBase() override;

  /// Transfers a new binding to a container, under the binding's key.
  static void Add(IBindingContainer& container, BindingBase* binding, int priority, std::any metadata);

  void OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) override;
  bool Initialize(IResolutionContainer&) override { return _resolution == ResolutionType::Instance; }
  std::shared_ptr<Engine::Object> Resolve(IResolutionContainer& container) override;
  void OnResolved(IResolutionContainer& container, Engine::Object* instance) override;
  void Dispose() override { _listener = nullptr; }
  std::string ToString() const override;

 protected:
  using Factory = Engine::Callback<std::shared_ptr<Engine::Object>(IResolutionContainer&)>;
  using Setup = Engine::Callback<void(IResolutionContainer&, Engine::Object*)>;

  void Define(ResolutionType resolution, BindingKey toKey, Factory factory, Setup setup);
  void DefineSingle(const Engine::TypeKey& to, std::shared_ptr<Engine::Object> (*make)(), const Engine::Type& type,
                    Setup setup);
  void DefineInstance(const Engine::TypeKey& to, std::shared_ptr<Engine::Object> instance, bool isInjected);
  void DefineLookup(const Engine::TypeKey& to, Tag tag);
  void RegisterForInjection(const Engine::Type& type);

  BindingKey _fromKey;
  BindingKey _toKey;
  ResolutionType _resolution = ResolutionType::Single;
  Factory _factory;
  Setup _setup;
  bool _isInjected = true;  // false for a plain value, and for an alias, whose target is injected by its own binding
  IBindingContainer* _container = nullptr;
  IDependencyBindingListener* _listener = nullptr;
};

/// Defines how the service T is produced. Created by Bind and its siblings; exactly one `To...` is called on it.
///
///   Bind<IShop>(container).ToSingle<Shop>();
///   Bind<IShopView>(container).ToLookup<IShop>();                        // the same object under another key
///   Bind<bool>(container, "debug").ToInstance(true);
///   Bind<Clock>(container).ToMethod([] { return std::make_shared<Clock>(60); });
///
/// A setup action receives the container and the new object, before the object's members are injected.
template <class T>
class Binding final : public BindingBase {
  /// A plain T is made of whatever converts to it: a float of 2, a std::string of a literal.
  template <class Value>
  using Given = std::conditional_t<Engine::Boxed<T>, T, Value>;
  /// Not deduced from the argument, which may be a closure or null.
  template <class Implementation>
  using SetupOf = std::type_identity_t<Engine::Callback<void(IResolutionContainer&, Implementation&)>>;

 public:
  using BindingBase::BindingBase;

  /// Creates an instance of the given class.
  template <class Implementation>
  void ToSingle(Engine::Callback<void(IResolutionContainer&, Implementation&)> setup = {}) {
    static_assert(std::is_base_of_v<T, Implementation> && std::is_base_of_v<Engine::Object, Implementation>);
    DefineSingle(Engine::KeyOf<Implementation>, &Engine::Detail::NewObject<Implementation>,
                 Engine::Type::Of<Implementation>(), Wrap(setup));
  }

  /// This object (a raw or shared pointer to a shared object) or this plain value. It is resolved eagerly, when the
  /// container initializes.
  template <class Value>
  void ToInstance(Value value) {
    Given<Value> given = std::move(value);
    DefineInstance(Engine::KeyOf<typename ResultOf<Given<Value>>::Type>, ToObject(std::move(given)), !Engine::Boxed<T>);
  }

  /// Makes this key an alias of another.
  template <class Target>
  void ToLookup(Tag tag = {}) {
    DefineLookup(Engine::KeyOf<Target>, std::move(tag));
  }

  /// Uses a factory, which returns a shared pointer, a raw pointer to a shared object, or a plain value.
  template <class Method, class Implementation = typename ResultOf<Given<std::invoke_result_t<Method>>>::Type>
  void ToMethod(Method factory, SetupOf<Implementation> setup = {}) {
    ToMethodWithRequiredInstantResolution([factory](IResolutionContainer&) { return factory(); }, setup);
  }
  /// Like ToMethod, but the factory receives the container, to resolve services it needs immediately.
  template <class Method,
            class Implementation = typename ResultOf<Given<std::invoke_result_t<Method, IResolutionContainer&>>>::Type>
  void ToMethodWithRequiredInstantResolution(Method factory, SetupOf<Implementation> setup = {}) {
    _isInjected = !Engine::Boxed<T>;
    Define(
        ResolutionType::Method, BindingKey::Create<Implementation>(),
        [factory](IResolutionContainer& container) {
          Given<std::invoke_result_t<Method, IResolutionContainer&>> made = factory(container);
          return ToObject(std::move(made));
        },
        Wrap(setup));
  }

 private:
  template <class Implementation>
  static Setup Wrap(const Engine::Callback<void(IResolutionContainer&, Implementation&)>& setup) {
    if (!setup) return nullptr;
    return [setup](IResolutionContainer& container, Engine::Object* instance) {
      Implementation* typed = Engine::CastTo<Implementation>(instance);
      if (!typed) throw std::bad_cast();
      setup(container, *typed);
    };
  }
};

}  // namespace Veltrane
