#pragma once

#include <algorithm>
#include <vector>

#include "engine/object/callback.h"
#include "framework/core/container/contracts.h"

namespace Veltrane {

/// A listener that can resolve another service when it fires.
class BaseListener : public IListener {
 public:
  template <class R>
  void ThenResolve(Tag tag = {}) {
    _resolve = BindingKey::Create<R>(std::move(tag));
  }

 protected:
  void Trigger(IResolutionContainer& container) const {
    if (_resolve.Type) container.Resolve(_resolve);
  }
  using Instances = std::vector<Engine::Ref<Engine::Object>>;  // weak: listeners outlive the container's Clear
  /// Records the instance and returns it as a T; null if already known, since instances are announced repeatedly.
  template <class T>
  static T* Remember(Instances& known, Engine::Object* instance) {
    T* typed = Engine::CastTo<T>(instance);
    if (instance && !typed) throw std::bad_cast();
    if (!typed || std::find(known.begin(), known.end(), instance) != known.end()) return nullptr;
    known.push_back(instance);
    return typed;
  }

 private:
  BindingKey _resolve;
};

/// Runs a callback for each instance that becomes available under a key, once.
template <class T>
class SingleListener final : public BaseListener {
 public:
  SingleListener& Then(Engine::Callback<void(IResolutionContainer&, T&)> callback) {
    _callback = std::move(callback);
    return *this;
  }
  void OnResolved(IResolutionContainer& container, const IBinding&, const BindingKey&,
                  Engine::Object* instance) override {
    T* added = Remember<T>(_instances, instance);
    if (!added) return;
    _callback(container, *added);
    Trigger(container);
  }

 private:
  Engine::Callback<void(IResolutionContainer&, T&)> _callback;
  Instances _instances;
};

/// Runs a callback for each pair of instances of two keys, when its second one arrives.
template <class F, class T>
class DoubleListener final : public BaseListener {
 public:
  DoubleListener(BindingKey fromKey, BindingKey toKey) : _fromKey(std::move(fromKey)), _toKey(std::move(toKey)) {}

  DoubleListener& Then(Engine::Callback<void(IResolutionContainer&, F&, T&)> callback) {
    _callback = std::move(callback);
    return *this;
  }
  void OnResolved(IResolutionContainer& container, const IBinding&, const BindingKey& key,
                  Engine::Object* instance) override {
    bool hasPair = false;
    const auto announce = [&](F* from, T* to) {
      if (!from || !to) return;
      hasPair = true;
      _callback(container, *from, *to);
    };
    if (key == _fromKey) {
      F* from = Remember<F>(_fromInstances, instance);
      if (!from) return;
      for (std::size_t at = 0; at < _toInstances.size(); ++at)
        announce(from, Engine::CastTo<T>(_toInstances[at].Get()));
    }
    if (key == _toKey) {
      T* to = Remember<T>(_toInstances, instance);
      if (!to) return;
      for (std::size_t at = 0; at < _fromInstances.size(); ++at)
        announce(Engine::CastTo<F>(_fromInstances[at].Get()), to);
    }
    if (hasPair) Trigger(container);
  }

 private:
  BindingKey _fromKey;
  BindingKey _toKey;
  Engine::Callback<void(IResolutionContainer&, F&, T&)> _callback;
  Instances _fromInstances;
  Instances _toInstances;
};

}  // namespace Veltrane
