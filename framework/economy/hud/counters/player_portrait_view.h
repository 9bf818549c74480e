#pragma once

#include "framework/economy/events/hud_events.h"

namespace Engine {
class Image;
}

namespace Veltrane {

class IHudPortraitProvider {
 public:
  virtual ~IHudPortraitProvider() = default;
  virtual std::shared_ptr<Engine::Sprite> Portrait() = 0;
  Engine::Event<> UserProfileChanged;
};

/// Without a provider or a portrait it shows nothing.
class PlayerPortraitView final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PlayerPortraitView>& type);

  void RefreshPortrait();
  /// Whether it follows changes of the profile.
  void SetConnectionsEnabled(bool enabled);
  void OnPortraitClicked();

 protected:
  void OnAwake() override;

 private:
  Engine::Ref<Engine::Image> _portraitImage;
  Engine::Ref<IHudPortraitProvider> _portraitProvider;
  Engine::Ref<IGameEventDispatcher> _gameEventDispatcher;
};

}  // namespace Veltrane
