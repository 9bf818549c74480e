#pragma once

#include <stdexcept>
#include <type_traits>

#include "engine/object/callback.h"
#include "framework/core/container/contracts.h"

namespace Veltrane {

/// How a binding comes by its instance.
enum class ResolutionType { Single, Instance, Lookup, Method };
void Describe(Engine::EnumBuilder<ResolutionType>& values);

/// Shared ownership of whatever a binding is given: an object that others own too, one just made, or a plain value.
template <class T>
std::shared_ptr<Engine::Object> ToObject(std::shared_ptr<T> instance) {
  Engine::Type::Of<T>();  // known from now on, for whoever fills it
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

/// The class that a factory's result leads to.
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

/// What the typed Binding<T> stands on.
class BindingBase : public Engine::Object, public IBinding {
 public:
  explicit BindingBase(BindingKey key) : _fromKey(std::move(key)) {}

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
  void RegisterForInjection(const Engine::Type& type);

  BindingKey _fromKey;
  BindingKey _toKey;
  ResolutionType _resolution = ResolutionType::Single;
  Factory _factory;
  Setup _setup;
  bool _isInjected = true;  // a plain value has no members, and an alias's instance is filled by its own binding
  IBindingContainer* _container = nullptr;
  IDependencyBindingListener* _listener = nullptr;
};

/// Says how the service T comes to be. Made by Bind and its siblings; exactly one `To...` is called on it.
///
///   Bind<IShop>(container).ToSingle<Shop>();
///   Bind<IShopView>(container).ToLookup<IShop>();                        // the same object under another key
///   Bind<bool>(container, "debug").ToInstance(true);
///   Bind<Clock>(container).ToMethod([] { return std::make_shared<Clock>(60); });
///
/// A setup action gets the container and the new object, before the object's marked members are filled.
template <class T>
class Binding final : public BindingBase {
 public:
  using BindingBase::BindingBase;

  /// A new object of a class.
  template <class Implementation>
  void ToSingle(Engine::Callback<void(IResolutionContainer&, Implementation&)> setup = {}) {
    static_assert(std::is_base_of_v<T, Implementation> && std::is_base_of_v<Engine::Object, Implementation>);
    Define(
        ResolutionType::Single, BindingKey::Create<Implementation>(),
        [](IResolutionContainer&) -> std::shared_ptr<Engine::Object> { return std::make_shared<Implementation>(); },
        Wrap(setup));
    RegisterForInjection(Engine::Type::Of<Implementation>());
  }

  /// This object (a pointer to one that is shared, or the shared pointer itself) or this plain value. It is set up when
  /// the container initializes, though nobody asked for it.
  template <class Value>
  void ToInstance(Value value) {
    std::shared_ptr<Engine::Object> instance = ToObject(std::move(value));
    _isInjected = !Engine::Boxed<T>;
    Define(
        ResolutionType::Instance, BindingKey::Create<typename ResultOf<Value>::Type>(),
        [instance](IResolutionContainer&) { return instance; }, nullptr);
    if (instance && _isInjected) RegisterForInjection(Engine::Type::Of(*instance));
  }

  /// The service of another key.
  template <class Target>
  void ToLookup(Tag tag = {}) {
    const BindingKey target = BindingKey::Create<Target>(std::move(tag));
    _isInjected = false;
    Define(
        ResolutionType::Lookup, target,
        [target](IResolutionContainer& container) -> std::shared_ptr<Engine::Object> {
          Engine::Object* instance = container.Resolve(target).Object;
          return instance ? instance->shared_from_this() : nullptr;
        },
        nullptr);
  }

  /// What a factory gives: a shared pointer, a pointer to a shared object, or a plain value.
  template <class Method, class Implementation = typename ResultOf<std::invoke_result_t<Method>>::Type>
  void ToMethod(Method factory, Engine::Callback<void(IResolutionContainer&, Implementation&)> setup = {}) {
    ToMethodWithRequiredInstantResolution([factory](IResolutionContainer&) { return factory(); }, setup);
  }
  /// The same, with the container, for services that the factory needs at once.
  template <class Method,
            class Implementation = typename ResultOf<std::invoke_result_t<Method, IResolutionContainer&>>::Type>
  void ToMethodWithRequiredInstantResolution(
      Method factory, Engine::Callback<void(IResolutionContainer&, Implementation&)> setup = {}) {
    _isInjected = !Engine::Boxed<T>;
    Define(
        ResolutionType::Method, BindingKey::Create<Implementation>(),
        [factory](IResolutionContainer& container) { return ToObject(factory(container)); }, Wrap(setup));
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
