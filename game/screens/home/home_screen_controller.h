#pragma once

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"

namespace Engine {
class Label;
}

namespace Zelkin {

/// The play button, with the level that it leads to.
class HomeScreenController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<HomeScreenController>& type);

  void OnClickPlay();
  /// Asks whether to leave the game.
  bool OnBackKey() override;

 protected:
  void OnStart() override;

 private:
  static void SetupComingSoonScreen(Veltrane::UIScreen& screen);

  Engine::Ref<Engine::Label> _levelText;
  Engine::Ref<Veltrane::UIScreen> _comingsoonPopup;
};

}  // namespace Zelkin
