#pragma once

#include "engine/scene/scene_object.h"
#include "framework/core/events/game_event.h"

namespace Veltrane {
class HudElement;
class LocalizedTextMesh;
struct ShowRequiredCurrencyEvent;
}  // namespace Veltrane

namespace Zelkin {

class StackHudCurrencyView;

/// What the top bar shows: the level, the coins and three buttons. It opens the shop when a currency is asked for.
class GameHudController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<GameHudController>& type);

  /// Unless it is open already.
  static void OpenShop();

  /// Where flying coins land, and the effect that is played there.
  Engine::SceneObject* ShopCurrencyIcon() const { return _shopCurrencyIcon.Get(); }
  Engine::SceneObject* ClaimCurrencyVFX() const { return _claimCurrencyVFX.Get(); }

  void UpdateLevel();
  void UpdateButtonVisibility(bool showSettingButton, bool showBackButton, bool showShopButton, bool showText);
  /// Hides the back button where it stands, so that the others keep their places.
  void BlockBackButton(bool isBlocked);
  void ResetViewsVisibility() { _container->SetActive(true); }
  void HideAll() { _container->SetActive(false); }
  void SetSoftCurrencyVisible(bool visible);

  void SubscribleGoldChangeUI();
  void UnsubscribleGoldChangeUI();
  void UpdateLatestCurrency();

  void OnClickBackButton();

 protected:
  void OnAwake() override;
  void OnStart() override;

 private:
  void OnRequiredCurrency(const Veltrane::ShowRequiredCurrencyEvent&) { OpenShop(); }

  Engine::Ref<Engine::SceneObject> _container, _settingButton, _backButton, _shopButton, _shopCurrencyIcon,
      _claimCurrencyVFX;
  Engine::Ref<Veltrane::HudElement> _softCurrencyView;
  Engine::Ref<StackHudCurrencyView> _coinHudCurrencyView;
  Engine::Ref<Veltrane::LocalizedTextMesh> _levelLabel;
  Engine::Ref<Engine::SceneObject> _title;  // the label with its ground
  Engine::Ref<Engine::Transform> _pendingFeedbackFromTransform;
  float _delayBeforeFeedback = 0.25f;
  Engine::Ref<Veltrane::IGameEventDispatcher> _gameEventDispatcher;
  Veltrane::GameEventListenerList _listeners;
};

}  // namespace Zelkin
