#pragma once

#include <algorithm>
#include <functional>
#include <typeinfo>
#include <vector>

#include "engine/object/ordered_map.h"
#include "framework/extras/lifecycle/event_kinds.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

template <class... Types>
class EventProcessor;

/// Validates an event, then tells its handlers the outcome and the result of the last validator that ran.
///
///   EventProcessor<> events;
///   events.RegisterValidator<Buy>([](const Buy& buy) { return buy.Price <= 100; });
///   events.RegisterHandler<Buy>(Method<&Shop::OnBuy>(shop));
///   events.RegisterFailureHandler<Buy>(Method<&Shop::OnRefused>(shop));
///   events.Process(Buy(30));
///
/// S is a state that is passed through, T the base of all events and R the base of all results. A registration names
/// its event type K and, if it takes a result, the result type E; such a handler is skipped unless the result is an E.
/// Registering the same object or an equal callback again for K changes nothing, and null is ignored. Changes made
/// while an event is processed take effect with the next outermost Process. An exception stops the rest.
template <class S, class T, class R>
class BasicEventProcessor {
  template <class Form, unsigned Takes>
  using Kind = EventKinds::Kind<Form, Takes>;
  template <class Signature>
  using Callback = Engine::Callback<Signature>;
  using enum EventKinds::Takes;

  // What each family of functions accepts. An object with several of the interfaces is taken by the first.
  template <class K, class E, class H>
  using HandlerKind =
      EventKinds::FirstFitting<H,                                                                      //
                               Kind<IStateValidatedEventHandler<S, K, E>*, State | Success | Result>,  //
                               Kind<IStateResultEventHandler<S, K, E>*, State | Result>,               //
                               Kind<IStateEventHandler<S, K>*, State>,                                 //
                               Kind<IValidatedEventHandler<K, E>*, Success | Result>,                  //
                               Kind<IResultEventHandler<K, E>*, Result>,                               //
                               Kind<IEventHandler<K>*, EventOnly>,                                     //
                               Kind<Callback<void(const K&)>, EventOnly>,                              //
                               Kind<Callback<void(const S&, const K&, const E&)>, State | Result>,     //
                               Kind<Callback<void(const S&, const K&, bool, const E&)>, State | Success | Result>>;
  template <class K, class E, class H>
  using ResultHandlerKind = EventKinds::FirstFitting<H,                                                 //
                                                     Kind<Callback<void(const K&, const E&)>, Result>,  //
                                                     Kind<Callback<void(const K&, bool, const E&)>, Success | Result>>;
  template <class K, class E, class H>
  using StateHandlerKind = EventKinds::FirstFitting<H, Kind<Callback<void(const S&, const K&)>, State>>;
  template <class K, class E, class V>
  using ValidatorKind = EventKinds::FirstFitting<V,                                                     //
                                                 Kind<IStateEventValidator<S, K, E>*, State | Result>,  //
                                                 Kind<IStateEventValidator<S, K>*, State>,              //
                                                 Kind<IEventValidator<K, E>*, Result>,                  //
                                                 Kind<IEventValidator<K>*, EventOnly>,                  //
                                                 Kind<Callback<bool(const K&)>, EventOnly>,             //
                                                 Kind<EventValidatorFunc<K, E>, Result>,                //
                                                 Kind<Callback<bool(const S&, const K&)>, State>,       //
                                                 Kind<EventValidatorFunc<S, K, E>, State | Result>>;

 public:
  virtual ~BasicEventProcessor() = default;

  /// True when the event had handlers, whether or not it was valid.
  virtual bool Process(const S& state, const T& ev, std::shared_ptr<R>& result) = 0;
  bool Process(const S& state, const T& ev) {
    std::shared_ptr<R> result;
    return Process(state, ev, result);
  }
  bool Process(const T& ev, std::shared_ptr<R>& result) { return Process(S(), ev, result); }
  bool Process(const T& ev) { return Process(S(), ev); }

  // A plain registration runs on success only, unless the handler takes the success flag.
  template <class K, class E = R, class H>
  void RegisterHandler(H handler) {
    AddHandler<K, E, HandlerKind<K, E, H>, When::ByKind>(handler);
  }
  template <class K, class E = R, class H>
  void RegisterSuccessHandler(H handler) {
    AddHandler<K, E, HandlerKind<K, E, H>, When::Success>(handler);
  }
  template <class K, class E = R, class H>
  void RegisterFailureHandler(H handler) {
    AddHandler<K, E, HandlerKind<K, E, H>, When::Failure>(handler);
  }
  template <class K, class E = R, class H>
  bool UnregisterHandler(H handler) {
    return DoUnregisterHandler(typeid(K), EventHandlerKey(typename HandlerKind<K, E, H>::Form(handler)));
  }

  template <class K, class E = R, class H>
  void RegisterResultHandler(H handler) {
    AddHandler<K, E, ResultHandlerKind<K, E, H>, When::ByKind>(handler);
  }
  template <class K, class E = R, class H>
  void RegisterSuccessResultHandler(H handler) {
    AddHandler<K, E, ResultHandlerKind<K, E, H>, When::Success>(handler);
  }
  template <class K, class E = R, class H>
  void RegisterFailureResultHandler(H handler) {
    AddHandler<K, E, ResultHandlerKind<K, E, H>, When::Failure>(handler);
  }
  template <class K, class E = R, class H>
  bool UnregisterResultHandler(H handler) {
    return DoUnregisterHandler(typeid(K), EventHandlerKey(typename ResultHandlerKind<K, E, H>::Form(handler)));
  }

  template <class K, class E = R, class H>
  void RegisterStateHandler(H handler) {
    AddHandler<K, E, StateHandlerKind<K, E, H>, When::ByKind>(handler);
  }
  template <class K, class E = R, class H>
  void RegisterSuccessStateHandler(H handler) {
    AddHandler<K, E, StateHandlerKind<K, E, H>, When::Success>(handler);
  }
  template <class K, class E = R, class H>
  void RegisterFailureStateHandler(H handler) {
    AddHandler<K, E, StateHandlerKind<K, E, H>, When::Failure>(handler);
  }
  template <class K, class E = R, class H>
  bool UnregisterStateHandler(H handler) {
    return DoUnregisterHandler(typeid(K), EventHandlerKey(typename StateHandlerKind<K, E, H>::Form(handler)));
  }

  template <class K, class E = R, class V>
  void RegisterValidator(V validator) {
    AddValidator<K, E, ValidatorKind<K, E, V>>(validator);
  }
  template <class K, class E = R, class V>
  bool UnregisterValidator(V validator) {
    return DoUnregisterValidator(typeid(K), EventHandlerKey(typename ValidatorKind<K, E, V>::Form(validator)));
  }

  // For wrappers of your own: each is filed under the object or callback that it stands for.
  template <class K, class E = R, class H>
  void DoRegisterHandler(const EventHandlerKey& key, H handler) {
    AddHandler<K, E, HandlerKind<K, E, H>, When::ByKind>(handler, &key);
  }
  template <class K>
  bool DoUnregisterHandler(const EventHandlerKey& key) {
    return DoUnregisterHandler(typeid(K), key);
  }
  template <class K, class E = R, class V>
  void DoRegisterValidator(const EventHandlerKey& key, V validator) {
    AddValidator<K, E, ValidatorKind<K, E, V>>(validator, &key);
  }
  template <class K>
  bool DoUnregisterValidator(const EventHandlerKey& key) {
    return DoUnregisterValidator(typeid(K), key);
  }

  template <class K>
  void UnregisterHandlers() {
    DoUnregisterHandlers(typeid(K));
  }
  template <class K>
  void UnregisterValidators() {
    DoUnregisterValidators(typeid(K));
  }
  template <class K>
  void Unregister() {
    UnregisterHandlers<K>();
    UnregisterValidators<K>();
  }

 protected:
  /// Every kind is wrapped into one of these two. `ev` points to the event as a K.
  using Handler = std::function<void(const S& state, const void* ev, bool success, const R* result)>;
  using Validator = std::function<bool(const S& state, const void* ev, std::shared_ptr<R>& result)>;
  /// The event as a K; null when it is not one.
  using Cast = const void* (*)(const T& ev);

  virtual void DoRegisterHandler(const std::type_info& type, Cast cast, EventHandlerKey key, Handler handler) = 0;
  virtual bool DoUnregisterHandler(const std::type_info& type, const EventHandlerKey& key) = 0;
  virtual void DoUnregisterHandlers(const std::type_info& type) = 0;
  virtual void DoRegisterValidator(const std::type_info& type, Cast cast, EventHandlerKey key, Validator validator) = 0;
  virtual bool DoUnregisterValidator(const std::type_info& type, const EventHandlerKey& key) = 0;
  virtual void DoUnregisterValidators(const std::type_info& type) = 0;

 private:
  enum class When { ByKind, Success, Failure };

  template <class K>
  static const void* CastTo(const T& ev) {
    return dynamic_cast<const K*>(&ev);
  }

  template <class K, class E, class Of, When when>
  void AddHandler(const typename Of::Form& form, const EventHandlerKey* key = nullptr) {
    static_assert(when == When::ByKind || !Of::Has(Success), "A handler that takes the flag runs on both outcomes");
    if (!form) return;
    auto wrapper = [call = EventKinds::AsCallback(form)](const S& state, const void* ev, bool success,
                                                         const R* result) {
      using EventKinds::If;
      if (!Of::Has(Success) && success != (when != When::Failure)) return;
      const auto before = std::tuple_cat(If<Of::Has(State)>(state), std::tie(*static_cast<const K*>(ev)),
                                         If<Of::Has(Success)>(success));
      if constexpr (!Of::Has(Result)) {
        std::apply(call, before);
      } else if (const E* typed = dynamic_cast<const E*>(result)) {
        std::apply(call, std::tuple_cat(before, std::tie(*typed)));
      }
    };
    DoRegisterHandler(typeid(K), &CastTo<K>, key ? *key : form, std::move(wrapper));
  }

  template <class K, class E, class Of>
  void AddValidator(const typename Of::Form& form, const EventHandlerKey* key = nullptr) {
    if (!form) return;
    auto wrapper = [call = EventKinds::AsCallback(form)](const S& state, const void* ev, std::shared_ptr<R>& result) {
      using EventKinds::If;
      if (!call.IsAlive()) return true;  // a validator whose object is gone refuses nothing
      std::shared_ptr<E> typed;
      const bool isValid = std::apply(
          call,
          std::tuple_cat(If<Of::Has(State)>(state), std::tie(*static_cast<const K*>(ev)), If<Of::Has(Result)>(typed)));
      result = std::move(typed);
      return isValid;
    };
    DoRegisterValidator(typeid(K), &CastTo<K>, key ? *key : form, std::move(wrapper));
  }
};

/// It is a handler itself, so that one processor can feed another.
template <class S, class T, class R>
class EventProcessor<S, T, R> : public Engine::Object,
                                public BasicEventProcessor<S, T, R>,
                                public IEventHandler<T>,
                                public IStateEventHandler<S, T>,
                                public IDisposable {
  using Interface = BasicEventProcessor<S, T, R>;
  using typename Interface::Cast;
  using typename Interface::Handler;
  using typename Interface::Validator;

 public:
  /// Whether an event also reaches what is registered for its base classes and interfaces.
  bool DerivedEventSupport = false;

  using Interface::DoRegisterHandler, Interface::DoUnregisterHandler;
  using Interface::DoRegisterValidator, Interface::DoUnregisterValidator;
  using Interface::Process;
  bool Process(const S& state, const T& ev, std::shared_ptr<R>& result) override {
    if (_depth == 0 && _isDirty) Refresh();
    const DepthGuard guard(_depth);
    result = nullptr;
    bool success = true, isHandled = false;
    EachSet(_iterValidators, ev, [&](const auto& entries, const void* typed) {
      result = nullptr;
      for (auto entry = entries.begin(); entry != entries.end() && success && !_isDisposed; ++entry) {
        success = entry->second(state, typed, result);
      }
      return success;
    });
    EachSet(_iterHandlers, ev, [&](const auto& entries, const void* typed) {
      for (auto entry = entries.begin(); entry != entries.end() && !_isDisposed; ++entry) {
        isHandled = true;
        entry->second(state, typed, success, result.get());
      }
      return true;
    });
    return isHandled;
  }

  void Handle(const T& ev) override { Process(ev); }
  void Handle(const S& state, const T& ev) override { Process(state, ev); }

  /// Drops all registrations; the processor stays usable. From inside a handler it also skips the remaining ones.
  void Dispose() override {
    _validators.clear();
    _handlers.clear();
    _isDirty = _isDisposed = true;
    if (_depth == 0) Refresh();
  }

 protected:
  void DoRegisterHandler(const std::type_info& type, Cast cast, EventHandlerKey key, Handler handler) override {
    Add(_handlers, type, cast, std::move(key), std::move(handler));
  }
  bool DoUnregisterHandler(const std::type_info& type, const EventHandlerKey& key) override {
    return Remove(_handlers, type, key);
  }
  void DoUnregisterHandlers(const std::type_info& type) override {
    _handlers.erase(&type);
    _isDirty = true;
  }
  void DoRegisterValidator(const std::type_info& type, Cast cast, EventHandlerKey key, Validator validator) override {
    Add(_validators, type, cast, std::move(key), std::move(validator));
  }
  bool DoUnregisterValidator(const std::type_info& type, const EventHandlerKey& key) override {
    return Remove(_validators, type, key);
  }
  void DoUnregisterValidators(const std::type_info& type) override {
    _validators.erase(&type);
    _isDirty = true;
  }

 private:
  template <class Wrapper>
  struct TypeSet {
    Cast CastEvent = nullptr;
    std::vector<std::pair<EventHandlerKey, Wrapper>> Entries;
  };
  /// Keyed by address, since hashing a type_index hashes the type's name. The program is linked statically.
  template <class Wrapper>
  using Sets = Engine::OrderedMap<const std::type_info*, TypeSet<Wrapper>>;

  struct DepthGuard {
    explicit DepthGuard(int& depth) : Depth(++depth) {}
    ~DepthGuard() { --Depth; }
    int& Depth;
  };

  template <class Wrapper>
  void Add(Sets<Wrapper>& sets, const std::type_info& type, Cast cast, EventHandlerKey key, Wrapper wrapper) {
    TypeSet<Wrapper>& set = sets[&type];
    if (std::ranges::any_of(set.Entries, [&](const auto& entry) { return entry.first == key; })) return;
    set.CastEvent = cast;
    set.Entries.emplace_back(std::move(key), std::move(wrapper));
    _isDirty = true;
  }

  template <class Wrapper>
  bool Remove(Sets<Wrapper>& sets, const std::type_info& type, const EventHandlerKey& key) {
    TypeSet<Wrapper>* set = sets.Find(&type);
    _isDirty = true;
    return set && std::erase_if(set->Entries, [&](const auto& entry) { return entry.first == key; }) > 0;
  }

  void Refresh() {
    _iterValidators = _validators;
    _iterHandlers = _handlers;
    _isDirty = _isDisposed = false;
  }

  /// Visits the sets that an event reaches, until the visitor returns false.
  template <class Wrapper, class Visitor>
  void EachSet(const Sets<Wrapper>& sets, const T& ev, const Visitor& visit) const {
    if (!DerivedEventSupport) {
      if (const TypeSet<Wrapper>* set = sets.Find(&typeid(ev))) visit(set->Entries, dynamic_cast<const void*>(&ev));
      return;
    }
    for (const auto& [type, set] : sets) {
      const void* typed = set.CastEvent(ev);
      if (typed && !visit(set.Entries, typed)) return;
    }
  }

  Sets<Validator> _validators, _iterValidators;  // processing reads only the copies
  Sets<Handler> _handlers, _iterHandlers;
  int _depth = 0;
  bool _isDirty = false;     // the copies are out of date
  bool _isDisposed = false;  // during the current outermost Process
};

// The shorter forms: any Object serves as state, event or result where its type is not named.

namespace Detail {
template <class T = Engine::Object>
BasicEventProcessor<Engine::Object*, T, Engine::Object>* EventProcessorFor();
template <class S, class T, class R>
BasicEventProcessor<S, T, R>* EventProcessorFor();
}  // namespace Detail

/// The interface of the EventProcessor with the same arguments: <S, T, R>, <T> or <>.
template <class... Types>
using IEventProcessor = std::remove_pointer_t<decltype(Detail::EventProcessorFor<Types...>())>;
template <class S>
using IStateEventProcessor = IEventProcessor<S, Engine::Object, Engine::Object>;
template <class S>
using StateEventProcessor = EventProcessor<S, Engine::Object, Engine::Object>;
template <class T>
class EventProcessor<T> : public EventProcessor<Engine::Object*, T, Engine::Object> {};
template <>
class EventProcessor<> : public EventProcessor<Engine::Object> {};

}  // namespace Veltrane
