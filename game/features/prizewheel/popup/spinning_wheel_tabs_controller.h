#pragma once

#include "engine/object/event.h"
#include "engine/scene/scene_object.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"

namespace Engine {
class CanvasGroup;
class Graphic;
class Label;
class SignalReceiver;
class TimelineDirector;
}  // namespace Engine

namespace Zelkin {

/// The tabs of the wheel popup, the free and the premium one, and the change between them.
class SpinningWheelTabsController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelTabsController>& type);

  /// The old wheel is out of sight: time to bring the new one.
  Engine::Event<> WheelLeft;
  Engine::Event<> TransitionFinished;

  /// Marks the section's tab as the open one, and the other as new while a spin waits there.
  void Update(SpinningWheelSection section, bool hasFreeSpin, bool hasPremiumSpin);
  /// Moves the wheel aside, and the next one in.
  void ChangeTo(SpinningWheelSection section);
  /// Says why the premium tab stays closed.
  void ShowLockedToast(const ISpinningWheelManager& manager);

  // During the tutorial of the free wheel the premium tab is grey.
  void SetPremiumTabGrey(bool grey);
  void RemoveHighlight();

 protected:
  void OnAwake() override;

 private:
  void OnTransitionFinished();

  Engine::Ref<Engine::SceneObject> _freeTabButton, _freeTabActive, _freeTabInactive, _freeNewBadge;
  Engine::Ref<Engine::SceneObject> _premiumTabActive, _premiumTabInactive, _premiumNewBadge;
  std::vector<Engine::Ref<Engine::Graphic>> _premiumTabGraphics;
  Engine::Ref<Engine::TimelineDirector> _tabTimeline;
  Engine::Ref<Engine::SignalReceiver> _tabSignals;
  Engine::Ref<Engine::Label> _toastText;
  Engine::Ref<Engine::CanvasGroup> _toastGroup;
};

}  // namespace Zelkin
