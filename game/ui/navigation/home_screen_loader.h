#pragma once

#include "framework/ui/screens/ui_screen.h"

namespace Zelkin {

/// Opens the screens of the main scene: the background, home (or play at once, where home is off), the top bar.
class HomeScreenLoader final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<HomeScreenLoader>& type);

  /// Where home is switched off the mode starts at once, and there is nowhere to go back to from it.
  static bool IsHomeEnabled();
  /// Closes every screen above the background and opens a new home. Where home is switched off it closes nothing, asks
  /// whether to leave the game, and returns false.
  static bool ReturnHome();

 protected:
  void OnStart() override;

 private:
  Engine::Ref<Veltrane::UIScreen> _themeBackgroundScreen, _homeScreen, _topBarScreen;
};

}  // namespace Zelkin
