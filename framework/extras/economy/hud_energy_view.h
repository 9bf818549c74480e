#pragma once

#include "framework/economy/events/hud_events.h"
#include "framework/economy/feedback/particle_feedback.h"
#include "framework/economy/hud/counters/counting.h"

namespace Engine {
class Image;
class Label;
class Slider;
}  // namespace Engine

namespace Veltrane {

class IAppEvents;

/// One energy: its ticks, a bar, and the countdown to the next tick. Without an energy in its template it takes that of
/// the first value it is given.
class HudEnergyView final : public Engine::Component, public IRewardFeedbackTarget, public ICostFeedbackSource {
 public:
  static void Describe(Engine::TypeBuilder<HudEnergyView>& type);

  /// Null is ignored.
  void Load(const EnergyValue* value);
  void UpdateEnergySet(EnergySet& set) { Load(set[_energyReference]); }
  /// Shows the value as it counts now.
  void UpdateUI();
  void UpdateAmounts(std::int64_t totalTicks, std::int64_t cap, std::int64_t nowTimestamp);
  void SetAmountText(std::int64_t totalTicks, std::int64_t cap);
  void SetEnergySlider(float fill);
  void SetTimer(std::int64_t nowTimestamp, std::int64_t totalTicks, std::int64_t cap);

  /// Asks for more energy, unless a gain is still being counted.
  void OnInteractEnergyButton();

  std::shared_ptr<IPositionProvider> ParticlesTarget() override;
  std::shared_ptr<IPositionProvider> ParticlesSource() override { return ParticlesTarget(); }
  void OnParticleReached() override { _trigger.Release(); }
  void OnCostFeedbackStarted() override { _trigger.Release(); }

 protected:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  EnergySet* PlayerEnergy() const;
  const EnergyValue* PlayerValue() const;
  std::int64_t Cap() const;
  /// Counts up when it starts below the total, then refreshes every second.
  Engine::Routine Run(std::int64_t shownTicks);
  void ShowCounted(std::int64_t ticks);
  void OnReward(const EnergyRewardEvent& event);
  void OnCost(const EnergyCostEvent& event);
  void OnFeedbackEffectFinished();

  EnergyReference _energyReference;
  Engine::Ref<Engine::Image> _energyIcon;
  Engine::Ref<Engine::Slider> _energySlider;
  Engine::Ref<Engine::Label> _energyText, _timeText;
  Engine::Ref<Engine::SceneObject> _timer;
  Engine::Ref<RewardFeedback> _energyRewardFeedback;
  Engine::Ref<CostFeedback> _energyCostFeedback;
  Engine::Curve _countingCurve;
  CountingTrigger _trigger;
  bool _displayValue = true, _displayMaxValue = true, _displayTime = true;
  Engine::Color _normalColor, _surplusEnergyColor{0, 1, 0, 1};

  Engine::Ref<IEnergySetProvider> _energyProvider;
  Engine::Ref<IAppEvents> _appEvents;
  Engine::Ref<IGameEventDispatcher> _gameEventDispatcher;
  GameEventListenerList _listeners;
  std::optional<EnergyValue> _energyValue;
  bool _isPlayers = false;        // its value is a copy of the player's, which may change without a notification
  std::int64_t _totalTicks = -1;  // shown, or being counted to
  bool _isCounting = false;
  bool _dirty = false;  // it was disabled, and may have missed changes
};

}  // namespace Veltrane
