#pragma once

#include <memory>
#include <stdexcept>

#include "engine/object/callback.h"

namespace Veltrane {

/// Runs an action once, after `count` steps.
class StepCallback {
 public:
  StepCallback(int count, Engine::Action callback) : Count(count), _callback(std::move(callback)) {}

  int Count;  // steps remaining

  void DoStep() {
    if (Count-- != 1) return;
    const Engine::Action callback = _callback;  // it may free this object
    callback();
  }

 private:
  Engine::Action _callback;
};

/// Waits for several pieces of work:
///
///   StepCallbackBuilder steps(Method<&Downloader::OnAllLoaded>(this));
///   for (const auto& language : languages) Load(language, steps.Add());  // each calls its step when it is done
///   steps.Ready();
///
/// The action runs once, when all steps are done and Ready has been called.
class StepCallbackBuilder {
 public:
  explicit StepCallbackBuilder(Engine::Action callback)
      : _stepCallback(std::make_shared<StepCallback>(1, std::move(callback))) {}

  Engine::Action Add() {
    if (_ready) throw std::logic_error("Add called after Ready");
    ++_stepCallback->Count;
    return [steps = _stepCallback] { steps->DoStep(); };
  }
  void Ready() {
    _ready = true;
    DoStep();
  }
  void DoStep() { _stepCallback->DoStep(); }

 private:
  std::shared_ptr<StepCallback> _stepCallback;
  bool _ready = false;
};

}  // namespace Veltrane
