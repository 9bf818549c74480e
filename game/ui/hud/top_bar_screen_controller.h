#pragma once

#include "engine/scene/scene_object.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

class GameHudController;
class TopBarActivator;

/// The top bar's screen. It stays on the stack, and takes its place and buttons from the screen that it accompanies.
class TopBarScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TopBarScreenController>& type);

  /// The stacked one, or null.
  static TopBarScreenController* Find();

  void UpdateTopBarScreenOrder();
  void OnScreenShow() { UpdateTopBarScreenOrder(); }
  void OnScreenHidden() { UpdateTopBarScreenOrder(); }

  /// Where flying coins land, and the effect to activate when they do.
  Engine::SceneObject* GetShopCurrencyIcon() const;
  Engine::SceneObject* GetShopCurrencyVFX() const;

  // Coins that will fly: unsubscribe, grant, and at their arrival subscribe and update. If no flight comes, the counter
  // catches up when the level end goes or the shop opens.
  void UnsubscribleGoldChangeUI();
  void SubscribleGoldChangeUI();
  void UpdateLatestCurrency();
  bool IsHeldBack() const { return _isHeldBack; }

 protected:
  void OnStart() override;

 private:
  void Apply(const TopBarActivator& activator);
  void OnScreenCreated(Veltrane::UIScreen& screen);
  void OnScreenRemoved(Veltrane::UIScreen& screen);
  void CatchUp();

  Engine::Ref<GameHudController> _hudController;
  bool _isHeldBack = false;
};

}  // namespace Zelkin
