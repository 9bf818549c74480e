#pragma once

#include "framework/ui/screens/ui_screen.h"

namespace Zelkin {

/// Opens the screens of the main scene: the background, home (or play at once, where home is off), the top bar.
class HomeScreenLoader final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<HomeScreenLoader>& type);

  /// Pushes a new home screen. Whoever leaves for home queues the removal of its own screen first.
  static void OpenHome();

 protected:
  void OnStart() override;

 private:
  Engine::Ref<Veltrane::UIScreen> _themeBackgroundScreen, _homeScreen, _topBarScreen;
};

}  // namespace Zelkin
