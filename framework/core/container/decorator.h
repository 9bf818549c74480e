/*
 * Lets typed callbacks wrap services that the container handles only as Engine::Object. WithMethod
 * hides the casts inside untyped callbacks and passes them to Define; the container then calls
 * Decorate for a new service and OnDecorated once that service exists. The decorator must be in a
 * container before WithMethod is called, since Define throws otherwise.
 */
#pragma once

#include "engine/object/callback.h"
#include "framework/core/container/binding.h"

namespace Veltrane {

/// The type-independent part of Decorator<T>.
class DecoratorBase : public Engine::Object, public IDecorator {
 public:
  explicit DecoratorBase(BindingKey key) : _fromKey(std::move(key)) {}

  std::shared_ptr<Engine::Object> Decorate(Engine::Object* instance) override;
  void OnDecorated(IResolutionContainer& container, Engine::Object* instance) override;
  void OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) override;
  void Dispose() override { _listener = nullptr; }
  std::string ToString() const override;

 protected:
  using Method = Engine::Callback<std::shared_ptr<Engine::Object>(Engine::Object*)>;
  using Setup = Engine::Callback<void(IResolutionContainer&, Engine::Object*)>;
  void Define(BindingKey toKey, Method method, Setup setup, const Engine::Type& wrapper);

 private:
  BindingKey _fromKey;
  // The wrapper's own key; its Type stays null until Define.
  BindingKey _toKey;
  Method _method;
  Setup _setup;
  // Not owned; null until OnAdded.
  IBindingContainer* _container = nullptr;
  // Cleared by Dispose, after which the steps go unreported.
  IDependencyBindingListener* _listener = nullptr;
};

/// Wraps every service T in an object of another class, which is returned instead. The wrapper can also be resolved by
/// its own class.
///
///   Decorate<IHttpClient>(container, 1)
///       .WithMethod<RetryClient>([](IHttpClient* client) { return std::make_shared<RetryClient>(client); });
template <class T>
class Decorator final : public DecoratorBase {
 public:
  explicit Decorator(Tag tag) : DecoratorBase(BindingKey::Create<T>(std::move(tag))) {}

  // `tag` goes into the wrapper's own key; the tag of the wrapped service was fixed in the
  // constructor.
  template <class Wrapper>
  Decorator& WithMethod(Engine::Callback<std::shared_ptr<Wrapper>(T*)> method,
                        Engine::Callback<void(IResolutionContainer&, Wrapper&)> setup = {}, Tag tag = {}) {
    static_assert(std::is_base_of_v<T, Wrapper>, "the wrapper stands in for what it wraps");
    Setup untyped;
    if (setup) {
      untyped = [setup](IResolutionContainer& container, Engine::Object* wrapper) {
        Wrapper* typed = dynamic_cast<Wrapper*>(wrapper);
        if (!typed) throw std::bad_cast();
        setup(container, *typed);
      };
    }
    Define(
        BindingKey::Create<Wrapper>(std::move(tag)),
        [method](Engine::Object* instance) {
          // A null instance reaches `method` as null; an object that is not a T throws instead of
          // reaching it.
          T* wrapped = Engine::CastTo<T>(instance);
          if (instance && !wrapped) throw std::bad_cast();
          return ToObject(method(wrapped));
        },
        std::move(untyped), Engine::Type::Of<Wrapper>());
    return *this;
  }
};

}  // namespace Veltrane
