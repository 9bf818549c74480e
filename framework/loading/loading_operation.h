#pragma once

#include <string>

#include "engine/object/callback.h"

namespace Veltrane {

/// One step of the loading sequence.
class ILoadingOperation {
 public:
  virtual ~ILoadingOperation() = default;
  /// From 0 to 1.
  virtual float Progress() const = 0;
  /// Shown while it is the current step.
  virtual std::string Message() const = 0;
  virtual void Start() = 0;
  /// Once a frame while it is the current step.
  virtual void Update(float elapsed) = 0;
  virtual bool HasFinished() const = 0;
};

/// A step whose work is an action, which calls Finish now or later. Without an action it finishes at once.
class LoadingOperation final : public Engine::Object, public ILoadingOperation {
 public:
  using StartAction = Engine::Callback<void(LoadingOperation&)>;

  /// With a duration, progress is the elapsed fraction of it.
  LoadingOperation(float duration, StartAction start) : _expectedDuration(duration), _start(std::move(start)) {}
  LoadingOperation(float duration, Engine::Action start);

  float Progress() const override;
  std::string Message() const override { return _message; }
  void SetMessage(std::string message) { _message = std::move(message); }
  float ExpectedDuration() const { return _expectedDuration; }

  void Start() override;
  void Update(float elapsed) override { _currentTimeProgress += elapsed; }
  bool HasFinished() const override { return _hasFinished; }
  void SetHasFinished(bool hasFinished) { _hasFinished = hasFinished; }
  void Finish() { _hasFinished = true; }

 private:
  std::string _message;
  float _expectedDuration;
  StartAction _start;
  float _currentTimeProgress = 0;
  bool _hasFinished = false;
};

/// A step that only waits.
class WaitLoadingOperation final : public ILoadingOperation {
 public:
  WaitLoadingOperation(float duration, std::string message) : Duration(duration), _message(std::move(message)) {}

  float Duration;
  float Elapsed = 0;

  float Progress() const override { return Duration > 0 ? Elapsed / Duration : 1; }
  std::string Message() const override { return _message; }
  void Start() override { Elapsed = 0; }
  void Update(float elapsed) override { Elapsed += elapsed; }
  bool HasFinished() const override { return Progress() >= 1; }

 private:
  std::string _message;
};

}  // namespace Veltrane
