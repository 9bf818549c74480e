#pragma once

#include <vector>

#include "framework/ui/screens/ui_screen.h"

namespace Zelkin {

/// Closes its screen as soon as that has been shown.
class SplashScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SplashScreenController>& type);
  void OnScreenShown();

 protected:
  void OnAwake() override;
};

/// Opens a list of screens, in order, when its scene starts.
class ScreenToLoadOnStart final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ScreenToLoadOnStart>& type);

 protected:
  void OnStart() override;

 private:
  std::vector<Engine::Ref<Veltrane::UIScreen>> _screens;
};

/// The close button of the word stacks' shop.
class WSShopController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WSShopController>& type);
  void OnPressClose();
};

/// Marks the main screen; it has no behaviour.
class PallomarScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PallomarScreenController>& type) { type.Base<Engine::Component>(); }
};

}  // namespace Zelkin
