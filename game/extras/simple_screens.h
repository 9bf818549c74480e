#pragma once

#include <any>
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

namespace WordSearch {
enum class ScreenType { SCREEN_HOME = 0, SCREEN_GAME = 1 };
}

/// A screen that is no part of the stack, and is told what it shows.
class BaseScreenViewModel : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BaseScreenViewModel>& type) { type.Base<Engine::Component>(); }

  std::vector<std::any> Data;

  virtual WordSearch::ScreenType Type() const = 0;
  virtual void Show(std::vector<std::any> data) {
    Data = std::move(data);
    Host().SetActive(true);
  }
  virtual void Hide() { Host().SetActive(false); }
};

/// Marks the main screen; it has no behaviour.
class PallomarScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PallomarScreenController>& type) { type.Base<Engine::Component>(); }
};

}  // namespace Zelkin
