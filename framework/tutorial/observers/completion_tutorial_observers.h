#pragma once

#include "framework/tutorial/tutorial_config.h"

namespace Veltrane {

/// When the observed tutorial completes, so does another.
class ForceCompleteOtherTutorialObserver final : public Engine::Object, public ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<ForceCompleteOtherTutorialObserver>& type);
  void OnCompleted(ITutorial& tutorial) override;

 private:
  ITutorialConfigReference _otherTutorial;
  bool _isForcing = false;  // a manager-wide one hears of the completion that it forces
};

/// Raises the application's MainTutorialFinished, which popups wait for that must not greet a new player.
class TriggerMainTutorialFinishedObserver final : public Engine::Object, public ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<TriggerMainTutorialFinishedObserver>&) {}
  void OnCompleted(ITutorial& tutorial) override;
};

/// A named placeholder in a list of observers; it does nothing.
class LoggingTutorialObserver final : public Engine::Object, public ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<LoggingTutorialObserver>& type);
  static std::shared_ptr<LoggingTutorialObserver> Create() { return std::make_shared<LoggingTutorialObserver>(); }
  std::string Name;
};

}  // namespace Veltrane
