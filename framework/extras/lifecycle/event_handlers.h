/*
 * Declares the interfaces through which events are handled and validated, differing in whether a
 * call also carries a state, a success flag or a result. Handlers get the result by reference and
 * return nothing; validators return whether the event is valid and may supply the result through a
 * shared pointer. The variadic templates pick their form by the number of arguments.
 */
#pragma once

#include <memory>

#include "engine/object/callback.h"

namespace Veltrane {

// What an EventProcessor calls. S is a state that is passed through, T the event and R the validators' result.
// A class that implements one of these derives from Engine::Object.

template <class T>
class IEventHandler {
 public:
  virtual ~IEventHandler() = default;
  virtual void Handle(const T& ev) = 0;
};

// The result is a reference, so EventProcessor skips this handler when there is no result of type
// R, even for a valid event.
template <class T, class R>
class IResultEventHandler {
 public:
  virtual ~IResultEventHandler() = default;
  virtual void Handle(const T& ev, const R& result) = 0;
};

// Called for valid and refused events alike, but a refused one arrives only if the last validator
// left an R.
template <class T, class R>
class IValidatedEventHandler {
 public:
  virtual ~IValidatedEventHandler() = default;
  virtual void Handle(const T& ev, bool success, const R& result) = 0;
};

template <class S, class T = Engine::Object>
class IStateEventHandler {
 public:
  virtual ~IStateEventHandler() = default;
  virtual void Handle(const S& state, const T& ev) = 0;
};

template <class S, class T, class R>
class IStateResultEventHandler {
 public:
  virtual ~IStateResultEventHandler() = default;
  virtual void Handle(const S& state, const T& ev, const R& result) = 0;
};

// The general form stays undefined, so that only one or three arguments compile.
template <class... Types>
class IStateValidatedEventHandler;
template <class S, class T, class R>
class IStateValidatedEventHandler<S, T, R> {
 public:
  virtual ~IStateValidatedEventHandler() = default;
  virtual void Handle(const S& state, const T& ev, bool success, const R& result) = 0;
};
// Being derived from the three-argument form, it is accepted wherever that one is.
template <class T>
class IStateValidatedEventHandler<T> : public IStateValidatedEventHandler<Engine::Object*, T, Engine::Object> {};

template <class... Types>
class IEventValidator;
template <class T>
class IEventValidator<T> {
 public:
  virtual ~IEventValidator() = default;
  // EventProcessor leaves the result empty after such a validator, even if an earlier one had set
  // it.
  virtual bool Validate(const T& ev) = 0;
};
template <class T, class R>
class IEventValidator<T, R> {
 public:
  virtual ~IEventValidator() = default;
  // EventProcessor passes an empty pointer, and what is in it afterwards replaces the result of
  // earlier validators.
  virtual bool Validate(const T& ev, std::shared_ptr<R>& result) = 0;
};

template <class... Types>
class IStateEventValidator;
// Two arguments mean state and event here, whereas in IEventValidator and ValidatorSignature they
// mean event and result.
template <class S, class T>
class IStateEventValidator<S, T> {
 public:
  virtual ~IStateEventValidator() = default;
  virtual bool Validate(const S& state, const T& ev) = 0;
};
template <class S, class T, class R>
class IStateEventValidator<S, T, R> {
 public:
  virtual ~IStateEventValidator() = default;
  virtual bool Validate(const S& state, const T& ev, std::shared_ptr<R>& result) = 0;
};

namespace Detail {
template <class... Types>
struct ValidatorSignature;
template <class T, class R>
struct ValidatorSignature<T, R> {
  using Type = bool(const T&, std::shared_ptr<R>&);
};
template <class S, class T, class R>
struct ValidatorSignature<S, T, R> {
  using Type = bool(const S&, const T&, std::shared_ptr<R>&);
};
}  // namespace Detail

/// A validator that writes a result, as a callback: <T, R> or <S, T, R>.
template <class... Types>
using EventValidatorFunc = Engine::Callback<typename Detail::ValidatorSignature<Types...>::Type>;

}  // namespace Veltrane
