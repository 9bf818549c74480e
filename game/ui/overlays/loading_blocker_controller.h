#pragma once

#include "engine/scene/component.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// A screen that takes all input while something is starting, and closes itself when nobody else does in time.
class LoadingBlockerController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LoadingBlockerController>& type) { type.Base<Engine::Component>(); }

  /// The time-out counts from the moment it shows. Keep the blocker as a Ref.
  static void StartLoading(Engine::Callback<void(LoadingBlockerController&)> onCreated, float timeOut);
  /// May be called more than once, and before it shows.
  void Finish();

 protected:
  void OnAwake() override;

 private:
  void OnScreenShow(Veltrane::UIScreen& screen);
  Engine::Routine TimeOut();

  float _timeOut = 0;
  bool _finished = false, _wasShown = false;
};

}  // namespace Zelkin
