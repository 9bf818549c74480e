/*
 * Connects the screens of a scene with the HUD that they share. StaticHudProvider holds the
 * current controller, StaticHudController passes visibility on to its counters, and
 * StaticHudVisibilityAction carries one screen's choice as designed flags. The action reaches the
 * controller through the provider, so neither needs a designed link to the other.
 */
#pragma once

#include "engine/scene/transform.h"

namespace Veltrane {

class HudElement;
class UIScreen;

/// The one HUD that stays above all screens of a scene, with its four counters. Any of them may be missing.
class StaticHudController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<StaticHudController>& type);

  void SetPlayerLevelViewVisible(bool visible) { SetVisible(_playerLevelView, visible); }
  void SetEnergyViewVisible(bool visible) { SetVisible(_energyView, visible); }
  void SetSoftCurrencyVisible(bool visible) { SetVisible(_softCurrencyView, visible); }
  void SetHardCurrencyViewVisible(bool visible) { SetVisible(_hardCurrencyView, visible); }
  void ResetViewsVisibility() { SetAllVisible(true); }
  void HideAll() { SetAllVisible(false); }
  // Front means last in the sibling order, so this reaches no further than objects under the same
  // parent.
  void BringToFront() { Transform().SetAsLastSibling(); }

 protected:
  void OnAwake() override;
  void OnStart() override;

 private:
  static void SetVisible(const Engine::Ref<HudElement>& view, bool visible);
  void SetAllVisible(bool visible);

  Engine::Ref<HudElement> _playerLevelView, _energyView, _softCurrencyView, _hardCurrencyView;
  Engine::Ref<Engine::Transform> _pendingFeedbackFromTransform;
  // The wait before pending rewards are consumed, counted from OnStart.
  float _delayBeforeFeedback = 0.25f;
};

class IStaticHudProvider {
 public:
  virtual ~IStaticHudProvider() = default;
  /// The newest; null once that is destroyed.
  virtual Veltrane::StaticHudController* StaticHudController() const = 0;
  virtual void SetStaticHudController(Veltrane::StaticHudController* controller) = 0;
};

class StaticHudProvider final : public Engine::Object, public IStaticHudProvider {
 public:
  Veltrane::StaticHudController* StaticHudController() const override { return _controller.Get(); }
  // Replaces the controller before it, which is not remembered: when the new one is destroyed, the
  // earlier one does not come back.
  void SetStaticHudController(Veltrane::StaticHudController* controller) override { _controller = controller; }

 private:
  Engine::Ref<Veltrane::StaticHudController> _controller;
};

/// On a screen: the counters that it wants while it is on top.
class StaticHudVisibilityAction final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<StaticHudVisibilityAction>& type);
  void RefreshStaticHudVisibility();

 protected:
  void OnStart() override;

 private:
  void OnUncovered(UIScreen&) { RefreshStaticHudVisibility(); }
  void OnHide(UIScreen&);

  // Optional; its events tell the action when to apply the choice again and when to reset it.
  Engine::Ref<UIScreen> _currentScreen;
  bool _bringHudFront = true, _resetVisibilityOnDestroy = true;
  bool _showPlayerLevel = true, _showEnergy = true, _showSoftCurrency = true, _showHardCurrency = true;
  // Looked up once, in OnStart; a controller that registers later is not picked up.
  Engine::Ref<StaticHudController> _staticHudController;
};

}  // namespace Veltrane
